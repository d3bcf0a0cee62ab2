import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { sameId } from '../../app/ids';
import type { PreviousControl } from '../../wire/betting';
import type { Refund } from '../../wire/holdem';
import { gameConfig } from '../Config/gameConfig';
import { g } from '../canvas/g';
import { ease, FRAME, TimeTween } from '../TimeTween';
import type { CardView } from '../table/CardView';
import { throwCards } from '../table/cardFlights';
import type { Scene, Steps } from '../table/scenes';
import type { HandView } from './HandView';
import type { HoldemSeat } from './HoldemSeat';
import { bestCards, type Hand } from './hand';

/** Cards fly out, from the dealer's left round the table. */
export function deal(view: HandView, hand: Hand): Scene {
  return async (steps) => {
    const players = inTurn(hand).flatMap((seatId) => view.seatView(seatId) ?? []);
    if (players.length) $app.playSound('fistributeCards');
    await Promise.all(
      players.map(async (seat, index) => {
        await steps.wait(1.2 * FRAME * index);
        await throwCards(view.flying, steps, seat);
        const cards = hand.seats[seat.seatId]?.cards ?? [];
        if (cards.length) await seat.openCards(steps, cards);
        else seat.showFrontCard(true);
      }),
    );
  };
}

/** The last move is seen, then all bets go to the pots. */
export function endRound(view: HandView, last: Hand, hand: Hand, move?: PreviousControl): Scene {
  return async (steps) => {
    view.draw(last);
    if (move) view.showMove(move);
    await steps.wait(0.45);
    await steps.join(view.betting.gather());
    view.draw(hand);
  };
}

/** Nobody can bet any more: the hands open, and a bet that nobody could call goes back. */
export function openHands(view: HandView, last: Hand, hand: Hand, move?: PreviousControl, refund?: Refund): Scene {
  return async (steps) => {
    view.draw(last);
    if (move) view.showMove(move);
    await steps.wait(0.3);
    await openCards(view, steps, last, hand);
    if (refund) {
      await steps.join(view.betting.giveBack(refund));
      view.table.seats.pay(refund.seatId);
    }
    await steps.join(view.betting.gather());
    view.draw(hand);
  };
}

/** The hands open, the best one stands out, and the chips go where they belong. */
export function showDown(view: HandView, before: Hand, hand: Hand): Scene {
  return async (steps) => {
    view.draw(before);
    // Nobody knows who has won before the last card is open.
    do await steps.wait(0.3);
    while (view.board.isDealing);
    await openCards(view, steps, before, hand);
    // All of the result but the chips.
    const seats = hand.seats.map((seat) => ({ ...seat, win: 0 }));
    view.drawSeats({ ...hand, seats });
    await steps.wait(bestCards(hand) ? 0.9 : 0.2);
    await view.betting.payOut(hand.payouts, (seatId) => {
      const winner = hand.seats[seatId];
      if (!winner || steps.isOver) return;
      seats[seatId] = winner;
      view.table.seats.pay(seatId);
      view.drawSeats({ ...hand, seats });
      if (winner.win > 0 && sameId(winner.uid, hand.viewer)) view.youWin.play();
    });
  };
}

/** A player gives up: his cards go to the middle. */
export function fold(view: HandView, seat: HoldemSeat): void {
  const { posX, posY } = gameConfig.p2pHoldemParam[$app.isIpad].frontCardPos;
  const cards = view.flying.addChild(g.sprite(seat.frontCard.texture));
  cards.anchor.set(0.5);
  cards.position.copyFrom(seat.hands);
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
  TimeTween.instance.run(18 * FRAME, draw, options);
}

/** The cards of the last hand go back to the dealer: copies of them, since the next ones may come at once. */
export function collect(leaving: Container, cards: readonly CardView[]): void {
  const { posX: x, posY: y } = gameConfig.p2pHoldemParam[$app.isIpad].frontCardPos;
  for (const card of cards) {
    const copy = leaving.addChild(g.sprite(card.picture));
    copy.anchor.set(0.5);
    copy.position.copyFrom(leaving.toLocal(card.getGlobalPosition()));
    const scale = card.worldTransform.d / leaving.worldTransform.d;
    copy.scale.set(scale);
    const end = { x, y, scale: scale * 0.6, alpha: 0 };
    TimeTween.instance.to(copy, end, 9 * FRAME, { ease: ease.smoothstep, onComplete: () => copy.destroy() });
  }
}

/** Turns up the cards that were hidden until now. */
async function openCards(view: HandView, steps: Steps, before: Hand, hand: Hand): Promise<void> {
  const hidden = inTurn(hand).filter((id) => !before.seats[id]?.cards.length && hand.seats[id]?.cards.length);
  if (hidden.length) $app.playSound('revealHand');
  await Promise.all(
    hidden.map(async (seatId, index) => {
      await steps.wait(3 * FRAME * index);
      await view.seatView(seatId)?.openCards(steps, hand.seats[seatId]?.cards ?? []);
    }),
  );
}

/** The players of the hand, from the dealer's left on. */
function inTurn({ seats, buttonSeat = 0 }: Hand): number[] {
  const order = seats.map((_, index) => (buttonSeat + 1 + index) % seats.length);
  return order.filter((seatId) => seats[seatId]?.isPlaying && !seats[seatId]?.isFold);
}
