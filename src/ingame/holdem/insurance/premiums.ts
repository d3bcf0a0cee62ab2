import { isSet } from '../../../app/flags';
import { isGame } from '../../../app/GameType';
import { roundDown, roundTo, roundUp } from '../../../app/texts/numbers';
import { getInsMinValueByStake, insCalculateSteps, type PremiumScale } from '../../../app/texts/scales';
import type { Amount, GameId } from '../../../wire/basics';
import type { InsuranceOdds, InsurancePot, Premiums } from '../../../wire/insurance';
import { numberOf, outsOf, premiumOf, type Street, sumOf } from './pots';

/** How a table sells insurance against the next card. */
export interface Terms {
  gameId: GameId;
  street: Street;
  /** One of `InsuranceMode`. */
  mode: number;
  odds: InsuranceOdds;
  /** The number of decimals of amounts. */
  decimal: number;
  smallBlind: Amount;
  /** The pots whose turn card the player could insure himself. */
  ownTurns: ReadonlySet<number>;
}

/** A group of outs: `lead` cost the leader the pot, `chop` split it. */
export type OutGroup = 'lead' | 'chop';

/** What a buyer has set for a pot, and not bought yet. */
export type Choice = Readonly<Record<OutGroup, boolean> & Record<keyof Premiums, Amount>>;

/** The buttons that set a premium with one tap, by the text keys of their captions. */
export const QUICK_BUTTONS = ['break-even', 'constant profit', '1/2 pot', 'maximum'] as const;
export type QuickButton = (typeof QUICK_BUTTONS)[number];

/** A premium that can be bought for a pot, with what it covers. */
export interface Cover {
  /** The field in which the premium is sent. */
  part: keyof Premiums;
  odds: number;
  /** The steps of the slider. */
  scale: PremiumScale;
  /** What each quick button asks for, before it is put on a step of the slider. */
  quick: Record<QuickButton, Amount>;
}

/** Whether the table sells a premium each against losing the lead and against a tie. */
export const hasTwoPremiums = ({ mode }: Pick<Terms, 'mode'>) => mode === 1;

/** Whether the table sells one premium, and the buyer may leave out a group of outs. */
export const canLeaveOut = ({ mode }: Pick<Terms, 'mode'>) => mode === 2;

/**
 * The odds that the table lists for so many outs; 0 when it lists none. It has a list for each number of players who
 * are left in the pot: `p2`, `p3` and so on.
 */
function listedOdds({ odds, street }: Terms, pot: InsurancePot, outs: number): number {
  return numberOf(odds[`p${pot.notFold}`]?.[street === 'TURN' ? 'turn' : 'river']?.[outs]);
}

/** The odds for so many outs. The lists end at 16 outs for 6+ and 5+, else at 20: more outs have the last odds. */
export function oddsOf(terms: Terms, pot: InsurancePot, outs: number): number {
  return listedOdds(terms, pot, Math.min(outs, isGame(terms.gameId, 'Holdem6', 'Holdem10') ? 16 : 20));
}

/** How many outs of each group are insured. */
export function tickedOuts({ outs }: InsurancePot, choice: Choice): { leadOuts: number; chopOuts: number } {
  return { leadOuts: choice.lead ? outs.takeLead.length : 0, chopOuts: choice.chop ? outs.chop.length : 0 };
}

/** The odds of the outs that are ticked, taken together. */
export function shownOdds(terms: Terms, pot: InsurancePot, choice: Choice): number {
  const { leadOuts, chopOuts } = tickedOuts(pot, choice);
  return oddsOf(terms, pot, leadOuts + chopOuts || outsOf(pot).length);
}

/**
 * Whether a group of outs can be ticked or unticked. One group always stays ticked, and both do when all outs together
 * pay less than the premium. That looks at the odds of 16 outs at most, at every game.
 */
