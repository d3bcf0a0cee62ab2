import type { PointData } from 'pixi.js';
import { $app } from '../app/app';
import { inwards } from '../ingame/Config/seatPositions';
import { tableLayout } from '../ingame/Config/tableLayout';
import { g } from '../ingame/canvas/g';
import { createFlights } from '../ingame/table/betting/flights';
import { PotBoxes } from '../ingame/table/betting/PotBoxes';
import { SeatBet } from '../ingame/table/betting/SeatBet';
import type { Amount, SeatId } from '../wire/basics';
import { cardTableLayout } from './layout';
import { isMatched, ownSeat, type Round } from './round';
import type { Table } from './Table';

/** A bet for the banker or the pot, or one between two players. */
export type Kind = 'bet' | 'side';

/** Where chips are: with a player, in front of him, or in the middle. */
export type Place = { player: SeatId } | { chips: SeatId } | 'pot';

const PICTURES: Record<Kind, string> = { bet: 'misc-betChip.png', side: 'misc-pkChip.png' };

/** A player's own chips, seen from his seat. */
const WALLET = { x: 120, y: 180 };
/** How far chips at the sides rise when they are shown at twice their size. */
const ABOVE = 120;
const BELOW = 25;
/** Half of what lies between two piles. */
const BESIDE = 70;
/** From a pile to the one above it. */
const STACKED = 110;

/** Chips in front of the seats and in the middle, and on their way between them. */
export class Bets {
  readonly felt = g.group('frmBets');
  private readonly pots: PotBoxes;
  private readonly flights;
  private readonly chips: Record<Kind, SeatBet>[];

  /** `stake`: what two players bet against one another. */
  constructor(
    private readonly table: Table,
    private readonly stake: () => Amount,
  ) {
    this.pots = this.felt.addChild(new PotBoxes(table, { pots: cardTableLayout().pot }));
    this.flights = createFlights(this.felt, tableLayout().seatScale);
    this.chips = table.users.map(({ frmUser }) => {
      const bets = { bet: new SeatBet(table), side: new SeatBet(table, PICTURES.side) };
      // Below the seat's cards and boxes.
      frmUser.addChildAt(bets.bet, 0);
      frmUser.addChildAt(bets.side, 0);
      return bets;
    });
  }

  /** The seats have other places, or the table another size. */
  align(): void {
    for (const seatId of this.chips.keys()) this.settle(seatId);
  }

  show(round: Round): void {
    this.flights.land();
    const own = ownSeat(round);
    const unit = this.stake() || undefined;
    const stakeOf = (seat: Round['seats'][number]) => (!round.isOver && isMatched(seat) ? this.stake() : 0);
    const all = round.seats.reduce((sum, seat) => sum + stakeOf(seat), 0);
    for (const [seatId, { bet, side }] of this.chips.entries()) {
      const seat = round.seats[seatId];
      if (!seat) continue;
      bet.show(seat.bet, unit);
      side.show(seat === own ? all : stakeOf(seat), unit);
    }
    this.align();
    this.pots.show(round.pot ? [{ pot: round.pot, fromSeatId: [] }] : [], 0);
  }

  /** After `show`: a bet has just been placed. */
  place(seatId: SeatId): void {
    const { bet } = this.chips[seatId] ?? {};
    if (!bet?.visible) return;
    bet.alpha = 0;
    void this.fly('bet', { player: seatId }, { chips: seatId }, 2).then((isSeen) => {
      bet.alpha = 1;
      if (isSeen) bet.land();
    });
    $app.playSound('call');
  }

  /** These chips leave their place. */
  take(kind: Kind, from: Place): void {
    if (from === 'pot') this.pots.take(0);
    else if ('chips' in from) this.chips[from.chips]?.[kind].show(0);
  }

  /** False: nobody has seen them come. Chips of a seat that has gone are there at once. */
  async fly(kind: Kind, from: Place, to: Place, chips = 3): Promise<boolean> {
    const start = this.placeOf(kind, from);
    const end = this.placeOf(kind, to);
    return start && end ? this.flights.fly(start, end, chips, PICTURES[kind]) : false;
  }

  private placeOf(kind: Kind, place: Place): PointData | undefined {
    if (place === 'pot') return this.felt.toLocal(this.pots.placeOf(0));
    const seatId = 'player' in place ? place.player : place.chips;
    const seat = this.table.users[seatId];
    if (!seat?.frmUser.visible) return undefined;
    const global = 'player' in place ? seat.frmSeat.toGlobal(WALLET) : this.chips[seatId]?.[kind].getGlobalPosition();
    return global && this.felt.toLocal(global);
  }

  /** Lays the chips between the seat and the middle of the felt; side bets beside those that were made before. */
  private settle(seatId: SeatId): void {
    const seat = this.table.users[seatId];
    const chips = this.chips[seatId];
    if (!seat || !chips) return;
    const { bet, side } = chips;
    const { collapsed } = this.table;
    const { bets, collapsedBets, higher } = cardTableLayout();
    const { scale, lift } = collapsed ? collapsedBets : bets;
    const { seatPosition: position, frmUserTop } = seat;
    const isAtBottom = position.id === 's1';
    bet.words = collapsed ? 'amount' : 'all';
    // All side bets are the same: in a quadrant only what they come to is told.
    side.words = !collapsed ? 'all' : isAtBottom ? 'amount' : 'none';
    for (const each of [bet, side]) {
      each.scale.set(scale);
      each.settle(position, lift - frmUserTop.y);
    }
    const towardsMiddle = inwards(position);
    // Larger amounts must cover neither the player nor the cards in the middle.
    for (const each of [bet, side]) {
      each.x += towardsMiddle * BESIDE * (scale - 1);
      if (towardsMiddle) each.y -= ABOVE * (scale - 1);
      each.y += seat.chipShift - (higher[position.id] ?? 0);
      // Under the seats at the top hang their chips in the player's own money.
      if (position.chipDir === 'd') each.y += BELOW * scale;
    }
    if (!bet.visible || !side.visible) return;
    if (towardsMiddle && seat.stacksChips) {
      side.y -= STACKED * scale;
      return;
    }
    // At the bottom the amounts stand beside their chips, and are wider.
    const apart = (isAtBottom ? 1.25 : 1) * BESIDE * scale;
    bet.x -= towardsMiddle ? 0 : apart;
    side.x += (towardsMiddle ? 2 * towardsMiddle : 1) * apart;
  }
}
