import { $app } from '../app';
import type { News } from '../contracts/shell';
import { ajaxJsonp } from '../requests';
import { getDefaultLanguage } from '../texts/texts';
import { make, makeButton } from './elements';
import { isSafeLink } from './operatorMarkup';

/** What the operator shows besides the games: banners above them, and the way to a live stream. */
Object.assign($app, { getBanners, iniAppLiveStream } satisfies Partial<News>);

let bannersAsked = false;

/** Loads the banners, once: they stay in the game list. */
async function getBanners(): Promise<void> {
  if (bannersAsked) return;
  bannersAsked = true;
  const reply = await ajaxJsonp('getBanners.php', { lang: getDefaultLanguage() }, { hidesProgress: true });
  const carousel = document.querySelector<HTMLElement>('#gameListSection .carousel');
  if (!reply?.items?.length || !carousel) return;
  for (const [place, { tag, target, url }] of reply.items.entries()) {
    const dot = makeButton();
    dot.ariaLabel = String(place + 1);
    Object.assign(dot.dataset, { bsTarget: '#fq-carousel', bsSlideTo: String(place) });
    const slide = make('div', 'item carousel-item');
    const link = document.createElement('a');
    if (target && (isSafeLink(target) || target.startsWith('#/'))) link.href = target;
    const picture = document.createElement('img');
    Object.assign(picture, { src: url, alt: tag });
    link.append(picture);
    slide.append(link);
    for (const part of [dot, slide]) part.classList.toggle('active', place === 0);
    carousel.querySelector('.carousel-indicators')?.append(dot);
    carousel.querySelector('.carousel-inner')?.append(slide);
  }
  carousel.classList.toggle('several', reply.items.length > 1);
  const { default: Carousel } = await import('bootstrap/js/dist/carousel');
  new Carousel(carousel, { interval: 5000, ride: 'carousel' });
}

let isStreamAdded = false;

/** Adds the live stream with its button, once. The button floats above the pages while there is a stream. */
function iniAppLiveStream(): void {
  if (isStreamAdded || !BUILD_SETTINGS.livePlayerUrl) return;
  isStreamAdded = true;
  void import('./liveStream').then(({ addLiveStream }) => addLiveStream());
}
