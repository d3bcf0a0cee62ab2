import { isSet } from '../app/flags';
import { make } from '../app/pages/elements';
import type { Hand, RoundPlayer } from './hands';
import { cardPicture, fan, type Piece, tilePicture } from './pictures';
import './rounds.css';

type Content = readonly (Node | string)[];

/** Draws a seat of a finished round: its player, what he held and, if `result` tells it, what he won or lost. */
export function seatRow({ detail }: RoundPlayer, player: Content, hand: HTMLElement, result: Content): HTMLElement {
  const row = make('li', 'round-row', make('div', 'who', ...player), hand);
  if (result.length) row.append(make('div', 'result', ...result));
  row.classList.toggle('self', isSet(detail.isSelf));
  return row;
}

/**
 * Draws a hand of cards or tiles, in the card or tile style of this number. Each group may have a note, which stands
 * below it beside the group's label.
 */
export function handPicture({ kind, groups, worth }: Hand, style: number, notes: Content = []): HTMLElement {
  const picture = kind === 'tiles' ? tilePicture : cardPicture;
  const shown = groups.map(({ pieces, label }, index) =>
    make(
      'div',
      '',
      fan(pieces.map((piece) => picture(piece, style))),
      make('small', '', label, ' ', notes[index] ?? ''),
    ),
  );
  const hand = make('div', 'held', make('div', 'groups', ...shown), make('small', 'worth', worth));
  // More than four cards need a line of their own.
  hand.classList.toggle('wide', groups.flatMap(({ pieces }) => pieces).length > 4);
  return hand;
}

/** Draws cards side by side, in the card style of this number. */
export const cardsPicture = (cards: readonly Piece[], style: number) =>
  fan(cards.map((card) => cardPicture(card, style)));
