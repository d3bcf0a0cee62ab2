import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import { exchangeRate, inTableCurrency } from '../../app/texts/currencies';
import { ceilTo, floorTo, roundDown, roundTo, roundUp, wholeTimes } from '../../app/texts/numbers';
import { getMappingValue, getSliderSteps } from '../../app/texts/scales';
import { isBankSeat } from '../../ingame/Config/bankSeat';
import type { Amount, GameId, SeatId } from '../../wire/basics';
import type { BuyInLimits } from '../../wire/http/inGame';

/** The amounts of a slider, by its positions: 0 to `steps`. */
export interface AmountScale {
  min: Amount;
  max: Amount;
  steps: number;
  amountAt(position: number): Amount;
}

export interface BuyInScale extends AmountScale {
  /** The position at which the slider stands at first. */
  start: number;
  /** The tax on an amount: the player pays it besides the chips. */
  taxOf(amount: Amount): Amount;
  /** True when there is no amount for this player, since his balance doesn't pay for the least one. */
  isTooDear: boolean;
}

type Limits = Pick<BuyInLimits, 'minChips' | 'maxChips' | 'units'> & Partial<BuyInLimits>;

/**
 * The positions at which the slider stands at first, for a seat and for that of the banker; without the second, both
 * are the same. At all other games it stands at the least amount.
 */
const STARTS: { [Game in GameId]?: [seat: number, banker?: number] } = {
  [GameType.Masuk11]: [4],
  [GameType.PotCeme]: [4],
  [GameType.RotatingBankerCeme]: [48],
  [GameType.FixedBankerCeme]: [4, 28],
  [GameType.BankerPoker]: [4, 22],
  [GameType.PokerCeme]: [4],
};

/** The smallest step of the slider where the launch wants round amounts. */
const ROUND_UNIT = 1000;

/** With a maximum below the minimum there is only the minimum, which the server may refuse. */
export function buyInScale(limits: Limits, { gameId, seatId }: { gameId: GameId; seatId: SeatId }, isTopUp: boolean) {
  const unit = $app.lgParamSetting.topupRound ? ROUND_UNIT : Number(limits.units);
  const [min, max] = range(limits);
  // The steps of the slider grow with the amount. Without `velkarmode` they are equal at poker tables, and the slider
  // begins at the least amount at all games.
  const hasEqualSteps = !$app.velkarmode && $app.pokerGameIds.includes(gameId);
  const steps = hasEqualSteps ? Math.max(0, ceilTo(roundTo((max - min) / unit, 6), 0)) : getSliderSteps(min, max, unit);
  const [seatStart, bankerStart = seatStart] = ($app.velkarmode && STARTS[gameId]) || [0];
  const rate = Number(limits.buyInTaxRate) || 0;

  // There is no tax on the chips that the player brings back to the table.
  const taxOf = (amount: Amount) =>
    roundUp((Math.max(0, isTopUp ? amount : amount - (limits.leaveAmount ?? 0)) * rate) / 100, 2);
  const balance = balanceAtTable(limits);

  const scale: BuyInScale = {
    min,
    max,
    steps,
    start: Math.min(steps, isBankSeat(gameId, seatId) ? bankerStart : seatStart),
    amountAt(position) {
      if (position <= 0) return min;
      if (position >= steps) return max;
      return hasEqualSteps ? roundTo(min + position * unit, 2) : Number(getMappingValue(position, unit, min, max));
    },
    taxOf,
    isTooDear: (max <= 0 || max < min) && (balance <= 0 || balance < roundTo(min + taxOf(min), 2)),
  };
  return scale;
}

/**
 * The least and the highest amount, as a rule in whole cents, or in whole chips with the launch flag for round amounts.
 */
function range(limits: Limits): [min: Amount, max: Amount] {
  const { minChips, leaveAmount = 0 } = limits;
  const most = affordable(limits);
  const [min, max] = [roundUp(minChips, 2), Math.max(roundDown(most, 2), leaveAmount)];
  // A player may have left the table with a fraction of a cent, and has to bring back exactly that.
  if (min > max && minChips <= Math.max(most, leaveAmount)) return [minChips, minChips];
  const [roundMin, roundMax] = [ceilTo(min, 0), floorTo(max, 0)];
  return $app.lgParamSetting.topupRound && roundMin <= roundMax ? [roundMin, roundMax] : [min, max];
}

/**
 * The server's maximum or, where the balance doesn't pay for that with its tax, the highest whole number for which it
 * does. Without a tax the server's maximum holds, whatever the balance.
 */
function affordable(limits: Limits): Amount {
  const { maxChips, buyInTaxRate = 0 } = limits;
  const taxFactor = 1 + (Number(buyInTaxRate) || 0) / 100;
  const balance = balanceAtTable(limits);
  return taxFactor <= 1 || roundTo(maxChips * taxFactor, 6) <= balance ? maxChips : wholeTimes(balance, taxFactor);
}

/** The player's credit, in the currency of the table. */
export function balanceAtTable({ balance = 0, ...limits }: Partial<BuyInLimits>): Amount {
  return exchangeRate(limits) === 1 ? balance : inTableCurrency(balance, limits);
}
