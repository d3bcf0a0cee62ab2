import { sameId } from '../../app/ids';
import type { Amount, Id } from '../../wire/basics';
import type { BetRanges, BetType, GgniuGameInfo } from '../../wire/ggniu';
import { bankerOf, getPlayerRow, type Players } from './players';

/** What the player's choices depend on. */
export interface Situation {
  selfUid: Id;
  seated: boolean;
  players: Players;
  /** The state of the round, a `GgniuState`. */
  status?: string | undefined;
  gameInfo?: GgniuGameInfo | undefined;
  minNextBid: Amount;
  /** The winner of the latest auction of the bank; undefined until it is won, and once he has lost the bank. */
  bankerSelected?: { uid: Id } | undefined;
  /** True while the server's answer to the player's bet, or to its cancellation, is on its way. */
  isWaiting: boolean;
}

/** What the button below the chat can offer. */
export type PlayerAction = 'buy-in' | 'top-up' | 'bid' | 'bet' | 'cancel-bet';

/** Whether the player himself has the bank. */
export function isBanker({ players, gameInfo, selfUid, seated }: Situation): boolean {
  return seated && sameId(bankerOf(players)?.uid ?? gameInfo?.bankerUid, selfUid);
}

/** What the player can do now: one thing at a time, or nothing. */
export function actionOf(situation: Situation): PlayerAction | undefined {
  const { players, selfUid, seated, status, minNextBid, isWaiting } = situation;
  const ownRow = getPlayerRow(players, selfUid);
  if (!seated) return 'buy-in';
  if (isWaiting) return undefined;
  if (status === 'PLACEBET' && !isBanker(situation)) return ownRow?.bet ? 'cancel-bet' : 'bet';
  // The winner of the auction is told while the state is still "BIDBANKER". He neither bids any more, nor bets.
  if (status !== 'BIDBANKER' || !ownRow || sameId(situation.bankerSelected?.uid, selfUid)) return undefined;
  return (ownRow.wallet ?? 0) < minNextBid ? 'top-up' : 'bid';
}

export interface AmountRange {
  min: Amount;
  max: Amount;
}

/**
 * The range of a bet, in whole chips; undefined until the server has told it. `max` is below `min` when the player
 * can't afford such a bet.
 */
export function betRange(limits: Partial<BetRanges> | undefined, type: BetType): AmountRange | undefined {
  const range = limits?.[type];
  return range && { min: Math.trunc(Number(range.minBet)), max: Math.trunc(Number(range.maxBet)) };
}

/** Reads a typed amount. One that is out of range is not valid: the player then sees the nearest one within. */
export function readAmount(text: string, { min, max }: AmountRange): { amount: Amount; isValid: boolean } {
  const amount = Number(text) || 0;
  if (amount > max) return { amount: max, isValid: false };
  if (amount < min) return { amount: min, isValid: false };
  return { amount: Math.trunc(amount), isValid: true };
}
