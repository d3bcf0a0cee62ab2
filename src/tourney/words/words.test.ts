import { expect, onTestFinished, test } from 'vitest';
import { GameType, TourneyKind } from '../../app/GameType';
import { initTexts, setDefaultLanguage } from '../../app/texts/texts';
import type { RankedPlayer, TourneyDetails } from '../../wire/tourney';
import { getBtnSetting } from './buttons';
import { getBuyIn, getPrize, getStartDate, getTime, inLocalTime, PrizeKind } from './format';
import { sortTournamentTableList, sortTourneyList } from './order';
import { counterOf, statusNote } from './rows';
import { blindColumns, NEVER, rulesOf, statusLine } from './sentences';
import { JoinStatus, Stage } from './stages';
import { stacksOf } from './standings';

const money = { tbExCode: 'USD', tbExRate: 1, userExCode: 'USD', userExRate: 1 };
const times = { tourneyTime: '2026-01-05 20:00', stopUnregistrationTime: '2026-01-05 19:55', leftTime: 600 };
const cup = (change: object = {}) =>
  ({
    ...money,
    ...times,
    name: 'Cup',
    type: TourneyKind.mtt,
    gameID: GameType.Holdem1,
    stage: Stage.Open,
    joinStatus: JoinStatus.NotEntered,
    buyIn: '100',
    tax: '10',
    bullets: 1,
    players: 6,
    maxPlayers: 9,
    balanceEntryTimes: 1,
    ...change,
  }) as TourneyDetails;
/** What makes a tournament a satellite, whose prizes are seats in another one. */
const seats = { isSatellite: '1', satTicketAmt: '100' };

test.each([
  [{ totalPool: '1200' }, PrizeKind.money, '1.2k'],
  [{ totalPool: '1200', gtdPrizeAmt: '5000' }, PrizeKind.guaranteedMoney, '5k'],
  [{ ...seats, totalPool: '250' }, PrizeKind.seats, '2+'],
  [{ ...seats, totalPool: 3.3, satTicketAmt: 1.1 }, PrizeKind.seats, '3'],
  [{ ...seats, totalPool: '150', gtdPrizeAmt: '450' }, PrizeKind.guaranteedSeats, '4+'],
  [{ ...seats, totalPool: '150', satTicketAmt: 0 }, PrizeKind.seats, '-'],
])('the prize of %o', (change, type, pool) => {
  expect(getPrize(cup(change))).toMatchObject({ type, pool });
});

/** Eleven prices, each higher by 1: one before the start, and one for each level from 0 to 9. */
const steps = (from: number) => Array.from({ length: 11 }, (_, n) => from + n);
const byLevel = {
  isLvTax: 1,
  lvBuyIn: { reg: Array(11).fill(300), reEntry: steps(1000) },
  lvTax: { reg: steps(20), reEntry: steps(30) },
};

// Rows with a level have the price of a re-entry, the others that of a first entry.
test.each([
  [{ buyIn: '1500.001', tax: 0 }, undefined, '1,500.01', ''],
  [{ buyIn: '0' }, undefined, 'Freeroll', ''],
  [{ userExCode: 'IDR', userExRate: 0.0000625 }, undefined, '100 + 10', 'IDR ≈ 1.6m + 160k'],
  [byLevel, undefined, '300 + Fee', ''],
  [{ ...byLevel, lvBuyIn: { reg: steps(300) } }, undefined, 'Buy-in + Fee', ''],
  [byLevel, 3, '1,004 + 34', ''],
  [byLevel, 12, '1,010 + 40', ''],
])('the price of %o at level %s', (change, level, text, local) => {
  expect(getBuyIn(cup(change), level)).toEqual({ text, local });
});

// Seconds below 0 tell how long ago something was.
test('a stretch of time is never less than a minute', () => {
  expect([getTime(30), getTime(-90_061)]).toEqual([
    { time: '00h01m', days: 0 },
    { time: '01h01m', days: 1 },
  ]);
});

