import './styles/index.css';
import './app/settings';
import './app/texts/catalogue';
import './app/session/session';
import './app/session/logout';
import './app/pages/pageReady';
import './app/session/player';
import './app/session/login';
import './app/session/preferences';
import './app/session/storeItems';
import './app/session/infoService';
import './app/pages/marquee';
import './app/pages/banners';
import './app/sound';
import './app/pages/pageChannel';
import './account/home';
import { startRouter } from './app/pages/router';
import { isAtLogin } from './app/pages/screens';
import { launch } from './app/start/launch';
import { whenIdle } from './app/whenIdle';

const loadPages = () => import('./pages');
/** Ignores that the pages could not be loaded: the router loads them again when one is opened. */
const ignoreFailure = () => {};

// The start is not awaited here: the built pages import from the file that this one is built into, and would wait for
// it while it waits for them.
void start();

async function start(): Promise<void> {
  if (!isAtLogin()) loadPages().catch(ignoreFailure);
  await launch();
  await startRouter(loadPages);

  // At the login page, the pages are fetched while the player types. The tables come last.
  await loadPages().catch(ignoreFailure);
  whenIdle(() => import('./ingame'));
}
