import { Container, Rectangle } from 'pixi.js';
import { g } from '../../canvas/g';
import { Skeleton } from '../../canvas/Skeleton';
import { onTap } from '../tap';
import { jackpotLayout } from './layout';
import { clear, GOLD, makeRow, makeTicket } from './parts';

/** The player's stake on the jackpot in the running hand: an amount, or a number of tickets. */
export interface Bought {
  text: string;
  isTicket: boolean;
}

/** The logo at a table that has a jackpot. It is lit while the player takes part, with what he has paid under it. */
export class JackpotLogo extends Container {
  private readonly jackpotLogo = new Skeleton('dist/images/variation-img/game_spine/spine_jackpot.json');
  private readonly boughtLabel = g.group('jackpotBoughtLabel');
  private isBought = false;
  private isWinning = false;

  constructor(showPayouts: () => void) {
    super({ label: 'jackpotLogoGroup', ...jackpotLayout().logo, hitArea: new Rectangle(-250, -130, 500, 280) });
    this.jackpotLogo.scale.set(0.8);
    this.boughtLabel.y = 100;
    this.addChild(this.jackpotLogo, this.boughtLabel);
    onTap(this, showPayouts);
    this.light();
  }

  showBought(bought: Bought | undefined): void {
    if (!bought && !this.isBought) return;
    this.isBought = bought !== undefined;
    clear(this.boughtLabel);
    if (!this.isWinning) this.light();
    if (!bought) return;
    const frame = g.sprite('misc-jackpot-buyframe.png');
    frame.anchor.set(0.5);
    frame.scale.set(1.5);
    const text = g.text(bought.text, 54, GOLD, { fontWeight: '700' });
    this.boughtLabel.addChild(frame, makeRow(bought.isTicket ? [makeTicket(0.38), text] : [text], 0, 250));
  }

  showWin(isWinning: boolean): void {
    if (isWinning === this.isWinning) return;
    this.isWinning = isWinning;
    this.light();
  }

  private light(): void {
    const name = this.isWinning ? 'win' : this.isBought ? 'buy' : 'dark';
    this.jackpotLogo.play(name, name !== 'dark');
  }
}
