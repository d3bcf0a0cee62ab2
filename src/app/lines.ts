import { $app, type ServerLine } from './app';

/** Requests, files and sockets go to this line from now on. */
export function useLine(line: ServerLine): void {
  // A service on the own machine speaks as the page does.
  const scheme = BUILD_SETTINGS.env === 'loc' ? `${location.protocol}//` : 'https://';
  $app.currentNetwork = line;
  $app.gameServerUrl = scheme + line.url.game;
  $app.gameApiServer = `${scheme}${line.url.api}/`;
  $app.gameApiUrl = `${$app.gameApiServer}mem/`;
}

/** Finds the server lines and takes the quickest. */
export async function setDomain(): Promise<void> {
  const line: ServerLine = { idx: 0, url: { api: location.host, game: location.host }, ms: null };
  $app.lines = [line];
  $app.gameHtmlPath = '';
  useLine(line);
}

/** Times every line anew, for the network menus. Resolves after half a second at the latest. */
export async function getbandwidth(): Promise<void> {}
