import { $app } from '../../app/app';
import { store } from '../../app/store';
import { placeTable } from '../../ingame/slots';
import type { LudoEntry } from '../../wire/records';
import { LudoKing } from './LudoKing';
import { loadLudo } from './view/LudoView';

/** Opens a table in its lobby. False: it came to nothing, and takes no slot; of a failed request the player has read. */
export async function openLudoTable({ clubId, id }: LudoEntry, isHere: () => boolean): Promise<boolean> {
  const [tableList, gameSetting] = await Promise.all([
    $app.gameList.getTableByGid(51, clubId),
    $app.storeItemMap.generateGameSetting(51),
    loadLudo(),
  ]);
  if (!tableList || !gameSetting || !isHere() || $app.gameTableFunc.isTableFull()) return false;
  store.set('gid', 51);
  store.set('aof', 0);
  return Boolean(await placeTable(new LudoKing(id ?? Date.now(), clubId, tableList, gameSetting)));
}
