import { Container, type FederatedPointerEvent, Matrix } from 'pixi.js';
import { beforeEach, expect, test } from 'vitest';
import { setView } from '../../canvas/view';
import { Slider } from './Slider';

const TRAVEL = 810 - 120;
let slider: Slider;
let table: Container;
let letGo: number[];

/** A finger on the canvas, so many canvas units from where the knob was at first. */
const at = (y: number, finger = 1) =>
  ({ pointerId: finger, global: { x: 0, y }, stopPropagation() {} }) as unknown as FederatedPointerEvent;
const move = (event: FederatedPointerEvent) => slider.emit('globalpointermove', event);

beforeEach(() => {
  letGo = [];
  slider = new Slider({ height: 810, onValueChange: ({ step }) => letGo.push(step) });
  slider.setHandleHeight(120);
  slider.steps = 10;
  table = new Container({ children: [slider] });
});

test('the knob follows the finger, step by step, also at a table that is shown small', () => {
  table.scale.set(0.5);
  slider.grab(at(0));
  move(at((-0.32 * TRAVEL) / 2));
  expect(slider.step).toBe(4);
  move(at(-TRAVEL));
  expect(slider.step).toBe(10);
  slider.release(at(-TRAVEL));
  move(at(0));
  expect(letGo).toEqual([10]);
});

test('a tap on the knob chooses nothing, however the finger trembles', () => {
  slider.grab(at(0));
  move(at(-8));
  slider.release(at(-8));
  expect(letGo).toEqual([0]);
});

test('a slider that is moved, shrunk or turned with its device while it is held chooses nothing, and neither does a mouse without its button', () => {
  const held = (change: () => void) => {
    table.setFromMatrix(Matrix.IDENTITY);
    slider.grab(at(0));
    move(at(-0.5 * TRAVEL));
    change();
    move(at(-TRAVEL));
    slider.release(at(-TRAVEL));
    expect(slider.step).toBe(5);
    slider.amt = 1;
  };
  held(() => table.scale.set(0.5));
  held(() => table.position.set(0, 900));
  held(() => setView({ top: 0, bottom: 1920, clear: 0 }));
  held(() => move({ ...at(-0.6 * TRAVEL), buttons: 0 } as FederatedPointerEvent));
  expect(letGo).toEqual([]);
});

test('only the finger that holds the knob can let it go', () => {
  slider.grab(at(0));
  move(at(-0.5 * TRAVEL));
  slider.release(at(0, 2));
  expect(letGo).toEqual([]);
  slider.release(at(0));
  expect(letGo).toEqual([5]);
});
