import { isSet } from '../../app/flags';
import { sameId } from '../../app/ids';
import type { Id, SeatId } from '../../wire/basics';
import type { CardLevels, MasukEvents, MasukState } from '../../wire/masuk';
import { holds } from '../arrange/arrangement';
import { type Choice, claimed, confirmed, NOTHING_ASKED, newChoice, opened, restored } from './choice';
import type { MasukGame } from './games';
import { type HandResult, handResults } from './results';

/**
 * What is known of a seat's choice: that there is one ("ready") or, at 3 pic switch, whether the seat keeps its cards
 * or changes one. A list of players tells only "ready" there, too.
 */
export type Readiness = 'ready' | 'stay' | 'switch';

/** A round as the player knows it. */
export interface Round {
  readonly game: MasukGame;
  readonly selfUid: Id;
  selfSeatId: SeatId | undefined;
  /** The phase of the round: the cards fly in "ANIMATION", and choices are made until "MAIN" is over. */
  state: MasukState | undefined;
  /**
   * True once "JOIN" or "ANIMATION" was told since `newRound`. Only then the cards fly when they are dealt: if a round's
   * "gameInfo" comes after its "ANIMATION", they lie there at once.
   */
  isJoin: boolean;
  isDealt: boolean;
  /** The choice of each seat; undefined while it has none. */
  ready: Readonly<Record<SeatId, Readiness | undefined>>;
  /** The player's own tiers, as a list of players has told them. */
  keptLevels: CardLevels | undefined;
  /** The player's choice; absent while he has no cards. */
  choice: Choice | undefined;
  /**
   * The player's own choice as the server tells it after a reconnection. It waits here for the cards to which it
   * belongs.
   */
  kept: MasukEvents['dcReturnData'][0] | undefined;
  /**
   * True while the button that opens the player's panel is held back: from the moment at which any player announces
   * that he will stand up, until the server confirms a choice of this player, or tells it again after a lost line.
   */
  isChangeHidden: boolean;
  /** The hands at the show-down; undefined until the result is told. */
  result: readonly HandResult[] | undefined;
}

/** A round of which at most the state is known yet. */
export function newRound(game: MasukGame, selfUid: Id, state?: MasukState): Round {
  return {
    game,
    selfUid,
    selfSeatId: undefined,
    state,
    isJoin: false,
    isDealt: false,
    ready: {},
    keptLevels: undefined,
    choice: undefined,
    kept: undefined,
    isChangeHidden: false,
    result: undefined,
  };
}

/** Whether no cards are out, as far as is known. */
const isWaiting = ({ state }: Round) => state === undefined || state === 'JOIN';

/** Whether choices can be made and changed. */
export const isChoosing = ({ state }: Round) => state === 'ANIMATION' || state === 'MAIN';

/** Whether the players have their cards in hand: these are dealt, and not shown yet. */
export const isHeld = (round: Round) =>
  round.isDealt && !round.result && (isChoosing(round) || round.state === 'CHANGECARD');

/** Whether the server has the player's own choice. */
export const isSelfReady = ({ ready, selfSeatId }: Round) =>
  selfSeatId !== undefined && ready[selfSeatId] !== undefined;

/** The round with this change of the player's choice; the same round while he has no cards. */
export function withChoice(round: Round, change: (choice: Choice) => Choice): Round {
  return round.choice ? { ...round, choice: change(round.choice) } : round;
}

/** The round in which this seat has not chosen. */
export function withoutReady(round: Round, seatId: SeatId | undefined): Round {
  return seatId === undefined ? round : { ...round, ready: { ...round.ready, [seatId]: undefined } };
}

type After = { [Name in keyof MasukEvents]?: (round: Round, ...args: MasukEvents[Name]) => Round };

