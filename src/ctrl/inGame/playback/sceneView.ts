import { $app } from '../../../app/app';
import { lettersOf } from '../../../app/helpers/words';
import { make, makeImage } from '../../../app/pages/elements';
import { translate } from '../../../app/texts/texts';
import { figure, type Writer } from '../../../rounds/figures';
import { cardPicture, fan } from '../../../rounds/pictures';
import { photoOf } from '../history/historyRows';
import type { Place, Scene } from './scene';

export interface Look {
  /** The style of the cards. */
  style: number;
  handSize: 2 | 4;
  write: Writer;
}

/** The places of the seats, in per cent of the picture, and on which side of each the middle lies. */
const SPOTS = {
  bottom: [50, 92, 'top'],
  left1: [11, 77, 'right low'],
  left2: [11, 54, 'right'],
  left3: [11, 29, 'right'],
  topLeft: [33, 8, 'bot'],
  top: [50, 8, 'bot'],
  topRight: [67, 8, 'bot'],
  right3: [89, 29, 'left'],
  right2: [89, 54, 'left'],
  right1: [89, 77, 'left low'],
} as const;

/** The places that so many players take, clockwise from the bottom. */
const SEATING: Record<number, (keyof typeof SPOTS)[]> = {
  2: ['bottom', 'top'],
  3: ['bottom', 'left3', 'right3'],
  4: ['bottom', 'left3', 'top', 'right3'],
  5: ['bottom', 'left1', 'topLeft', 'topRight', 'right1'],
  6: ['bottom', 'left1', 'left3', 'top', 'right3', 'right1'],
  7: ['bottom', 'left1', 'left3', 'topLeft', 'topRight', 'right3', 'right1'],
  8: ['bottom', 'left1', 'left2', 'left3', 'top', 'right3', 'right2', 'right1'],
  9: ['bottom', 'left1', 'left2', 'left3', 'topLeft', 'topRight', 'right3', 'right2', 'right1'],
};

/** The text and the colour of moves that have others than their name and those of a call. */
const MOVES: Partial<Record<NonNullable<Place['move']>, [text: string, look: string]>> = {
  Check: ['Check', 'check'],
  Fold: ['Fold', 'fold'],
  AllIn: ['allin', 'allin'],
  Raise: ['Raise', 'raise'],
  ReRaise: ['ReRaise', 'reraise'],
  Bet: ['Bet', 'raise'],
};

/** Draws all that lies on the felt at one step. */
export function drawScene({ places, board, pots, premiums }: Scene, look: Look): HTMLElement[] {
  const { style, write } = look;
  const cards = [0, 1, 2, 3, 4].map((at) => {
    const card = board[at];
    return card ? cardPicture(card.alias, style, card.isCracked) : make('span', 'no-card');
  });
  const middle = make(
    'div',
    'middle',
    make('div', 'pots', ...pots.filter((pot) => pot > 0).map((pot) => chips(write(pot)))),
    fan(cards),
    make('div', 'pots', ...premiums.map(({ pot, amount }) => make('span', 'chips', shield(pot), `-${write(amount)}`))),
  );
  const seating = SEATING[Math.min(9, Math.max(2, places.length))] ?? [];
  return [middle, ...seating.flatMap((spot, at) => (places[at] ? drawPlace(places[at], SPOTS[spot], look) : []))];
}

const chips = (amount: string) => make('span', 'chips', make('i', 'icon-chip3'), amount);
const shield = (pot: number) => make('span', 'shield', String(pot));

function drawPlace(place: Place, [x, y, side]: (typeof SPOTS)[keyof typeof SPOTS], look: Look): HTMLElement {
  const { name, move, wallet, bet, insured, insurance, win } = place;
  const letters = lettersOf(name);
  const [text, kind] = move ? (MOVES[move] ?? [move, 'call']) : [];
  const plate = make(
    'div',
    'plate',
    make('b', '', letters.length > 11 ? `${letters.slice(0, 10).join('')}..` : name),
    Number.isFinite(wallet) ? look.write(wallet) : '-',
  );
  const front = make('div', 'front', ...insured.map(shield));
  if (bet > 0) front.prepend(chips(look.write(bet)));
  if (insurance !== undefined)
    front.append(make('span', 'chips', translate('ins_label', 'upper'), figure(insurance, look.write)));

  const element = make('div', `seat ${side} ${kind ?? ''}`, photoOf(place.head), hand(place, look), plate, front);
  if (win !== undefined) element.append(make('span', 'said', figure(win, look.write)));
  else if (text) element.append(make('span', 'said move', translate(text, 'upper')));
  if (place.isButton) element.append(make('span', 'dealer', 'D'));
  element.classList.toggle('winner', Number(win) > 0);
  element.style.left = `${x}%`;
  element.style.top = `${y}%`;
  return element;
}

function hand({ cards, isOpen, move }: Place, { style, handSize }: Look): HTMLElement | string {
  if (isOpen && cards.length) return fan(Array.from({ length: handSize }, (_, at) => cardPicture(cards[at], style)));
  if (move === 'Fold') return '';
  const src = `${$app.gameHtmlPath}dist/images/game_playback/smallcards/smallcards-v${style}-${handSize}cards.png`;
  return makeImage(src, 'backs');
}
