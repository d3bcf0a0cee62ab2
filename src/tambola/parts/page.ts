import { $app } from '../../app/app';
import { whenAway } from '../../app/away';
import { withProgress } from '../../app/dialogs/progress';
import { find, make } from '../../app/pages/elements';
import { initialPage } from '../../app/pages/fragments';
import { currentClub } from '../../app/pages/screens';
import { createScope, type Scope } from '../../app/scope';
import { reloadOffer } from '../../lobby/parts/reloadOffer';
import './tambola.css';
import './forms.css';

/** A page of tambola, for as long as the player is on it. Each visit makes it anew. */
export interface TambolaPage {
  root: HTMLElement;
  scope: Scope;
  /** False once the player has left the page: look at it after each `await`. */
  isOpen: boolean;
  /** Runs something now, and whenever the player is back from a look elsewhere. Its scope ends when he looks away. */
  whileSeen(run: (scope: Scope, awayMs: number) => void): void;
}

export const lobbyAddress = () => `#/tambola/lobby/${currentClub()}`;
export const statementAddress = () => `#/tambola/tbl_statement/${currentClub()}`;

/**
 * A copy of a fragment of markup by its name, "lobby_tbl-lobby"; undefined when it could not be loaded, which the
 * player has been told.
 */
export async function fragment(name: string): Promise<HTMLElement | undefined> {
  const model = await initialPage(name, `dist/html/${name}.html`);
  return model?.cloneNode(true) as HTMLElement | undefined;
}

/** The scope of the last visit to a page of tambola. */
let current: Scope | undefined;
/** The functions that `whenAway` calls when the player looks elsewhere, and when he is back. */
const watchers = new Set<{ pause(): void; resume(): void }>();
whenAway(
  () => {
    for (const watcher of watchers) watcher.pause();
  },
  () => {
    for (const watcher of watchers) watcher.resume();
  },
);

/**
 * Shows a fragment as the page. Its elements with `data-fragment` give way to the fragments that they name. The result
 * is undefined when the player has left meanwhile, or sees an offer to load the page again, since that has failed.
 */
export async function openTambolaPage(name: string): Promise<TambolaPage | undefined> {
  current?.close();
  const scope = createScope();
  current = scope;
  const address = location.hash;
  const visit = { scope, isOpen: true, whileSeen: (run: Parameters<TambolaPage['whileSeen']>[0]) => watch(scope, run) };
  scope.listen(window, 'hashchange', () => location.hash !== address && scope.close());
  scope.add(() => {
    visit.isOpen = false;
  });

  const root = await withProgress(assemble(name));
  if (!visit.isOpen) return undefined;
  const reopen = () => dispatchEvent(new HashChangeEvent('hashchange'));
  const shown = root ?? make('section', 'tambola', reloadOffer(reopen));
  $app.navMenu.hideAllNavMenu();
  $app.navMenu.hideAllMainAreaTag();
  find(document, '#mainArea').append(shown);
  scope.add(() => shown.remove());
  $app.loaded();
  return root && Object.assign(visit, { root });
}

/** A copy of a fragment with the fragments that it names; undefined when one of them could not be had. */
async function assemble(name: string): Promise<HTMLElement | undefined> {
  const root = await fragment(name);
  const placeholders = [...(root?.querySelectorAll<HTMLElement>('[data-fragment]') ?? [])];
  const fragments = await Promise.all(placeholders.map(({ dataset }) => fragment(dataset.fragment ?? '')));
  for (const [index, element] of fragments.entries()) {
    if (!element) return undefined;
    placeholders[index]?.replaceWith(element);
  }
  return root;
}

/** Runs something whenever the player looks at a page, as `whileSeen` does. */
function watch(page: Scope, run: (scope: Scope, awayMs: number) => void): void {
  let seen = page.child();
  let leftAt: number | undefined;
  const watcher = {
    pause() {
      leftAt ??= Date.now();
      seen.close();
    },
    resume() {
      if (leftAt === undefined) return;
      const awayMs = Date.now() - leftAt;
      leftAt = undefined;
      seen = page.child();
      run(seen, awayMs);
    },
  };
  watchers.add(watcher);
  page.add(() => watchers.delete(watcher));
  run(seen, 0);
}
