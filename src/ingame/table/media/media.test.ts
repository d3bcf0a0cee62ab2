import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { $app } from '../../../app/app';
import type { TableSetup } from '../../../app/contracts/table';
import { GameType } from '../../../app/GameType';
import { wavOf } from '../../../app/media/wav';
import type { NativeShell } from '../../../app/nativeShell';
import { ajaxJsonp } from '../../../app/requests';
import { Table } from '../../../Class/Table';
import { notices, openTable, passSeconds, type Sitting, setStage } from '../../../testing/harness';
import { frameLoop } from '../../canvas/frameLoop';
import { Holdem } from '../../holdem/Holdem';
import { commonEvents } from '../commonEvents';
import type { SeatedTable } from '../SeatedTable';
import { checkBuyInPermission, checkPlayerCameraPermission } from './gates';
// Tables fetch these two with their first use. Here they are there from the start, so that no test waits for them.
import './faces';
import './Recorder';

vi.mock('../../../app/requests', async (actual) => ({ ...(await actual<object>()), ajaxJsonp: vi.fn() }));

/** The devices of the app on an iPhone, which do as the test says. */
const media = {
  isAllowed: vi.fn(async () => true),
  ask: vi.fn(async () => false),
  startRecord: vi.fn(async () => {}),
  stopRecord: vi.fn(async () => new Uint8Array([1])),
  startRecordVideo: vi.fn(async () => {}),
  stopRecordVideo: vi.fn(async () => new Uint8Array([2])),
  captureImage: vi.fn(async () => 'face'),
  play: async () => {},
} satisfies NativeShell['media'];

const buyIn = vi.fn();
const VIP = { tableInfo: { maxPersons: 6, isVIP: 1 } } as const;
const LIVE = { token: { ucid: 1, liveVideo: '1' } };
/** The seats: the player has id 100, the two others 7 and 8. */
const seatInfo = [100, 7, 8].map((uid, seatId) => ({ uid, seatId, name: `p${uid}`, status: 'playing', wallet: 50 }));
const throwLayer = (table: SeatedTable) => table.frmTable!.getChildByLabel('throwEmojiLayout')!;
/** Lets time pass for timers only; `passSeconds` moves the pictures as well. */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
let openTables: SeatedTable[] = [];

/** Opens a table of hold'em at which these players sit. */
async function sit(setup: Partial<TableSetup> = {}, seats = seatInfo): Promise<Sitting<SeatedTable>> {
  const sitting = await openTable(Holdem, GameType.Holdem1, setup);
  openTables.push(sitting.table);
  sitting.tell(['newObserver', { seatInfo: seats }]);
  await vi.dynamicImportSettled();
  await pass(0);
  return sitting;
}

/** Lets another player ask for a video clip. */
async function ask({ tell }: Sitting, uid: number): Promise<void> {
  tell(['receiveVideoRequest', { uid }]);
  await vi.dynamicImportSettled();
}

beforeAll(() => {
  setStage({ gameTableFunc: { buyIn }, playVoice: async () => {} });
  vi.spyOn(navigator, 'platform', 'get').mockReturnValue('iPhone');
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.stubGlobal('alert', () => {});
});
beforeEach(() => {
  globalThis.nativeShell = { mode: 'ios', media };
  // Tables have no microphone button with `velkarmode`.
  $app.velkarmode = false;
  for (const mock of [...Object.values(media), buyIn]) if (vi.isMockFunction(mock)) mock.mockReset();
  vi.mocked(ajaxJsonp).mockResolvedValue({ file: 'me.jpg' } as never);
});
afterEach(async () => {
  for (const table of openTables) table.destroy();
  openTables = [];
  // The last clip can be sent again for half a minute, and the timer for photos runs once more after a minute.
  await pass(70_000);
  notices();
});

/* ---------- Throwing ---------- */

it('a throw at everybody leaves out the player and the free seats, and he reads why one was refused', async () => {
  const { table, sent, tell } = await sit();
  table.sendThrowEmoji(4, 7, true);
  expect(sent('throwEmoji')).toEqual([{ idx: 4, toUid: [7, 8], fromUid: 100, isThrow: 1 }]);
  tell(['throwEmojiRes', { code: -13, msg: 'Insufficient Gems', data: { idx: 4, fromUid: 100, toUid: [7] } }]);
  await pass(0);
  expect([notices(), throwLayer(table).children.length]).toEqual([['Insufficient Gems'], 0]);
});

it('an error in a handler that awaits something is logged, and stops nothing else', async () => {
  const { tell } = await sit();
  const error = vi.spyOn(console, 'error').mockReturnValue();
  tell(['throwEmojiRes', {}]);
  await pass(0);
  expect(error).toHaveBeenCalledWith('"throwEmojiRes" could not be handled', expect.any(TypeError));
});

