/*
 * Shows the operator's notices in a strip, fills the banner carousel of the game list and starts
 * the live stream. The functions hang on `$app`, through which the router calls some of them when
 * a page opens. Notices go round in a loop: `fetchNotices` hands the texts to `MarqueeManager`,
 * `showMarquee` animates one, and the end of its run reports back to the manager. `run` tells
 * whether that loop has been stopped.
 */
import { MarqueeManager } from '../../ingame/MarqueeManager';
import { $app } from '../app';
import type { News } from '../contracts/shell';
import { ajaxJsonp } from '../requests';
import { isLoggedIn } from '../session/sessionIds';
import { getDefaultLanguage } from '../texts/texts';
import { isSafeLink, operatorMarkup } from './operatorMarkup';
import { atHome, screenOf } from './screens';

/** What the operator tells: notices that scroll by, banners above the games, and a live stream. */
const news: News = { showMarquee, hideMarquee, startMarqueeInterval, getBanners, iniAppLiveStream };
Object.assign($app, news);
if (BUILD_SETTINGS.debug) void import('../../ingame/tryMarquee');

/* ---------- The notice line ---------- */

const SHORTEST_RUN = 5000;
/** An empty notice is soon over. */
const EMPTY_RUN = 500;
/** Pixels a second: longer notices take longer, so that they can be read. */
const READABLE_SPEED = 150;

const strip = document.createElement('aside');
strip.id = 'marquee';
strip.hidden = true;
strip.append(document.createElement('span'));
document.body.append(strip);

export const getMarqueeDom = () => strip;
/** The part of it that moves. */
export const getMarqueeWrapper = () => strip.firstElementChild as HTMLElement;

/**
 * Undefined before the first notice and after `hideMarquee`. A run that has finished stays here,
 * so `startMarqueeInterval` does not take the pause between two notices for a stop.
 */
let run: Animation | undefined;

function showMarquee(text: string, markup = false): void {
  const line = getMarqueeWrapper();
  // A cancelled animation does not fire `onfinish`, so a notice that is replaced does not also
  // report its end to the manager.
  run?.cancel();
  if (markup) line.innerHTML = operatorMarkup(text);
  else line.textContent = text;
  // Judged by the text that came out, so markup without words, such as "<b> </b>", counts as empty
  // too.
  const isEmpty = !line.textContent?.trim();
  // Has to come before the widths are read: in a hidden strip they would be 0. With 400 px of
  // strip and 1100 px of text the distance is 1500 px, which takes 10 seconds; below 750 px the
  // shortest run applies.
  strip.hidden = isEmpty;
  const distance = strip.clientWidth + line.offsetWidth;
  run = line.animate(
    { transform: [`translateX(${strip.clientWidth}px)`, `translateX(${-line.offsetWidth}px)`] },
    isEmpty ? EMPTY_RUN : Math.max(SHORTEST_RUN, (distance / READABLE_SPEED) * 1000),
  );
  run.onfinish = () => MarqueeManager.instance.onMarqueeComplete();
}

function hideMarquee(): void {
  run?.cancel();
  // Forgetting the run lets `startMarqueeInterval` see that the loop has to be set going again.
  run = undefined;
  strip.hidden = true;
}

const POLL_MS = 60_000;
let polling: ReturnType<typeof setInterval> | undefined;

function startMarqueeInterval(): void {
  // The login page has stopped them.
  if (!run && screenOf().stage === 'lobby') MarqueeManager.instance.onMarqueeComplete();
  // Here nothing is fetched and no timer is set, but one that runs already goes on.
  if (location.hash.includes('tambola')) return;
  void fetchNotices();
  // The router calls this for each page with notices; without the clearing, timers would pile up.
  clearInterval(polling);
  polling = setInterval(() => {
    if (!atHome()) void fetchNotices();
  }, POLL_MS);
}

async function fetchNotices(): Promise<void> {
  if (!isLoggedIn()) return;
  const reply = await ajaxJsonp('getMarquee.php', {}, { quiet: true, silent: true });
  // An answer without items empties the loop, while a failed request leaves the notices as they
  // were.
  if (reply) MarqueeManager.instance.setLoopMarquee((reply.items ?? []).map(({ content }) => content));
}

/* ---------- Banners ---------- */

let bannersAsked = false;

/** Once: they stay in the game list. */
async function getBanners(): Promise<void> {
  if (bannersAsked) return;
  // Set before the request, so that a second call during the wait does not add the banners twice.
  bannersAsked = true;
  const reply = await ajaxJsonp('getBanners.php', { lang: getDefaultLanguage() }, { quiet: true });
  const carousel = document.querySelector<HTMLElement>('#gameListSection .carousel');
  if (!reply?.items?.length || !carousel) return;
  for (const [place, { tag, target, url }] of reply.items.entries()) {
    const dot = document.createElement('button');
    dot.type = 'button';
    dot.ariaLabel = String(place + 1);
    Object.assign(dot.dataset, { bsTarget: '#fq-carousel', bsSlideTo: String(place) });
    const slide = document.createElement('div');
    slide.className = 'item carousel-item';
    const link = document.createElement('a');
    // Any other target leaves the link without an `href`, so a click on the picture leads nowhere.
    if (target && (isSafeLink(target) || target.startsWith('#/'))) link.href = target;
    const picture = document.createElement('img');
    Object.assign(picture, { src: url, alt: tag });
    link.append(picture);
    slide.append(link);
    // Bootstrap's carousel needs one active slide to begin with, and shows none without it.
    for (const part of [dot, slide]) part.classList.toggle('active', place === 0);
    carousel.querySelector('.carousel-indicators')?.append(dot);
    carousel.querySelector('.carousel-inner')?.append(slide);
  }
  carousel.classList.toggle('several', reply.items.length > 1);
  const { default: Carousel } = await import('bootstrap/js/dist/carousel');
  new Carousel(carousel, { interval: 5000, ride: 'carousel' });
}

/* ---------- The live stream ---------- */

let hasStream = false;

/** A button that floats above the pages; the club decides whether it is there. */
function iniAppLiveStream(): void {
  // The router calls this whenever a page opens, so the flag keeps the button from being added
  // again.
  if (hasStream || !BUILD_SETTINGS.livePlayerUrl) return;
  hasStream = true;
  void import('./liveStream').then(({ addLiveStream }) => addLiveStream());
}
