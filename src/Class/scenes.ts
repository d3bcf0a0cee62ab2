import { $app } from '../app/app';
import { FRAME_SECONDS } from '../ingame/TimeTween';
import { throwCards } from '../ingame/table/cardFlights';
import type { Scene, Steps } from '../ingame/table/scenes';
import type { Amount, SeatId } from '../wire/basics';
import type { ChipKind, ChipPlace } from './RoundChips';
import type { RoundView } from './RoundView';
import type { Round, RoundSeat } from './round';
import type { Gain, ShowDown } from './showDown';

/** The number of chips that fly from the pot to each winner. */
const POT_CHIPS = 5;

/** Deals everybody his cards or tiles, then opens the board, where there is one: three cards, one, and one. */
export function dealCards(view: RoundView, { seats, board }: Round): Scene {
  return async (steps) => {
    view.board?.show([]);
    const players = seats.flatMap(({ isPlaying }, seatId) => (isPlaying ? (view.seatView(seatId) ?? []) : []));
    if (players.length) $app.playSound(view.isDomino ? 'domino-Deal' : 'fistributeCards');
    const dealt = players.map(async (seat, index) => {
      await steps.wait(1.2 * FRAME_SECONDS * index);
      await throwCards(view.flying, steps, seat);
      const { cards = [] } = seats[seat.seatId] ?? {};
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
    // The player reads the cards that lie open before more of them come, or before he uncovers his last one. Tiles are
    // all covered, and take less time.
    const readingSeconds = view.isDomino ? 1 : board.length ? 1.5 : 2.2;
    await Promise.all([steps.wait(view.reveal.delaySeconds ?? readingSeconds), ...dealt]);
    // How many cards of the board lie open after each step, and how long it takes.
    for (const [cards, seconds] of [
      [3, 2],
      [4, 1.8],
      [5, 1.2],
    ] as const) {
      if (!view.board || board.length < cards) break;
      view.coverEmblem();
      await Promise.all([steps.wait(seconds), steps.join(view.board.deal(board.slice(0, cards)))]);
    }
  };
}

/** Shows in front of every player the stake that all pay, and lets it fly to the middle. */
export function payIntoPot(view: RoundView, round: Round, stake: Amount): Scene {
  return async (steps) => {
    const seats = round.seats.map((seat) => ({ ...seat, bet: seat.isPlaying ? stake : 0 }));
    view.bets.show({ ...round, seats, pot: 0 });
    await steps.wait(1.5);
    const flights = seats.flatMap(({ bet }, seatId) => {
      if (!bet) return [];
      view.bets.take('bet', { inFrontOf: seatId });
      return [view.bets.fly('bet', { inFrontOf: seatId }, 'pot')];
    });
    const wereSeen = await steps.join(Promise.all(flights));
    if (wereSeen.includes(true)) $app.playSound('mergeChip');
    // The deal may follow at once, and it doesn't draw the pot.
    view.bets.show(round);
  };
}

/**
 * Opens the hands, the banker's last; then the bets with the banker are paid, and the player's side bets. `before` is
 * the round without its result.
 */
export function settleWithBanker(view: RoundView, before: Round, round: Round, showDown: ShowDown): Scene {
  return async (steps) => {
    const { bankerSeat } = before;
    const { ownSeatId } = view;
    await openHands(view, steps, before, round, showDown.order);

    const { bankerGains, tiedSeats, sideGains } = showDown;
    if (bankerSeat !== undefined) await steps.join(payBanker(view, steps, bankerGains, bankerSeat));
    view.pay();
    view.drawSeats(round.seats.map((seat) => ({ ...seat, sideWin: undefined })));
    if (ownSeatId === undefined || !(tiedSeats.length + sideGains.length)) return;

    await steps.wait(1);
    // When nobody has won a side bet, the player takes back his own chips as well.
    const returning = sideGains.length || !tiedSeats.length ? tiedSeats : [...tiedSeats, ownSeatId];
    const flights = returning.map((seatId) => move(view, 'side', { inFrontOf: seatId }, { player: seatId }));
    await steps.join(Promise.all(flights));
    await steps.join(paySideBets(view, steps, sideGains, ownSeatId));
  };
}

/**
 * Opens the hands in the given order of seats; then the pot goes to the winners. `before` is the round without its
 * result.
 */
export function settlePot(view: RoundView, before: Round, round: Round, order: SeatId[], winners: SeatId[]): Scene {
  return async (steps) => {
    await openHands(view, steps, before, round, order);
    const flights = winners.map(async (seatId) => {
      const isSeen = await view.bets.fly('bet', 'pot', { player: seatId }, POT_CHIPS);
      if (!steps.isOver) view.seatView(seatId)?.shine(true);
      return isSeen;
    });
    view.bets.take('bet', 'pot');
    const wereSeen = await steps.join(Promise.all(flights));
    if (wereSeen.includes(true)) $app.playSound('takePot');
  };
}

/**
 * Opens one hand a second, in the given order of seats. The player knows his own: it is open from the beginning, and
 * only moves when it is its turn. `before` is the round without its result.
 */
export async function openHands(
  view: RoundView,
  steps: Steps,
  before: Round,
  round: Round,
  order: SeatId[],
): Promise<void> {
  const seats: RoundSeat[] = [...before.seats];
  // Shows the cards of a seat and what they are worth, but not yet what they have won.
  const show = (seatId: SeatId) => {
    const seat = round.seats[seatId];
    if (seat) seats[seatId] = { ...seat, win: undefined, sideWin: undefined };
    view.drawSeats(seats);
  };
  view.board?.show(round.board);
  view.bets.show(before);
  // A watcher has no hand: without a seat of this number, the table is only drawn.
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
 * Pays the bets with the banker, all at once: he pays the winners, and takes what the others have lost. A bet that
 * nobody won goes back to its player.
 */
async function payBanker(view: RoundView, steps: Steps, gains: Gain[], bankerSeat: SeatId): Promise<void> {
  const { bets } = view;
  await Promise.all(
    gains.map(async ({ seatId, win }) => {
      if (win > 0) await bets.fly('bet', { player: bankerSeat }, { inFrontOf: seatId });
      await move(view, 'bet', { inFrontOf: seatId }, { player: win < 0 ? bankerSeat : seatId });
      if (win > 0 && !steps.isOver) view.seatView(seatId)?.shine(true);
    }),
  );
  if (steps.isOver) return;
  $app.playSound('takePot');
  if (totalWin(gains) < 0) view.seatView(bankerSeat)?.shine(true);
}

/** Pays the side bets of the player: in each, the chips of both go to the winner. */
async function paySideBets(view: RoundView, steps: Steps, gains: Gain[], ownSeatId: SeatId): Promise<void> {
  if (!gains.length) return;
  await Promise.all(
    gains.map(async ({ seatId, win }) => {
      const [winner, loser] = win > 0 ? [ownSeatId, seatId] : [seatId, ownSeatId];
      await move(view, 'side', { inFrontOf: loser }, { inFrontOf: winner });
      await move(view, 'side', { inFrontOf: winner }, { player: winner });
      if (win < 0 && !steps.isOver) view.seatView(seatId)?.shine(true);
    }),
  );
  if (steps.isOver) return;
  $app.playSound('takePot');
  if (totalWin(gains) > 0) view.seatView(ownSeatId)?.shine(true);
}

/** Takes all chips of a kind away from one place, and lets some fly to the other. */
function move(view: RoundView, kind: ChipKind, from: ChipPlace, to: ChipPlace): Promise<boolean> {
  const flight = view.bets.fly(kind, from, to);
  view.bets.take(kind, from);
  return flight;
}

const totalWin = (gains: Gain[]) => gains.reduce((sum, { win }) => sum + win, 0);
