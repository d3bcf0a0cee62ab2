import { Container } from 'pixi.js';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createScope } from '../../app/scope';
import { CountDownCircle } from '../Class/UIComponent/CountDownCircle';
import { UpdateListener } from '../UpdateListener';
import type { SeatView } from './SeatView';
import { TurnRing } from './TurnRing';

const hooks = { warn: vi.fn(), timeUp: vi.fn() };
const frmUserTop = new Container();
const frmDialog = frmUserTop.addChild(new Container());
const view = { frmUserTop, frmDialog } as unknown as SeatView;
let ring: TurnRing;

const start = (seconds: number, isOwn = true) => ring.start({ view, seconds, isOwn, isPhotoCovered: isOwn });
/** Lets so many seconds pass, for the clock and for the canvas. */
function pass(seconds: number): void {
  for (let time = 0; time < seconds; time += 0.5) {
    vi.advanceTimersByTime(500);
    UpdateListener.instance.broadcast(0.5);
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  ring = new TurnRing(createScope(), hooks);
});
afterEach(() => ring.hide());

it('the ring warns the player five seconds before it closes, and tells that his time is up three seconds after', () => {
  start(15);
  pass(9);
  expect(hooks.warn).not.toBeCalled();
  pass(2);
  expect(hooks.warn).toBeCalledTimes(1);
  pass(6);
  expect(hooks.timeUp).not.toBeCalled();
  pass(2);
  expect(hooks.timeUp).toBeCalledTimes(1);
});

it.each<[string, (() => void)[], number]>([
  ['once for a player who comes back two seconds after the end', [() => start(-2)], 1],
  ['never for a player who comes back five seconds after the end', [() => start(-5)], 0],
  ['never for the turn of another player', [() => start(1, false)], 0],
  ['never when a new turn begins before that', [() => start(1), () => pass(3), () => start(15)], 0],
  ['never when the player gets more time', [() => start(1), () => ring.extend(10)], 0],
])('the ring tells within six seconds that the time is up: %s', (_, steps, expectedCalls) => {
  for (const step of steps) step();
  pass(6);
  expect(hooks.timeUp).toBeCalledTimes(expectedCalls);
});

it('the ring is as long as the turn, and more time keeps what has passed of it', () => {
  const drawn = vi.spyOn(CountDownCircle.prototype, 'startCountDown');
  /** The ring that was drawn last: its seconds in all, and those that have passed. */
  const lastRing = () => drawn.mock.lastCall?.slice(1).map((seconds) => Math.round(Number(seconds)));
  start(30);
  expect(lastRing()).toEqual([30, 0]);
  pass(20);
  ring.extend(30);
  expect(lastRing()).toEqual([60, 20]);
  // The clock also goes on while the canvas draws no frames.
  vi.advanceTimersByTime(30_000);
  ring.extend(10);
  expect(lastRing()).toEqual([70, 50]);
  // The time is over by a second: what is added now begins a new ring.
  pass(21);
  ring.extend(10);
  expect(lastRing()).toEqual([10, 0]);
});
