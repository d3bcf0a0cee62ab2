import { Container, type NineSliceSprite } from 'pixi.js';
import { $app } from '../../../app/app';
import type { GameSetting } from '../../../app/contracts/styles';
import type { EmojiChoice } from '../../../wire/tableSocket';
import { tableLayout } from '../../Config/tableLayout';
import { g } from '../../canvas/g';
import { Skeleton } from '../../canvas/Skeleton';
import { onTap } from '../tap';

const ROWS = 2;
const COLUMNS = 5;

/** The distance from the lower edge of the panel to the button that opens it. */
const BUTTON_DISTANCE = 65;
/** The part of a tab that is hidden behind the panel: the tabs hang from its lower edge. */
const TAB_OVERLAP = 25;
/** The number of tabs for which the panel is wide enough, one for each set. */
const TABS = 5;
/** The width of the panel's border, which stays clear when a set is covered. */
const BORDER = 3;

export function makeEmoji({ set, idx }: EmojiChoice): Skeleton {
  const name = `spine_selfEmoji-s${set}e${idx}`;
  return new Skeleton(`dist/images/variation-img/game_spine/self_emoji/Set${set}/${name}/${name}.json`);
}

/** The panel on which the player chooses an emoji to show at his photo. Each set of emojis has a page and a tab. */
export class EmojiPanel extends Container {
  /** The sets as they are drawn. `tab` is the box behind a tab's icon, which is green for the set that is open. */
  private readonly sets: { page: Container; emojis: Skeleton[]; tab: NineSliceSprite }[] = [];
  private readonly panelWidth: number;
  private readonly panelHeight: number;

  constructor(sets: GameSetting['EmojiList'], onChoice: (emoji: EmojiChoice) => void) {
    super({ label: 'frmEmoji' });
    const { emojiPanel, buttons } = tableLayout();
    const { padding, width, height } = emojiPanel;
    this.panelWidth = (width + padding) * COLUMNS + padding;
    this.panelHeight = (height + padding) * ROWS + padding;

    const overlay = g.backdrop(0.4);
    onTap(overlay, () => this.hide());
    const panel = new Container({ eventMode: 'static' });
    panel.addChild(g.panel('misc-9sp-bg.png', this.panelWidth, this.panelHeight));
    panel.x = ($app.canvasWidth - this.panelWidth) / 2;
    // Without `velkarmode` the button has a place of its own, at nearly the same height.
    panel.y = buttons.emojiIcon.y - BUTTON_DISTANCE - this.panelHeight;
    this.addChild(overlay, panel);

    for (const [index, { emojiID, isLock }] of sets.entries()) {
      const tab = this.makeTab(panel, emojiID, index);
      const emojis = Array.from({ length: ROWS * COLUMNS }, (_, idx) => {
        const emoji = makeEmoji({ set: emojiID, idx });
        emoji.scale.set(emojiPanel.scale);
        emoji.x = (padding + width) * (idx % COLUMNS) + width / 2 + padding;
        emoji.y = (padding + height) * Math.floor(idx / COLUMNS) + height / 2 + padding;
        return emoji;
      });
      const page = panel.addChild(new Container());
      for (const [idx, emoji] of emojis.entries()) {
        // Nobody sees this rectangle: it takes the taps around the emoji, too.
        const cell = g.rectangle(width, height, 'black', 0.001);
        cell.position.set(emoji.x - width / 2, emoji.y - height / 2);
        onTap(cell, () => {
          this.hide();
          onChoice({ set: emojiID, idx });
        });
        page.addChild(emoji, cell);
      }
      if (isLock) page.addChild(this.makeLockedCover());
      this.sets.push({ page, emojis, tab });
    }
    this.showSet(0);
    this.hide();
  }

  show(): void {
    this.visible = true;
    this.play();
  }

  hide(): void {
    this.visible = false;
    this.play();
  }

  /** Animates the emojis of the open set while the panel is shown, and stops all others. */
  private play(): void {
    for (const { page, emojis } of this.sets) {
      for (const emoji of emojis) {
        if (this.visible && page.visible) emoji.play('ani', true);
        else emoji.clear();
      }
    }
  }

  private showSet(openIndex: number): void {
    for (const [index, { page, tab }] of this.sets.entries()) {
      page.visible = index === openIndex;
      tab.texture = g.texture(index === openIndex ? 'misc-9sp-greenBtn.png' : 'misc-9sp-bg.png');
    }
    this.play();
  }

  /** Makes the tab of a set, and returns the box behind its icon, which is coloured while the set is open. */
  private makeTab(panel: Container, set: number, index: number): NineSliceSprite {
    const { padding, tabHeight, scale } = tableLayout().emojiPanel;
    const width = (this.panelWidth - (TABS + 1) * padding) / TABS;
    const box = g.panel('misc-9sp-bg.png', width, tabHeight);
    // Builds without a store have one set only, which needs no tab.
    const tab = new Container({ visible: BUILD_SETTINGS.hasGameStore });
    tab.position.set((width + padding) * index + padding, this.panelHeight - TAB_OVERLAP);
    const icon = g.sprite(`misc-selfEmoji-s${set}.png`);
    icon.anchor.set(0.5);
    icon.scale.set(scale);
    icon.position.set(width / 2, (tabHeight + TAB_OVERLAP) / 2);
    tab.addChild(box, icon);
    onTap(tab, () => this.showSet(index));
    panel.addChildAt(tab, 0);
    return box;
  }

  /** Makes the dark cover with a lock that lies over a set which the player hasn't bought. */
  private makeLockedCover(): Container {
    const cover = new Container({ x: BORDER, y: BORDER, eventMode: 'static' });
    const width = this.panelWidth - 2 * BORDER;
    const height = this.panelHeight - 2 * BORDER;
    const lock = g.sprite('misc-lock-icon.png');
    lock.anchor.set(0.5);
    lock.position.set(width / 2, height / 2);
    cover.addChild(g.rectangle(width, height, 'black', 0.5, 30), lock);
    return cover;
  }
}
