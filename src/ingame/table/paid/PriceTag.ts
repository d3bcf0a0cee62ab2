import { Container, Graphics } from 'pixi.js';
import { abbrNum } from '../../../app/texts/numbers';
import { g } from '../../canvas/g';

const HEIGHT = 44;

/**
 * The tag under a button that costs something: its price in gems or, with an icon for them, the number of time chips
 * left. Its place is the middle of its upper edge.
 */
export class PriceTag extends Container {
  private readonly rect = new Graphics();
  private readonly gemIcon;
  private readonly amount = g.amount('', 32);

  constructor(y: number, icon = 'misc-gemIcon.png') {
    super({ label: 'gemBox', y, visible: false });
    this.gemIcon = g.sprite(icon);
    this.gemIcon.setSize(34);
    this.amount.anchor.set(0, 0.5);
    this.addChild(this.rect, this.gemIcon, this.amount);
  }

  /** Writes the price, or the number of time chips. For 0 the tag is hidden. */
  setCost(cost: number): void {
    this.visible = cost > 0;
    this.amount.text = abbrNum(cost, 2);
    const width = 8 + 34 + 6 + this.amount.width + 12;
    const left = -width / 2;
    this.rect.clear().roundRect(left, 0, width, HEIGHT, 10).fill({ color: 0x111111, alpha: 0.75 });
    this.gemIcon.position.set(left + 8, 5);
    this.amount.position.set(left + 48, HEIGHT / 2);
  }
}