it('things fly at players with a seat; while a button covers a photo, a small one stands in until they are gone', async () => {
  const { table, tell } = await sit();
  const counts = () => [throwLayer(table).children.length, table.users[0]?.frmUser.children.length ?? 0] as const;
  const [things, parts] = counts();
  const [thrown, sideAvatar] = [vi.fn(), vi.fn()];
  throwLayer(table).on('childAdded', thrown);
  table.users[0]?.frmUser.on('childAdded', sideAvatar);
  (table as Holdem).users[0]?.coverPhoto(true);
  // Nobody here has the id 999, and there is no thing with the number 99.
  tell(['throwEmojiRes', { code: '0', data: { idx: '4', fromUid: '7', toUid: ['100', 8, 999] } }]);
  tell(['throwEmojiRes', { data: { idx: 99, fromUid: 7, toUid: [100] } }]);
  await pass(0);
  expect([thrown.mock.calls.length, sideAvatar.mock.calls.length]).toEqual([2, 1]);
  await passSeconds(4);
  expect(counts()).toEqual([things, parts]);
});

it('things thrown while the player is in the lobby never fly', async () => {
  const { table, tell } = await sit();
  vi.spyOn(frameLoop, 'isRunning', 'get').mockReturnValueOnce(false);
  tell(['throwEmojiRes', { data: { idx: 4, fromUid: 7, toUid: [100] } }]);
  await pass(0);
  expect(throwLayer(table).children).toEqual([]);
});

/* ---------- Talking ---------- */

// Each case: how the microphone button is held, for how many ms, how that ends, and the number of clips that are sent.
it.each([
  ['a slip of the finger', 900, 'pointerup', 0],
  ['a second', 1000, 'pointerup', 1],
  ['longer than ten seconds', 14_000, 'pointerup', 1],
  ['slid away', 3000, 'pointerupoutside', 0],
  ['slid away in the last moment', 9800, 'pointerupoutside', 0],
  ['another tap', 3000, 'tap', 0],
  ['the player goes to the lobby', 3000, 'pause', 0],
  ['the table closes', 3000, 'close', 0],
])('the microphone is held: %s', async (_, ms, end, clips) => {
  const { table, button, sent } = await sit(VIP);
  const mic = button('micIcon');
  mic?.emit('pointerdown', {} as never);
  await pass(ms);
  if (end === 'tap') button('recording')?.emit('pointerdown', {} as never);
  if (end === 'pause') table.stopRecord(false);
  if (end === 'close') table.destroy();
  else mic?.emit(end === 'pointerupoutside' ? end : 'pointerup', {} as never);
  await pass(1000);
  expect(sent('sendMedia')).toHaveLength(clips);
  expect([media.stopRecord.mock.calls.length, $app.voiceRecording]).toEqual([1, false]);
});

it('a player who speaks without a line reads that nobody has heard him', async () => {
  const { table, button } = await sit(VIP);
  notices();
  button('micIcon')?.emit('pointerdown', {} as never);
  await pass(2000);
  table.connection.close();
  button('micIcon')?.emit('pointerup', {} as never);
  await pass(0);
  expect(notices()).toEqual(['LatencyErrorMsg']);
});

it('a microphone that is granted after the finger has gone is switched off at once', async () => {
  const { button, words } = await sit(VIP);
  media.startRecord.mockImplementation(() => new Promise((granted) => setTimeout(granted, 300)));
  for (const event of ['pointerdown', 'pointerup'] as const) button('micIcon')?.emit(event, {} as never);
  await pass(400);
  expect(media.stopRecord).toHaveBeenCalledOnce();
  expect(words()).not.toContain('Slide up to delete');
});

it("another player's voice is measured before it is decoded, and his photo stays in its folder", async () => {
  // The real `getHeadUrl` lets no path out of the folder that it is given. This one only tells which folder that is.
  $app.getHeadUrl = (file, folder) => `${folder} ${file}`;
  const { table } = await sit(LIVE);
  const { receiveMedia, receiveLiveProPic } = commonEvents(table);
  const hearVoice = vi.spyOn(table, 'hearVoice');
  const setLiveProPic = vi.spyOn(table, 'setLiveProPic').mockImplementation(() => {});
  const voice = { type: 'audio', uid: 7, username: 'p7' } as const;
  // A file without a header isn't played, whatever its size: the length of its sound is unknown.
  receiveMedia?.({ ...voice, mediaData: new Uint8Array(66_000) });
  expect(hearVoice).not.toHaveBeenCalled();
  receiveMedia?.({ ...voice, mediaData: wavOf(new Float32Array(9)) });
  expect(hearVoice).toHaveBeenCalledOnce();
  receiveLiveProPic?.({ seatId: 1 }, '../7.jpg');
  expect(setLiveProPic).toHaveBeenCalledWith(1, '/images/upload/head/ ../7.jpg');
});

/* ---------- Clips ---------- */

it('a player is not filmed at an ordinary table, nor without a seat', async () => {
  await ask(await sit(), 7);
  await ask(await sit(VIP, seatInfo.slice(1)), 7);
  await pass(5000);
  expect(media.startRecordVideo).not.toHaveBeenCalled();
});

