import type { Container, Texture } from 'pixi.js';
import { $app } from '../../app/app';
import type { Card, GameId } from '../../wire/basics';
import { gameConfig } from '../Config/gameConfig';
import type { SeatPosition } from '../Config/seatPositions';
import { CardView } from './CardView';
import type { Steps } from './scenes';

/** A card or a tile on the table. Its place is its centre. */
export interface PieceView<P> extends Container {
  /** The picture that is seen now: a face, or the back. */
  readonly picture: Texture;
  /** Shows the face of a piece; without `piece`, the back. */
  show(piece?: P): void;
  /** Turns over what lies here until it shows the face of `piece`, or the back without one. */
  flip(steps: Steps, piece?: P): Promise<void>;
  /** Raises the piece above the felt: 0 is on the felt, 1 the highest. */
  raise(height: number): void;
  /** Draws the piece in the style that the player has chosen by now. */
  restyle(): void;
}

/** How the pieces of a hand lie at a seat, in the seat's units. */
export interface HandPlace {
  /** The place (y) from which the `y` of the spots counts: the upper edge of pieces that lie in a row. */
  y: number;
  /** The distance of the hand's middle from that of the seat, to the right. */
  x?: number;
  /** The way (y) that the player's own photo moves to make room for the pieces, if not the same as for cards. */
  lift?: number;
  scale: number;
  /** The middle of each piece, in units that `scale` still changes; x counts from the middle of the hand. */
  spots: { x: number; y: number; rotation?: number }[];
}

/** What a hand is made of, and how it is laid out. */
export interface HandLook<P, View extends PieceView<P> = PieceView<P>> {
  make(gameId: GameId): View;
  /** Lays out so many pieces. `collapsed` tells that the table stands in its quadrant. */
  place(count: number, isOwn: boolean, where: { position: SeatPosition; collapsed: boolean }): HandPlace;
}

/** The spots of so many pieces side by side; `pitch` is the distance from the middle of one to that of the next. */
export const spotsInRow = (count: number, pitch: number, y: number): HandPlace['spots'] =>
  Array.from({ length: count }, (_, index) => ({ x: (index - (count - 1) / 2) * pitch, y }));

/** The size of a card in its picture. */
const CARD = { width: 140, height: 206 };
/** The distance from card to card where other players have more than two, which overlap. */
const FAN_PITCH = 70;

export const cardLook: HandLook<Card, CardView> = {
  make: (gameId) => new CardView(gameId),

  place(count, isOwn) {
    const { vxkSelfCards: own, vxkOthersCards: others } = gameConfig.p2pHoldemParam[$app.isIpad];
    const row = (pitch: number) => spotsInRow(count, pitch, CARD.height / 2);
    if (isOwn && count > 3) return { y: own.omahaPosY, scale: own.omahaScale, spots: row(CARD.width) };
    if (isOwn) return { y: own.posY, scale: own.scale, spots: row(CARD.width) };
    if (count < 3) return { y: others.posY, scale: others.scale, spots: row(CARD.width) };
    return { y: others.omahaPosY, scale: others.omahaScale, spots: row(FAN_PITCH) };
  },
};
