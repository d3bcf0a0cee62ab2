import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { UIButton } from '../Class/UIComponent/UIButton';
import { topLine } from '../Class/UIPanel/topLine';
import { gameConfig } from '../Config/gameConfig';
import { g } from './g';
import { followView, type View } from './view';

/**
 * The ground of the quadrants without a table. The first free one has a button that adds a table, the others show the
 * logo.
 */
export class TableBase extends Container {
  /** The blocks for the slots 1 to 3. Slot 0 always has a table. */
  private readonly blocks = [1, 2, 3].map((slot) => this.addChild(new Block(slot)));

  constructor() {
    super({ label: 'tableBase' });
    followView(this, (view) => {
      for (const block of this.blocks) block.fit(view);
    });
  }

  show(tables: number): void {
    for (const block of this.blocks) block.show(tables);
  }
}

const { tablePadding, tableBorderWidth, tableBorderColor, bg, btnImg, logoImg } = gameConfig.addGame;

/** The ground of one quadrant, with the button that adds a table or the logo. */
class Block extends Container {
  private readonly ground = g.rectangle(1, 1, 0x0a111b);
  private readonly border = g.rectangle(1, 1, tableBorderColor);
  private readonly content = g.sprite(bg.img);
  private readonly appLogo = g.sprite(logoImg);
  private readonly addTableBtn = new UIButton(btnImg, { name: 'addTableBtn', confirm: addTable });

  constructor(private readonly slot: number) {
    super({ label: `tableBaseGroup${slot - 1}` });
    this.appLogo.anchor.set(0.5);
    this.appLogo.alpha = 0.3;
    this.addTableBtn.sprite.alpha = 0.8;
    this.addChild(this.ground, this.border, this.content, this.appLogo, this.addTableBtn.sprite);
  }

  /** Shows the block if its quadrant is free when so many tables are open. */
  show(tables: number): void {
    this.visible = this.slot >= tables;
    this.addTableBtn.visible = this.slot === tables;
    this.appLogo.visible = this.slot !== tables;
  }

  /** Fills the quadrant, as far as the screen shows it. */
  fit({ top, bottom, clearTop }: View): void {
    const width = $app.canvasWidth / 2;
    const middle = (top + bottom) / 2;
    // The upper block begins below the notices.
    const upperEdge = clearTop + topLine().height;
    const y = this.slot === 1 ? upperEdge : middle;
    const height = (this.slot === 1 ? middle : bottom) - y;
    this.position.set(this.slot % 2 ? width : 0, y);
    this.ground.scale.set(width, height);
    for (const [part, inset] of [
      [this.border, tablePadding],
      [this.content, tablePadding + tableBorderWidth],
    ] as const) {
      part.position.set(inset);
      part.setSize(width - 2 * inset, height - 2 * inset);
    }
    this.appLogo.position.set(width / 2, height / 2);
    this.addTableBtn.setPosition(width / 2, height / 2);
  }
}

function addTable(): void {
  $app.playSound('open');
  // Who registers for a tournament in the add-game panel pays with his credit in the club of `thisTable`.
  $app.thisTable = $app.gameTable[0];
  $app.gameTableFunc.hideMenu('#leftGameMenuSec');
  $app.gameTableFunc.showNewAddGame();
}
