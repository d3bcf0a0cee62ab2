import type { Browser } from 'playwright-core';
import { createService } from '../../service/app';
import { GameType } from '../../src/app/GameType';
import { PHONE_SIZE } from '../browser';
import { graphicsOf } from '../graphics';
import { type Bench, quantile, scriptTimes } from '../measures';
import { beginNight, everyGame, type Game, inFours, keepPlaying, openSet } from '../soak/games';

/** The length of a measurement: at twice the usual speed, a whole round of most games. */
const SECONDS = 20;

/** The sets whose games share the fewest pictures: video poker, ludo, a game with cards and one with tiles. */
const HEAVIEST = [
  [GameType.Holdem1, GameType.FixedBankerCeme, GameType.videoPoker, GameType.LudoKing],
  [GameType.Sakong, GameType.DominoQQ, GameType.videoPoker, GameType.LudoKing],
];

/**
 * What four tables cost: the ms of script for a usual frame and for the slowest of a hundred, the draw calls for a
 * usual frame and the most of a hundred, and the MB of pictures.
 */
type Costs = Record<'script' | 'slowest' | 'drawCalls' | 'mostCalls' | 'pictures', number>;

/** Measures what a frame costs at four tables in play. Every game has its turn, and the worst set of four counts. */
export const measure: Bench = async (browser) => {
  const worst = await worstCosts(browser, (games) => [
    ...HEAVIEST.map((four) => oneOfEach(games, four)),
    ...inFours(games),
  ]);
  return [
    { what: 'ms of script for a frame of any four tables in play', value: worst('script'), target: 2 },
    { what: 'ms of script for the slowest frame of a hundred at them', value: worst('slowest'), target: 12 },
    { what: 'draw calls for a frame of any four tables', value: worst('drawCalls'), target: 30 },
    { what: 'MB of pictures with any four tables', value: worst('pictures'), target: 120 },
  ];
};

export const oneOfEach = (games: Game[], gameIds: number[]) =>
  gameIds.map((gameId) => games.find((game) => game.gameId === gameId) as Game);

/**
 * Plays the chosen sets of games one after the other. Returns a function that tells the highest value of a cost.
 */
export async function worstCosts(browser: Browser, choose: (games: Game[]) => Game[][]) {
  const service = await createService({ client: 'built', speed: 2 });
  try {
    const night = await beginNight(browser, service, { seed: 1, viewport: PHONE_SIZE });
    const { page } = night;
    const sets: Costs[] = [];
    for (const four of choose(everyGame(service.world))) {
      const sittings = await openSet(night, four);
      const leave = keepPlaying(night, sittings);
      // This call only ends the count of draw calls so far: the next one tells those of the measurement.
      await graphicsOf(page);
      const frames = await scriptTimes(browser, page, SECONDS);
      const { drawCalls, mostPictures: pictures } = await graphicsOf(page);
      drawCalls.sort((a, b) => a - b);
      const costs = {
        script: quantile(frames, 0.5),
        slowest: quantile(frames, 0.99),
        drawCalls: quantile(drawCalls, 0.5),
        mostCalls: quantile(drawCalls, 0.99),
        pictures,
      };
      console.log(`${sittings.map(({ name }) => name).join(', ')}: ${JSON.stringify(costs)}`);
      sets.push(costs);
      await leave();
      // The reload lets each set pay for its own pictures. Without the wait it would be lost, since the browser still
      // goes back to the lobby.
      await page.waitForTimeout(1000);
      await page.reload();
    }
    await page.close();
    return (cost: keyof Costs) => Math.max(...sets.map((set) => set[cost]));
  } finally {
    await service.close();
  }
}
