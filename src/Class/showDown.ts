import type { Amount, SeatId } from '../wire/basics';
import type { BankerResultPlayer, Piece } from '../wire/cardTable';

/** What somebody won, below 0 for a loss, and a seat: his own or that of his opponent, as each list says. */
export interface Gain {
  seatId: SeatId;
  win: Amount;
}

/** How a round with a banker ends, as a player or a watcher sees it. */
export interface ShowDown {
  /** The seats in the order in which their hands open. */
  order: SeatId[];
  /** What each player won from the banker, or lost to him, with the player's seat. */
  bankerGains: Gain[];
  /** The seats whose side bet with the player nobody has won: the stakes go back. */
  tiedSeats: SeatId[];
  /** What the player won from others, or lost to them, with the seats of the others. */
  sideGains: Gain[];
}

/** The seats in their order round the table, from `first` on; without such a seat, from the lowest on. */
export function seatOrderFrom(seats: readonly SeatId[], first = -1): SeatId[] {
  const order = [...seats].sort((a, b) => a - b);
  const start = Math.max(order.indexOf(first), 0);
  return [...order.slice(start), ...order.slice(0, start)];
}

/**
 * How a round ends for the player on `selfSeatId`, or without it for a watcher, read from its result. `banker` is the
 * banker's seat.
 */
export function showDownOf(
  players: readonly BankerResultPlayer<Piece>[],
  selfSeatId: SeatId | undefined,
  banker: SeatId | undefined,
): ShowDown {
  const order = seatOrderFrom(
    players.map(({ seatId }) => seatId),
    banker,
  );
  // The banker's hand opens last.
  if (order[0] === banker) order.push(...order.splice(0, 1));

  const bankerGains = players.flatMap(({ seatId, sideBetList }) =>
    seatId === banker ? [] : sideBetList.flatMap((bet) => (bet.seatId === banker ? [{ seatId, win: bet.win }] : [])),
  );
  const ownResult = players.find(({ seatId }) => seatId === selfSeatId && seatId !== banker);
  const sideBets = ownResult?.sideBetList.filter(({ seatId }) => seatId !== banker) ?? [];
  return {
    order,
    bankerGains,
    tiedSeats: sideBets.filter(({ win }) => win === 0).map(({ seatId }) => seatId),
    sideGains: sideBets.filter(({ win }) => win !== 0),
  };
}
