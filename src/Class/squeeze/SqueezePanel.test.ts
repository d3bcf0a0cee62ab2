import { type Container, Point } from 'pixi.js';
import { beforeEach, expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import { createScope } from '../../app/scope';
import { UpdateListener } from '../../ingame/UpdateListener';
import type { Card } from '../../wire/basics';
import { SqueezePanel } from './SqueezePanel';

vi.mock('../../ingame/canvas/resources', async (original) => ({
  ...(await original<object>()),
  load: async () => {},
  loadOne: async () => {},
}));
vi.mock('../../ingame/table/styles', () => ({ cardStyle: () => 1 }));
vi.useFakeTimers();
Object.assign($app, { isIpad: 0, canvasWidth: 1080, canvasHeight: 1920, cardAlias: {}, normalCardAlias: {} });

const queen: Card = { alias: 12, rank: 12, suit: 'S' };
let panel: SqueezePanel;
/** What the panel has told since it was opened. */
let told: string[];

/** Opens the panel with two cards. With `seconds` it turns the last one over by itself before they are over. */
function open(seconds?: number): void {
  const heard: string[] = [];
  told = heard;
  panel.open({
    cards: [queen, queen],
    seconds,
    onPeeled: () => heard.push('peeled'),
    onDone: () => heard.push('done'),
  });
}

/**
 * Sends an event of a finger on the phone canvas. The card opens there when its upper side is pulled down by more than
 * 450: the `reach` of 225 that `SqueezePanel` gives it, drawn at twice its size.
 */
function finger(type: 'pointerdown' | 'globalpointermove', x: number, y: number, pointerId = 1): void {
  const [surface] = panel.children as Container[];
  const global = new Point(x, y);
  surface?.emit(type, { pointerId, global, button: 0, buttons: 1, getLocalPosition: () => global } as never);
}

/** Sends an event that ends a touch. */
const lift = (type: string, pointerId = 1) => window.dispatchEvent(Object.assign(new Event(type), { pointerId }));

async function passSeconds(seconds: number): Promise<void> {
  for (let frame = 0; frame < seconds * 20; frame++) {
    UpdateListener.instance.broadcast(0.05);
    await Promise.resolve();
  }
}

beforeEach(() => {
  panel = new SqueezePanel(createScope(), GameType.BankerPoker);
  open();
});

test('one pull far enough opens the card, and then the hand can show it', async () => {
  finger('pointerdown', 540, 900);
  finger('globalpointermove', 540, 900 + 450);
  expect(told).toEqual([]);
  finger('globalpointermove', 540, 900 + 452);
  expect(told).toEqual(['peeled']);
  finger('globalpointermove', 540, 900 + 460);
  expect(panel.isOpen).toBe(true);
  await passSeconds(2);
  expect([told, panel.isOpen]).toEqual([['peeled', 'done'], false]);
});

test.each(['pointerup', 'pointercancel', 'blur'])('pulls never add up: after "%s" the next one begins anew', (end) => {
  for (let pull = 0; pull < 3; pull++) {
    finger('pointerdown', 540, 900);
    finger('globalpointermove', 540, 900 + 300);
    lift(end);
    finger('globalpointermove', 540, 900 + 600);
  }
  expect(told).toEqual([]);
});

test('a second finger neither pulls nor lets go', () => {
  finger('pointerdown', 540, 900);
  finger('pointerdown', 200, 1100, 2);
  finger('globalpointermove', 1000, 1800, 2);
  lift('pointerup', 2);
  expect(told).toEqual([]);
  finger('globalpointermove', 540, 1400);
  expect(told).toEqual(['peeled']);
});

test('when time is up the card opens by itself, once', async () => {
  open(10);
  vi.advanceTimersByTime(8000);
  expect(told).toEqual([]);
  vi.advanceTimersByTime(2000);
  expect(told).toEqual(['peeled']);
  await passSeconds(2);
  expect(told).toEqual(['peeled', 'done']);
});

test('a round that goes on ends the squeeze: what was seen is shown at once, the rest stays unseen', async () => {
  panel.close();
  expect(told).toEqual([]);
  open(0);
  vi.advanceTimersByTime(0);
  panel.close();
  expect(told).toEqual(['peeled', 'done']);
  open(5);
  panel.destroy();
  vi.advanceTimersByTime(5000);
  await passSeconds(2);
  expect(told).toEqual([]);
});
