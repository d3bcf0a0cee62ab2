import { createService } from '../../service/app';
import { createRandom, shuffled } from '../../service/luck';
import { TAMBOLA } from '../../src/app/GameType';
import { graphicsOf } from '../graphics';
import type { Bench } from '../measures';
import { beginNight, everyGame, inFours, openSet, SMALL_SCREEN } from '../soak/games';
import { growth, takeCensus } from '../soak/memory';
import { agrees, describe } from '../soak/sitting';
import { playTambola } from '../soak/tambola';
import { reload, silence, type Troubles, troubles } from '../soak/troubles';
import { type Findings, note, visit } from '../soak/visit';
import { drawLess, hearErrors } from '../soak/watch';

/** The number that chooses cards, sets of games and troubles. */
const SEED = Number(process.env.SEED ?? Date.now() % 100_000);
/** About how many rounds the night has, over all tables. */
const ROUNDS = Number(process.env.ROUNDS ?? 1000);
/** The numbers of the only games to play; undefined for all. */
const GAMES = process.env.GAMES?.split(',').map(Number);
/** How many times faster than usual the service plays. */
const SPEED = 100;
/** The time in the lobby before the memory is measured. */
const IN_LOBBY_MS = 15_000;

/**
 * Plays a night at the tables, every game and four at a time, over lines that fail in every way, and counts the faults.
 */
export const measure: Bench = async (browser) => {
  console.log(`The night has SEED=${SEED}`);
  const service = await createService({ client: 'built', speed: SPEED, seed: SEED });
  const findings: Findings = { errors: [], still: [], amounts: [], compared: 0, suffered: {} };
  let stopHearing = () => {};
  try {
    const games = everyGame(service.world, GAMES);
    const night = await beginNight(browser, service, { seed: SEED, viewport: SMALL_SCREEN });
    const { page } = night;
    await page.addInitScript(drawLess);
    await page.reload();
    stopHearing = hearErrors(page, (error) => note(findings.errors, error));

    // The order of the games has random numbers of its own, and so doesn't depend on what happens in the night.
    const randomForOrder = createRandom(SEED + 1);
    // `visitAll` is called three times.
    const rounds = Math.ceil(ROUNDS / (3 * inFours(games).length));
    let played = 0;

    /**
     * Visits all games, in sets of four. `more` are added to the usual troubles; `firstAt` names those that a set
     * begins with.
     */
    async function visitAll(more: Troubles, firstAt: (set: number) => Troubles): Promise<void> {
      for (const [set, four] of inFours(shuffled(games, randomForOrder)).entries()) {
        const sittings = await openSet(night, four);
        played += await visit(
          night,
          { sittings, rounds, troubles: { ...troubles, ...more }, first: firstAt(set) },
          findings,
        );
        console.log(`${played} rounds: ${sittings.map((one) => `${one.name} (${one.rounds})`).join(', ')}`);
      }
      if (GAMES && !GAMES.includes(TAMBOLA)) return;
      const credit = await playTambola(night);
      if (!agrees(credit)) note(findings.amounts, describe(credit));
    }
    /**
     * Measures the pictures and the memory that are left in the lobby, a while after the last tables: right after them
     * it depends on which these were.
     */
    async function weigh() {
      await page.waitForTimeout(IN_LOBBY_MS);
      return { things: await takeCensus(page), ...(await graphicsOf(page)) };
    }

    // Reloads in the first visit empty the memory. The second visit fills it again, and the third must not add to it.
    // The second begins with a silence: all sockets say nothing until the client gives them up.
    await visitAll({ reload }, () => ({ reload }));
    await visitAll({}, (set): Troubles => (set ? {} : { silence }));
    const early = await weigh();
    await visitAll({}, () => ({}));
    const late = await weigh();
    await page.close();

    const grown = growth(early.things, late.things);
    const mostGrown = grown.slice(0, 8).map(([kind, kB]) => `${kind} ${Math.round(kB)} kB`);
    console.log(`${played} rounds, ${findings.compared} amounts compared; troubles:`, findings.suffered);
    console.log(`MB of pictures: ${early.pictures}, then ${late.pictures}; at most ${late.mostPictures}`);
    console.log(`Grown most: ${mostGrown.join(', ')}`);
    const kB = Math.round(grown.reduce((sum, [, more]) => sum + more, 0));
    return [
      { what: 'errors in a night', value: findings.errors.length, target: 0 },
      { what: 'tables that stood still in it', value: findings.still.length, target: 0 },
      { what: 'amounts on the screen that were not those of the service', value: findings.amounts.length, target: 0 },
      { what: 'kB more after its last third', value: kB, target: 1000 },
      { what: 'MB of pictures more after its last third', value: late.pictures - early.pictures, target: 30 },
    ];
  } finally {
    stopHearing();
    await service.close();
  }
};
