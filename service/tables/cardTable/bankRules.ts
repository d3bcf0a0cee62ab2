import type { SeatId } from '../../../src/wire/basics';

/** A bet with the banker, in the table's smallest chips. */
export interface BankerBet {
  seatId: SeatId;
  bet: number;
  /** How many times the bet goes to the player; below 0, to the banker. */
  times: number;
}

/** A win, or below 0 a loss, and what the house takes of it, in the table's smallest chips. */
export interface Outcome {
  win: number;
  fee: number;
}

/**
 * The banker takes what he has won, then pays seat by seat, in the order of the list. The first winner whom he can't
 * pay in full gets what is left, and those after him only get their bets back. `fee` is what the house takes of a win.
 */
export function settleBank(
  bank: number,
  bets: BankerBet[],
  fee: (win: number) => number,
): { players: Map<SeatId, Outcome>; banker: Outcome } {
  const players = new Map<SeatId, Outcome>();
  const lost = bets.filter(({ times }) => times < 0).reduce((sum, { bet, times }) => sum - bet * times, 0);
  let chipsLeft = bank + lost;
  for (const { seatId, bet, times } of bets) {
    const win = Math.min(bet * times, chipsLeft);
    if (win > 0) chipsLeft -= win;
    players.set(seatId, { win, fee: win > 0 ? fee(win) : 0 });
  }
  const win = chipsLeft - bank;
  return { players, banker: { win, fee: win > 0 ? fee(win) : 0 } };
}

/**
 * What each player wins from those whom he has challenged and who have challenged him: `stake` goes from the weaker
 * hand to the stronger one. `lead` is above 0 when the first seat has the stronger hand.
 */
export function settleSideBets(
  challenges: ReadonlyMap<SeatId, readonly SeatId[]>,
  stake: number,
  lead: (seatId: SeatId, against: SeatId) => number,
  fee: (win: number) => number,
): Map<SeatId, ({ against: SeatId } & Outcome)[]> {
  const sides = [...challenges].map(([seatId, challenged]) => {
    const rivals = challenged.filter((against) => challenges.get(against)?.includes(seatId));
    const outcomes = rivals.map((against) => {
      const win = stake * Math.sign(lead(seatId, against));
      return { against, win, fee: win > 0 ? fee(win) : 0 };
    });
    return [seatId, outcomes] as const;
  });
  return new Map(sides);
}

/** What is left of a win when the house has taken its fee; below 0 for a loss. */
export const net = ({ win, fee }: Outcome) => win - fee;
