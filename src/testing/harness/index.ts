import type { Container, Sprite } from 'pixi.js';
import { expect, vi } from 'vitest';
import type { OpenTable, TableSetup } from '../../app/contracts/table';
import type { GameId } from '../../wire/basics';
import { comeToRest, type Socket, sockets, type Words } from './stage';

export { comeToRest, notices, passSeconds, setStage } from './stage';

/** An event of a server with its arguments. */
export type Said = [event: string, ...args: unknown[]];

/** A table of any kind under test, and the player before it. */
export interface Sitting<Table extends OpenTable = OpenTable> {
  table: Table;
  /** Lets the server send these events. */
  tell(...events: Said[]): void;
  /** The `line` of a person in a room of the local service: what the room sends him reaches this table. */
  line: { send(event: string, args: unknown[]): void; close(): void };
  /** The first argument of each event of this name that the table has sent; `cut` forgets none. */
  sent(event: string): unknown[];
  /** Cuts the connection and brings it back, after which the table asks to join again. */
  cut(): void;
  /** What the player can see of the game: pictures, words and cards, each in its place. */
  picture(): string[];
  /** The words that the player can read. */
  words(): string[];
  /**
   * Finds a button, a panel or a card by its picture, its label or its words; undefined when it is hidden, pale or
   * closed to taps.
   */
  button(name: string): Container | undefined;
  /** Taps a button after `lookMs`: one that has just appeared ignores taps for a while. */
  press(name: string, lookMs?: number): void;
}

/** The number of tables opened so far, which gives each its own server. */
let opened = 0;

/**
 * Opens a table as the client would; `setStage` comes before it. Unless `setup` says otherwise, the player is user 100,
 * and there are six seats.
 */
export async function openTable<Table extends OpenTable>(
  TableClass: new (idx: number, gameId: GameId) => Table,
  gameId: GameId,
  setup: Partial<TableSetup> = {},
): Promise<Sitting<Table>> {
  const usualSetup: Partial<TableSetup> = {
    machine: `m${++opened}`,
    selfUid: 100,
    tableId: 9,
    clubId: 1,
    decimal: 0,
    isTournament: 0,
    // 1 for all in or fold.
    isAOF: 0,
    waitSec: 15,
    token: { ucid: 1 },
    tableInfo: { maxPersons: 6 },
  };
  const table = Object.assign(new TableClass(0, gameId), usualSetup, setup);
  await table.ini();
  const socket = () => sockets.get(`/${table.machine}`) as Socket | undefined;
  const tell = (...events: Said[]) => {
    for (const [event, ...args] of events) socket()?.hear(event, args);
  };
  const button = (name: string) => table.frmTable && buttonIn(table.frmTable, name);
  return {
    table,
    tell,
    line: { send: (event, args) => tell([event, ...args]), close() {} },
    sent: (event) => socket()?.sent.flatMap(([name, first]) => (name === event ? [first] : [])) ?? [],
    cut: () => tell(['disconnect'], ['connect']),
    picture: () => seen(table.frmTable).flatMap(describe),
    words: () => seen(table.frmTable).flatMap((part) => (part as Words).text || []),
    button,
    press(name, lookMs = 200) {
      vi.advanceTimersByTime(lookMs);
      tap(button(name));
    },
  };
}

/** Taps something on the canvas, and what it is a part of: a button may be found by the words or the picture in it. */
export function tap(thing: Container | undefined): void {
  const finger = { pointerId: 1, global: { x: 0, y: 0 }, stopPropagation() {} } as never;
  for (const event of ['pointerdown', 'pointerup', 'pointertap'] as const) {
    for (const part of [thing, thing?.parent]) part?.emit(event, finger);
  }
}

/** A round written by hand, and how a server tells it again to a player who comes back. */
export interface Scenario {
  /** Opens a new table, for the first time or after a reload. */
  open(): Promise<Sitting>;
  /** The events before the round, which lead to the seat. */
  before?: Said[];
  round: Said[];
  /** The replies to a player who comes back when so much of the round has happened. */
  rejoin(happened: Said[]): Said[];
  /**
   * The names of events that follow one another as `rejoin` has them, as "stateChange" and "pollPlayer" do in every
   * game. All others a server tells in any order, after "gameInfo".
   */
  inOrder?: string[];
  /** How many events the player misses while the line is cut; each number is tried. */
  missedCounts?: number[];
  /** What has to be the same right after the rejoin already. At the end it is the whole picture. */
  atOnce?(sitting: Sitting): unknown;
}

/**
 * Cuts the round after each of its events, and expects the same end as without the cut: on the open table and after a
 * reload, with the round told again in more than one order.
 */
