/*
 * Plays rounds of the masuk games at tables opened by the test harness. A test tells a table the
 * events of a server, taps its buttons, moves the clock, and then checks the commands that were
 * sent, the words and pictures on show, and the wallets of the seats. The helpers build these
 * events around two players, user 100 in seat 0 and user 101 in seat 1, and `dealt` brings a table
 * to the point where the player is to choose. Several tests cut the line there and tell the state
 * anew. The last test plays against a trial room of the service instead of hand-written events.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { readCards } from '../../../service/tables/room/cards';
import { openTrial } from '../../../service/tables/trial';
import { DOUBLE_TAP_MS } from '../../app/doubleTap';
import { GameType, gamesOf } from '../../app/GameType';
import {
  comeToRest,
  expectSameAfterCuts,
  lastSaid,
  notices,
  openTable,
  passSeconds,
  play,
  type Said,
  type Sitting,
  setStage,
  tap,
} from '../../testing/harness';
import type { GameId } from '../../wire/basics';
import { Masuk } from './Masuk';

// Vitest gives a test five seconds by default. Here one test may open several tables, or play a
// round again for each place at which the line can be cut.
vi.setConfig({ testTimeout: 60_000 });
beforeAll(() => setStage());

/** The buttons, by their pictures. "Claim" and "change" ignore taps for `DOUBLE_TAP_MS` after they have appeared. */
const [HINT, NEXT, CLAIM, CONFIRM, CHANGE] = ['hint', 'next', 'claim', 'confirm2', 'arrange'].map(
  (name) => `${name}-normal.png`,
) as [string, string, string, string, string];

/** The player's hand at masuk. */
const cards = readCards('AS AH 5C 5D 9S QH');
/** The tiers that the server proposes, the lowest one first; the top one is a card, not a list. */
const hint = [readCards('5C 5D 9S'), readCards('AS AH'), cards[5]];
/**
 * `currentWallet` and `wallet` differ on purpose: a seat that shows 900 has taken the first, and
 * one that shows 1 the second.
 */
const seatInfo = [100, 101].map((uid, seatId) => ({
  seatId,
  uid,
  status: 'playing',
  currentWallet: 900,
  wallet: 1,
  name: `P${uid}`,
}));
const state = (newState: string): Said => ['stateChange', { newState }];
/**
 * The stake of a point comes from `forcedBet.name`: 100 here becomes "Stake 100/pt" on the felt.
 */
const gameInfo = (roundId: number): Said => ['gameInfo', { roundId, forcedBet: { name: 100 } }];
/** The list of both players; `ready` has the seats that have chosen. */
const players = (ready: number[] = [], wallets = [900, 900]): Said => [
  'playerInfo',
  [0, 1].map((seatId) => ({
    uid: 100 + seatId,
    name: `P${100 + seatId}`,
    seatId,
    seated: 1,
    status: 'playing',
    wallet: wallets[seatId],
    ready: ready.includes(seatId),
  })),
];
/** The player, user 100, joins the table and gets seat 0. */
const seating: Said[] = [
  // The code says that the player has joined.
  ['joinResult', { code: '00-04-000' }],
  gameInfo(5),
  ['seatAssigned', { assignedSeatId: 0, seatInfo }],
];
/** A round from its beginning until the players choose. */
const dealing = (deal: object, roundId = 6): Said[] => [
  gameInfo(roundId),
  state('JOIN'),
  players(),
  state('ANIMATION'),
  ['deal', deal],
  state('MAIN'),
  ['makeChoice', { countDownSeconds: 30 }],
];
/** The result: the player wins 250 from his rival. The last value is `noJackpot`. */
const result: Said = [
  'result',
  [
    {
      uid: 100,
      seatId: 0,
      cardLevels: hint,
      levelSum: [300, -100, 50],
      winFinal: 250,
      detail: [{ seatId: 1, cardLevels: hint, levelWin: [-300, 100, -50] }],
    },
    { uid: 101, seatId: 1, cardLevels: hint, levelSum: [-300, 100, -50], winFinal: -250 },
  ],
  [
    { seatId: 0, wallet: 1150 },
    { seatId: 1, wallet: 650 },
  ],
  false,
];
/** The command that sends these tiers. */
const choice = (cardLevels: unknown) => ({ command: 'choose', data: { combo: false, cardLevels } });
/** The command that claims the hand. */
const claim = { command: 'choose', data: { combo: true } };

