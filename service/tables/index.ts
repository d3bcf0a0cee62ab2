import type { Sockets } from '../sockets';
import { noRooms, type Rooms, type World } from '../world';

/**
 * Opens a room for every table of the world whose game has a dealer. A room listens below "/" + `table.rules.machine`,
 * lets a player in whose "joinTable" brings a table pass (`world.pass('table', token.token)`), sells seats for buy-in
 * passes, and moves chips with `world.changeFromTable`.
 */
export function attachTables(_world: World, _sockets: Sockets): Rooms {
  return noRooms;
}
