import type { OpenTable, TableWithSeats } from './contracts/table';

/** Whether players sit down at this table and buy chips. At ludo and video poker they don't. */
export const hasSeats = (table: OpenTable | undefined): table is TableWithSeats =>
  table !== undefined && 'seats' in table;
