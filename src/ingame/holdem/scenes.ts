import { $app } from '../../app/app';
import { sameId } from '../../app/ids';
import type { PreviousControl } from '../../wire/betting';
import type { Refund } from '../../wire/holdem';
import { FRAME_SECONDS } from '../TimeTween';
import { throwCards } from '../table/cardFlights';
import type { Scene, Steps } from '../table/scenes';
import { inTurn } from '../table/turns/moves';
import type { HandView } from './HandView';
import { bestCards, type Hand } from './hand';

/** Lets cards fly out, from the dealer's left round the table. */
export function deal(view: HandView, hand: Hand): Scene {
  return async (steps) => {
    const players = inTurn(hand).flatMap((seatId) => view.seatView(seatId) ?? []);
    if (players.length) $app.playSound('fistributeCards');
    await Promise.all(
      players.map(async (seat, index) => {
        await steps.wait(1.2 * FRAME_SECONDS * index);
        await throwCards(view.flying, steps, seat);
        const cards = hand.seats[seat.seatId]?.cards ?? [];
        if (cards.length) await seat.openCards(steps, cards);
        else seat.showFrontCard(true);
      }),
    );
  };
}

/**
 * Opens the hands when nobody can bet any more, and gives back a bet that nobody could call. `streetEnd` is the hand
 * after the last move, with the bets still in front of the seats.
 */
export function openHands(view: HandView, streetEnd: Hand, hand: Hand, move?: PreviousControl, refund?: Refund): Scene {
  return async (steps) => {
    view.draw(streetEnd);
    if (move) view.showMove(move);
    await steps.wait(0.3);
    await openCards(view, steps, streetEnd, hand);
    if (refund) {
      await steps.join(view.betting.giveBack(refund));
      view.pay(refund.seatId);
    }
    await steps.join(view.betting.gather());
    view.draw(hand);
  };
}

/** Opens the hands, lets the best one stand out, and sends the chips where they belong. */
export function showDown(view: HandView, before: Hand, hand: Hand): Scene {
  return async (steps) => {
    view.draw(before);
    // Nobody knows who has won before the last card is open.
    do await steps.wait(0.3);
    while (view.board.isDealing);
    await openCards(view, steps, before, hand);
    // At first the seats show all of the result but the chips that they win.
    const seats = hand.seats.map((seat) => ({ ...seat, win: 0 }));
    view.drawSeats({ ...hand, seats });
    await steps.wait(bestCards(hand) ? 0.9 : 0.2);
    await view.betting.payOut(hand.payouts, (seatId) => {
      const winner = hand.seats[seatId];
      if (!winner || steps.isOver) return;
      seats[seatId] = winner;
      view.pay(seatId);
      view.drawSeats({ ...hand, seats });
      if (winner.win > 0 && sameId(winner.uid, hand.viewer)) view.youWin.play();
    });
  };
}

/** Turns up the cards that were hidden until now. */
async function openCards(view: HandView, steps: Steps, before: Hand, hand: Hand): Promise<void> {
  const hidden = inTurn(hand).filter((id) => !before.seats[id]?.cards.length && hand.seats[id]?.cards.length);
  if (hidden.length) $app.playSound('revealHand');
  await Promise.all(
    hidden.map(async (seatId, index) => {
      await steps.wait(3 * FRAME_SECONDS * index);
      await view.seatView(seatId)?.openCards(steps, hand.seats[seatId]?.cards ?? []);
    }),
  );
}