/** Opens a table at which the player has his cards, and is to choose. */
async function dealt(deal: object = { cards, autoCardLevels: hint }, gameId: GameId = GameType.Masuk2) {
  // The seating belongs to round 5 and the deal to round 6, so the table sees a new round begin.
  // Tests that cut the line tell `gameInfo(6)` to come back to this same round, and `gameInfo(7)`
  // to come back in the next one. The usual deal allows no claim; a test that needs one passes its
  // own deal with `canClaim`.
  const player = await openTable(Masuk, gameId);
  await play(player, [...seating, ...dealing(deal)]);
  return player;
}

/** Whether the panel is open on which the player chooses: he arranges his cards, or picks one at 3 pic switch. */
const isOpen = (player: Sitting) => Boolean(player.button('panelArrange') ?? player.button('sakongCardPanel'));
/** Taps places of the panel: first the slots of the tiers, row by row from the top, then the row of the hand. */
function touch(player: Sitting, ...places: number[]): void {
  // With six cards, place 0 is the slot of the top tier, 1 and 2 are the middle tier, 3 to 5 the
  // lowest, and 6 to 11 the row of the hand. Two taps make one move: 6 and then 0 lays the first
  // card at the top, and 0 and then 5 swaps two cards that are already laid.
  for (const place of places) tap(player.button('arrangeBoard')?.children[place]);
}

test('seats show their current wallets, and the felt the stake of a point', async () => {
  const { tell, words } = await openTable(Masuk, GameType.Masuk2, {
    modeName: 'classic mode',
    tableInfo: { maxPersons: 6, isJoker: 1 },
  });
  // No round is dealt: the seating alone must be enough for the wallets, the stake and the name of
  // the mode.
  tell(...seating);
  expect(words()).toEqual(expect.arrayContaining(['900', 'Stake 100/pt', 'Classic Mode + Joker']));
});

test('confirm, change and confirm again: the felt shows what the server has', async () => {
  const player = await dealt();
  // The panel lets the player confirm once all of the tiers are full. Until then no button has
  // this picture, and the hint, which lays the whole hand, brings it.
  expect(player.button(CONFIRM)).toBeUndefined();
  player.press(HINT);
  player.press(CONFIRM);
  // Swapping the queen at the top for the nine doesn't count once the hand is sent: after the answer, the queen of
  // hearts, "card 112", lies in the top tier.
  touch(player, 0, 5);
  player.tell(['choiceConfirmed', { seatId: 0, readyList: [0] }]);
  expect(player.picture().find((part) => part.includes('card 112'))).toContain('540, 1128');
  expect(player.words()).toEqual(expect.arrayContaining(['READY', 'CHANGE']));

  // One millisecond more than the time in which the new button ignores taps, or this press would
  // count as the second half of a double tap.
  player.press(CHANGE, DOUBLE_TAP_MS + 1);
  player.tell(['choiceCancelled', { seatId: 0 }]);
  touch(player, 0, 5);
  player.press(CONFIRM);
  // The hint has the queen in place 0 and the nine in place 5. Swapped, the lowest tier is 5C 5D
  // QH and the top card is the nine, `cards[4]`. The same two taps made earlier, before the
  // answer, must not show up in any command.
  const swapped = [readCards('5C 5D QH'), readCards('AS AH'), cards[4]];
  expect(player.sent('gameControl')).toEqual([choice(hint), { command: 'cancel' }, choice(swapped)]);
});

test('a double tap on "claim" claims, and one on "change" opens the panel', async () => {
  const player = await dealt({ cards, autoCardLevels: hint, canClaim: true });
  player.press(CLAIM, DOUBLE_TAP_MS + 1);
  await passSeconds(0.3);
  // This tap comes 0.3 seconds after the claim, when "change" has just appeared, so it has to be
  // ignored. Otherwise a double tap on "claim" would open the panel again.
  tap(player.button(CHANGE));
  expect([isOpen(player), ...player.sent('gameControl')]).toEqual([false, claim]);
  player.press(CHANGE, DOUBLE_TAP_MS + 1);
  await passSeconds(0.3);
  tap(player.button(CLAIM));
  // There is still one command. The server has not confirmed the claim, so "change" opens the
  // panel without sending `cancel`, and the quick tap on "claim" that follows is ignored as well.
  expect([isOpen(player), ...player.sent('gameControl')]).toEqual([true, claim]);
});

