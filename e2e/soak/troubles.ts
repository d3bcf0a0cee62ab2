import type { Page } from 'playwright-core';
import type { $app as app } from '../../src/app/app';
import { type Night, pause, until } from './sitting';

declare const $app: typeof app;

/** Something that goes wrong. Resolves when it is over, though the client may not be back yet. */
export type Trouble = (night: Night) => Promise<unknown>;

/** Troubles by name. */
export type Troubles = Record<string, Trouble>;

/** All event sockets of the player, or some of them. */
function someLines({ service, random }: Night) {
  const isAll = random() < 0.5;
  return service.sockets.connections().filter(() => isAll || random() < 0.4);
}

const look = (page: Page, hidden: boolean) =>
  page.evaluate((value) => {
    Object.defineProperty(document, 'hidden', { value, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, hidden);

async function freeze(lines: ReturnType<typeof someLines>, thaws: Promise<unknown>): Promise<void> {
  for (const { tcp } of lines) tcp.pause().cork();
  await thaws;
  for (const { tcp } of lines) tcp.resume().uncork();
}

export const troubles = {
  async cut(night) {
    for (const { tcp } of someLines(night)) tcp.destroy();
  },
  freeze: (night) => freeze(someLines(night), pause(200 + 800 * night.random())),
  switch: ({ page }) => page.evaluate(() => $app.switchNetwork(1 - $app.currentNetwork.idx)),
  async hide({ page, random }) {
    await look(page, true);
    await pause(50 + 500 * random());
    await look(page, false);
  },
  /** The player looks at one table alone, or at all of them again. */
  zoom: ({ page, random }) =>
    page.evaluate((chance) => {
      if ($app.activeTableIdx === undefined) $app.enlargeTable(Math.floor(chance * $app.gameTable.length));
      else $app.collapseTables();
    }, random()),
  async terse({ service: { world } }) {
    world.isTerse = !world.isTerse;
  },
  async repeats({ service: { world } }) {
    world.isRepeating = !world.isRepeating;
  },
} satisfies Troubles;

export const reload: Trouble = ({ page }) => page.reload();

/** Nothing comes through until the client has given up the line by itself, and has taken the other one. */
export const silence: Trouble = ({ service: { sockets } }) => {
  const lines = sockets.connections();
  const hasMoved = () => sockets.connections().some((line) => line.path !== '/info' && !lines.includes(line));
  return freeze(lines, until(hasMoved, 40_000));
};
