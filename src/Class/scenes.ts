import { $app } from '../app/app';
import { FRAME_SECONDS } from '../ingame/TimeTween';
import { throwCards } from '../ingame/table/cardFlights';
import type { Scene, Steps } from '../ingame/table/scenes';
import type { Amount, SeatId } from '../wire/basics';
import type { Kind, Place } from './RoundChips';
import type { RoundView } from './RoundView';
import type { Round, RoundSeat } from './round';
import type { Gain, ShowDown } from './showDown';

/** Deals everybody his cards, then opens the board: three cards, one, and one. */
export function dealCards(view: RoundView, { seats, board }: Round): Scene {
  return async (steps) => {
    view.board?.show([]);
    const players = seats.flatMap(({ isPlaying }, seatId) => (isPlaying ? (view.seatView(seatId) ?? []) : []));
    if (players.length) $app.playSound(view.isDomino ? 'domino-Deal' : 'fistributeCards');
    const dealt = players.map(async (seat, index) => {
      await steps.wait(1.2 * FRAME_SECONDS * index);
      await throwCards(view.flying, steps, seat);
      const { cards = [] } = seats[seat.seatId] ?? {};
      // The other cards are for the player to uncover.
      const seen = view.reveal.seen(cards);
      if (!seen.length) {
        seat.showFrontCard(true);
        return;
      }
      const opening = seat.openCards(steps, seen);
      // The photo has made room for the cards: so do the chips.
      view.bets.align();
      await opening;
    });
    // Cards that lie open want to be read first.
    await Promise.all([steps.wait(view.reveal.delay ?? (view.isDomino ? 1 : board.length ? 1.5 : 2.2)), ...dealt]);
    for (const [cards, seconds] of [
      [3, 2],
      [4, 1.8],
      [5, 1.2],
    ] as const) {
      if (!view.board || board.length < cards) break;
      view.coverEmblem();
      await Promise.all([steps.wait(seconds), steps.join(view.board.deal(board.slice(0, cards), 0))]);
    }
  };
}

/** Shows in front of every player the stake that all pay, and lets it fly to the middle. */
export function payIntoPot(view: RoundView, round: Round, stake: Amount): Scene {
  return async (steps) => {
    const seats = round.seats.map((seat) => ({ ...seat, bet: seat.isPlaying ? stake : 0 }));
    view.bets.show({ ...round, seats, pot: 0 });
    await steps.wait(1.5);
    const flown = seats.flatMap(({ bet }, seatId) => {
      if (!bet) return [];
      view.bets.take('bet', { chips: seatId });
      return [view.bets.fly('bet', { chips: seatId }, 'pot')];
    });
    const seen = await steps.join(Promise.all(flown));
    if (seen.includes(true)) $app.playSound('mergeChip');
    // The deal may follow at once, and it doesn't draw the pot.
    view.bets.show(round);
  };
}

/** Opens the hands, the banker's last; then the chips go where they belong: with the banker, and with other players. */
export function settleWithBanker(view: RoundView, before: Round, round: Round, showDown: ShowDown): Scene {
  return async (steps) => {
    const { bankerSeat } = before;
    const own = view.ownSeatId;
    await openHands(view, steps, before, round, showDown.order);

    const { bankerGains, returns, sideGains } = showDown;
    if (bankerSeat !== undefined) await steps.join(payBanker(view, steps, bankerGains, bankerSeat));
    view.pay();
    view.drawSeats(round.seats.map((seat) => ({ ...seat, sideWin: undefined })));
    if (own === undefined || !(returns.length + sideGains.length)) return;

    await steps.wait(1);
    // When nobody has won a side bet, the player takes back his own chips as well.
    const returning = sideGains.length || !returns.length ? returns : [...returns, own];
    await steps.join(Promise.all(returning.map((seatId) => move(view, 'side', { chips: seatId }, { player: seatId }))));
    await steps.join(paySides(view, steps, sideGains, own));
  };
}

/** Opens the hands, the player's own first; then the pot goes to the best one. */
export function settlePot(view: RoundView, before: Round, round: Round, order: SeatId[], winners: SeatId[]): Scene {
  return async (steps) => {
    await openHands(view, steps, before, round, order);
    const flown = winners.map(async (seatId) => {
      const isSeen = await view.bets.fly('bet', 'pot', { player: seatId }, 5);
      if (!steps.isOver) view.seatView(seatId)?.shine(true);
      return isSeen;
    });
    view.bets.take('bet', 'pot');
    const seen = await steps.join(Promise.all(flown));
    if (seen.includes(true)) $app.playSound('takePot');
  };
}

/**
 * Opens one hand a second. The player knows his own: it is open from the beginning, and only bows when it is its turn.
 */
export async function openHands(
  view: RoundView,
  steps: Steps,
  before: Round,
  round: Round,
  order: SeatId[],
): Promise<void> {
  const seats: RoundSeat[] = [...before.seats];
  // Shows the cards of a seat, and nothing else of the result.
  const show = (seatId: SeatId) => {
    const seat = round.seats[seatId];
    if (seat) seats[seatId] = { ...seat, win: undefined, sideWin: undefined };
    view.drawSeats(seats);
  };
  view.board?.show(round.board);
  view.bets.show(before);
  show(view.ownSeatId ?? -1);
  for (const seatId of order) {
    const open = async () => {
      const { uid, cards = [] } = round.seats[seatId] ?? {};
      const seat = view.handView(seatId, uid);
      if (!seat || !cards.length) return;
      $app.playSound(view.reveal.sound);
      if (seatId === view.ownSeatId) await seat.bow(steps);
      else await seat.openCards(steps, cards);
      show(seatId);
    };
    await Promise.all([steps.wait(1), open()]);
  }
}

/**
 * Lets the chips between the banker and all others fly at once: he pays, or is paid; a bet that nobody won goes back.
 */
async function payBanker(view: RoundView, steps: Steps, gains: Gain[], banker: SeatId): Promise<void> {
  const { bets } = view;
  await Promise.all(
    gains.map(async ({ seatId, win }) => {
      if (win > 0) await bets.fly('bet', { player: banker }, { chips: seatId });
      await move(view, 'bet', { chips: seatId }, { player: win < 0 ? banker : seatId });
      if (win > 0 && !steps.isOver) view.seatView(seatId)?.shine(true);
    }),
  );
  if (steps.isOver) return;
  $app.playSound('takePot');
  if (sum(gains) < 0) view.seatView(banker)?.shine(true);
}

/** Lets the chips of side bets fly: those of the player and of the other one go to the winner. */
async function paySides(view: RoundView, steps: Steps, gains: Gain[], own: SeatId): Promise<void> {
  if (!gains.length) return;
  await Promise.all(
    gains.map(async ({ seatId, win }) => {
      const [winner, loser] = win > 0 ? [own, seatId] : [seatId, own];
      await move(view, 'side', { chips: loser }, { chips: winner });
      await move(view, 'side', { chips: winner }, { player: winner });
      if (win < 0 && !steps.isOver) view.seatView(seatId)?.shine(true);
    }),
  );
  if (steps.isOver) return;
  $app.playSound('takePot');
  if (sum(gains) > 0) view.seatView(own)?.shine(true);
}

function move(view: RoundView, kind: Kind, from: Place, to: Place): Promise<boolean> {
  const flight = view.bets.fly(kind, from, to);
  view.bets.take(kind, from);
  return flight;
}

const sum = (gains: Gain[]) => gains.reduce((all, { win }) => all + win, 0);
