import { expect, test, vi } from 'vitest';
import { GameType } from '../src/app/GameType';
import { enter } from './browser';
import { address, browser, openFirstStake } from './client';
import { phone } from './phone';

test('a player buys in, bets, scratches his card and finds it on the scorecard', async () => {
  const page = await enter(browser, address, 'gus', ['We play fair', 'Welcome to the Global Lobby'], phone);
  const room = await openFirstStake(page, GameType.ggniu);
  await page.getByRole('button', { name: 'BUY-IN' }).click();
  await page.getByRole('button', { name: 'join game' }).click();
  const { person } = await vi.waitUntil(() => room.seats.find((seat) => seat?.person.account.acc === 'gus'), 20_000);

  // The bank can't leave in the middle of the test.
  vi.spyOn(room, 'leave').mockImplementation(() => {});
  // A busy machine gets three times as long for each phase.
  const { after } = room.clock;
  vi.spyOn(room.clock, 'after').mockImplementation((ms, act) => after(3 * ms, act));
  const said = vi.spyOn(person.line!, 'send');
  const until = (event: string) => {
    said.mockClear();
    room.clock.skip(() => said.mock.calls.some(([name]) => name === event));
    return said.mock.calls.find(([name]) => name === event)?.[1][0];
  };
  until('placeBetStart');
  await page.getByRole('button', { name: 'Place Bet' }).click();
  await page.locator('.min-btn').click();
  await page.getByRole('button', { name: 'Cancel Bet' }).waitFor();

  const { card } = until('scratchCard') as { card: number };
  const cover = page.locator('.scratch_viewport canvas');
  await cover.waitFor();
  await cover.dispatchEvent('click');
  const isRubbedOff = async () => {
    await cover.click();
    return cover.evaluate(
      (canvas: HTMLCanvasElement) => canvas.getContext('2d')?.getImageData(150, 75, 1, 1).data[3] === 0,
    );
  };
  await vi.waitUntil(isRubbedOff, 10_000);

  until('settle');
  const own = page.locator('.scorecard .my-row .player-card');
  await own.waitFor();
  expect(await own.getAttribute('alt')).toBe(String(card).padStart(3, '0'));
  await page.close();
});
