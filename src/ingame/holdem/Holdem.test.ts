import { Container, type Sprite, Texture } from 'pixi.js';
import { beforeAll, expect, test, vi } from 'vitest';
import { openTrial } from '../../../service/tables/trial';
import { $app } from '../../app/app';
import type { TableSetup } from '../../app/contracts/table';
import type { GameId, Id } from '../../wire/basics';
import { frameLoop } from '../canvas/frameLoop';
import { g } from '../canvas/g';
import { FRAME, TimeTween } from '../TimeTween';
import { Holdem } from './Holdem';

// Hundreds of hands take their time on a busy machine.
vi.setConfig({ testTimeout: 30_000 });

type Hears = Map<string, ((...values: unknown[]) => void)[]>;

/** The line of the table that was opened last. */
const wire = vi.hoisted(() => ({ hears: new Map() as Hears, sent: [] as unknown[][] }));
vi.mock('socket.io-client', () => ({
  default() {
    const hears: Hears = new Map();
    wire.hears = hears;
    const on = (event: string, handler: () => void) => hears.set(event, [...(hears.get(event) ?? []), handler]);
    return { connected: true, on, emit: (...values: unknown[]) => wire.sent.push(values), close() {} };
  },
}));
vi.mock('../table/photos', () => ({ loadPhoto: async () => undefined }));
vi.mock('../canvas/resources', () => {
  const pictures = new Map<string, Texture>();
  const texture = (name: string) => {
    if (!pictures.has(name)) pictures.set(name, new Texture({ label: name }));
    return pictures.get(name);
  };
  return { texture, resources: {}, load: async () => {}, loadOne: async () => {} };
});

/** Writing that nobody has to measure. */
class Words extends Container {
  readonly anchor = { set() {} };
  constructor(public text: string) {
    super();
  }
}

beforeAll(() => {
  vi.useFakeTimers();
  vi.spyOn(frameLoop, 'isRunning', 'get').mockReturnValue(true);
  vi.spyOn(g, 'text').mockImplementation((text) => new Words(text) as never);
  vi.spyOn(g, 'amount').mockImplementation((text) => new Words(text) as never);
  const named = new Proxy({}, { get: (_, key) => (value: unknown) => `${String(key)} ${value ?? ''}` });
  Object.assign($app, {
    gameTable: [],
    currentNetwork: {},
    isIpad: 0,
    canvasWidth: 1080,
    canvasHeight: 1920,
    pokerGameIds: [1, 3],
    GamesEnum: {},
    cardAlias: named,
    storeItemMap: named,
    gameTableFunc: { reBuyin: async () => {} },
    isDomino: () => false,
    playSound() {},
    setServerTime() {},
    preferencesEvent: { on: () => () => {} },
    clubInfo: { getMyClubInfoApi: async () => {}, getClubInfoById() {}, watch: () => () => {} },
  });
});

async function open(gameId: GameId, selfUid: Id, maxPersons: number) {
  const setup: Partial<TableSetup> = {
    selfUid,
    tableId: 9,
    decimal: 0,
    isTournament: 0,
    isAOF: 0,
    waitSec: 15,
    token: { ucid: 1 },
    tableInfo: { maxPersons },
  };
  const table = Object.assign(new Holdem(0, gameId), setup);
  await table.ini();
  const { hears } = wire;
  const hear = (event: string, args: unknown[]) => {
    for (const handler of hears.get(event) ?? []) handler(...JSON.parse(JSON.stringify(args)));
  };
  return { table, hear };
}

/** All that the player can see: pictures, words and cards, each in its place. */
function picture(part: Container | undefined): string[] {
  if (!part?.visible || part.alpha === 0 || part.label === 'circleCountDown') return [];
  const { x, y } = part.getGlobalPosition();
  const { text = '' } = part as Words;
  const own = `${part.label} ${(part as Sprite).texture?.label ?? ''} ${text} at ${Math.round(x)}, ${Math.round(y)}`;
  return [own, ...part.children.flatMap(picture)];
}

/** Until all that moves has arrived. */
async function rest(): Promise<void> {
  for (let i = 0; i < 100; i++) {
    TimeTween.instance.update(0.5);
    await Promise.resolve();
  }
}

test.each<[string, GameId]>([
  ['hold’em', 1],
  ['omaha', 3],
])('%s: the table looks the same to a player who comes back', async (_, gameId) => {
  const { room, enter } = openTrial(({ item }) => item.gameID === gameId && !item.isAoF && item.maxPersons > 5, {
    bots: true,
  });
  const { person, sit, send } = enter('ann');
  const { uid } = person.account;
  const stayed = await open(gameId, uid, room.seats.length);
  const left = await open(gameId, uid, room.seats.length);
  const line = { send: stayed.hear, close() {} };
  person.line = line;
  sit(room.seats.findIndex((seat) => !seat));
  room.dealer.greet(person);

  for (let compared = 0; compared < 100; ) {
    let steps = 0;
    room.clock.skip(() => steps++ === 1);
    const { hand } = stayed.table;
    if (hand.state === 'RESET' || hand.state === 'JOIN') continue;
    person.line = { ...line, send: left.hear };
    room.dealer.greet(person);
    person.line = line;
    await rest();
    expect(picture(left.table.frmTable)).toEqual(picture(stayed.table.frmTable));
    compared++;
    const { seatId, betLimit } = hand.turn ?? {};
    if (betLimit && seatId === person.seat?.seatId) {
      send('gameControl', { command: betLimit.canCheck ? 'check' : betLimit.canCall ? 'call' : 'allIn' });
    }
  }
});

