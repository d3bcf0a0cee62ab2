import type { TableWithSeats } from '../../app/contracts/table';
import { isSet } from '../../app/flags';
import { trimText } from '../../app/helpers';
import { limitsText } from '../../app/texts/stakes';
import { nameIn, translate } from '../../app/texts/texts';
import type { Id } from '../../wire/basics';
import type { ClubTableItem } from '../../wire/http/lobby';
import type { InfoLine } from './furniture/TableInfo';

/** What a game writes on the felt about its stakes and its variant. */
export interface StakeLines {
  /** The text key of the words before the stakes that say what they are. */
  caption?: string;
  stakes: string;
  /** The stakes in the player's own currency. */
  localStakes?: string;
  /** The text key of a variant, which is written behind the table's mode. */
  variant?: string;
  /** True where chips leave little room beside the writing: the numbers of table and round get a line each. */
  isNarrow?: boolean;
}

/** The lines on the felt that say which table this is. */
export function infoLines(
  table: TableWithSeats,
  roundId: Id,
  { caption, stakes, localStakes, variant, isNarrow }: StakeLines,
): InfoLine[] {
  const { tableId, tableInfo, tourneyName, tyid, modeName } = table;
  const numbers = [
    `${translate('table #', 'capitalize')}${tableId}`,
    `${translate('round #', 'capitalize')}${roundId}`,
  ];
  const numberLines = (isNarrow ? numbers : [numbers.join(' ')]).map((text) => ({ text }));
  if (table.isTournament) {
    const name = nameIn(tourneyName);
    // The levels of the tournament follow below, so its name and number share a line.
    return [{ text: `${trimText(name, 24)} · ${translate('tournament', 'capitalize')} #${tyid}` }, ...numberLines];
  }
  const lines: InfoLine[] = [{ text: tableInfo.name ?? '' }, ...numberLines];
  if (caption) lines.push({ text: translate(caption) });
  lines.push({ text: stakes });
  if (localStakes) lines.push({ text: localStakes, isLocal: true });
  const mode = [modeName, variant].flatMap((text) => (text ? translate(text, 'capitalize') : []));
  if (mode.length) lines.push({ text: mode.join(' + ') });
  return [...lines, ...infoMarks(tableInfo)];
}

/** The lines that say what is special about a cash table. */
function infoMarks(table: Partial<ClubTableItem>): InfoLine[] {
  const limits = limitsText(table);
  const lines: InfoLine[] = limits ? [{ icon: 'misc-settingsIcon.png', text: limits }] : [];
  if (isSet(table.isInsurance)) lines.push({ icon: 'misc-insIcon.png', text: translate('insurance', 'capitalize') });
  if (isSet(table.checkGPS)) lines.push({ icon: 'misc-iplockIcon.png', text: translate('IP/GPS', 'upper') });
  if (isSet(table.isVIP)) lines.push({ icon: 'misc-vipIcon.png', text: '' });
  return lines;
}