test('a list of players that tells little frees no seat, and leaves the player his choice', async () => {
  const player = await openTable(Masuk, GameType.Masuk2);
  const terse: Said = [
    'playerInfo',
    [
      { uid: 100, seated: 1, status: null },
      { uid: 101, seatId: 1, status: null },
    ],
  ];
  // The short list comes twice, once before the round and once while the player chooses. Its null
  // status must not empty a seat, its missing names must not wipe out those from the seating, and
  // its missing `ready` must not disturb the choice.
  await play(player, [...seating, terse, ...dealing({ cards, autoCardLevels: hint }), terse]);
  expect(player.table.seats.list.map(({ player }) => player?.name)).toEqual(expect.arrayContaining(['P100', 'P101']));
  player.press(HINT);
  player.press(CONFIRM);
  player.tell(['choiceConfirmed', { seatId: 0 }]);
  player.press(CHANGE, DOUBLE_TAP_MS + 1);
  // The `cancel` shows that the table took the confirmation as the player's own, though the list
  // gave no seat for him and the answer had no `readyList`.
  expect(player.sent('gameControl')).toEqual([choice(hint), { command: 'cancel' }]);
});

test('the result holds: a list of seats changes no wallet, and a player who has left shows his hand', async () => {
  const player = await dealt();
  // The rival leaves before the result, and the list that tells it has seat 0 alone. The result
  // still names him with his cards, so two hands have to be shown.
  await play(player, [state('SHOWDOWN'), ['playerLeft', { uid: 101, seatInfo: seatInfo.slice(0, 1) }], result]);
  const hands = () => player.picture().filter((part) => part.startsWith('frmShowCard')).length;
  expect(hands()).toBe(2);
  // `seatInfo[0]` still says 900, the wallet from before the round. Taking it over would undo the
  // 1150 that the result has paid.
  await play(player, [['newPlayer', { seatInfo: [seatInfo[0], { ...seatInfo[1], uid: 102 }] }], state('SCORECARD')]);
  expect(player.table.selfSeat?.wallet).toBe(1150);
});

test('a player who sits down before the result keeps the chips that he brought', async () => {
  const player = await dealt();
  const newcomer = { seatId: 1, uid: 102, status: 'occupied', currentWallet: 5000 };
  // The result tells a wallet of 650 for seat 1, but means user 101. User 102 sits there by now,
  // so his 5000 must stay: a seat number alone doesn't say whose wallet it is.
  await play(player, [state('SHOWDOWN'), ['newPlayer', { seatInfo: [seatInfo[0], newcomer] }], result]);
  expect(player.table.seats.list.slice(0, 2).map(({ wallet }) => wallet)).toEqual([1150, 5000]);
});

test.each(['JOIN', 'SHOWDOWN'])(
  'a player who is cut off at "%s", and comes back in the next round without a state, can choose',
  async (last) => {
    const player = await dealt();
    await play(player, last === 'JOIN' ? [state('RESET'), state('JOIN')] : [state('SHOWDOWN'), result]);
    player.cut();
    // No `stateChange` and no `makeChoice` follow the cut. The new round number, the list and the
    // cards have to be enough to leave the old state behind and open the panel. The wallet must be
    // the 2000 of the list, and not the 1150 of the last result.
    await play(player, [gameInfo(7), players([], [2000, 3000]), ['deal', { cards, autoCardLevels: hint }]]);
    expect([isOpen(player), player.table.selfSeat?.wallet]).toEqual([true, 2000]);
  },
);

test('where chips have cents, the points of the tiers have them too', async () => {
  const player = await openTable(Masuk, GameType.Masuk2, { decimal: 2 });
  // Takes the result apart to change the points of the player's tiers and nothing else. `players`
  // is here the list inside the result and hides the helper of that name.
  const [, players, ...others] = result as unknown as [string, object[], ...unknown[]];
  const [ownResult, rival] = players;
  const cents: Said = ['result', [{ ...ownResult, levelSum: [0.5, -0.1, 0.2] }, rival], ...others];
  await play(player, [...seating, ...dealing({ cards }), state('SHOWDOWN'), cents]);
  // The total +0.6 can't come from `winFinal`, which is still 250: it is 0.5 - 0.1 + 0.2. Added
  // from left to right as floating point numbers, these give 0.6000000000000001, so the sum has to
  // be rounded before it is shown.
  expect(player.words()).toEqual(expect.arrayContaining(['+0.5', '-0.1', '+0.2', '+0.6']));
});

/** The taps that lay a hand of six: each card of the row, and the slot that it goes to. */
const byHand = [6, 0, 7, 1, 8, 2, 9, 3, 10, 4, 11, 5];
/** The tiers that `byHand` lays. */
const asDealt = [readCards('5D 9S QH'), readCards('AH 5C'), cards[0]];
/** Tiers with cards that the player doesn't have. */
const foreign = [readCards('2C 2D 2S'), ...hint.slice(1)];

