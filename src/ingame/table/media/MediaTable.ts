import type { FamilyRules, TableWithSeats } from '../../../app/contracts/table';
import type { PeerTableActions } from '../../../wire/peerTable';
import type { TableConnection } from '../connection';

/** What camera and microphone need of a table. */
export interface MediaTable extends TableWithSeats {
  readonly rules: FamilyRules;
  readonly connection: Pick<TableConnection, 'send'>;
  readonly isDestroyed: boolean;
}

/** Whether players talk at this table, and ask one another for clips. Nobody sits down there without a camera. */
export const isVIP = ({ tableInfo }: TableWithSeats) => Number(tableInfo.isVIP) > 0;

/** Whether the photos at this table are taken by the players' cameras. */
export const isLiveVideoTable = ({ token, tableInfo }: TableWithSeats) =>
  Number(token.liveVideo ?? tableInfo.liveVideo) === 1;

export const sitsAt = (table: MediaTable) => table.seated && !table.isDestroyed;

/**
 * Sends what the player has not asked for himself: he reads nothing of it when it is lost. Returns false when there is
 * no line.
 */
export function tell<Name extends keyof PeerTableActions>(
  table: MediaTable,
  event: Name,
  ...values: PeerTableActions[Name]
): boolean {
  return table.connection.send(event, ...values);
}

/** Lets the operator know why a device didn't work. */
export function reportException(table: MediaTable, error: unknown, more: object = {}): void {
  const { name = '', message = '', stack = '' } = (error ?? {}) as Partial<Error>;
  tell(table, 'reportException', { data: { name, message }, msg: message, stack, ...more });
}
