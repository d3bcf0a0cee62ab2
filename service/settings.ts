/*
 * Derives a client's whole configuration from the origin of its page. The download, store,
 * tutorial and mini-game addresses are built on that origin, while the login paths hold no host.
 */
import type { BuildSettings } from '../src/wire/settings';

/** The build settings of a client that talks to this service. `origin` is the page's own. */
export function localSettings(origin: string): BuildSettings {
  // The trailing "&" lets further parameters be appended directly: "store" gives the origin plus
  // "/outside?page=store&". The name goes in unescaped, so it must be fit for a query.
  const outside = (page: string) => `${origin}/outside?page=${page}&`;
  return {
    debug: false,
    env: 'loc',
    isAppLogin: false,
    productName: 'quillet',
    productDisplayName: 'Orvanta',
    hasGameStore: true,
    clientVersion: '1.2.4',
    forceUpdateVersion: 'fu0.0.7',
    cacheVersion: '?2024021201',
    loginUrl: {
      zqk: '/apis/ZQK/RealLogin.php',
      oqi: '/apis/OrvantaIndo/RealLogin.php',
      xrv: '/apis/XRV/Login.php',
      k47: '/apis/K47/Login.php',
      lumo: '/apis/Vantrix/Login.php',
    },
    gameRelativePath: '',
    langRelativePath: '/velkar',
    backupDomains: [origin],
    traceUrl: '',
    downloadAPILink: `${origin}/downloadlink.php`,
    downloadLink: `${origin}/update.html?downloadlink=${encodeURIComponent(`${origin}/downloadlink.php`)}&site=Quillet`,
    zuvrelIframeUrl: outside('store'),
    tutorials: outside('tutorials'),
    liveUrl: new URL(origin).hostname,
    miniGameLibURL: `${origin}/minigame_lib.js`,
    miniGameURL: outside('minigame'),
  };
}