// Servers may send `canClaim` as a text: "fourOfAKind" says yes, "false" no.
test.each<[title: string, deal: object, taps: number[], meanwhile: Said[], commands: unknown[]]>([
  ['the hint, also for a hand that is laid', { autoCardLevels: hint }, byHand, [], [choice(hint)]],
  ['a claim before a hint', { autoCardLevels: hint, canClaim: 'fourOfAKind' }, [], [], [claim]],
  ['the hint, where nothing can be claimed', { autoCardLevels: hint, canClaim: 'false' }, [], [], [choice(hint)]],
  ['without a hint, what lies there', {}, byHand, [], [choice(asDealt)]],
  ['with a hint of other cards, what lies there', { autoCardLevels: foreign }, byHand, [], [choice(asDealt)]],
  ['nothing for a hand that is not whole', {}, [6, 0], [], []],
  [
    'nothing once a "countDown" tells the time',
    { autoCardLevels: hint },
    [],
    [['countDown', { countDownSeconds: 20 }]],
    [],
  ],
  ['nothing after a choice', { autoCardLevels: hint }, [], [['choiceConfirmed', { seatId: 0 }]], []],
  [
    'nothing after a choice that the server has kept',
    { autoCardLevels: hint },
    [],
    [['dcReturnData', { cardLevels: asDealt }]],
    [],
  ],
])('when the time ends: %s', async (_, deal, taps, meanwhile, expected) => {
  const player = await dealt({ cards, ...deal });
  touch(player, ...taps);
  player.tell(...meanwhile);
  // The player has 30 seconds, and the choice is made for him a second before they end.
  await vi.advanceTimersByTimeAsync(28_900);
  expect(player.sent('gameControl')).toEqual([]);
  // The two steps enclose the moment of the automatic choice: nothing has gone out after 28.9
  // seconds, and the command is there after 29.1.
  await vi.advanceTimersByTimeAsync(200);
  expect(player.sent('gameControl')).toEqual(expected);
});

test.each<[title: string, told: Said[]]>([
  ['with the cards told anew', [['deal', { cards, canClaim: true }]]],
  ['without', []],
])('a claim that was lost with the line is made again when the time ends, %s', async (_, told) => {
  const player = await dealt({ cards, canClaim: true });
  player.press(CLAIM, DOUBLE_TAP_MS + 1);
  player.cut();
  // This is the same round, and the list says that nobody is ready, so the claim never arrived.
  // The table must remember it by itself, also when the cards are not told again. The new
  // countdown of 10 seconds makes it go out after 9.
  player.tell(gameInfo(6), players(), ...told, ['makeChoice', { countDownSeconds: 10 }]);
  await vi.advanceTimersByTimeAsync(9000);
  expect(player.sent('gameControl')).toEqual([claim, claim]);
});

/** The player's hand at 3 pic switch. */
const three = readCards('AS 9S 5C');
/**
 * What "confirm" sends at 3 pic switch when no card has been picked.
 */
const stay = { command: 'stay' };

test.each<[title: string, GameId, ready: number[], sent: unknown[]]>([
  ['sent again when the time ends', GameType.Masuk2, [], [choice(asDealt), choice(asDealt)]],
  ['sent again at 3 pic switch, too', GameType.Masuk9, [], [stay, stay]],
  ['sent once if the server has it', GameType.Masuk2, [0], [choice(asDealt)]],
])('what a player has confirmed as the line died is %s', async (_, gameId, ready, sent) => {
  const deal = { cards: gameId === GameType.Masuk9 ? three : cards, autoCardLevels: hint };
  const player = await dealt(deal, gameId);
  if (gameId === GameType.Masuk2) touch(player, ...byHand);
  player.press(CONFIRM);
  player.cut();
  // `ready` decides the outcome. With seat 0 in the list the server has the choice, and nothing
  // more is sent. Without it the table sends what the player had confirmed, even if he has moved
  // cards since.
  player.tell(gameInfo(6), players(ready), ['deal', deal], ['makeChoice', { countDownSeconds: 10 }]);
  // What he moves meanwhile doesn't count, unless he confirms it.
  if (isOpen(player)) touch(player, 0, 5);
  await vi.advanceTimersByTimeAsync(9000);
  expect(player.sent('gameControl')).toEqual(sent);
});

test('a refusal of cards that were sent again as the time ended brings the hint', async () => {
  const deal = { cards, autoCardLevels: hint };
  const player = await dealt(deal);
  touch(player, ...byHand);
  player.press(CONFIRM);
  player.cut();
  player.tell(gameInfo(6), players(), ['deal', deal], ['makeChoice', { countDownSeconds: 10 }]);
  await vi.advanceTimersByTimeAsync(9000);
  // When the hint is refused as well, nothing else follows.
  for (let times = 0; times < 3; times++) player.tell(['illegalAction', { msg: 'no' }]);
  expect(player.sent('gameControl')).toEqual([choice(asDealt), choice(asDealt), choice(hint)]);
});

