import type { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import type { PreviousControl } from '../../../wire/betting';
import { gameConfig } from '../../Config/gameConfig';
import { g } from '../../canvas/g';
import { ease, FRAME_SECONDS, TimeTween } from '../../TimeTween';
import type { Betting } from '../betting/contract';
import type { CardSeat } from '../CardSeat';
import type { PieceView } from '../handLook';
import type { Scene } from '../scenes';

/** The part of a table's view that `endRound` uses. */
interface Stage<H> {
  readonly betting: Betting;
  draw(hand: H): void;
  showMove(move: PreviousControl): void;
}

/**
 * The scene that ends a betting round: it shows the last move, then all bets fly to the pots. `last` is the hand right
 * after that move, and `hand` the one with these bets in the pots.
 */
export function endRound<H>(view: Stage<H>, last: H, hand: H, move?: PreviousControl): Scene {
  return async (steps) => {
    view.draw(last);
    if (move) view.showMove(move);
    await steps.wait(0.45);
    await steps.join(view.betting.gather());
    view.draw(hand);
  };
}

/** Makes the cards or tiles of a player who folds fly to the middle of the table. */
export function fold(flying: Container, seat: CardSeat): void {
  const { posX, posY } = gameConfig.p2pHoldemParam[$app.isIpad].frontCardPos;
  const cards = flying.addChild(g.sprite(seat.frontCard.texture));
  cards.anchor.set(0.5);
  cards.position.copyFrom(seat.frontCardCentre);
  const scale = seat.frontCard.scale.x * seat.frmSeat.scale.x;
  cards.scale.set(scale);
  const { x, y } = cards;
  const draw = (p: number) => {
    cards.position.set(x + (posX - x) * p, y + (posY - y) * p);
    cards.rotation = 5 * p;
    cards.scale.set(scale * (1 + Math.sin(p * Math.PI)));
    cards.alpha = 1 - p ** 2;
  };
  const options = { ease: ease.out, object: cards, onComplete: () => cards.destroy() };
  TimeTween.instance.run(18 * FRAME_SECONDS, draw, options);
}

/**
 * Makes copies of the last hand's cards or tiles fly to the middle of the table. The originals show the next hand.
 */
export function collect(leaving: Container, cards: readonly PieceView<unknown>[]): void {
  const { posX: x, posY: y } = gameConfig.p2pHoldemParam[$app.isIpad].frontCardPos;
  for (const card of cards) {
    const copy = leaving.addChild(g.sprite(card.picture));
    copy.anchor.set(0.5);
    copy.position.copyFrom(leaving.toLocal(card.getGlobalPosition()));
    // `d` is the vertical scale in a transform.
    const scale = card.worldTransform.d / leaving.worldTransform.d;
    copy.scale.set(scale);
    const end = { x, y, scale: scale * 0.6, alpha: 0 };
    TimeTween.instance.to(copy, end, 9 * FRAME_SECONDS, { ease: ease.smoothstep, onComplete: () => copy.destroy() });
  }
}
