import type { Container } from 'pixi.js';
import type { Amount, Card, SeatId } from '../wire/basics';
import type { BankerEvents } from '../wire/cardTable';
import { type BetLimits, tableLimits } from './bets/amounts';
import { BankerBets } from './bets/BankerBets';
import type { Bettor } from './bets/decisions';
import { Poker } from './Poker';
import { settleWithBanker } from './scenes';
import { showDownOf } from './showDown';

/** Banker poker: everybody bets against the banker, and against one another. */
export class BankerPoker extends Poker implements Bettor {
  override readonly isBanker = true;
  private bankerBets: BankerBets | undefined;

  /** While nobody has the bank, it waits at the first seat. */
  override isBankerSeat(seatId: SeatId): boolean {
    return seatId === (this.round.bankerSeat ?? 0);
  }

  get hasSideBets(): boolean {
    return Boolean(this.token.isSideBet);
  }

  override get sideStake(): Amount {
    return this.limits().min;
  }

  limits(): BetLimits {
    return { ...tableLimits(this.token.forcedBet), wallet: this.round.seats[this.selfSeatId ?? -1]?.wallet ?? 0 };
  }

  reserve(_bet: Amount): Amount {
    return 0;
  }

  placeBet(amount: Amount): boolean {
    return this.send('placeBet', { amount });
  }

  placeSideBet(sentChallenges: (0 | 1)[]): boolean {
    return this.selfSeatId !== undefined && this.send('placeSideBet', { seatId: this.selfSeatId, sentChallenges });
  }

  protected override makeControls(frmTable: Container): void {
    this.bankerBets = frmTable.addChild(new BankerBets(this));
  }

  protected override register(): void {
    super.register();
    const { bankerBets, view } = this;
    if (!bankerBets || !view) return;
    const { decisions } = bankerBets;
    this.connection.listen<BankerEvents<Card>>({
      gameInfo: ({ forcedBet }) => bankerBets.setChips(forcedBet.minBet),
      needBanker: () => this.waitForBanker(),
      requestBet: ({ countDownSeconds }) => decisions.open(Number(countDownSeconds)),

      placeBetRes: (answer) => {
        decisions.answered(answer);
        if (this.before === this.round) return;
        view.update();
        view.bets.place(Number(answer.seatId));
      },
      placeSideBetRes: (answer) => {
        decisions.challenged(answer);
        view.update();
      },
      rebuildInfo: ({ amount }) => {
        decisions.rebuild(amount);
        view.update();
      },

      stateChange: ({ newState }) => newState !== 'PLACEBET' && decisions.close(),
      seatSummary: decisions.update,
      downgradeToStander: decisions.update,

      result: ({ players }, atOnce) => {
        view.hasPeeked = true;
        if (atOnce) view.settle();
        else view.play(settleWithBanker(view, this.before, this.round, showDownOf(players, this.selfSeatId)));
      },
    });
  }

  override setCollapsed(collapsed: boolean): void {
    super.setCollapsed(collapsed);
    this.bankerBets?.draw();
  }
}
