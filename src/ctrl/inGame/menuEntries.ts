import { $app } from '../../app/app';
import type { TableWithSeats } from '../../app/contracts/table';
import { isSet } from '../../app/flags';
import { GameType } from '../../app/GameType';
import type { GameId } from '../../wire/basics';
import type { TourneyDetails } from '../../wire/tourney';

/** `newAddGame` opens one more table. */
export type MenuEntry =
  | 'newAddGame'
  | 'standUp'
  | 'topUp'
  | 'withdraw'
  | 'cancelWithdraw'
  | 'sitOut'
  | 'gameInfo'
  | 'gameSettings'
  | 'leaveRoom';

/** The menu of the table, or the short one in the player's own profile. */
export type MenuKind = 'gameMenu' | 'quickMenu';

/** What a table offers its player; an entry that is left out is not shown. */
export type MenuEntries = { [Entry in MenuEntry]?: 'enabled' | 'disabled' };

export type MenuTable = Pick<
  TableWithSeats,
  | 'gameId'
  | 'isTournament'
  | 'token'
  | 'status'
  | 'seats'
  | 'seated'
  | 'selfSeatId'
  | 'isFold'
  | 'isSitOut'
  | 'willSitOut'
  | 'willStandUp'
  | 'willLeaveTable'
  | 'withdrawPending'
>;

/** The games whose cash tables let a player sit out, in the editions without `velkarmode`. */
const WITH_SIT_OUT: GameId[] = [GameType.Holdem1, GameType.Holdem3, GameType.Holdem6, GameType.Holdem10];

/** The entries that a table of this game always has, with seats or without. */
export function commonEntries(gameId: GameId): MenuEntries {
  const entries: MenuEntries = { newAddGame: 'enabled', leaveRoom: 'enabled' };
  if (gameId === GameType.ggniu) entries.gameInfo = 'enabled';
  if (gameId !== GameType.videoPoker) entries.gameSettings = 'enabled';
  return entries;
}

/**
 * The entries of a table with seats. `tourney` is what is known of its tournament; without it nobody is offered
 * bullets, the stacks of chips that he has not taken yet.
 */
export function menuEntries(
  table: MenuTable,
  tourney?: Pick<TourneyDetails, 'bullets' | 'balanceBullets'>,
  kind: MenuKind = 'gameMenu',
): MenuEntries {
  const { gameId, seated, isTournament } = table;
  const enabledUnless = (off: boolean) => (off ? 'disabled' : 'enabled');
  const isQuick = kind === 'quickMenu';
  // Domino qq follows the rules of poker here, except in the player's profile at a cash table.
  const isPoker = $app.pokerGameIds.includes(gameId) || (gameId === GameType.DominoQQ && (!isQuick || isTournament));
  // The state of entries that are disabled once the player is about to leave his seat.
  const ifStaying = enabledUnless(table.willStandUp || table.willLeaveTable);

  const entries = commonEntries(gameId);
  if (isPoker && !seated) return entries;

  entries.leaveRoom = ifStaying;
  if (!seated) return entries;
  if (!isTournament) entries.standUp = ifStaying;
  if (!isTournament || (tourney && tourney.bullets > 1 && tourney.balanceBullets >= 1)) entries.topUp = ifStaying;
  if (Number(table.token.canWithdraw) >= 1 && (isQuick || (isPoker && !table.isSitOut))) {
    entries[table.withdrawPending ? 'cancelWithdraw' : 'withdraw'] = 'enabled';
  }
  if (!isPoker) return withoutTopUp(entries);

  if (isTournament || (!$app.velkarmode && WITH_SIT_OUT.includes(gameId))) {
    entries.sitOut = enabledUnless(
      ifStaying === 'disabled' || table.willSitOut || (isTournament === 1 && table.isSitOut),
    );
  }
  if (entries.topUp && isSet(table.token.offTopUpInRound)) entries.topUp = enabledUnless(isInHand(table));
  return withoutTopUp(entries);
}

/** Leaves out top-ups where the launch has switched them off. */
function withoutTopUp(entries: MenuEntries): MenuEntries {
  if (!$app.lgParamSetting.showTableTopup) delete entries.topUp;
  return entries;
}

/** Whether the player still plays for the pot of the running hand. */
function isInHand({ status, isFold, seats, selfSeatId }: MenuTable): boolean {
  const isBetweenHands = status === 'SHOWDOWN' || status === 'JOIN';
  const waitsForNextHand = selfSeatId !== undefined && seats.list[selfSeatId]?.status === 'occupied';
  return !isBetweenHands && !isFold && !waitsForNextHand;
}