/** The round after each event. An event that is heard twice changes nothing. */
export const after = {
  stateChange(round, { newState: state }) {
    // The last round may end without "RESET", or while the line is lost: in "JOIN" its cards are gone all the same.
    const isDealt = state !== 'JOIN' && (round.isDealt || state === 'MAIN' || state === 'CHANGECARD');
    const next = { ...round, state, isJoin: round.isJoin || state === 'JOIN' || state === 'ANIMATION', isDealt };
    // A list of players that came before this tells how they chose in the last round.
    const isNew = state === 'JOIN' || (state === 'ANIMATION' && isWaiting(round));
    return isNew ? { ...next, ready: {}, keptLevels: undefined, result: undefined } : next;
  },

  /** Tells those who watch that the players have their cards. */
  dealed: (round) => ({ ...round, isDealt: true }),

  /** Gives the player his cards, or tells them again, with the server's hints. */
  deal(before, { cards, canClaim, autoList, autoCardLevels }) {
    if (!cards?.length) return before;
    // A player who comes to the table, or comes back to it, may hear of no state before this.
    const round = { ...before, isDealt: true, state: isWaiting(before) ? 'MAIN' : before.state };
    const { game, choice: earlier } = round;
    // Cards that are told again stay as the player has laid them.
    const held = earlier && holds(earlier.hand, cards) ? earlier : newChoice(game, cards.filter(Boolean));
    // Three hints come as a list, under either name; a single one comes alone.
    const hints = game.hasHintBar
      ? (autoList ?? (autoCardLevels as CardLevels[] | undefined))
      : autoCardLevels?.length
        ? [autoCardLevels as CardLevels]
        : undefined;
    const choice = {
      ...held,
      autoCardLevels: hints ?? held.autoCardLevels,
      canClaim: held.canClaim || isSet(canClaim),
    };
    if (!isSelfReady(round)) return withKept({ ...round, choice: choice.sent ? choice : opened(choice) }, round.kept);
    return withKept(withPanelClosed({ ...round, choice }), round.kept);
  },

  /** Tells the players, and who of them has chosen. */
  playerInfo(round, players) {
    // In "MAIN" the list tells who has chosen. It also counts while no cards are known to be out: a player who comes,
    // or comes back, may hear of the players before he hears of the state.
    if (!isWaiting(round) && round.state !== 'MAIN') return round;
    const ready = { ...round.ready };
    for (const { seatId, ready: isReady } of players) {
      if (seatId !== undefined) ready[seatId] = isSet(isReady) ? (ready[seatId] ?? 'ready') : undefined;
    }
    const ownEntry = players.find(({ uid }) => sameId(uid, round.selfUid));
    const next = { ...round, ready, keptLevels: ownEntry?.cardLevels };
    // A player who comes back may be told his cards before his seat.
    const isLate = round.selfSeatId === undefined && isSet(ownEntry?.ready) && !round.choice?.isConfirm;
    return isLate ? withPanelClosed(next) : next;
  },

  /** Tells that the server has the choice of a player. */
  choiceConfirmed(round, lists) {
    const next = withLists(round, lists);
    if (!sameId(lists.seatId, round.selfSeatId)) return next;
    const { choice } = next;
    return withOwnReady({ ...next, choice: choice && confirmed(choice), isChangeHidden: false }, choice?.sentCardIdx);
  },

  /** Tells that a player has taken his choice back. His panel is open again, unless he has sent another choice since. */
  choiceCancelled(round, { seatId }) {
    const next = withoutReady(round, seatId);
    if (!sameId(seatId, round.selfSeatId)) return next;
    return withChoice(next, (choice) => (choice.unanswered ? choice : opened(choice)));
  },

  /** Tells somebody who comes to a running round, or back to it, which seats have chosen, and his own choice. */
  dcReturnData: (round, kept) => withKept(withLists(round, kept), kept),

  /** Gives a player a new card for the one that he has given away, at 3 pic switch. */
  dealChangedCard(round, { uid, changedCard }) {
    const card = changedCard?.[0];
    if (!card || !sameId(uid, round.selfUid)) return round;
    return withChoice(round, (choice) => {
      const { hand } = choice;
      const givenIdx = choice.sentCardIdx ?? choice.switchCardIdx;
      if (givenIdx === undefined) return choice;
      return {
        ...choice,
        hand: { ...hand, cards: hand.cards.with(givenIdx, card) },
        switchCardIdx: givenIdx,
        sentCardIdx: undefined,
        isOpen: false,
      };
    });
  },

  /** Tells that a player will stand up after this round. Whoever it is, the button that opens the panel goes. */
  stoodUp: (round) => ({ ...round, isChangeHidden: true }),

  result: (round, players) =>
    round.result ? round : { ...round, result: handResults(round.game, players, round.selfUid) },
} satisfies After;

