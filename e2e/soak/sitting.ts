import type { Page } from 'playwright-core';
import type { Service } from '../../service/app';
import type { Account } from '../../service/model';
import type { Clock } from '../../service/tables/room/clock';

/** What a night of play needs: one player, his browser and the service against which he plays. */
export interface Night {
  service: Service;
  page: Page;
  account: Account;
  /** Returns a random number from 0 to 1; the same seed gives the same ones. */
  random: () => number;
}

/** The player at one table, from the moment at which he opens it. */
export interface Sitting {
  /** What is played, such as "video poker at table 12" or "ludo match 34". */
  name: string;
  clock: Clock;
  /** The number of rounds that ended with the player at the table. He may have come in the middle of the first. */
  rounds: number;
  /**
   * Counts the player's messages to a table with seats, his moves at ludo, or the events that video poker tells him.
   * When it grows no more, the game or the client has come to a standstill. After the end of a ludo match or a
   * tournament, `tend` lets it grow on.
   */
  steps: number;
  /** True unless the game needs a line to the client and has none. */
  isJoined(): boolean;
  /**
   * Keeps the player in the game. In a game without seats it makes his next move. At a table with seats it only takes a
   * seat for him, or ends his sitting out: `sitAt` makes his moves there as soon as the table asks for them.
   */
  tend(): Promise<void>;
  /** Compares screen and service, while the clock is held. */
  compare(): Promise<Comparison[]>;
  /** Ends the sitting, before the client leaves the table. */
  end(): Promise<void>;
}

/** One figure, as the screen shows it and as the service has it. */
export interface Comparison {
  /** What the figure tells, for reports. */
  what: string;
  /** What the screen shows; undefined when there is nothing to be seen. */
  drawn: string | undefined;
  /** What the service has; undefined when there is nothing to be shown. */
  due: number | undefined;
  /** True for a figure that is no amount, but tells whether the table keeps up. */
  isProgress?: boolean;
}

const cents = (amount: number) => Math.round(amount * 100);

/** Whether the screen shows what the service has. */
export function agrees({ drawn, due }: Comparison): boolean {
  if (!drawn || due === undefined) return !drawn && due === undefined;
  return cents(Number(drawn.replaceAll(',', ''))) === cents(due);
}

/** All comparisons of these tables, each with the name of its table. */
export async function compareAll(sittings: Sitting[]): Promise<Comparison[]> {
  const tables = sittings.map(async (sitting) =>
    (await sitting.compare()).map((one) => ({ ...one, what: `${sitting.name}: ${one.what}` })),
  );
  return (await Promise.all(tables)).flat();
}

export const describe = ({ what, drawn, due }: Comparison) => `${what} shows ${drawn}, the service has ${due}`;

export const pause = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));

/** Waits for a condition. Resolves with false when it has not come true after this time. */
export async function until(isTrue: () => unknown, ms: number): Promise<boolean> {
  const deadline = performance.now() + ms;
  while (!(await isTrue())) {
    if (performance.now() > deadline) return false;
    await pause(40);
  }
  return true;
}

/** Returns undefined for an error that comes from the reload of a page, and throws any other. */
export function unlessReloading(error: Error): undefined {
  if (!/context was destroyed|navigat|\$app is not defined/.test(error.message)) throw error;
}
