import { Container, type Sprite, Texture } from 'pixi.js';
import { beforeAll, expect, test, vi } from 'vitest';
import { openTrial } from '../../../service/tables/trial';
import { $app } from '../../app/app';
import type { TableSetup } from '../../app/contracts/table';
import type { GameId, Id } from '../../wire/basics';
import { frameLoop } from '../canvas/frameLoop';
import { g } from '../canvas/g';
import { TimeTween } from '../TimeTween';
import { Holdem } from './Holdem';

// Hundreds of hands take their time on a busy machine.
vi.setConfig({ testTimeout: 30_000 });

type Hears = Map<string, ((...values: unknown[]) => void)[]>;

/** What the table that was opened last hears from its server. */
const wire = vi.hoisted(() => ({ hears: new Map() as Hears }));
vi.mock('socket.io-client', () => ({
  default() {
    const hears: Hears = new Map();
    wire.hears = hears;
    const on = (event: string, handler: () => void) => hears.set(event, [...(hears.get(event) ?? []), handler]);
    return { connected: true, on, emit() {}, close() {} };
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
