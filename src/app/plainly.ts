import { isEmpty } from './helpers/lists';

/** Fields that hold a number, or a list of numbers, in whatever a table is told. */
const NUMBERS = new RegExp(
  [
    // Flags.
    '^(is|can|must)[A-Z]|^(seated|rejoin|timeout|noSideBet|sideBetPlaced|smallBlind|bigBlind)$',
    // Seats.
    '(^s|S)eatIds?$|^buttonSeat$|Challenges$',
    // Chips.
    '(^a|A)mount$|(^w|W)allet$|(^p|P)ot$|(^w|W)in(Final|AfterFee)?$|Chips$|^(min|max|last)?[bB]et$',
    '^(amt|stake|balance|units|max|minRaise|callIncrement|totalPool|minReserveCredit)$',
    // Times, prices and rates.
    'Seconds$|Cost$|Rate$',
  ].join('|'),
);

/**
 * What a server has said, in the one form that the tables reckon with. Servers write numbers as texts, and null for
 * what is not there: a seat "0" would be nobody's own, and a seat null the first one. Gaps in a list stay, and so does
 * the null of a premium that nobody has decided on yet: what must be bought counts with it, and without it doesn't.
 */
export function plainly<Said>(said: Said, field = ''): Said {
  if (Array.isArray(said)) return said.map((each) => plainly(each, field)) as Said;
  if (typeof said === 'string')
    return /^-?\d+(\.\d+)?$/.test(said) && NUMBERS.test(field) ? (Number(said) as Said) : said;
  // Recordings are no records.
  if (typeof said !== 'object' || said === null || Object.getPrototypeOf(said) !== Object.prototype) return said;
  const isPremium = (name: string) => name === 'amount' && 'potId' in said;
  const fields = Object.entries(said).filter(([name, value]) => value !== null || isPremium(name));
  return Object.fromEntries(fields.map(([name, value]) => [name, plainly(value, name)])) as Said;
}

/** Lists in which a row's place counts: a hand's insurance goes by pot, and a tournament's blinds by level. */
const COUNTED = ['insurance', 'blind'];

/**
 * Takes out of an answer what says nothing: fields that are null, and empty rows among records. An empty row whose place
 * counts stays as an empty record, and a list of numbers, texts or lists keeps its gaps. The code of an answer passes as
 * it came: for some, a null there already means that it worked.
 */
export function withoutBlanks<Said>(said: Said, isCounted = false): Said {
  if (typeof said !== 'object' || said === null) return said;
  if (Array.isArray(said)) {
    const rows = said.map((row) => withoutBlanks(row, isCounted));
    const areRecords = rows.every((row) => isBlank(row) || (typeof row === 'object' && !Array.isArray(row)));
    if (!areRecords) return rows as Said;
    return (isCounted ? rows.map((row) => row ?? {}) : rows.filter((row) => !isBlank(row))) as Said;
  }
  // Changed in place: to copy a statement of a thousand rows takes some five times as long.
  const fields = said as Record<string, unknown>;
  for (const [name, value] of Object.entries(fields)) {
    if (value === null && name !== 'errCode') delete fields[name];
    else if (typeof value === 'object') fields[name] = withoutBlanks(value, isCounted || COUNTED.includes(name));
  }
  return said;
}

const isBlank = (row: unknown) => row === null || (typeof row === 'object' && isEmpty(row));
