import { Container, Rectangle } from 'pixi.js';
import { checkNumCommas } from '../../../app/texts/numbers';
import { translate } from '../../../app/texts/texts';
import type { Amount } from '../../../wire/basics';
import { onPress } from '../../Class/UIComponent/press';
import { g } from '../../canvas/g';
import { Skeleton } from '../../canvas/Skeleton';
import { amountText, localAmountText, type TableMoney } from '../money';
import { jackpotLayout } from './layout';
import { clear, makeChip, makeRow, makeTicket } from './parts';

/** The stake of a player on the jackpot in each hand: the amount of one of three tiers, by its number, or tickets. */
export type Subscription = 0 | 1 | 2 | 'tickets';

/** The subscriptions that the panel offers, and the one that the player has chosen. */
export interface Menu {
  tiers: readonly Amount[];
  /** The number of tickets that a hand costs; 0 when the table takes none. */
  ticketPrice: number;
  /** The number of tickets that the player has; undefined when it is not known yet. */
  ownTickets: number | undefined;
  chosen: Subscription | undefined;
}

/** The colours of a price in tickets that the player can pay, or can't, and of a balance that has tickets, or none. */
const [ENOUGH, TOO_FEW] = [0x4fe070, 0xff6464];
/** The place (y) of the lowest button above the icon, and the distance to the next one. */
const COLUMN = { first: -150, step: -84 };

/** The icon that is lit while the player takes part in the jackpot, and the column of buttons that it opens. */
export class JackpotBetPanel extends Container {
  /** The dark layer over the table while the column is open. A tap on it closes the column. */
  readonly jackpotBackground = g.backdrop(0.5);
  private readonly menuIcon = new Skeleton('dist/images/variation-img/game_spine/spine_jackpoticon.json');
  private readonly menuButton = new Container({ label: 'jackpotMenuBtn', hitArea: new Rectangle(-85, -75, 170, 150) });
  private readonly column = g.group('jackpotColumn');
  /** Whether the icon is lit; undefined before it is first drawn. */
  private isLit: boolean | undefined;

  constructor(
    private readonly table: TableMoney,
    private readonly hooks: { expand(): void; choose(choice: Subscription): void },
  ) {
    super({ label: 'jackpotBetGroup', visible: false, ...jackpotLayout().jackpotGroup });
    const button = this.menuButton;
    this.menuIcon.scale.set(0.5);
    button.addChild(this.menuIcon);
    this.addChild(button, this.column);
    onPress(button, { confirm: () => this.expand(!this.isPanelExpand) });
    this.jackpotBackground.on('pointerdown', () => this.expand(false));
    this.expand(false);
  }

  get isPanelExpand(): boolean {
    return this.column.visible;
  }

  /** Opens or closes the column. When it opens, `hooks.expand` has its buttons drawn by `show`. */
  expand(on: boolean): void {
    this.column.visible = on;
    this.jackpotBackground.visible = on;
    if (on) this.hooks.expand();
  }

  setCollapsed(collapsed: boolean): void {
    const { x, y, scale } = collapsed ? jackpotLayout().collapsedIcon : { x: 0, y: 0, scale: 1 };
    this.menuButton.position.set(x, y);
    this.menuButton.scale.set(scale);
  }

  show(menu: Menu): void {
    const isLit = menu.chosen !== undefined;
    if (isLit !== this.isLit) this.menuIcon.play(isLit ? 'idle' : 'dark', isLit);
    this.isLit = isLit;
    clear(this.column);
    if (!this.isPanelExpand) return;
    const buttons = menu.tiers.slice(0, 3).map((amount, tier) => this.makeTierButton(menu, tier as 0 | 1 | 2, amount));
    if (menu.ticketPrice) {
      buttons.unshift(this.makeTicketButton(menu));
      this.column.addChild(this.makeBalanceBox(menu));
    }
    for (const [place, button] of buttons.entries())
      this.column.addChild(button).y = COLUMN.first + COLUMN.step * place;
  }

  private makeTierButton(menu: Menu, tier: 0 | 1 | 2, amount: Amount): Container {
    const button = this.makeButton(menu, tier, [makeChip(), g.text(amountText(this.table, amount), 32)]);
    const local = g.localAmount(localAmountText(this.table, amount), 28);
    local.anchor.set(1, 0.5);
    local.x = -110;
    return new Container({ children: [local, button] });
  }

  private makeTicketButton(menu: Menu): Container {
    const { ticketPrice, ownTickets = ticketPrice, chosen } = menu;
    const colour = chosen === 'tickets' ? 'white' : ticketPrice <= ownTickets ? ENOUGH : TOO_FEW;
    return this.makeButton(menu, 'tickets', [makeTicket(0.26), g.text(checkNumCommas(ticketPrice), 32, colour)]);
  }

  private makeButton({ chosen }: Menu, choice: Subscription, content: Container[]): Container {
    const face = g.sprite(`misc-jackpot-${choice === chosen ? 'green' : 'black'}Btn.png`);
    face.anchor.set(0.5);
    const label = `jackpotBtn${choice === 'tickets' ? 4 : choice + 1}`;
    const button = new Container({ label, children: [face, makeRow(content)] });
    onPress(button, { confirm: () => this.hooks.choose(choice) });
    return button;
  }

  /** Makes the box that tells how many tickets the player has, and that a ticket is worth 100 chips. */
  private makeBalanceBox({ ownTickets }: Menu): Container {
    const ground = g.panel('misc-9sp-bg.png', 200, 140);
    ground.position.set(-100, -70);
    const ownText = g.text(
      ownTickets === undefined ? '…' : checkNumCommas(ownTickets),
      30,
      ownTickets ? ENOUGH : TOO_FEW,
    );
    const lines = [
      makeRow([g.text(translate('balance', 'upper'), 22)], -44),
      makeRow([makeTicket(0.25), ownText], -8),
      makeRow([makeTicket(0.18), g.text('1 =', 26), makeChip(), g.text('100', 26)], 38),
    ];
    return new Container({ label: 'jackpotNoteGroup', x: -210, y: -30, children: [ground, ...lines] });
  }
}
