import { Container, type Text } from 'pixi.js';
import type { Scope } from '../../app/scope';
import { checkNumCommas, roundDownFixed } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import type { CardIndex } from '../../wire/videoPoker';
import { g } from '../canvas/g';
import { writeWithin } from '../canvas/writing';
import { GOLD, machineLayout, pictureAddress } from './layout';
import { MachineButton } from './MachineButton';
import { MachineCard } from './MachineCard';
import { buttonsOf, type Machine } from './machine';
import { HANDS, PAY_TABLE, payout } from './payTable';
import { addWords } from './words';

export interface Controls {
  doMainAction(): void;
  doDoubleUpAction(): void;
  toggleBet(): void;
  tapCard(place: CardIndex): void;
}

export interface Stake {
  /** The price of the lowest bet; a bet is one to five times as much. */
  forcedBet: number;
  /** The number of decimals of bets and wins. */
  decimalPlace: number;
}

/** The time from the moment when a card begins to turn over until the next one does. */
const TURN_STEP_SECONDS = 0.1;

const { width, payoutTable, systemMsg, amounts, buttons } = machineLayout;

/** Draws the machine as its state is: pay table, message, cards, amounts and buttons. */
export class Cabinet extends Container {
  readonly cards: MachineCard[];
  private readonly rows;
  private readonly message: Text;
  private readonly displays;
  private readonly toggleBetBtn: MachineButton;
  private readonly dealBtn: MachineButton;
  private readonly doubleBtn: MachineButton;

  constructor(
    scope: Scope,
    controls: Controls,
    private readonly stake: Stake,
  ) {
    super({ label: 'machine' });
    this.addChild(g.sprite(pictureAddress('machine.png')));
    this.addScreen('misc-board.png', machineLayout.payoutBoard);
    this.addScreen('misc-text.png', machineLayout.textArea);
    this.rows = HANDS.map((hand, row) => ({ hand, ...this.makeRow(PAY_TABLE[hand].label, row) }));
    this.message = addWords(this, width / 2, systemMsg.y, systemMsg.fontSize, GOLD);
    this.displays = {
      bet: this.makeDisplay('Bet', amounts.bet),
      win: this.makeDisplay('win', amounts.win),
      wallet: this.makeDisplay('credits', amounts.wallet),
    };
    this.cards = ([0, 1, 2, 3, 4] as const).map((place) => {
      const { x, y, step, scale } = machineLayout.cards;
      const card = this.addChild(new MachineCard(scope));
      Object.assign(card, { label: `card${place}`, eventMode: 'static', cursor: 'pointer' });
      card.position.set(x + step * place, y);
      card.scale.set(scale);
      return card.on('pointerdown', () => controls.tapCard(place));
    });
    this.toggleBetBtn = new MachineButton('misc-btn3.png', 0xffffff, () => controls.toggleBet(), 'slotBtn');
    this.dealBtn = new MachineButton('misc-btn1.png', 0xfff0b0, () => controls.doMainAction());
    this.doubleBtn = new MachineButton('misc-btn2.png', 0xffffff, () => controls.doDoubleUpAction(), 'slotBtn');
    this.addChild(this.toggleBetBtn, this.dealBtn, this.doubleBtn);
  }

  draw(machine: Machine): void {
    const { forcedBet, decimalPlace } = this.stake;
    const { multiplier, isArmed, balance } = machine;
    for (const { hand, label, amount, light } of this.rows) {
      const pays = roundDownFixed(payout(hand, multiplier) * forcedBet, decimalPlace);
      writeWithin(amount, checkNumCommas(pays), payoutTable.width - label.width - 12);
      light.visible = machine.hands.includes(hand);
      label.tint = amount.tint = light.visible ? GOLD : 0xffffff;
    }
    writeWithin(this.message, translate(machine.message, 'upper'), systemMsg.width);
    this.displays.bet(roundDownFixed(multiplier * forcedBet, decimalPlace));
    this.displays.win(machine.win ? roundDownFixed(machine.win, decimalPlace) : '0');
    this.displays.wallet(balance === undefined ? '' : checkNumCommas(roundDownFixed(balance, 2)));
    this.drawCards(machine);

    const { main, double, toggleBet } = buttonsOf(machine);
    this.toggleBetBtn.show(toggleBet ? `${multiplier}X` : undefined, buttons.toggleBetX);
    // While `isArmed` is false, the main button is dim, and a press does nothing.
    this.dealBtn.show(
      main && translate(main, 'upper'),
      main === 'collect' ? buttons.secondDealX : buttons.dealX,
      isArmed,
    );
    this.doubleBtn.show(double ? translate('double', 'upper') : undefined, buttons.doubleX);
  }

  /** Turns over the cards that have changed: face down at once, face up one after the other. */
  private drawCards({ cards, holdSet }: Machine): void {
    const isHand = cards.every(Boolean);
    let turned = 0;
    for (const [place, view] of this.cards.entries()) {
      const card = cards[place];
      view.lock.visible = holdSet.includes(place as CardIndex);
      if (card?.alias === view.card?.alias) continue;
      void view.turn(card, TURN_STEP_SECONDS * turned, isHand ? 'fistributeCards' : undefined);
      if (card) turned++;
    }
  }

  /** Adds the ground behind a group of texts. */
  private addScreen(frame: string, { x, y, width, height }: typeof machineLayout.textArea): void {
    this.addChild(g.panel(frame, width, height)).position.set(x, y);
  }

  /** Makes a row of the pay table. The first one stands alone above two columns of four. */
  private makeRow(key: string, row: number) {
    const { topX, leftX, rightX, rowOffset, fontSize } = payoutTable;
    const x = row === 0 ? topX : row <= 4 ? leftX : rightX;
    const y = payoutTable.y + rowOffset * (row && ((row - 1) % 4) + 1);
    const light = this.addChild(g.rectangle(payoutTable.width + 32, rowOffset - 6, GOLD, 0.18, 10));
    light.position.set(x - 16, y - light.height / 2);
    const label = addWords(this, x, y, fontSize, 0xffffff, { fontWeight: 'normal' });
    label.anchor.set(0, 0.5);
    writeWithin(label, translate(key, 'upper'), 0.68 * payoutTable.width);
    const amount = addWords(this, x + payoutTable.width, y, fontSize, 0xffffff);
    amount.anchor.set(1, 0.5);
    return { label, amount, light };
  }

  /** Makes a display, and returns what writes on it. */
  private makeDisplay(key: string, { x, width: room }: { x: number; width: number }): (amount: string) => void {
    const middle = x + room / 2;
    writeWithin(addWords(this, middle, amounts.labelY, 26, 0xc9a9a0), translate(key, 'upper'), room - 24);
    const digits = addWords(this, middle, amounts.y, amounts.fontSize, GOLD, {
      fontFamily: ['DS-Digital', 'Ubuntu'],
      fontWeight: 'normal',
      // The point has no width of its own in this font.
      letterSpacing: 6,
      padding: 8,
    });
    return (amount) => writeWithin(digits, amount, room - 28);
  }
}
