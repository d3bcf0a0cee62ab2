import type { SeatEntry } from '../../app/contracts/table';
import { sameId } from '../../app/ids';
import { roundTo } from '../../app/texts/numbers';
import type { Amount, Card, HandRank, Id, SeatId } from '../../wire/basics';
import type { Pot, PreviousControl } from '../../wire/betting';
import type {
  HoldemEvents,
  HoldemPlayerInfo,
  HoldemResult,
  HoldemResultInsurance,
  HoldemState,
} from '../../wire/holdem';
import type { BettingSeat, BettingState, Payout } from '../table/betting';

/** A hand as the table's events tell it. Whoever comes back gets the same one as those who never left. */
export interface Hand extends BettingState {
  readonly state: HoldemState;
  /** Who looks at it. */
  readonly viewer: Id;
  readonly roundId?: Id | undefined;
  readonly seats: readonly HandSeat[];
  readonly buttonSeat?: SeatId | undefined;
  /** Everybody who plays has cards. */
  readonly isDealt: boolean;
  readonly board: readonly Card[];
  /** The turn and the river card that cost an insured player his lead. */
  readonly hits: readonly [turn: boolean, river: boolean];
  /** Who got which pot; empty until the hand is over. */
  readonly payouts: readonly Payout[];
}

export interface HandSeat extends BettingSeat {
  /** Absent on a free seat. */
  readonly uid?: Id | undefined;
  /** Cards that the player may see: his own, and those that were shown. */
  readonly cards: readonly Card[];
  /** The last move in this betting round; blinds are none. */
  readonly move?: PreviousControl['effectiveCommand'] | undefined;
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

const BETTING = new Set<string>(['PRE_FLOP', 'FLOP', 'TURN', 'RIVER']);

export const isBetting = (hand: Hand) => BETTING.has(hand.state);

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

export function withSeat(hand: Hand, seatId: SeatId, change: Partial<HandSeat>): Hand {
  return { ...hand, seats: hand.seats.map((seat, id) => (id === Number(seatId) ? { ...seat, ...change } : seat)) };
}

/** A move is told several times; only in its own betting round it is more than a wallet. */
export function afterMove(hand: Hand, move: PreviousControl | undefined): Hand {
  const seat = move && hand.seats[move.seatId];
  // Once the hands are open, an uncalled bet has gone back and the last move tells of a wallet that is no more.
  if (!move || !seat || hand.isRevealed) return hand;
  if (move.state !== hand.state) return withSeat(hand, move.seatId, { wallet: move.currentWallet });
  const isFold = seat.isFold || move.effectiveCommand === 'fold';
  const bet = isFold ? seat.bet : (move.amount ?? seat.bet);
  return {
    ...withSeat(hand, move.seatId, {
      wallet: move.currentWallet,
      isFold,
      isAllIn: !isFold && move.currentWallet === 0,
      // The board goes on without him.
      rank: isFold ? undefined : seat.rank,
      bet,
      move: moveOf(hand, move),
    }),
    totalPool: roundTo(hand.totalPool + bet - seat.bet, 2),
  };
}

function moveOf({ state, isRevealed }: Hand, move: PreviousControl): HandSeat['move'] {
  return move.state !== state || isRevealed || move.smallBlind || move.bigBlind ? undefined : move.effectiveCommand;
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
