import type { SeatEntry } from '../../app/contracts/table';
import { sameId } from '../../app/ids';
import type { Amount, Card, HandRank, Id } from '../../wire/basics';
import type { Pot, PreviousControl } from '../../wire/betting';
import type {
  HoldemEvents,
  HoldemPlayerInfo,
  HoldemResult,
  HoldemResultInsurance,
  HoldemState,
} from '../../wire/holdem';
import type { Payout } from '../table/betting';
import { isBetting, moveOf, type TurnHand, type TurnSeat, withMove, withSeat } from '../table/turns/moves';

/** A hand as the table's events tell it. Whoever comes back gets the same one as those who never left. */
export interface Hand extends TurnHand {
  readonly state: HoldemState;
  /** Who looks at it. */
  readonly viewer: Id;
  readonly roundId?: Id | undefined;
  readonly seats: readonly HandSeat[];
  /** Everybody who plays has cards. */
  readonly isDealt: boolean;
  readonly board: readonly Card[];
  /** The turn and the river card that cost an insured player his lead. */
  readonly hits: readonly [turn: boolean, river: boolean];
  /** Who got which pot; empty until the hand is over. */
  readonly payouts: readonly Payout[];
}

export interface HandSeat extends TurnSeat {
  /** Cards that the player may see: his own, and those that were shown. */
  readonly cards: readonly Card[];
  readonly rank?: HandRank | undefined;
  /** The five cards that counted at the show-down. */
  readonly best: readonly Card[];
  /** Chips won, after the fee and with what insurance brought or cost. */
  readonly win: Amount;
}

const freeSeat: HandSeat = {
  isPlaying: false,
  isFold: false,
  isAllIn: false,
  wallet: 0,
  bet: 0,
  cards: [],
  best: [],
  win: 0,
};

/** Before the first hand at a table with so many seats. */
export function newHand(places: number, viewer: Id): Hand {
  return {
    state: 'JOIN',
    viewer,
    seats: Array.from({ length: places }, () => freeSeat),
    isDealt: false,
    board: [],
    hits: [false, false],
    pots: [],
    payouts: [],
    totalPool: 0,
    isRevealed: false,
  };
}

/** The cards that won the pot, when hands were compared. */
export function bestCards({ seats, payouts }: Hand): ReadonlySet<number> | undefined {
  const winners = new Set(payouts.flatMap(({ winnerSeatIds }) => winnerSeatIds));
  const cards = [...winners].flatMap((seatId) => seats[seatId]?.best ?? []);
  return cards.length ? new Set(cards.map(({ alias }) => alias)) : undefined;
}

type After = { [Name in keyof HoldemEvents]?: (hand: Hand, ...args: HoldemEvents[Name]) => Hand };

