import { $app } from '../app/app';
import type { ClubInfo } from '../app/contracts/lobby';
import { isSet } from '../app/flags';
import { sameId } from '../app/ids';
import { poll } from '../app/poll';
import { ajaxJsonp } from '../app/requests';
import { createScope, type Scope } from '../app/scope';
import { store } from '../app/store';
import type { MyClubsInfo } from '../wire/http/lobby';

/**
 * The player's clubs and balances: one record for header, lobby and tables, and one timer that keeps it fresh.
 * `ClubInfo` tells what each function does.
 */
const clubInfo: ClubInfo = {
  getMyClubInfoApi: () => requestInfo(),
  getClubInfo,
  getClubInfoById: (cid) => getClubInfo()?.clubs.find(({ id }) => sameId(id, cid)),
  watch,
  startClubInfoInterval,
  clearClubInfoInterval,
};
$app.clubInfo = clubInfo;

const POLL_MS = 5000;

let lastInfo: MyClubsInfo | undefined;
const watchers = new Set<(info: MyClubsInfo) => void>();

function getClubInfo(): MyClubsInfo | undefined {
  lastInfo ??= store.get('myClubsInfo') ?? undefined;
  return lastInfo;
}

function watch(run: (info: MyClubsInfo) => void) {
  watchers.add(run);
  const info = getClubInfo();
  if (info) run(info);
  return () => void watchers.delete(run);
}

let lastRequest = 0;
/** The number of the latest request that was answered. */
let lastAnswered = 0;

async function requestInfo(silent = false): Promise<MyClubsInfo | undefined> {
  const request = ++lastRequest;
  const info = await ajaxJsonp('getMyClubs.php', {}, { hidesProgress: true, hidesFailure: silent });
  if (!info?.clubs) return undefined;
  // An answer that comes after that of a later request is out of date.
  if (request < lastAnswered) return lastInfo;
  lastAnswered = request;
  storeInfo(info);
  return lastInfo;
}

/**
 * Keeps an answer, without the record of the player. The clubs with the fewest players online (`nnn`) stand first, and
 * the mini-game gets them in this order.
 */
function storeInfo({ user: _, ...info }: MyClubsInfo & { user?: unknown }): void {
  lastInfo = { ...info, clubs: [...info.clubs].sort((a, b) => (a.nnn ?? 0) - (b.nnn ?? 0)) };
  store.set('myClubsInfo', lastInfo);
  $app.toggleMiniGame(lastInfo);
  showStreamButton(lastInfo);
  tellWatchers();
}

function tellWatchers(): void {
  for (const run of [...watchers]) if (lastInfo) run(lastInfo);
}

/** Shows the floating button of the live stream while there is one that the player isn't watching. */
function showStreamButton({ liveStream }: MyClubsInfo): void {
  const button = document.querySelector<HTMLElement>('#liveStreamDragPanel');
  const isWatching = document.querySelector<HTMLElement>('#liveStreamMainContent')?.hidden === false;
  if (button) button.hidden = !isSet(liveStream) || isWatching;
}

/** The scope of the timer that asks for fresh balances; undefined while it rests. */
let polling: Scope | undefined;

function startClubInfoInterval(): void {
  polling?.close();
  polling = createScope();
  // The player may have come into another club.
  if (getClubInfo()) tellWatchers();
  poll(polling, POLL_MS, async (silent) => {
    // Tambola asks for the balances itself.
    if (location.hash.includes('tambola')) return true;
    return Boolean(await requestInfo(silent));
  });
}

function clearClubInfoInterval(): void {
  polling?.close();
  polling = undefined;
  // Another player may log in, who must not see the clubs and balances of this one. His login removes the stored ones.
  // The new number makes answers that are still on the way count as out of date.
  lastInfo = undefined;
  lastAnswered = ++lastRequest;
}
