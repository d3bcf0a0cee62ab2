import type { Container, PointData } from 'pixi.js';
import { $app } from '../../app/app';
import { gameConfig } from '../Config/gameConfig';
import { g } from '../canvas/g';
import { ease, FRAME_SECONDS } from '../TimeTween';
import type { SeatView } from './SeatView';
import type { Steps } from './scenes';

/**
 * Throws a player his cards or tiles, face down, from the deck or from the middle of the table. They fly in the layer
 * `flying`, as one picture: that of the small backs at his seat, if no other is given.
 */
export async function throwCards(
  flying: Container,
  steps: Steps,
  seat: SeatView,
  deck?: PointData,
  picture = seat.frontCard.texture,
): Promise<void> {
  // The flight begins at `posX` and `posY`, and ends at `x` and `y`.
  const { posX, posY } = deck ? { posX: deck.x, posY: deck.y } : gameConfig.p2pHoldemParam[$app.isIpad].frontCardPos;
  const cards = steps.show(flying.addChild(g.sprite(picture)));
  const scale = seat.frontCard.scale.x * seat.frmSeat.scale.x;
  const { x, y } = seat.frontCardCentre;
  cards.anchor.set(0.5);
  const draw = (p: number) => {
    cards.position.set(posX + (x - posX) * p, posY + (y - posY) * p);
    cards.rotation = 3 * (1 - p);
    cards.alpha = Math.min(1, 4 * p);
    cards.scale.set(scale * (1.3 - 0.3 * p));
  };
  draw(0);
  await steps.run(11 * FRAME_SECONDS, draw, ease.out);
  cards.destroy();
}
