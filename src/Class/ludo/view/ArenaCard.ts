import { Container, type Sprite } from 'pixi.js';
import { translate, upper } from '../../../app/texts/texts';
import { shrink } from '../../../ingame/canvas/writing';
import { TimeTween } from '../../../ingame/TimeTween';
import type { Id } from '../../../wire/basics';
import { ARENAS, type ArenaOffer } from '../arenas';
import { TEXTS } from '../texts';
import { box, digits, edged, getSprite, inRow, picture, words } from './parts';

/** The top left corner of the first card, the size of each card, and the distance from one to the next. */
const CARD = { x: 55, y: 611, width: 970, height: 177, pitch: 200 };
/** How much taller a chosen card is, for the line that tells what its buy-in is for. */
const GROWTH = 60;
/** The gaps between the parts of a line. */
const GAP = { small: 8, mid: 15, big: 40 };

/** An arena in the lobby: its name, how many players wait there, what it costs and what it pays. */
export class ArenaCard extends Container {
  /** The table that the player would join in this arena; undefined when there is none. */
  tid: Id | undefined;
  private readonly frame = box('lobby-arena-frame-unselected', CARD.width, CARD.height, 33);
  private readonly buyinBar = new Container({ x: 28, y: 130 });
  /** The line that tells what the buy-in is for. Only the chosen arena shows it. */
  private readonly expandBar = new Container({ y: 201 });
  private readonly tick = picture('arena-tick', 16, 16);
  private readonly countBox = box('arena-player-count', 80, 46, 20, 0, 16);
  private readonly countIcon = picture('player-icon', 0, 39);
  private readonly playerCount = digits('0', { x: 934, y: 39, size: 30, align: 1 });

  constructor(
    private readonly index: number,
    choose: () => void,
  ) {
    const { name } = ARENAS[index]!;
    super({ label: name, x: CARD.x, eventMode: 'static', cursor: 'pointer' });
    const title = words(upper(name), { x: 56, y: 56, size: 58, align: 0, room: 460, style: edged(8) });
    this.countIcon.scale.set(0.7);
    this.addChild(this.frame, picture(`lobby-arena-${index + 1}`, CARD.width / 2, CARD.height / 2), title);
    this.addChild(this.buyinBar, this.expandBar, this.countBox, this.countIcon, this.playerCount, this.tick);
    this.on('pointerdown', choose);
  }

  setOffer({ tid, total, gold, silver, pot, wallet, kill }: ArenaOffer): void {
    this.tid = tid;
    const amount = (text: string, colour = 0xffd95a) => words(text, { size: 32, colour, align: 0 });
    const label = (key: string) => words(upper(key), { size: 26, colour: 0xc9d6e2, align: 0 });
    // A cup and its prize; nothing where there is none.
    const prize = (gap: number, cup: string, text: string): Row =>
      text
        ? [
            [gap, icon(cup)],
            [GAP.small, amount(text)],
          ]
        : [];
    const width = fillRow(this.buyinBar, [
      [GAP.mid, label(TEXTS.totalBuyIn)],
      [GAP.mid, icon('header-chip')],
      [GAP.small, amount(total)],
      ...prize(GAP.big, 'gold-trophy', gold),
      ...prize(GAP.mid, 'silver-trophy', silver),
    ]);
    this.buyinBar.addChildAt(box('arena-buyin-bar', width + GAP.mid, 52, 20, 0, -26), 0);
    fillRow(this.expandBar, [
      [GAP.big, label(TEXTS.buyIn)],
      [GAP.mid, icon('expand-pot')],
      [GAP.small, amount(`${pot} +`, 0xffffff)],
      [GAP.mid, icon('expand-wallet')],
      [GAP.small, amount(wallet, 0xffffff)],
      [GAP.big, icon('expand-kill')],
      [GAP.small, amount(`${kill} / ${translate(TEXTS.kill, 'capitalize')}`, 0xffffff)],
    ]);
    for (const bar of [this.buyinBar, this.expandBar]) shrink(bar, CARD.width - 2 * GAP.big);
  }

  /** Shows how many players wait at the table `tid`. */
  setCount(count: number): void {
    this.playerCount.text = String(count);
    this.countBox.width = this.playerCount.width + 66;
    this.countBox.x = 950 - this.countBox.width;
    this.countIcon.x = this.countBox.x + 26;
  }

  /** Opens the card if its arena is the chosen one. The cards below that one move down to make room. */
  showChoice(chosenIndex: number, animate: boolean): void {
    const isChosen = chosenIndex === this.index;
    this.tick.visible = isChosen;
    this.expandBar.visible = isChosen;
    this.frame.texture = getSprite(isChosen ? 'lobby-arena-frame-selected' : 'lobby-arena-frame-unselected');
    const height = CARD.height + (isChosen ? GROWTH : 0);
    const y = CARD.y + CARD.pitch * this.index + (this.index > chosenIndex ? GROWTH : 0);
    if (animate) {
      TimeTween.instance.to(this.frame, { height }, 0.05);
      TimeTween.instance.to(this, { y }, 0.1);
    } else {
      this.frame.height = height;
      this.y = y;
    }
  }
}

/** The parts of a line, each with the gap before it. */
type Row = Parameters<typeof inRow>[0];

/** A picture whose `x` is that of its left edge. */
function icon(name: string): Sprite {
  const sprite = picture(name);
  sprite.anchor.x = 0;
  return sprite;
}

/** Replaces what stands in a bar by these parts, and returns where the last one ends. */
function fillRow(bar: Container, row: Row): number {
  for (const old of bar.removeChildren()) old.destroy();
  bar.addChild(...row.map(([, part]) => part));
  return inRow(row);
}
