import type { BetType } from '../../../src/wire/ggniu';

/** The rules in which tables of ggniu differ. */
export interface Mode {
  /** The points up to which a player loses, whatever the banker has. */
  suicide: number;
  /** The points up to which a player loses when the banker has as many. */
  tieLose: number;
  /** True where combinations of a card's digits count more than their sum. */
  hasCombos: boolean;
}

/** The modes, in the order of the table's `mode`, which begins with 1. */
const modes: Mode[] = [
  { suicide: 2, tieLose: 3, hasCombos: true },
  { suicide: 3, tieLose: 0, hasCombos: true },
  { suicide: 0, tieLose: 6, hasCombos: true },
  { suicide: 0, tieLose: 7, hasCombos: true },
  { suicide: 0, tieLose: 8, hasCombos: true },
  { suicide: 2, tieLose: 0, hasCombos: false },
  { suicide: 0, tieLose: 4, hasCombos: false },
];

export const modeOf = (mode = 1) => (modes[mode - 1] ?? modes[0]) as Mode;

/** The combinations of a card's three digits, the best first. */
const combos: [name: string, points: number, fits: (a: number, b: number, c: number) => boolean][] = [
  ['Triple', 16, (a, b, c) => a === b && b === c],
  ['Hundred', 15, (_, b, c) => !b && !c],
  ['Straight', 14, (a, b, c) => b === a + 1 && c === b + 1],
  ['Reverse', 13, (a, b, c) => b === a - 1 && c === b - 1],
  ['Pair', 12, (a, b, c) => !a && b === c],
  ['Golden', 11, (a, _, c) => !a && !c],
];

/**
 * What a card is worth: the last digit of the sum of its three digits, where 0 counts 10. In most modes a combination
 * counts more.
 */
export function scoreOf(card: number, { hasCombos }: Mode): { points: number; name: string } {
  const [a, b, c] = [Math.floor(card / 100), Math.floor(card / 10) % 10, card % 10];
  const combo = hasCombos && combos.find(([, , fits]) => fits(a, b, c));
  if (combo) return { points: combo[1], name: combo[0] };
  const points = (a + b + c) % 10 || 10;
  return { points, name: points === 10 ? 'Niu Niu' : `Niu ${points}` };
}

export interface Bet {
  chips: number;
  type: BetType;
}

/** The chips that a bet wins, or loses below 0. A normal bet is paid as many times as the winner has points. */
export function outcome({ chips, type }: Bet, card: number, bankerCard: number, mode: Mode): number {
  const player = scoreOf(card, mode).points;
  const banker = scoreOf(bankerCard, mode).points;
  const isLost = player <= mode.suicide || (player === banker && player <= mode.tieLose);
  // Of equal points the higher number wins.
  const sign = isLost ? -1 : Math.sign(player - banker || card - bankerCard);
  return sign * chips * (type === 'showhand' ? 1 : sign > 0 ? player : banker);
}

/**
 * Pays a round: the losers pay first, then the best cards get theirs, for as long as the bank has chips. `water` is the
 * part of a win that it could not pay.
 */
export function payOut(hands: { bet: Bet; card: number }[], bankerCard: number, bank: number, mode: Mode) {
  const shares = hands.map(({ bet, card }) => ({ card, win: outcome(bet, card, bankerCard, mode), water: 0 }));
  let chipsLeft = shares.reduce((sum, { win }) => sum - Math.min(win, 0), bank);
  const points = (card: number) => scoreOf(card, mode).points;
  const winners = shares
    .filter(({ win }) => win > 0)
    .sort((a, b) => points(b.card) - points(a.card) || b.card - a.card);
  for (const share of winners) {
    share.water = Math.max(0, share.win - chipsLeft);
    share.win -= share.water;
    chipsLeft -= share.win;
  }
  return { shares, bankerWin: chipsLeft - bank };
}
