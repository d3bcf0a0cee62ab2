import { isSet } from '../../../app/flags';
import { roundDown, roundTo } from '../../../app/texts/numbers';
import type { Amount, Card, Flag } from '../../../wire/basics';
import type { InsurancePot, Premiums } from '../../../wire/insurance';

/** The card that is insured against. */
export type Street = 'TURN' | 'RIVER';

/** The most pots of a hand: the main pot and seven side pots. */
export const MOST_POTS = 8;

/** A pot as the server tells it: any field may be left out. */
export type ToldPot = Partial<InsurancePot>;

/** The record of a pot. What it needs and the server has left out is 0, or an empty list. */
export function readPot(told: ToldPot, potId: number): InsurancePot {
  const { takeLead = [], chop = [], winnerUids = [] } = told.outs ?? {};
  const maxPremiums = told.maxPremiumMap;
  return {
    mandatoryAmount: 0,
    ...told,
    potId,
    pot: numberOf(told.pot),
    tax: numberOf(told.tax),
    notFold: numberOf(told.notFold),
    fromSeatId: (told.fromSeatId ?? []).map(Number),
    contribution: (told.contribution ?? []).map(numberOf),
    outs: { takeLead, chop, winnerUids },
    maxPremiumMap: {
      all: numberOf(maxPremiums?.all),
      takeLead: numberOf(maxPremiums?.takeLead),
      chop: numberOf(maxPremiums?.chop),
    },
  };
}

/** Reads a number, such as an amount. What is not told counts as nothing. */
export const numberOf = (amount: unknown): Amount => Number(amount) || 0;

/** Adds amounts up; one that is not told counts as nothing. */
export const sumOf = (...amounts: unknown[]) =>
  amounts.reduce<Amount>((all, one) => roundTo(all + numberOf(one), 6), 0);

/** Whether the pot has a leader, who may insure it. */
export const hasTarget = ({ targetUid }: ToldPot) => targetUid != null && targetUid !== '';

/** The cards that would cost the leader the pot, or a part of it. */
export const outsOf = ({ outs }: InsurancePot): Card[] => [...outs.takeLead, ...outs.chop];

/**
 * What is told of a pot, with only the premiums that this kind of table sells: one for each pot, or one for losing the
 * lead and one for a tie.
 */
export function soldAs<Told extends Premiums>(hasTwoPremiums: boolean, told: Told): Told {
  const { amount, ...withTwoPremiums } = told;
  const { leadAmount, chopAmount, ...withOnePremium } = told;
  return (hasTwoPremiums ? withTwoPremiums : withOnePremium) as Told;
}

/** Whether insurance has been bought or given up. */
export const isDecided = ({ amount, leadAmount, chopAmount }: Premiums) => (amount ?? leadAmount ?? chopAmount) != null;

/** The premiums of a pot, in one sum. */
export const premiumOf = ({ amount, leadAmount, chopAmount }: Premiums) => sumOf(amount, leadAmount, chopAmount);

/** All that the insurance of a pot costs on this street, with what had to be bought. */
export const streetCost = (pot: ToldPot) => sumOf(premiumOf(pot), pot.mandatoryAmount, pot.mandatoryTurnAmount);

/** What the cost of insurance depends on besides the pot. */
interface Circumstances {
  street: Street;
  hasTwoPremiums: boolean;
  /** The number of decimals of amounts. */
  decimal: number;
  /** True when nobody can buy any more: `mandatoryTurnAmount` is then due without a decision, too. */
  isOver?: boolean;
  /** Whether the insurance of the turn has paid out, by pot. */
  hits?: readonly ({ hit?: Flag } | null)[];
}

/** What the insurance of each pot has cost, by the number of the pot. The marks under the board tell it. */
export function insuranceAmounts(pots: readonly ToldPot[], circumstances: Circumstances): Amount[] {
  return Array.from({ length: MOST_POTS }, (_, potId) => {
    const pot = pots.find((each) => Number(each.potId) === potId);
    return pot ? roundDown(costOf(pot, potId, circumstances), circumstances.decimal) : 0;
  });
}

/** What the insurance of a pot has cost in this hand. */
function costOf(pot: ToldPot, potId: number, { street, hasTwoPremiums, isOver, hits }: Circumstances): Amount {
  const turn = street === 'RIVER' ? pot.turnInsurance : undefined;
  // `hits` doesn't tell which of two premiums has paid out, so both count as the server tells them.
  if (hasTwoPremiums) return sumOf(pot.leadAmount, pot.chopAmount, turn?.leadAmount, turn?.chopAmount);
  // What is mandatory counts as soon as the server tells an `amount`, even if that is null because nothing is decided.
  const isDue = pot.amount !== undefined;
  const thisStreet = sumOf(pot.amount, isDue && pot.mandatoryAmount);
  // The insurance of the turn counts only if it has paid nothing out.
  return turn && !isSet(hits?.[potId]?.hit)
    ? sumOf(thisStreet, turn.amount, turn.mandatoryAmount, (isDue || isOver) && pot.mandatoryTurnAmount)
    : thisStreet;
}
