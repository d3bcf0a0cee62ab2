import { readFileSync } from 'node:fs';
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { insuranceOdds } from '../../../../service/tableRules';
import { readCards } from '../../../../service/tables/room/cards';
import { GameType } from '../../../app/GameType';
import { notices, openTable, passSeconds, play, type Said, setStage } from '../../../testing/harness';
import { hand, seating } from '../../../testing/holdemScenario';
import { canvasBox } from '../../canvas/application';
import type { Board } from '../../table/Board';
import { Holdem } from '../Holdem';
import './dialog/dialog';

const setMyGems = vi.fn();

beforeAll(() => {
  setStage({ setMyGems });
  const text = async () => readFileSync('public/dist/html/game_insurance.html', 'utf8');
  vi.stubGlobal('fetch', async () => ({ ok: true, text, json: async () => ({}) }));
  document.body.append(canvasBox);
});

const tables: Holdem[] = [];
afterEach(() => {
  for (const table of tables.splice(0)) table.destroy();
  notices();
});

/**
 * A pot that the player may insure, as the server offers it: two players are left in it, and with one of the `outs` he
 * loses the lead. `contribution` is what the seats of `fromSeatId` have paid into it.
 */
const pot = (potId: number, size: number, outs: string, more: object = {}) => ({
  potId,
  pot: size,
  notFold: 2,
  targetUid: 100,
  targetSeatId: 2,
  fromSeatId: [2, 3],
  contribution: [size / 2, size / 2],
  outs: { takeLead: readCards(outs), chop: [], winnerUids: [] },
  maxPremiumMap: { all: 400, takeLead: 400, chop: 0 },
  ...more,
});
const MAIN = pot(0, 1210, 'KD KC QS QD QC JS JH');
const SIDE = pot(1, 400, 'KD KC QS QD QC');
/** What makes a pot one that Cy, another player, can insure. */
const FOR_CY = { targetUid: 103, targetSeatId: 3 };
const offer = (pots: object[], countDownSeconds = 20): Said => ['promptTurnInsurance', { pots, countDownSeconds }];
/** The event that tells that the player has bought insurance for this premium; 0 gives it up. */
const bought = (potId: number, amount: number, pots: object[]): Said => [
  'turnInsuranceRes',
  { data: { uid: 100, potId, amount }, pots: pots.with(potId, { ...pots[potId], amount }) },
];
/** The event that tells where somebody's slider for the main pot is. */
const slider = (fromUserId: number, premium: number): Said => [
  'receiveRealTimeUpdateSliderBar',
  { nPot: 0, potId: '#sliderPot1', premium, fromUserId, fromSeatId: 3 },
];

/** The number of events until nobody can bet any more, and the hands lie open. */
const opened = hand.findIndex(([event]) => event === 'revealPrivateCards') + 1;

/** Opens a table at which nobody can bet any more and the turn card is still to come, and tells it these events. */
const atTheTurn = (...events: Said[]) => allIn(hand.slice(0, opened + 1), ...events);

/** Opens a table of club 1 (`ucid`) that sells insurance, plays the events of a hand there, and then tells it more. */
async function allIn(played: Said[], ...events: Said[]) {
  const seat = await openTable(Holdem, GameType.Holdem1, {
    token: { ucid: 1, insurance: insuranceOdds, gemCost: { addInsuranceTime: [{ gem: 10, sec: 10 }] } },
    tableInfo: { maxPersons: 6, forcedBet: '10/20', isInsurance: 1 },
  });
  tables.push(seat.table);
  await play(seat, [...seating, ...played]);
  await vi.dynamicImportSettled();
  await passSeconds(0.1);
  const dialog = canvasBox.querySelector('.modal-insurance') as HTMLElement;
  const hear = async (...more: Said[]) => {
    seat.tell(...more);
    await passSeconds(1);
  };
  if (events.length) await hear(...events);
  const click = (selector: string) => dialog.querySelector<HTMLElement>(selector)?.click();
  const read = (selector: string) => [...dialog.querySelectorAll(selector)].map(({ textContent }) => textContent);
  return { ...seat, dialog, hear, click, read, orders: () => seat.sent('buyTurnInsurance') };
}

