import type { OpenTable, TableWithSeats } from './contracts/table';

/** Whether this is a table with seats, at which players have chips. Those of ludo and video poker are none. */
export const hasSeats = (table: OpenTable | undefined): table is TableWithSeats =>
  table !== undefined && 'seats' in table;
