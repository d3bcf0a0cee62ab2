import { $app } from '../app/app';
import type { Routes } from '../app/contracts/lobby';
import { fetchPart } from '../app/onDemand';

/**
 * Registers pages whose code is fetched when one of them is first opened. The module exports them by their names:
 *
 *     lazyPages(['feedback', 'inboxmsg'], () => import('./letters'));
 */
export function lazyPages<Name extends keyof Routes>(names: Name[], load: () => Promise<Pick<Routes, Name>>): void {
  for (const name of names) {
    const open = async (...values: string[]) => {
      const address = location.hash;
      const pages = await fetchPart(load());
      // The player may have gone on to another page.
      if (pages && location.hash === address) await (pages[name] as (...values: string[]) => unknown)(...values);
    };
    Object.assign($app.routes, { [name]: open });
  }
}
