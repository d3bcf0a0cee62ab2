import { expect, test } from 'vitest';
import { GameType } from '../../../src/app/GameType';
import type { Card, SeatId } from '../../../src/wire/basics';
import { insuranceOdds as odds } from '../../tableRules';
import type { HandPot } from '../betting/rules';
import { card, readCards } from '../room/cards';
import {
  buy,
  coverTurn,
  insuranceModes,
  type NoInsurance,
  noInsuranceReasons,
  settle,
  type TableView,
  type Terms,
  termsOf,
} from './insurance';

/** Aces lead against knaves and a pair of kings. */
const hands = new Map<SeatId, Card[]>([
  [1, readCards('JD JC')],
  [2, readCards('AS AH')],
  [3, readCards('KH QH')],
]);
const view: TableView = {
  gameId: GameType.Holdem1,
  street: 'TURN',
  odds,
  smallestPot: 200,
  board: readCards('KS 7D 2C'),
  hands,
};
// Seat 0 has paid 10 and folded; seat 1 had fewer chips than the others, and has no share in the side pot.
const main: HandPot = { pot: 1210, fromSeatId: [0, 1, 2, 3], contribution: [10, 400, 400, 400], contenders: [1, 2, 3] };
const side: HandPot = { pot: 400, fromSeatId: [2, 3], contribution: [200, 200], contenders: [2, 3] };
/** The house's share of the main pot. */
const tax = 10;

test('the leader is offered the cards that would cost the lead, and at most a third of the pot on the turn', () => {
  const terms = termsOf(view, main, tax) as Terms;
  expect(terms.lead).toMatchObject({ seatId: 2, chop: [] });
  expect(terms.lead.takeLead.map(({ alias }) => alias).sort()).toEqual(
    [...readCards('KD KC QS QD QC JS JH')].map(({ alias }) => alias).sort(),
  );
  expect(terms.most).toEqual({ all: 400, takeLead: 400, chop: 0 });
  expect(termsOf(view, side, 0)).toMatchObject({ most: { all: 133 } });
});

// A pot is insured only when the odds have an entry for its number of players, such as `p2` for two. `notInsurance` is
// the lowest odds at which it is insured, and the seven outs have odds of 4.
test.each<[string, Partial<TableView>, Partial<HandPot>, NoInsurance]>([
  ['too many players', { odds: { p2: odds.p2 } }, {}, noInsuranceReasons.moreThanThree],
  ['too small a pot', {}, { pot: 199 }, noInsuranceReasons.potTooSmall],
  ['two leaders', {}, { contenders: [2, 4] }, noInsuranceReasons.severalLeaders],
  ['nothing can happen', { board: readCards('AD AC 7D 2C') }, {}, noInsuranceReasons.noOuts],
  ['the odds are too low', { odds: { ...odds, notInsurance: 5 } }, {}, noInsuranceReasons.oddsTooLow],
])('no insurance: %s', (_, table, pot, reason) => {
  const tied = pot.contenders ? new Map([...hands, [4, readCards('AD AC')]]) : hands;
  expect(termsOf({ ...view, hands: tied, ...table }, { ...main, ...pot }, tax)).toBe(reason);
});

test('an insured card pays the premium times the odds, any other costs it', () => {
  const terms = termsOf(view, main, tax) as Terms;
  const buyFor = (amount: number) =>
    buy(GameType.Holdem1, insuranceModes.classic, terms, { amount, lead: true, chop: true });
  expect(buyFor(401)).toBeUndefined();
  const [cover] = buyFor(37) ?? [];
  if (!cover) throw new Error('not covered');
  // The odds for seven outs are 4.
  expect(settle(cover, card('D', 13))).toBe(148);
  expect(settle(cover, card('S', 4))).toBe(-37);
  // On the river the 37 chips that the turn's premium has cost are insured: at odds of 4 this takes a premium of 9.25
  // chips, rounded up.
  const [due] = coverTurn(GameType.Holdem1, terms, 37);
  expect(due).toMatchObject({ premium: 10, odds: 4 });
});
