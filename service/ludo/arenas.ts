import type { Amount, Id } from '../../src/wire/basics';
import type { LudoArena } from '../../src/wire/http/lobby';

/** Ludo is played in the Global Lobby, for dollars. */
export const CLUB = 1;
export const CURRENCY = 'USD';

/** The share of every prize and every capture that the house takes. */
const TAX = 0.05;

export const afterTax = (amount: Amount) => Math.floor(amount * 100 * (1 - TAX) + 1e-6) / 100;

/** Five arenas, each with a table for two and one for four. Half of the buy-in goes into the pot. */
export const arenas: LudoArena[] = [100, 200, 400, 1000, 2000].flatMap((units, level) =>
  ([2, 4] as const).map((maxPersons, mode): LudoArena => {
    const pot = units * maxPersons;
    const first = maxPersons === 2 ? pot : 0.75 * pot;
    return {
      id: 5101 + 2 * level + mode,
      rangeType: (level + 1) as LudoArena['rangeType'],
      mode: mode as LudoArena['mode'],
      maxPersons,
      prizes: [afterTax(first), afterTax(pot - first)],
      units,
      inGWallet: units,
      kill: units / 5,
    };
  }),
);

export const arenasOf = (clubId: Id) => (Number(clubId) === CLUB ? arenas : []);
