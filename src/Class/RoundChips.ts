import type { PointData } from 'pixi.js';
import { $app } from '../app/app';
import { tableLayout } from '../ingame/Config/tableLayout';
import { g } from '../ingame/canvas/g';
import { createFlights } from '../ingame/table/betting/flights';
import { PotBoxes } from '../ingame/table/betting/PotBoxes';
import { SeatBet } from '../ingame/table/betting/SeatBet';
import { OWN_CHIPS } from '../ingame/table/SeatView';
import type { Amount, SeatId } from '../wire/basics';
import { layChips } from './layChips';
import { cardTableLayout } from './layout';
import { isMatched, ownSeat, type Round, type RoundSeat } from './round';
import type { Table } from './Table';

/** What chips are staked for: a bet with the banker or for the pot, or a side bet between two players. */
export type ChipKind = 'bet' | 'side';

/** Where chips lie or fly to: among a player's own chips, on the felt in front of him, or in the middle. */
export type ChipPlace = { player: SeatId } | { inFrontOf: SeatId } | 'pot';

const PICTURES: Record<ChipKind, string> = { bet: 'misc-betChip.png', side: 'misc-pkChip.png' };
/** The number of the pot at these tables, which never have a side pot. */
const ONLY_POT = 0;

/** Chips in front of the seats and in the middle, and on their way between them. */
export class RoundChips {
  readonly felt = g.group('frmBets');
  private readonly pots: PotBoxes;
  private readonly flights;
  /** The chips in front of each seat, by its number. */
  private readonly chips: Record<ChipKind, SeatBet>[];

  /** `sideStake` returns what two players bet against one another. */
  constructor(
    private readonly table: Table,
    private readonly sideStake: () => Amount,
  ) {
    this.pots = this.felt.addChild(new PotBoxes(table, { pots: cardTableLayout().pot }));
    this.flights = createFlights(this.felt, tableLayout().seatScale);
    this.chips = table.users.map(({ frmUser }) => {
      const bets = { bet: new SeatBet(table), side: new SeatBet(table, PICTURES.side) };
      // Chips lie below the seat's cards and boxes.
      frmUser.addChildAt(bets.bet, 0);
      frmUser.addChildAt(bets.side, 0);
      return bets;
    });
  }

  /** Lays the chips in front of their seats, as these stand now and as large as the table is. */
  align(): void {
    for (const [seatId, chips] of this.chips.entries()) {
      const seat = this.table.users[seatId];
      if (seat) layChips(chips, seat, this.table.collapsed);
    }
  }

  /** Draws the chips as they lie in this round. In front of the viewer lie his stakes of all side bets together. */
  show(round: Round): void {
    this.flights.land();
    const viewerSeat = ownSeat(round);
    // One chip stands for the stake of a side bet, a pile for a higher bet. Without that stake, all bets are one chip.
    const chipValue = this.sideStake() || undefined;
    const sideBetWith = (seat: RoundSeat) => (!round.isOver && isMatched(seat) ? this.sideStake() : 0);
    const allSideBets = round.seats.reduce((sum, seat) => sum + sideBetWith(seat), 0);
    for (const [seatId, { bet, side }] of this.chips.entries()) {
      const seat = round.seats[seatId];
      if (!seat) continue;
      bet.show(seat.bet, chipValue);
      side.show(seat === viewerSeat ? allSideBets : sideBetWith(seat));
    }
    this.align();
    // It does not matter here who has paid into the pot. With a total of 0, it has no line that adds up several.
    this.pots.show(round.pot ? [{ pot: round.pot, fromSeatId: [] }] : [], 0);
  }

  /** Lets a bet that has just been placed fly from the player to where `show` has drawn it. */
  flyNewBet(seatId: SeatId): void {
    const { bet } = this.chips[seatId] ?? {};
    if (!bet?.visible) return;
    bet.alpha = 0;
    void this.fly('bet', { player: seatId }, { inFrontOf: seatId }, 2).then((isSeen) => {
      bet.alpha = 1;
      if (isSeen) bet.land();
    });
    $app.playSound('call');
  }

  take(kind: ChipKind, from: ChipPlace): void {
    if (from === 'pot') this.pots.take(ONLY_POT);
    else if ('inFrontOf' in from) this.chips[from.inFrontOf]?.[kind].show(0);
  }

  /**
   * Lets some chips fly from one place to another; false when nobody has seen them arrive. None fly to or from a free
   * seat.
   */
  async fly(kind: ChipKind, from: ChipPlace, to: ChipPlace, count = 3): Promise<boolean> {
    const start = this.pointOf(kind, from);
    const end = this.pointOf(kind, to);
    return start && end ? this.flights.fly(start, end, count, PICTURES[kind]) : false;
  }

  /** The point of a place on the felt; undefined at a free seat. */
  private pointOf(kind: ChipKind, place: ChipPlace): PointData | undefined {
    if (place === 'pot') return this.felt.toLocal(this.pots.placeOf(ONLY_POT));
    const seatId = 'player' in place ? place.player : place.inFrontOf;
    const seat = this.table.users[seatId];
    if (!seat || !this.table.seats.list[seatId]?.player) return undefined;
    const global =
      'player' in place ? seat.frmSeat.toGlobal(OWN_CHIPS) : this.chips[seatId]?.[kind].getGlobalPosition();
    return global && this.felt.toLocal(global);
  }
}