test('one pot is bought and the next given up; a double tap buys once', async () => {
  const { dialog, tell, hear, click, read, orders, words, sent } = await atTheTurn(offer([MAIN, SIDE]));
  // The premium, which is three per cent of the pot, rounded up, the odds for its outs, and the payout.
  expect(read('.ins-sum b')).toEqual(['37', '4', '148']);
  await passSeconds(1);
  expect(sent('sendRealTimeUpdateSliderBar')).toMatchObject([{ nPot: 0, premium: 37, totalPurchaseAmount: '37' }]);

  click('.btn-right');
  click('.btn-right');
  tell(bought(0, 37, [MAIN, SIDE]));
  click('.btn-right');
  // The field `payout` has the premium as well.
  const selectedOuts = MAIN.outs.takeLead;
  expect(orders()).toEqual([{ uid: 100, potId: 0, amount: 37, payout: 37, leadOuts: 7, chopOuts: 0, selectedOuts }]);
  expect(read('.ins-sum b')).toEqual(['12', '6', '72']);
  expect(notices()).toEqual(['T#9: Me purchased 37 main pot insurance']);

  await passSeconds(1);
  click('.btn-left');
  expect(orders()[1]).toEqual({
    uid: 100,
    potId: 1,
    amount: 0,
    payout: 12,
    leadOuts: 0,
    chopOuts: 0,
    selectedOuts: [],
  });
  await hear(bought(1, 0, [{ ...MAIN, amount: 37 }, SIDE]), ['endTurnInsurance']);
  expect([dialog.hidden, notices()]).toEqual([true, ['T#9: Me gave up insurance']]);
  expect(words()).toContain('-37');

  const settled: Said = ['turnInsuranceSettled', [{ potId: 0, targetUid: 100, hit: 1, amount: 37 }]];
  await hear(['commonDeal', { cards: readCards('KD') }], settled, settled);
  await passSeconds(0.5);
  expect(notices()).toEqual(['Me hit insurance outs! ']);
  expect(words()).not.toContain('-37');
});

test.each<[title: string, answers: Said[], told: string[]]>([
  ['a premium too high', [['turnInsuranceRes', { code: -4 }]], ['Amount cannot exceed max premium.']],
  ['another refusal', [['turnInsuranceRes', { code: -55 }]], []],
  ['no answer', [], []],
])('after %s the player may try again', async (_, answers, told) => {
  const { hear, click, orders } = await atTheTurn(offer([MAIN]));
  click('.btn-right');
  await hear(...answers);
  // A decision without an answer can be sent again after three seconds, of which `hear` has taken one.
  if (!answers.length) await passSeconds(2.5);
  expect(notices()).toEqual(told);
  click('.btn-right');
  // The second order still waits for its answer: a third is not sent yet.
  await passSeconds(2.5);
  click('.btn-right');
  expect(orders()).toHaveLength(2);
});

test('only the buyer moves the slider that others watch, and nobody else moves the player’s own', async () => {
  const watcher = await atTheTurn(offer([{ ...MAIN, ...FOR_CY }]), slider(103, 100), slider(102, 400));
  expect(watcher.read('.ins-sum b')).toEqual(['100', '4', '400']);
  watcher.click('.btn-right');
  expect(watcher.orders()).toEqual([]);
  watcher.table.destroy();

  // The second event has the player's own number, as if it came from his slider.
  const buyer = await atTheTurn(offer([MAIN]), slider(103, 400), slider(100, 400));
  expect(buyer.read('.ins-sum b')[0]).toBe('37');
});

test('an offer without outs can only be closed', async () => {
  const { click, orders } = await atTheTurn(offer([{ ...MAIN, outs: undefined }]));
  click('.btn-right');
  click('.btn-left');
  expect(orders()).toMatchObject([{ amount: 0 }]);
});

test('the dialog cuts a long name, also one of digits that came as a number', async () => {
  const { table, hear, read } = await atTheTurn();
  Object.assign(table.seats.byUid(103)!.player!, { name: 812345678 });
  await hear(offer([MAIN]));
  expect(read('.ins-players .fan + span')).toEqual(['Me', '8123456..']);
});

test('more time is bought once; when it is up the dialog goes, and nothing is bought', async () => {
  const { dialog, tell, click, sent, orders } = await atTheTurn(offer([MAIN], 6));
  click('.ins-extend');
  tell(['extendInsuranceRes', { uid: 100, gemLeft: 990 }], ['extendInsurance', { extendSeconds: 10 }]);
  click('.ins-extend');
  expect([sent('extendInsurance').length, setMyGems.mock.lastCall]).toEqual([1, [990]]);
  await passSeconds(14);
  expect(dialog.hidden).toBe(false);
  await passSeconds(2);
  expect([dialog.hidden, orders()]).toEqual([true, []]);
});

test('more time that was paid for and not answered is ordered again only on a new line', async () => {
  const { cut, hear, click, sent } = await atTheTurn(offer([MAIN], 30));
  const ordersAfterClick = () => {
    click('.ins-extend');
    return sent('extendInsurance').length;
  };
  expect(ordersAfterClick()).toBe(1);
  await passSeconds(5);
  expect(ordersAfterClick()).toBe(1);
  cut();
  await hear(offer([MAIN], 20));
  expect(ordersAfterClick()).toBe(2);
});

