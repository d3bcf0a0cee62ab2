import type { Card, HandRank, JackpotWin, SeatId } from '../../../src/wire/basics';
import type { CardLevels, MasukState } from '../../../src/wire/masuk';
import type { Person, Seat } from '../room/room';
import type { Tiers } from '../tiers/laying';
import type { Laid, Score } from '../tiers/scoring';
import type { Claim } from '../tiers/tierGames';
import { byPoker } from '../tiers/worth';

/** A table of the masuk family, as it is now. */
export interface Play {
  state: MasukState;
  roundId: number;
  round?: Round | undefined;
}

export interface Round {
  hands: Map<Seat, Hand>;
  /** The cards that nobody has been dealt. */
  pack: Card[];
  /** The end of the time to choose, by the table's clock. */
  endsAt: number;
  scores?: Map<Seat, Score>;
}

export interface Hand {
  cards: Card[];
  /** The most promising ways to lay the cards, the best one first. */
  hints: Tiers[];
  /** The special hand that all cards make together, if they do: the player may claim it in place of laying them. */
  claim: Claim | undefined;
  chosen?: Chosen | undefined;
  jackpot?: JackpotWin | undefined;
}

export interface Chosen extends Laid {
  /** The card that is given away at 3 pic switch. */
  gives?: Card | undefined;
}

export const handOf = ({ round }: Play, { seat }: Person) => seat && round?.hands.get(seat);

/** How a hand is laid for a player who chooses nothing. */
const byItself = ({ hints, claim }: Hand): Chosen => ({ tiers: hints[0] ?? [], claim });

/** How a hand is compared: as its player has chosen, or else as it is laid for him. */
export const laidOf = (hand: Hand): Laid => hand.chosen ?? byItself(hand);

/** The hands for which a jackpot can pay, by the names that tiers have for them. */
const JACKPOTS: Partial<Record<string, HandRank>> = {
  'Straight Flush': 'straightFlush',
  'Four of a Kind': 'fourOfAKind',
};

/** The hand that the best tier of five makes, if a jackpot pays for it. */
export function jackpotRank(hand: Hand): HandRank | undefined {
  const worths = laidOf(hand)
    .tiers.filter(({ length }) => length === 5)
    .map(byPoker);
  return JACKPOTS[worths.toSorted((a, b) => b.strength - a.strength)[0]?.type ?? ''];
}

/** The tiers as clients are told them: one of a single card is that card, not a list. */
export const levelsOf = (tiers: Tiers): CardLevels =>
  tiers.map((tier) => (tier.length === 1 ? (tier[0] as Card) : tier));

/** The seats that have made a choice of which `has` is true. */
export function seatsThat({ hands }: Round, has: (chosen: Chosen) => unknown): SeatId[] {
  return [...hands].flatMap(([{ seatId }, { chosen }]) => (chosen && has(chosen) ? [seatId] : []));
}
