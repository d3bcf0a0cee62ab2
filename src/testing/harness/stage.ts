import { Assets, Container, Texture } from 'pixi.js';
import io from 'socket.io-client';
import { vi } from 'vitest';
import { $app } from '../../app/app';
import { gamesOf } from '../../app/GameType';
import '../../app/texts/catalogue';
import { frameLoop } from '../../ingame/canvas/frameLoop';
import { g } from '../../ingame/canvas/g';
import { resources } from '../../ingame/canvas/resources';
import { FRAME_SECONDS, TimeTween } from '../../ingame/TimeTween';
import { UpdateListener } from '../../ingame/UpdateListener';

/** The socket of a table under test: what the table sends is kept, and nothing goes over any network. */
export class Socket {
  connected = true;
  /** The events that were sent with their arguments, in the order in which they went out. */
  readonly sent: unknown[][] = [];
  private readonly handlers: [event: string, handler: (...args: unknown[]) => void][] = [];

  on(event: string, handler: (...args: unknown[]) => void): void {
    this.handlers.push([event, handler]);
  }
  emit(...said: unknown[]): void {
    this.sent.push(said);
  }
  close(): void {
    this.connected = false;
  }
  /** Calls the handlers of an event, as if the server had sent it. */
  hear(event: string, args: unknown[]): void {
    for (const [name, handler] of this.handlers) if (name === event) handler(...JSON.parse(JSON.stringify(args)));
  }
}

/** A text on the canvas that needs no font and no measuring. */
export class Words extends Container {
  readonly anchor = { set() {} };
  readonly style = {};
  constructor(public text: string) {
    super();
  }
}

/** The latest socket of each path, "/m1" for the first table. */
export const sockets = new Map<string, Socket>();

/**
 * Lets tables play without a browser: every picture is there and is known by its name, sockets lead to the test, and
 * time stands still until the test moves it. `app` adds what a game needs of `$app` besides.
 */
export function setStage(app: object = {}): void {
  vi.useFakeTimers();
  vi.spyOn(frameLoop, 'isRunning', 'get').mockReturnValue(true);
  vi.spyOn(g, 'text').mockImplementation((text) => new Words(text) as never);
  vi.spyOn(g, 'amount').mockImplementation((text) => new Words(text) as never);
  vi.spyOn(HTMLImageElement.prototype, 'decode').mockRejectedValue(new Error('No photos here.'));
  vi.spyOn(io.Manager.prototype, 'open').mockReturnThis();
  vi.spyOn(io.Manager.prototype, 'socket').mockImplementation(function (this: SocketIOClient.Manager) {
    const socket = new Socket();
    sockets.set(this.opts.path ?? '', socket);
    return socket as never;
  });
  havePictures();
  Object.assign(document, { fonts: { load: async () => [] } });
  document.body.innerHTML = '<div class="notice-container"></div>';

  // Each function of the store's items answers with its own name and what it was asked for.
  const named = new Proxy({}, { get: (_, key) => (value: unknown) => `${String(key)} ${value ?? ''}` });
  // A card's picture is named by its alias: "card 1" is the ace of spades, "card 112" the queen of hearts.
  const aliases = new Proxy({}, { get: (_, alias) => `card ${String(alias)}` });
  Object.assign($app, {
    gameTable: [],
    gameServerUrl: 'http://tables.test',
    gameHtmlPath: '',
    currentNetwork: {},
    lgParamSetting: {},
    isIpad: 0,
    canvasWidth: 1080,
    canvasHeight: 1920,
    pokerGameIds: gamesOf('Holdem1', 'Holdem3', 'Holdem6', 'Holdem10'),
    cardAlias: aliases,
    normalCardAlias: aliases,
    storeItemMap: named,
    gameTableFunc: { reBuyin: async () => {}, leaveGameTable: async () => {} },
    getIngameHeadUrl: (head: string) => head,
    // Like the client's own `playSound`, this one fails without a name.
    playSound: (name: string) => void name.length,
    stopSound() {},
    stopAllSound() {},
    stopAllPlayMedia() {},
    setServerTime() {},
    async timeKnown() {},
    preferencesEvent: { on: () => () => {} },
    clubInfo: { getMyClubInfoApi: async () => {}, getClubInfoById() {}, watch: () => () => {} },
    ...app,
  });
  // Tables hide the menus of the page, of which there are none here.
  $app.gameTableFunc.hideMenu = () => {};
  // Tables show the names of the games, which this writes.
  $app.resetEnum();
}

/** Lets every picture be there, known by its name, without loading any. */
function havePictures(): void {
  const pictures = new Map<string, Texture>();
  const picture = (label: string) => {
    if (!pictures.has(label)) pictures.set(label, new Texture({ label }));
    return pictures.get(label);
  };
  const textures = new Proxy({}, { get: (_, name) => picture(String(name)) });
  const get = (_: object, path: string | symbol) => ({ texture: picture(String(path)), textures });
  Object.setPrototypeOf(resources, new Proxy({}, { get, set: () => true }));
  vi.spyOn(Assets, 'load').mockResolvedValue({});
  if (!globalThis.BUILD_SETTINGS) vi.stubGlobal('BUILD_SETTINGS', { cacheVersion: '' });
  vi.stubGlobal('fetch', async () => ({ json: async () => ({}) }));
}

/** Lets all that moves on the canvas arrive. No countdown runs meanwhile. */
export async function comeToRest(): Promise<void> {
  // Fifty seconds, half a second at a time.
  for (let i = 0; i < 100; i++) {
    TimeTween.instance.update(0.5);
    await Promise.resolve();
  }
}

/** Lets so many seconds pass, frame by frame, for pictures, countdowns and timers alike. */
export async function passSeconds(seconds: number): Promise<void> {
  for (let passed = 0; passed < seconds; passed += FRAME_SECONDS) {
    UpdateListener.instance.broadcast(FRAME_SECONDS);
    await vi.advanceTimersByTimeAsync(FRAME_SECONDS * 1000);
  }
}

/** Closes the notices on the page, and returns their texts. */
export function notices(): string[] {
  const shown = [...document.querySelectorAll<HTMLElement>('.notice:not(.leaving)')];
  for (const notice of shown) notice.click();
  return shown.map(({ textContent }) => textContent ?? '');
}
