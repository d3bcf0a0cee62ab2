import { find, make } from '../../app/pages/elements';
import type { Scope } from '../../app/scope';
import { format_date } from '../../app/texts/dates';
import { translate } from '../../app/texts/texts';
import type { Amount } from '../../wire/basics';
import type { BetType } from '../../wire/ggniu';
import { chips, isSafePicture, photo } from './parts';

/** The player whose line it is. */
export interface Sender {
  name: string;
  head: string | undefined;
  isOwn: boolean;
}

export interface ChatRecord {
  text?: string;
  url?: string;
  timestamp?: number | string;
}

/** The most lines of a chat. A table may be open all night: older lines go. */
const MOST_LINES = 200;

/** The time after which what happened before the welcome follows it. */
const AFTER_WELCOME_MS = 100;

/** The lines of the table and of its players. Whatever they say is text. */
export class Chat {
  private readonly area: HTMLElement;
  private readonly list: HTMLElement;
  /** The lines that are to follow the welcome; absent once they have. */
  private held: HTMLElement[] | undefined = [];

  constructor(
    panel: HTMLElement,
    private readonly scope: Scope,
  ) {
    this.area = find(panel, '.fq-ggniu-container');
    this.list = find(panel, '.chatslist');
    // The device is turned, or its keyboard comes: the newest line stays in view.
    const watcher = new ResizeObserver(() => this.scrollToEnd('instant'));
    watcher.observe(this.area);
    scope.add(() => watcher.disconnect());
  }

  welcome(lines: string[]): void {
    this.add(...lines.map((line) => make('li', 'middle welcome', line)));
    this.scope.after(AFTER_WELCOME_MS, () => {
      this.add(...(this.held ?? []));
      this.held = undefined;
    });
  }

  narrate(text: string): void {
    this.addAfterWelcome(make('li', 'middle', text));
  }

  showBet(sender: Sender, amount: Amount, type: BetType | undefined, isCancelled: boolean): void {
    const label = make('small', '', translate(isCancelled ? 'Cancelled Bet' : 'Bet'));
    const bubble = make('div', 'talk-bubble player-bubble-bet', label, chips(amount, type));
    bubble.classList.toggle('showhand', type === 'showhand');
    bubble.classList.toggle('cancelled', isCancelled);
    this.addAfterWelcome(lineOf(sender, bubble));
  }

  setChat(sender: Sender, { text, url, timestamp }: ChatRecord): void {
    const bubble = make('div', 'talk-bubble');
    if (text) bubble.append(make('p', 'talktext', String(text)));
    else if (isSafePicture(url)) {
      bubble.classList.add('picture');
      bubble.append(Object.assign(new Image(), { alt: '', referrerPolicy: 'no-referrer', src: url }));
    } else return;
    const time = new Date(Number(timestamp) || (timestamp ?? Number.NaN));
    if (time.getTime()) bubble.dataset.before = format_date(time, 'hh:mm A');
    this.add(lineOf(sender, bubble));
  }

  scrollToEnd(behavior: ScrollBehavior = 'smooth'): void {
    this.area.scrollTo({ top: this.area.scrollHeight, behavior });
  }

  /** Adds a line about the game, which never comes before the welcome. */
  private addAfterWelcome(line: HTMLElement): void {
    if (this.held) this.held.push(line);
    else this.add(line);
  }

  private add(...lines: HTMLElement[]): void {
    this.list.append(...lines);
    while (this.list.childElementCount > MOST_LINES) this.list.firstElementChild?.remove();
    this.scrollToEnd();
  }
}

/** A line of the chat: the player's own on the right, the others' on the left. */
function lineOf({ name, head, isOwn }: Sender, bubble: HTMLElement): HTMLElement {
  if (isOwn) return make('li', 'right', bubble, photo(head));
  return make('li', 'left', photo(head), make('div', '', make('h6', '', name), bubble));
}
