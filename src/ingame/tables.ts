import { $app } from '../app/app';
import type { CloseTable, OpenTable, TableClass } from '../app/contracts/table';
import type { GameId } from '../wire/basics';

/** The one way in which a table ends: nothing of it remains, the others move up, and after the last one `route` opens. */
export const closeTable: CloseTable = (table, route) => {
  const slot = $app.gameTable.indexOf(table);
  if (slot < 0) return;
  table.destroy();
  $app.gameTable.splice(slot, 1);
  $app.gameTable.forEach((open, idx) => {
    open.idx = idx;
  });
  if (!$app.gameTable.length) location.hash = route;
};

/** The class for a game, as its module has registered it on `$app`. */
export function tableClass(gameId: GameId): TableClass | undefined {
  const { gameClass, Class, slotGameClass } = $app;
  const classes: { [Id in GameId]?: TableClass | undefined } = {
    1: gameClass.holdem,
    3: gameClass.holdem,
    6: gameClass.holdem,
    10: gameClass.holdem,
    2: gameClass.masuk,
    5: gameClass.masuk,
    7: gameClass.masuk,
    8: gameClass.masuk,
    9: gameClass.masuk,
    11: gameClass.masuk,
    12: Class.PotCeme,
    13: Class.RotatingBankerCeme,
    14: Class.FixedBankerCeme,
    15: Class.DominoQQ,
    16: Class.BankerPoker,
    20: Class.PokerCeme,
    4: gameClass.ggniu,
    31: slotGameClass.videoPoker,
  };
  return classes[gameId];
}

/** The slot of the open table with this id. */
export function getTableIdx(id: OpenTable['tableId']): number | undefined {
  const slot = $app.gameTable.findLastIndex((table) => String(table.tableInfo.id) === String(id));
  return slot < 0 ? undefined : slot;
}
