import type { IniData, LineHosts } from '../../wire/settings';
import { $app, type ServerLine } from '../app';
import { wait } from '../wait';

/** The longest wait for a first answer, whichever host it comes from. */
const PATIENCE_MS = 10_000;
/**
 * A small picture that tells how quickly a line answers. Lines have it below "/app/", and also among the client's own
 * files where these come from the line.
 */
const SPEED_TEST = 'dist/images/speedTestImg.png';

/** Sends requests and sockets to this line from now on. */
export function useLine(line: ServerLine): void {
  $app.currentNetwork = line;
  $app.gameServerUrl = scheme() + line.url.game;
  $app.gameApiServer = `${scheme()}${line.url.api}/`;
  $app.gameApiUrl = `${$app.gameApiServer}mem/`;
}

/** Finds the server lines and takes the one that answers first; false when nobody knows any. */
export async function setDomain(): Promise<boolean> {
  try {
    const urls = await inTime(Promise.any(BUILD_SETTINGS.backupDomains.map(askForLines)));
    $app.lines = urls.map((url, idx) => ({ idx, url, ms: null }));
    // When no line brings its picture, the first one is taken.
    await changeToQuickest().catch(() => changeLine($app.lines[0] as ServerLine));
    return true;
  } catch {
    return false;
  }
}

let isLooking = false;

/**
 * Changes to the line that answers first, after a request that did not get through. Does nothing while a table is open:
 * then a socket that cannot connect changes the line.
 */
export async function findOtherLine(): Promise<void> {
  if (isLooking || $app.lines.length < 2 || $app.gameTable?.length) return;
  isLooking = true;
  await changeToQuickest().catch(() => {});
  isLooking = false;
}

async function changeToQuickest(): Promise<void> {
  changeLine(await inTime(Promise.any($app.lines.map(timeLine))));
}

/** Uses this line from now on, also for the client's own files unless they lie beside the page. */
function changeLine(line: ServerLine): void {
  $app.gameHtmlPath = pagePath(line);
  useLine(line);
}

/** Times every line anew. Resolves after half a second at the latest. */
export async function getbandwidth(): Promise<void> {
  const timed = $app.lines.map(async (line) => {
    const start = performance.now();
    const reply = await fetch(`${scheme()}${line.url.api}/app/${SPEED_TEST}?${Date.now()}`);
    if (reply.ok) line.ms = Math.round(performance.now() - start);
  });
  await Promise.race([Promise.all(timed).catch(() => wait(500)), wait(500)]);
}

async function askForLines(domain: string): Promise<LineHosts[]> {
  const reply = await fetch(`${domain}/mem/getIniData.php?${Date.now()}`);
  const { urls } = (await reply.json()) as IniData;
  if (!reply.ok || !urls?.length) throw new Error(`${domain} knows no server lines`);
  return urls;
}

/** Loads a picture from this line twice: the first time opens the connection, the second is timed. */
async function timeLine(line: ServerLine): Promise<ServerLine> {
  await loadPicture(line);
  const start = performance.now();
  await loadPicture(line);
  line.ms = Math.round(performance.now() - start);
  return line;
}

/** A proxy whose service is down answers as well, but not with a picture. */
function loadPicture(line: ServerLine): Promise<void> {
  const picture = new Image();
  picture.src = `${pagePath(line) || `${scheme()}${line.url.api}/app/`}${SPEED_TEST}?${Math.random()}`;
  return picture.decode();
}

/** The path of the client's own files: beside the page, or on the line. */
function pagePath(line: ServerLine): string {
  return areFilesBesidePage() ? '' : `${scheme()}${line.url.api}${BUILD_SETTINGS.gameRelativePath}/`;
}

/** Whether the client's own files lie beside the entry page, as in the native shell (`isAppLogin`) and locally. */
export const areFilesBesidePage = () => BUILD_SETTINGS.isAppLogin || BUILD_SETTINGS.env === 'loc';

/** The scheme of the addresses of a line. A service on the own machine uses that of the page. */
const scheme = () => (BUILD_SETTINGS.env === 'loc' ? `${location.protocol}//` : 'https://');

/** Waits for a promise, and fails when it keeps the player waiting for too long. */
function inTime<T>(promise: Promise<T>): Promise<T> {
  const late = wait(PATIENCE_MS).then(() => Promise.reject(new Error('No answer')));
  return Promise.race([promise, late]);
}
