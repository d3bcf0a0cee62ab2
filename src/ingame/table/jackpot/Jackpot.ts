import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { showNotice } from '../../../app/dialogs/notices';
import { sameId } from '../../../app/ids';
import { ajaxJsonp } from '../../../app/requests';
import type { Scope } from '../../../app/scope';
import type { Handlers, Id } from '../../../wire/basics';
import type { TableEvents } from '../../../wire/tableSocket';
import { frameLoop } from '../../canvas/frameLoop';
import { g } from '../../canvas/g';
import { MarqueeManager } from '../../MarqueeManager';
import type { GameTable } from '../GameTable';
import { amountText } from '../money';
import { oneAtATime } from '../paid/oneAtATime';
import { PATIENCE_MS } from '../refusals';
import type { SeatView } from '../SeatView';
import { createSteps } from '../scenes';
import { coinAtlas } from './CoinFountain';
import { celebrateAtLogo, celebrateAtSeat } from './celebration';
import { JackpotBetPanel, type Subscription } from './JackpotBetPanel';
import { JackpotLogo } from './JackpotLogo';
import { PayoutBox } from './PayoutBox';
import type { TableJackpot } from './tableJackpot';
import { getJackpotDelaySeconds, type JackpotPlayer, jackpotWins, type Win } from './wins';

const NOT_ENOUGH_TICKETS = 'GM_03156';

const SUBSCRIPTION_REFUSALS: Partial<Record<string, string>> = {
  '00-15-01': 'Player is not seated',
  '00-15-02': 'Player did not Buy-in',
};
/** The reasons for which a subscription ends because it could not be paid, by code. */
const PURCHASE_ERRORS: Partial<Record<string, string>> = {
  '00-16-01': 'Insufficient fund to purchase Jackpot',
  '00-16-02': 'Jackpot internal error',
};

/** Reads a subscription out of an event; undefined when there is no such tier. */
const readSubscription = (isTicket: boolean, tier: unknown): Subscription | undefined =>
  isTicket ? 'tickets' : ([0, 1, 2] as const).find((each) => each === Number(tier));

/** The jackpot of a table. A player who subscribes pays for each hand, and everybody sees who wins. */
export class Jackpot extends Container implements TableJackpot {
  /** The player's subscription, as the server has last told it in an answer or with a purchase. */
  private currentSetJackpot: Subscription | undefined;
  /** True when the server has confirmed a choice. Until then, the subscription is taken from the purchases. */
  private isConfirmed = false;
  /** The number of the round that the server has last told; undefined until it tells one. */
  private roundId: Id | undefined;
  /** True from a lost line until the next round or purchase: the hand for which the stake was paid may be over. */
  private isStakeDoubtful = false;
  /** True from a lost line until the next purchase or answer: the subscription may have ended meanwhile. */
  private isSubscriptionDoubtful = false;
  /** The number of the round that was told first on this line: the player may have missed the purchase for it. */
  private joinedRoundId: Id | undefined;
  /** The number of the player's jackpot tickets; undefined until the service has told it. */
  private ownTickets: number | undefined;
  /** The player's choices, of which only one at a time waits for its answer. */
  private readonly orders = oneAtATime(PATIENCE_MS);
  private readonly logo: JackpotLogo;
  private readonly panel: JackpotBetPanel;
  private readonly coins = new Container({ eventMode: 'none' });
  private celebration: Scope | undefined;

  constructor(private readonly table: GameTable & { users: SeatView[] }) {
    super({ label: 'jackpot' });
    const payouts = new PayoutBox(table.gameId);
    this.logo = new JackpotLogo(() => void payouts.show());
    this.panel = new JackpotBetPanel(table, {
      expand: () => void this.setJackpotPanel(),
      choose: (choice) => this.choose(choice),
    });
    this.addChild(this.logo, this.coins, this.panel.jackpotBackground, this.panel, payouts);
    this.draw();
    void g.load(coinAtlas);
  }

  /** The handlers for the events of the jackpot. `amount` is the number of a tier in them. */
  readonly events: Handlers<TableEvents & { connect: [] }> = {
    connect: () => {
      this.isStakeDoubtful = true;
      this.isSubscriptionDoubtful = true;
      this.joinedRoundId = undefined;
      // An answer that was still due is lost with the line: the subscription is unknown until the next purchase.
      if (!this.orders.isWaiting) return;
      this.orders.free();
      this.forgetSubscription();
    },

    gameInfo: ({ roundId }) => {
      if (roundId === undefined) return;
      this.joinedRoundId ??= roundId;
      if (sameId(roundId, this.roundId)) return;
      const isFirst = this.roundId === undefined;
      this.roundId = roundId;
      if (this.isStakeDoubtful && !isFirst) this.logo.showBought(undefined);
      this.isStakeDoubtful = false;
    },

    setJackpotAmountRes: ({ code, buy, amount, isTicket }) => {
      this.orders.free();
      // Any other code is that of a refusal.
      if (code !== '00-15-00') {
        showNotice({ msg: SUBSCRIPTION_REFUSALS[code] ?? '', class: 'warn' });
        return;
      }
      this.isConfirmed = true;
      this.isSubscriptionDoubtful = false;
      const before = this.currentSetJackpot;
      const now = Number(buy) ? (readSubscription(Number(isTicket) > 0, amount) ?? before) : undefined;
      if (now === before) return;
      if (now === undefined) showNotice({ msg: 'You have successfully unsubscribed Jackpot' });
      else showNotice({ msg: 'You have successfully subscribed to Jackpot' });
      this.subscribe(now);
    },

    jackpotError: ({ code }) => {
      this.orders.free();
      this.resetJackpotSetAndBought();
      showNotice({ msg: PURCHASE_ERRORS[code] ?? 'Jackpot error', class: 'warn' });
    },

    jackpotBought: ({ isTicket: byTicket, amount }) => {
      const { table } = this;
      // A server may tell the purchase for a new round before the round itself.
      this.isStakeDoubtful = false;
      this.isSubscriptionDoubtful = false;
      const isKnown = table.checkGameSteps('jackpotBought');
      if (table.rules.jackpotOnceARound ? isKnown : table.status === 'SHOWDOWN') return;
      const isTicket = Number(byTicket) > 0;
      // A purchase that is told again may be older than a choice whose answer was lost, so it doesn't count.
      if (!this.isConfirmed && !isKnown) this.subscribe(readSubscription(isTicket, amount));
      const text = isTicket ? `x ${this.ticketPrice}` : amountText(table, table.token.jackpotAmount?.[amount] ?? 0);
      this.logo.showBought({ text, isTicket });
    },
  };

