import type { Amount, Id } from '../../src/wire/basics';
import type { LudoArena } from '../../src/wire/http/lobby';
import { ClubId } from '../model';

export const CURRENCY = 'USD';

/** The share of every prize and every capture that the house takes. */
const TAX = 0.05;

/**
 * What is left of a prize or a capture after the house's share, rounded down to the cent. The tiny amount that is added
 * keeps a sum just below a whole cent, as fractions leave it, from losing that cent.
 */
export const afterTax = (amount: Amount) => Math.floor(amount * 100 * (1 - TAX) + 1e-6) / 100;

/**
 * Ten arenas, which is what the tables of ludo are called here: for each of five stakes one for two players and one for
 * four. Half of the buy-in, `units`, goes into the pot. The other half, `inGWallet`, pays the amount `kill` for each of
 * the player's tokens that is captured.
 */
export const arenas: LudoArena[] = [100, 200, 400, 1000, 2000].flatMap((units, level) =>
  ([2, 4] as const).map((maxPersons, mode): LudoArena => {
    const pot = units * maxPersons;
    const firstPrize = maxPersons === 2 ? pot : 0.75 * pot;
    return {
      id: 5101 + 2 * level + mode,
      rangeType: (level + 1) as LudoArena['rangeType'],
      mode: mode as LudoArena['mode'],
      maxPersons,
      prizes: [afterTax(firstPrize), afterTax(pot - firstPrize)],
      units,
      inGWallet: units,
      kill: units / 5,
    };
  }),
);

/** The arenas that a club offers; only the Global Lobby has any. */
export const arenasOf = (clubId: Id) => (Number(clubId) === ClubId.globalLobby ? arenas : []);
