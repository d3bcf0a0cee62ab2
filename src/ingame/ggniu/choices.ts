import { sameId } from '../../app/ids';
import type { Amount, Id } from '../../wire/basics';
import type { BetRanges, BetType, GgniuGameInfo } from '../../wire/ggniu';
import { bankerOf, getPlayerRow, type Players } from './players';

/** What the player's choices depend on. */
export interface Situation {
  selfUid: Id;
  seated: boolean;
  players: Players;
  status?: string | undefined;
  gameInfo?: GgniuGameInfo | undefined;
  minNextBid: Amount;
  bankerSelected?: { uid: Id } | undefined;
  /** True when the player has sent a bet or its cancellation, and the server has not answered yet. */
  isWaiting: boolean;
}

export type Action = 'buy-in' | 'top-up' | 'bid' | 'bet' | 'cancel-bet';

/** Whether the player himself has the bank. */
export function isBanker({ players, gameInfo, selfUid, seated }: Situation): boolean {
  return seated && sameId(bankerOf(players)?.uid ?? gameInfo?.bankerUid, selfUid);
}

/** The one thing that the player can do now. */
export function actionOf(situation: Situation): Action | undefined {
  const { players, selfUid, seated, status, minNextBid, isWaiting } = situation;
  const own = getPlayerRow(players, selfUid);
  if (!seated) return 'buy-in';
  if (isWaiting) return undefined;
  if (status === 'PLACEBET' && !isBanker(situation)) return own?.bet ? 'cancel-bet' : 'bet';
  if (status !== 'BIDBANKER' || !own || sameId(situation.bankerSelected?.uid, selfUid)) return undefined;
  return (own.wallet ?? 0) < minNextBid ? 'top-up' : 'bid';
}

export interface Range {
  min: Amount;
  max: Amount;
}

/** The range of a bet, in whole chips. The most is below the least when the player can't afford such a bet. */
export function betRange(limits: Partial<BetRanges> | undefined, type: BetType): Range | undefined {
  const range = limits?.[type];
  return range && { min: Math.trunc(Number(range.minBet)), max: Math.trunc(Number(range.maxBet)) };
}

/** What comes of a typed amount. One that is out of range is not sent: the player sees the nearest one that isn't. */
export function entered(text: string, { min, max }: Range): { amount: Amount; isValid: boolean } {
  const amount = Number(text) || 0;
  if (amount > max) return { amount: max, isValid: false };
  if (amount < min) return { amount: min, isValid: false };
  return { amount: Math.trunc(amount), isValid: true };
}