/**
 * The round with the player's panel closed, for the server has his choice already. His cards lie in the tiers of
 * `keptLevels`; if these are missing or don't fit, and at 3 pic switch, they stay as they are.
 */
function withPanelClosed(round: Round): Round {
  return withChoice(round, (choice) => {
    const kept = round.game.isSwitch ? undefined : restored(choice, round.keptLevels);
    return kept ?? { ...choice, ...NOTHING_ASKED, isOpen: false, isConfirm: true };
  });
}

/** The round with the choice that the server has kept for the player. It waits in `kept` until his cards are there. */
function withKept(round: Round, kept: Round['kept']): Round {
  if (!kept || !round.choice) return { ...round, kept };
  const choice = keptChoice(round, round.choice, kept);
  return choice
    ? withOwnReady({ ...round, kept: undefined, choice, isChangeHidden: false }, kept.changedCard?.rank)
    : { ...round, kept: undefined };
}

/**
 * Marks the player's own seat as ready, also where the server's lists leave it out: only then the client takes his
 * choice back before it sends another. `givenCard` is undefined when the player gives no card away.
 */
function withOwnReady(round: Round, givenCard: unknown): Round {
  const { game, selfSeatId, ready } = round;
  if (selfSeatId === undefined) return round;
  const readiness = !game.isSwitch ? 'ready' : givenCard === undefined ? 'stay' : 'switch';
  return { ...round, ready: { ...ready, [selfSeatId]: ready[selfSeatId] ?? readiness } };
}

/**
 * The player's own choice as the server has kept it; a claimed hand is in `comboResult`. Undefined when the server has
 * none, or only tiers that don't fit the cards.
 */
function keptChoice(
  { game, selfSeatId }: Round,
  choice: Choice,
  { cardLevels, comboResult, changedCard, stayList }: MasukEvents['dcReturnData'][0],
): Choice | undefined {
  if (!game.isSwitch) {
    const laid = restored(choice, cardLevels);
    return comboResult?.length && (game.keepsClaim || !laid) ? claimed(choice) : laid;
  }
  if (changedCard?.rank === undefined)
    return stayList?.some((seatId) => sameId(seatId, selfSeatId))
      ? { ...confirmed(choice), switchCardIdx: undefined, sentCardIdx: undefined }
      : undefined;
  const index = choice.hand.cards.findIndex(
    ({ rank, suit }) => sameId(rank, changedCard.rank) && sameId(suit, changedCard.suit),
  );
  const givenIdx = index < 0 ? undefined : index;
  return { ...confirmed(choice), switchCardIdx: givenIdx, sentCardIdx: givenIdx };
}

/** The round with the seats marked that have chosen, by the lists of the server. */
function withLists(round: Round, lists: Omit<MasukEvents['choiceConfirmed'][0], 'seatId'>): Round {
  const ready = { ...round.ready };
  const mark = (seats: SeatId[] | undefined, readiness: Readiness) => {
    for (const seatId of seats ?? []) ready[seatId] = readiness;
  };
  if (round.game.isSwitch) {
    mark(lists.stayList, 'stay');
    mark(lists.changeList, 'switch');
  } else mark(lists.readyList, 'ready');
  return { ...round, ready };
}
