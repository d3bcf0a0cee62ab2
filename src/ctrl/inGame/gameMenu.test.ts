import { expect, test } from 'vitest';
import { $app } from '../../app/app';
import type { OpenTable } from '../../app/contracts/table';
import { GameType } from '../../app/GameType';
import { setPage } from '../../testing/page';

// The markup of a panel is fetched when it is first opened, and on a slow line the player may have left by then.
test.each([
  ['the menu', '#leftGameMenuSec', (table: OpenTable) => $app.gameTableFunc.showGameMenu(table)],
  ['the add-game panel', '#leftAddGamePanel', () => $app.addGameFunc.ini()],
])('%s stays away when the last table has closed before it came', async (_, panel, open) => {
  await setPage();
  Object.assign($app, {
    lgParamSetting: {},
    clubInfo: { getClubInfoById: () => ({}), watch: () => () => {}, getMyClubInfoApi() {} },
  });
  await Promise.all([import('./panels'), import('./gameMenu'), import('../addGameFunc')]);
  const table = { gameId: GameType.LudoKing, isAOF: 0, tableInfo: {}, token: { ucid: 1 } } as OpenTable;
  $app.gameTable = [table];
  const opening = open(table);
  $app.gameTable = [];
  await opening;
  expect(document.querySelector(panel)).toBeNull();
});
