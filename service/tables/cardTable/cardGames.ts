import type { Card, HandRank } from '../../../src/wire/basics';
import { deck } from '../room/cards';
import { bestHand, compare, lowestCard, type PokerGameId } from '../room/ranking';

/** The cards of one game: how many there are, and which hand wins. */
export interface CardGame {
  deck: Card[];
  /** Cards in each hand, and open ones that count for all. */
  own: number;
  common: number;
  /** All hands of a round, in the same order. */
  judge(hands: Card[][], common: Card[]): Worth[];
  /** Hands that win several times the bet from the banker, or for him; all others win it once. */
  times: Partial<Record<HandRank, number>>;
}

export interface Worth {
  type?: HandRank;
  score: number;
  /** The better hand of a round has more, equal hands have the same. */
  strength: number;
}

export const poker = pokerGame(1);

export const shortPoker: CardGame = {
  ...pokerGame(6),
  times: { fullHouse: 2, flush: 3, fourOfAKind: 4, straightFlush: 5, royalFlush: 5 },
};

/** Three cards: the last digit of their sum counts, and three pictures beat every sum. */
export const sakong: CardGame = {
  deck: deck(),
  own: 3,
  common: 0,
  times: {},
  judge: (hands) =>
    hands.map((cards) => {
      if (cards.every(({ rank }) => rank > 10)) return { type: 'tripPicture', score: 0, strength: 10 };
      const score = cards.reduce((sum, { rank }) => sum + Math.min(rank, 10), 0) % 10;
      return { score, strength: score };
    }),
};

function pokerGame(gameId: PokerGameId): CardGame {
  return {
    deck: deck(lowestCard[gameId]),
    own: 2,
    common: 5,
    times: {},
    judge(hands, common) {
      const best = hands.map((cards) => bestHand(gameId, cards, common));
      return best.map((hand) => ({
        type: hand.type,
        score: 0,
        strength: best.filter((other) => compare(hand, other) > 0).length,
      }));
    },
  };
}
