import { find, make } from '../../app/pages/elements';
import type { Scope } from '../../app/scope';
import { format_date } from '../../app/texts/dates';
import { translate } from '../../app/texts/texts';
import type { Amount } from '../../wire/basics';
import type { BetType } from '../../wire/ggniu';
import { isSafePicture, makeChips, showPhoto } from './parts';

export interface Sender {
  name: string;
  head: string | undefined;
  isOwn: boolean;
}

/** What a player has sent: a text, or the address of a picture. */
export interface ChatRecord {
  text?: string;
  url?: string;
  timestamp?: number | string;
}

/** The most lines of a chat. A table may be open all night: older lines go. */
const MOST_LINES = 200;

/** The time from the welcome until the lines follow that had come before it. */
const AFTER_WELCOME_MS = 100;

/** The chat: lines of the table and of its players. What players write is shown as plain text, never as markup. */
export class Chat {
  private readonly area: HTMLElement;
  private readonly list: HTMLElement;
  /** The lines that wait for the welcome; undefined once they have followed it. */
  private held: HTMLElement[] | undefined = [];

  constructor(
    panel: HTMLElement,
    private readonly scope: Scope,
  ) {
    this.area = find(panel, '.fq-ggniu-container');
    this.list = find(panel, '.chatslist');
    // When the device is turned or its keyboard comes, the newest line stays in view.
    const watcher = new ResizeObserver(() => this.scrollToEnd('instant'));
    watcher.observe(this.area);
    scope.add(() => watcher.disconnect());
  }

  /** Writes the welcome, and then the lines that have waited for it. */
  welcome(lines: string[]): void {
    this.add(...lines.map((line) => make('li', 'middle welcome', line)));
    this.scope.after(AFTER_WELCOME_MS, () => {
      this.add(...(this.held ?? []));
      this.held = undefined;
    });
  }

  /** Adds a message of the table. */
  narrate(text: string): void {
    this.addAfterWelcome(make('li', 'middle', text));
  }

  showBet(sender: Sender, amount: Amount, type: BetType | undefined, isCancelled: boolean): void {
    const label = make('small', '', translate(isCancelled ? 'Cancelled Bet' : 'Bet'));
    const bubble = make('div', 'talk-bubble player-bubble-bet', label, makeChips(amount, type));
    bubble.classList.toggle('showhand', type === 'showhand');
    bubble.classList.toggle('cancelled', isCancelled);
    this.addAfterWelcome(lineOf(sender, bubble));
  }

  /** Adds what a player has sent. */
  setChat(sender: Sender, { text, url, timestamp }: ChatRecord): void {
    const bubble = make('div', 'talk-bubble');
    if (text) bubble.append(make('p', 'talktext', String(text)));
    else if (isSafePicture(url)) {
      bubble.classList.add('picture');
      bubble.append(Object.assign(new Image(), { alt: '', referrerPolicy: 'no-referrer', src: url }));
    } else return;
    // The server tells the time in ms, or as a written date.
    const time = new Date(Number(timestamp) || (timestamp ?? Number.NaN));
    // The style sheet writes `data-before` below the message.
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
  if (isOwn) return make('li', 'right', bubble, showPhoto(head));
  return make('li', 'left', showPhoto(head), make('div', '', make('h6', '', name), bubble));
}
