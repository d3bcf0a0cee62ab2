import { GameType } from '../../../src/app/GameType';
import type { Card, HandRank } from '../../../src/wire/basics';
import type { Piece } from '../../../src/wire/cardTable';
import type { RoundDetail } from '../../../src/wire/http/inGame';
import { deck, packCards } from '../room/cards';
import { bestHand, compare, lowestCard, type PokerGameId } from '../room/ranking';
import type { Room } from '../room/room';

/** The cards or tiles of one game: how many there are, and which hand wins. */
export interface CardGame<P extends Piece = Piece> extends Odds {
  /** Shuffles the cards or tiles for one round. */
  pack(room: Room): P[];
  handSize: number;
  /** The number of open cards, which count for every hand. */
  commonCount: number;
  /** What all hands of a round are worth, in the same order. */
  judge(hands: P[][], common: Card[]): Worth[];
  /** A hand as it can be looked up later. */
  write(hand: Hand<P>, common: Card[]): Partial<RoundDetail>;
}

/** What hands win from one another. */
export interface Odds {
  /** How many times his bet a player can lose at most. */
  maxMultiplier: number;
  /** How many times the player wins his bet; below 0, the banker does. */
  againstBanker(hand: Worth, banker: Worth): number;
  /** Decides a side bet: above 0 when the first hand wins it, 0 for a tie. Games without it go by `strength`. */
  againstPlayer?(hand: Worth, other: Worth): number;
}

export interface Worth {
  type?: HandRank;
  /** The points that players see beside the hand, in games that count them. */
  score: number;
  /**
   * How strong the hand is: the better hand of a round has more, equal hands have the same. It is 0 where hands are
   * laid into levels, which are compared one by one.
   */
  strength: number;
}

export interface Hand<P extends Piece = Piece> extends Worth {
  cards: P[];
  /** Further fields that the result tells of the hand. */
  said?: object;
}

/** Odds by which the stronger hand wins the bet as often as `times` says for its kind, or once. */
function oddsOf(times: Partial<Record<HandRank, number>> = {}): Odds {
  return {
    maxMultiplier: Math.max(1, ...Object.values(times)),
    againstBanker(hand, banker) {
      const lead = hand.strength - banker.strength;
      const { type } = lead > 0 ? hand : banker;
      return Math.sign(lead) * ((type && times[type]) || 1);
    },
  };
}

/** How a game with these playing cards shuffles them, and writes down a hand. */
export function withCards(cards: Card[]): Pick<CardGame<Card>, 'pack' | 'write'> {
  return {
    pack: (room) => packCards(room, cards),
    write: (hand, common) => ({
      cards: hand.cards.map(({ alias }) => ({ alias })),
      commonCards: common.map(({ alias }) => alias),
    }),
  };
}

/** Two cards for each player, and five open ones for all: the best five make the hand. */
export const poker = pokerGame(GameType.Holdem1);

/** Poker with the deck of 6+, where rare hands win several times the bet. */
export const shortPoker: CardGame<Card> = {
  ...pokerGame(GameType.Holdem6),
  ...oddsOf({ fullHouse: 2, flush: 3, fourOfAKind: 4, straightFlush: 5, royalFlush: 5 }),
};

/** Three cards: the last digit of their sum counts, and three pictures beat every sum. */
export const sakong: CardGame<Card> = {
  ...withCards(deck()),
  handSize: 3,
  commonCount: 0,
  ...oddsOf(),
  judge: (hands) =>
    hands.map((cards) => {
      if (cards.every(({ rank }) => rank > 10)) return { type: 'tripPicture', score: 0, strength: 10 };
      const score = cards.reduce((sum, { rank }) => sum + Math.min(rank, 10), 0) % 10;
      return { score, strength: score };
    }),
};

function pokerGame(gameId: PokerGameId): CardGame<Card> {
  return {
    ...withCards(deck(lowestCard[gameId])),
    handSize: 2,
    commonCount: 5,
    ...oddsOf(),
    judge(hands, common) {
      const best = hands.map((cards) => bestHand(gameId, cards, common));
      // A hand is as strong as the number of hands that it beats.
      return best.map((hand) => ({
        type: hand.type,
        score: 0,
        strength: best.filter((other) => compare(hand, other) > 0).length,
      }));
    },
  };
}
