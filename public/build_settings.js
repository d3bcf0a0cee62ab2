/*
 * Settings of this installation. The client reads them at each start: change them here, no build is needed.
 * As they stand they fit the local game service. For players, set at least `env` and `backupDomains`, and the
 * addresses of the pages around the client, each with "https://".
 */
BUILD_SETTINGS = {
  /* Debug output in the browser's console. */
  debug: false,
  /* "prod" for players. "loc": server lines may speak plain http, for a service on the own machine. */
  env: 'loc',
  /* The client's pictures and fragments lie beside this file, and with "prod" logins go to the endpoint for apps.
     false: a server line has them, below `gameRelativePath`, with a settings file that then replaces this one. */
  isAppLogin: true,
  gameRelativePath: '/wexhub',
  /* Language files of a server line: "language" + this + "/lang_en.json.js". */
  langRelativePath: '/velkar',

  /* Asked for the server lines at "/mem/getIniData.php"; the first answer counts. */
  backupDomains: [location.origin],
  /* Endpoints that log a partner's players in, by the `vendor` of the launch address. */
  loginUrl: {
    zqk: '/apis/ZQK/RealLogin.php',
    oqi: '/apis/OrvantaIndo/RealLogin.php',
    xrv: '/apis/XRV/Login.php',
    k47: '/apis/K47/Login.php',
    lumo: '/apis/Vantrix/Login.php',
  },

  /* Sent with each login: the service may ask for a newer client. */
  clientVersion: '1.2.4',
  forceUpdateVersion: 'fu0.0.7',
  /* Put behind the addresses of the client's files: a new value gets past every cache. Begins with "?". */
  cacheVersion: '?2024021201',
  /* Where an outdated client is sent, and who tells it the addresses of the new one. */
  downloadLink: 'update.html',
  downloadAPILink: '/downloadlink.php',
  /* Where other editions get their app: that of the stores on iOS, and the others, with the token that opens it. */
  // storeAppPage: '',
  // appDownloadPage: '',
  // appDownloadToken: '',
  /* The gem packs in the store of the device, by product id. */
  // availableProducts: [],

  /* The web store knows the service by its site key. `hasGameStore`: there is one, with styles and emoji to buy. */
  productName: 'quillet',
  productDisplayName: 'Orvanta',
  hasGameStore: true,
  /* Without a store, what everybody has: the emoji set, and the numbers of the table and card styles. */
  // emojiId: 1,
  // tableIdList: [1],
  // cardIdList: [1],
  /* The tutorial site, without "?" and query: the client adds both. */
  tutorials: '/frame.html',
  /* The site that has the guide to the web app, at "/mobile/tutorial/app/apps". Empty: the host of this file. */
  webSite: '',
  /* The service's web domain, "example.com": the terms and the privacy policy name it, and the support address has it.
     Without it they name the host of this file. */
  // domainURL: '',
  /* The application at Facebook; without it nobody can register or log in from there. */
  // fbAppId: '',
  /* Web store and events, and the mini-game. Both addresses end with "?", and the client adds the query. */
  zuvrelIframeUrl: '/frame.html?',
  miniGameURL: '/minigame/?',
  miniGameLibURL: '/lib/minigame_lib.js',
  /* The library runs only if it has this digest; its host must then let this origin in. */
  // miniGameLibDigest: 'sha384-…',
  /* Mini-games by number, when they are not 33 to 35; and whether a player may choose the club there. */
  // miniGameSupportedGames: [33, 34, 35],
  // miniGameCanSelectClub: true,

  /* The player of the live stream, and the host name by which it knows this page. */
  livePlayerUrl: '/frame.html?page=Live stream',
  liveUrl: location.hostname,
  /* The picture search of the ggniu chat and your key to it, 32 hexadecimal digits. Without both its button is hidden. */
  gifApiUrl: '/pictures',
  gifApiKey: '00000000000000000000000000000000',
  /* An edition for tambola alone calls out the numbers, from "dist/sfx/tambola/long7.mp3" and "short7.mp3". */
  // tblOnly: true,
  /* Reports the way to the server from a player's table. Empty: no reports. */
  traceUrl: '',
};
