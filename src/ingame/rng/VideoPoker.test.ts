import { beforeAll, expect, test, vi } from 'vitest';
import { readCards } from '../../../service/tables/room/cards';
import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import {
  expectSameAfterCuts,
  lastSaid,
  notices,
  openTable,
  passSeconds,
  type Said,
  setStage,
  tap,
} from '../../testing/harness';
import type { Card } from '../../wire/basics';
import { VideoPoker } from './VideoPoker';

beforeAll(() => setStage());

/** The codes of a "joinResult" which say that the player has joined the machine, and that he has joined it again. */
const [JOINED, REJOINED] = ['31-04-000', '31-04-001'];
/** The picture of the button that steps the bet, by which it is pressed. */
const BET_BUTTON = 'misc-btn3.png';
/** The hand that is dealt: two pairs. */
const DEALT = readCards('8S 8H 4C 4D KS');
/** The hand after the draw: a full house. */
const DRAWN = readCards('8S 8H 4C 4D 8D');

/**
 * A change of state. The player has bet 20 of his credit of 1000: twice the lowest bet. With "RESET" the machine
 * ignores this `multiplier`, and keeps the bet that it shows.
 */
const state = (newState: string, more: object = {}): Said => [
  'stateChange',
  { newState, previousState: '', balance: 980, multiplier: 2, currentWin: 0, type: '', ...more },
];
const deal: Said[] = [
  ['dealRes', { errCode: '', cards: DEALT, autoLockList: [0, 1, 2, 3], balance: 980 }],
  state('DEALT', { type: 'twoPair' }),
];
/** The events of a draw that wins. */
const draw: Said[] = [
  ['drawRes', { errCode: '', totalCards: DRAWN, type: 'fullHouse', win: 120 }],
  state('COLLECT_OR_DOUBLE', { previousState: 'DEALT', currentWin: 120, type: 'fullHouse' }),
];

/** Opens a machine of club 1 (`ucid`) that waits for a bet of 10 or more, and tells it these events. */
async function sit(...before: Said[]) {
  const player = await openTable(VideoPoker, GameType.videoPoker, { token: { ucid: 1, forcedBet: 10 } });
  player.tell(['connect'], ['joinResult', { code: JOINED }], state('RESET', { balance: 1000 }), ...before);
  const faces = () => player.picture().flatMap((part) => Number(/ card (\d+)/.exec(part)?.[1]) || []);
  const buttons = () => player.words().filter((word) => /^(DEAL|DRAW|COLLECT|DOUBLE|\dX)$/.test(word));
  // The text that stands after another one: the amount after its caption.
  const after = (word: string) => player.words()[player.words().indexOf(word) + 1];
  return { ...player, faces, buttons, after, tapCard: (place: number) => tap(player.button(`card${place}`)) };
}

test('the bet steps to five and round again, and the pay table follows', async () => {
  const { press, after, buttons, table } = await sit();
  expect(table.token).toEqual({ ucid: 1, forcedBet: 10, gameId: GameType.videoPoker });
  const seen = [2, 3, 4, 5, 1].map(() => {
    press(BET_BUTTON);
    return [buttons()[0], after('BET'), after('ROYAL FLUSH'), after('FLUSH')].join(' ');
  });
  // The highest bet pays a royal flush 800 times, the others 250 times.
  expect(seen).toEqual([
    '2X 20 5,000 100',
    '3X 30 7,500 150',
    '4X 40 10,000 200',
    '5X 50 40,000 250',
    '1X 10 2,500 50',
  ]);
});

test('a button that is tapped many times sends once; a deal or draw that is refused or lost can be tried again', async () => {
  const { press, tell, sent, cut } = await sit();
  for (const _ of [1, 2, 3]) press('DEAL');
  expect(sent('actionDeal')).toEqual([{ multiplier: 1 }]);
  tell(['dealRes', { errCode: '1', errMsg: 'Insufficient Balance.' }]);
  press('DEAL');
  expect(sent('actionDeal')).toHaveLength(2);

  // A change that names no new state leaves the buttons as they are.
  tell(...deal, ['stateChange', { balance: 980 }]);
  await passSeconds(1);
  press('DRAW');
  tell(['drawRes', { errCode: '2', errMsg: 'Try again' }]);
  press('DRAW');
  expect(sent('actionDraw')).toHaveLength(2);
  cut();
  tell(['joinResult', { code: REJOINED }]);
  press('DRAW');
  expect(sent('actionDraw')).toHaveLength(3);
  expect(notices()).toEqual(['Insufficient Balance.', 'Try again']);
});

