import { listOf } from '../../../app/lists';
import type { RoundFlow } from '../../../wire/http/inGame';

export type Street = keyof RoundFlow['actions'];
export type Insured = keyof RoundFlow['insurance'];
export type Policy = RoundFlow['insurance'][Insured][number];

/** One thing that happens in a hand. */
export type Step =
  | { is: 'start' | 'result' }
  | { is: 'action'; street: Street; index: number }
  | { is: 'pots'; street: Street }
  | { is: 'insurance'; street: Insured }
  | { is: 'cards'; street: Exclude<Street, 'pre_flop'> };

export const STREETS = ['pre_flop', 'flop', 'turn', 'river'] as const;

/** Any part of a hand's record may be missing. */
export type Flow = { [Part in keyof RoundFlow]?: Partial<RoundFlow[Part]> } & Pick<Partial<RoundFlow>, 'players'>;

export const actionsOf = (flow: Flow, street: Street | undefined) => listOf(street && flow.actions?.[street]);

/** The insurance that was bought before a card, with the number of its pot, from 1. */
export function policiesOf(flow: Flow, street: Street): (Policy & { pot: number })[] {
  if (street !== 'turn' && street !== 'river') return [];
  return listOf(flow.insurance?.[street])
    .map((policy, at) => ({ ...policy, pot: at + 1 }))
    .filter(({ seatId, amount }) => seatId != null && Number(amount) > 0);
}

/** All that happened in a hand, in its order. */
export function stepsOf(flow: Flow): Step[] {
  const steps: Step[] = [{ is: 'start' }];
  for (const street of STREETS) {
    const actions = actionsOf(flow, street);
    if (policiesOf(flow, street).length) steps.push({ is: 'insurance', street: street as Insured });
    if (street !== 'pre_flop' && listOf(flow.commCards?.[street]).length) steps.push({ is: 'cards', street });
    steps.push(...actions.map((_, index): Step => ({ is: 'action', street, index })));
    if (actions.length && listOf(flow.statePots?.[street]).length) steps.push({ is: 'pots', street });
  }
  return [...steps, { is: 'result' }];
}