test.each<[title: string, before: Said[]]>([
  ['who has just come', []],
  ['who has waited for it', [state('JOIN')]],
])('a player who was ready in the last round gets his panel in this one: %s', async (_, before) => {
  const player = await openTable(Masuk, GameType.Masuk2);
  // The list that has the player as ready comes before "ANIMATION", so it speaks of the last
  // round. If it counted for this one, the deal would find his choice made and open no panel.
  await play(player, [...seating, ...before, players([0]), state('ANIMATION'), ['deal', { cards }]]);
  expect(isOpen(player)).toBe(true);
});

test('a player who lost the line between two rounds sees who has chosen in this one', async () => {
  const player = await openTable(Masuk, GameType.Masuk2);
  await play(player, [...seating, state('JOIN')]);
  player.cut();
  // Here the list comes after the number of the new round and ahead of its state. Its `ready`
  // belongs to this round, so the move to "MAIN" and the deal must not clear it.
  await play(player, [gameInfo(6), players([1]), state('MAIN'), ['deal', { cards }]]);
  expect(player.words()).toContain('READY');
});

// No answer comes to the player's choice. He can send it again after three seconds, or at once after a fault; when his
// time ends, it goes out once more.
test.each<[title: string, GameId, taps: number[], meanwhile: Said[], sent: unknown]>([
  ['at masuk', GameType.Masuk2, byHand, [], choice(asDealt)],
  ['at 3 pic switch', GameType.Masuk9, [], [], stay],
  ['after a fault', GameType.Masuk2, byHand, [['systemError', { msg: 'no' }]], choice(asDealt)],
  [
    'when only a list says that he is ready',
    GameType.Masuk2,
    byHand,
    [['choiceConfirmed', { seatId: 1, readyList: [0, 1] }]],
    choice(asDealt),
  ],
])('a choice without an answer still reaches the server %s', async (_, gameId, taps, meanwhile, sent) => {
  const player = await dealt({ cards: gameId === GameType.Masuk9 ? three : cards, autoCardLevels: hint }, gameId);
  const count = () => player.sent('gameControl').length;
  touch(player, ...taps);
  player.press(CONFIRM);
  // The second press comes while the first choice waits for its answer, and must send nothing.
  player.press(CONFIRM);
  expect(count()).toBe(1);
  player.tell(...meanwhile);
  // A fault frees the button at once, so no time passes in that case. In the others three seconds
  // have to go by. A `readyList` with seat 0 in it is no answer if the event itself is about seat
  // 1.
  if (meanwhile[0]?.[0] !== 'systemError') await passSeconds(3);
  player.press(CONFIRM);
  expect(count()).toBe(2);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(player.sent('gameControl')).toEqual([sent, sent, sent]);
});

test('a refusal counts though a list says that the player is ready: the hint is sent when his time ends', async () => {
  const player = await dealt();
  touch(player, ...byHand);
  player.press(CONFIRM);
  player.tell(['choiceConfirmed', { seatId: 1, readyList: [0, 1] }], ['illegalAction', { msg: 'no' }]);
  expect(player.button(CONFIRM)).toBeDefined();
  await vi.advanceTimersByTimeAsync(30_000);
  // The refused tiers still lie on the panel, but sending them again would only bring another
  // refusal. So the hint goes out when the time ends.
  expect(player.sent('gameControl')).toEqual([choice(asDealt), choice(hint)]);
});

test('a claim that is refused when the player is back at his cards is made again when his time ends', async () => {
  const player = await dealt({ cards, autoCardLevels: hint, canClaim: 1 });
  player.press(CLAIM, DOUBLE_TAP_MS + 1);
  await passSeconds(1);
  player.press(CHANGE, DOUBLE_TAP_MS + 1);
  player.tell(['illegalAction', { msg: 'no' }]);
  await vi.advanceTimersByTimeAsync(30_000);
  // Nothing has been laid since the claim, and there is a hint. Still the claim goes first,
  // because the deal allows one.
  expect(player.sent('gameControl')).toEqual([claim, claim]);
});

