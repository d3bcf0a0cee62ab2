import type { SeatEntry } from '../../app/contracts/table';
import { isRefusal, isSet } from '../../app/flags';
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
import type { Payout } from '../table/betting/contract';
import {
  isBetting,
  moveOf,
  noBet,
  type TurnHand,
  type TurnSeat,
  withMove,
  withSeat,
  withTurn,
} from '../table/turns/moves';

/** A hand as the table's events tell it. A player who comes back gets the same one as those who never left. */
export interface Hand extends TurnHand {
  readonly state: HoldemState;
  /** The uid of the player who looks at the hand. */
  readonly viewer: Id;
  readonly roundId?: Id | undefined;
  readonly seats: readonly HandSeat[];
  /** True when everybody who plays has cards. */
  readonly isDealt: boolean;
  readonly board: readonly Card[];
  /** The board as it would have been, for a player who has paid to see it. */
  readonly rabbit?: readonly Card[];
  /** Whether the turn and the river card have made an insurance pay. */
  readonly hits: readonly [turn: boolean, river: boolean];
  /** The pots and who has won them; empty until the hand is over. */
  readonly payouts: readonly Payout[];
  readonly isOver: boolean;
  /**
   * Players of this hand who have no seat in the last list of players, if there was one. The next list that names them
   * seats them.
   */
  readonly unnamed: readonly HandSeat[];
}

/** A seat with what its player has, does and wins in this hand. */
export interface HandSeat extends TurnSeat {
  /** The cards of this seat that the viewer sees: all of them at his own seat, at another those that were shown. */
  readonly cards: readonly Card[];
  /** What the cards are worth with the open cards of the board, as the server tells it. */
  readonly rank?: HandRank | undefined;
  /** The five cards that counted at the show-down. */
  readonly best: readonly Card[];
  /** The chips won, after the fee and with what insurance brought or cost; 0 when that makes a loss. */
  readonly win: Amount;
}

const freeSeat: HandSeat = {
  isPlaying: false,
  isFold: false,
  isAllIn: false,
  bet: 0,
  cards: [],
  best: [],
  win: 0,
};

/** The hand at a table with so many seats, before the first one begins. */
export function newHand(seatCount: number, viewer: Id): Hand {
  return {
    state: 'JOIN',
    viewer,
    seats: Array.from({ length: seatCount }, () => freeSeat),
    isDealt: false,
    board: [],
    hits: [false, false],
    pots: [],
    payouts: [],
    isOver: false,
    unnamed: [],
    totalPool: 0,
    isRevealed: false,
  };
}

/**
 * The aliases of the cards that won the pot, also those of a winner who has left his seat; undefined when no hands were
 * compared.
 */
export function bestCards({ seats, unnamed, payouts }: Hand): ReadonlySet<number> | undefined {
  const winners = [...new Set(payouts.flatMap(({ winnerSeatIds }) => winnerSeatIds))].map((seatId) => seats[seatId]);
  const cards = [...winners, ...unnamed.filter(({ win }) => win > 0)].flatMap((seat) => seat?.best ?? []);
  return cards.length ? new Set(cards.map(({ alias }) => alias)) : undefined;
}

type After = { [Name in keyof HoldemEvents]?: (hand: Hand, ...args: HoldemEvents[Name]) => Hand };

