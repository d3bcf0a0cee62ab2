import type { Page } from 'playwright-core';
import { createService } from '../../service/app';
import { shuffled } from '../../service/tables/room/cards';
import { createRandom } from '../../service/world';
import { graphicsOf } from '../graphics';
import type { Bench } from '../measures';
import { beginNight, everyGame, inFours, openSet } from '../soak/games';
import { type Census, growth, takeCensus } from '../soak/memory';
import { agrees, describe } from '../soak/sitting';
import { playTambola } from '../soak/tambola';
import { reload, silence, troubles } from '../soak/troubles';
import { type Findings, note, visit } from '../soak/visit';

const SEED = Number(process.env.SEED ?? Date.now() % 100_000);
const ROUNDS = Number(process.env.ROUNDS ?? 1000);
const GAMES = process.env.GAMES?.split(',').map(Number);
const SPEED = 100;

/** Each lap goes through all games. A reload empties the memory, so only the first lap has them; the second fills it. */
const LAPS = 3;

/** A night at the tables: every game, four at a time, over lines that fail in every way. */
export const measure: Bench = async (browser) => {
  console.log(`The night has SEED=${SEED}`);
  const service = await createService({ client: 'built', speed: SPEED, seed: SEED });
  const found: Findings = { errors: [], still: [], amounts: [], compared: 0 };
  const { error } = console;
  try {
    const night = await beginNight(browser, service, SEED, { width: 216, height: 384 });
    const { page } = night;
    await page.addInitScript(drawLess);
    await page.reload();
    noteErrors(page, found.errors);
    const plan = createRandom(SEED + 1);

    const games = everyGame(service.world, GAMES);
    let visits = LAPS * Math.ceil(games.length / 4);
    let played = 0;
    const memory: Census[] = [];
    let pictures = 0;
    for (let lap = 0; lap < LAPS; lap++) {
      for (const [nth, set] of inFours(shuffled(games, plan)).entries()) {
        const sittings = await openSet(night, set);
        console.log(`${played} rounds, ${Math.round(process.uptime())} s: ${sittings.map(({ name }) => name).join(', ')}`);
        const first = lap === 0 ? (['reload', reload] as const) : lap === 1 && !nth ? (['silence', silence] as const) : undefined;
        const rounds = Math.max(4, Math.ceil((ROUNDS - played) / visits--));
        played += await visit(night, { sittings, rounds, troubles: lap ? troubles : { ...troubles, reload }, first: first && [...first] }, found);
      }
      if (GAMES?.includes(32) ?? true) {
        const credit = await playTambola(night);
        if (!agrees(credit)) note(found.amounts, describe(credit));
      }
      if (lap) memory.push(await takeCensus(page));
      pictures = (await graphicsOf(page)).pictures - (lap === LAPS - 1 ? pictures : 0);
    }
    const grown = growth(...(memory as [Census, Census]));
    const most = grown.slice(0, 12).map(([kind, kB]) => `${kind} ${Math.round(kB)} kB`);
    console.log(`${played} rounds, ${found.compared} amounts compared. Grown most: ${most.join(', ')}`);
    await page.close();
    return [
      { what: 'errors in a night', value: found.errors.length, target: 0 },
      { what: 'tables that stood still in it', value: found.still.length, target: 0 },
      { what: 'amounts on the screen that were not those of the service', value: found.amounts.length, target: 0 },
      { what: 'kB more after its last third', value: Math.round(grown.reduce((sum, [, kB]) => sum + kB, 0)), target: 1000 },
      { what: 'MB of pictures more after its last third', value: pictures, target: 10 },
    ];
  } finally {
    console.error = error;
    await service.close();
  }
};

/** Those of the client and those of the service. That a line which was cut has failed is none. */
function noteErrors(page: Page, errors: string[]): void {
  page.on('pageerror', ({ stack, message }) => note(errors, stack ?? message));
  page.on('console', (message) => {
    if (message.type() === 'error' && !message.text().startsWith('WebSocket')) note(errors, message.text());
  });
  console.error = (...values) => note(errors, `service: ${values.map((value) => value?.stack ?? value).join(' ')}`);
}

/** In the page. Ten frames a second keep every scene on time, and nobody looks at their pixels: the night is shorter. */
function drawLess(): void {
  window.requestAnimationFrame = (draw) => window.setTimeout(() => draw(performance.now()), 80);
  window.cancelAnimationFrame = (request) => clearTimeout(request);
  const gl = WebGL2RenderingContext.prototype;
  const { viewport } = gl;
  gl.viewport = function (...area) {
    this.enable(this.RASTERIZER_DISCARD);
    viewport.apply(this, area);
  };
}
