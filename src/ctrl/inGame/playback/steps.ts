import { listOf } from '../../../app/lists';
import type { RoundFlow } from '../../../wire/http/inGame';

/** One of the four rounds of betting in a hand. New open cards come before each but the first. */
export type Street = keyof RoundFlow['actions'];
/** A street against whose card players can insure themselves. */
export type InsuredStreet = keyof RoundFlow['insurance'];
/** A player's insurance of one pot: the premium that he has paid (`amount`), and what became of it. */
export type Policy = RoundFlow['insurance'][InsuredStreet][number];

/**
 * One thing that happens in a hand: a player's move ("action"), bets that are gathered into the pots ("pots"),
 * insurance that players buy ("insurance"), or new open cards ("cards"). The forced bets are the first step ("start"),
 * and what each player has won is the last ("result").
 */
export type Step =
  | { is: 'start' | 'result' }
  | { is: 'action'; street: Street; index: number }
  | { is: 'pots'; street: Street }
  | { is: 'insurance'; street: InsuredStreet }
  | { is: 'cards'; street: Exclude<Street, 'pre_flop'> };

export const STREETS = ['pre_flop', 'flop', 'turn', 'river'] as const;

/** The record of a hand, of which any part may be missing. */
export type Flow = { [Part in keyof RoundFlow]?: Partial<RoundFlow[Part]> } & Pick<Partial<RoundFlow>, 'players'>;

export const actionsOf = (flow: Flow, street: Street | undefined) => listOf(street && flow.actions?.[street]);

/** The insurances against the card of a street, each with the number of its pot, from 1. */
export function policiesOf(flow: Flow, street: Street): (Policy & { pot: number })[] {
  if (street !== 'turn' && street !== 'river') return [];
  return listOf(flow.insurance?.[street])
    .map((policy, index) => ({ ...policy, pot: index + 1 }))
    .filter(({ seatId, amount }) => seatId != null && Number(amount) > 0);
}

export function stepsOf(flow: Flow): Step[] {
  const steps: Step[] = [{ is: 'start' }];
  for (const street of STREETS) {
    const actions = actionsOf(flow, street);
    if (policiesOf(flow, street).length) steps.push({ is: 'insurance', street: street as InsuredStreet });
    if (street !== 'pre_flop' && listOf(flow.commCards?.[street]).length) steps.push({ is: 'cards', street });
    steps.push(...actions.map((_, index): Step => ({ is: 'action', street, index })));
    if (actions.length && listOf(flow.statePots?.[street]).length) steps.push({ is: 'pots', street });
  }
  return [...steps, { is: 'result' }];
}