test('a late confirmation does not keep the player from the cards that he has taken back', async () => {
  const player = await dealt();
  touch(player, ...byHand);
  player.press(CONFIRM);
  player.tell(['choiceConfirmed', { seatId: 0, readyList: [0] }]);
  player.press(CHANGE, DOUBLE_TAP_MS + 1);
  // The second confirmation was under way when the player tapped "change". It must not count as a
  // new choice, or the panel would close over cards that he is arranging again.
  player.tell(['choiceConfirmed', { seatId: 0, readyList: [0] }], ['choiceCancelled', { seatId: 0 }]);
  expect(isOpen(player)).toBe(true);
});

test.each<[title: string, GameId, kept: object, staysOpen: boolean]>([
  ['tiers at 3 pic switch are no choice', GameType.Masuk9, { cardLevels: [three], stayList: [1] }, true],
  ['an empty card is no choice', GameType.Masuk9, { changedCard: {} }, true],
  ['the player has stayed', GameType.Masuk9, { changedCard: [], stayList: [0] }, false],
  [
    'a changed card means nothing at masuk',
    GameType.Masuk2,
    { changedCard: { rank: 9, suit: 'S' }, cardLevels: [] },
    true,
  ],
  ['the player has claimed', GameType.Masuk2, { comboResult: hint }, false],
])('what the server has kept: %s', async (_, gameId, kept, staysOpen) => {
  const player = await dealt({ cards: gameId === GameType.Masuk9 ? three : cards }, gameId);
  // The other player will stand up, which hides the button "change" for a while.
  player.tell(['stoodUp', { seatId: 1, uid: 101 }], ['dcReturnData', kept]);
  // The two answers are opposites: either the panel is open, or the choice stands and "CHANGE"
  // offers to take it back.
  expect([isOpen(player), player.words().includes('CHANGE')]).toEqual([staysOpen, !staysOpen]);

  const early = await openTable(Masuk, gameId);
  // At this table the kept choice is told before the deal, the fifth event.
  const events = dealing({ cards: gameId === GameType.Masuk9 ? three : cards });
  // Place 4 is just before the deal, so the kept choice comes when the player has no cards yet. It
  // must be remembered until they arrive, and the panel must then be as it is in the other order.
  await play(early, [...seating, ...events.toSpliced(4, 0, ['dcReturnData', kept])]);
  expect(isOpen(early)).toBe(staysOpen);
});

test('the hints go round, and one that is missing leaves the cards where they are', async () => {
  const eight = readCards('AS 2S 3S 4S 5S 6S 7S 8S');
  // Eight cards make tiers of 3, 3 and 2. The second hint is the hand backwards: 8S 7S 6S, then 5S
  // 4S 3S, then 2S AS.
  const levels = (all: unknown[]) => [all.slice(0, 3), all.slice(3, 6), all.slice(6)];
  // At 8 cards the hint button goes through three hints. Here the server sends only two of them.
  const autoList = [levels(eight), levels(eight.toReversed())];
  const player = await dealt({ cards: eight, autoList }, GameType.Masuk5);
  for (const button of [HINT, NEXT, NEXT, NEXT]) {
    player.press(button);
    player.press(CONFIRM);
    // The second tap comes before the answer, and sends nothing.
    player.press(CONFIRM);
    // The refusal ends the wait for an answer, so that the next hint can be confirmed without a
    // pause.
    player.tell(['illegalAction', { msg: 'no' }]);
  }
  // The four presses lay hint 1, hint 2, nothing new for the missing hint 3, and then hint 1
  // again. The third command therefore repeats the second.
  expect(player.sent('gameControl')).toEqual([0, 1, 1, 0].map((index) => choice(autoList[index])));
  // After a tap on a free place the hints begin anew.
  touch(player, 8);
  expect(player.button(HINT)).toBeDefined();
});

test.each<Said>([
  // The code says that the cards are arranged against the rules.
  ['illegalAction', { msg: 'no', errCode: '02-00-003' }],
  ['gameControlError', {}],
])('a claim refused by "%s" brings the panel back', async (...refusal) => {
  const player = await dealt({ cards, autoCardLevels: hint, canClaim: true });
  player.press(CLAIM, DOUBLE_TAP_MS + 1);
  expect([isOpen(player), ...player.sent('gameControl')]).toEqual([false, claim]);
  notices();
  player.tell(refusal);
  expect([isOpen(player), notices().length]).toEqual([true, 1]);

  // A refused claim does the same when another choice is being taken back.
  player.press(HINT);
  player.press(CONFIRM);
  // The tiers are confirmed first, so "change" asks the server to take them back. The claim then
  // follows before any `choiceCancelled` has come, and its refusal must open the panel in spite of
  // that open request.
  player.tell(['choiceConfirmed', { seatId: 0, readyList: [0] }]);
  player.press(CHANGE, DOUBLE_TAP_MS + 1);
  player.press(CLAIM, DOUBLE_TAP_MS + 1);
  player.tell(refusal);
  expect(isOpen(player)).toBe(true);
});

