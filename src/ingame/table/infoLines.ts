import type { TableWithSeats } from '../../app/contracts/table';
import { isSet } from '../../app/flags';
import { trimText } from '../../app/helpers';
import { capsText } from '../../app/texts/stakes';
import { nameIn, translate } from '../../app/texts/texts';
import type { Id } from '../../wire/basics';
import type { ClubTableItem } from '../../wire/http/lobby';
import type { InfoLine } from './furniture/TableInfo';

export interface StakeLines {
  /** What the stakes are, where they don't say it themselves; a text key. */
  caption?: string;
  stakes: string;
  /** In the player's own currency. */
  localStakes?: string;
  /** What the table adds to its mode; a text key. */
  variant?: string;
  /** Chips lie on both sides of the writing: table and round get a line each. */
  isNarrow?: boolean;
}

/** Which table this is, line by line. */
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
  const round = (isNarrow ? numbers : [numbers.join(' ')]).map((text) => ({ text }));
  if (table.isTournament) {
    const name = nameIn(tourneyName);
    // With the levels below them, a third line would lie under the player's bet.
    return [{ text: `${trimText(name, 24)} · ${translate('tournament', 'capitalize')} #${tyid}` }, ...round];
  }
  const lines: InfoLine[] = [{ text: tableInfo.name ?? '' }, ...round];
  if (caption) lines.push({ text: translate(caption) });
  lines.push({ text: stakes });
  if (localStakes) lines.push({ text: localStakes, isLocal: true });
  const mode = [modeName, variant].flatMap((text) => (text ? translate(text, 'capitalize') : []));
  if (mode.length) lines.push({ text: mode.join(' + ') });
  return [...lines, ...infoMarks(tableInfo)];
}

/** What is special about a cash table. */
function infoMarks(table: Partial<ClubTableItem>): InfoLine[] {
  const caps = capsText(table);
  const lines: InfoLine[] = caps ? [{ icon: 'misc-settingsIcon.png', text: caps }] : [];
  if (isSet(table.isInsurance)) lines.push({ icon: 'misc-insIcon.png', text: translate('insurance', 'capitalize') });
  if (isSet(table.checkGPS)) lines.push({ icon: 'misc-iplockIcon.png', text: translate('IP/GPS', 'upper') });
  if (isSet(table.isVIP)) lines.push({ icon: 'misc-vipIcon.png', text: '' });
  return lines;
}