export function canToggle(terms: Terms, pot: InsurancePot, choice: Choice, group: OutGroup): boolean {
  const otherOuts = tickedOuts(pot, choice)[group === 'lead' ? 'chopOuts' : 'leadOuts'];
  return canLeaveOut(terms) && otherOuts > 0 && (listedOdds(terms, pot, Math.min(outsOf(pot).length, 16)) || 1) >= 1;
}

/** The highest premium for the outs that are ticked. */
export function maxPremium(pot: InsurancePot, choice: Choice): Amount {
  const { all, takeLead, chop } = pot.maxPremiumMap;
  const { leadOuts, chopOuts } = tickedOuts(pot, choice);
  // Where one group alone allows as much as all outs, the maximum is the same whatever is ticked.
  if (all === takeLead || all === chop) return all;
  return !chopOuts ? takeLead : leadOuts ? all : chop;
}

/**
 * What can be bought for a pot; nothing where its odds are unknown. Where a pot has only one premium, nothing is sold
 * at too low odds either, nor for more outs than the table lists.
 */
export function coversOf(terms: Terms, pot: InsurancePot, choice: Choice): Cover[] {
  if (!pot.pot) return [];
  if (hasTwoPremiums(terms)) {
    const groups = [['leadAmount', pot.outs.takeLead] as const, ['chopAmount', pot.outs.chop] as const];
    return groups.flatMap(([part, outs]) => groupCover(terms, pot, part, oddsOf(terms, pot, outs.length)) ?? []);
  }
  const oddsOfAll = listedOdds(terms, pot, outsOf(pot).length);
  const odds = shownOdds(terms, pot, choice);
  if (!oddsOfAll || !odds || oddsOfAll < numberOf(terms.odds.notInsurance)) return [];
  // Where chips have cents, the maximum has one decimal.
  const most = roundDown(maxPremium(pot, choice), terms.decimal && 1);
  const quick = { ...quickPremiums(terms, pot, odds, oddsOfAll), maximum: most };
  return [{ part: 'amount', odds, scale: scaleOf(terms, most), quick }];
}

/** The premiums of the quick buttons, without that of "maximum". */
function quickPremiums(terms: Terms, pot: InsurancePot, odds: number, oddsOfAll: number) {
  const { decimal, street, ownTurns } = terms;
  const round = (x: number) => roundAmount(x, decimal);
  const potAfterTax = sumOf(pot.pot, -pot.tax);
  // On the turn, break-even and constant profit are at most the pot, less its tax, divided by `maxPremium`.
  const divisor = numberOf(terms.odds[`p${pot.notFold}`]?.maxPremium);
  const cap = street === 'TURN' && divisor ? round(potAfterTax / divisor) : potAfterTax;
  const breakEven = Math.min(round(stakeOf(pot) / odds), cap);
  // For a constant profit on the river, the player's premium for the turn, and the one that covers it on the river, are
  // taken off the pot, unless the server sets `mandatoryTurnOnly`.
  const countsTurn = ownTurns.has(pot.potId) && !isSet(pot.mandatoryTurnOnly);
  const turnCost = countsTurn && pot.turnInsurance && sumOf(pot.turnInsurance.amount, pot.mandatoryTurnAmount);
  // The premium for a constant profit is that for all outs, even if the buyer has left some out. On the river it is in
  // whole chips, also where they have cents.
  const profit =
    street === 'TURN'
      ? round(potAfterTax / (oddsOfAll + 1))
      : roundDown((potAfterTax - numberOf(turnCost)) / (oddsOfAll + 1), 0);
  return {
    // Its payout is at most the pot.
    'break-even': roundDown(
      Math.min(potAfterTax < breakEven * odds ? round(potAfterTax / odds) : breakEven, potAfterTax),
      decimal,
    ),
    'constant profit': roundDown(Math.min(profit, cap), decimal),
    '1/2 pot': roundDown(potAfterTax / odds / 2, decimal),
  };
}

