import type { SeatId } from '../../../src/wire/basics';
import type { BettingEvents, Move, PollPlayer, PreviousControl } from '../../../src/wire/betting';
import { amountOf, type Fields } from '../../fields';
import type { Dealer, Person, Room, Seat } from '../room/room';
import { pay, tooLate } from './gems';
import { act, choices, type Hand, pool } from './rules';
import { buyTimeWithChip, timeChipsOf } from './timeChips';
import { betLimit, potsOf, streetPots } from './words';

/** A hand in which players bet one after the other. */
export interface TurnRound {
  hand: Hand;
  /** The seats that take part in the hand, folded or not, by their numbers. */
  seats: Map<SeatId, Seat>;
  /** The last move, as players are told of it. */
  last?: PreviousControl;
  /** The turn of the seat to act; there is none while cards are dealt. */
  turn?: Turn;
}

/** The time in which one player has to move. */
export interface Turn {
  seatId: SeatId;
  /** The end of the turn, by the room's clock. */
  endsAt: number;
  /** The number of times that the player has paid gems for more time. */
  extensions: number;
  /** True when time was given because the player is off line. */
  isProtected: boolean;
  /** Calls off what the service does when no move comes. */
  stop: () => void;
}

/** What the turns need of their game. */
interface Game<Round> {
  /** The running round; there is none between two hands. */
  round(): Round | undefined;
  moved?(round: Round, move: PreviousControl): void;
  /** Called when nobody has to act any more in a betting round: the game goes on. */
  over(round: Round): void;
  refuse(person: Person, command: Move, msg: string): void;
}

/** The price of a longer turn in gems, the first and the second time. */
const extensionPrices = [10, 20];
/** The milliseconds after which the service moves for somebody who leaves or sits out. */
const absentMs = 600;
const seconds = {
  /** The time after the end of a turn in which an answer still counts. */
  grace: 1,
  /** The time that a player gets for gems, or because he is off line. */
  extension: 30,
};
const moves = new Set<string>(['fold', 'check', 'call', 'raise', 'allIn'] satisfies Move[]);

/** Makes `hand` the state of the round, and gives the seats the chips that it leaves them. */
export function takeChips(round: TurnRound, hand: Hand): void {
  round.hand = hand;
  for (const { seatId, wallet } of hand.players) {
    const seat = round.seats.get(seatId);
    if (seat) seat.wallet = wallet;
  }
}

