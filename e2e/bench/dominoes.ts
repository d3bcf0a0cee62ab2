import { GameType } from '../../src/app/GameType';
import type { Bench } from '../measures';
import { oneOfEach, worstCosts } from './fourTables';

const DOMINOES = [GameType.PotCeme, GameType.RotatingBankerCeme, GameType.FixedBankerCeme, GameType.DominoQQ];

/** Measures what a frame costs while the player sits at four domino tables. */
export const measure: Bench = async (browser) => {
  const worst = await worstCosts(browser, (games) => [oneOfEach(games, DOMINOES)]);
  return [
    { what: 'ms of script for a frame of four domino tables', value: worst('script'), target: 2 },
    { what: 'ms of script for the slowest frame of a hundred at dominoes', value: worst('slowest'), target: 8 },
  ];
};