test('a player who comes back finds what was bought meanwhile, and no dialog once the card has come', async () => {
  const { dialog, cut, hear, read } = await atTheTurn(offer([MAIN, SIDE]));
  cut();
  await hear(offer([{ ...MAIN, amount: 50 }, SIDE], 9));
  // The main pot is bought: the dialog has gone on to the side pot, with its premium of 12.
  expect([read('.ins-sum b')[0], read('[role=timer]')]).toEqual(['12', ['8s']]);
  cut();
  await hear(['cardInfo', { common: readCards('KS 7D 2C 4S') }]);
  expect(dialog.hidden).toBe(true);
});

test('after a lost line the offer may come before the hand is told up to its street', async () => {
  const { dialog, cut, hear, click, orders } = await allIn(hand.slice(0, opened));
  cut();
  await hear(offer([MAIN]), ['cardInfo', { common: readCards('KS 7D 2C') }]);
  expect(dialog.hidden).toBe(false);
  click('.btn-right');
  await hear(['stateChange', { newState: 'TURN', rejoin: 1 }]);
  expect([dialog.hidden, orders().length]).toEqual([false, 1]);
});

test('at a table with one premium for each pot, a `leadAmount` of 0 gives nothing up', async () => {
  // A `leadAmount` is the premium against losing the lead, which only tables with two premiums sell.
  const { click, orders } = await atTheTurn(offer([{ ...MAIN, leadAmount: 0 }]));
  click('.btn-right');
  expect(orders()).toHaveLength(1);
});

/** The main pot on the river, when its insurance on the turn had a premium of 37. */
const AFTER_TURN = { ...MAIN, turnInsurance: { amount: 37, mandatoryAmount: 0 } };

test.each<[title: string, events: Said[], expected: string]>([
  ['what must be bought, while more can be', [offer([{ ...MAIN, amount: null, mandatoryAmount: 10 }])], '-10'],
  ['what was bought, when the offer is told again', [offer([MAIN]), bought(0, 37, [MAIN]), offer([MAIN])], '-37'],
  [
    'only the premium of the river, when the insurance of the turn has paid out',
    [
      ['promptRiverInsurance', { pots: [AFTER_TURN], countDownSeconds: 20 }, [{ hit: 1 }]],
      // Offers are told again after a lost line, that of the river perhaps without what the turn has paid.
      ['promptRiverInsurance', { pots: [AFTER_TURN], countDownSeconds: 19 }, null],
      offer([MAIN]),
      ['riverInsuranceRes', { data: { uid: 100, potId: 0, amount: 50 }, pots: [{ ...AFTER_TURN, amount: 50 }] }],
    ],
    '-50',
  ],
])('the felt shows %s', async (_, events, expected) => {
  const { words } = await atTheTurn(...events);
  expect(words()).toContain(expected);
});

test.each([
  ['less what the turn has cost the player', {}, '230'],
  ['whatever the turn has cost somebody else', FOR_CY, '250'],
])('on the river a constant profit comes out of the pot, %s', async (_, buyer, premium) => {
  const { hear, click, read } = await atTheTurn(offer([{ ...MAIN, ...buyer }]));
  await hear(['commonDeal', { cards: readCards('4S') }], ['stateChange', { newState: 'RIVER' }]);
  const turnInsurance = { amount: 100, mandatoryAmount: 0 };
  await hear(['promptRiverInsurance', { pots: [{ ...MAIN, turnInsurance }], countDownSeconds: 20 }]);
  // The second quick button is "constant profit": the pot less the premium is as much as the insurance pays. With odds
  // of 4 that takes a fifth of 1110 chips, or of 1210: 222 or 242. From 100 to 500 the slider has only the tens, and
  // takes the next higher one.
  click('.ins-quick :nth-child(2)');
  expect(read('.ins-sum b')[0]).toBe(premium);
});

test('a card on the board against which the player was insured cracks, and stays so while the river falls', async () => {
  const { hear, tell, table, words } = await atTheTurn(offer([MAIN]), bought(0, 37, [MAIN]));
  const board = table.frmTable?.getChildByLabel('frmPublicCard', true) as Board;
  const cracks = () => board.shown.filter(({ isCracked }) => isCracked).length;
  expect(words()).toContain('-37');
  await hear(['commonDeal', { cards: readCards('KD') }], ['turnInsuranceSettled', [{ targetUid: 100, hit: 1 }]]);
  await passSeconds(2);
  expect([cracks(), words().includes('-37')]).toEqual([1, false]);
  tell(['stateChange', { newState: 'RIVER' }], ['commonDeal', { cards: readCards('3H') }]);
  await passSeconds(0.2);
  expect(cracks()).toBe(1);
});

test('auto give-up gives up only the pots that the player himself may insure', async () => {
  const { hear, press, orders } = await atTheTurn();
  press('autoGiveUpBox');
  await hear(offer([{ ...MAIN, ...FOR_CY }, SIDE]));
  expect(orders()).toMatchObject([{ potId: 1, amount: 0 }]);
});
