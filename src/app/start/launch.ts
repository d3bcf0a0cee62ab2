import type { LaunchParams } from '../../wire/settings';
import { $app } from '../app';
import { iniDialogs } from '../dialogs/dialogs';
import { showProgress } from '../dialogs/progress';
import { isRealIpad, scriptLoader } from '../helpers';
import { useNativeShell } from '../nativeShell';
import { fetchAhead } from '../pages/fragments';
import { applyBuildSettings } from '../settings';
import { loadErrorTexts, loadLanguage } from '../texts/languageFile';
import { setServerLanguage } from '../texts/serverLanguage';
import { changeLanguage, getDefaultLanguage } from '../texts/texts';
import { areFilesBesidePage, setDomain } from './lines';
import { askPartner, miniGameSwitch } from './partner';
import { insist, startMessage } from './startMessage';

declare global {
  /** Shows the entry page's message that something is missing. */
  function tellMissing(): void;
}

/** The markup of the dialogs and of the login page, which the start needs first. */
const FIRST_FRAGMENTS = ['dist/html/app_modal.html', 'dist/html/lobby_home.html'];

/** Starts the client, up to the moment at which the first page can open. */
export async function launch(): Promise<void> {
  window.removeEventListener('error', tellMissing, true);
  startMessage().hidden = true;
  const params: LaunchParams = Object.fromEntries(new URLSearchParams(location.search));
  showDevice(params);
  useNativeShell();

  // Files beside the entry page are fetched while the lines are found.
  let marker: Promise<string> | undefined = checkUpdate();
  // A failure is told below, where the marker is awaited.
  marker.catch(() => {});
  if (areFilesBesidePage()) fetchAhead(...FIRST_FRAGMENTS);

  if (params.key) await insist(() => enterForPartner(params));
  // The number in this message says that no server has told the lines.
  await insist(async () => ((await setDomain()) ? '' : 'Please contact customer service [10202]'));
  await takeSettingsOfLine();

  const language = getDefaultLanguage();
  const texts = loadLanguage(language);
  fetchAhead(...FIRST_FRAGMENTS);
  await insist(() => {
    const answer = marker ?? checkUpdate();
    marker = undefined;
    return answer;
  });
  // With `true` the request needs no session: there may be none yet.
  void setServerLanguage(language, true);
  void loadErrorTexts();
  await Promise.all([texts, insist(loadDialogs)]);
  changeLanguage(language);
  showProgress(false);
  // Developers try things out in the browser's console.
  if (BUILD_SETTINGS.debug || BUILD_SETTINGS.env === 'loc') Object.assign(globalThis, { $app });
}

/** Logs in a player whom a partner sends. Resolves with the reason of a refusal; empty when it worked. */
async function enterForPartner(params: LaunchParams): Promise<string> {
  // The partner chooses the first page, so the address names none any more.
  history.replaceState(null, '', location.pathname + location.search);
  $app.mg = miniGameSwitch(params);
  return askPartner(params);
}

/** Takes the build settings anew from the line that was found, where the client's files come from there. */
async function takeSettingsOfLine(): Promise<void> {
  if (!$app.gameHtmlPath) return;
  await scriptLoader.load([`${$app.gameHtmlPath}build_settings.js?${Math.random()}`]);
  applyBuildSettings();
}

/**
 * Looks for the marker beside the entry page, which is gone once this client is too old. Resolves with an empty text,
 * by which `insist` knows that all is well; a client that is too old leads to the download instead.
 */
async function checkUpdate(): Promise<string> {
  const marker = await fetch(`update.js${BUILD_SETTINGS.cacheVersion}`, { cache: 'no-cache' });
  // Some hosts send their start page in place of a file that is gone.
  if (marker.ok && !marker.headers.get('Content-Type')?.includes('html')) return '';
  if (marker.status >= 500) throw new Error('The host is in trouble, not the client');
  const page = new URL(BUILD_SETTINGS.downloadLink, location.href);
  page.searchParams.set('lang', getDefaultLanguage());
  location.href = page.href;
  // The start goes no further, since the page is left.
  return new Promise(() => {});
}

async function loadDialogs(): Promise<string> {
  await iniDialogs();
  return '';
}

/** Finds out on what device the client runs, and marks the page with classes that name it. */
function showDevice({ type }: LaunchParams): void {
  const { userAgent } = navigator;
  const isInstalled = matchMedia('(display-mode: standalone)').matches;
  $app.appMode = isInstalled ? 'pwa' : (globalThis.nativeShell?.mode ?? 'browser');
  document.documentElement.classList.add(`${$app.appMode}App`);
  if (type === 'pwa') document.documentElement.classList.add('pwaApp');

  // The browser of any computer counts as "browserIpad".
  const isTablet = isRealIpad();
  if (isTablet) $app.deviceType = 'realIpad';
  else $app.deviceType = /iPhone|iPod|Android/i.test(userAgent) ? 'mobile' : 'browserIpad';
  if (isTablet) document.body.classList.add('real-ipad');
  else if ($app.deviceType === 'browserIpad') document.body.classList.add('browser-ipad');
}
