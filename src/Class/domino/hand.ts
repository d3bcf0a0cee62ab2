import { isRefusal } from '../../app/flags';
import { sameId } from '../../app/ids';
import { roundTo } from '../../app/texts/numbers';
import { shownPots } from '../../ingame/table/betting/pots';
import {
  inTurn,
  isBetting,
  isRejoin,
  type TurnHand,
  type TurnSeat,
  withMove,
  withSeat,
  withTurn,
} from '../../ingame/table/turns/moves';
import type { Amount, Id, TileId } from '../../wire/basics';
import type { Pot, PreviousControl } from '../../wire/betting';
import type { Seats } from '../../wire/cardTable';
import type { DominoHand, DominoQQEvents, DominoQQState } from '../../wire/dominoQQ';

/** A hand of domino qq as the table's events tell it. */
export interface Hand extends TurnHand {
  /** The players bet with three tiles in "PRE_FLOP", and with four in "FLOP". */
  readonly state: DominoQQState;
  /** The player who looks at the hand. */
  readonly viewer: Id;
  readonly roundId?: Id | undefined;
  readonly seats: readonly HandSeat[];
  /** The number of tiles that the players who are still in the hand have got. */
  readonly dealt: 0 | 3 | 4;
  /** True when the result has been told. */
  readonly isOver: boolean;
}

/** A seat's part in a hand. "The viewer" is the player who looks at it. */
export interface HandSeat extends TurnSeat {
  /** The tiles that the viewer may see: his own, and those that were shown. */
  readonly tiles?: DominoHand | undefined;
  /** What the hand brought in the end; below 0 for a loss. */
  readonly win?: Amount | undefined;
  /** The fourth tile of a player who never got it, and has paid to see it. */
  readonly rabbit?: TileId | undefined;
}

const freeSeat: HandSeat = { isPlaying: false, isFold: false, isAllIn: false, bet: 0 };

export function newHand(seatCount: number, viewer: Id): Hand {
  const seats = Array.from({ length: seatCount }, () => freeSeat);
  return { state: 'JOIN', viewer, seats, dealt: 0, pots: [], totalPool: 0, isRevealed: false, isOver: false };
}

type After = { [Name in keyof DominoQQEvents]?: (hand: Hand, ...args: DominoQQEvents[Name]) => Hand };

/** For each event that changes a hand, a function that returns the hand after it. */
export const after = {
  /**
   * Takes the id of the hand. Another id begins the next hand, unless the one that is on had no id yet or has just
   * begun.
   */
  gameInfo(hand, { roundId }) {
    if (sameId(roundId, hand.roundId)) return hand;
    const isSameHand = hand.roundId === undefined || (hand.state === 'PRE_FLOP' && !hand.dealt);
    return { ...(isSameHand ? hand : cleared(hand)), roundId };
  },
  /** Clears the hand: a tournament's table waits for the others, to begin the break with them. */
  breakWait: (hand) => cleared(hand),

  seatSummary: withSeats,
  downgradeToStander: (hand, { seatSummary }) => withSeats(hand, seatSummary),

  buttonSelected: (hand, { buttonSeat }) => (buttonSeat >= 0 ? { ...hand, buttonSeat: Number(buttonSeat) } : hand),

  stateChange(before, { newState: state, previousControl, currentPots, rejoin }) {
    if (state === 'RESET') return { ...cleared(before), state };
    if (state === 'JOIN') return { ...cleared(before), buttonSeat: before.buttonSeat };
    const isRetold = isRejoin(rejoin);
    if (state === before.state && !isRetold) return before;
    // A player who comes back has just been told the bets of this betting round; for all others those of the last one
    // end here.
    // Of an earlier betting round he is told the folds only: since an all-in he may have got chips back.
    const isOld = isRetold && previousControl?.state !== state && previousControl?.effectiveCommand !== 'fold';
    const start = { ...before, turn: undefined, state: isRetold ? state : before.state };
    const hand = afterMove(start, isOld ? undefined : previousControl);
    // The antes are told before "PRE_FLOP", and stay.
    const keepsBets = state !== 'SHOWDOWN' && (isRetold || state === 'PRE_FLOP');
    const seats = hand.seats.map((seat, seatId) => ({
      ...seat,
      bet: keepsBets ? seat.bet : 0,
      move: isRetold && seatId === Number(previousControl?.seatId) ? seat.move : undefined,
    }));
    // A player who comes back to the show-down, or hears of it after the result, may find the pots paid already.
    const pots = (isRetold || hand.isOver) && state === 'SHOWDOWN' ? [] : (currentPots ?? []);
    return { ...hand, state, seats, pots, totalPool: poolOf(pots, seats) };
  },

  deal(before, { seatId, cards, scores, type, rejoin }) {
    const known = before.seats[seatId];
    // A player who comes back may be told his tiles after the result.
    const isCurrent = !before.isOver || (isRejoin(rejoin) && !known?.tiles);
    const isOwn = isCurrent && (known?.uid === undefined || sameId(known.uid, before.viewer));
    // A player who gets his first tiles has not folded: a list that says so is about the last hand.
    const isFirst = isOwn && !isRejoin(rejoin) && !known?.tiles && Number(cards?.length) < 4;
    const hand = isFirst ? withSeat(before, seatId, { isFold: false }) : before;
    const isFold = hand.seats[seatId]?.isFold;
    const next = withDeal(hand, isFold ? undefined : cards?.length);
    // A player who has folded gets no further tile. When he comes back, he is told again those that he had.
    const isTaken = isOwn && (!isFold || isRejoin(rejoin));
    const tiles = { cards, scores, type };
    return isTaken && cards?.length ? withSeat(next, seatId, { uid: hand.viewer, tiles }) : next;
  },
  /** Counts the tiles for a viewer who is dealt none. A player who is in the hand waits for his own deal. */
  dealOthers: (hand) =>
    inTurn(hand).some((seatId) => sameId(hand.seats[seatId]?.uid, hand.viewer)) ? hand : withDeal(hand),

  pollPlayer(before, turn) {
    const hand = withTurn(afterMove(before, turn.previousControl), turn);
    return { ...hand, totalPool: turn.totalPool ?? hand.totalPool };
  },

  revealPrivateCards: (hand, { players }) =>
    players.reduce<Hand>(
      (next, { seatId, privateCards: cards, isFold, scores, type }) =>
        cards?.length && !isFold && next.seats[seatId]?.isPlaying
          ? withSeat(next, seatId, { tiles: { cards, scores, type } })
          : next,
      { ...hand, isRevealed: true, turn: undefined },
    ),

  refund(hand, { refund }) {
    const seat = refund && hand.seats[refund.seatId];
    if (!refund || !seat?.isPlaying || hand.isOver) return hand;
    // The bet may lie in the pot already: then none of it comes back in front of the seat.
    const keptBet = roundTo(refund.stake - refund.refundAmount, 2);
    const change = {
      bet: Math.min(seat.bet, keptBet),
      isAllIn: false,
      refund: { state: hand.state, rest: keptBet },
    };
    const next = withSeat(hand, refund.seatId, change);
    return { ...next, totalPool: poolOf(next.pots, next.seats) };
  },

  buyRabbitRes(hand, { code, arranged: cards, rabbit, scores = [], type = 'none' }) {
    const seatId = hand.seats.findIndex(({ uid }) => sameId(uid, hand.viewer));
    return !isRefusal(code) && cards && hand.isOver
      ? withSeat(hand, seatId, { tiles: { cards, scores, type }, rabbit })
      : hand;
  },

  result(hand, { players }) {
    const seats = hand.seats.map((before, seatId) => {
      const seat = { ...before, bet: 0, move: undefined };
      const player = players.find((each) => Number(each.seatId) === seatId);
      // The hand of a player who has left is compared like the others, unless he gave it up or somebody else sits
      // there.
      const isHisHand = player && (seat.uid === undefined ? !seat.isFold : sameId(player.uid, seat.uid));
      if (!isHisHand) return seat;
      const { uid, cards, scores, type, winAfterFee: win } = player;
      return { ...seat, uid, ...(cards?.length && { tiles: { cards, scores, type } }), win, isAllIn: false };
    });
    return { ...hand, seats, turn: undefined, pots: [], totalPool: 0, isOver: true };
  },
} satisfies After;

