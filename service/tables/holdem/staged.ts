import type { Card } from '../../../src/wire/basics';
import type { Table } from '../../model';
import { readCards } from '../room/cards';
import type { Seat } from '../room/room';

/** The hands and the flop that lead to a certain situation, by its name. Some tables deal them in every hand. */
const DEALS = {
  /**
   * The person leads with aces and sevens. On the turn, a queen or a jack costs him the lead; an ace or a seven splits
   * the pot.
   */
  allIn: { hands: ['AS KH', 'AD QC', 'JD JC', '9H 8H', '5S 4S', '3H 2H'], flop: 'AH 7D 7C' },
  /** The person has four nines. */
  jackpot: { hands: ['9S 9H', 'AD QC', 'JD JC', 'KH 8H', '5S 4S', '3H 2H'], flop: '9D 9C 2C' },
};

/**
 * The first cards of the pack at a table where every hand leads to the same situation; none at others. People get the
 * first hands, bots the others.
 */
export function stagedCards({ staged }: Table, players: readonly Seat[]): Card[] {
  if (!staged) return [];
  const { hands, flop } = DEALS[staged];
  const order = players.toSorted((a, b) => Number(!!a.person.account.isBot) - Number(!!b.person.account.isBot));
  return readCards([...players.map((seat) => hands[order.indexOf(seat)]), flop].join(' '));
}
