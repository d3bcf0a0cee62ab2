import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import type { GameSetting } from '../../app/contracts/styles';
import type { ServedTable } from '../../app/contracts/table';
import { showNotice } from '../../app/dialogs/notices';
import { serverErrMsgHandle } from '../../app/requests';
import { createScope } from '../../app/scope';
import { getSessid } from '../../app/session/sessionIds';
import { translate } from '../../app/texts/texts';
import type { GameId, Id } from '../../wire/basics';
import type { ClubTableItem } from '../../wire/http/lobby';
import type { JoinToken, TableActions } from '../../wire/tableSocket';
import { createConnection, type Send } from './connection';
import type { LightColour } from './networkLight';
import { hideSidePanels } from './sidePanels';

/** A table with a server of its own: it joins, comes back when the line was lost, and leaves. */
export abstract class SocketTable implements ServedTable {
  // The code that opens the table fills these fields before `ini`. `SlotSetup` and `TableSetup` explain them.
  declare tableId: Id;
  declare clubId: Id;
  declare machine: string;
  declare selfUid: Id;
  declare token: Partial<JoinToken> & { ucid: Id };
  declare tableInfo: Partial<ClubTableItem>;
  declare isAOF: 0 | 1;
  declare isTournament: 0 | 1;
  declare decimal: 0 | 2;
  declare waitSec: number;
  declare isJackpotEnabled: boolean;
  declare modeName?: string;
  declare gameSetting: GameSetting;

  /** The scope of the table's timers, listeners and tweens, which ends with it. */
  readonly scope = createScope();
  readonly connection = createConnection(this, this.scope);
  /**
   * Sends an event to the table's server. Without a connection it returns false, and the player reads that the line is
   * bad. A class whose game sends more events declares the field again with their types: `declare readonly send:
   * Send<…>`.
   */
  readonly send: Send<Pick<TableActions, 'leaveTable'>> = (event, ...values) => {
    const isSent = this.connection.send(event, ...values);
    if (!isSent) showNotice({ msg: 'LatencyErrorMsg', class: 'warn' });
    return isSent;
  };

  /** True when the table is closed. Code that has waited for something asks this before it draws. */
  isDestroyed = false;
  /** The group of all that is drawn of the table on the canvas; undefined until it is drawn. */
  frmTable?: Container | undefined;
  joined = false;
  /** True when the server answers at short intervals, so that silence means a lost line. */
  readonly hasHeartbeat: boolean = true;
  /** The server's codes for "joined" and "joined again". */
  protected readonly joinCodes: readonly string[] = ['00-04-000', '00-04-001'];
  private isRegistered = false;

  constructor(
    /** The number of the table's slot: 0 and 1 are the upper quadrants of the canvas, 2 and 3 the lower ones. */
    public idx: number,
    readonly gameId: GameId,
  ) {}

  abstract ini(): Promise<void>;

  /** Binds the events with `this.connection.listen<…>({ … })`: once, before the table joins. */
  protected abstract register(): void;

  destroy(): void {
    this.isDestroyed = true;
    this.scope.close();
    hideSidePanels();
  }

  joinTable(): void {
    this.completeToken();
    if (!this.isRegistered) this.register();
    this.isRegistered = true;
    this.connection.open();
  }

  /** Completes the token with which the table joins: most servers want the session's id in it. */
  protected completeToken(): void {
    this.token._sessid ??= getSessid() ?? '';
  }

  disconnect(): void {
    this.connection.close();
  }

  /** A table that is still being drawn joins by itself, as soon as it can show what it is told. */
  reconnect(): void {
    if (this.isRegistered) this.joinTable();
  }

  /** Closes the table when its server can't be reached any more. */
  giveUp(): void {
    this.close();
  }

  /** Leaves the table. True when it may be closed; some tables ask the player first, unless forced. */
  async leaveTable(_force = false): Promise<boolean> {
    this.connection.send('leaveTable', this.tableId);
    this.disconnect();
    return true;
  }

  /** Closes the table without asking anybody. */
  close(): void {
    void $app.gameTableFunc.leaveGameTable(this, true);
  }

  setTableClosed(): void {
    showNotice({ msg: `${translate('table #')}${this.tableId} ${translate('has ended.')}` });
    this.close();
    showNotice({ msg: 'You have left the table.', class: 'success' });
  }

  doJoinResult({ code }: { code: string }): void {
    this.joined = this.joinCodes.includes(code);
    if (this.joined) return;
    showNotice({ msg: serverErrMsgHandle(code), class: 'error' });
    showNotice({ msg: 'You have left the table.', class: 'success' });
    this.close();
  }

  /* ---------- Hooks for the classes that extend this one ---------- */

  /** Shows the network light at the player's seat in this colour; without one, the light goes out. */
  setNetworkLight(_colour?: LightColour): void {}
  /** Called when the line is lost or the player looks elsewhere: events are missed until the table joins again. */
  setTablePause(): void {}
}