test('a button that shows after a while never shows in another state', async () => {
  // COLLECT and DOUBLE show 2.5 seconds after a draw, and 1.25 seconds after a double-up.
  const { tell, buttons } = await sit(...deal, ...draw);
  await passSeconds(2);
  expect(buttons()).toEqual([]);
  tell(state('SHOWDOWN'));
  await passSeconds(1);
  expect(buttons()).toEqual([]);
  tell(state('COLLECT_OR_DOUBLE', { previousState: 'DOUBLE' }));
  await passSeconds(1.3);
  // There is nothing to double.
  expect(buttons()).toEqual(['COLLECT']);
  tell(state('COLLECT_OR_DOUBLE'), state('RESET'));
  await passSeconds(3);
  expect(buttons()).toEqual(['2X', 'DEAL']);
});

test('cards can be held once the server’s holds show, and the server knows all that are held', async () => {
  const { tapCard, sent, words, cut, tell } = await sit(...deal);
  await passSeconds(0.5);
  tapCard(0);
  await passSeconds(0.5);
  tapCard(4);
  tapCard(1);
  expect(sent('actionHold')).toEqual([{ holdList: [0, 1, 2, 3, 4] }, { holdList: [0, 2, 3, 4] }]);

  // The last hold may have been lost with the line.
  cut();
  tell(['joinResult', { code: REJOINED }], ...deal);
  await passSeconds(1);
  expect(sent('actionHold').slice(2)).toEqual([{ holdList: [0, 2, 3, 4] }]);
  expect(words().filter((word) => word === 'LOCK')).toHaveLength(4);
});

test('the cards after a draw are the server’s, whatever was held; the pay table marks both hands', async () => {
  const { tell, faces, table, tapCard } = await sit(...deal);
  await passSeconds(1);
  tapCard(4);
  tell(...draw);
  await passSeconds(1);
  expect(faces()).toEqual(DRAWN.map(({ alias }) => alias));
  expect(table.state.hands).toEqual(['twoPair', 'fullHouse']);
});

const [firstCard, secondCard] = readCards('9C QH');
/** The event that opens the machine's card in a double-up. */
const first: Said = ['dealFirstCard', { firstCard }];
/** The events of a lost line that comes back. */
const lineBack: Said[] = [['disconnect'], ['connect'], ['joinResult', { code: REJOINED }]];
/** The events of a double-up that is won. */
const doubled: Said[] = [first, ['dealSecondCard', { secondCard, idx: 1, doubleType: 'success' }]];

test.each<[title: string, shown: Card[], before: Said[]]>([
  ['is told', [firstCard!, secondCard!], [...deal, ...draw, state('DOUBLE'), first]],
  ['comes before the state', [firstCard!, secondCard!], [...deal, ...draw, first, state('DOUBLE')]],
  ['is late', [secondCard!], [...deal, ...draw, state('DOUBLE')]],
  ['was lost with the line', [secondCard!], [...deal, ...draw, ...lineBack, state('DOUBLE')]],
  [
    'was lost with the line in a second double-up',
    [secondCard!],
    [state('DOUBLE'), ...doubled, ...draw.slice(1), ...lineBack, state('DOUBLE')],
  ],
])('in the double-up one of the closed cards is picked, once, when the first card %s', async (_, shown, before) => {
  const { tell, tapCard, sent, faces, words } = await sit(...before);
  for (const place of [0, 3]) tapCard(place);
  tell(['dealSecondCard', { secondCard, idx: 3, doubleType: 'tie' }]);
  tapCard(1);
  await passSeconds(2);
  expect(sent('actionDealSecond')).toEqual([{ idx: 3 }]);
  expect(faces()).toEqual(shown.map(({ alias }) => alias));
  expect(words()).toContain('TIE!');
});

