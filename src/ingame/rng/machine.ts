import type { Amount, Card, Numeric } from '../../wire/basics';
import type { CardIndex, VideoPokerEvents, VideoPokerHand, VideoPokerState } from '../../wire/videoPoker';
import { isPayingHand, MAX_MULTIPLIER } from './payTable';

/** The state of the machine. What a button says and what it does both follow from this, so that they can't differ. */
export interface Machine {
  /** The server's state; absent until it has told one. */
  currentState?: VideoPokerState;
  /** The bet, as a multiple of the lowest one. */
  multiplier: number;
  /** True when the main button, if shown, can be pressed: once after each "stateChange", refusal or lost line. */
  isArmed: boolean;
  /** True when the buttons of this state show: the player has had the time to see what happened. */
  isRevealed: boolean;
  /** The cards from the left; undefined where one lies face down. */
  cards: (Card | undefined)[];
  /** The places of the held cards, in the order in which they were held. */
  holdSet: CardIndex[];
  /** What the deal brought besides its cards. It shows once they have turned over; until then nothing can be held. */
  dealt?: { autoLockList: CardIndex[]; balance?: Amount | undefined } | undefined;
  /** True when the cards are the final ones. */
  isDrawn: boolean;
  /** True when the cards are those of a double-up that is not over. */
  isDoubling: boolean;
  /** The rows of the pay table that have been hit in this round. */
  hands: VideoPokerHand[];
  win: Amount;
  balance?: Amount | undefined;
  /** The text key of the line below the pay table. */
  message: string;
}

const FACE_DOWN = Array.from<undefined>({ length: 5 });

/** What a machine knows of cards that have not been dealt yet. */
const NEW_CARDS = { cards: FACE_DOWN, holdSet: [], dealt: undefined, isDrawn: false, isDoubling: false };
/** What a machine knows of a round that has not begun. */
const NEW_ROUND = { ...NEW_CARDS, hands: [], win: 0 };

/** A machine of which the server has told nothing yet. */
export const newMachine = (): Machine => ({
  ...NEW_ROUND,
  multiplier: 1,
  isArmed: false,
  isRevealed: false,
  message: '',
});

type Events = Omit<VideoPokerEvents, 'joinResult'>;

/** The machine after an event of the server, by the event's name. */
export const after: { [Name in keyof Events]: (machine: Machine, event: Events[Name][0]) => Machine } = {
  stateChange(machine, { newState, balance, multiplier, currentWin, type }) {
    const next: Machine = {
      ...withBalance(machine, balance),
      currentState: newState || machine.currentState,
      isArmed: true,
      // Without a new state the buttons stay.
      isRevealed: newState ? newState === 'RESET' : machine.isRevealed,
    };
    if (newState === 'RESET') return { ...next, ...NEW_ROUND, message: 'tap on deal to start!' };
    if (!IN_PLAY.includes(newState)) return next;
    const bet = multiplierOf(Number(multiplier) || machine.multiplier);
    const cards = newState === 'DOUBLE' ? withDoubleUp(next) : { ...next, isDoubling: false };
    return { ...withHand(cards, type), multiplier: bet, win: Number(currentWin) || 0 };
  },

  dealRes(machine, { errCode, cards = [], autoLockList, balance }) {
    if (errCode) return { ...machine, isArmed: true };
    // A deal that is told twice must not take back what the player has held since.
    if (isOnShow(machine, cards)) return machine;
    const dealt = { autoLockList: (autoLockList ?? []).map(Number) as CardIndex[], balance };
    return { ...machine, ...NEW_CARDS, cards, dealt, message: 'tap on cards to hold!' };
  },

  drawRes(machine, { errCode, totalCards = machine.cards, type, win }) {
    if (errCode) return { ...machine, isArmed: true };
    const message = Number(win) > 0 ? 'try double up game!' : 'hand over!';
    return { ...withHand(withDealShown(machine), type), cards: totalCards, holdSet: [], isDrawn: true, message };
  },

  dealFirstCard: (machine, { firstCard }) => ({
    ...withDoubleUp({ ...machine, isDoubling: false }),
    cards: [firstCard, ...FACE_DOWN.slice(1)],
  }),

  dealSecondCard: (machine, { secondCard, idx, doubleType }) => ({
    ...machine,
    isDrawn: true,
    cards: machine.cards.map((card, place) => (place === Number(idx) && secondCard ? secondCard : card)),
    message: doubleType === 'fail' ? 'hand over!' : doubleType === 'tie' ? 'tie!' : 'success!',
  }),

  result: (machine, { finalWin, balance }) => ({ ...withBalance(machine, balance), win: Number(finalWin) || 0 }),
};

