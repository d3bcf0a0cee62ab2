import { sameId } from '../app/ids';
import type { LaidHand } from '../wire/arrangeTable';
import type { Amount, Card, HandRank, Id, SeatId } from '../wire/basics';
import type {
  BankerEvents,
  BankerResultPlayer,
  Piece,
  PotEvents,
  PotResultPlayer,
  RoundState,
  Seats,
} from '../wire/cardTable';
import { type Levels, shownLevels } from './arrange/levels';

/** The server's answer to a bet with the banker: it has been placed. */
export const BET_PLACED = '13-00-00';
/** The server's answer to a bet with the banker: it has been placed, but no chips were taken from the wallet. */
export const BET_UNCHARGED = '13-01-00';
/**
 * The server's answer to side bets: the challenges have been sent, or given up. `BET_UNCHARGED` is the same code in
 * another event.
 */
export const CHALLENGES_PLACED = '13-01-00';

/**
 * A round in which all play at once, as its events tell it. A player who comes back gets the same one as if he had
 * stayed.
 */
export interface Round<P extends Piece = Piece> {
  /** In "ANIMATION" players get their hands and look at them. "JOIN" and "RESET" stand between two rounds. */
  readonly state: RoundState;
  /** The player who looks at the round. */
  readonly viewer: Id;
  readonly roundId?: Id | undefined;
  readonly seats: readonly RoundSeat<P>[];
  /** The seat of the banker; absent where nobody has the bank. */
  readonly bankerSeat?: SeatId | undefined;
  /** True once the hands have been dealt. */
  readonly isDealt: boolean;
  /** The cards that belong to everybody. */
  readonly board: readonly Card[];
  /** The chips in the middle, where all play for them. */
  readonly pot: Amount;
  /** True when the player has chosen whom to challenge, or nobody, or was told that no side bets follow. */
  readonly hasChallenged: boolean;
  /** True when the result of the round has been told. */
  readonly isOver: boolean;
  /** True when the server has told the state since the table last joined. */
  readonly isStateTold?: boolean;
  /** True when the state "RESET" has been told, until the number or the state of the next round is. */
  readonly isEnded?: boolean;
  /** True when the server has told who sits where. What it told of a seat before that is kept for the player there. */
  readonly hasPlayers?: boolean;
  /** What the player has bet, kept as it was told until the server tells who sits where. */
  readonly rebuilt?: Events['rebuildInfo'][0] | undefined;
}

/** A seat's part in a round. "The viewer" is the player who looks at it. */
export interface RoundSeat<P extends Piece = Piece> {
  /** The player on this seat, if there is one. The result also names a player who has left it by then. */
  readonly uid?: Id | undefined;
  readonly isPlaying: boolean;
  /** The chips in front of the player: his bet with the banker, or his stake while `payIntoPot` moves it to the pot. */
  readonly bet: Amount;
  /** True when this player wants a side bet with the viewer. There is one when both do. */
  readonly challenges: boolean;
  /** True when the viewer wants a side bet with this player. */
  readonly isChallenged: boolean;
  /** The cards or tiles that the viewer may see: his own, and those that were shown. */
  readonly cards: readonly P[];
  readonly rank?: HandRank | undefined;
  /** The points of a hand that has no rank. */
  readonly score?: number | undefined;
  /** What the levels of the hand make, where hands are laid into two. */
  readonly levels?: Levels | undefined;
  /** What the round brought, apart from side bets. */
  readonly win?: Amount | undefined;
  /** What side bets brought, if there were any. */
  readonly sideWin?: Amount | undefined;
}

const freeSeat: RoundSeat<never> = {
  isPlaying: false,
  bet: 0,
  challenges: false,
  isChallenged: false,
  cards: [],
};

export function newRound(seatCount: number, viewer: Id): Round<never> {
  return {
    state: 'JOIN',
    viewer,
    seats: Array.from({ length: seatCount }, () => freeSeat),
    isDealt: false,
    board: [],
    pot: 0,
    hasChallenged: false,
    isOver: false,
  };
}

/** The viewer's seat; undefined when he has none. */
export const ownSeat = <P extends Piece>({ seats, viewer }: Round<P>) => seats.find(({ uid }) => sameId(uid, viewer));

/**
 * Whether a deal is that of the viewer. Cards are told to their player only: before the first list of seats, they alone
 * tell where he sits.
 */
export function isOwnDeal({ seats, viewer }: Round, { seatId, cards }: { seatId?: SeatId; cards?: unknown }): boolean {
  const seat = seatId === undefined || !cards ? undefined : seats[seatId];
  return seat !== undefined && (seat.uid === undefined || sameId(seat.uid, viewer));
}

