import { MarqueeManager } from '../../ingame/MarqueeManager';
import { $app } from '../app';
import type { News } from '../contracts/shell';
import { ajaxJsonp } from '../requests';
import { isLoggedIn } from '../session/sessionIds';
import { operatorMarkup } from './operatorMarkup';
import { isAtLogin, screenOf } from './screens';

/** The notices that scroll by above the lobby. */
Object.assign($app, { showMarquee, hideMarquee, startMarqueeInterval } satisfies Partial<News>);
if (BUILD_SETTINGS.debug) void import('../../ingame/tryMarquee');

const SHORTEST_RUN_MS = 5000;
const EMPTY_RUN_MS = 500;
/** The most pixels that a notice may move in a second, so that it can be read. */
const READABLE_SPEED = 150;

const strip = document.createElement('aside');
strip.id = 'marquee';
strip.hidden = true;
strip.append(document.createElement('span'));
document.body.append(strip);

export const getMarqueeDom = () => strip;
/** The part of the strip that moves. */
export const getMarqueeWrapper = () => strip.firstElementChild as HTMLElement;

let run: Animation | undefined;

function showMarquee(text: string, hasMarkup = false): void {
  const line = getMarqueeWrapper();
  run?.cancel();
  if (hasMarkup) line.innerHTML = operatorMarkup(text);
  else line.textContent = text;
  const isEmpty = !line.textContent.trim();
  strip.hidden = isEmpty;
  const distance = strip.clientWidth + line.offsetWidth;
  run = line.animate(
    { transform: [`translateX(${strip.clientWidth}px)`, `translateX(${-line.offsetWidth}px)`] },
    isEmpty ? EMPTY_RUN_MS : Math.max(SHORTEST_RUN_MS, (distance / READABLE_SPEED) * 1000),
  );
  run.onfinish = () => MarqueeManager.instance.onMarqueeComplete();
}

function hideMarquee(): void {
  run?.cancel();
  run = undefined;
  strip.hidden = true;
}

const POLL_MS = 60_000;
let polling: ReturnType<typeof setInterval> | undefined;

function startMarqueeInterval(): void {
  // The end of a notice starts the next one, but one that was cut off, as by the login page, never ends. The tables
  // have a strip of their own.
  if (!run && screenOf().stage === 'lobby') MarqueeManager.instance.onMarqueeComplete();
  // Opening a page of tambola fetches no notices, but a timer that runs already goes on.
  if (location.hash.includes('tambola')) return;
  void fetchNotices();
  clearInterval(polling);
  polling = setInterval(() => {
    if (!isAtLogin()) void fetchNotices();
  }, POLL_MS);
}

async function fetchNotices(): Promise<void> {
  if (!isLoggedIn()) return;
  const reply = await ajaxJsonp('getMarquee.php', {}, { hidesProgress: true, hidesFailure: true });
  if (reply) MarqueeManager.instance.setLoopMarquee((reply.items ?? []).map(({ content }) => content));
}