/** The states in which cards are out. */
const IN_PLAY: VideoPokerState[] = ['DEALT', 'COLLECT_OR_DOUBLE', 'DOUBLE', 'SHOWDOWN'];

/** The multiplier, or the lowest one after the highest. */
export const multiplierOf = (multiplier: number) => (multiplier > MAX_MULTIPLIER ? 1 : multiplier);

/** Whether an amount has been told; 0 is one. */
export const isAmount = (amount: Numeric | null | undefined): amount is Numeric => (amount ?? '') !== '';

/** The machine with a new balance, if one has been told. */
export function withBalance(machine: Machine, balance: Numeric | undefined): Machine {
  if (!isAmount(balance)) return machine;
  // The balance that came with the deal would show later, and be older.
  return { ...machine, balance: Number(balance), dealt: machine.dealt && { ...machine.dealt, balance: undefined } };
}

/** The machine in a double-up: a card can be picked, also while the server has not told the first one. */
function withDoubleUp(machine: Machine): Machine {
  if (machine.isDoubling) return { ...machine, isDrawn: false };
  const message = 'pick a better one than the first card!';
  return { ...withDealShown(machine), ...NEW_CARDS, isDoubling: true, message };
}

/** The machine with the row of this hand lit in the pay table, if there is one. */
function withHand(machine: Machine, hand: unknown): Machine {
  return isPayingHand(hand) && !machine.hands.includes(hand)
    ? { ...machine, hands: [...machine.hands, hand] }
    : machine;
}

const isOnShow = (machine: Machine, cards: Card[]) =>
  machine.cards.every((card, place) => card?.alias === cards[place]?.alias);

/** The machine after the dealt cards have turned over: those that the server holds for the player are marked. */
export function withDealShown(machine: Machine): Machine {
  const { dealt } = machine;
  return dealt ? { ...withBalance(machine, dealt.balance), holdSet: dealt.autoLockList, dealt: undefined } : machine;
}

/**
 * The time after a change of state at which its buttons show; undefined when it has none, or they are there at once.
 */
export function revealDelayMs({ newState, previousState }: Events['stateChange'][0]): number | undefined {
  if (newState === 'DEALT') return 800;
  if (newState === 'COLLECT_OR_DOUBLE') return previousState === 'DEALT' ? 2500 : 1250;
  return undefined;
}

/** What the main button can do. */
export type MainAction = 'deal' | 'draw' | 'collect';

const MAIN_ACTIONS: { [State in VideoPokerState]?: MainAction } = {
  RESET: 'deal',
  DEALT: 'draw',
  COLLECT_OR_DOUBLE: 'collect',
};

/** The buttons that show. The main one can be pressed only while the machine is armed. */
export function buttonsOf({ currentState, isRevealed, win }: Machine) {
  const isIdle = !currentState || currentState === 'RESET';
  return {
    main: isIdle ? 'deal' : isRevealed ? MAIN_ACTIONS[currentState] : undefined,
    double: isRevealed && currentState === 'COLLECT_OR_DOUBLE' && win > 0,
    toggleBet: isIdle,
  };
}

/** What a tap on the card at this place does: it holds the card or lets it go, or picks it in a double-up. */
export function cardTap({ currentState, cards, dealt, isArmed, isDrawn }: Machine, place: CardIndex) {
  if (isDrawn) return undefined;
  // A tap tells the server all held cards, so it counts only once the player sees which ones are held for him.
  if (currentState === 'DEALT') return cards[place] && !dealt && isArmed ? 'hold' : undefined;
  return currentState === 'DOUBLE' && place > 0 ? 'pick' : undefined;
}

/** The held cards after a tap on one of them, or on another. */
export const toggled = (holdSet: CardIndex[], place: CardIndex) =>
  holdSet.includes(place) ? holdSet.filter((held) => held !== place) : [...holdSet, place];