/** Whether this player and the viewer bet against one another. */
export const isMatched = ({ challenges, isChallenged }: RoundSeat) => challenges && isChallenged;

/**
 * The events that make a round, with their arguments. `atOnce` is true for a result that is told again to a player who
 * came back.
 */
type Events = Omit<BankerEvents<Piece>, 'result' | 'gameInfo'> &
  Pick<PotEvents<Piece>, 'betInfo'> & {
    gameInfo: [{ roundId: Id }];
    result: [
      { players: (BankerResultPlayer<Piece> | PotResultPlayer<Piece>)[]; commonCards?: Card[] },
      atOnce: boolean,
    ];
  };
type After = { [Name in keyof Events]?: (round: Round, ...args: Events[Name]) => Round };

/** Returns, for each event that changes a round, the round after it. */
export const after = {
  /** Takes the id of the round: the first one belongs to the round that is on, another one begins the next. */
  gameInfo(round, { roundId }) {
    const isNew = round.roundId !== undefined && !sameId(roundId, round.roundId);
    if (!isNew) return { ...round, roundId };
    // The state "PLACEBET", if it was told since the table last joined, is already that of the new round. Any other but
    // "JOIN" is left from the last round, whose end a player who comes back has missed.
    const isBetting = round.state === 'PLACEBET' && round.isStateTold;
    const isMissed = round.state !== 'JOIN' && !isBetting;
    return { ...cleared(round), roundId, state: isMissed ? 'RESET' : round.state };
  },

  seatSummary(before, seats) {
    const round = { ...withSeats(before, seats), rebuilt: undefined };
    return before.rebuilt ? restoreBets(round, before.rebuilt) : round;
  },
  downgradeToStander: (round, { seatSummary }) => withSeats(round, seatSummary),

  needBanker: (round) => ({ ...round, bankerSeat: undefined }),

  stateChange: (round, { newState: state }) => {
    const isEnded = state === 'RESET' || (state === 'JOIN' && round.isEnded === true);
    const next = state === 'JOIN' || state === 'RESET' ? cleared(round) : round;
    return { ...next, state, isStateTold: true, isEnded };
  },

  requestBet: beginBets,

  placeBetRes(round, { code, seatId, amount, noSideBet }) {
    if (round.isOver || (code !== BET_PLACED && code !== BET_UNCHARGED)) return round;
    const isOwn = sameId(round.seats[seatId]?.uid, round.viewer);
    const next = withSeat(round, seatId, () => ({ bet: Number(amount) }));
    return isOwn && noSideBet ? { ...next, hasChallenged: true } : next;
  },

  placeSideBetRes(round, { code, seatId, sentChallenges = [] }) {
    if (code !== CHALLENGES_PLACED) return round;
    if (sameId(round.seats[seatId]?.uid, round.viewer)) {
      const seats = round.seats.map((seat, id) => ({ ...seat, isChallenged: Boolean(sentChallenges[id]) }));
      return { ...round, seats, hasChallenged: true };
    }
    const ownSeatId = round.seats.findIndex(({ uid }) => sameId(uid, round.viewer));
    return withSeat(round, seatId, () => ({ challenges: Boolean(sentChallenges[ownSeatId]) }));
  },

  rebuildInfo: restoreBets,

  betInfo: (round, { totalPot }) => (round.isOver ? round : { ...round, pot: totalPot }),

  deal(round, deal) {
    const { seatId, cards, type, commonCards = [] } = deal;
    // The server need not tell the new state: a deal ends the bets.
    const state = round.state === 'SHOWDOWN' ? round.state : 'ANIMATION';
    const next: Round = { ...round, state, isDealt: true, board: commonCards };
    if (seatId === undefined || !cards || !isOwnDeal(round, deal)) return next;
    return withSeat(next, seatId, () => ({ uid: round.viewer, isPlaying: true, cards, rank: type }));
  },

  result(round, { players, commonCards }) {
    const bankerSeat = bankerAmong(players) ?? round.bankerSeat;
    const seats = round.seats.map((seat, seatId) => {
      const player = players.find((each) => Number(each.seatId) === seatId);
      if (!player) return { ...seat, bet: 0 };
      const { cards, type: rank, score } = player;
      // Only a hand that was laid into levels has a list for its type.
      const laid = Array.isArray(rank) ? shownLevels(player as unknown as LaidHand) : undefined;
      // The hand of a player who has left is compared like the others, unless somebody else sits there.
      const isSeated = player.uid === undefined ? seat.isPlaying : sameId(player.uid, seat.uid);
      if (!isSeated && seat.uid !== undefined) return { ...seat, bet: 0 };
      const worth = laid ?? (rank ? { rank } : { score });
      const uid = player.uid ?? seat.uid;
      return { ...seat, uid, bet: 0, cards, ...worth, ...winOf(player, bankerSeat) };
    });
    return { ...round, seats, pot: 0, board: commonCards ?? round.board, isDealt: true, isOver: true };
  },
} satisfies After;