export async function expectSameAfterCuts(scenario: Scenario): Promise<void> {
  const { open, before = [], round, missedCounts = [0, 2], atOnce = () => undefined } = scenario;
  const stayed = await open();
  await play(stayed, before);
  /** What `atOnce` has told after each event. */
  const meanwhile: unknown[] = [];
  for (const event of round) {
    await play(stayed, [event]);
    meanwhile.push(atOnce(stayed));
  }
  const end = stayed.picture();
  stayed.table.destroy();

  /** Lets a player come back and play on, and expects what the one who stayed has seen. */
  async function expectSame(returned: Sitting, happened: number, seed: number, when: string): Promise<void> {
    const replies = inSomeOrder(scenario.rejoin(round.slice(0, happened)), seed, scenario.inOrder);
    const message = `${when}, back after ${happened}, told ${replies.map(([event]) => event).join(', ')}`;
    returned.tell(...replies);
    await comeToRest();
    expect(atOnce(returned), message).toEqual(meanwhile[happened - 1]);
    await play(returned, round.slice(happened));
    expect(returned.picture(), message).toEqual(end);
    returned.table.destroy();
  }

  for (let heard = 1; heard <= round.length; heard++) {
    for (const seed of [0, heard]) await expectSame(await open(), heard, seed, 'reloaded');
    for (const happened of new Set(missedCounts.map((count) => Math.min(heard + count, round.length)))) {
      const interrupted = await open();
      await play(interrupted, [...before, ...round.slice(0, heard)]);
      interrupted.cut();
      // After an even number of events, the replies come as the scenario has them.
      const seed = happened % 2 && heard;
      await expectSame(interrupted, happened, seed, `cut after ${heard} (${round[heard - 1]?.[0]})`);
    }
  }
}

/** The modulus of the numbers that stand in for chance in `inSomeOrder`. */
const PRIME = 2_147_483_647;

/** The replies in an order that a server may choose, which depends on the seed; 0 leaves them as they are. */
function inSomeOrder(replies: Said[], seed: number, inOrder: string[] = []): Said[] {
  if (!seed) return replies;
  /** The names of events whose order among one another is fixed. */
  const fixed = ['stateChange', 'pollPlayer', ...inOrder];
  /** Whether a server tells an event only after another one. */
  const isAfter = (event: Said, first: Said) =>
    first[0] === 'gameInfo'
      ? event !== first
      : [event, first].every(([name]) => fixed.includes(name)) && replies.indexOf(first) < replies.indexOf(event);
  const remaining = [...replies];
  const ordered: Said[] = [];
  // The first factor spreads small seeds; the second leads from each random number to the next.
  for (let random = (seed * 987_654_321) % PRIME; remaining.length; random = (random * 48_271) % PRIME) {
    const possible = remaining.filter((event) => !remaining.some((other) => isAfter(event, other)));
    const next = possible[Math.floor((random / PRIME) * possible.length)]!;
    remaining.splice(remaining.indexOf(next), 1);
    ordered.push(next);
  }
  return ordered;
}

/** Tells the events, with time to show each. */
export async function play(sitting: Pick<Sitting, 'tell'>, events: Said[]): Promise<void> {
  for (const event of events) {
    sitting.tell(event);
    await comeToRest();
  }
}

/** The last event of this name, as a list of one or none: a server tells it again to a player who comes back. */
export const lastSaid = (events: Said[], name: string): Said[] => events.filter(([event]) => event === name).slice(-1);

/**
 * Parts of a picture that are not compared: the rings of countdowns, and the light that shows how good the connection
 * is.
 */
const NOT_THE_GAME = new Set(['circleCountDown', 'networkLight']);

/** The visible parts of the canvas, from the outside in. */
function seen(part: Container | undefined): Container[] {
  if (!part?.visible || !part.renderable || part.alpha === 0 || NOT_THE_GAME.has(part.label)) return [];
  return [part, ...part.children.flatMap(seen)];
}

/** The name of the picture that a part shows; empty when it shows none. */
const pictureOf = (part: Container) => (part as Sprite).texture?.label ?? '';

/** What a part shows, and where; nothing for one without name, picture or words. */
function describe(part: Container): string[] {
  const { x, y } = part.getGlobalPosition();
  const content = [part.label, pictureOf(part), (part as Words).text].filter(Boolean).join(' ');
  return content ? [`${content} at ${Math.round(x)}, ${Math.round(y)}`] : [];
}

/**
 * The first part that has this name, picture or text. Parts that are hidden, pale or closed to taps are passed over,
 * with all that is in them.
 */
function buttonIn(part: Container, name: string): Container | undefined {
  if (!part.visible || !part.renderable || part.alpha < 1 || part.interactiveChildren === false) return undefined;
  if ([pictureOf(part), part.label, (part as Words).text].includes(name)) return part;
  return part.children.map((child) => buttonIn(child, name)).find(Boolean);
}