/** What each event makes of the hand; the others leave it as it is. */
export const after = {
  /** A new round begins with nothing but the players and their chips. */
  gameInfo(hand, { roundId, buttonSeat }) {
    if (sameId(roundId, hand.roundId)) return { ...hand, buttonSeat };
    const seats = hand.seats.map(({ uid, isPlaying, wallet }) => ({ ...freeSeat, uid, isPlaying, wallet }));
    return { ...newHand(0, hand.viewer), seats, roundId, buttonSeat };
  },

  buttonSelected: (hand, { buttonSeat }) => ({ ...hand, buttonSeat }),

  seatAssigned(hand, { seatInfo, playerInfo }) {
    const next = seatInfo ? withSeats(hand, seatInfo) : hand;
    return playerInfo ? withPlayers(next, playerInfo) : next;
  },
  newObserver: (hand, { seatInfo }) => withSeats(hand, seatInfo),
  newStander: (hand, { seatInfo }) => withSeats(hand, seatInfo),
  upgradeToPlayer: (hand, { seatInfo }) => withSeats(hand, seatInfo),
  downgradeToStander: (hand, { seatInfo }) => withSeats(hand, seatInfo),
  playerLeft: (hand, { seatInfo }) => (seatInfo ? withSeats(hand, seatInfo) : hand),
  playerInfo: (hand, players) => withPlayers(hand, players),

  /** Whoever stands up in the middle of a hand gives it up, unless all his chips are in. */
  stoodUp(hand, { seatId }) {
    const seat = hand.seats[seatId];
    return isBetting(hand) && seat?.isPlaying && !seat.isAllIn ? withSeat(hand, seatId, { isFold: true }) : hand;
  },

  deal: (hand, { seatId, cards }) => withSeat({ ...hand, isDealt: true }, seatId, { cards }),
  dealed: (hand) => ({ ...hand, isDealt: true }),

  /** What lies on the table already is not dealt again. */
  commonDeal(hand, { cards }) {
    const first = { FLOP: 0, TURN: 3, RIVER: 4 }[hand.state as string];
    if (first === undefined || hand.board.length > first) return hand;
    return { ...hand, board: [...hand.board, ...cards] };
  },

  /** The cards of a hand in progress, for a player who comes back to it. */
  cardInfo(hand, { common, hits, private: own }) {
    const seats = hand.seats.map((seat) => (own && sameId(seat.uid, hand.viewer) ? { ...seat, cards: own } : seat));
    return { ...hand, seats, isDealt: true, board: common, hits: [Boolean(hits[0]), Boolean(hits[1])] };
  },

  stateChange(before, { newState, previousControl, currentPots, totalPool }) {
    const hand = afterMove(before, previousControl);
    const pots = hand.isRevealed ? shared(currentPots ?? hand.pots) : (currentPots ?? hand.pots);
    const isSame = newState === hand.state;
    return {
      ...hand,
      state: newState,
      turn: undefined,
      seats: isSame ? hand.seats : hand.seats.map((seat) => ({ ...seat, bet: 0, move: undefined })),
      pots,
      totalPool: hand.isRevealed ? sum(pots) : (totalPool ?? hand.totalPool),
    };
  },

  pollPlayer(before, turn) {
    const hand = afterMove(before, turn.previousControl);
    return {
      ...withSeat(hand, turn.seatId, { wallet: turn.currentWallet }),
      turn,
      pots: turn.currentPots ?? hand.pots,
      totalPool: turn.totalPool ?? hand.totalPool,
    };
  },

  revealPrivateCards(before, { players, currentPots, previousControl, refund }) {
    const hand = afterMove(before, previousControl);
    const seats = hand.seats.map((seat, seatId) => {
      const player = players.find((each) => Number(each.seatId) === seatId);
      const open = player && { isFold: Boolean(player.isFold), cards: opened(seat, player.privateCards) };
      const back = refund && Number(refund.seatId) === seatId && { wallet: refund.wallet, isAllIn: false };
      return { ...seat, ...open, ...back, bet: 0, move: undefined };
    });
    const pots = shared(currentPots);
    return { ...hand, isRevealed: true, turn: undefined, seats, pots, totalPool: sum(pots) };
  },

  turnInsuranceSettled: (hand, pots) => ({ ...hand, hits: [pots.some(({ hit }) => hit), hand.hits[1]] }),
  riverInsuranceSettled: (hand, pots) => ({ ...hand, hits: [hand.hits[0], pots.some(({ hit }) => hit)] }),

  currentPokerRank: (hand, ranks) =>
    ranks.reduce((all, { seatId, cardType }) => withSeat(all, seatId, { rank: cardType }), hand),

  revealCard(hand, { seatId, card, reveal }) {
    const cards = hand.seats[seatId]?.cards ?? [];
    if (hand.state !== 'SHOWDOWN' || !reveal || cards.some(({ alias }) => alias === card.alias)) return hand;
    return withSeat(hand, seatId, { cards: [...cards, card] });
  },

  result(hand, result) {
    const seats = hand.seats.map((seat, seatId) => {
      const player = result.players.find((each) => Number(each.seatId) === seatId);
      if (!player) return { ...seat, bet: 0, move: undefined };
      return {
        ...seat,
        bet: 0,
        move: undefined,
        isFold: Boolean(player.isFold),
        cards: opened(seat, player.privateCards),
        best: player.type ? player.cards : [],
        rank: player.type ?? seat.rank,
        wallet: player.updatedWallet < 0 ? seat.wallet : player.updatedWallet,
        win: Math.max(0, player.winAfterFee + insured(result, player.uid)),
      };
    });
    return { ...hand, seats, turn: undefined, pots: [], totalPool: 0, payouts: shared(result.pots) };
  },
} satisfies After;

