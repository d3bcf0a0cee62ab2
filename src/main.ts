import './styles/index.css';
import './app/settings';
import './app/catalogue';
import './app/session';
import './app/logout';
import './app/pageReady';
import './app/player';
import './app/login';
import './app/preferences';
import './app/storeItems';
import './app/infoService';
import './app/news';
import './app/sound';
import './app/pageChannel';
import './account/home';
import { $app } from './app/app';
import { launch } from './app/launch';
import { startRouter } from './app/router';
import { atHome } from './app/screens';

const loadPages = () => import('./pages');
/** Who needs it asks again. */
const notYet = () => {};
if (!atHome()) loadPages().catch(notYet);

await launch();
await startRouter(loadPages);

// The rest comes while the player types, the tables last.
await loadPages().catch(notYet);
const whenIdle = window.requestIdleCallback ?? ((run: () => void) => setTimeout(run, 1000));
whenIdle(async () => {
  await import('./ingame').catch(notYet);
  // With the tables the lobby knows which games are still to come.
  if (!atHome()) void $app.clubInfo?.getMyClubInfoApi();
});
