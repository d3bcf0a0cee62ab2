import { Container, type Sprite } from 'pixi.js';
import { $app } from '../../app/app';
import { UIButton } from '../Class/UIComponent/UIButton';
import { gameConfig } from '../Config/gameConfig';
import { g } from './g';

/** The ground on which no table stands: in each free quadrant a block, and in the first of them the way to one more table. */
export class TableBase extends Container {
  private readonly blocks = [1, 2, 3].map((slot) => {
    const block = makeBlock(slot);
    this.addChild(block.group);
    return block;
  });

  /** With so many tables open. */
  show(tables: number): void {
    for (const { slot, group, addTableBtn, appLogo } of this.blocks) {
      group.visible = slot >= tables;
      addTableBtn.visible = slot === tables;
      appLogo.visible = slot !== tables;
    }
  }
}

function makeBlock(slot: number): { slot: number; group: Container; addTableBtn: UIButton; appLogo: Sprite } {
  const { tablePadding, tableBorderWidth, tableBorderColor, bg, btnImg, logoImg } = gameConfig.addGame;
  const width = $app.canvasWidth / 2;
  // The notices cover the upper edge.
  const top = slot === 1 ? gameConfig.mqHeight[$app.isIpad ? 'isPad' : 'notPad'] : 0;
  const height = $app.canvasHeight / 2 - top;
  const group = g.group(`tableBaseGroup${slot - 1}`);
  group.position.set(slot % 2 ? width : 0, top + (slot > 1 ? $app.canvasHeight / 2 : 0));

  const border = g.rectangle(width - 2 * tablePadding, height - 2 * tablePadding, tableBorderColor);
  border.position.set(tablePadding);
  const content = g.sprite(bg.img);
  const inset = tablePadding + tableBorderWidth;
  content.position.set(inset);
  content.setSize(width - 2 * inset, height - 2 * inset);
  const appLogo = g.sprite(logoImg);
  appLogo.anchor.set(0.5);
  appLogo.position.set(width / 2, height / 2);
  appLogo.alpha = 0.3;
  const addTableBtn = new UIButton(btnImg, { name: 'addTableBtn', confirm: addTable });
  addTableBtn.setPosition(width / 2, height / 2);
  addTableBtn.sprite.alpha = 0.8;
  group.addChild(g.rectangle(width, height, 0x0a111b), border, content, appLogo, addTableBtn.sprite);
  return { slot, group, addTableBtn, appLogo };
}

function addTable(): void {
  $app.playSound('open');
  $app.thisTable = $app.gameTable[0];
  $app.gameTableFunc.hideMenu('#leftGameMenuSec');
  $app.gameTableFunc.showNewAddGame();
}
