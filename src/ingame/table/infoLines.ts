import { abbrNum } from '../../app/numbers';
import { translate } from '../../app/texts';
import type { Id } from '../../wire/basics';
import type { ClubTableItem } from '../../wire/http/lobby';
import type { InfoLine } from './furniture/TableInfo';

/** "Table #1204 Round #88123". */
export function roundLine(tableId: Id, roundId: Id): string {
  return `${translate('table #', 'capitalize')}${tableId} ${translate('round #', 'capitalize')}${roundId}`;
}

/** What is special about a cash table. */
export function infoMarks(table: Partial<ClubTableItem>): InfoLine[] {
  const caps = [
    table.capLimit && `${abbrNum(table.capLimit, 2)} ${translate('bet limit')}`,
    table.isAutoTopUp && `${abbrNum(table.minBalanceChips ?? 0, 2)} ${translate('Auto Top')}`,
    table.isAutoWithdraw && `${abbrNum(table.autoWithdrawLimit ?? 0, 2)} ${translate('Auto WD')}`,
  ].filter(Boolean);

  const lines: InfoLine[] = [];
  if (caps.length) lines.push({ icon: 'misc-settingsIcon.png', text: translate(caps.join(' / '), 'capitalize') });
  if (table.isInsurance) lines.push({ icon: 'misc-insIcon.png', text: translate('insurance', 'capitalize') });
  if (table.checkGPS) lines.push({ icon: 'misc-iplockIcon.png', text: translate('IP/GPS', 'upper') });
  if (table.isVIP) lines.push({ icon: 'misc-vipIcon.png', text: '' });
  return lines;
}
