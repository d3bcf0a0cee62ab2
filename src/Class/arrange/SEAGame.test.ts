import { beforeAll, expect, test, vi } from 'vitest';
import { readCards } from '../../../service/tables/room/cards';
import { openTrial } from '../../../service/tables/trial';
import { GameType, gamesOf } from '../../app/GameType';
import { tableClass } from '../../ingame/tableKinds';
import { comeToRest, notices, openTable, play, type Said, type Sitting, setStage } from '../../testing/harness';
import type { LaidHand } from '../../wire/arrangeTable';
import { ARRANGED } from './Arranging';
import { BankerGKP } from './BankerGKP';
import { BankerSKP } from './BankerSKP';
import { GKP } from './GKP';
import { shownLevels } from './levels';

vi.setConfig({ testTimeout: 60_000 });
beforeAll(() => setStage());

/** The player's five cards. */
const cards = readCards('AS 2S 3S 4S 5S');
/** How the server would lay four of them: the lower level first. */
const levels = [readCards('4S 5S'), readCards('AS 2S')] as const;
const deal = { rid: 77, seatId: 0, countDownSeconds: 30, cards, autoCardLevels: levels };

/** The server's answer to levels in a wrong order. */
const WRONG_ORDER = '13-03-03';
const answer = (code: string, seatId = 0): Said => ['arrangeRes', { code, seatId }];

/** "AUTO" lays the cards as the server would. */
const [AUTO, CONFIRM, LAY_ANEW] = ['hint-normal.png', 'confirm2-normal.png', 'arrange-normal.png'] as const;

/** The panels that the player sees: the one to lay his cards, or the one with the cards that he has confirmed. */
const panels = (sitting: Sitting) => ['arrangepanel', 'confirmedpanel'].filter((name) => sitting.button(name));

/** The boxes at the seats, each of which tells what an open hand is worth. */
const worthBoxes = (sitting: Sitting) => sitting.picture().filter((part) => part.startsWith('tierWinning'));

/**
 * Opens a table of 5KP at which the player, on seat 0, has got his cards. `change` is for what the deal tells
 * differently.
 */
async function openDealt(change: object = {}) {
  const sitting = await openTable(GKP, GameType.GKP);
  const seats = [100, 101].map((uid, seatId) => ({ uid, seatId, status: 'playing', wallet: 50 }));
  await play(sitting, [
    ['gameInfo', { roundId: 77, forcedBet: { minBet: 2 } }],
    ['seatSummary', seats],
    ['stateChange', { newState: 'ANIMATION' }],
    ['deal', { ...deal, ...change }],
  ]);
  notices();
  return sitting;
}

test('the panel to lay cards closes only when the server has taken the levels, or time is up', async () => {
  const sitting = await openDealt();
  sitting.press(CONFIRM);
  expect(notices()).toEqual(['Please arrange your cards.']);
  sitting.press(AUTO);
  sitting.press(CONFIRM);
  expect(sitting.sent('arrange')).toEqual([{ cardLevels: levels }]);
  // The second answer is for the player on seat 1.
  sitting.tell(answer(WRONG_ORDER), answer(ARRANGED, 1));
  expect([...notices(), ...panels(sitting)]).toEqual(['Illegal action.', 'arrangepanel']);
  sitting.tell(answer(ARRANGED));
  expect(panels(sitting)).toEqual(['confirmedpanel']);
  sitting.press(LAY_ANEW);
  expect(panels(sitting)).toEqual(['arrangepanel']);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(panels(sitting)).toEqual(['confirmedpanel']);
  expect(sitting.sent('arrange')).toHaveLength(1);
});

test('cards can be sent again only when the last answer has come, can come no more, or is late', async () => {
  const sitting = await openDealt();
  sitting.press(AUTO);
  const answers: (() => unknown)[] = [
    () => sitting.tell(answer(WRONG_ORDER)),
    () => sitting.tell(['arrangeRes', { code: '13-99-99' }]),
    () => sitting.tell(['gameControlError', { code: '13-99-99' }]),
    () => sitting.cut(),
    () => vi.advanceTimersByTimeAsync(3000),
  ];
  for (const [index, comes] of answers.entries()) {
    sitting.press(CONFIRM);
    // The refusal is that of the player on seat 1.
    sitting.tell(answer(WRONG_ORDER, 1));
    sitting.press(CONFIRM);
    expect(sitting.sent('arrange')).toHaveLength(index + 1);
    await comes();
  }
  expect(sitting.button(CONFIRM)).toBeDefined();
});

test.each<[string, opened: string[], change: object]>([
  ['in the last second', [], { countDownSeconds: 1 }],
  ['without a countdown', ['arrangepanel'], { countDownSeconds: undefined }],
  ['for another seat', [], { seatId: 1 }],
  ['with cards missing', [], { cards: cards.slice(2) }],
  ['that is told again', ['arrangepanel'], { rejoin: 1 }],
  ['that is told again with the levels confirmed', ['confirmedpanel'], { rejoin: 1, confirmed: levels }],
])('a deal %s opens the panels %j', async (_, opened, change) => {
  expect(panels(await openDealt(change))).toEqual(opened);
});

test('at 5KP nobody bets, even if the seats, or the server after a reconnection, tell of a bet', async () => {
  const sitting = await openDealt();
  const seats = [100, 101].map((uid, seatId) => ({ uid, seatId, status: 'playing', wallet: 50, bankerAmount: 300 }));
  await play(sitting, [
    ['seatSummary', seats],
    ['rebuildInfo', { amount: 300 }],
  ]);
  expect(sitting.words()).not.toContain('300');
});