function tap(thing: Container | undefined): void {
  const finger = { pointerId: 1, global: { x: 0, y: 0 } } as never;
  for (const event of ['pointerdown', 'pointerup', 'pointertap'] as const) {
    for (const part of [thing, thing?.parent]) part?.emit(event, finger);
  }
}

/** The button with this picture, if there is one to press. */
function buttonOf(table: Holdem, label: string): Container | undefined {
  const find = (part: Container): Container | undefined => {
    if (!part.visible || part.alpha < 1 || part.interactiveChildren === false) return undefined;
    return (part as Sprite).texture?.label === label ? part : part.children.map(find).find(Boolean);
  };
  return table.frmTable && find(table.frmTable);
}

/** After a look at it. */
function press(table: Holdem, label: string): void {
  vi.advanceTimersByTime(200);
  tap(buttonOf(table, label));
}

/** The player has to call a bet. `greet` tells him all of it once more. */
async function facingBet() {
  wire.sent = [];
  const { room, enter } = openTrial(({ item }) => item.gameID === 1 && item.maxPersons > 5, { bots: true });
  const { person, sit, send } = enter('ann');
  const { table, hear } = await open(1, person.account.uid, room.seats.length);
  person.line = { send: hear, close() {} };
  sit(room.seats.findIndex((seat) => !seat));
  const greet = () => room.dealer.greet(person);
  greet();
  room.clock.skip(() => {
    const { turn } = table.hand;
    if (turn?.seatId !== person.seat?.seatId) return false;
    if (turn?.betLimit?.canCheck) send('gameControl', { command: 'check' });
    return turn?.betLimit?.canCall === 1;
  });
  const moves = () => wire.sent.filter(([event]) => event === 'gameControl').length;
  return { table, hear, greet, moves, send, clock: room.clock };
}

test('after a lost line nobody calls before he has seen what it costs now', async () => {
  const { table, hear, greet, moves } = await facingBet();
  for (const event of ['disconnect', 'connect']) hear(event, []);
  press(table, 'call-normal.png');
  expect(moves()).toBe(0);
  greet();
  press(table, 'call-normal.png');
  expect(moves()).toBe(1);
});

test.each([
  ['a bet button', 'call-normal.png'],
  ['a quick bet', 'raisepot-normal.png'],
])('a finger that is there before anybody can have read %s does not bet', async (_, label) => {
  const { table, moves } = await facingBet();
  tap(buttonOf(table, label));
  expect(moves()).toBe(0);
  press(table, label);
  expect(moves()).toBe(1);
});

test('a second tap beside the raise panel, which is gone by then, bets nothing', async () => {
  const { table, moves } = await facingBet();
  press(table, 'raise-normal.png');
  const panel = table.frmTable?.getChildByLabel('holdemRaisePanel', true);
  expect(panel?.visible).toBe(true);
  tap(panel?.children[0]);
  expect(panel?.visible).toBe(false);
  press(table, 'call-normal.png');
  expect(moves()).toBe(0);
  vi.advanceTimersByTime(500);
  press(table, 'call-normal.png');
  expect(moves()).toBe(1);
});

test('who wants to sit out plays his hand to its end', async () => {
  const { table, hear } = await facingBet();
  hear('sitOut', [{ seatId: table.selfSeatId }]);
  expect([table.willSitOut, table.isSitOut]).toEqual([true, false]);
  press(table, 'call-normal.png');
  expect(wire.sent.at(-1)).toEqual(['gameControl', { command: 'call' }]);
});

test('a face that the player shows on his own turn leaves his buttons free', async () => {
  const { table, hear } = await facingBet();
  const seatId = table.selfSeatId ?? 0;
  const showEmoji = vi.spyOn(table.users[seatId]!, 'showEmoji').mockReturnValue();
  hear('emoji', [{ seatId, data: { set: 1, idx: 0 } }]);
  expect(showEmoji.mock.lastCall?.[1].x).toBeLessThan(-100);
});

test('the flop falls card by card, though the last bets are still on their way', async () => {
  const { table, send, clock } = await facingBet();
  const playSound = vi.spyOn($app, 'playSound');
  send('gameControl', { command: 'call' });
  clock.skip(() => table.hand.board.length > 0);
  for (let frame = 0; frame < 60; frame++) {
    TimeTween.instance.update(FRAME);
    await vi.advanceTimersByTimeAsync(0);
  }
  expect(playSound).toHaveBeenCalledWith('new-slideCard');
});
