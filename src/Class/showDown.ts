import type { Amount, SeatId } from '../wire/basics';
import type { BankerResultPlayer, Piece } from '../wire/cardTable';

/** What a seat won, above 0, or lost. */
export interface Gain {
  seatId: SeatId;
  win: Amount;
}

/** How a round with a banker ends, as one of its players sees it. */
export interface ShowDown {
  /** Whose hand opens after whose. */
  order: SeatId[];
  /** Between each player and the banker. */
  bankerGains: Gain[];
  /** Whose side bets go back: nobody won them. */
  returns: SeatId[];
  /** What the player won from others, or lost to them. */
  sideGains: Gain[];
}

/** Everybody once, round the table: `first` begins. Where he isn't among them, the lowest seat does. */
export function roundFrom(seats: readonly SeatId[], first = -1): SeatId[] {
  const order = [...seats].sort((a, b) => a - b);
  const at = Math.max(order.indexOf(first), 0);
  return [...order.slice(at), ...order.slice(0, at)];
}

export function showDownOf(
  players: readonly BankerResultPlayer<Piece>[],
  selfSeatId: SeatId | undefined,
  banker: SeatId | undefined,
): ShowDown {
  const order = roundFrom(
    players.map(({ seatId }) => seatId),
    banker,
  );
  // The banker shows last.
  if (order[0] === banker) order.push(...order.splice(0, 1));

  const bankerGains = players.flatMap(({ seatId, sideBetList }) =>
    seatId === banker ? [] : sideBetList.flatMap((bet) => (bet.seatId === banker ? [{ seatId, win: bet.win }] : [])),
  );
  const own = players.find(({ seatId }) => seatId === selfSeatId && seatId !== banker);
  const sides = own?.sideBetList.filter(({ seatId }) => seatId !== banker) ?? [];
  return {
    order,
    bankerGains,
    returns: sides.filter(({ win }) => win === 0).map(({ seatId }) => seatId),
    sideGains: sides.filter(({ win }) => win !== 0),
  };
}
