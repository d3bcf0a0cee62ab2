import { Container, Graphics } from 'pixi.js';
import { $app } from '../../../app/app';
import { getDefaultLanguage, translate } from '../../../app/texts/texts';
import type { Amount } from '../../../wire/basics';
import { onPress } from '../../Class/UIComponent/press';
import { gameConfig } from '../../Config/gameConfig';
import { g } from '../../canvas/g';
import { chipStack } from '../../table/betting/pots';
import { amountText, type TableMoney } from '../../table/money';

/** The picture of a shield, which stands for insurance. */
const SHIELD = 'misc-insIconRGB.png';
const layout = () => gameConfig.p2pHoldemParam[$app.isIpad];

/** The marks of each row: the index of its first one, and of the first one in the next row. */
const ROWS = [
  [0, 2],
  [2, 5],
  [5, 8],
];
const GAP = 20;

/** The marks under the board that tell what the insurance of each pot has cost. */
export class InsuranceMarks extends Container {
  constructor(private readonly table: TableMoney) {
    super({ label: 'frmInsurancePot' });
    const { y, scale } = layout().insurancePots;
    this.position.set($app.canvasWidth / 2, y);
    this.scale.set(scale);
  }

  /** Shows what the insurance has cost, by pot. */
  show(amounts: readonly Amount[]): void {
    for (const mark of this.removeChildren()) mark.destroy({ children: true });
    const marks = amounts.flatMap((amount, potId) => (amount ? this.addChild(this.mark(potId, amount)) : []));
    this.visible = marks.length > 0;
    for (const [line, range] of ROWS.entries()) {
      const row = marks.slice(...range);
      let x = -row.reduce((all, { width }) => all + width + GAP, -GAP) / 2;
      for (const mark of row) {
        mark.position.set(x, 55 * line);
        x += mark.width + GAP;
      }
    }
  }

  private mark(potId: number, amount: Amount): Container {
    const shield = g.sprite(SHIELD);
    shield.scale.set(0.7);
    const parts = [g.sprite(chipStack(potId)), shield, g.amount(`-${amountText(this.table, amount)}`, 38, '#dddddd')];
    let x = 8;
    for (const part of parts) {
      part.position.set(x, (50 - part.height) / 2);
      x += part.width + 8;
    }
    return new Container({ children: [g.rectangle(x + 4, 50, 'black', 0.6, 5), ...parts] });
  }
}

/** The button that tells that the hand waits for the insurance, and that opens and closes its dialog. */
export class ShowHideButton extends Container {
  private readonly time = g.text('', 24, '#dddddd');

  constructor(toggleDialog: () => void) {
    super({ label: 'frmShowHideInsBtn', visible: false });
    const shield = g.sprite(SHIELD);
    shield.scale.set(0.8);
    const title = g.text(translate('buying insurance...', 'capitalize'), 28);
    const width = shield.width + 12 + title.width;
    const ground = g.rectangle(Math.max(440, width + 40), 140, 0x111111, 0.85, 10);
    ground.x = -ground.width / 2;
    shield.position.set(-width / 2, 24);
    title.position.set(width / 2 - title.width, 32);
    this.time.anchor.set(0.5, 0);
    this.time.y = 88;
    this.addChild(ground, shield, title, this.time);
    const { scale, posY } = layout().showHideIns;
    this.position.set($app.canvasWidth / 2, posY);
    this.scale.set(scale);
    onPress(this, { confirm: toggleDialog });
  }

  setTime(seconds: number | undefined): void {
    this.time.text = seconds === undefined ? '' : `${seconds}s ${translate('remaining')}`;
  }
}

/** The two lines of `AutoGiveUpBox` by language; all other languages have the English ones. */
const GIVE_UP: Partial<Record<string, string[]>> = { cn: ['自动', '放弃保险'], tw: ['自動', '放棄保險'] };

/** The box that a player ticks who wants no insurance: each offer is then given up for him, and he is not asked. */
export class AutoGiveUpBox extends Container {
  private readonly tick = g.sprite('misc-greenTick.png');

  /** `isCrowded` is true when the jackpot's icon stands where the box would be. */
  constructor(private readonly isCrowded: boolean) {
    super({ label: 'autoGiveUpBox', visible: false, pivot: { x: 100, y: 35 } });
    const shield = g.sprite(SHIELD);
    shield.scale.set(0.5);
    shield.position.set(70, 5);
    const [auto = 'AUTO', giveUp = 'GIVE UP'] = GIVE_UP[getDefaultLanguage()] ?? [];
    const [first, second] = [g.text(auto, 26, 0xdddddd), g.text(giveUp, 26, 0xdddddd)];
    first.position.set(103, 5);
    second.position.set(70, 35);
    this.tick.scale.set(0.45);
    this.tick.position.set(12, 12);
    this.tick.visible = false;
    const circle = new Graphics().circle(35, 35, 25).fill(0x555555);
    this.addChild(g.rectangle(200, 70, 'black', 0.6, 35), circle, shield, first, second, this.tick);
    this.scale.set(layout().giveUpIcon.scale);
    this.setCollapsed(false);
    // The box changes as soon as the finger comes down, and not when it is lifted.
    onPress(this, { click: () => this.toggle() });
  }

  get isAutoGiveUp(): boolean {
    return this.tick.visible;
  }

  /** Places the box: above the button that enlarges the table, while this has a quarter of the canvas. */
  setCollapsed(collapsed: boolean): void {
    const { x, y, scale } = layout().giveUpIcon;
    const lift = collapsed ? 120 : this.isCrowded ? 102 : 0;
    this.position.set(x, y - lift * scale);
  }

  private toggle(): void {
    this.tick.visible = !this.tick.visible;
  }
}