/** Who sits where, as seats are told between the hands. */
function withSeats(hand: Hand, entries: readonly SeatEntry[]): Hand {
  const seats = hand.seats.map((before, seatId) => {
    const entry = entries.find((each) => each?.seatId !== undefined && Number(each.seatId) === seatId);
    if (entry?.uid === undefined || !entry.status || entry.status === 'empty') return freeSeat;
    const seat = sameId(before.uid, entry.uid) ? before : freeSeat;
    const wallet = 'wallet' in entry ? Number(entry.wallet) : seat.wallet;
    return { ...seat, uid: entry.uid, isPlaying: entry.status === 'playing', wallet };
  });
  return { ...hand, seats };
}

/** All who are at the table; whoever isn't named has gone. */
function withPlayers(hand: Hand, players: readonly HoldemPlayerInfo[]): Hand {
  const seats = hand.seats.map((before, seatId) => {
    const player = players.find((each) => each.seatId !== undefined && Number(each.seatId) === seatId);
    if (!player) return freeSeat;
    const seat = sameId(before.uid, player.uid) ? before : freeSeat;
    const move = player.previousControl;
    return {
      ...seat,
      uid: player.uid,
      isPlaying: player.status === 'playing',
      isFold: Boolean(player.isFold),
      isAllIn: Boolean(player.isAllIn),
      rank: player.isFold ? undefined : seat.rank,
      wallet: player.wallet,
      // Chips that went to the pot don't come back.
      bet: isBetting(hand) && !hand.isRevealed ? player.amount : 0,
      move: move ? moveOf(hand, move) : seat.move,
    };
  });
  return { ...hand, seats };
}

/** The board goes on without those who fold: their hands have no rank any more. */
export function afterMove(before: Hand, move: PreviousControl | undefined): Hand {
  const hand = withMove(before, move);
  return move && hand.seats[move.seatId]?.isFold ? withSeat(hand, move.seatId, { rank: undefined }) : hand;
}

/** Own cards stay in sight when nobody else may see them. */
const opened = (seat: HandSeat, cards: Card[]) => (cards.length ? cards : seat.cards);

/** The pots that somebody can win; what nobody answered goes back. */
const shared = <P extends Pot>(pots: readonly P[]): P[] => pots.filter(({ fromSeatId }) => fromSeatId.length > 1);

const sum = (pots: readonly Pot[]) => pots.reduce((all, { pot }) => all + pot, 0);

/** What insurance brought the player in this hand, or cost him. */
function insured({ insurance }: HoldemResult, uid: Id): Amount {
  const entries = [...(insurance?.turn ?? []), ...(insurance?.river ?? [])];
  return entries.reduce((sum, entry) => (sameId(entry.targetUid, uid) ? sum + balance(entry) : sum), 0);
}

function balance(entry: HoldemResultInsurance): Amount {
  const kinds: [win?: Amount, cost?: Amount][] = [
    [entry.win, entry.amount],
    [entry.mandatoryTurnWin, entry.mandatoryTurnAmount],
    [entry.mandatoryWin, entry.mandatoryAmount],
    [entry.chopAmount ? entry.chopWin : 0, entry.chopAmount],
    [entry.leadAmount ? entry.leadWin : 0, entry.leadAmount],
  ];
  return kinds.reduce((sum, [win = 0, cost = 0]) => sum + (win || -cost), 0);
}
