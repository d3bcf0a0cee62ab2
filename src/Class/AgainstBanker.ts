import { isSet } from '../app/flags';
import { sameId } from '../app/ids';
import { roundTo, wholeTimes } from '../app/texts/numbers';
import { mayRefuseMove } from '../ingame/table/refusals';
import type { Amount, SeatId } from '../wire/basics';
import type { BankerEvents, Piece } from '../wire/cardTable';
import type { TableEvents } from '../wire/tableSocket';
import { type BetLimits, tableLimits } from './bets/amounts';
import { BankerBets } from './bets/BankerBets';
import type { Bettor } from './bets/decisions';
import type { Wager } from './parts';
import type { RoundTable } from './RoundTable';
import type { RoundView } from './RoundView';
import { BET_PLACED, bankerAmong, type Round } from './round';
import { settleWithBanker } from './scenes';
import { showDownOf } from './showDown';

/** The rules of the bank in which the games differ. */
export interface BankRules {
  /** The seat that counts as the banker's while the server names no banker. Without it, none does then. */
  seat?: SeatId;
  /**
   * True when a lost hand may cost several bets, as many as the table tells. A player can then stake no more than he
   * could pay so many times.
   */
  multiplies?: boolean;
  /** How many times his bet a player has to keep in his wallet when he makes side bets, to pay for a lost hand. */
  reserve?: number;
}

/** The wager of tables where everybody bets against the banker, and players may bet against one another. */
export class AgainstBanker implements Wager, Bettor {
  readonly kind = 'banker';
  readonly controls: BankerBets;
  /** The number of bets that a player can lose at once, as the table tells it. */
  private maxMultiplier = 1;
  /** The highest bet of the table, as its rounds tell it. */
  private maxBet?: Amount;

  constructor(
    private readonly table: RoundTable,
    private readonly view: RoundView,
    private readonly rules: BankRules,
  ) {
    this.controls = new BankerBets(table, this);
  }

  get round(): Round {
    return this.table.round;
  }

  get selfSeatId(): SeatId | undefined {
    return this.table.selfSeatId;
  }

  get isLeaving(): boolean {
    const { isLeaving, willLeaveTable, willStandUp } = this.table;
    return isLeaving || willLeaveTable || willStandUp;
  }

  get hasSideBets(): boolean {
    return isSet(this.table.token.isSideBet);
  }

  get sideStake(): Amount {
    return this.limits().min;
  }

  private get bankerSeat(): SeatId | undefined {
    return this.round.bankerSeat ?? this.rules.seat;
  }

  isBankerSeat(seatId: SeatId): boolean {
    return seatId === this.bankerSeat;
  }

  limits(): BetLimits {
    const limits = { ...tableLimits(this.table.token.forcedBet), wallet: this.table.selfSeat?.wallet ?? 0 };
    if (!this.rules.multiplies) return limits;
    return { ...limits, max: Math.min(this.maxBet ?? limits.max, wholeTimes(limits.wallet, this.maxMultiplier)) };
  }

  reserve(bet: Amount): Amount {
    return (this.rules.reserve ?? 0) * bet;
  }

  placeBet(amount: Amount): boolean {
    return this.table.send('placeBet', { amount });
  }

  placeSideBet(sentChallenges: (0 | 1)[]): boolean {
    const seatId = this.selfSeatId;
    return seatId !== undefined && this.table.send('placeSideBet', { seatId, sentChallenges });
  }

  resize(): void {
    this.controls.draw();
  }

  listen(): void {
    const { table, view, controls } = this;
    const { decisions } = controls;
    table.connection.listen<BankerEvents<Piece> & Pick<TableEvents, 'gameControlError'>>({
      gameInfo: ({ forcedBet, maxMultiplier = 1 }) => {
        this.maxMultiplier = Number(maxMultiplier);
        this.maxBet = Number(forcedBet?.maxBet) || this.maxBet;
        // The boxes may still be open from a round whose end the player has missed.
        if (table.before.roundId !== undefined && !sameId(table.before.roundId, table.round.roundId)) decisions.close();
        controls.setChips(forcedBet?.minBet);
      },
      needBanker: () => {
        table.waitForBanker();
        view.update();
      },
      requestBet: ({ countDownSeconds }) => decisions.open(Number(countDownSeconds)),

      placeBetRes: (answer) => {
        const seatId = Number(answer.seatId);
        // A bet that lies there already has been paid for.
        const newChips = (table.round.seats[seatId]?.bet ?? 0) - (table.before.seats[seatId]?.bet ?? 0);
        const wallet = roundTo((table.seats.list[seatId]?.wallet ?? 0) - newChips, 2);
        if (newChips && answer.code === BET_PLACED) table.seats.update(seatId, { wallet });
        decisions.takeBetAnswer(answer);
        if (!newChips) return;
        view.update();
        view.bets.flyNewBet(seatId);
      },
      placeSideBetRes: (answer) => {
        decisions.takeSideBetAnswer(answer);
        view.update();
      },
      gameControlError: (refusal) => mayRefuseMove(refusal) && decisions.takeRefusal(),
      // A player who comes back is told what he has bet.
      rebuildInfo: ({ amount }) => {
        decisions.rebuild(Number(amount) || 0);
        view.update();
      },

      stateChange: ({ newState }) => newState !== 'PLACEBET' && decisions.close(),
      // A player who comes back may have missed the end of the bets.
      deal: decisions.close,
      seatSummary: decisions.update,
      downgradeToStander: decisions.update,

      result: ({ players }, atOnce) => {
        decisions.close();
        const showDown = showDownOf(players, table.selfSeatId, bankerAmong(players) ?? this.bankerSeat);
        if (atOnce) view.settle();
        else view.play(settleWithBanker(view, table.before, table.round, showDown));
      },
    });
  }
}
