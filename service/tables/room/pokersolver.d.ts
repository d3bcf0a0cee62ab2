/** The part of the package that the ranking uses. */
declare module 'pokersolver' {
  export class Game {
    constructor(name: 'standard');
    /** The kinds of hands, best first. Their names differ from a `Hand`'s: "TwoPair", and "OnePair" for "Pair". */
    handValues: { name: string }[];
  }

  export class Hand {
    /** Finds the best hand among cards written as "Ah", "Td". */
    static solve(cards: string[], game: Game): Hand;
    /** The kind of hand, "Two Pair"; a royal flush is a "Straight Flush". */
    name: string;
    /** The hand in more words, "Two Pair, K's & 9's"; only here a "Royal Flush" has its name. */
    descr: string;
    /**
     * The cards of the hand, best first; a flush has all of its suit, also more than five. An ace below a two has the
     * value "1".
     */
    cards: { value: string; suit: string }[];
    /** Below 0 when this hand is better than the other one, above 0 when it is worse. */
    compare(other: Hand): number;
  }

  const solver: { Game: typeof Game; Hand: typeof Hand };
  export default solver;
}