/** The premium against one group of outs, where each group has its own. */
function groupCover(terms: Terms, pot: InsurancePot, part: keyof Premiums, odds: number): Cover | undefined {
  if (!odds) return undefined;
  const { decimal, street } = terms;
  const most = roundAmount(roundAmount(pot.pot - pot.tax, decimal) / odds, decimal);
  // On the turn, break-even and constant profit are at most a third of the pot.
  const capped = (x: number) => roundDown(Math.min(x, street === 'TURN' ? pot.pot / 3 : x, most), decimal);
  const quick = {
    'break-even': capped(stakeOf(pot) / odds),
    'constant profit': capped(pot.pot / (odds + 1)),
    '1/2 pot': roundDown(most / 2, decimal),
    maximum: most,
  };
  return { part, odds, scale: scaleOf(terms, most), quick };
}

/** Rounds to cents where chips have them, else down to whole chips. */
const roundAmount = (x: number, decimal: number) => (decimal ? roundTo(x, 2) : roundDown(x, 0));

/** The steps of the slider up to the premium `most`. */
const scaleOf = ({ smallBlind, decimal }: Terms, most: Amount) =>
  insCalculateSteps(getInsMinValueByStake(roundDown(smallBlind, decimal)), most, decimal);

/** What the leader has put into the pot. */
export const stakeOf = ({ contribution, fromSeatId, targetSeatId }: InsurancePot): Amount =>
  contribution[fromSeatId.indexOf(Number(targetSeatId))] ?? 0;

/** The lowest premium on the slider that covers this one, or else the highest there is. */
export const onScale = ({ scale }: Cover, premium: Amount) => scale.valueToPremium(scale.premiumToValue(premium));

/**
 * The choice to begin with: all outs are insured, for about three per cent of the pot. Where the table sells two
 * premiums, neither is set.
 */
export function firstChoice(terms: Terms, pot: InsurancePot): Choice {
  return withTick(terms, pot, { lead: true, chop: true, amount: 0, leadAmount: 0, chopAmount: 0 }, 'lead', true);
}

/**
 * The choice after a group of outs is ticked or unticked. Other outs have another maximum: a premium that was set stays
 * as near as it can to what it was; if none was set, it is about three per cent of the pot. Where the table sells two
 * premiums, nothing changes.
 */
export function withTick(terms: Terms, pot: InsurancePot, before: Choice, group: OutGroup, isTick: boolean): Choice {
  if (hasTwoPremiums(terms)) return before;
  const choice = { ...before, [group]: isTick };
  const [cover] = coversOf(terms, pot, choice);
  const premium = choice.amount || roundUp(pot.pot * 0.03, terms.decimal && 1);
  return { ...choice, amount: cover ? onScale(cover, premium) : 0 };
}

/** What a premium pays when one of its outs comes. */
export const payoutOf = ({ decimal }: Terms, { odds }: Cover, premium: Amount) => roundDown(premium * odds, decimal);

/**
 * The price of what has to be bought with the premium: insurance against the outs that are left out and, on the river,
 * what covers the premium of the turn. On the river, only the buyer himself sees it.
 */
export function mandatoryOf(terms: Terms, pot: InsurancePot, choice: Choice, isOwn: boolean): Amount {
  const isRiver = terms.street === 'RIVER';
  if (hasTwoPremiums(terms) || (isRiver && !isOwn)) return 0;
  const { leadOuts, chopOuts } = tickedOuts(pot, choice);
  const odds = listedOdds(terms, pot, outsOf(pot).length - leadOuts - chopOuts);
  return roundUp(sumOf(odds && choice.amount / odds, isRiver && pot.mandatoryTurnAmount), terms.decimal);
}

/** All that the buyer pays: his premium, and what has to be bought with it. */
export function totalOf(terms: Terms, pot: InsurancePot, choice: Choice, isOwn: boolean): Amount {
  return sumOf(premiumOf(choice), mandatoryOf(terms, pot, choice, isOwn));
}
