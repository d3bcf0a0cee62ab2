import { $app } from '../../app/app';
import { find, make } from '../../app/pages/elements';
import type { Scope, Stop } from '../../app/scope';
import { isSafePicture } from './parts';

/** The pictures that the box offers before anything is searched, by their ids at the search service. */
const DEFAULT_IDS =
  'FlHsBSjHXgBMY,3ohjUTkAva7HXEkdt6,XpOnIoIDxsfTy,q3kPFmBl9E34c,5GoVLqeAOo6PK,6Q3M4BIK0lX44,L95W4wv8nnb9K,' +
  '6jn8dLlQ6yZag,mQNcvtxus4cBW,xT77XWum9yH7zNkFW0,xT1XGVp95GDPgFYmUE,lXiRlbiuPYe3z2LVS';

const PAGE_SIZE = 12;

/** The time after the last letter at which a word is searched. */
const TYPING_MS = 500;

/** How far a finger has to go sideways to turn the page. */
const SWIPE_PX = 40;

/** Whether the build settings have the address of a service that finds pictures, and the key for it. */
export const hasPictureSearch = () => Boolean(BUILD_SETTINGS.gifApiUrl && BUILD_SETTINGS.gifApiKey);

/**
 * Asks the search service for the addresses of pictures; none when the search has failed. It is asked in Chinese,
 * whatever language the player reads.
 */
async function ask(path: string, query: Record<string, string>): Promise<string[]> {
  const { gifApiUrl = '', gifApiKey = '' } = BUILD_SETTINGS;
  const fields = new URLSearchParams({ ...query, api_key: gifApiKey, lang: 'zh-TW' });
  try {
    const reply = await fetch(`${gifApiUrl.replace(/\/$/, '')}${path}?${fields}`, { credentials: 'omit' });
    const { data } = (await reply.json()) as { data: { images?: { fixed_width_small?: { url?: string } } }[] };
    return data.map(({ images }) => images?.fixed_width_small?.url).filter(isSafePicture);
  } catch {
    return [];
  }
}

/** The sheet with pictures to send to the chat, which can be searched by a word. */
export class PictureBox {
  private readonly input: HTMLInputElement;
  private readonly grid: HTMLElement;
  private readonly prev: HTMLElement;
  private readonly next: HTMLElement;
  private keyword = '';
  /** The number of pictures before the page that shows. */
  private gifOffset = 0;
  /** The number of the last request to the search service: only its answer counts. */
  private lastRequest = 0;
  private stopTyping: Stop = () => {};
  /** True when the last touch was a swipe, which chooses no picture. */
  private isSwiped = false;

  constructor(
    slide: HTMLElement,
    private readonly scope: Scope,
    private readonly choose: (url: string) => void,
  ) {
    this.input = find(slide, 'input');
    this.grid = find(slide, '.gif-container');
    this.prev = find(slide, '.paginationPrev');
    this.next = find(slide, '.paginationNext');
    this.input.oninput = () => this.searchGif(TYPING_MS);
    this.prev.onclick = () => this.turnPage(-1);
    this.next.onclick = () => this.turnPage(1);
    let startX = 0;
    this.grid.onpointerdown = ({ clientX }) => {
      startX = clientX;
    };
    this.grid.onpointerup = ({ clientX }) => {
      this.isSwiped = Math.abs(clientX - startX) >= SWIPE_PX;
      if (this.isSwiped) this.turnPage(Math.sign(startX - clientX));
    };
  }

  /** Fills the box when it opens, unless it has pictures already. */
  show(): void {
    if (!this.grid.childElementCount) this.reset();
  }

  private reset(): void {
    this.stopTyping();
    this.keyword = this.input.value = '';
    this.gifOffset = 0;
    this.prev.hidden = this.next.hidden = true;
    // The limit only has to be high enough for all these ids.
    void this.fill(ask('/v1/gifs', { ids: DEFAULT_IDS, limit: '20' }), 0);
  }

  private turnPage(by: number): void {
    $app.playSound('toggleSwitch');
    this.input.blur();
    this.searchGif(0, Math.max(0, this.gifOffset + by * PAGE_SIZE));
  }

  /** Searches the word in the box after so many milliseconds; a new word begins on the first page. */
  private searchGif(delayMs: number, wanted = this.gifOffset): void {
    const q = this.input.value.trim();
    this.stopTyping();
    if (!q) return;
    this.stopTyping = this.scope.after(delayMs, () => {
      const offset = q === this.keyword ? wanted : 0;
      this.keyword = q;
      this.next.hidden = false;
      void this.fill(ask('/v1/gifs/search', { q, limit: String(PAGE_SIZE), offset: String(offset) }), offset);
    });
  }

  /** Shows the pictures of an answer. Without any the box stays as it is, on the page that it shows. */
  private async fill(answer: Promise<string[]>, offset: number): Promise<void> {
    const request = ++this.lastRequest;
    const urls = await answer;
    if (request !== this.lastRequest || !urls.length) return;
    this.gifOffset = offset;
    this.prev.hidden = offset === 0;
    this.grid.replaceChildren(...urls.slice(0, PAGE_SIZE).map((url, index) => this.cell(url, offset + index + 1)));
  }

  private cell(src: string, number: number): HTMLElement {
    const picture = Object.assign(new Image(), {
      alt: `GIF ${number}`,
      draggable: false,
      referrerPolicy: 'no-referrer',
      src,
    });
    const cell = make('button', '', picture);
    cell.onclick = () => {
      if (this.isSwiped) return;
      this.input.blur();
      this.choose(src);
      this.reset();
    };
    return cell;
  }
}
