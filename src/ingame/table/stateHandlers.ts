import type { Handlers } from '../../wire/basics';

type Change<State> = (state: State, ...args: never[]) => State;

/** Makes handlers that take each event into the state of a game: to be heard before those that draw it. */
export function stateHandlers<State, Name extends string>(
  after: Record<Name, Change<State>>,
  take: (change: (state: State) => State) => void,
): Handlers<Record<Name, never[]>> {
  const handlers: Partial<Record<Name, (...args: never[]) => void>> = {};
  for (const event in after) handlers[event] = (...args) => take((state) => after[event](state, ...args));
  return handlers;
}
