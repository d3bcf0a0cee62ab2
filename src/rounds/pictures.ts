import { $app } from '../app/app';
import { make } from '../app/pages/elements';
import type { Numeric } from '../wire/basics';
import './pictures.css';

/** The alias of a card's back: the number that the server and the style sheet have for it. */
export const BACK = 403;

/** A card or a tile by its number; without one it lies face down. */
export type Piece = Numeric | null | undefined;

/** A card on a page, in the card style of this number. It is cracked when it has made an insurance pay. */
export function cardPicture(alias: Piece, style: number, isCracked = false): HTMLElement {
  const name = cardName(Number(alias));
  const sheet = isCracked && name ? 'crackcardv' : 'cardv';
  return picture(`card ${sheet}${style} cd${name ? Number(alias) : BACK}`, name);
}

/** A domino tile on a page, in the tile style of this number. */
export function tilePicture(id: Piece, style: number): HTMLElement {
  const tile = id == null ? undefined : $app.getDominoesList(id);
  // "tb" is the back of a tile.
  return picture(`domino v${style}-${tile?.alias ?? 'tb'}`, tile && `${tile.top}-${tile.bottom}`);
}

/** Pictures side by side, as the cards of a hand. */
export const fan = (pictures: readonly Node[], className = '') => make('span', `fan ${className}`, ...pictures);

/** The ranks in the order of the aliases: 1 is the ace of spades, 113 the king of hearts. */
const RANKS = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];
/** The suits in the order of the aliases, a hundred for each. */
const SUITS = '♠♥♣♦';

/** The aliases of the two jokers. */
const JOKERS = { black: 401, red: 402 };

/** The name of a card, "10♥"; undefined when there is no such card. */
function cardName(alias: number): string | undefined {
  if (alias === JOKERS.black || alias === JOKERS.red) return 'Joker';
  const [rank, suit] = [RANKS[(alias % 100) - 1], SUITS[Math.floor(alias / 100)]];
  return rank && suit && rank + suit;
}

/** The alias of a card by its name, "10♥". The black joker is "★", the red one "☆". */
export function aliasOf(name: string): number {
  if (name === '★') return JOKERS.black;
  if (name === '☆') return JOKERS.red;
  return 100 * SUITS.indexOf(name.slice(-1)) + RANKS.indexOf(name.slice(0, -1)) + 1;
}

/** An element that the style sheet turns into a picture, with a name for screen readers. */
function picture(className: string, name: string | undefined): HTMLElement {
  const element = make('span', className);
  if (name) Object.assign(element, { role: 'img', ariaLabel: name });
  return element;
}
