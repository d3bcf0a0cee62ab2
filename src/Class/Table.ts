import { $app } from '../app/app';
import { writeStakes } from '../app/texts/stakes';
import { translate } from '../app/texts/texts';
import type { StakeLines } from '../ingame/table/infoLines';
import { cardRules } from '../ingame/table/rules';
import { SeatedTable } from '../ingame/table/SeatedTable';
import type { Amount, Numeric } from '../wire/basics';
import type { Seats } from '../wire/cardTable';
import type { GameInfo } from '../wire/tableSocket';
import { seatEvents } from './seatEvents';

/**
 * The stakes of a table: in `name` the one that all pay, or else the limits of a bet and the chips that a banker needs.
 */
type Stakes = { name?: Numeric } & { minBet?: Amount; maxBet?: Amount; minBankerChips?: Amount };

/**
 * A card or domino table whose server tells all seats after every change: domino qq, where players bet in turn, and the
 * games in which all play at once.
 */
export abstract class Table extends SeatedTable {
  override readonly rules = cardRules;

  /** The chips that the player may withdraw: undefined at these tables, where he can't. */
  override get mostUpdatedWallet(): undefined {
    return undefined;
  }

  protected override registerFamily(): void {
    this.connection.listen(seatEvents(this));
  }

  /** Takes the list of who sits where, with one entry for each seat. */
  setSeatSummary(seats: Seats): void {
    const { selfSeatId } = this;
    // An entry stands for a player, even if it doesn't tell his status.
    this.setUsers(seats.map((seat, seatId) => seat && { ...seat, seatId, status: seat.status ?? 'occupied' }));
    if (this.selfSeatId === selfSeatId) return;
    this.setClubCredit();
    if (this.seated) this.setNetworkLight('green');
  }

  override afterGameInfo({ serverTime }: GameInfo): void {
    if (serverTime) $app.setServerTime(serverTime);
  }

  protected override stakes(info: GameInfo & { forcedBet?: Stakes }): StakeLines {
    const { name, minBet, maxBet, minBankerChips } = info.forcedBet ?? {};
    if (name) return writeStakes([{ name: translate('stake', 'capitalize'), amounts: [Number(name)] }], this.token);
    const amounts = [minBet, maxBet, minBankerChips].map(Number);
    return {
      caption: 'Min/Max/Banker',
      ...writeStakes(amounts.every(Boolean) ? [{ name: '', amounts }] : [], this.token),
    };
  }

  override updateWaitingFrame(missingPlayers: number): void {
    super.updateWaitingFrame(missingPlayers);
    if (missingPlayers && !this.isTournament) this.frmWaiting?.show();
  }

  waitForBanker(): void {
    this.frmWaiting?.setText('Waiting for a banker');
    this.frmWaiting?.show();
  }
}
