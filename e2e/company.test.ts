import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { tableLayout } from '../src/ingame/Config/tableLayout';
import { enter } from './browser';
import { address, browser, service, touch } from './client';
import { at, type Place, phone } from './phone';

const TABLE = '$app.gameTable[0]';

/** In the edition that has a microphone. `streams` are all that its devices have given. */
async function sitDown(acc: string): Promise<Page> {
  const page = await enter(browser, address, acc, undefined, phone);
  const table = [...service.world.tables.values()].find(({ item, gameId }) => item.isVIP && gameId === 1)!;
  await page.evaluate(`{
    const { mediaDevices } = navigator, ask = mediaDevices.getUserMedia.bind(mediaDevices);
    window.streams = [];
    mediaDevices.getUserMedia = (wanted) => ask(wanted).then((stream) => (streams.push(stream), stream));
    $app.velkarmode = false;
    localStorage.gameTable = '[{"tableId": ${table.id}, "clubId": ${table.clubId}, "gid": 1}]';
    location.hash = '#/gametable';
  }`);
  await page.waitForFunction(`${TABLE}?.seats.list.some((seat) => seat.player)`);
  await page.evaluate(`void ${TABLE}.takeSeat(${TABLE}.seats.list.findIndex((seat) => !seat.player))`);
  await page.getByRole('button', { name: 'join game' }).click();
  await page.waitForFunction(`${TABLE}.seated && !${TABLE}.isMoveSeat && ${TABLE}.recorder`);
  return page;
}

test('at a live-video table two players see and hear one another, and the devices go out again', async () => {
  const ann = await sitDown('ann');
  const bob = await sitDown('bob');
  const account = service.world.accountNamed('ann')!;
  const seat = `${TABLE}.seats.byUid(${account.uid})`;
  const view = `${TABLE}.users[${seat}.seatId]`;
  const placeOf = async (point: string): Promise<Place> => {
    const { x, y } = await bob.evaluate<{ x: number; y: number }>(point);
    return at(x, y);
  };
  await expect.poll(() => account.livePhoto, { timeout: 20_000 }).toBeDefined();

  const { micIcon } = tableLayout().recorder;
  await ann.mouse.move(...at(micIcon.x, micIcon.y));
  // A microphone that is slow to open records nothing.
  const speak = async () => {
    await ann.mouse.down();
    const says = `${TABLE}.recorder.countDownSecond.text.includes('seconds')`;
    const isLong = await ann.waitForFunction(says, null, { timeout: 5000 }).catch(() => false);
    await ann.mouse.up();
    return isLong;
  };
  await expect.poll(speak, { timeout: 30_000 }).toBeTruthy();
  await bob.waitForFunction(`${seat}.lastVoice`);
  const seconds = `new AudioContext().decodeAudioData(${seat}.lastVoice.mediaData.slice(0)).then((clip) => clip.duration)`;
  expect(await bob.evaluate(seconds)).toBeGreaterThan(0.5);

  await touch(bob, await placeOf(`${view}.photoCentre`), () => bob.locator('#voiceHistoryBtn').isVisible());
  await bob.getByRole('button', { name: 'request video' }).click();
  await bob.waitForFunction(`${seat}.video`);
  const clip = bob.locator('.videoContainer img');
  await touch(bob, await placeOf(`${view}.onTable(${view}.videoIcon)`), () => clip.isVisible());
  await expect.poll(() => clip.evaluate((gif: HTMLImageElement) => gif.naturalWidth)).toBe(350);

  expect(await ann.evaluate('streams.filter(({ active }) => active).length')).toBe(0);
  await Promise.all([ann.close(), bob.close()]);
});
