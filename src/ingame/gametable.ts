import { $app } from '../app/app';
import { isNetworkFailure, tellFailure } from '../app/failure';
import { holdBackButton, replacePage } from '../app/pages/backButton';
import { lobbyRoute, screenName } from '../app/pages/screens';
import { whenIdle } from '../app/whenIdle';
import { ApplicationManager } from './ApplicationManager';
import { fetchTableClass } from './tableKinds';
import './connections';
import { loading } from './loading';
import { leaveTables, openStoredTables } from './tables';

/** Fetches what tables of every kind need: when the lobby is idle, or with the first table. */
const fetchCanvas = () => import('./index');

$app.routes.gametable = gametable;
$app.stage = {
  enterGame: ApplicationManager.enterGame,
  enterLobby() {
    leaveTables();
    ApplicationManager.enterLobby();
    whenIdle(async () => (await fetchCanvas()).fetchStage());
  },
  prepare(gameId) {
    fetchTableClass(gameId);
    whenIdle(async () => (await fetchCanvas()).prepareStage(gameId));
  },
};

/** Opens the table page: its canvas, and the tables that the player has chosen or had open. */
function gametable(): void {
  $app.navMenu.hideAllNavMenu();
  $app.navMenu.hideAllMainAreaTag();
  $app.loaded();
  // The credit above the tables is fetched again and again: chips of a table that was left come back after its hand.
  $app.clubInfo.startClubInfoInterval();
  if (!$app.gameTable.length) loading.show();
  openStoredTables(openCanvas());
}

/** Opens the canvas; false when there is none, or nobody waits for it any more. */
async function openCanvas(): Promise<boolean> {
  try {
    const { openStage } = await fetchCanvas();
    await openStage(loading.progress);
  } catch (error) {
    if (isNetworkFailure(error) && (await isReplaced())) location.reload();
    else giveUp(error);
    return false;
  }
  if (screenName() !== 'gametable') return false;
  holdBackButton();
  ApplicationManager.isInitGame = true;
  ApplicationManager.enterGame();
  return true;
}

/**
 * Whether the files that could not be fetched are gone because a newer client has taken the place of this one: the
 * server still answers then. Always false in the page's first minute, or the page might reload again and again.
 */
async function isReplaced(): Promise<boolean> {
  if (performance.now() < 60_000) return false;
  return fetch(location.pathname, { cache: 'no-store' }).then(
    (reply) => reply.ok,
    () => false,
  );
}

function giveUp(error: unknown): void {
  loading.hide();
  if (screenName() !== 'gametable') return;
  tellFailure(error);
  replacePage(lobbyRoute());
}
