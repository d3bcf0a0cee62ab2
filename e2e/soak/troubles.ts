import type { Page } from 'playwright-core';
import type { $app as app } from '../../src/app/app';
import { type Night, pause, until } from './sitting';

declare const $app: typeof app;

/** Makes something go wrong. It may resolve before the client is back. */
export type Trouble = (night: Night) => Promise<unknown>;

export type Troubles = Record<string, Trouble>;

/** All event sockets of the player, or only some of them, by chance. */
function someLines({ service, random }: Night) {
  const isAll = random() < 0.5;
  return service.sockets.connections().filter(() => isAll || random() < 0.4);
}

const setHidden = (page: Page, hidden: boolean) =>
  page.evaluate((value) => {
    Object.defineProperty(document, 'hidden', { value, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, hidden);

/** Holds back all that goes through these sockets until `thaws` resolves. */
async function freeze(lines: ReturnType<typeof someLines>, thaws: Promise<unknown>): Promise<void> {
  for (const { tcp } of lines) tcp.pause().cork();
  await thaws;
  for (const { tcp } of lines) tcp.resume().uncork();
}

/** The troubles that may come at any time. */
export const troubles = {
  async cut(night) {
    for (const { tcp } of someLines(night)) tcp.destroy();
  },
  /** Some sockets are silent for up to a second. */
  freeze: (night) => freeze(someLines(night), pause(200 + 800 * night.random())),
  /** The player chooses the other line to the service. */
  switch: ({ page }) => page.evaluate(() => $app.switchNetwork(1 - $app.currentNetwork.idx)),
  async hide({ page, random }) {
    await setHidden(page, true);
    await pause(50 + 500 * random());
    await setHidden(page, false);
  },
  /** The player looks at one table alone, or at all of them again. */
  zoom: ({ page, random }) =>
    page.evaluate((chance) => {
      if ($app.activeTableIdx === undefined) $app.enlargeTable(Math.floor(chance * $app.gameTable.length));
      else $app.collapseTables();
    }, random()),
  /** The service leaves out all that it need not tell, until this trouble comes again. */
  async terse({ service: { world } }) {
    world.isTerse = !world.isTerse;
  },
  /** The service tells most events twice, until this trouble comes again. */
  async repeats({ service: { world } }) {
    world.isRepeating = !world.isRepeating;
  },
} satisfies Troubles;

export const reload: Trouble = ({ page }) => page.reload();

/**
 * All sockets are silent until the client has given them up by itself, and a table has connected anew. The socket at
 * "/info" is no table's, but the session's.
 */
export const silence: Trouble = ({ service: { sockets } }) => {
  const lines = sockets.connections();
  const hasMoved = () => sockets.connections().some((line) => line.path !== '/info' && !lines.includes(line));
  return freeze(lines, until(hasMoved, 40_000));
};
