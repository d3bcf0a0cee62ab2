import { Container } from 'pixi.js';
import type { Card, GameId } from '../../wire/basics';
import { CardView } from '../table/CardView';
import type { CardPlace } from './places';

/** Cards that can't be moved. Where they overlap, each lies above those before it. */
export class LaidCards extends Container {
  readonly views: CardView[] = [];

  constructor(
    private readonly gameId: GameId,
    label: string,
  ) {
    super({ label });
  }

  /** Shows these cards at these places; a place without a card stays empty. */
  show(cards: readonly (Card | undefined)[], places: readonly CardPlace[], scale: number): void {
    while (this.views.length < places.length) this.views.push(this.addChild(new CardView(this.gameId)));
    this.views.forEach((view, index) => {
      const place = places[index];
      view.visible = Boolean(place && cards[index]);
      view.show(cards[index]);
      if (!place) return;
      view.position.copyFrom(place);
      view.rotation = place.rotation;
      view.scale.set(scale);
    });
  }

  /** Draws the cards in the style that the player has chosen by now. */
  restyle(): void {
    for (const view of this.views) view.restyle();
  }
}
