import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import { sameId } from '../../app/ids';
import { g } from '../../ingame/canvas/g';
import { FRAME_SECONDS } from '../../ingame/TimeTween';
import { throwCards } from '../../ingame/table/cardFlights';
import type { Scene, Steps } from '../../ingame/table/scenes';
import { cardStyle } from '../../ingame/table/styles';
import { inTurn } from '../../ingame/table/turns/moves';
import type { Refund } from '../../wire/holdem';
import type { HandView } from './HandView';
import type { Hand } from './hand';

/**
 * Deals three tiles to each player, from the dealer's left on, or later the fourth. `before` is the hand until then.
 */
export function deal(view: HandView, before: Hand, hand: Hand): Scene {
  return async (steps) => {
    const players = inTurn(hand).flatMap((seatId) => view.seatView(seatId) ?? []);
    const fourthTile = hand.dealt === 4 ? g.texture(`misc-v${cardStyle(GameType.DominoQQ)}-1tile.png`) : undefined;
    if (players.length) $app.playSound('domino-Deal');
    await Promise.all(
      players.map(async (seat, index) => {
        // Until the fourth tile has arrived, the seat shows the backs of three.
        seat.hold(3);
        await steps.wait(1.2 * FRAME_SECONDS * index);
        // Without a place for the deck, the tiles come from the middle of the table.
        await throwCards(view.flying, steps, seat, undefined, fourthTile);
        const { tiles } = hand.seats[seat.seatId] ?? {};
        seat.hold(hand.dealt);
        if (tiles) await seat.openTiles(steps, tiles, before.seats[seat.seatId]?.tiles);
        else seat.showFrontCard(true);
      }),
    );
    view.draw(hand);
  };
}

/** Opens the hands, since nobody can bet any more. `before` is the hand until then. */
export function openHands(view: HandView, before: Hand, hand: Hand): Scene {
  return async (steps) => {
    view.draw({ ...before, turn: undefined });
    await steps.wait(0.25);
    await openTiles(view, steps, before, hand);
    view.draw(hand);
  };
}

/** Gives back the part of a bet that nobody has called. */
export function giveBack(view: HandView, refund: Refund, hand: Hand): Scene {
  return async (steps) => {
    await steps.wait(0.5);
    await steps.join(view.betting.giveBack(refund));
    view.pay(refund.seatId);
    view.draw(hand);
  };
}

/**
 * Opens the hands, so that they can be compared; then the pots go to the winners. What each seat has won or lost shows
 * after the scene. `before` is the hand without its result.
 */
export function showDown(view: HandView, before: Hand, hand: Hand): Scene {
  return async (steps) => {
    view.draw({ ...before, turn: undefined });
    await openTiles(view, steps, before, hand);
    // The seats show all of the result but what was won.
    const seats = hand.seats.map((seat) => ({ ...seat, win: undefined }));
    view.drawSeats({ ...hand, seats });
    const isCompared = seats.filter(({ tiles, isFold }) => tiles && !isFold).length > 1;
    await steps.wait(isCompared ? 1.5 : 0.4);

    // A player who gets back just what he has staked has won, too.
    const winners = hand.seats.flatMap(({ win }, seatId) => (win !== undefined && win >= 0 ? [seatId] : []));
    const pots = before.pots.map((pot) => {
      const payers = winners.filter((seatId) => pot.fromSeatId?.includes(seatId));
      return { ...pot, winnerSeatIds: payers.length ? payers : winners };
    });
    // The wallets are paid all at once, when the scene is over.
    await steps.join(view.betting.payOut(pots, () => {}));
    if (hand.seats.some(({ uid, win = 0 }) => win > 0 && sameId(uid, hand.viewer))) view.youWin.play();
  };
}

/** Turns up the tiles that were hidden in the hand `before`. */
async function openTiles(view: HandView, steps: Steps, before: Hand, hand: Hand): Promise<void> {
  const opening = inTurn(hand).flatMap((seatId) => {
    const [tilesBefore, tiles] = [before.seats[seatId]?.tiles, hand.seats[seatId]?.tiles];
    return tiles && tiles.cards.length > (tilesBefore?.cards.length ?? 0) ? [{ seatId, tiles, tilesBefore }] : [];
  });
  if (opening.length) $app.playSound('domino-Reveal');
  await Promise.all(
    opening.map(async ({ seatId, tiles, tilesBefore }, index) => {
      await steps.wait(3 * FRAME_SECONDS * index);
      await view.seatView(seatId)?.openTiles(steps, tiles, tilesBefore);
    }),
  );
}
