import { $app } from '../app/app';

/** What a notice is: a standing notice, a small or a big jackpot, or an announcement, mostly of the operator. */
export type MarqueeStyle = 'loop' | 'small' | 'big' | 'top';

/** A line in which one notice at a time scrolls by; it reports each end with `onMarqueeComplete`. */
export interface MarqueeStrip {
  showMarquee(text: string, style: MarqueeStyle): void;
  /** Tells the strip that it is shown from now on. */
  enterGame(): void;
  /** Empties the strip, which is not shown any more. */
  close(): void;
}

/** The level of standing notices. */
const LOOP = 0;
/** The level of jackpots. */
const MIDDLE = 1;
/** The level of announcements. */
const TOP = 2;

/**
 * Decides which notice runs next, in the lobby and above the tables. A higher level cuts in at once, any other waits
 * its turn, and when nothing waits the standing notices go round.
 */
export class MarqueeManager {
  static readonly instance = new MarqueeManager();

  /** The strip on the canvas; undefined until the canvas is ready for its first table. */
  gameStrip: MarqueeStrip | undefined;

  private readonly topMarqueeQueue: { text: string; endTime: number }[] = [];
  private middleMarqueeQueue: { text: string; isBig: boolean }[] = [];
  private loopMarqueeQueue: string[] = [];
  /** The index of the standing notice that was shown last. */
  private loopMarqueeIdx = -1;
  /** True while notices run above the tables; undefined until `switchInGame` or `switchLobby` is called. */
  private isIngame: boolean | undefined;
  private currentMarqueeLevel = LOOP;

  /** Takes the standing notices. Their round goes on where it was. */
  setLoopMarquee(texts: string[]): void {
    this.loopMarqueeQueue = texts;
  }

  /** Posts an announcement that is worth showing until `endTime`: server time, in ms. */
  addTopMarquee(text: string, endTime: number): void {
    if ($app.getCurrentTime() > endTime) return;
    if (!this.topMarqueeQueue.length && this.currentMarqueeLevel < TOP) this.show(TOP, text, 'top');
    else this.topMarqueeQueue.push({ text, endTime });
  }

  /** Posts a jackpot. Big ones are told to everybody, small ones at the player's own tables. */
  addMiddleMarquee(text: string, isBig: boolean): void {
    if (!this.middleMarqueeQueue.length && this.currentMarqueeLevel === LOOP) this.showMiddle({ text, isBig });
    else this.middleMarqueeQueue.push({ text, isBig });
  }

  /** Starts the next notice, also in place of one that is still running. */
  onMarqueeComplete(): void {
    let top = this.topMarqueeQueue.shift();
    while (top && $app.getCurrentTime() > top.endTime) top = this.topMarqueeQueue.shift();
    if (top) {
      this.show(TOP, top.text, 'top');
      return;
    }
    const middle = this.middleMarqueeQueue.shift();
    if (middle) {
      this.showMiddle(middle);
      return;
    }
    this.loopMarqueeIdx++;
    if (this.loopMarqueeIdx >= this.loopMarqueeQueue.length) this.loopMarqueeIdx = 0;
    this.show(LOOP, this.loopMarqueeQueue[this.loopMarqueeIdx] ?? '', 'loop');
  }

  switchInGame(): void {
    this.isIngame = true;
    this.onMarqueeComplete();
    this.gameStrip?.enterGame();
    $app.hideMarquee();
  }

  switchLobby(): void {
    if (this.isIngame === false) return;
    this.isIngame = false;
    this.gameStrip?.close();
    this.onMarqueeComplete();
    // Small wins at the player's own tables are of no interest away from them. Only the notice that has just begun may
    // still be one.
    this.middleMarqueeQueue = this.middleMarqueeQueue.filter(({ isBig }) => isBig);
  }

  private showMiddle({ text, isBig }: { text: string; isBig: boolean }): void {
    this.show(MIDDLE, text, isBig ? 'big' : 'small');
  }

  private show(level: number, text: string, style: MarqueeStyle): void {
    this.currentMarqueeLevel = level;
    if (this.isIngame) this.gameStrip?.showMarquee(text, style);
    // A jackpot names a player, whose name is plain text. All other notices may have markup.
    else $app.showMarquee(text, style === 'loop' || style === 'top');
  }
}