/** Asks one player after the other for his move, and moves for a player who doesn't answer in time. */
export function openTurns<Round extends TurnRound>(room: Room, game: Game<Round>) {
  const { clock } = room;
  const { rules } = room.table;
  const say = room.voice<BettingEvents>();
  /** The number of turns so far. */
  let polls = 0;

  function goOn(round: Round): void {
    const { toAct } = round.hand;
    if (toAct === undefined) game.over(round);
    else poll(round, toAct);
  }

  function poll(round: Round, seatId: SeatId): void {
    const seat = round.seats.get(seatId);
    if (!seat) return;
    polls++;
    const endsAt = clock.now() + clock.msForRealSeconds(rules.waitSec);
    const turn: Turn = { seatId, endsAt, extensions: 0, isProtected: false, stop: () => {} };
    round.turn = turn;
    say.all('pollPlayer', question(round, turn));
    if (isAbsent(seat)) turn.stop = clock.after(absentMs, () => pass(round, seat));
    else waitFor(round, turn, seat);
  }

  /** Whether the player of a seat leaves or sits out: the service moves for him, and doesn't wait. */
  const isAbsent = (seat: Seat) => seat.leaveReason !== undefined || seat.isSitOut;

  /**
   * Waits until the turn is over, and then moves for the player; one who is off line gets more time once, where the
   * rules say so.
   */
  function waitFor(round: Round, turn: Turn, seat: Seat): void {
    turn.stop();
    turn.stop = clock.after(turn.endsAt - clock.now() + clock.msForRealSeconds(seconds.grace), () => {
      if (!seat.person.line && rules.isDCProtection && !turn.isProtected) {
        turn.isProtected = true;
        extend(round, turn, seat, true);
      } else {
        seat.missedTurns++;
        pass(round, seat);
      }
    });
  }

  function extend(round: Round, turn: Turn, seat: Seat, isOffLine: boolean, extendSeconds = seconds.extension): void {
    turn.endsAt = Math.max(turn.endsAt, clock.now()) + clock.msForRealSeconds(extendSeconds);
    waitFor(round, turn, seat);
    const extended = { seatId: seat.seatId, extendSeconds };
    say.all('extendPollPlayer', isOffLine ? { ...extended, disconnected: 1 } : extended);
  }

  /** Moves for a player who doesn't: checks where that costs nothing, and folds otherwise, or when he is leaving. */
  function pass(round: Round, seat: Seat): void {
    const canCheck = choices(round.hand)?.canCheck && !seat.leaveReason;
    move(round, canCheck ? 'check' : 'fold', 0, true);
  }

  /** Makes a move for the seat to act; false when it isn't allowed. `total` is the whole bet after a raise. */
  function move(round: Round, command: Move, total: number, isTimeout = false): boolean {
    const moved = act(round.hand, command, total);
    if (!moved) return false;
    round.turn?.stop();
    round.turn = undefined;
    takeChips(round, moved.hand);
    const { seatId, effectiveCommand, bet } = moved.done;
    round.last = {
      state: moved.hand.round,
      seatId,
      command,
      effectiveCommand,
      amount: room.toAmount(bet),
      currentWallet: room.toAmount(round.seats.get(seatId)?.wallet ?? 0),
      ...(isTimeout && { timeout: 1 }),
    };
    game.moved?.(round, round.last);
    goOn(round);
    return true;
  }

  /** The running turn, if it is this player's. */
  function turnOf(person: Person): { round: Round; turn: Turn; seat: Seat } | undefined {
    const round = game.round();
    const seat = round?.turn && round.seats.get(round.turn.seatId);
    return round?.turn && seat?.person === person && !seat.leaveReason ? { round, turn: round.turn, seat } : undefined;
  }

  function moveFor(person: Person, command: Move, amount: unknown) {
    const ownTurn = turnOf(person);
    if (!ownTurn) return game.refuse(person, command, 'Not your call!');
    ownTurn.seat.missedTurns = 0;
    if (move(ownTurn.round, command, room.toChips(amountOf(amount) ?? 0))) return;
    game.refuse(person, command, 'This move is not allowed.');
  }

  /** The question to the seat to act, as everybody at the table is told of it. */
  function question({ hand, last, seats }: Round, { seatId, endsAt, extensions }: Turn): PollPlayer {
    const price = extensionPrices[extensions];
    return {
      seatId,
      countDownSeconds: clock.secondsTo(endsAt),
      betLimit: betLimit(room, hand),
      previousControl: last,
      currentWallet: room.toAmount(seats.get(seatId)?.wallet ?? 0),
      totalPool: room.toAmount(pool(hand)),
      // Some servers also count the bets that lie in front of the seats. A terse service does as they do.
      currentPots: (room.world.isTerse ? potsOf : streetPots)(room, hand),
      ...(price && { extendPollPlayerCost: price }),
      extendPollPlayerCounter: extensions,
      ...timeChipsOf(room, seats.get(seatId)),
    };
  }

  return {
    /** Asks the next player for his move, or ends the betting round when nobody has to act. */
    goOn,

    greet(person: Person): void {
      const round = game.round();
      if (round?.turn) say.to(person, 'pollPlayer', question(round, round.turn));
    },

    /** Lets a few turns pass at once, so that a player who comes finds a hand under way. */
    skipSome(): void {
      const last = polls + 1 + Math.floor(room.random() * 10);
      // Where no turn comes, the clock stops skipping after 500 steps.
      let steps = 0;
      clock.skip(() => steps++ > 500 || (polls >= last && game.round()?.turn !== undefined));
    },

    /** Moves for a seat whose player will not go on, if it is asked now. */
    giveUp(seat: Seat): void {
      const round = game.round();
      if (!round?.turn || round.seats.get(round.turn.seatId) !== seat) return;
      round.turn.stop();
      round.turn.stop = clock.after(absentMs, () => pass(round, seat));
    },

    /** Carries out a move, or refuses it; returns false when the command is no move. */
    command(person: Person, command: string, fields: Fields): boolean {
      if (moves.has(command)) moveFor(person, command as Move, fields.amount);
      return moves.has(command);
    },

    hears: {
      extendPollPlayer(person) {
        const ownTurn = turnOf(person);
        if (!ownTurn) return;
        const { round, turn, seat } = ownTurn;
        // In a tournament more time costs one of the player's time chips, and no gems.
        if (room.tourney) {
          const bought = buyTimeWithChip(room, seat);
          if (bought) extend(round, turn, seat, false, bought);
          return;
        }
        const price = extensionPrices[turn.extensions];
        const payment = price === undefined ? tooLate : pay(person, price);
        if (!payment.code) turn.extensions++;
        // Without a price there is no more time to be had.
        const nextPrice = extensionPrices[turn.extensions];
        say.to(person, 'extendPollPlayerRes', {
          ...payment,
          seatId: seat.seatId,
          ...(nextPrice && { extendPollPlayerCost: nextPrice }),
        });
        if (!payment.code) extend(round, turn, seat, false);
      },
    } satisfies Dealer['hears'],
  };
}
