/** The part of the package that the ranking uses. */
declare module 'pokersolver' {
  export class Game {
    constructor(name: 'standard');
    /** Kinds of hands, best first. */
    handValues: { name: string }[];
  }

  export class Hand {
    /** Cards as "Ah", "Td". */
    static solve(cards: string[], game: Game): Hand;
    /** "Two Pair"; a royal flush is a "Straight Flush". */
    name: string;
    descr: string;
    /** The best cards first; more than five when the suit allows it. An ace below a two has the value "1". */
    cards: { value: string; suit: string }[];
    /** Below 0: better than the other hand, above 0: worse. */
    compare(other: Hand): number;
  }

  const solver: { Game: typeof Game; Hand: typeof Hand };
  export default solver;
}
