import { gamesOf } from '../../../app/GameType';
import { roundDown } from '../../../app/texts/numbers';
import type { Amount, GameId } from '../../../wire/basics';
import type { BetLimit } from '../../../wire/betting';
import type { RaiseBtn, RaiseChoice } from '../../../wire/records';

/** The number of a quick bet, by which `quickBets` has its terms. */
export type QuickBet = Exclude<RaiseChoice, 0>;

/** The words on a quick bet, and how its amount is calculated. All in has neither `pots` nor `bets`. */
interface QuickBetTerms {
  /** The words on the button, as two text keys. */
  label: [string, string];
  /** The part of the pot by which the last bet is raised. */
  pots?: number;
  /** The number by which the last bet is multiplied. */
  bets?: number;
}

/** The quick bets, by the numbers with which the player's choice is stored. */
export const quickBets: Record<QuickBet, QuickBetTerms> = {
  1: { label: ['1/3', 'gs_pot'], pots: 1 / 3 },
  2: { label: ['1/2', 'gs_pot'], pots: 1 / 2 },
  3: { label: ['2/3', 'gs_pot'], pots: 2 / 3 },
  4: { label: ['3/4', 'gs_pot'], pots: 3 / 4 },
  5: { label: ['4/5', 'gs_pot'], pots: 4 / 5 },
  6: { label: ['1', 'gs_pot'], pots: 1 },
  7: { label: ['2X', 'gs_bet'], bets: 2 },
  8: { label: ['3X', 'gs_bet'], bets: 3 },
  9: { label: ['gs_all', 'gs_in'] },
};

const THREE_QUARTERS_POT = 4;
const ALL_IN = 9;

/** The games without "all in" among their usual quick bets: omaha and domino qq. */
const WITHOUT_ALL_IN: readonly GameId[] = gamesOf('Holdem3', 'DominoQQ');

/**
 * The quick bets on the buttons of a game: those that the player has chosen in his settings, or else the usual ones.
 * `buttons` is their number, 3 or 4.
 */
export function quickBetsOf(gameId: GameId, chosen: RaiseBtn[string] | undefined, buttons: number): QuickBet[] {
  // Once the player has chosen any quick bet, the usual fourth is three quarters of the pot, as the settings show it.
  const fourth = chosen || WITHOUT_ALL_IN.includes(gameId) ? THREE_QUARTERS_POT : ALL_IN;
  const usual = [1, 2, 3, fourth] satisfies QuickBet[];
  // The settings may hold numbers as texts. 0 stands for the usual quick bet.
  const presets = usual.map((bet, index) => {
    const choice = Number(chosen?.[(index + 1) as keyof typeof chosen]);
    return choice in quickBets ? (choice as QuickBet) : bet;
  });
  return presets.slice(0, buttons);
}

/** The amount of a quick bet on this turn; undefined when the limits don't allow it. */
export function quickBetAmount(bet: QuickBet, limit: BetLimit, decimal: number): Amount | undefined {
  const { pots, bets = 0 } = quickBets[bet];
  const { poolAmount, lastBet = 0, minRaise, max } = limit;
  if (bet === ALL_IN) return limit.canAllIn ? max : undefined;
  const amount = roundDown(pots ? poolAmount * pots + lastBet : lastBet * bets, decimal);
  return (limit.canBet || limit.canRaise) && amount >= minRaise && amount <= max ? amount : undefined;
}