// Each case: a tournament, its box on the tournaments' page, and its words in the list of a game. With several bullets,
// late registration ends with a level, which only the box tells.
test.each([
  [{ type: TourneyKind.sng }, 'SEATS LEFT 3', '3 Seat(s) Left'],
  [{}, 'STARTING IN 00h10m', 'Starting In: 00h10m'],
  [{ leftTime: 200_000 }, 'JAN 5', '5 JAN 2026'],
  [{ stage: Stage.LateEntry, leftTime: -60, lateEntryLeftTime: 1800 }, 'CLOSES IN 00h30m', 'Closes In: 00h30m'],
  [
    { stage: String(Stage.LateEntry), leftTime: -60, lateEntryLeftTime: 60, bullets: 3, lateEntryLevel: 6 },
    'BY END OF LVL 6',
    'Closes In: 00h01m',
  ],
  [{ stage: Stage.Over, endTime: '2026-01-05 22:10' }, 'FINISHED IN 02:10', '02h10m'],
  [{ stage: Stage.Over, endTime: null }, 'FINISHED IN 00:00', '00h00m'],
])('what the lists count of %o', (change, counter, note) => {
  const { label, count } = counterOf(cup(change));
  expect([`${label} ${count}`, statusNote(cup(change))]).toEqual([counter, note]);
});

test('running tournaments come first, whichever way the column is turned', () => {
  const list = [
    cup({ name: 'later', tourneyTime: '2026-01-06 20:00' }),
    cup({ name: 'sooner' }),
    cup({ name: 'late reg', stage: Stage.LateEntry }),
    cup({ name: 'full long', stage: Stage.FullRunning, lateEntryLeftTime: 900 }),
    cup({ name: 'full', stage: Stage.FullRunning, lateEntryLeftTime: 60 }),
    cup({ name: 'live', stage: String(Stage.Running) }),
  ];
  for (const sorted of [sortTournamentTableList(list, 'event time'), sortTourneyList(list, 'status', 'desc')]) {
    expect(sorted.map(({ name }) => name)).toEqual(['live', 'full', 'full long', 'late reg', 'sooner', 'later']);
  }
});

test('a name that came as a number has its place among the others', () => {
  const list = ['Cup', 888, 'Ace'].map((name) => cup({ name }));
  for (const sorted of [sortTournamentTableList(list, 'event name'), sortTourneyList(list, 'title', 'asc')]) {
    expect(sorted.map(({ name }) => name)).toEqual([888, 'Ace', 'Cup']);
  }
});

// A button in brackets can't be pressed; "edit" stands for the button that changes the number of bullets.
// Unregistration ends at 19:55, but in a full tournament "unregister" can be pressed until the start.
test.each([
  [{}, '19:00', 'register'],
  [{ joinStatus: JoinStatus.Entered, bullets: 3 }, '19:00', 'unregister edit'],
  [{ joinStatus: JoinStatus.Entered, bullets: 3 }, '19:55', '(unregister) edit'],
  [{ joinStatus: JoinStatus.Entered, stopUnregistrationTime: NEVER }, '19:00', '(unregister)'],
  [{ joinStatus: JoinStatus.Entered, stage: Stage.FullBeforeStart }, '19:56', 'unregister'],
  [{ joinStatus: String(JoinStatus.Entered), stage: String(Stage.Running) }, '21:00', 'take seat'],
  [{ joinStatus: JoinStatus.Eliminated, stage: Stage.LateEntry }, '20:05', 're-enter'],
  [{ joinStatus: JoinStatus.Eliminated, stage: Stage.LateEntry, balanceEntryTimes: 0 }, '20:05', '(closed)'],
  [{ joinStatus: JoinStatus.Eliminated, stage: Stage.FullRunning }, '20:05', '(full)'],
  [{ joinStatus: JoinStatus.Entered, stage: Stage.Over }, '23:00', '(closed)'],
])('the buttons of %o at %s', (change, time, buttons) => {
  const { state, isEnabled, canEdit } = getBtnSetting(cup(change), new Date(`2026-01-05T${time}`).getTime());
  expect(`${isEnabled ? state : `(${state})`}${canEdit ? ' edit' : ''}`).toBe(buttons);
});

