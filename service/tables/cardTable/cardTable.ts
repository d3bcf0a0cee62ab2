import { GameType } from '../../../src/app/GameType';
import type { Card, SeatId } from '../../../src/wire/basics';
import type {
  BankerEvents,
  BankerResultPlayer,
  Piece,
  PotResultPlayer,
  RoundEvents,
  RoundState,
  SeatSummary,
} from '../../../src/wire/cardTable';
import { emojiGem } from '../room/chatter';
import { feeOf } from '../room/fee';
import { createJackpot } from '../room/jackpot';
import { missingPlayers, readySeats } from '../room/ready';
import type { Dealer, Person, Room, Seat } from '../room/room';
import { openSummary } from '../room/summary';
import type { CardGame, Hand, Worth } from './cardGames';
import { type CardRounds, createCardHistory } from './cardHistory';
import type { Round, Share } from './round';

/** A table where all look at or lay their cards or tiles at the same time, and then all hands are compared. */
export interface CardTable {
  room: Room;
  cards: CardGame;
  /** The part of a win that belongs to the house. */
  fee(win: number): number;
}

/** What players do with their hands before these are compared. */
export interface Looking {
  /** The seconds that players have to look at their hands, or to lay them. */
  seconds: number;
  /** Called when the hands are dealt. */
  begin?(round: Round): void;
  /** The fields that the deal tells a player besides his cards; also when he comes back. */
  told(hand: Hand, seatId: SeatId, round: Round): object;
  /** Called before the hands are compared, to write into each what the result tells of it. */
  end?(round: Round): void;
  hears: Dealer['hears'];
}

/** Opens what players do with their hands. `setDone` says that nobody has to wait for this seat any more. */
export type OpenLooking = (table: CardTable, setDone: (seatId: SeatId) => void) => Looking;

/** How a game takes chips in and pays them out. */
export interface Betting {
  /** The stakes as players are told them. */
  info:
    | Pick<BankerEvents<Piece>['gameInfo'][0], 'forcedBet' | 'maxMultiplier'>
    // At ceme pot and poker pot, `name` is what each player pays into the pot.
    | { forcedBet: { name: number } }
    // At 5KP, `minBet` is what a player pays for each point that another hand wins from his, as `duel` counts them.
    | { forcedBet: { minBet: number } };
  /** The seat that has the bank now. */
  readonly bankerSeat?: SeatId | undefined;
  /** Whether none of those who are ready can have the bank. */
  lacksBanker?(ready: Seat[]): boolean;
  /** The chips without which a seat can't take part. */
  needs(seatId: SeatId): number;
  /** Called at the beginning of a round, before `open`. */
  begin?(round: Round): void;
  /** Clears what belongs to the round, when it is over. */
  end?(): void;
  /** Takes the bets, if players place any, and calls `done` afterwards. */
  open(round: Round, done: () => void): void;
  /** Called when a player will place no more bets: ends the time to bet if all others are done. */
  endIfDone?(): void;
  /** Tells somebody who comes in during a round how far the bets are. */
  greet(person: Person, round: Round): void;
  /** Moves the chips, and returns what the round brought each seat. */
  settle(round: Round): Map<SeatId, Share>;
  hears: Dealer['hears'];
}

type Result = { players: (BankerResultPlayer<Piece> | PotResultPlayer<Piece>)[]; commonCards?: Card[] };
interface Events extends RoundEvents<Piece> {
  needBanker: [];
  result: [result: Result, atOnce: boolean];
}

/** The milliseconds that each step of a round takes. */
const paceMs = {
  /** The time to deal the players' own cards, and then the open ones. */
  common: 6500,
  /** The time to deal the players' own cards, where there are no open ones. */
  own: 2700,
  /** The time before the show-down, once all cards are dealt and looked at. */
  peeked: 1000,
  /** The time for which the result stands when all hands are open. */
  show: 6000,
  /** The time that the result stands longer when a jackpot was won. */
  jackpot: 4000,
  /** The time between two rounds. */
  reset: 500,
};

/** The seconds for which a round waits for its players. */
export const seconds = {
  /** The time before a round when the table has waited for players. */
  start: 3,
  /** The time for which a late answer still counts. */
  grace: 1,
};

