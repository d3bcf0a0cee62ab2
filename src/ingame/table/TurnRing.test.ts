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

const start = (seconds: number, isOwn = true) => ring.start({ view, seconds, isOwn, isWide: isOwn });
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

it('warns the player, and takes his buttons three seconds after the end', () => {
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
  ['back two seconds after the end, he has one left', [() => start(-2)], 1],
  ['back five seconds after the end, there is nothing to take', [() => start(-5)], 0],
  ['somebody else’s time is his own affair', [() => start(1, false)], 0],
  ['a new turn in the last moment counts from its beginning', [() => start(1), () => pass(3), () => start(15)], 0],
  ['more time moves the end', [() => start(1), () => ring.extend(10)], 0],
])('%s', (_, steps, times) => {
  for (const step of steps) step();
  pass(6);
  expect(hooks.timeUp).toBeCalledTimes(times);
});

it('the ring is as long as the turn, and more time keeps what has passed of it', () => {
  const drawn = vi.spyOn(CountDownCircle.prototype, 'startCountDown');
  const full = () => drawn.mock.lastCall?.slice(1).map((seconds) => Math.round(Number(seconds)));
  start(30);
  expect(full()).toEqual([30, 0]);
  pass(20);
  ring.extend(30);
  expect(full()).toEqual([60, 20]);
  // Nobody looks at the table, and time goes on.
  vi.advanceTimersByTime(30_000);
  ring.extend(10);
  expect(full()).toEqual([70, 50]);
  pass(21);
  ring.extend(10);
  expect(full()).toEqual([10, 0]);
});