test.each([
  [0, '0.00'],
  ['1234.567', '1,234.56'],
  // The machine's server tells no balance. The lobby's service is asked for the player's credit, 16 million rupiah,
  // which are 1000 dollars at the table.
  [undefined, '1,000.00'],
])('a balance of %s shows as %s', async (balance, shown) => {
  vi.spyOn($app.clubInfo, 'getMyClubInfoApi').mockResolvedValue({} as never);
  vi.spyOn($app.clubInfo, 'getClubInfoById').mockReturnValue({ credit: 16_000_000 } as never);
  const { after, table, tell } = await sit();
  Object.assign(table.token, { tbExRate: 1, userExRate: 1 / 16_000 });
  tell(state('RESET', { balance }));
  await passSeconds(0.1);
  expect(after('CREDITS')).toBe(shown);
});

test('a win is counted up to its exact amount, and its sound ends with the count or with the table', async () => {
  const stopSound = vi.spyOn($app, 'stopSound');
  const { tell, words, table } = await sit();
  // The 3 marks a big win: its amount grows for 2 seconds and stands still for 0.8, and then its box goes.
  tell(['result', { finalWin: 12345, balance: 0, countDownSeconds: 3 }]);
  await passSeconds(1.9);
  expect(words()).not.toContain('12,345');
  await passSeconds(0.3);
  expect(words()).toContain('12,345');
  await passSeconds(1.2);
  expect(words()).not.toContain('12,345');
  tell(['result', { finalWin: 5, balance: 0 }]);
  table.destroy();
  expect(stopSound).toHaveBeenCalledTimes(2);
});

test('a machine whose server answers seldom keeps its line', async () => {
  const switchLine = vi.fn();
  const { table, tell } = await sit();
  Object.assign($app, { gameTable: [table], reconnectWSNetwork: switchLine });
  // The answer took 20 ms. Other tables change their line after 13 seconds of silence, and warn the player after 20.
  tell(['pong', 20]);
  await passSeconds(21);
  expect([switchLine.mock.calls, notices()]).toEqual([[], []]);
});

test('a table for one player can show his own place, which video poker leaves out, and the menu of lines', async () => {
  const { table, words } = await sit();
  Object.assign($app, { lines: [{ idx: 0, url: 'a', ms: 90 }] });
  table.makeAvatar();
  await table.toggleNetworkMenu();
  const shown = () => words().filter((word) => /^SIT$|LINE 1$/.test(word)).length;
  expect(shown()).toBe(2);
  // The menu closes when another line is in use.
  table.setNetworkSelected();
  await passSeconds(0.3);
  expect(shown()).toBe(1);
});

test('wherever the line is lost, the player finds the same cards, bet and win', async () => {
  const won = { currentWin: 240, type: 'fullHouse' };
  const round: Said[] = [
    ...deal,
    ...draw,
    state('DOUBLE', { ...won, currentWin: 120 }),
    first,
    ['dealSecondCard', { secondCard, idx: 3, doubleType: 'success' }],
    state('COLLECT_OR_DOUBLE', won),
    state('SHOWDOWN', won),
    ['result', { finalWin: 240, balance: 1220 }],
    state('RESET', { balance: 1220 }),
    ...deal,
  ];
  await expectSameAfterCuts({
    open: () => sit(),
    round,
    // Each state follows the answer that has led to it.
    inOrder: ['dealRes', 'drawRes', 'dealFirstCard', 'dealSecondCard'],
    // A server tells the running round again by the latest events that showed cards, here two, and by its state.
    rejoin(happened) {
      const reset = happened.findLastIndex(([, said]) => (said as { newState?: string }).newState === 'RESET');
      const told = happened.slice(Math.max(0, reset));
      const kept = [
        ...told.filter(([event]) => /^(deal|draw)/.test(event)).slice(-2),
        ...lastSaid(told, 'stateChange'),
      ];
      return [['joinResult', { code: REJOINED }], ...told.filter((event) => kept.includes(event))];
    },
    atOnce(sitting) {
      const { faces, after, buttons } = sitting as Awaited<ReturnType<typeof sit>>;
      // Between two deals the bet is known to this page only.
      return [faces(), !buttons().includes('DEAL') && after('BET'), after('WIN')];
    },
  });
});
