import solver, { type Hand } from 'pokersolver';
import { GameType } from '../../../src/app/GameType';
import type { Card, HandRank } from '../../../src/wire/basics';

/** The numbers of hold'em, omaha, 6+ and 5+. */
export type PokerGameId = (typeof GameType)['Holdem1' | 'Holdem3' | 'Holdem6' | 'Holdem10'];

export interface BestHand {
  type: HandRank;
  /** The best five cards, or fewer while the board is short. */
  cards: Card[];
  /** The hand as the solver compares it. */
  hand: Hand;
}

export const lowestCard: Record<PokerGameId, number> = {
  [GameType.Holdem1]: 2,
  [GameType.Holdem3]: 2,
  [GameType.Holdem6]: 6,
  [GameType.Holdem10]: 5,
};

/** Omaha takes exactly two of the own cards. */
export function bestHand(gameId: PokerGameId, ownCards: readonly Card[], board: readonly Card[]): BestHand {
  const hands = gameId === GameType.Holdem3 ? omahaHands(ownCards, board) : [[...ownCards, ...board]];
  return hands.map((cards) => solve(gameId, cards)).reduce((best, next) => (compare(next, best) > 0 ? next : best));
}

/** Above 0 when `a` wins, 0 when the hands share. */
export function compare(a: BestHand, b: BestHand): number {
  return -a.hand.compare(b.hand) || 0;
}

const fullDeck = new solver.Game('standard');
const shortDeck = new solver.Game('standard');
// With fewer cards of each suit a flush is rarer than a full house.
shortDeck.handValues = swap(shortDeck.handValues, 'FullHouse', 'Flush');

/** The kinds of hands by the solver's names. */
const types: Record<string, HandRank> = {
  'High Card': 'highCard',
  Pair: 'onePair',
  'Two Pair': 'twoPair',
  'Three of a Kind': 'threeOfAKind',
  Straight: 'straight',
  Flush: 'flush',
  'Full House': 'fullHouse',
  'Four of a Kind': 'fourOfAKind',
  'Straight Flush': 'straightFlush',
};

/** The letters by which the solver knows the ranks. */
const values = ['', 'A', '2', '3', '4', '5', '6', '7', '8', '9', 'T', 'J', 'Q', 'K'];

function solve(gameId: PokerGameId, cards: Card[]): BestHand {
  const lowest = lowestCard[gameId];
  const best = solveWith(lowest === 2 ? fullDeck : shortDeck, cards, 'A');
  const ranks = new Set(cards.map(({ rank }) => rank));
  /** Whether the ace and the four lowest cards of the short deck are there, which make its lowest straight. */
  const isWheel = lowest > 2 && [1, lowest, lowest + 1, lowest + 2, lowest + 3].every((rank) => ranks.has(rank));
  if (!isWheel) return best;
  // The ace may also stand below the lowest card of the short deck.
  const low = solveWith(shortDeck, cards, values[lowest - 1] as string);
  return compare(low, best) > 0 ? low : best;
}

/** Finds the best hand; `ace` is the solver's letter for the rank that the ace stands for. */
function solveWith(game: typeof fullDeck, cards: Card[], ace: string): BestHand {
  const names = new Map(
    cards.map((card) => [(card.rank === 1 ? ace : values[card.rank]) + card.suit.toLowerCase(), card]),
  );
  const hand = solver.Hand.solve([...names.keys()], game);
  // The solver calls an ace "1" where it stands below the two.
  const used = hand.cards.slice(0, 5).map(({ value, suit }) => names.get((value === '1' ? ace : value) + suit));
  return {
    type: hand.descr === 'Royal Flush' ? 'royalFlush' : (types[hand.name] ?? 'highCard'),
    cards: used.filter((card) => card !== undefined),
    hand,
  };
}

/** All hands of two own cards and three of the board, or all of a board that has fewer. */
function omahaHands(ownCards: readonly Card[], board: readonly Card[]): Card[][] {
  const boards = choose(board, Math.min(3, board.length));
  return choose(ownCards, 2).flatMap((pair) => boards.map((three) => [...pair, ...three]));
}

/** All ways to take this many of the items. */
function choose<T>(items: readonly T[], count: number): T[][] {
  if (count === 0) return [[]];
  return items.flatMap((item, index) => choose(items.slice(index + 1), count - 1).map((others) => [item, ...others]));
}

/** The kinds of hands in their order, with two of them in each other's place. */
function swap(kinds: { name: string }[], a: string, b: string): { name: string }[] {
  const kindNamed = (name: string) => kinds.find((kind) => kind.name === name) as { name: string };
  return kinds.map((kind) => (kind.name === a ? kindNamed(b) : kind.name === b ? kindNamed(a) : kind));
}
