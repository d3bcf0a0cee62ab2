import { GameType } from '../../../src/app/GameType';
import { isPayingHand } from '../../../src/ingame/rng/payTable';
import type { Card } from '../../../src/wire/basics';
import type { CardIndex, VideoPokerHand } from '../../../src/wire/videoPoker';
import { height } from '../room/cards';
import { bestHand } from '../room/ranking';

export const PLACES: CardIndex[] = [0, 1, 2, 3, 4];

const hasTwin = (card: Card, cards: Card[]) => cards.some((other) => other !== card && other.rank === card.rank);

/** The row of the pay table that the cards win; empty when they pay nothing. */
export function handOf(cards: Card[]): VideoPokerHand | '' {
  const { type } = bestHand(GameType.Holdem1, cards, []);
  if (isPayingHand(type)) return type;
  // A jack has the height 11, an ace 14.
  return cards.some((card) => height(card) >= 11 && hasTwin(card, cards)) ? 'jacksOrBetter' : '';
}

/** The cards that are held for the player after the deal: a straight or a flush whole, else the cards of a kind. */
export function worthHolding(cards: Card[]): CardIndex[] {
  const twins = PLACES.filter((place) => hasTwin(cards[place] as Card, cards));
  return !twins.length && handOf(cards) ? PLACES : twins;
}
