import type { Handlers } from '../../wire/basics';

/** A function that gives the state of a game after an event. */
type Change<State> = (state: State, ...args: never[]) => State;

/**
 * Makes a handler for each event of `after`, which has `changeState` replace the game's state by the one after the
 * event. Listen with these handlers before those that draw the state.
 */
export function stateHandlers<State, Name extends string>(
  after: Record<Name, Change<State>>,
  changeState: (change: (state: State) => State) => void,
): Handlers<Record<Name, never[]>> {
  const handlers: Partial<Record<Name, (...args: never[]) => void>> = {};
  for (const event in after) handlers[event] = (...args) => changeState((state) => after[event](state, ...args));
  return handlers;
}