test('nobody bets more than the highest bet, nor more than he could pay if he lost it several times', async () => {
  const { press, words, tell } = await openTable(BankerGKP, GameType.BankerGKP, { token: { ucid: 1 } });
  // The player sits on seat 1, and the banker on seat 0.
  const seats = [1, 100].map((uid, seatId) => ({
    uid,
    seatId,
    status: 'playing',
    wallet: 900,
    isBanker: Number(seatId === 0),
  }));
  // Begins a round, whose number is its multiplier, and bets with a chip of 400.
  const highestBet = async (maxMultiplier: number) => {
    await play({ tell }, [
      [
        'gameInfo',
        { roundId: maxMultiplier, maxMultiplier, forcedBet: { minBet: 100, maxBet: 200, minBankerChips: 5 } },
      ],
      ['seatSummary', seats],
      ['stateChange', { newState: 'PLACEBET' }],
      ['requestBet', { countDownSeconds: 15 }],
    ]);
    press('misc-bankerBetChip4.png');
    return words().find((text) => text.startsWith('TOTAL'));
  };
  // The player has 900 chips.
  expect([await highestBet(3), await highestBet(9)]).toEqual(['TOTAL: 200', 'TOTAL: 100']);
});

test.each(['before', 'after'])('the hand of a player who has left %s the result lies at his seat', async (when) => {
  const sitting = await openDealt();
  const hand = { cardLevels: levels, cards, type: [9, 3], score: 0, winFinal: 0, wallet: 50 };
  const free: Said = ['seatSummary', [{ uid: 100, seatId: 0, status: 'playing', wallet: 50 }, null]];
  const players = [100, 101].map((uid, seatId) => ({ ...hand, uid, seatId }));
  // With `false`, the result is told for the first time.
  const result: Said = ['result', { players }, false];
  const state: Said = ['stateChange', { newState: 'SHOWDOWN' }];
  await play(sitting, when === 'before' ? [free, state, result, free] : [state, result, free, free]);
  expect(worthBoxes(sitting)).toHaveLength(2);
});

// The server tells what the lower and the upper level make; or, for a claim, null and its name. That is shown as
// told, whatever the cards are, only "poPo" as a pair on each level. The upper level comes first, and each level's
// cards stand from the last one to the first. Where only four cards are dealt, any other claim shows all four from the
// last one to the first, however they were laid.
test.each<[LaidHand['type'], dealt: number, ranks: string, types: unknown[]]>([
  [[9, 0], 5, '2 1 5 4', [0, 9]],
  [[null, 'poPo'], 4, '2 1 5 4', ['pair', 'pair']],
  [[null, 'kingKong'], 4, '4 3 2 1', ['kingKong']],
  [[null, 'kingKong'], 5, '2 1 5 4', ['kingKong']],
  [undefined, 4, '4 3 2 1', []],
])('a hand of type %j with %i cards shows the ranks %s and the words %j', (type, dealt, ranks, types) => {
  const shown = shownLevels({ type, cards: cards.slice(0, dealt), cardLevels: [...levels] });
  expect(shown.cards.map(({ rank }) => rank).join(' ')).toBe(ranks);
  expect(shown.levels).toEqual({ types, isClaim: !type || type[0] === null });
});

test.each([
  [GameType.BankerSKP, BankerSKP],
  [GameType.GKP, GKP],
  [GameType.BankerGKP, BankerGKP],
] as const)(
  'game %i, whose server leaves out what it may: laid by the button "AUTO", a hand is compared and paid',
  async (gameId, TableClass) => {
    const { room, world, enter } = openTrial((table) => table.gameId === gameId, { bots: true });
    world.isTerse = true;
    const guest = enter('ann');
    guest.sit(room.seats.findIndex((seat) => !seat));
    const token = { ucid: 1, forcedBet: room.table.item.forcedBet };
    const sitting = await openTable<GKP | BankerGKP>(TableClass, gameId, {
      selfUid: guest.account.uid,
      tableInfo: room.table.item,
      token,
    } as never);
    const { table } = sitting;
    room.join(guest.account, room.table.clubId, sitting.line, true);
    room.clock.skip(() => table.status === 'PLACEBET' && table.selfSeat?.status === 'playing');
    const before = guest.person.seat!.wallet;
    // At 5KP nobody bets, and the service ignores this.
    guest.send('placeBet', { amount: 1000 });
    room.clock.skip(() => table.round.isDealt);
    await comeToRest();
    sitting.press(AUTO);
    sitting.press(CONFIRM);
    guest.send('arrange', ...sitting.sent('arrange'));
    expect(panels(sitting)).toEqual(['confirmedpanel']);

    room.clock.skip(() => table.round.isOver);
    await comeToRest();
    const playing = table.round.seats.filter(({ isPlaying }) => isPlaying);
    expect(worthBoxes(sitting)).toHaveLength(playing.length);
    expect(table.round.seats[table.selfSeatId!]?.win).toBe(guest.person.seat!.wallet - before);
    expect(table.selfSeat?.wallet).toBe(guest.person.seat!.wallet);
    room.close();
  },
);

test.each(gamesOf('Sakong', 'Banker6plus', 'BankerSKP', 'GKP', 'BankerGKP'))(
  'game %i is on trial: it opens on a developer’s own machine only',
  async (gameId) => {
    Object.assign(BUILD_SETTINGS, { env: 'prod' });
    expect(await tableClass(gameId)).toBeUndefined();
    Object.assign(BUILD_SETTINGS, { env: 'loc' });
    expect(await tableClass(gameId)).toBeDefined();
  },
);
