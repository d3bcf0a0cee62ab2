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

test('a player who closes a table by a double tap does not close the one that takes its place', () => {
  const frames = [0, 1, 2].map(() => new Container());
  const hears = () => frames.map(({ interactiveChildren }) => interactiveChildren);
  Object.assign($app, { canvasWidth: 1080, canvasHeight: 1920 });
  $app.gameTable = frames.map((frmTable) => ({ frmTable, setCollapsed() {} }) as unknown as OpenTable);
  $app.collapseTables();
  TimeTween.instance.update(0.1);
  expect(hears()).toEqual([true, true, true]);

  $app.gameTable.shift();
  $app.collapseTables();
  TimeTween.instance.update(0.3);
  expect(hears().slice(1)).toEqual([false, false]);
  TimeTween.instance.update(0.3);
  expect(hears().slice(1)).toEqual([true, true]);
  $app.enlargeTable(1);
  TimeTween.instance.update(0.1);
  expect(hears().slice(1)).toEqual([false, true]);
});
