import type { BetLimit, Pot } from '../../../src/wire/betting';
import type { Room } from '../room/room';
import { choices, type Hand, pool, pots } from './rules';

/* Pots and limits as players are told of them: in amounts, where the rules count the table's smallest chips. */

/** A truth value as events write it. */
export const flag = (value?: boolean) => (value ? 1 : 0);

/** All pots of the hand, with the bets of this betting round. */
export function potsOf(room: Room, hand: Hand): Pot[] {
  return pots(hand).map(({ pot, fromSeatId }) => ({ pot: room.toAmount(pot), fromSeatId }));
}

/** The pots without the bets of this betting round, which still lie in front of the seats. */
export function gatheredPots(room: Room, hand: Hand): Pot[] {
  const players = hand.players.map((player) => ({ ...player, paid: player.paid - player.bet }));
  return potsOf(room, { ...hand, players });
}

/**
 * The pots that players are told of when a seat has to act: the gathered ones, but none in the first betting round,
 * when at most antes lie in the middle.
 */
export const streetPots = (room: Room, hand: Hand) => (hand.round === 'PRE_FLOP' ? [] : gatheredPots(room, hand));

/** What the seat to act may do, as players are told of it; undefined when nobody has to act. */
export function betLimit(room: Room, hand: Hand): BetLimit | undefined {
  const can = choices(hand);
  return (
    can && {
      canCheck: flag(can.canCheck),
      canCall: flag(can.canCall),
      canBet: flag(can.canBet),
      canRaise: flag(can.canRaise),
      canAllIn: flag(can.canAllIn),
      mustAllIn: flag(can.mustAllIn),
      callIncrement: room.toAmount(can.call),
      lastBet: room.toAmount(hand.highest),
      minRaise: room.toAmount(can.minRaise),
      max: room.toAmount(can.max),
      poolAmount: room.toAmount(pool(hand)),
    }
  );
}