test('a player who has only bullets counts with the chips of one, and one who has neither is out', () => {
  const player = (balanceChips: number, balanceBullets: number) => ({ balanceChips, balanceBullets }) as RankedPlayer;
  const rank = { 1: [player(5000, 0)], 2: [player(0, 1)], 3: [player(0, 0), player(0, 0)] };
  const detail = { tourney: cup({ stage: Stage.LateEntry, leftTime: -5, chips: 1000, bullets: 2 }), rank };
  expect(stacksOf(detail)).toEqual({ smallest: 1000, largest: 5000, average: 3000 });
  expect(statusLine(detail)).toBe('MTT is LIVE with 2 players remaining');
  expect(stacksOf({ ...detail, rank: [] })).toBeUndefined();
});

test('where the number of time chips depends on the level of registration, it is told up to its last change', () => {
  const rules = rulesOf(cup({ isTimeChips: 1, startTimeChips: [3, 2, 1, 1], timeChipSec: 15 }));
  expect(rules['time chips'].split('\n').map((line) => line.trim())).toEqual([
    '- Players start with 3 Time Chip(s) when they register before/ during Level 1',
    '2 during Level 2',
    '1 during Level 3 and after',
    '- Each Time Chip adds 15 secs of time',
  ]);
  expect(rules.unregistration).toBe('Allowed up to 5 minutes before tournament starts');
});

test.each([
  [GameType.Holdem1, '100 200 -'],
  [GameType.Holdem6, '100 300'],
  [GameType.DominoQQ, '100'],
])('the blinds of game %i', (gameId, cells) => {
  // At 6+ the small amount is the ante, and the button pays the post-ante besides.
  const level = { smallAmount: 100, bigAmount: 200, ante: 0, postAnte: 200 };
  expect(
    blindColumns(gameId)
      .map(([, , amount]) => amount(level))
      .join(' '),
  ).toBe(cells);
});

test('times by the clock of the service are read by that of the device, whichever zone it is in', () => {
  const now = new Date('2026-01-05T19:50').getTime();
  // By its seconds to the start, the service's clock is two hours behind, less five seconds, which don't count.
  const told = cup({ tourneyTime: '2026-01-05 18:00', stopUnregistrationTime: '2026-01-05 17:55', leftTime: '595' });
  expect(inLocalTime(told, now)).toMatchObject({ ...times, leftTime: '595' });
  // This start was due ten minutes ago and waits for more players. Its seconds stand at 0, so the two hours known
  // before count.
  const held = cup({ tourneyTime: '2026-01-05 17:40', leftTime: 0 });
  expect(inLocalTime(held, now).tourneyTime).toBe('2026-01-05 19:40');
  // The seconds of a tournament that is over may stand still as well.
  const over = cup({
    stage: Stage.Over,
    tourneyTime: '2026-01-04 18:00',
    endTime: '2026-01-04 23:10',
    leftTime: -7200,
  });
  expect(inLocalTime(over, now)).toMatchObject({ tourneyTime: '2026-01-04 20:00', endTime: '2026-01-05 01:10' });
  const neverLeft = cup({ tourneyTime: '2026-01-05 18:00', stopUnregistrationTime: NEVER });
  expect(inLocalTime(neverLeft, now)).toMatchObject({ ...times, stopUnregistrationTime: NEVER });
  // Here both clocks tell the same.
  expect(inLocalTime(cup(), now)).toEqual(cup());
});

test('a start is dated in the words of the player', () => {
  const speak = (lng: string, translation: Record<string, string>) => {
    setDefaultLanguage(lng);
    initTexts({ lng, resources: { [lng]: { translation } } });
  };
  onTestFinished(() => speak('en', {}));
  speak('cn', { jan: '1月' });
  expect(getStartDate(times.tourneyTime)).toBe('1月 5日 2026年 20:00');
});
