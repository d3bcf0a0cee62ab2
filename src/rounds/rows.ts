import { isSet } from '../app/flags';
import { make } from '../app/pages/elements';
import type { Hand, RoundPlayer } from './hands';
import { cardPicture, fan, type Piece, tilePicture } from './pictures';
import './rounds.css';

type Content = readonly (Node | string)[];

/** One seat of a finished round: who, what he held, and what came of it. */
export function seatRow({ detail }: RoundPlayer, who: Content, hand: HTMLElement, result: Content): HTMLElement {
  const row = make('li', 'round-row', make('div', 'who', ...who), hand);
  if (result.length) row.append(make('div', 'result', ...result));
  row.classList.toggle('self', isSet(detail.isSelf));
  return row;
}

/** Draws a hand. `notes` stand below its groups, beside their labels. */
export function handPicture({ kind, groups, worth }: Hand, style: number, notes: Content = []): HTMLElement {
  const picture = kind === 'tiles' ? tilePicture : cardPicture;
  const shown = groups.map(({ pieces, label }, at) =>
    make('div', '', fan(pieces.map((piece) => picture(piece, style))), make('small', '', label, ' ', notes[at] ?? '')),
  );
  const hand = make('div', 'held', make('div', 'groups', ...shown), make('small', 'worth', worth));
  // More than four cards need a line of their own.
  hand.classList.toggle('wide', groups.flatMap(({ pieces }) => pieces).length > 4);
  return hand;
}

export const cardsPicture = (cards: readonly Piece[], style: number) =>
  fan(cards.map((card) => cardPicture(card, style)));
