import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { abbrNum } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import { onPress } from '../../ingame/Class/UIComponent/press';
import { g } from '../../ingame/canvas/g';
import { amountText, type TableMoney } from '../../ingame/table/money';
import type { Amount } from '../../wire/basics';
import type { BetLimits } from './amounts';
import { BetPanel } from './BetPanel';
import type { RoundDecisions } from './decisions';
import { PanelButton } from './PanelButton';

const GAP = 10;
const ROW_HEIGHT = 104;
/** The width of the narrow button in each row. The wide one beside it takes the rest. */
const NARROW_WIDTH = (BetPanel.innerWidth - 2 * GAP) / 3;
const WIDE_WIDTH = BetPanel.innerWidth - NARROW_WIDTH - GAP;
/** The distance from one chip to the next, and the width of each. */
const CHIP = { pitch: 140, width: 128 };

/** The box in which the player makes his bet against the banker: five chips, and what they come to. */
export class BankerBetBox extends BetPanel {
  private readonly chips = new Container({ y: 76 });
  private readonly lastBetBtn: PanelButton;
  private readonly totalBox: PanelButton;
  private readonly resetBtn: PanelButton;
  private readonly confirmBtn: PanelButton;

  constructor(
    private readonly table: TableMoney,
    private readonly decisions: RoundDecisions,
  ) {
    super(translate('banker bet', 'upper'), 480);
    const [left, right] = [NARROW_WIDTH / 2, BetPanel.innerWidth - WIDE_WIDTH / 2];
    this.lastBetBtn = new PanelButton(translate('last bet', 'upper'), {
      width: NARROW_WIDTH,
      height: ROW_HEIGHT,
      press: () => decisions.setBet(decisions.lastBetAmount),
    });
    this.totalBox = new PanelButton('', { width: WIDE_WIDTH, height: ROW_HEIGHT, fontSize: 40 });
    this.resetBtn = new PanelButton(translate('reset', 'upper'), {
      width: NARROW_WIDTH,
      height: ROW_HEIGHT,
      press: () => decisions.setBet(0),
    });
    this.confirmBtn = new PanelButton(translate('confirm', 'upper'), {
      width: WIDE_WIDTH,
      height: ROW_HEIGHT,
      frame: 'misc-9sp-greenBtn.png',
      fontSize: 36,
      press: decisions.placeBet,
    });
    this.lastBetBtn.position.set(left, 215);
    this.totalBox.position.set(right, 215);
    this.resetBtn.position.set(left, 329);
    this.confirmBtn.position.set(right, 329);
    this.content.addChild(this.chips, this.lastBetBtn, this.totalBox, this.resetBtn, this.confirmBtn);
  }

  /** Makes the five chips, which stay the same as long as the table is open. */
  setChips(values: readonly Amount[]): void {
    if (!this.chips.children.length) this.chips.addChild(...values.map((value, index) => this.makeChip(value, index)));
  }

  show({ currentBetAmount, lastBetAmount }: RoundDecisions, { wallet, max }: BetLimits): void {
    this.totalBox.text = `${translate('total', 'upper')}: ${amountText(this.table, currentBetAmount)}`;
    // A red total tells that no more can be staked.
    const isFull = currentBetAmount > 0 && currentBetAmount >= Math.min(wallet, max);
    this.totalBox.colour = isFull ? 0xff6b6b : 0xffffff;
    this.lastBetBtn.enabled = lastBetAmount > 0;
    this.resetBtn.enabled = currentBetAmount > 0;
    this.confirmBtn.enabled = currentBetAmount > 0;
  }

  private makeChip(value: Amount, index: number): Container {
    const chip = new Container({ x: CHIP.pitch * (index + 0.5) });
    const picture = g.sprite(`misc-bankerBetChip${index + 1}.png`);
    picture.anchor.set(0.5);
    picture.scale.set(CHIP.width / picture.texture.width);
    const text = g.text(abbrNum(value, 2), 44, 'white', { fontWeight: '700', stroke: { color: 0x0a111b, width: 6 } });
    text.anchor.set(0.5);
    text.y = -8;
    text.scale.set(Math.min(1, (CHIP.width * 0.62) / text.width));
    chip.addChild(picture, text);
    onPress(chip, { click: () => $app.playSound('call'), confirm: () => this.decisions.addChip(value) });
    return chip;
  }
}
