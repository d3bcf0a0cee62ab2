import { expect, test } from 'vitest';
import { deck } from '../../../../service/tables/room/cards';
import { GameType } from '../../../app/GameType';
import { OfferedPot } from './Offer';
import { insuranceAmounts, readPot, type ToldPot } from './pots';
import { canToggle, mandatoryOf, payoutOf, QUICK_BUTTONS, shownOdds, type Terms } from './premiums';

/** The odds for one out, for two outs, and so on. */
const ODDS = [30, 15, 10, 7, 6, 5, 4, 3.5, 3, 2.5, 2.2, 2, 1.8, 1.6, 1.5, 1.4, 1.3, 1.2, 1.1, 1];

/**
 * The odds of a table that lists them for up to so many outs, and only for two players (`p2`). `notInsurance` is the
 * lowest at which a pot is offered; on the turn, a `maxPremium` of 3 caps two quick premiums at a third of the pot.
 */
function oddsUpTo(outs: number): Terms['odds'] {
  const odds = Object.fromEntries(ODDS.slice(0, outs).map((odd, index) => [index + 1, odd]));
  return { notInsurance: 1, p2: { turn: odds, river: odds, maxPremium: 3 } };
}

/**
 * A pot of 1210 that is offered to the player himself, with 7 outs that cost the lead and none that split the pot,
 * unless the test says something else. With `mode` 2 the table sells one premium for the outs that are ticked, with 1
 * one for each group of outs.
 */
function offered(terms: Partial<Terms> = {}, pot: ToldPot = {}, [lead, chop] = [7, 0]): OfferedPot {
  const outs = { takeLead: deck().slice(0, lead), chop: deck().slice(lead, lead + chop), winnerUids: [] };
  const usual = { pot: 1210, tax: 10, notFold: 2, targetSeatId: 2, fromSeatId: [1, 2], contribution: [810, 400], outs };
  const record = readPot({ ...usual, maxPremiumMap: { all: 400, takeLead: 400, chop: 0 }, ...pot }, 0);
  const table: Terms = {
    gameId: GameType.Holdem1,
    street: 'TURN',
    mode: 2,
    odds: oddsUpTo(20),
    decimal: 0,
    smallBlind: 10,
    ownTurns: new Set([0]),
  };
  return new OfferedPot({ ...table, ...terms }, record, true);
}

const river = { street: 'RIVER' } as const;
/** The highest premiums of a pot, by the outs that are insured. */
const maxima = (all: number, takeLead = all, chop = 0) => ({ maxPremiumMap: { all, takeLead, chop } });

/**
 * `premiums` are those of the quick buttons, in the order of `QUICK_BUTTONS`. In the first case, 7 outs have odds of 4:
 * a premium of 100 pays the 400 that the leader has put in, one of 150 half of the pot, which is 1200 after tax, and
 * with one of 240 he wins 960 whether an out comes or not.
 */
test.each<[title: string, OfferedPot, premiums: number[]]>([
  ['on the turn', offered(), [100, 240, 150, 400]],
  // The button for half of the pot may ask for more than the maximum, at which the slider ends.
  ['on the turn, a third of the pot caps the constant profit', offered({}, {}, [19, 0]), [363, 400, 545, 400]],
  ['on the river', offered(river, { pot: 1500, tax: 0, contribution: [1000, 500] }), [125, 300, 187, 400]],
  [
    'break-even pays no more than the pot',
    offered(river, { pot: 400, tax: 0, contribution: [0, 500] }),
    [100, 80, 50, 400],
  ],
  // The 40 for the turn, and 10 more to cover them on the river, come off the pot before the constant profit is found.
  [
    'the turn has cost something',
    offered(river, { turnInsurance: { amount: 40, mandatoryAmount: 0 }, mandatoryTurnAmount: 10 }),
    [100, 230, 150, 400],
  ],
  [
    'the turn has cost somebody else something',
    offered({ ...river, ownTurns: new Set() }, { turnInsurance: { amount: 40, mandatoryAmount: 0 } }),
    [100, 240, 150, 400],
  ],
  // Here chips have cents, but the maximum has one decimal only.
  [
    'with cents',
    offered({ decimal: 2 }, { pot: 12.1, tax: 0.1, contribution: [8, 4.1], ...maxima(3.97) }),
    [1.03, 2.4, 1.5, 3.9],
  ],
  // Here the constant profit is that of the pot before tax, and the maximum is what pays the whole pot after tax.
  ['a premium for the lead alone', offered({ mode: 1 }), [100, 242, 150, 300]],
])('quick premiums: %s', (_, { covers: [cover] }, expected) => {
  expect(QUICK_BUTTONS.map((name) => cover?.quick[name])).toEqual(expected);
});