it('one clip is sent to all who ask within half a minute, at any table; it is filmed when the microphone is free', async () => {
  const [table, otherTable] = [await sit(VIP), await sit(VIP)];
  $app.voiceRecording = true;
  for (const uid of [7, 7]) await ask(table, uid);
  await ask(otherTable, 8);
  await pass(5000);
  expect(media.startRecordVideo).not.toHaveBeenCalled();
  $app.voiceRecording = false;
  // The microphone is checked each second, and the clip takes three.
  await pass(4000);
  await ask(table, 8);
  await pass(0);
  expect([table.sent('sendRequestedVideo'), otherTable.sent('sendRequestedVideo')]).toEqual([
    [{ uid: 7 }, { uid: 8 }],
    [{ uid: 8 }],
  ]);
  expect(media.startRecordVideo).toHaveBeenCalledOnce();
  await pass(30_000);
  await ask(table, 8);
  await pass(0);
  expect(media.startRecordVideo).toHaveBeenCalledTimes(2);
});

it("a clip waits at its sender's seat, and doesn't pass to the next player there", async () => {
  const { tell, button } = await sit(VIP);
  tell(['displayVideoRequested', { uid: '7' }, { type: 'base64', mediaData: 'data:image/png;base64,' }]);
  expect(button('misc-videoIcon.png')).toBeDefined();
  tell(['newObserver', { seatInfo: seatInfo.map((seat) => (seat.uid === 7 ? { ...seat, uid: 9 } : seat)) }]);
  expect(button('misc-videoIcon.png')).toBeUndefined();
});

/* ---------- Live photos and gates ---------- */

it('a photo goes out each minute while the player sits, also after an upload has failed', async () => {
  vi.mocked(ajaxJsonp).mockResolvedValueOnce(undefined);
  const { sent, tell } = await sit(LIVE);
  await pass(120_000);
  expect(sent('updateLiveProPic')).toEqual(Array(2).fill({ uid: 100, filePath: 'me.jpg' }));
  tell(['newObserver', { seatInfo: seatInfo.slice(1) }]);
  media.captureImage.mockClear();
  await pass(120_000);
  expect(media.captureImage).not.toHaveBeenCalled();
});

it('without a camera nobody buys in at a VIP table, nor stays at a live one', async () => {
  media.isAllowed.mockResolvedValue(false);
  const vip = await sit(VIP, seatInfo.slice(1));
  await vip.table.takeSeat(0);
  // The server is told why he could not sit down.
  expect([buyIn.mock.calls.length, vip.sent('reportException').length]).toEqual([0, 1]);
  media.ask.mockResolvedValue(true);
  await vip.table.takeSeat(0);
  expect(buyIn).toHaveBeenCalledOnce();

  expect((await sit(LIVE)).sent('gameControl')).toEqual([{ command: 'standUp' }]);
  expect(notices()).toEqual(['Camera Access is required. Turn it on under Settings']);
});

/** A table of the other family of games, whose VIP tables tell nobody that a player no longer allows his camera. */
class CardTable extends Table {}

// Each case: the table, whether it is a tournament's, the moment of the check, whether the player has to stand up, and
// then the commands that are sent and the number of messages to the others.
it.each([
  ['after a result', Holdem, 0, 'doResult', true, ['standUp'], 1],
  ['when he comes back into the game', Holdem, 0, 'sitIn', false, [], 0],
  ['when he is to be filmed at a tournament', Holdem, 1, 'receiveVideoRequest', false, ['sitOut'], 1],
  ['after a result at a card table', CardTable, 0, 'doResult', true, ['standUp'], 0],
] as const)(
  'a player no longer allows his camera: %s',
  async (_, Kind, isTournament, state, standUp, orders, messages) => {
    const { table, sent } = await openTable<SeatedTable>(Kind, GameType.Holdem1, { ...VIP, isTournament });
    openTables.push(table);
    media.isAllowed.mockResolvedValue(false);
    expect(await checkPlayerCameraPermission(table, state, standUp)).toBe(false);
    expect(sent('gameControl')).toEqual(orders.map((command) => ({ command })));
    expect(sent('camDenied')).toHaveLength(messages);
  },
);

// Each case: the kinds of devices that the club bars, whether the client runs as an app on an iPhone (else in a
// browser), and whether the player has to stand up, which "camDenied" tells the others.
it.each([
  [{ other: 1 }, false, 1],
  [{ iOS: 1 }, false, 0],
  [{ iOS: 1, other: '0' }, true, 1],
  [undefined, true, 0],
])('barred devices %j, in the app: %s', async (noBuyInDevice, inApp, removed) => {
  if (!inApp) globalThis.nativeShell = undefined;
  const { table, sent } = await sit({ token: { ucid: 1, noBuyInDevice: noBuyInDevice as never } });
  checkBuyInPermission(table);
  expect([sent('gameControl').length, sent('camDenied').length]).toEqual([removed, removed]);
});
