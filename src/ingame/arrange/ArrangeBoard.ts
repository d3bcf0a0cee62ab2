import { Container, type PointData, Rectangle, Sprite } from 'pixi.js';
import type { GameId } from '../../wire/basics';
import { g } from '../canvas/g';
import { ease, TimeTween, type Tween } from '../TimeTween';
import { CardView, cardAtlas } from '../table/CardView';
import type { Arrangement } from './arrangement';

/** The places of a board, and how its cards move between them. */
export interface BoardLayout {
  /** The places of the slots of the tiers, then those of the row. */
  places: readonly PointData[];
  scale: number;
  /** The area around a place in which a finger means it: there is no gap between two of them. */
  reach: { width: number; height: number };
  /** The seconds that a card takes from place to place. */
  slide: number;
}

/** A card on the board. */
interface Piece {
  view: CardView;
  /** The place where the card lies, or is going. */
  place: number;
  sliding?: Tween | undefined;
}

/** The places of an arrangement with its cards. Fingers touch places, so a card on its way is never in the way. */
export class ArrangeBoard extends Container {
  private readonly blankCards: Sprite[];
  private readonly arrangeCards = new Container({ label: 'arrangeCards', eventMode: 'none' });
  private readonly pieces: Piece[] = [];

  constructor(
    private readonly gameId: GameId,
    private readonly layout: BoardLayout,
    onTap: (place: number) => void,
  ) {
    super({ label: 'arrangeBoard' });
    const { places, scale, reach } = layout;
    const [width, height] = [reach.width / scale, reach.height / scale];
    this.blankCards = places.map(({ x, y }, place) => {
      const blank = new Sprite({ anchor: 0.5, alpha: 0.3, x, y, scale, eventMode: 'static', cursor: 'pointer' });
      blank.hitArea = new Rectangle(-width / 2, -height / 2, width, height);
      // A place hears the finger as it comes down, since thumbs slip before they lift.
      return blank.on('pointerdown', () => onTap(place));
    });
    this.addChild(...this.blankCards, this.arrangeCards);
    this.restyle();
  }

  /** Shows an arrangement. With `slides` the cards that have new places travel there. */
  show({ cards, places, selected }: Arrangement, slides: boolean): void {
    while (this.pieces.length < cards.length) {
      const view = this.arrangeCards.addChild(new CardView(this.gameId));
      view.scale.set(this.layout.scale);
      this.pieces.push({ view, place: -1 });
    }
    this.pieces.forEach((piece, index) => {
      const { view } = piece;
      view.visible = index < cards.length;
      view.show(cards[index]);
      view.mark(index === selected ? 'best' : undefined);
      view.raise(index === selected ? 0.8 : 0);
      if (index === selected) this.arrangeCards.addChild(view);
      this.move(piece, places.indexOf(index), slides);
    });
  }

  restyle(): void {
    for (const blank of this.blankCards) blank.texture = g.texture('card_blank', cardAtlas(this.gameId));
    for (const { view } of this.pieces) view.restyle();
  }

  private move(piece: Piece, place: number, slides: boolean): void {
    const to = this.layout.places[place];
    if (!to || (slides && place === piece.place)) return;
    piece.place = place;
    piece.sliding?.stop();
    if (!slides) {
      piece.view.position.copyFrom(to);
      return;
    }
    this.arrangeCards.addChild(piece.view);
    piece.sliding = TimeTween.instance.to(piece.view, { x: to.x, y: to.y }, this.layout.slide, { ease: ease.sine });
  }
}
