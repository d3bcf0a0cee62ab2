import { afterAll, beforeAll, expect, it } from 'vitest';
import { GameType } from '../src/app/GameType';
import { browser, options, service } from './client';
import { beginNight, everyGame, type Game, inFours, keepPlaying, openSet, SMALL_SCREEN } from './soak/games';
import { agrees, compareAll, describe, type Night, type Sitting } from './soak/sitting';
import { drawLess, hearErrors } from './soak/watch';

Object.assign(options, { speed: 100, seed: 1 });

/** The longest wait for the tables, in ms: enough for a busy machine. */
const PATIENCE = { timeout: 60_000 };
const errors: string[] = [];
let stopHearing: () => void;
let games: Game[];
let night: Night;

beforeAll(async () => {
  games = everyGame(service.world);
  night = await beginNight(browser, service, { seed: 1, viewport: SMALL_SCREEN });
  await night.page.addInitScript(drawLess);
  await night.page.reload();
  stopHearing = hearErrors(night.page, (error) => errors.push(error));
});
afterAll(() => stopHearing());

/**
 * Whether the player has played enough at a table: two rounds, since he may have come in the middle of the first one,
 * and two steps, since with one he may only have taken his seat. A match of ludo would take too long, so four moves are
 * enough there.
 */
const hasPlayed = ({ name, rounds, steps }: Sitting) =>
  name.startsWith('ludo') ? steps >= 4 : rounds >= 2 && steps >= 2;

it('plays every kind of table, and shows the amounts of the service', { timeout: 600_000 }, async () => {
  expect(games.map(({ gameId }) => gameId)).toEqual(expect.arrayContaining(Object.values(GameType)));

  for (const four of inFours(games)) {
    const sittings = await openSet(night, four);
    let isWatching = false;
    const leave = keepPlaying(night, sittings, () => isWatching);
    await expect.poll(() => sittings.filter((one) => !hasPlayed(one)).map(({ name }) => name), PATIENCE).toEqual([]);

    isWatching = true;
    const holds = sittings.map(({ clock }) => clock.hold());
    const differences = async () => (await compareAll(sittings)).filter((one) => !agrees(one)).map(describe);
    await expect.poll(differences, PATIENCE).toEqual([]);
    for (const letGo of holds) letGo();
    await leave();
    expect(errors).toEqual([]);
  }
});
