import { Container, type FederatedPointerEvent, Matrix } from 'pixi.js';
import { beforeEach, expect, test } from 'vitest';
import { setView } from '../../canvas/view';
import { Slider } from './Slider';

/**
 * The way of the knob in canvas units: the height of the slider without that of the knob. The little by which the knob
 * goes beyond the lower end is left out.
 */
const TRAVEL = 810 - 120;
let slider: Slider;
let table: Container;
/** The steps that were chosen, each by letting the knob go. */
let chosenSteps: number[];

/** The event of a finger at this height on the canvas. With another number it is another finger. */
const finger = (y: number, id = 1) =>
  ({ pointerId: id, global: { x: 0, y }, stopPropagation() {} }) as unknown as FederatedPointerEvent;
const move = (event: FederatedPointerEvent) => slider.emit('globalpointermove', event);

beforeEach(() => {
  chosenSteps = [];
  slider = new Slider({ height: 810, onValueChange: ({ step }) => chosenSteps.push(step) });
  slider.setHandleHeight(120);
  slider.steps = 10;
  table = new Container({ children: [slider] });
});

test('the knob follows the finger, step by step, also at a table that is shown small', () => {
  table.scale.set(0.5);
  slider.grab(finger(0));
  // The finger is between the steps 3 and 4: the knob goes to the one above it.
  move(finger((-0.32 * TRAVEL) / 2));
  expect(slider.step).toBe(4);
  move(finger(-TRAVEL));
  expect(slider.step).toBe(10);
  slider.release(finger(-TRAVEL));
  move(finger(0));
  expect(chosenSteps).toEqual([10]);
});

test('a tap on the knob does not move it, even if the finger trembles', () => {
  slider.grab(finger(0));
  move(finger(-8));
  slider.release(finger(-8));
  expect(chosenSteps).toEqual([0]);
});

test('nothing is chosen when the slider changes its place, or the mouse button is no longer down', () => {
  /** Drags the knob half way up, makes a change, and drags on: the knob stays, and no step is chosen. */
  const expectNoChoice = (change: () => void) => {
    table.setFromMatrix(Matrix.IDENTITY);
    slider.grab(finger(0));
    move(finger(-0.5 * TRAVEL));
    change();
    move(finger(-TRAVEL));
    slider.release(finger(-TRAVEL));
    expect(slider.step).toBe(5);
    // The knob goes back to the lower end, where `amt` is 1.
    slider.amt = 1;
  };
  expectNoChoice(() => table.scale.set(0.5));
  expectNoChoice(() => table.position.set(0, 900));
  expectNoChoice(() => setView({ top: 0, bottom: 1920, clearTop: 0 }));
  expectNoChoice(() => move({ ...finger(-0.6 * TRAVEL), buttons: 0 } as FederatedPointerEvent));
  expect(chosenSteps).toEqual([]);
});

test('only the finger that holds the knob can let it go', () => {
  slider.grab(finger(0));
  move(finger(-0.5 * TRAVEL));
  slider.release(finger(0, 2));
  expect(chosenSteps).toEqual([]);
  slider.release(finger(0));
  expect(chosenSteps).toEqual([5]);
});