/** The hand after each event. An event that is not here leaves the hand as it is. */
export const after = {
  /** Begins a new round with nothing but the players. Told again in that round, it only moves the button. */
  gameInfo(hand, { roundId, buttonSeat }) {
    if (sameId(roundId, hand.roundId)) return { ...hand, buttonSeat };
    return { ...cleared(hand), roundId, buttonSeat };
  },
  /** Clears the table of a tournament that waits for the others, to begin the break with them. */
  breakWait: (hand) => ({ ...cleared(hand), roundId: hand.roundId, buttonSeat: hand.buttonSeat }),

  /** Moves the dealer's button. */
  buttonSelected: (hand, { buttonSeat }) => ({ ...hand, buttonSeat }),

  seatAssigned(hand, { seatInfo, playerInfo }) {
    const next = withSeats(hand, { seatInfo });
    return playerInfo ? withPlayers(next, playerInfo) : next;
  },
  newObserver: withSeats,
  newStander: withSeats,
  upgradeToPlayer: withSeats,
  downgradeToStander: withSeats,
  playerLeft: withSeats,
  playerInfo: (hand, players) => withPlayers(hand, players),

  /** Folds for a player who stands up in the middle of a hand, unless all his chips are in. */
  stoodUp(hand, { seatId }) {
    const seat = hand.seats[seatId];
    return isBetting(hand) && seat?.isPlaying && !seat.isAllIn ? withSeat(hand, seatId, { isFold: true }) : hand;
  },

  /** Gives the player his own cards. */
  deal: (hand, { seatId, cards }) => withSeat({ ...hand, isDealt: true }, seatId, { uid: hand.viewer, cards }),
  /** Notes that the players have their cards. */
  dealed: (hand) => ({ ...hand, isDealt: true }),

  /** Adds cards to the board. Those that lie there already are not dealt again. */
  commonDeal(hand, { cards }) {
    const cardsBefore = { FLOP: 0, TURN: 3, RIVER: 4 }[hand.state as string];
    const isKnown = hand.board.some(({ alias }) => alias === cards[0]?.alias);
    if (cardsBefore === undefined || hand.board.length > cardsBefore || isKnown) return hand;
    return { ...hand, board: [...hand.board, ...cards] };
  },

  /** Takes the cards of a hand in progress, for whoever comes in the middle of it. */
  cardInfo(hand, { common = [], hits = [0, 0], private: ownCards }) {
    const owners = ownCards ? [{ uid: hand.viewer, cards: ownCards }] : [];
    const next = withHands(hand, owners, (seat, owner) => (owner ? { ...seat, cards: owner.cards } : seat));
    return { ...next, isDealt: true, board: common, hits: [isSet(hits[0]), isSet(hits[1])] };
  },

  /** Begins another street or stage of the hand, after the last move of the one before. */
  stateChange(before, { newState, previousControl, currentPots, totalPool, rejoin }) {
    // A player who comes back has been told how the players stand now; the move that ended the last street is older.
    const hand = rejoin ? before : afterMove(before, previousControl);
    const pots = hand.isRevealed ? sharedPots(currentPots ?? hand.pots) : (currentPots ?? hand.pots);
    // The blinds stay in front of the seats, and so do the bets of a street that is told again.
    const keepsBets = newState === 'PRE_FLOP' || (rejoin && isBetting({ state: newState }));
    const seats = hand.seats.map((seat) => {
      if (!keepsBets) return { ...seat, ...noBet };
      // A move of an earlier street is no longer shown at the seat.
      return seat.movedIn === newState ? seat : { ...seat, ...noBet, bet: seat.bet };
    });
    const total = hand.isRevealed ? sumOf(pots) : (totalPool ?? hand.totalPool);
    // A state told again may be older than the open hands.
    const isKnown = hand.isOver || (rejoin && hand.isRevealed);
    const chips = isKnown ? {} : { pots, totalPool: total };
    return { ...hand, ...chips, state: newState, turn: undefined, seats };
  },

  /** Gives a player the turn, after the move of another. */
  pollPlayer(before, turn) {
    const hand = withTurn(afterMove(before, turn.previousControl), turn);
    // The pots that the turn tells are not used: they may count the bets in front of the seats. Before the flop, antes
    // are in no pot and in front of no seat: only the total of the server, or the one so far, has them.
    const inSight = hand.seats.reduce((all, { bet }) => roundTo(all + bet, 2), sumOf(hand.pots));
    return { ...hand, totalPool: turn.totalPool ?? Math.max(hand.totalPool, inSight) };
  },

  /** Opens the hands, since nobody can bet any more. */
  revealPrivateCards(before, { players, currentPots, previousControl, refund }) {
    const hand = afterMove(before, previousControl);
    const next = withHands(hand, players, (seat, player) => {
      const isFold = seat.isFold || Boolean(player?.isFold);
      // The cards of a player who has folded are not opened.
      const cards = isFold ? seat.cards : shownCards(seat, player?.privateCards);
      const isAllIn = seat.isAllIn && !(refund && player && sameId(refund.seatId, player.seatId));
      return { ...seat, ...noBet, isFold, isAllIn, cards };
    });
    const pots = sharedPots(currentPots);
    const chips = hand.isOver ? {} : { pots, totalPool: sumOf(pots) };
    return { ...next, ...chips, isRevealed: true, turn: undefined };
  },

  /** Tells whether the turn card has made an insurance pay. */
  turnInsuranceSettled: (hand, pots) => ({ ...hand, hits: [pots.some(({ hit }) => isSet(hit)), hand.hits[1]] }),
  /** Tells whether the river card has made an insurance pay. */
  riverInsuranceSettled: (hand, pots) => ({ ...hand, hits: [hand.hits[0], pots.some(({ hit }) => isSet(hit))] }),

  /** Tells what hands are worth with the open cards of the board. */
  currentPokerRank: (hand, ranks) =>
    ranks.reduce((all, { seatId, cardType }) => withSeat(all, seatId, { rank: cardType }), hand),

  /** Shows a card that its player lets the others see. */
  revealCard(hand, { seatId, card, reveal }) {
    const cards = hand.seats[seatId]?.cards ?? [];
    if (hand.state !== 'SHOWDOWN' || !isSet(reveal) || cards.some(({ alias }) => alias === card.alias)) return hand;
    return withSeat(hand, seatId, { cards: [...cards, card] });
  },

  /** Shows the rest of the board to a player who has paid for it. */
  buyRabbitRes: (hand, { code, rabbit }) => (!isRefusal(code) && rabbit && hand.isOver ? { ...hand, rabbit } : hand),

  /** Ends the hand, and tells who has won what. */
  result(hand, result) {
    const next = withHands(hand, result.players, (seat, player) => {
      if (!player) return { ...seat, ...noBet };
      return {
        ...seat,
        ...noBet,
        isFold: Boolean(player.isFold),
        cards: shownCards(seat, player.privateCards),
        best: (player.type && player.cards) || [],
        rank: player.type ?? seat.rank,
        win: Math.max(0, (player.winAfterFee ?? 0) + insuranceBalance(result, player.uid)),
      };
    });
    return { ...next, turn: undefined, pots: [], totalPool: 0, payouts: sharedPots(result.pots), isOver: true };
  },
} satisfies After;

