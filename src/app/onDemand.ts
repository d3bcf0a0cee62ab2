import { withProgress } from './dialogs/progress';
import { tellFailure } from './failure';

type Operation = (...values: never[]) => unknown;

/**
 * An operation whose code is fetched when it is first called. It resolves with undefined when the code could not be
 * fetched, and the player has been told so.
 */
export type OnDemand<Op extends Operation> = (
  ...values: Parameters<Op>
) => Promise<Awaited<ReturnType<Op>> | undefined>;

/** Makes operations of a module that is fetched when one of them is first called. */
export function onDemand<Name extends string, Module extends Record<Name, Operation>>(
  names: Name[],
  load: () => Promise<Module>,
) {
  const call =
    (name: Name) =>
    async (...values: never[]) => {
      const module = await load().catch(tellFailure);
      return module?.[name](...values);
    };
  const operations: unknown = Object.fromEntries(names.map((name) => [name, call(name)]));
  return operations as { [N in Name]: OnDemand<Module[N]> };
}

/**
 * Shows the progress overlay while code is fetched. Resolves with undefined when it could not be fetched, and the
 * player has been told so.
 */
export function fetchPart<Part>(coming: Promise<Part>): Promise<Part | undefined> {
  return withProgress(coming).catch(tellFailure);
}
