import { $app } from '../../app/app';
import { getPreciseDecimalNum } from '../../app/texts/numbers';
import { extraAnte, forceBetStrParse } from '../../app/texts/stakes';
import { translate } from '../../app/texts/texts';
import type { GameId } from '../../wire/basics';
import type { ClubTableItem } from '../../wire/http/lobby';

type Stakes = Partial<Pick<ClubTableItem, 'forcedBet' | 'modeInfo'>>;

/** The stakes of a table in short; with a rate, in another currency. */
export function stakesText({ forcedBet = '', modeInfo }: Stakes, gameId: GameId, rate = 1): string {
  const convert = (amount: number | string) => (rate === 1 ? Number(amount) : getPreciseDecimalNum(rate, amount));
  const bets = rate === 1 ? String(forcedBet) : String(forcedBet).split('/').map(convert).join('/');
  const record = modeInfo && {
    ...modeInfo,
    mainStake: modeInfo.mainStake.map(convert),
    subStake: convert(modeInfo.subStake),
  };
  return forceBetStrParse(bets, record, gameId);
}

const STAKE_LABELS: { [Game in GameId]?: string } = {
  1: 'blinds',
  3: 'blinds',
  6: 'ante',
  10: 'ante',
  13: 'min/max bet',
  14: 'min/max bet',
  15: 'ante',
  16: 'min/max bet',
};

export const stakesLabel = (gameId: GameId) => STAKE_LABELS[gameId] ?? 'stake';

/** How a table is played, in the words of its game: "SB/BB + BTN Ante", "Classic Mode + Joker". */
export function modeText(table: { gameId: GameId; modeName?: string; tableInfo: Partial<ClubTableItem> }): string {
  const { gameId, modeName = '', tableInfo } = table;
  const { modeInfo, isJoker, is82 } = tableInfo;
  const ante = translate('ante', 'capitalize');
  if (gameId === 15 || gameId === 20) return ante;
  if ($app.tableGameIds.includes(gameId)) {
    const extra = (gameId === 2 && isJoker && 'joker') || (gameId === 8 && is82 && '82 mode');
    return [modeName, extra && translate(extra, 'capitalize')].filter(Boolean).join(' + ');
  }
  if (!modeInfo) return '';
  const main = modeInfo.mainMode === 1 ? ante : translate('sb/bb', 'upper');
  const extra = extraAnte(modeInfo);
  return extra ? [main, '+', extra.payer, ante].filter(Boolean).join(' ') : main;
}
