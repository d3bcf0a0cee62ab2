import { expect, test, vi } from 'vitest';
import { GameType } from '../src/app/GameType';
import { enter, LOBBY_NOTICES } from './browser';
import { address, browser, openFirstStake } from './client';
import { phone } from './phone';

test('a player buys in, bets, scratches his card and finds it on the scorecard', async () => {
  const page = await enter(browser, address, 'gus', LOBBY_NOTICES, phone);
  const room = await openFirstStake(page, GameType.ggniu);
  await page.getByRole('button', { name: 'BUY-IN' }).click();
  await page.getByRole('button', { name: 'join game' }).click();
  const { person } = await vi.waitUntil(() => room.seats.find((seat) => seat?.person.account.acc === 'gus'), 20_000);

  // Nobody leaves in the middle of the test, so that the bank stays.
  vi.spyOn(room, 'leave').mockImplementation(() => {});
  // Each phase lasts three times as long, so that a busy computer keeps up.
  const { after } = room.clock;
  vi.spyOn(room.clock, 'after').mockImplementation((ms, act) => after(3 * ms, act));
  const sentToClient = vi.spyOn(person.line!, 'send');
  /** Skips the game's time until the service tells this event to the player, and returns what it tells. */
  const skipTo = (event: string) => {
    sentToClient.mockClear();
    room.clock.skip(() => sentToClient.mock.calls.some(([name]) => name === event));
    return sentToClient.mock.calls.find(([name]) => name === event)?.[1][0];
  };
  skipTo('placeBetStart');
  await page.getByRole('button', { name: 'Place Bet' }).click();
  await page.locator('.min-btn').click();
  await page.getByRole('button', { name: 'Cancel Bet' }).waitFor();

  const { card } = skipTo('scratchCard') as { card: number };
  const cover = page.locator('.scratch_viewport canvas');
  await cover.waitFor();
  // The first tap enlarges the card. Only then can its cover be rubbed off.
  await cover.dispatchEvent('click');
  // Clicks on the cover, and tells whether its middle has become transparent.
  const isRubbedOff = async () => {
    await cover.click();
    return cover.evaluate(
      (canvas: HTMLCanvasElement) => canvas.getContext('2d')?.getImageData(150, 75, 1, 1).data[3] === 0,
    );
  };
  await vi.waitUntil(isRubbedOff, 10_000);

  skipTo('settle');
  const ownCard = page.locator('.scorecard .my-row .player-card');
  await ownCard.waitFor();
  expect(await ownCard.getAttribute('alt')).toBe(String(card).padStart(3, '0'));
  await page.close();
});