test.each<[OfferedPot, premium: number, payout: number]>([
  [offered(), 37, 148],
  [offered({}, { pot: 1000 }), 30, 120],
  // Near 37 the slider has steps of 1, also where chips have cents: what is just above 37 becomes 38.
  [offered({ decimal: 2, smallBlind: 0.05 }, { pot: 1234.5 }), 38, 152],
  [offered({}, maxima(20), [8, 0]), 20, 70],
  [offered({}, { maxPremiumMap: undefined as never }), 0, 0],
])('on the slider, the first premium is three per cent of the pot, or the maximum (%#)', (pot, premium, payout) => {
  expect([pot.choice.amount, payoutOf(pot.terms, pot.covers[0]!, pot.choice.amount)]).toEqual([premium, payout]);
});

test.each<[title: string, OfferedPot, odds: number, isOffered: boolean]>([
  // With more than 16 outs at 6+, the odds of 16 are shown, but nothing is sold.
  ['18 outs at 6+', offered({ gameId: GameType.Holdem6, odds: oddsUpTo(16) }, {}, [18, 0]), 1.4, false],
  ['18 outs at hold’em', offered({}, {}, [18, 0]), 1.2, true],
  ['odds below the table’s', offered({ odds: { ...oddsUpTo(20), notInsurance: 1.5 } }, {}, [10, 6]), 1.4, false],
  ['no outs', offered({}, {}, [0, 0]), 0, false],
  ['more players than the table lists', offered({}, { notFold: 4 }), 0, false],
])('the odds, and whether there is an offer: %s', (_, pot, odds, isOffered) => {
  expect([shownOdds(pot.terms, pot.record, pot.choice), pot.covers.length > 0]).toEqual([odds, isOffered]);
});

test('a buyer who leaves out some outs has to insure his premium against them, and one group always stays', () => {
  const pot = offered({ decimal: 2 }, maxima(300, 200, 100), [4, 2]);
  // The player is the buyer himself, as the last value says.
  const mandatory = () => mandatoryOf(pot.terms, pot.record, pot.choice, true);
  pot.choose('amount', 250);
  expect([mandatory(), pot.total]).toEqual([0, 250]);
  pot.tick('lead', false);
  expect([pot.choice.amount, pot.covers[0]?.odds, mandatory(), pot.total]).toEqual([100, 15, 14.29, 114.29]);
  expect(canToggle(pot.terms, pot.record, pot.choice, 'chop')).toBe(false);
  // User 7 buys (`true`). His order lists all outs, and counts those that he insures.
  expect(pot.order(7, true)).toMatchObject({ amount: 100, leadOuts: 0, chopOuts: 2, selectedOuts: { length: 6 } });
});

test.each<[pot: ToldPot, maximum: number]>([
  [maxima(300, 200, 100), 200],
  [maxima(300, 300, 100), 300],
])('the maximum without the chop outs (%#)', (maxima, expected) => {
  const pot = offered({}, maxima, [4, 2]);
  pot.tick('chop', false);
  expect(pot.covers[0]?.quick.maximum).toBe(expected);
});

/**
 * A pot on the river, whose turn card was insured for 37 and 3. The 10 that cover this on the river are due when the
 * player has decided, or when it is too late to.
 */
const afterTurn = { turnInsurance: { amount: 37, mandatoryAmount: 3 }, mandatoryTurnAmount: 10 };

test.each<[title: string, ToldPot, circumstances: object, cost: number]>([
  ['undecided', { mandatoryAmount: 5 }, {}, 0],
  // What has to be bought besides is due as soon as there is an `amount`, even null.
  ['undecided, as null', { amount: null, mandatoryAmount: 5 }, {}, 5],
  ['bought', { amount: 50, mandatoryAmount: 5 }, {}, 55],
  ['the river is open', afterTurn, river, 40],
  ['the river is over', afterTurn, { ...river, isOver: true }, 50],
  ['the river is given up', { ...afterTurn, amount: 0 }, river, 50],
  ['the turn has paid out', afterTurn, { ...river, hits: [{ hit: 0 }, { hit: 1 }] }, 0],
  [
    'the turn has paid out, the river is bought',
    { ...afterTurn, amount: 50 },
    { ...river, hits: [{}, { hit: 1 }] },
    50,
  ],
  ['two premiums', { leadAmount: 7, chopAmount: 2 }, { hasTwoPremiums: true }, 9],
])('the cost that stands under the board: %s', (_, pot, circumstances, expected) => {
  const amounts = insuranceAmounts([{ ...pot, potId: 1 }], {
    street: 'TURN',
    hasTwoPremiums: false,
    decimal: 0,
    ...circumstances,
  });
  // The amounts stand in the order of the pots' ids. Only pot 1 is told here, so pot 0 has cost nothing.
  expect(amounts.slice(0, 2)).toEqual([0, expected]);
});