/** Whether no round is on, as far as is known. */
const isWaiting = ({ state }: Round) => state === 'JOIN' || state === 'RESET';

/**
 * Whether it is certain that no round is on. A player who comes back and hears of no state may be in the next one
 * already.
 */
const isBetween = (round: Round) => isWaiting(round) && Boolean(round.isStateTold || round.isEnded);

/** Restores what a player who comes back has bet, and against whom. Until the seats are known, it is kept as told. */
function restoreBets(round: Round, info: Events['rebuildInfo'][0]): Round {
  if (!round.hasPlayers) return { ...round, rebuilt: info };
  const { amount, sideBetPlaced, sentChallenges = [], receivedChallenges = [] } = info;
  const viewerSeat = ownSeat(round);
  // The event may tell of the last round. Where no state is told, the seats know of a bet in this one.
  if (isBetween(round) || (isWaiting(round) && !viewerSeat?.bet && Number(amount))) return round;
  const seats = round.seats.map((seat, id) => ({
    ...seat,
    bet: (seat === viewerSeat && !round.isOver && Number(amount)) || seat.bet,
    isChallenged: Boolean(sentChallenges[id]),
    challenges: Boolean(receivedChallenges[id]),
  }));
  const next = { ...round, seats, hasChallenged: Boolean(sideBetPlaced) };
  return viewerSeat?.isPlaying ? beginBets(next) : next;
}

/** Begins the bets, if no round was on: a player who comes to the table may hear of no state before. */
function beginBets(round: Round): Round {
  return isWaiting(round) ? { ...round, state: 'PLACEBET' } : round;
}

/** The seat of the banker as a result tells it, though he may have left it since; undefined when it isn't told. */
export const bankerAmong = (players: readonly { seatId: SeatId; isBanker?: unknown }[]) =>
  players.find(({ isBanker }) => isBanker)?.seatId;

/** What a player has won from the pot or the banker, and in side bets if he had any. */
function winOf(player: BankerResultPlayer<Piece> | PotResultPlayer<Piece>, bankerSeat: SeatId | undefined) {
  if ('winFinal' in player) return { win: player.winFinal };
  const { bankerWinFinal: win, sideBetWinFinal: sideWin, sideBetList } = player;
  // The entry with the banker's seat is the bet with him, and he himself has no side bets.
  const hasSideBets = player.seatId !== bankerSeat && sideBetList.some(({ seatId }) => seatId !== bankerSeat);
  return { win, ...(hasSideBets && { sideWin }) };
}

/** Takes away the bets, hands and results of a round that is over. Its players, banker and number stay. */
function cleared(round: Round): Round {
  const { state, isStateTold = false, hasPlayers = false, viewer, roundId, bankerSeat } = round;
  const seats = round.seats.map(({ uid, isPlaying }) => ({ ...freeSeat, uid, isPlaying }));
  return { ...newRound(0, viewer), state, isStateTold, hasPlayers, roundId, bankerSeat, seats };
}

function withSeats(round: Round, entries: Seats): Round {
  const seats = round.seats.map((before, seatId) => {
    const entry = entries[seatId];
    // The hand of a player who leaves after the result is still to be seen.
    if (!entry) return round.isOver ? { ...before, ...freeSeat, uid: undefined, cards: before.cards } : freeSeat;
    const isHis = before.uid === undefined ? !round.hasPlayers : sameId(before.uid, entry.uid);
    const seat = isHis ? before : freeSeat;
    // What was bet stays until the result, whether or not it is told again.
    const bet = round.isOver ? 0 : Number(entry.bankerAmount) || seat.bet;
    return { ...seat, uid: entry.uid, isPlaying: entry.status === 'playing', bet };
  });
  const bankerSeat = entries.findIndex((entry) => Number(entry?.isBanker) > 0);
  return { ...round, hasPlayers: true, seats, bankerSeat: bankerSeat < 0 ? undefined : bankerSeat };
}

function withSeat(round: Round, seatId: SeatId, change: (seat: RoundSeat) => Partial<RoundSeat>): Round {
  const seats = round.seats.map((seat, id) => (id === Number(seatId) ? { ...seat, ...change(seat) } : seat));
  return { ...round, seats };
}
