import type { TableWithPlayers } from '../../../app/contracts/table';
import type { Id } from '../../../wire/basics';
import type { PlayerStatistics } from '../../../wire/http/inGame';

export interface Profile {
  page: HTMLElement;
  uid: Id;
  table: TableWithPlayers;
  statistics: Partial<PlayerStatistics>;
  /** The player's own name. */
  name: string;
  /** The name by which the viewer sees the player: "♦" and the nickname that he has given him, or else `name`. */
  shownName: string;
  isOwn: boolean;
}
