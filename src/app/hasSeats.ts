import type { OpenTable, TableWithSeats } from './contracts/table';

/** Players sit down here and buy chips. Not so at ludo and video poker. */
export const hasSeats = (table: OpenTable | undefined): table is TableWithSeats =>
  table !== undefined && 'seats' in table;
