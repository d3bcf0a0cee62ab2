import { enter } from '../browser';
import { at, type Bench, scriptTimes } from '../measures';
import { choose, open } from '../tables';

const HOLDEM = 1;
const BANKER_POKER = 16;

/** Tables of both families side by side, with a game at each of them. */
export const measure: Bench = async (browser, address) => {
  const page = await enter(browser, address, 'vera', ['We play fair', 'Welcome to the Global Lobby']);
  const tables = [
    await choose(page, 0, HOLDEM),
    await choose(page, 1, HOLDEM),
    await choose(page, 0, BANKER_POKER),
    await choose(page, 1, BANKER_POKER),
  ];
  await open(page, tables);
  // A whole round of each.
  const frames = await scriptTimes(browser, page, 45);
  return [
    {
      what: 'ms of script for a frame of two hold’em and two banker tables in play',
      value: at(frames, 0.5),
      target: 3,
    },
  ];
};
