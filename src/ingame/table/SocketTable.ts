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

/** A table with a server of its own: joins it, stays joined when the line is lost, and leaves. */
export abstract class SocketTable implements ServedTable {
  // These are given by the code that opens the table, before `ini`.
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
   * Sends an event to the table's server; without a line, the player reads so. Classes of games with more to say
   * declare it anew: `declare readonly send: Send<…>`.
   */
  readonly send: Send<Pick<TableActions, 'leaveTable'>> = (event, ...values) => {
    const isSent = this.connection.send(event, ...values);
    if (!isSent) showNotice({ msg: 'LatencyErrorMsg', class: 'warn' });
    return isSent;
  };

  /** True when the table is gone: whatever still arrives finds nothing to draw on. */
  isDestroyed = false;
  frmTable?: Container | undefined;
  joined = false;
  readonly hasHeartbeat: boolean = true;
  /** The server's words for "joined" and "joined again". */
  protected readonly joinCodes: readonly string[] = ['00-04-000', '00-04-001'];
  private isRegistered = false;

  constructor(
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

  /** Adds to the token what the server wants to read in it besides. */
  protected completeToken(): void {
    this.token._sessid ??= getSessid() ?? '';
  }

  disconnect(): void {
    this.connection.close();
  }

  /** Joins again. A table that is still being drawn joins by itself, as soon as it can show what it is told. */
  reconnect(): void {
    if (this.isRegistered) this.joinTable();
  }

  giveUp(): void {
    this.close();
  }

  async leaveTable(_force = false): Promise<boolean> {
    this.connection.send('leaveTable', this.tableId);
    this.disconnect();
    return true;
  }

  /** Ends the table without asking anybody. */
  close(): void {
    void $app.gameTableFunc.leaveGameTable(this, true);
  }

  /** Closes the table when it has come to its end, and tells the player. */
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

  setNetworkLight(_colour?: LightColour): void {}
  setTablePause(): void {}
}
