import { $app } from '../../../app/app';
import { lettersOf } from '../../../app/helpers/words';
import { make, makeImage } from '../../../app/pages/elements';
import { translate } from '../../../app/texts/texts';
import { figure, type Writer } from '../../../rounds/figures';
import { cardPicture, fan } from '../../../rounds/pictures';
import { photoOf } from '../history/historyRows';
import type { Scene, Seat } from './scene';

/** How the cards and amounts of a playback are drawn. */
export interface Look {
  style: number;
  handSize: 2 | 4;
  write: Writer;
}

/**
 * The spots for seats: the distance from the left and from the top in per cent of the picture, and the classes of the
 * seat, which tell on which side of it the middle lies. The bet of a "low" seat stands further up.
 */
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

/** The spots at which the seats stand, by the number of players, clockwise from the bottom. */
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

/** The text key and the class of a move. Those that are left out have their name as text, and the class of a call. */
const MOVES: Partial<Record<NonNullable<Seat['move']>, [text: string, className: string]>> = {
  Check: ['Check', 'check'],
  Fold: ['Fold', 'fold'],
  AllIn: ['allin', 'allin'],
  Raise: ['Raise', 'raise'],
  ReRaise: ['ReRaise', 'reraise'],
  Bet: ['Bet', 'raise'],
};

export function drawScene({ seats, board, pots, premiums }: Scene, look: Look): HTMLElement[] {
  const { style, write } = look;
  const cards = [0, 1, 2, 3, 4].map((index) => {
    const card = board[index];
    return card ? cardPicture(card.alias, style, card.isCracked) : make('span', 'no-card');
  });
  const middle = make(
    'div',
    'middle',
    make('div', 'pots', ...pots.filter((pot) => pot > 0).map((pot) => chips(write(pot)))),
    fan(cards),
    make('div', 'pots', ...premiums.map(({ pot, amount }) => make('span', 'chips', shield(pot), `-${write(amount)}`))),
  );
  const seating = SEATING[Math.min(9, Math.max(2, seats.length))] ?? [];
  return [middle, ...seating.flatMap((spot, index) => (seats[index] ? drawSeat(seats[index], SPOTS[spot], look) : []))];
}

const chips = (amount: string) => make('span', 'chips', make('i', 'icon-chip3'), amount);
/** The sign of an insured pot, with its number. */
const shield = (pot: number) => make('span', 'shield', String(pot));

function drawSeat(seat: Seat, [x, y, side]: (typeof SPOTS)[keyof typeof SPOTS], look: Look): HTMLElement {
  const { name, move, wallet, bet, insured, insurance, win } = seat;
  const letters = lettersOf(name);
  const [text, moveClass] = move ? (MOVES[move] ?? [move, 'call']) : [];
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

  const element = make('div', `seat ${side} ${moveClass ?? ''}`, photoOf(seat.head), hand(seat, look), plate, front);
  if (win !== undefined) element.append(make('span', 'said', figure(win, look.write)));
  else if (text) element.append(make('span', 'said move', translate(text, 'upper')));
  if (seat.isButton) element.append(make('span', 'dealer', 'D'));
  element.classList.toggle('winner', Number(win) > 0);
  element.style.left = `${x}%`;
  element.style.top = `${y}%`;
  return element;
}

/** The cards of a seat if they are open; if not, their backs, or nothing after a fold. */
function hand({ cards, isOpen, move }: Seat, { style, handSize }: Look): HTMLElement | string {
  if (isOpen && cards.length) {
    return fan(Array.from({ length: handSize }, (_, index) => cardPicture(cards[index], style)));
  }
  if (move === 'Fold') return '';
  const src = `${$app.gameHtmlPath}dist/images/game_playback/smallcards/smallcards-v${style}-${handSize}cards.png`;
  return makeImage(src, 'backs');
}