/** The hand with the players of a list of seats. Such lists tell nothing of cards and bets. */
function withSeats(hand: Hand, { seatInfo }: { seatInfo?: readonly SeatEntry[] | undefined }): Hand {
  if (!seatInfo) return hand;
  const taken = seatInfo.flatMap((entry) => (entry?.status && entry.status !== 'empty' ? [entry] : []));
  return withNamed(hand, taken, (seat) => seat);
}

/**
 * The hand with the players of a list that also tells their bets and moves. After a lost line this list may be a street
 * ahead of the hand, whose state is told next.
 */
function withPlayers(hand: Hand, players: readonly HoldemPlayerInfo[]): Hand {
  // After the last betting round all bets are in the pots, though the list may still tell them.
  const hasBets = !hand.isRevealed && !hand.isOver && hand.state !== 'SHOWDOWN' && hand.state !== 'RESET';
  return withNamed(hand, players, (seat, { isFold, isAllIn, amount, previousControl }) => {
    const hasFolded = previousControl?.effectiveCommand === 'fold';
    // Before the blinds are paid, a fold that `isFold` doesn't confirm is one of the last hand.
    const isOld = hand.state === 'JOIN' && hasFolded && !isFold;
    return {
      ...seat,
      ...(previousControl && !isOld && moveOf(hand, previousControl)),
      isFold: Boolean(isFold) || (hasFolded && !isOld),
      isAllIn: Boolean(isAllIn),
      rank: isFold ? undefined : seat.rank,
      bet: (hasBets && Number(amount)) || 0,
    };
  });
}

/**
 * The hand with the players whom a list names in its seats, each with what was known of him. A player whom the list
 * doesn't name has no seat any more.
 */