test('a hand with a card missing gets no panel', async () => {
  const short = await dealt({ cards: cards.slice(1), autoCardLevels: hint });
  // "Change" is there to be pressed, but five cards can't fill tiers for six. The hand stays on
  // the felt, where its five cards are still drawn.
  short.press(CHANGE, DOUBLE_TAP_MS + 1);
  expect(isOpen(short)).toBe(false);
  expect(short.picture().filter((part) => /card \d/.test(part))).toHaveLength(5);
});

test('after two rounds without a tap the player has to stand up; a tap begins the count anew', async () => {
  const player = await openTable(Masuk, GameType.Masuk2);
  player.tell(...seating);
  const standUps: number[] = [];
  for (let round = 0; round < 4; round++) {
    await play(player, dealing({ cards }, 10 + round));
    // The count goes 1 after the first round, back to 0 with this tap, 1 after the third round and
    // 2 after the fourth, which sends the command. If the repeated result counted too, the first
    // round alone would be enough to make the player stand up.
    if (round === 1) touch(player, 6);
    // The second result is the same one told again: it counts no round.
    await play(player, [state('SHOWDOWN'), result, result, state('RESET')]);
    standUps.push(player.sent('gameControl').length);
  }
  expect(standUps).toEqual([0, 0, 0, 1]);
  expect(player.sent('gameControl')).toEqual([{ command: 'standUp' }]);
});

test('a result that is told again when its round is cleared does not come back', async () => {
  const player = await dealt();
  await play(player, [state('SHOWDOWN'), result, state('RESET'), state('JOIN')]);
  const cleared = player.picture();
  // The result comes late, when the table has been cleared and waits for players. The picture must
  // stay as it was, with no hands or points of the finished round.
  await play(player, [result, state('JOIN')]);
  expect(player.picture()).toEqual(cleared);
});

test.each<[title: string, isCut: boolean, next: Said[]]>([
  ['after a lost line', true, [state('JOIN')]],
  ['with a server that skips "RESET"', false, [state('JOIN')]],
  ['when the next deal begins before its round is told', true, [state('JOIN'), state('ANIMATION')]],
])('the hands of the last round are gone when the table waits for players: %s', async (_, isCut, next) => {
  // `plain` is the model: it is told "RESET" and clears its felt in the ordinary way. `player`
  // never hears of it, and must look the same in the end.
  const [plain, player] = [await dealt(), await dealt()];
  await play(plain, [state('SHOWDOWN'), result, state('RESET'), ...next]);
  await play(player, [state('SHOWDOWN'), result]);
  if (isCut) {
    player.cut();
    // The round number is still 6, so nothing here says that a new round has begun. It is the
    // "JOIN" after it that has to clear the hands.
    await play(player, [gameInfo(6), players([], [1150, 650])]);
  }
  await play(player, next);
  expect(player.picture()).toEqual(plain.picture());
});

test('3 pic switch: the chosen card is given away, and the new one takes its place', async () => {
  const player = await dealt({ cards: three }, GameType.Masuk9);
  // The button for switching appears once a card is picked. Until then the player can only stay.
  expect(player.button('switch-normal.png')).toBeUndefined();
  const change = (card: unknown) => ({ command: 'change', data: { card } });
  // Taps before the answer comes don't change which card is given away.
  for (const card of ['card 9', 'card 1']) {
    tap(player.button(card));
    player.press('switch-normal.png');
  }
  expect(player.sent('gameControl')).toEqual([change(three[1])]);
  await play(player, [
    ['choiceConfirmed', { seatId: 0, stayList: [1], changeList: [0] }],
    state('CHANGECARD'),
    ['dealChangedCard', { seatId: 0, uid: 100, changedCard: readCards('KC') }],
  ]);
  expect(player.words()).toEqual(expect.arrayContaining(['STAY', 'SWITCH']));
  // The ace of spades, the new king of clubs and the five of clubs.
  expect(player.picture().flatMap((part) => part.match(/card \d+/) ?? [])).toEqual(['card 1', 'card 213', 'card 205']);
});

