import type { Card } from '../../wire/basics';
import type { CardLevels, MasukCommand } from '../../wire/masuk';
import {
  type Arrangement,
  canBePlaced,
  isPlaced,
  lay,
  newArrangement,
  reset,
  type SortKey,
  sort,
  tap,
} from '../arrange/arrangement';
import type { MasukGame } from './games';

/** The player's cards, how he has laid them, and what he has told the server. */
export interface Choice {
  hand: Arrangement;
  /** The server's hints: each lays the whole hand. */
  autoCardLevels: readonly CardLevels[];
  /** The number of the hint that the hint bar marks, from 1; 0 when it marks none. */
  activeHintTab: number;
  /** The key by which the sort button will order the cards next. */
  sortKey: SortKey;
  /** True when the player may claim the hand: all its cards together are a special hand, with points of its own. */
  canClaim: boolean;
  /** True when the player's panel is to be open while choices are made. */
  isOpen: boolean;
  /**
   * The hand as it was last sent to the server; undefined again when it is taken back or refused. Where the server has
   * answered, it is also forgotten when the line is lost and when the player looks elsewhere.
   */
  sent: Arrangement | undefined;
  /** The command that told the server the player's choice; undefined once the server has answered it. */
  unanswered: MasukCommand | undefined;
  /** True for a short while after a choice was sent, unless the answer comes sooner: then no other can be sent. */
  isAnswerDue: boolean;
  /** True when the player has claimed the hand. */
  isSetClaim: boolean;
  /**
   * True once a choice has counted as confirmed in this round, even if the player has taken it back since. Then none is
   * made for him when his time ends.
   */
  isConfirm: boolean;
  /** The index of the card that the player has marked to give away, at 3 pic switch, or of the new one in its place. */
  switchCardIdx: number | undefined;
  /** The index of the card that the server has been asked to change for another. */
  sentCardIdx: number | undefined;
}

/** The number of hints that the server has where there is a hint bar. */
const HINT_COUNT = 3;

/** What a choice says when no answer of the server is awaited. */
export const NOTHING_ASKED = { unanswered: undefined, isAnswerDue: false };

/** The choice of a player who has just got these cards. */
export function newChoice(game: MasukGame, cards: readonly Card[]): Choice {
  return {
    hand: newArrangement(game, cards),
    autoCardLevels: [],
    activeHintTab: 0,
    sortKey: 'suit',
    canClaim: false,
    isOpen: false,
    sent: undefined,
    ...NOTHING_ASKED,
    isSetClaim: false,
    isConfirm: false,
    switchCardIdx: undefined,
    sentCardIdx: undefined,
  };
}

/** The choice when the player is at his panel. A hand with too few cards to fill the tiers gets no panel. */
export function opened(choice: Choice): Choice {
  const isOpen = canBePlaced(choice.hand);
  return { ...choice, ...NOTHING_ASKED, isOpen, sent: undefined, isSetClaim: false, sentCardIdx: undefined };
}

/** The choice as the server holds it: what was moved since it was sent doesn't count. */
export function confirmed(choice: Choice, hand = choice.sent ?? choice.hand): Choice {
  const switchCardIdx = choice.sent ? choice.sentCardIdx : choice.switchCardIdx;
  return {
    ...choice,
    ...NOTHING_ASKED,
    hand: { ...hand, selected: undefined },
    switchCardIdx,
    sent: hand,
    isOpen: false,
    isConfirm: true,
  };
}

/** The choice with the tiers that the server holds; undefined when they are no tiers of this hand. */
export function restored(choice: Choice, levels: CardLevels | undefined): Choice | undefined {
  const hand = lay(choice.hand, levels);
  return hand && { ...confirmed(choice, hand), activeHintTab: 0, isSetClaim: false };
}

/**
 * The choice of a player who claims the hand. A claim counts as confirmed before the server has answered; `refused` and
 * `doubted` take that back.
 */
export function claimed(choice: Choice): Choice {
  return { ...confirmed(choice, choice.hand), isSetClaim: true };
}

/** The choice after the server has refused it: the player has another try. */
export function refused(choice: Choice): Choice {
  return { ...opened(choice), isConfirm: choice.isConfirm && !choice.isSetClaim };
}

/**
 * The choice when the line is lost or the player looks elsewhere. Once he is back, the server tells which choice it has
 * got. If it has none, the one without an answer is sent again when his time ends; a claim is made anew then.
 */
export function doubted(choice: Choice): Choice {
  if (choice.unanswered && !choice.isSetClaim) return { ...choice, isAnswerDue: false };
  return { ...choice, ...NOTHING_ASKED, sent: undefined, isConfirm: choice.isConfirm && !choice.isSetClaim };
}

/**
 * The choice after a tap on a place of the panel. Once a card has moved, or a free place was tapped, the bar names no
 * hint any more.
 */
export function tapped(choice: Choice, place: number): Choice {
  const hand = tap(choice.hand, place);
  const isStillHint = hand.places === choice.hand.places && hand.places[place] !== undefined;
  return { ...choice, hand, activeHintTab: isStillHint ? choice.activeHintTab : 0 };
}

/**
 * The choice after a tap on the hint button, which lays the server's hint. Where there are three, taps lay them in
 * turn, and begin with the first when the hint bar marks none. A hint that is missing or doesn't fit the hand moves
 * nothing.
 */
export function hinted(choice: Choice, { hasHintBar }: MasukGame): Choice {
  if (!choice.autoCardLevels.length) return choice;
  const tab = hasHintBar ? (choice.activeHintTab % HINT_COUNT) + 1 : 1;
  const hand = lay(choice.hand, choice.autoCardLevels[tab - 1]) ?? choice.hand;
  return { ...choice, hand, activeHintTab: hasHintBar ? tab : 0 };
}

/** The choice after a tap on a card that may be given away: it is marked, or no longer marked. */
export function picked(choice: Choice, index: number): Choice {
  return { ...choice, switchCardIdx: index === choice.switchCardIdx ? undefined : index };
}

/** The choice with the cards in the row sorted, each time by the other key. */
export function sorted(choice: Choice): Choice {
  return { ...choice, hand: sort(choice.hand, choice.sortKey), sortKey: choice.sortKey === 'suit' ? 'rank' : 'suit' };
}

/** The choice with all cards back in the row. */
export function cleared(choice: Choice): Choice {
  return { ...choice, hand: reset(choice.hand), activeHintTab: 0, sortKey: 'suit' };
}

/**
 * The player's own cards as they lie on the felt. `isArranged` is true when they are in their tiers; a claimed hand
 * fills these in the order of its cards.
 */
export function cardsOnFelt(
  { hand, isSetClaim }: Choice,
  { isSwitch }: MasukGame,
): { cards: (Card | undefined)[]; isArranged: boolean } {
  const indexes = isSetClaim ? hand.order : isPlaced(hand) && !isSwitch ? hand.places : undefined;
  const cards = indexes?.map((index) => (index === undefined ? undefined : hand.cards[index]));
  return { cards: cards ?? [...hand.cards], isArranged: cards !== undefined };
}