/** Makes the dealer of a game in which all look at or lay their cards or tiles at the same time. */
export function dealCards(cards: CardGame, openBetting: (table: CardTable) => Betting, openLooking: OpenLooking) {
  return (room: Room): Dealer => {
    const { clock, table } = room;
    const say = room.voice<Events>();
    const jackpot = createJackpot(room);
    const summary = openSummary(room, inRound);
    const history: CardRounds = createCardHistory(room, cards);
    const cardTable: CardTable = {
      room,
      cards,
      fee: (win) => feeOf(room, win),
    };
    const betting = openBetting(cardTable);
    const looking = openLooking(cardTable, (seatId) => peel?.undecided.delete(seatId) && checkPeel());
    const dealingMs = cards.commonCount ? paceMs.common : paceMs.own;

    let state: RoundState = 'JOIN';
    let previousState: RoundState = 'JOIN';
    let round: Round | undefined;
    let roundId = room.nextRound();
    let isStarting = false;
    /** What the players were last told that the table waits for: a number of players, or a banker. */
    let missing: number | 'banker' = 0;
    /**
     * The time in which players look at their cards. It lasts until `canEndAt` at least, when all cards are dealt;
     * `undecided` has the seats for which it still goes on.
     */
    let peel: { endsAt: number; canEndAt: number; undecided: Set<SeatId>; stop: () => void } | undefined;
    /** The result, from the moment when everybody is told of it until the table is cleared. */
    let shown: Result | undefined;

    // From one round to the next

    function whoIsMissing(): typeof missing {
      return betting.lacksBanker?.(readySeats(room)) ? 'banker' : missingPlayers(room);
    }

    /** Whether a round can begin. Players are told when the table waits for something else than before. */
    function canBegin(): boolean {
      const before = missing;
      missing = whoIsMissing();
      const canPlay = !missing && room.isWatched();
      const beginsToWait = !canPlay && state !== 'JOIN';
      if (beginsToWait) change('JOIN');
      if (beginsToWait || missing !== before) for (const person of room.people.values()) tellMissing(person);
      return canPlay;
    }

    function tellMissing(person: Person): void {
      if (missing === 'banker') say.to(person, 'needBanker');
      else say.to(person, 'updateWaitingPlayers', { waitingPlayers: missing });
    }

    /** Begins a round after `waitSeconds`, if there are players for it, and somebody to see it. */
    function begin(waitSeconds: number): void {
      if (round || isStarting || !canBegin()) return;
      isStarting = true;
      clock.after(waitSeconds * 1000, () => {
        isStarting = false;
        if (canBegin()) openRound();
      });
    }

    function openRound(): void {
      roundId = room.nextRound();
      const seats = readySeats(room);
      const opened: Round = {
        id: roundId,
        seats: new Map(seats.map((seat) => [seat.seatId, seat])),
        bets: new Map(),
        hands: new Map(),
        common: [],
      };
      round = opened;
      betting.begin?.(opened);
      // Clients clear the table when a round begins, so they are told of the seats after that.
      say.all('gameInfo', gameInfo());
      summary.tell();
      change('PLACEBET');
      betting.open(opened, () => (opened.bets.size ? deal(opened) : reset()));
    }

    function deal(round: Round): void {
      summary.tell();
      change('ANIMATION');
      jackpot.charge(round.seats.values());
      const pack = cards.pack(room);
      const hands = [...round.seats.keys()].map((seatId) => ({ seatId, cards: pack.splice(0, cards.handSize) }));
      round.common = pack.splice(0, cards.commonCount) as Card[];
      const worths = cards.judge(
        hands.map((hand) => hand.cards),
        round.common,
      );
      for (const [index, { seatId, cards }] of hands.entries()) {
        round.hands.set(seatId, { cards, ...(worths[index] as Worth) });
      }
      looking.begin?.(round);
      const now = clock.now();
      peel = {
        endsAt: now + dealingMs + clock.msForRealSeconds(looking.seconds),
        canEndAt: now + dealingMs,
        undecided: new Set(round.seats.keys()),
        stop: () => {},
      };
      peel.stop = clock.after(peel.endsAt - now + clock.msForRealSeconds(seconds.grace), () => showDown(round));
      for (const person of room.people.values()) tellCards(person, round);
    }

    /** Tells somebody at the table that the cards are dealt; a player gets his own. */
    function tellCards(person: Person, round: Round, isBack = false): void {
      const { common, hands } = round;
      const seatId = person.seat?.seatId ?? -1;
      const ownHand = round.seats.get(seatId) === person.seat ? hands.get(seatId) : undefined;
      say.to(person, 'deal', {
        countDownSeconds: Math.max(1, clock.secondsTo(peel?.endsAt ?? 0)),
        ...(ownHand && { seatId, cards: ownHand.cards, ...looking.told(ownHand, seatId, round) }),
        ...(common.length > 0 && { commonCards: common }),
        ...(isBack && { rejoin: 1 }),
      });
    }

    /** Goes on when everybody has looked at his cards. */
    function checkPeel(): void {
      if (!round || !peel) return;
      const peeled = round;
      const isWaiting = [...peel.undecided].some((seatId) => !peeled.seats.get(seatId)?.leaveReason);
      if (isWaiting) return;
      peel.stop();
      peel.stop = clock.after(Math.max(0, peel.canEndAt - clock.now()) + paceMs.peeked, () => showDown(peeled));
    }

    function showDown(round: Round): void {
      peel = undefined;
      looking.end?.(round);
      change('SHOWDOWN');
      const shares = betting.settle(round);
      const players = [...round.seats].map(([seatId, seat]) => {
        const hand = round.hands.get(seatId) as Hand;
        return {
          uid: seat.person.account.uid,
          seatId,
          cards: hand.cards,
          score: hand.score,
          ...(hand.type && { type: hand.type }),
          ...hand.said,
          wallet: room.toAmount(seat.wallet),
          ...(shares.get(seatId) as Share).said,
          ...(hand.type && jackpot.win(seat, hand.type)),
        };
      });
      shown = { players, ...(cards.commonCount > 0 && { commonCards: round.common }) };
      history.add(round, shares);
      say.all('result', shown, false);
      const hasJackpot = players.some((player) => 'jackpotWin' in player);
      // The hands open one a second, then the chips move.
      clock.after(players.length * 1000 + paceMs.show + (hasJackpot ? paceMs.jackpot : 0), reset);
    }

    function reset(): void {
      round = undefined;
      shown = undefined;
      betting.end?.();
      change('RESET');
      room.settle();
      summary.tell();
      clock.after(paceMs.reset, () => begin(0));
    }

    // What everybody sees

    function change(newState: RoundState): void {
      previousState = state;
      state = newState;
      say.all('stateChange', { newState, previousState });
    }

    function gameInfo() {
      return { roundId, emojiGem, ...betting.info };
    }

    /** What the list of seats tells of a seat's part in the round. */
    function inRound(seat: Seat): Partial<SeatSummary> {
      const { seatId } = seat;
      // Chips that have been paid out don't lie in front of the seat again.
      const amount = shown ? 0 : room.toAmount(round?.bets.get(seatId) ?? 0);
      return {
        status: round?.seats.get(seatId) === seat ? 'playing' : 'occupied',
        amount,
        bankerAmount: betting.bankerSeat === undefined ? 0 : amount,
        isBanker: seatId === betting.bankerSeat ? 1 : 0,
      };
    }

    /** Whether the seat takes part: from its bet to the end of the round, and the banker's from the beginning. */
    function isPlaying(seat: Seat): boolean {
      const { seatId } = seat;
      return round?.seats.get(seatId) === seat && (round.bets.has(seatId) || seatId === betting.bankerSeat);
    }

    /** Tells everybody of changed seats or chips, with which a round may be able to begin. */
    function changed(): void {
      summary.tell();
      if (state !== 'RESET') begin(seconds.start);
    }

    return {
      history,
      // The fields that the service leaves out of each event when it is told to be terse: those of `whenNone` only
      // where they are 0, false or empty. "*" stands for all events. The result of ceme pot may name the players by
      // their seats alone.
      terse: {
        '*': { whenNone: ['isBanker', 'bankerAmount', 'isAllIn', 'isFold', 'noSideBet', 'sideBetPlaced', 'head'] },
        seatSummary: { whenNone: ['amount'] },
        deal: { whenNone: ['rejoin', 'commonCards'] },
        result: { optional: table.gameId === GameType.PotCeme ? ['uid'] : [], whenNone: ['jackpotWin', 'commonCards'] },
      },

      wake() {
        begin(0);
        // Plays on to the bets or the cards of some round, or until the table waits for players.
        const leastSteps = 2 + Math.floor(room.random() * 12);
        let steps = 0;
        clock.skip(() => {
          const isIdle = state === 'JOIN' && !isStarting;
          return isIdle || steps++ > 500 || (steps > leastSteps && (state === 'PLACEBET' || state === 'ANIMATION'));
        });
      },

      greet(person) {
        say.to(person, 'gameInfo', gameInfo());
        say.to(person, 'seatSummary', summary.seats());
        say.to(person, 'stateChange', { newState: state, previousState });
        if (!round) {
          tellMissing(person);
          if (state !== 'RESET') begin(seconds.start);
          return;
        }
        betting.greet(person, round);
        if (state === 'ANIMATION') tellCards(person, round, true);
        if (shown) say.to(person, 'result', shown, true);
      },

      seatTaken: changed,
      walletsChanged: changed,

      seatFreed(person, seatId, why) {
        // Whoever has bet keeps his seat until the round is over. This player had not, and leaves the round as well.
        round?.seats.delete(seatId);
        summary.tellFreed(person, seatId, why);
        betting.endIfDone?.();
        if (!round && state !== 'RESET') canBegin();
      },

      chipsNeeded: ({ seatId }) => betting.needs(seatId),
      isPlaying,

      giveUp() {
        betting.endIfDone?.();
        checkPeel();
      },

      command: () => false,

      hears: {
        ...betting.hears,
        ...jackpot.hears,
        ...looking.hears,
      },
    };
  };
}