test('cut after any event, the round ends the same', async () => {
  const confirmed: Said = ['choiceConfirmed', { seatId: 0, readyList: [0] }];
  await expectSameAfterCuts({
    open: () => openTable(Masuk, GameType.Masuk2),
    before: seating,
    round: [...dealing({ cards, autoCardLevels: hint }), confirmed, state('SHOWDOWN'), result, state('SCORECARD')],
    rejoin(happened) {
      // `includes` compares the arrays themselves, not what is in them. That is why `confirmed`
      // and `result` are the same objects here as in `round`; a fresh copy would not be found.
      const [isReady, isOver] = [confirmed, result].map((event) => happened.includes(event));
      const kept: Said[] = isReady ? [['dcReturnData', { cardLevels: hint, readyList: [0] }]] : [];
      // What a player gets who comes back. After the result he is told just that, with the wallets
      // 1150 and 650. Before it he gets the last deal, if there was one, and his kept tiers if
      // they were confirmed.
      const told = isOver ? [result] : [...lastSaid(happened, 'deal'), ...kept];
      return [
        gameInfo(6),
        players(isReady ? [0] : [], isOver ? [1150, 650] : undefined),
        ...lastSaid(happened, 'stateChange'),
        ...told,
      ];
    },
    // The pattern takes READY, CHANGE and whole numbers with a sign, such as +250. Names and
    // wallets don't match it, so they are left out of this comparison.
    atOnce: (player) => [isOpen(player), player.words().filter((word) => /^(READY|CHANGE|[+-]\d+)$/.test(word))],
  });
});

test('a page that is told the cards before the players finds the choice that the list has', async () => {
  const [, list] = players([0]) as [string, object[]];
  const kept: Said = ['playerInfo', list.with(0, { ...list[0], cardLevels: hint })];
  const deal: Said = ['deal', { cards, autoCardLevels: hint }];
  const tables = await Promise.all(
    [
      [kept, deal],
      [deal, kept],
    ].map(async (replies) => {
      const player = await openTable(Masuk, GameType.Masuk2);
      // No seat is assigned here: the table learns from the list where the player sits. If the
      // cards come first, they have to wait for it. In both orders the choice in the list must
      // keep the panel closed.
      await play(player, [gameInfo(6), state('MAIN'), ...replies]);
      return player;
    }),
  );
  expect(tables.map(isOpen)).toEqual([false, false]);
  expect(tables[1]?.picture()).toEqual(tables[0]?.picture());
});

test.each(gamesOf('Masuk2', 'Masuk5', 'Masuk7', 'Masuk8', 'Masuk9', 'Masuk11'))(
  'game %i, when the server says no more than it has to: a choice is still there after a reload, and is paid',
  async (gameId) => {
    const { room, world, enter } = openTrial((table) => table.gameId === gameId, { bots: true });
    world.isTerse = true;
    const guest = enter('ann');
    // The guest takes the first free seat; the others may have bots in them.
    guest.sit(room.seats.findIndex((seat) => !seat));
    // Opens a page for the same guest at the same room. The second call stands for a reload: the
    // new table knows nothing of the first, and has just what the room tells it.
    const load = async () => {
      const player = await openTable(Masuk, gameId, { selfUid: guest.account.uid, tableInfo: room.table.item });
      // With `true` his client says that it comes back: he has a seat already.
      room.join(guest.account, room.table.clubId, player.line, true);
      return player;
    };
    // What has to survive the reload: the open cards, and the words that tell who has chosen and
    // what.
    const felt = (player: Sitting) => player.picture().filter((part) => /card \d|READY|STAY|SWITCH|CHANGE/.test(part));

    const first = await load();
    room.clock.skip(() => first.table.status === 'MAIN' && first.table.round.choice !== undefined);
    await comeToRest();
    // At 3 pic switch the second card is picked, which the panel has after its backdrop, a light and the first card.
    if (gameId === GameType.Masuk9) tap(first.button('sakongCardPanel')?.children[3]);
    else first.press(HINT);
    first.press(gameId === GameType.Masuk9 ? 'switch-normal.png' : CONFIRM);
    // The harness collects the commands of the page, so the test hands them to the room itself.
    // Without this step the server would know of no choice, and the second page would have none to
    // show.
    room.hear(guest.person, 'gameControl', first.sent('gameControl'));
    expect(isOpen(first)).toBe(false);

    const second = await load();
    await passSeconds(0.2);
    expect(felt(second)).toEqual(felt(first));
    // The wallet is noted after the choice and before the result, so the difference at "SCORECARD"
    // is what this round paid.
    const before = guest.person.seat!.wallet;
    room.clock.skip(() => second.table.status === 'SCORECARD');
    const win = guest.person.seat!.wallet - before;
    // A plus stands before a gain alone. A loss has its own minus from `String`, and a round
    // without gain or loss shows 0.
    expect(second.words()).toContain(win > 0 ? `+${win}` : String(win));
    expect(second.table.selfSeat?.wallet).toBe(before + win);
    room.close();
  },
);
