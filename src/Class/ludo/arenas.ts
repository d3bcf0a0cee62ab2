import { abbrNumOnlyEN, roundTo } from '../../app/texts/numbers';
import type { Amount, Id } from '../../wire/basics';
import type { LudoArena } from '../../wire/http/lobby';
import { TEXTS } from './texts';

/** The arenas from the lowest stakes to the highest; the names are text keys. */
export const ARENAS = [
  { name: TEXTS.novice, colour: 0xf5b325 },
  { name: TEXTS.regular, colour: 0x58a200 },
  { name: TEXTS.advanced, colour: 0x22a3ba },
  { name: TEXTS.master, colour: 0xff8e43 },
  { name: TEXTS.insane, colour: 0xe8415f },
] as const;

/** The text keys of the modes: "classic" for two players, "extreme" for four. */
export const MODES = [TEXTS.classicMode, TEXTS.extremeMode] as const;

export interface LobbyChoice {
  /** The place of the mode in `MODES`. */
  playerSelection: 0 | 1;
  /** The place of the arena in `ARENAS`. */
  arenaSelection: number;
}

/** An arena as the lobby writes it. */
export interface ArenaOffer {
  /** The table that the player would join; undefined when there is none. */
  tid: Id | undefined;
  /** The whole buy-in: `pot` and `wallet` together. */
  total: string;
  /** The part of the buy-in that goes into the pot. */
  pot: string;
  /** The part of the buy-in from which the player pays when a token of his is captured. */
  wallet: string;
  /** What a captured token costs its player. */
  kill: string;
  /** The prize for the first place. */
  gold: string;
  /** The prize for the second place; empty where there is none. */
  silver: string;
}

/** An amount in few letters, such as "1.5k"; empty for none. */
const shortAmount = (amount: Amount | undefined) => (Number(amount) ? abbrNumOnlyEN(Number(amount), 2) : '');

/** `tables` are those of all arenas; of two alike, the last counts. */
export function arenaOffer(tables: readonly LudoArena[], { playerSelection, arenaSelection }: LobbyChoice): ArenaOffer {
  const arenaTables = tables.filter(({ rangeType }) => Number(rangeType) === arenaSelection + 1);
  const tableFor = (choice: 0 | 1) => arenaTables.findLast(({ mode }) => (Number(mode) === 0 ? 0 : 1) === choice);
  const table = tableFor(playerSelection);
  // Without a table for so many players, the lobby shows the price of another one, and the prizes of the one for four
  // if there is one.
  const { units = 0, inGWallet = 0, kill } = table ?? arenaTables.at(-1) ?? {};
  const [gold, silver] = (table ?? tableFor(1))?.prizes ?? [];
  return {
    tid: table?.id,
    total: shortAmount(roundTo(Number(units) + Number(inGWallet), 4)) || '0',
    pot: shortAmount(units) || '0',
    wallet: shortAmount(inGWallet) || '0',
    kill: shortAmount(kill) || '0',
    gold: shortAmount(gold),
    silver: shortAmount(silver),
  };
}
