import { $app } from '../../app/app';
import { isSet } from '../../app/flags';
import { GameType, isGame } from '../../app/GameType';
import { MainMode } from '../../app/StakesMode';
import { inOwnCurrency } from '../../app/texts/currencies';
import { extraAnte, forceBetStrParse, mainStakesOf } from '../../app/texts/stakes';
import { translate } from '../../app/texts/texts';
import type { Currencies, GameId } from '../../wire/basics';
import type { ClubTableItem } from '../../wire/http/lobby';

type Stakes = Partial<Pick<ClubTableItem, 'forcedBet' | 'modeInfo'>>;

/** The stakes of a table in short; with currencies, in the player's own. */
export function stakesText(table: Stakes, gameId: GameId, currencies?: Currencies): string {
  const bets = String(table.forcedBet ?? '');
  const stakes = mainStakesOf(table);
  if (!currencies) return forceBetStrParse(bets, stakes, gameId);
  const convert = (amount: number | string) => inOwnCurrency(amount, currencies);
  const { mainStake = [], subStake = 0 } = stakes ?? {};
  const converted = stakes && { ...stakes, mainStake: mainStake.map(convert), subStake: convert(subStake) };
  return forceBetStrParse(bets.split('/').map(convert).join('/'), converted, gameId);
}

const STAKE_LABELS: { [Game in GameId]?: string } = {
  [GameType.Holdem1]: 'blinds',
  [GameType.Holdem3]: 'blinds',
  [GameType.Holdem6]: 'ante',
  [GameType.Holdem10]: 'ante',
  [GameType.RotatingBankerCeme]: 'min/max bet',
  [GameType.FixedBankerCeme]: 'min/max bet',
  [GameType.DominoQQ]: 'ante',
  [GameType.BankerPoker]: 'min/max bet',
};

/** The text key of what a game calls its stakes. */
export const stakesLabel = (gameId: GameId) => STAKE_LABELS[gameId] ?? 'stake';

/** How a table is played, in the words of its game: "SB/BB + BTN Ante", "Classic Mode + Joker". */
export function modeText(table: { gameId: GameId; modeName?: string; tableInfo: Partial<ClubTableItem> }): string {
  const { gameId, modeName = '', tableInfo } = table;
  const { isJoker, is82 } = tableInfo;
  const ante = translate('ante', 'capitalize');
  if (isGame(gameId, 'DominoQQ', 'PokerCeme')) return ante;
  // Of these games the player reads the name of the mode, if it has one, and not who pays blinds or antes.
  if ($app.tableGameIds.includes(gameId)) {
    // In the 82 mode, two eights and two twos are a special hand.
    const extra =
      (isGame(gameId, 'Masuk2') && isSet(isJoker) && 'joker') || (isGame(gameId, 'Masuk8') && isSet(is82) && '82 mode');
    return [modeName, extra && translate(extra, 'capitalize')].filter(Boolean).join(' + ');
  }
  const stakes = mainStakesOf(tableInfo);
  if (!stakes) return '';
  const main = stakes.mainMode === MainMode.ante ? ante : translate('sb/bb', 'upper');
  const extra = extraAnte(stakes);
  return extra ? [main, '+', extra.payer, ante].filter(Boolean).join(' ') : main;
}
