import { expect, test } from 'vitest';
import { ClubId } from '../service/model';
import type { Entrant } from '../service/tourneys/event';
import { type Plan, plans } from '../service/tourneys/plans';
import { enter, LOBBY_NOTICES } from './browser';
import { address, browser, options, service } from './client';

options.speed = 10;

test('a player registers with three bullets, is seated and moved, goes out, re-enters, and wins', async () => {
  // A tournament in which nothing happens unbidden: deep stacks, long levels, and small tables, whose hands are soon
  // over.
  const calm = { chips: 100_000, levelMinutes: 600, breaks: undefined, seats: 3 };
  const plan = { ...(plans[ClubId.globalLobby]?.[0] as Plan), ...calm, name: '<b>Cup</b>' };
  const { event, seatPlayers, order } = service.tourneys.add(ClubId.globalLobby, plan, Date.now() + 600_000);
  const page = await enter(browser, address, 'ann', LOBBY_NOTICES);
  const ann = () => event.entrants.get(service.world.accountNamed('ann')?.uid ?? 0) as Entrant;
  /** Lets Ann win, go out or be moved, without her table waiting for her turn. */
  const befall = (fate: Parameters<typeof order>[1]) => {
    if (ann().sitsAt) Object.assign(ann().sitsAt?.seat ?? {}, { isSitOut: true });
    order(ann(), fate);
  };
  const question = page.locator('#dlg-tourney');
  const summary = page.locator('#dlg-tourneySummary');

  await page.getByRole('button', { name: 'Hold’em Tournament' }).click();
  await page.getByText('<b>Cup</b>').click();
  await page.getByRole('button', { name: 'REGISTER' }).click();
  // An entry brings three bullets, stacks of 100,000 chips, and Ann takes all at once. The slider begins with 0 for
  // one.
  await question.getByRole('slider').fill('2');
  await question.locator('.btn-right').click();
  await page.getByRole('button', { name: 'UNREGISTER' }).waitFor();
  expect(ann().chips).toBe(300_000);

  // The first hands are dealt after a second.
  seatPlayers(1);
  befall('move');
  await expect.poll(() => ann().move?.from && Boolean(ann().sitsAt?.seat.person.line), { timeout: 40_000 }).toBe(true);

  befall('out');
  await summary.getByRole('button', { name: 'RE-ENTER' }).click();
  await question.locator('.btn-right').click();
  await expect.poll(() => Boolean(ann().sitsAt?.seat.person.line), { timeout: 20_000 }).toBe(true);

  befall('win');
  await summary.getByText('1,250').waitFor();
  await summary.locator('.btn-one').click();
  await page.locator('.game-tile').first().waitFor();
  // Of the 5,000 with which the club welcomes her, Ann has paid 110 for each of two entries. She has won half of the
  // guaranteed 2,500.
  expect(service.world.credit(ann().account, ClubId.globalLobby)).toBe(5000 - 2 * 110 + 1250);
}, 140_000);