function withNamed<Entry extends { seatId?: SeatId; uid?: Id; status?: string }>(
  hand: Hand,
  entries: readonly Entry[],
  change: (seat: HandSeat, entry: Entry) => HandSeat,
): Hand {
  const known = [...hand.seats, ...hand.unnamed].filter(({ uid, isPlaying }) => uid !== undefined && isPlaying);
  const seats = hand.seats.map((before, seatId) => {
    const entry = entries.find((each) => each.seatId !== undefined && Number(each.seatId) === seatId);
    if (entry?.uid === undefined) return freeSeat;
    const isPlaying = entry.status === 'playing';
    const isHim = ({ uid }: HandSeat) => sameId(uid, entry.uid);
    // What was told of a seat before anybody was known belongs to its player.
    const toldOfSeat = isPlaying && before.uid === undefined ? before : freeSeat;
    const knownSeat = isPlaying ? known.find(isHim) : undefined;
    const seat = isHim(before) ? before : { ...toldOfSeat, ...knownSeat, rank: knownSeat?.rank ?? toldOfSeat.rank };
    return change({ ...seat, uid: entry.uid, isPlaying }, entry);
  });
  return { ...hand, seats, unnamed: known.filter(({ uid }) => !seats.some((seat) => sameId(seat.uid, uid))) };
}

/**
 * The hand after `change` has taken into each seat what an event tells of its player. Players without a seat are kept
 * in `unnamed`.
 */
function withHands<Player extends { seatId?: SeatId; uid?: Id }>(
  hand: Hand,
  players: readonly Player[],
  change: (seat: HandSeat, player?: Player) => HandSeat,
): Hand {
  const isHis = ({ uid }: HandSeat, player: Player) => sameId(uid, player.uid);
  const seats = hand.seats.map((seat, seatId) => {
    const player = players.find((each) =>
      each.uid === undefined ? Number(each.seatId) === seatId : isHis(seat, each),
    );
    return change(seat, player);
  });
  const strangers = players.filter((each) => each.uid !== undefined && !seats.some((seat) => isHis(seat, each)));
  const unnamed = strangers.map((each) => {
    const seat = hand.unnamed.find((one) => isHis(one, each)) ?? { ...freeSeat, uid: each.uid, isPlaying: true };
    return change(seat, each);
  });
  const others = hand.unnamed.filter((seat) => !strangers.some((each) => isHis(seat, each)));
  return { ...hand, seats, unnamed: [...others, ...unnamed] };
}

/** The hand after a move. A player who has folded has no rank any more: the board goes on without him. */
export function afterMove(before: Hand, move: PreviousControl | undefined): Hand {
  const hand = withMove(before, move);
  return move && hand.seats[move.seatId]?.isFold ? withSeat(hand, move.seatId, { rank: undefined }) : hand;
}

/** The cards that a seat shows: those that an event tells, or else those that the player sees already, as his own. */
const shownCards = (seat: HandSeat, cards?: Card[]) => (cards?.length ? cards : seat.cards);

/** The pots that more than one player has paid into. What only one player has paid goes back to him. */
const sharedPots = <P extends Pot>(pots: readonly P[]): P[] => pots.filter(({ fromSeatId }) => fromSeatId.length > 1);

const sumOf = (pots: readonly Pot[]) => pots.reduce((all, { pot }) => roundTo(all + pot, 2), 0);

/** What insurance brought the player in this hand, or cost him. */
function insuranceBalance({ insurance }: HoldemResult, uid: Id): Amount {
  const entries = [...(insurance?.turn ?? []), ...(insurance?.river ?? [])];
  return entries.reduce((sum, entry) => (sameId(entry.targetUid, uid) ? sum + balanceOf(entry) : sum), 0);
}

/**
 * What one record of insurance brought the player: the payouts, less the premiums that have paid nothing out. Beside
 * the insurance that he chose, some had to be bought (`mandatory`); other tables sell one against a split pot (`chop`)
 * and one against a lost lead (`lead`).
 */
function balanceOf(entry: HoldemResultInsurance): Amount {
  const insurances: [payout?: Amount, premium?: Amount][] = [
    [entry.win, entry.amount],
    [entry.mandatoryTurnWin, entry.mandatoryTurnAmount],
    [entry.mandatoryWin, entry.mandatoryAmount],
    // A payout of these two doesn't count without a premium. No server is known to send such a payout.
    [entry.chopAmount ? entry.chopWin : 0, entry.chopAmount],
    [entry.leadAmount ? entry.leadWin : 0, entry.leadAmount],
  ];
  return insurances.reduce((sum, [payout = 0, premium = 0]) => sum + (payout || -premium), 0);
}

/** A new hand with the players of this one. */
function cleared({ seats, viewer }: Hand): Hand {
  return { ...newHand(0, viewer), seats: seats.map(({ uid, isPlaying }) => ({ ...freeSeat, uid, isPlaying })) };
}
