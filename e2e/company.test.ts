import type { Page } from 'playwright-core';
import { expect, test, vi } from 'vitest';
import type { TableRooms } from '../service/tables';
import type { Room } from '../service/tables/room/contract';
import { GameType } from '../src/app/GameType';
import { tableLayout } from '../src/ingame/Config/tableLayout';
import { enter } from './browser';
import { address, browser, service, touch } from './client';
import { at, phone } from './phone';

/** The player's table, as scripts in the page name it. */
const TABLE = '$app.gameTable[0]';
/** The time that a busy machine may take, in ms. */
const LONG = { timeout: 60_000 };

/**
 * Opens a table in an edition with a microphone button, and gives the player a seat. The page's `streams` are all that
 * its camera and microphone have given.
 */
async function sitDown(acc: string, { table }: Room, seatId: number): Promise<Page> {
  const page = await enter(browser, address, acc, undefined, phone);
  page.setDefaultTimeout(LONG.timeout);
  await page.evaluate(`{
    const { mediaDevices } = navigator, ask = mediaDevices.getUserMedia.bind(mediaDevices);
    window.streams = [];
    mediaDevices.getUserMedia = (wanted) => ask(wanted).then((stream) => (streams.push(stream), stream));
    // Without a graphics card, two canvases at full speed would leave camera and microphone no time.
    Object.assign($app, { velkarmode: false, fps: 4 });
    sessionStorage.gameTable = '[{"tableId": ${table.id}, "clubId": ${table.clubId}, "gid": ${GameType.Holdem1}}]';
    location.hash = '#/gametable';
  }`);
  await page.waitForFunction(`${TABLE}?.joined && ${TABLE}.recorder`);
  await page.evaluate(`void ${TABLE}.takeSeat(${seatId})`);
  await page.getByRole('button', { name: 'join game' }).click();
  // The seats first move around the table, until the player's own is at the bottom.
  await page.waitForFunction(`${TABLE}.seated && !${TABLE}.isMoveSeat`);
  return page;
}

/** Touches a point of the table until it opens this dialog, and not once more: that touch would hit the dialog. */
async function open(page: Page, dialog: 'showPlayerProfile' | 'showVideoPlayer', point: string): Promise<void> {
  await page.evaluate(`{
    const show = $app.gameTableFunc.${dialog};
    window.isAsked = false;
    $app.gameTableFunc.${dialog} = (...values) => ((isAsked = true), show(...values));
  }`);
  const { x, y } = await page.evaluate<{ x: number; y: number }>(point);
  await touch(page, at(x, y), () => page.evaluate<boolean>('isAsked'));
}

test('at a VIP table one player hears, hits and sees another, and the devices are closed again', async () => {
  const { id } = [...service.world.tables.values()].find(
    ({ item, gameId }) => item.isVIP && gameId === GameType.Holdem1,
  )!;
  const room = (service.world.rooms as TableRooms).room(id)!;
  // The game stands still, so that nobody loses his seat over a missed turn.
  room.clock.hold();
  const [annsSeat, bobsSeat] = room.seats.flatMap((seat, seatId) => (seat ? [] : [seatId])) as [number, number];
  const [ann, bob] = await Promise.all([sitDown('ann', room, annsSeat), sitDown('bob', room, bobsSeat)]);
  // Ann's seat in Bob's client: what it knows of her, and how it draws her.
  const [seat, view] = [`${TABLE}.seats.list[${annsSeat}]`, `${TABLE}.users[${annsSeat}]`];
  await vi.waitUntil(() => service.world.accountNamed('ann')?.livePhoto, LONG);

  const { micIcon } = tableLayout().recorder;
  await ann.mouse.move(...at(micIcon.x, micIcon.y));
  // A microphone that is slow to open records nothing.
  const speak = async () => {
    await ann.mouse.down();
    const isRecording = `$app.voiceRecording && ${TABLE}.recorder.countDownSecond.text.includes('seconds')`;
    await ann.waitForFunction(isRecording, null, { timeout: 5000 }).catch(() => {});
    await ann.mouse.up();
    return bob.waitForFunction(`${seat}.lastVoice`, null, { timeout: 3000 }).catch(() => false);
  };
  await vi.waitUntil(speak, LONG);
  const seconds = `new AudioContext().decodeAudioData(${seat}.lastVoice.mediaData.slice(0)).then((clip) => clip.duration)`;
  expect(await bob.evaluate(seconds)).toBeGreaterThan(0);

  await open(bob, 'showPlayerProfile', `${view}.photoCentre`);
  await bob.locator('#voiceHistoryBtn').waitFor();
  await bob.getByRole('button', { name: 'request video' }).click();
  await bob.getByRole('dialog').waitFor({ state: 'hidden' });

  const thrower = service.world.accountNamed('bob')!;
  const { gems } = thrower;
  await open(bob, 'showPlayerProfile', `${view}.photoCentre`);
  const hit = ann.waitForFunction(`${TABLE}.throwEmojiLayout.children.length`);
  await bob.getByRole('button', { name: 'bomb' }).click();
  await hit;
  expect(thrower.gems).toBe(gems - 1);

  await bob.getByRole('dialog').waitFor({ state: 'hidden' });
  await bob.waitForFunction(`${seat}.video`);
  await open(bob, 'showVideoPlayer', `${view}.onTable(${view}.videoIcon)`);
  // The pictures of a video are 350 px wide.
  await bob.waitForFunction(`document.querySelector('.videoContainer img')?.naturalWidth === 350`);

  // Ann's camera was opened at least three times: before she sat down, for her photo, and for her video. Her microphone
  // was opened for her voice.
  await ann.waitForFunction('streams.length >= 4 && streams.every(({ active }) => !active)');
  await Promise.all([ann.close(), bob.close()]);
});
