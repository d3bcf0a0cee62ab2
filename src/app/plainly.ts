import { isEmpty } from './helpers/lists';

/** Fields that hold a number, or a list of numbers, in whatever a table or the statement is told. */
const NUMBERS = new RegExp(
  [
    // Flags.
    '^(is|can|must)[A-Z]|^(seated|rejoin|timeout|noSideBet|sideBetPlaced|smallBlind|bigBlind)$',
    // Seats, and lists with a flag for each seat.
    '(^s|S)eatIds?$|^buttonSeat$|Challenges$',
    // Chips.
    '(^a|A)mount$|(^w|W)allet$|(^p|P)ot$|(^w|W)in(Final|AfterFee)?$|Chips$|^(min|max|last)?[bB]et$',
    '^(amt|stake|balance|units|max|minRaise|callIncrement|totalPool|minReserveCredit)$',
    // Times, prices and rates.
    'Seconds$|Cost$|Rate$',
  ].join('|'),
);

/**
 * Puts what a server has said into the one form that the client reckons with: numbers that came as texts become
 * numbers, and fields that are null are left out. (Otherwise the seat "0" would not be found, and null would count as
 * seat 0.) Lists keep their gaps, and what is told of a pot's insurance keeps an `amount` of null: without
 * that field, `insuranceAmounts` would come to another sum.
 */
export function plainly<Said>(said: Said, field = ''): Said {
  if (Array.isArray(said)) return said.map((entry) => plainly(entry, field)) as Said;
  if (typeof said === 'string')
    return /^-?\d+(\.\d+)?$/.test(said) && NUMBERS.test(field) ? (Number(said) as Said) : said;
  // Recordings of sound and video pass as they came.
  if (typeof said !== 'object' || said === null || Object.getPrototypeOf(said) !== Object.prototype) return said;
  const isPremium = (name: string) => name === 'amount' && 'potId' in said;
  const fields = Object.entries(said).filter(([name, value]) => value !== null || isPremium(name));
  return Object.fromEntries(fields.map(([name, value]) => [name, plainly(value, name)])) as Said;
}

/**
 * The lists in which a row is known by its place: a hand's insurance by its pot, a tournament's blinds by their level.
 */
const KNOWN_BY_PLACE = ['insurance', 'blind'];

/**
 * Takes out of an answer what says nothing: fields that are null, and empty rows in lists of records. Where rows are
 * known by their place, an empty one stays, and null becomes an empty record; a list of numbers, texts or lists keeps
 * its gaps. An `errCode` of null stays: with `isStrict`, `register` takes it for success, and a missing one for a
 * failure.
 */
export function withoutBlanks<Said>(said: Said, keepsPlaces = false): Said {
  if (typeof said !== 'object' || said === null) return said;
  if (Array.isArray(said)) {
    const rows = said.map((row) => withoutBlanks(row, keepsPlaces));
    const areRecords = rows.every((row) => isBlank(row) || (typeof row === 'object' && !Array.isArray(row)));
    if (!areRecords) return rows as Said;
    return (keepsPlaces ? rows.map((row) => row ?? {}) : rows.filter((row) => !isBlank(row))) as Said;
  }
  // Changed in place, so that a long statement isn't copied.
  const fields = said as Record<string, unknown>;
  for (const [name, value] of Object.entries(fields)) {
    if (value === null && name !== 'errCode') delete fields[name];
    else if (typeof value === 'object') {
      fields[name] = withoutBlanks(value, keepsPlaces || KNOWN_BY_PLACE.includes(name));
    }
  }
  return said;
}

const isBlank = (row: unknown) => row === null || (typeof row === 'object' && isEmpty(row));