/** The hand after a move, if the result is still to come. A fold counts in every state of the hand until then. */
export function afterMove(hand: Hand, move: PreviousControl | undefined): Hand {
  if (!move || !hand.seats[move.seatId]?.isPlaying || hand.isOver) return hand;
  if (move.state === hand.state || move.effectiveCommand !== 'fold') return withMove(hand, move);
  return withSeat(hand, move.seatId, { isFold: true });
}

/** The hand after a deal of so many tiles. When no number is told, the state of the hand tells how many there are. */
function withDeal(hand: Hand, tiles = hand.state === 'FLOP' || hand.state === 'SHOWDOWN' ? 4 : 3): Hand {
  return { ...hand, dealt: Math.max(hand.dealt, tiles) < 4 ? 3 : 4 };
}

/** All that can be won: the pots that are shown, and the bets in front of the seats. */
function poolOf(pots: readonly Pot[], seats: readonly HandSeat[]): Amount {
  const amounts = [...shownPots(pots).map((index) => pots[index]?.pot ?? 0), ...seats.map(({ bet }) => bet)];
  return roundTo(
    amounts.reduce((sum, amount) => sum + amount, 0),
    2,
  );
}

/** Clears the course of a hand: its players and its id stay. */
function cleared({ viewer, roundId, seats }: Hand): Hand {
  const players = seats.map(({ uid, isPlaying }) => ({ ...freeSeat, uid, isPlaying }));
  return { ...newHand(0, viewer), roundId, seats: players };
}

function withSeats(hand: Hand, entries: Seats): Hand {
  const isShowDown = hand.state === 'SHOWDOWN';
  const seats = hand.seats.map((before, seatId): HandSeat => {
    const entry = entries[seatId];
    if (!entry) {
      const { isFold } = before;
      // The hand of a player who leaves after the result is still to be seen, if he didn't give it up.
      return { ...(hand.isOver && !isFold && before), ...freeSeat, uid: undefined, isFold };
    }
    const seat = sameId(before.uid, entry.uid) ? before : freeSeat;
    return {
      ...seat,
      uid: entry.uid,
      isPlaying: entry.status === 'playing',
      isFold: Number(entry.isFold) > 0,
      isAllIn: Number(entry.isAllIn) > 0 && !hand.isOver,
      bet: isShowDown ? 0 : Number(entry.amount) || 0,
    };
  });
  // The last bet before the hands open is told by this list alone.
  const totalPool = isBetting(hand) ? Math.max(hand.totalPool, poolOf(hand.pots, seats)) : hand.totalPool;
  return { ...hand, seats, totalPool };
}
