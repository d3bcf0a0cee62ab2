import { cardRules } from '../ingame/table/rules';
import { SeatedTable } from '../ingame/table/SeatedTable';
import type { Seats } from '../wire/cardTable';
import { seatEvents } from './seatEvents';

/** The card and domino tables: everybody bets at once, against a banker or for one pot. */
export abstract class Table extends SeatedTable {
  override readonly rules = cardRules;

  protected override registerFamily(): void {
    this.connection.listen(seatEvents(this));
  }

  /** Who sits where, one entry for each seat. */
  setSeatSummary(seats: Seats): void {
    const { selfSeatId } = this;
    this.setUsers(seats);
    if (this.selfSeatId === selfSeatId) return;
    this.setClubCredit();
    if (this.seated) this.setNetworkLight('green');
  }

  override updateWaitingFrame(missing: number): void {
    super.updateWaitingFrame(missing);
    if (missing && !this.isTournament) this.frmWaiting?.show();
  }

  /** Nobody has the bank, so nobody can play. */
  waitForBanker(): void {
    this.frmWaiting?.setText('Waiting for a banker');
    this.frmWaiting?.show();
  }
}
