import type { TableWithPlayers } from '../../../app/contracts/table';
import type { Id } from '../../../wire/basics';
import type { PlayerStatistics } from '../../../wire/http/inGame';

/** One opening of a profile. */
export interface Profile {
  page: HTMLElement;
  uid: Id;
  table: TableWithPlayers;
  statistics: Partial<PlayerStatistics>;
  /** The player's own name, and the one that the viewer has given him, if any. */
  name: string;
  shownName: string;
  isOwn: boolean;
}
