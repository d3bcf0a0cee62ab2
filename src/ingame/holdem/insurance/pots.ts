import { roundDown, roundTo } from '../../../app/texts/numbers';
import type { Amount, Card, Flag } from '../../../wire/basics';
import type { InsurancePot, Premiums } from '../../../wire/insurance';

/** The card that is insured against. */
export type Street = 'TURN' | 'RIVER';

/** The most pots of a hand: the main pot and seven side pots. */
export const MOST_POTS = 8;

/** A pot as far as an answer tells of it. */
export type ToldPot = Partial<InsurancePot>;

/** A pot of an offer, whatever the server has left out of it. */
export function readPot(told: ToldPot, potId: number): InsurancePot {
  const { takeLead = [], chop = [], winnerUids = [] } = told.outs ?? {};
  const most = told.maxPremiumMap;
  return {
    mandatoryAmount: 0,
    ...told,
    potId,
    pot: money(told.pot),
    tax: money(told.tax),
    notFold: Number(told.notFold),
    fromSeatId: (told.fromSeatId ?? []).map(Number),
    contribution: (told.contribution ?? []).map(money),
    outs: { takeLead, chop, winnerUids },
    maxPremiumMap: { all: money(most?.all), takeLead: money(most?.takeLead), chop: money(most?.chop) },
  };
}

/** Reads an amount. What is not told counts as nothing. */
export const money = (amount: unknown): Amount => Number(amount) || 0;

/** Adds amounts up; one that is not told counts as nothing. */
export const added = (...amounts: unknown[]) => amounts.reduce<Amount>((all, one) => roundTo(all + money(one), 6), 0);

/** Whether the pot has a leader, who may insure it. */
export const hasTarget = ({ targetUid }: ToldPot) => targetUid != null && targetUid !== '';

/** The cards that would cost the leader the pot, or a part of it. */
export const outsOf = ({ outs }: InsurancePot): Card[] => [...outs.takeLead, ...outs.chop];

/** Keeps the premiums of this kind of table. What is told of the other kind says nothing. */
export function soldAs<Told extends Premiums>(isAdvanced: boolean, told: Told): Told {
  const { amount, ...withTwoPremiums } = told;
  const { leadAmount, chopAmount, ...withOnePremium } = told;
  return (isAdvanced ? withTwoPremiums : withOnePremium) as Told;
}

/** Whether insurance has been bought or given up. */
export const isDecided = ({ amount, leadAmount, chopAmount }: Premiums) => (amount ?? leadAmount ?? chopAmount) != null;

/** The premiums of a pot, in one sum. */
export const premiumOf = ({ amount, leadAmount, chopAmount }: Premiums) => added(amount, leadAmount, chopAmount);

/** All that the pot costs on this street, with what had to be bought. */
export const purchased = (pot: ToldPot) => added(premiumOf(pot), pot.mandatoryAmount, pot.mandatoryTurnAmount);

/** What the cost of a pot depends on, besides the pot. */
interface Circumstances {
  street: Street;
  isAdvanced: boolean;
  decimal: number;
  /** True when nobody can buy any more: what is mandatory is due. */
  isOver?: boolean;
  /** Whether the insurance of the turn has paid out, by pot. */
  hits?: readonly ({ hit?: Flag } | null)[] | undefined;
}

/** The premiums that stand under the pots, by pot: all that the hand has cost so far. */
export function insuranceAmounts(pots: readonly ToldPot[], circumstances: Circumstances): Amount[] {
  return Array.from({ length: MOST_POTS }, (_, potId) => {
    const pot = pots.find((each) => Number(each.potId) === potId);
    return pot ? roundDown(costOf(pot, potId, circumstances), circumstances.decimal) : 0;
  });
}

/** What the insurance of a pot has cost in this hand; nothing when it has paid out. */
function costOf(pot: ToldPot, potId: number, { street, isAdvanced, isOver, hits }: Circumstances): Amount {
  const turn = street === 'RIVER' ? pot.turnInsurance : undefined;
  if (isAdvanced) return added(pot.leadAmount, pot.chopAmount, turn?.leadAmount, turn?.chopAmount);
  if (Number(hits?.[potId]?.hit)) return 0;
  const isDue = pot.amount !== undefined;
  const thisStreet = added(pot.amount, isDue && pot.mandatoryAmount);
  return turn
    ? added(thisStreet, turn.amount, turn.mandatoryAmount, (isDue || isOver) && pot.mandatoryTurnAmount)
    : thisStreet;
}
