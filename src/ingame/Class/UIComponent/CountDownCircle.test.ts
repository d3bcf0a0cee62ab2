/*
 * Checks when the turn ring calls its handlers, on fake time that moves only when a test moves it.
 * Clock and canvas frames advance separately: `pass` moves both, one test moves the clock alone.
 * `startTurn` empties `heard` before each run.
 */
import { Container } from 'pixi.js';
import { beforeEach, expect, it, vi } from 'vitest';
import { UpdateListener } from '../../UpdateListener';
import { CountDownCircle, turnColour } from './CountDownCircle';

const RADIUS = 57;
/** The calls of the ring's handlers, in order. */
let heard: string[];
/** Lets so many seconds pass, for the clock and for the canvas. */
const pass = (seconds: number) => {
  for (let half = 0; half < seconds * 2; half++) {
    vi.advanceTimersByTime(500);
    UpdateListener.instance.broadcast(0.5);
  }
};
beforeEach(() => {
  vi.useFakeTimers();
});

function startTurn(seconds: number, elapsed = 0): CountDownCircle {
  heard = [];
  const ring = new CountDownCircle();
  ring.onTimeWarningHandler = () => heard.push('warned');
  ring.onCountDownEndHandler = () => heard.push('over');
  ring.startCountDown(RADIUS, seconds, elapsed);
  return ring;
}

it('the ring warns once, five seconds before the end, and again in the next turn', () => {
  const ring = startTurn(20);
  // 5.5 seconds are left here; the next frame finds exactly 5, which is already enough for the
  // warning.
  pass(14.5);
  expect(heard).toEqual([]);
  pass(0.5);
  expect(heard).toEqual(['warned']);
  // The end comes with the frame at 20.5 seconds, since 0 left is not yet over.
  pass(10);
  expect(heard).toEqual(['warned', 'over']);
  // The player sees the next turn when 12 of its 15 seconds have passed.
  ring.startCountDown(RADIUS, 15, 12);
  pass(0.5);
  expect(heard).toEqual(['warned', 'over', 'warned']);
  // This turn is still running, and its frames would go on writing to `heard` in later tests.
  ring.hide();
});

it('the ring goes by the clock, also while the canvas stands still', () => {
  startTurn(20);
  // No frame runs meanwhile, so the next one finds 3.5 seconds left and warns then.
  vi.advanceTimersByTime(16_000);
  pass(0.5);
  expect(heard).toEqual(['warned']);
  pass(4);
  expect(heard).toEqual(['warned', 'over']);
});

it.each([
  ['the player has acted', (ring: CountDownCircle) => ring.hide()],
  ['its table has closed', (ring: CountDownCircle) => new Container({ children: [ring] }).destroy({ children: true })],
])('the ring calls no handler once %s', (_, end) => {
  end(startTurn(20));
  pass(30);
  expect(heard).toEqual([]);
});

it('the ring turns from green over yellow to red', () => {
  // At 0.25, red is 510 * 0.25 = 127.5, rounded to 128 (0x80).
  expect([0, 0.25, 0.5, 1].map(turnColour)).toEqual([0x00ff00, 0x80ff00, 0xffff00, 0xff4700]);
});
