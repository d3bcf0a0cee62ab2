import { Container, type PointData, Rectangle, Sprite } from 'pixi.js';
import type { GameId } from '../../wire/basics';
import { g } from '../canvas/g';
import { ease, TimeTween, type Tween } from '../TimeTween';
import { CardView, cardAtlas } from '../table/CardView';
import type { Arrangement } from './arrangement';

export interface BoardLayout {
  /** The places of the slots in the tiers, then those of the row in which the other cards lie. */
  places: readonly PointData[];
  scale: number;
  /** The size of the area around a place that takes its taps. The areas of a row touch, without a gap between them. */
  reach: { width: number; height: number };
  slideSeconds: number;
}

interface Piece {
  view: CardView;
  /** The index of the place where the card lies, or to which it slides; -1 while it has none yet. */
  place: number;
  sliding?: Tween | undefined;
}

/**
 * The board on which the player arranges his cards. Taps are taken by the places and not by the cards, so a card that
 * is still sliding never gets in the way.
 */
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
      // A place reacts as soon as the finger comes down, since a thumb may slip before it is lifted.
      return blank.on('pointerdown', () => onTap(place));
    });
    this.addChild(...this.blankCards, this.arrangeCards);
    this.restyle();
  }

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
      // The selected card has the light that elsewhere marks the cards of the best hand.
      view.mark(index === selected ? 'best' : undefined);
      view.raise(index === selected ? 0.8 : 0);
      if (index === selected) this.arrangeCards.addChild(view);
      this.move(piece, places.indexOf(index), slides);
    });
  }

  /** Draws the cards in the style that the player has chosen by now. */
  restyle(): void {
    for (const blank of this.blankCards) blank.texture = g.texture('card_blank', cardAtlas(this.gameId));
    for (const { view } of this.pieces) view.restyle();
  }

  private move(piece: Piece, place: number, slides: boolean): void {
    const target = this.layout.places[place];
    if (!target || (slides && place === piece.place)) return;
    piece.place = place;
    piece.sliding?.stop();
    if (!slides) {
      piece.view.position.copyFrom(target);
      return;
    }
    this.arrangeCards.addChild(piece.view);
    piece.sliding = TimeTween.instance.to(piece.view, { x: target.x, y: target.y }, this.layout.slideSeconds, {
      ease: ease.sine,
    });
  }
}