  announce(players: readonly JackpotPlayer[], isQuiet: boolean): void {
    const { table, logo, roundId, joinedRoundId } = this;
    // Whoever has played a round from its beginning, and has not paid for it, is subscribed no more.
    const isWhole = joinedRoundId !== undefined && !sameId(joinedRoundId, roundId);
    const hasPlayed = players.some(({ uid }) => sameId(uid, table.selfUid));
    if (this.isSubscriptionDoubtful && isWhole && hasPlayed) this.forgetSubscription();
    logo.showBought(undefined);
    this.closeWin();
    const wins = isQuiet ? [] : jackpotWins(players);
    for (const win of wins) this.announcePrizes(win);
    if (!wins.length || !frameLoop.isRunning) return;
    this.celebration = table.scope.child();
    const steps = createSteps(this.celebration);
    void steps.wait(getJackpotDelaySeconds(table.gameId, players.length)).then(() => {
      void celebrateAtLogo(steps, this.coins, logo);
      for (const { uid, amount } of wins) {
        const seat = table.users[table.seats.byUid(uid)?.seatId ?? -1];
        if (seat) void celebrateAtSeat(steps, this.coins, logo, seat, amountText(table, amount));
      }
    });
  }

  /** Shows the jackpot menu to a player with a seat. When he stands up, his subscription ends. */
  setSeat(seated: boolean): void {
    this.panel.visible = seated;
    if (seated) return;
    this.panel.expand(false);
    this.resetJackpotSetAndBought();
  }

  setCollapsed(collapsed: boolean): void {
    this.panel.setCollapsed(collapsed);
  }

  /** The number of tickets that a hand costs; 0 when the table takes none. */
  private get ticketPrice(): number {
    return Number(this.table.token.jackpotTickets) || 0;
  }

  /** Orders a subscription, or its end when the player already has it. */
  private choose(choice: Subscription): void {
    const cancels = choice === this.currentSetJackpot;
    if (choice === 'tickets' && !cancels && Number(this.ownTickets) < this.ticketPrice) {
      showNotice({ msg: NOT_ENOUGH_TICKETS, duration: 'slow', class: 'warn' });
      return;
    }
    const wish = choice === 'tickets' ? ({ buy: 1, isTicket: 1 } as const) : ({ amount: choice, buy: 1 } as const);
    this.orders.ask(() => {
      this.panel.expand(false);
      return this.table.send('setJackpotAmount', cancels ? { amount: 0, buy: 0 } : wish);
    });
  }

  /** Shows the prices at once, and the player's tickets when the service has told them. */
  private async setJackpotPanel(): Promise<void> {
    this.draw();
    if (!this.ticketPrice) return;
    const reply = await ajaxJsonp('store/getTickets.php', {}, { hidesProgress: true });
    const tickets = reply?.data && (Number(reply.data.jTix) || 0);
    if (tickets === undefined || tickets === this.ownTickets || this.destroyed) return;
    this.ownTickets = tickets;
    this.draw();
  }

  private draw(): void {
    const { ticketPrice, ownTickets, currentSetJackpot: chosen } = this;
    this.panel.show({ tiers: this.table.token.jackpotAmount ?? [], ticketPrice, ownTickets, chosen });
  }

  private resetJackpotSetAndBought(): void {
    this.forgetSubscription();
    this.logo.showBought(undefined);
  }

  /** Takes the subscription for unknown until the next purchase or answer. */
  private forgetSubscription(): void {
    this.isConfirmed = false;
    this.subscribe(undefined);
  }

  /** Notes the player's subscription, or that none is known, and marks its button. */
  private subscribe(subscription: Subscription | undefined): void {
    this.currentSetJackpot = subscription;
    this.draw();
  }

  /**
   * Announces the prizes of a player above the tables, except for those (`bc`) that the service announces everywhere.
   */
  private announcePrizes({ uid, prizes }: Win): void {
    const { table } = this;
    const winnerName = table.seats.byUid(uid)?.player?.name;
    for (const { rank, amount } of prizes) {
      const config = table.token.jackpotConfig?.[rank];
      if (winnerName === undefined || !config || Number(config.bc)) continue;
      const text = $app.getJackpotWinMessage({ winnerName, winRank: rank, winAmt: amountText(table, amount) });
      MarqueeManager.instance.addMiddleMarquee(text, false);
    }
  }

  private closeWin(): void {
    this.celebration?.close();
    this.logo.showWin(false);
  }
}
