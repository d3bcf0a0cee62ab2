import { $app } from '../app/app';
import { showNotice } from '../app/notices';
import { screenName } from '../app/screens';
import { store } from '../app/store';
import { ApplicationManager } from './ApplicationManager';
import './connections';
import { loading } from './loading';
import { openStoredTables } from './tables';

/** The table page. All that draws tables is fetched when the first one is wanted. */
$app.stage = ApplicationManager;
$app.routes.gametable = gametable;

/** Steps back that stay at the table: a careless swipe costs no hand. */
const BACK_STEPS = 21;

async function gametable(): Promise<void> {
  $app.navMenu?.hideAllNavMenu();
  $app.navMenu?.hideAllMainAreaTag();
  $app.loaded();
  if (!$app.gameTable.length) loading.show();
  try {
    const { openStage } = await import('./index');
    await openStage(loading.progress);
  } catch (error) {
    console.error(error);
    loading.hide();
    if (screenName() !== 'gametable') return;
    showNotice({ msg: 'Network unstable', class: 'warn' });
    location.hash = `#/gamelist/${store.get('cid') ?? ''}`;
    return;
  }
  if (screenName() !== 'gametable') return;
  if (!ApplicationManager.isInitGame) {
    for (let step = 0; step < BACK_STEPS; step++) history.pushState(null, '', location.href);
    ApplicationManager.isInitGame = true;
  }
  ApplicationManager.enterGame();
  openStoredTables();
}
