import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import { store } from '../../app/store';
import { placeTable } from '../../ingame/slots';
import type { LudoEntry } from '../../wire/records';
import { LudoKing } from './LudoKing';
import { loadLudo } from './view/LudoView';

/**
 * Opens a ludo table, which shows its lobby first. Returns false when no table was opened; if a request has failed, the
 * player has read so. `isHere` tells whether the player still waits for the table.
 */
export async function openLudoTable({ clubId, id }: LudoEntry, isHere: () => boolean): Promise<boolean> {
  const [tableList, gameSetting] = await Promise.all([
    $app.gameList.getTableByGid(GameType.LudoKing, clubId),
    $app.storeItemMap.generateGameSetting(GameType.LudoKing),
    loadLudo(),
  ]);
  if (!tableList || !gameSetting || !isHere() || $app.gameTableFunc.isTableFull()) return false;
  store.set('gid', GameType.LudoKing);
  // No ludo table is played all-in-or-fold.
  store.set('aof', 0);
  // A table has the number of the message "join" with which it asks for a match. `id` is given when the answer to an
  // earlier "join" has come and needs a table. Otherwise the time serves as a new number.
  return Boolean(await placeTable(new LudoKing(id ?? Date.now(), clubId, tableList, gameSetting)));
}
