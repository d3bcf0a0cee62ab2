import type { Move, PollPlayer } from '../../../src/wire/betting';
import type { Person, Room } from '../room/room';
import type { Temper } from '../room/temper';

/**
 * Moves for a bot after a little thought, when it is its turn. `worth` returns the worth of its hand: 0 for nothing,
 * about 1 for the best hands.
 */
export function answerTurn(room: Room, person: Person, temper: Temper, poll: PollPlayer, worth: () => number): void {
  // In a turn without `betLimit` there is nothing to choose.
  if (poll.seatId !== person.seat?.seatId || !poll.betLimit) return;
  const { command, amount } = choose(poll, worth(), temper, room);
  // Hard decisions take a bot longer.
  const difficulty = command === 'fold' || command === 'check' ? 0.5 : 1;
  room.clock.after(800 + room.random() ** 2 * 3200 * difficulty, () => {
    room.hear(person, 'gameControl', [{ command, amount }]);
  });
}

/**
 * The bot's move, by the worth of its hand and its temper: how much it waits for good hands (`care`), bets rather than
 * calls (`drive`), and bets with nothing (`nerve`).
 */
function choose(poll: PollPlayer, worth: number, temper: Temper, room: Room): { command: Move; amount?: number } {
  const { canCheck, canCall, canRaise, canAllIn, mustAllIn, callIncrement, minRaise, max, lastBet, poolAmount } =
    poll.betLimit as NonNullable<PollPlayer['betLimit']>;
  const { staged } = room.table;
  // No bot folds at a table that leads every hand to a certain situation, so that it can be tried.
  if (staged) return { command: (staged === 'allIn' && canAllIn) || mustAllIn ? 'allIn' : canCheck ? 'check' : 'call' };
  // The share of the pot that a call would pay: a hand has to win more often than that.
  const price = callIncrement / (poolAmount + callIncrement || 1);
  const isWorthPrice = worth > price * 0.9 + temper.care * 0.3;
  if (mustAllIn) return { command: worth > 0.35 + temper.care * 0.35 ? 'allIn' : 'fold' };

  const isBluff = room.random() < temper.nerve * 0.4;
  const isStrong = worth > 0.45 + temper.care * 0.2;
  if (canRaise && (isBluff || (isStrong && room.random() < temper.drive + worth - 0.5))) {
    const size = lastBet ? lastBet * (2 + room.random() * 1.5) : poolAmount * (0.4 + room.random() * 0.6);
    // People bet round amounts. Instead of most of what it may bet, a bot bets all of it, or doesn't raise.
    const step = Number.parseFloat(room.table.item.forcedBet) || 1;
    const amount = Math.min(Math.max(Math.round(size / step) * step, minRaise), max);
    if (amount <= max * 0.6) return { command: 'raise', amount };
    if (worth > 0.7 || isBluff) return { command: 'raise', amount: max };
  }
  if (canCheck) return { command: 'check' };
  return { command: canCall && isWorthPrice ? 'call' : 'fold' };
}
