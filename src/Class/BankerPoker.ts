import type { Container } from 'pixi.js';
import { $app } from '../app/app';
import type { Amount, Card, SeatId } from '../wire/basics';
import type { BankerEvents } from '../wire/cardTable';
import { type BetLimits, tableLimits } from './bets/amounts';
import { BankerBets } from './bets/BankerBets';
import { Poker } from './Poker';
import { settleWithBanker } from './scenes';
import { showDownOf } from './showDown';

/** Banker poker: everybody bets against the banker, and against one another. */
export class BankerPoker extends Poker {
  override readonly isBanker = true;
  private bankerBets: BankerBets | undefined;
  private hasChips = false;

  /** The first seat has the bank, also while nobody sits there. */
  override isBankerSeat(seatId: SeatId): boolean {
    return seatId === 0;
  }

  override get sideStake(): Amount {
    return this.limits().min;
  }

  /** What the player may stake now. */
  protected limits(): BetLimits {
    return { ...tableLimits(this.token.forcedBet), wallet: this.round.seats[this.selfSeatId ?? -1]?.wallet ?? 0 };
  }

  /** What a lost bet may still cost. */
  protected reserve(_bet: Amount): Amount {
    return 0;
  }

  protected override makeControls(frmTable: Container): void {
    this.bankerBets = new BankerBets(this, { limits: () => this.limits(), reserve: (bet) => this.reserve(bet) });
    frmTable.addChild(this.bankerBets.boxes);
  }

  protected override register(): void {
    super.register();
    const { bankerBets: bets, view } = this;
    if (!bets || !view) return;
    this.connection.listen<BankerEvents<Card>>({
      gameInfo: ({ forcedBet }) => {
        if (!this.hasChips) bets.setChips(forcedBet.minBet);
        this.hasChips = true;
      },
      needBanker: () => this.waitForBanker(),
      requestBet: ({ countDownSeconds }) => bets.open(Number(countDownSeconds)),

      placeBetRes: (answer) => {
        bets.answered(answer);
        if (answer.code.startsWith('13-00-0') && answer.code !== '13-00-00') return;
        view.update();
        view.bets.place(Number(answer.seatId));
      },
      placeSideBetRes: (answer) => {
        bets.challenged(answer);
        view.update();
      },
      rebuildInfo: ({ amount }) => {
        bets.rebuild(amount);
        view.update();
      },

      stateChange: ({ newState }) => newState !== 'PLACEBET' && bets.close(),
      seatSummary: () => bets.update(),
      downgradeToStander: () => bets.update(),

      result: ({ players }, atOnce) => {
        view.hasPeeked = true;
        if (atOnce) view.settle();
        else view.play(settleWithBanker(view, this.before, this.round, showDownOf(players, this.selfSeatId)));
      },
    });
  }

  override setCollapsed(collapsed: boolean): void {
    super.setCollapsed(collapsed);
    this.bankerBets?.update();
  }
}

$app.Class.BankerPoker = BankerPoker;
