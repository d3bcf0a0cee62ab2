import { enter } from '../browser';
import { at, type Bench, scriptTimes } from '../measures';
import { type Chosen, choose, open } from '../tables';

/** Ceme pot, ceme turn, ceme fixed and domino qq side by side, with a game at each of them. */
export const measure: Bench = async (browser, address) => {
  const page = await enter(browser, address, 'dora', ['We play fair', 'Welcome to the Global Lobby']);
  const tables: Chosen[] = [];
  for (const gameId of [12, 13, 14, 15]) tables.push(await choose(page, 0, gameId));
  await open(page, tables);
  // A whole round of each.
  const frames = await scriptTimes(browser, page, 45);
  return [
    { what: 'ms of script for a frame of four domino tables in play', value: at(frames, 0.5), target: 2 },
    { what: 'ms of script for the slowest frame of a hundred at them', value: at(frames, 0.99), target: 8 },
  ];
};
