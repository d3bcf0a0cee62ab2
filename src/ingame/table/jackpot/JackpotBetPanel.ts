import { Container, Rectangle } from 'pixi.js';
import { checkNumCommas } from '../../../app/texts/numbers';
import { translate } from '../../../app/texts/texts';
import type { Amount } from '../../../wire/basics';
import { onPress } from '../../Class/UIComponent/press';
import { g } from '../../canvas/g';
import { Skeleton } from '../../canvas/Skeleton';
import { amountText, localAmountText, type TableMoney } from '../money';
import { jackpotLayout } from './layout';
import { chip, empty, row, ticket } from './parts';

/** What a player can stake on the jackpot in each hand: the amount of one of the three tiers, or tickets. */
export type Subscription = 0 | 1 | 2 | 'tickets';

/** The subscriptions that the panel offers, and the one that the player has chosen. */
export interface Menu {
  tiers: readonly Amount[];
  /** How many tickets a hand costs; 0 when the table takes none. */
  ticketPrice: number;
  /** How many tickets the player has; undefined when that is not known yet. */
  ownTickets: number | undefined;
  chosen: Subscription | undefined;
}

/** The colours of a number of tickets: enough for a hand, or too few. */
const [ENOUGH, TOO_FEW] = [0x4fe070, 0xff6464];
/** The height of the first button, seen from the icon, and the way up to the next one. */
const COLUMN = { first: -150, step: -84 };

/** The icon that tells whether the player takes part, and the column of buttons that it opens. */
export class JackpotBetPanel extends Container {
  /** The shade over the table, under the column: a tap on it closes the column. */
  readonly jackpotBackground = g.backdrop(0.5);
  private readonly menuIcon = new Skeleton('dist/images/variation-img/game_spine/spine_jackpoticon.json');
  private readonly menuButton = new Container({ label: 'jackpotMenuBtn', hitArea: new Rectangle(-85, -75, 170, 150) });
  private readonly column = g.group('jackpotColumn');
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
    empty(this.column);
    if (!this.isPanelExpand) return;
    const buttons = menu.tiers.slice(0, 3).map((amount, tier) => this.tierButton(menu, tier as 0 | 1 | 2, amount));
    if (menu.ticketPrice) {
      buttons.unshift(this.ticketButton(menu));
      this.column.addChild(this.noteBox(menu));
    }
    for (const [place, button] of buttons.entries())
      this.column.addChild(button).y = COLUMN.first + COLUMN.step * place;
  }

  private tierButton(menu: Menu, tier: 0 | 1 | 2, amount: Amount): Container {
    const button = this.button(menu, tier, [chip(), g.text(amountText(this.table, amount), 32)]);
    const local = g.localAmount(localAmountText(this.table, amount), 28);
    local.anchor.set(1, 0.5);
    local.x = -110;
    return new Container({ children: [local, button] });
  }

  private ticketButton(menu: Menu): Container {
    const { ticketPrice, ownTickets = ticketPrice, chosen } = menu;
    const colour = chosen === 'tickets' ? 'white' : ticketPrice <= ownTickets ? ENOUGH : TOO_FEW;
    return this.button(menu, 'tickets', [ticket(0.26), g.text(checkNumCommas(ticketPrice), 32, colour)]);
  }

  private button({ chosen }: Menu, choice: Subscription, content: Container[]): Container {
    const face = g.sprite(`misc-jackpot-${choice === chosen ? 'green' : 'black'}Btn.png`);
    face.anchor.set(0.5);
    const label = `jackpotBtn${choice === 'tickets' ? 4 : choice + 1}`;
    const button = new Container({ label, children: [face, row(content)] });
    onPress(button, { confirm: () => this.hooks.choose(choice) });
    return button;
  }

  /** The box that tells how many tickets the player has, and what one is worth. */
  private noteBox({ ownTickets }: Menu): Container {
    const ground = g.panel('misc-9sp-bg.png', 200, 140);
    ground.position.set(-100, -70);
    const ownText = g.text(
      ownTickets === undefined ? '…' : checkNumCommas(ownTickets),
      30,
      ownTickets ? ENOUGH : TOO_FEW,
    );
    const lines = [
      row([g.text(translate('balance', 'upper'), 22)], -44),
      row([ticket(0.25), ownText], -8),
      row([ticket(0.18), g.text('1 =', 26), chip(), g.text('100', 26)], 38),
    ];
    return new Container({ label: 'jackpotNoteGroup', x: -210, y: -30, children: [ground, ...lines] });
  }
}
