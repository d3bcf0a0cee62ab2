import { Container } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import { $app } from '../../app/app';
import type { OpenTable } from '../../app/contracts/table';
import { TimeTween } from '../TimeTween';
import './layout';

vi.mock('./application', () => ({}));
vi.mock('./tableBase', async () => {
  const { Container } = await import('pixi.js');
  class TableBase extends Container {
    show() {}
  }
  return { TableBase };
});

test('tables that move to another quadrant ignore taps for a moment, and an enlarged one takes them at once', () => {
  const frames = [0, 1, 2].map(() => new Container());
  /** Whether each of the three tables takes taps now. */
  const takesTaps = () => frames.map(({ interactiveChildren }) => interactiveChildren);
  Object.assign($app, { canvasWidth: 1080, canvasHeight: 1920 });
  $app.gameTable = frames.map((frmTable) => ({ frmTable, setCollapsed() {} }) as unknown as OpenTable);
  $app.collapseTables();
  TimeTween.instance.update(0.1);
  expect(takesTaps()).toEqual([true, true, true]);

  // The first table closes, and the others move up by a slot. The moment lasts half a second.
  $app.gameTable.shift();
  $app.collapseTables();
  TimeTween.instance.update(0.3);
  expect(takesTaps().slice(1)).toEqual([false, false]);
  TimeTween.instance.update(0.3);
  expect(takesTaps().slice(1)).toEqual([true, true]);
  $app.enlargeTable(1);
  TimeTween.instance.update(0.1);
  expect(takesTaps().slice(1)).toEqual([false, true]);
});
