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

/** The distance from the foot of the panel to the button that opens it. */
const BUTTON_DISTANCE = 65;
/** How far the tabs, which hang from the panel, reach under it. */
const TAB_OVERLAP = 25;
const TABS = 5;

export function emojiOf({ set, idx }: EmojiChoice): Skeleton {
  const name = `spine_selfEmoji-s${set}e${idx}`;
  return new Skeleton(`dist/images/variation-img/game_spine/self_emoji/Set${set}/${name}/${name}.json`);
}

/** The faces that the player can show at his seat, set by set. */
export class EmojiPanel extends Container {
  private readonly sets: { page: Container; faces: Skeleton[]; tab: NineSliceSprite }[] = [];
  private readonly panelWidth: number;
  private readonly panelHeight: number;

  constructor(sets: GameSetting['EmojiList'], choose: (emoji: EmojiChoice) => void) {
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
    panel.y = buttons.emojiIcon.y - BUTTON_DISTANCE - this.panelHeight;
    this.addChild(overlay, panel);

    for (const [index, { emojiID, isLock }] of sets.entries()) {
      const tab = this.makeTab(panel, emojiID, index);
      const faces = Array.from({ length: ROWS * COLUMNS }, (_, idx) => {
        const face = emojiOf({ set: emojiID, idx });
        face.scale.set(emojiPanel.scale);
        face.x = (padding + width) * (idx % COLUMNS) + width / 2 + padding;
        face.y = (padding + height) * Math.floor(idx / COLUMNS) + height / 2 + padding;
        return face;
      });
      const page = panel.addChild(new Container());
      for (const [idx, face] of faces.entries()) {
        const cell = g.rectangle(width, height, 'black', 0.001);
        cell.position.set(face.x - width / 2, face.y - height / 2);
        onTap(cell, () => {
          this.hide();
          choose({ set: emojiID, idx });
        });
        page.addChild(face, cell);
      }
      if (isLock) page.addChild(this.makeVeil());
      this.sets.push({ page, faces, tab });
    }
    this.choose(0);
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

  /** Lets the emojis move that are seen, and no others. */
  private play(): void {
    for (const { page, faces } of this.sets) {
      for (const face of faces) {
        if (this.visible && page.visible) face.play('ani', true);
        else face.clear();
      }
    }
  }

  private choose(index: number): void {
    for (const [at, { page, tab }] of this.sets.entries()) {
      page.visible = at === index;
      tab.texture = g.texture(at === index ? 'misc-9sp-greenBtn.png' : 'misc-9sp-bg.png');
    }
    this.play();
  }

  /** Makes the tab of a set, and returns the box that tells whether it is the chosen one. */
  private makeTab(panel: Container, set: number, index: number): NineSliceSprite {
    const { padding, tabHeight, scale } = tableLayout().emojiPanel;
    const width = (this.panelWidth - (TABS + 1) * padding) / TABS;
    const box = g.panel('misc-9sp-bg.png', width, tabHeight);
    // Without a store there is one set, and nothing to choose.
    const tab = new Container({ visible: BUILD_SETTINGS.hasGameStore });
    tab.position.set((width + padding) * index + padding, this.panelHeight - TAB_OVERLAP);
    const icon = g.sprite(`misc-selfEmoji-s${set}.png`);
    icon.anchor.set(0.5);
    icon.scale.set(scale);
    icon.position.set(width / 2, (tabHeight + TAB_OVERLAP) / 2);
    tab.addChild(box, icon);
    onTap(tab, () => this.choose(index));
    panel.addChildAt(tab, 0);
    return box;
  }

  /** Makes the veil over a set that the player hasn't bought. */
  private makeVeil(): Container {
    const veil = new Container({ x: 3, y: 3, eventMode: 'static' });
    const width = this.panelWidth - 6;
    const height = this.panelHeight - 6;
    const lock = g.sprite('misc-lock-icon.png');
    lock.anchor.set(0.5);
    lock.position.set(width / 2, height / 2);
    veil.addChild(g.rectangle(width, height, 'black', 0.5, 30), lock);
    return veil;
  }
}
