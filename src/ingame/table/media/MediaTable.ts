import type { FamilyRules, TableWithSeats } from '../../../app/contracts/table';
import type { PeerTableActions } from '../../../wire/peerTable';
import type { TableConnection } from '../connection';

/** The part of a table that camera and microphone use. */
export interface MediaTable extends TableWithSeats {
  readonly rules: FamilyRules;
  readonly connection: Pick<TableConnection, 'send'>;
  readonly isDestroyed: boolean;
}

/**
 * Whether this is a VIP table: its players need a camera. In editions without `velkarmode` they also ask one another for
 * video clips, and have a microphone button to talk to each other.
 */
export const isVIP = ({ tableInfo }: TableWithSeats) => Number(tableInfo.isVIP) > 0;

/** Whether the photos at this table are taken by the players' cameras. */
export const isLiveVideoTable = ({ token, tableInfo }: TableWithSeats) =>
  Number(token.liveVideo ?? tableInfo.liveVideo) === 1;

export const sitsAt = (table: MediaTable) => table.seated && !table.isDestroyed;

/**
 * Sends an event to the table's server. Without a connection it returns false, and unlike the table's own `send` it
 * shows the player no notice.
 */
export function tell<Name extends keyof PeerTableActions>(
  table: MediaTable,
  event: Name,
  ...values: PeerTableActions[Name]
): boolean {
  return table.connection.send(event, ...values);
}

/** Reports to the operator why a camera or a microphone didn't work. */
export function reportException(table: MediaTable, error: unknown, more: object = {}): void {
  const { name = '', message = '', stack = '' } = (error ?? {}) as Partial<Error>;
  tell(table, 'reportException', { data: { name, message }, msg: message, stack, ...more });
}
