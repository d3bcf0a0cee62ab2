import { beforeAll, expect, test, vi } from 'vitest';
import { setStage, tap } from '../../../testing/harness';
import { commonIcons, Icons } from './Icons';

const collapseTables = vi.fn();
const enlargeTable = vi.fn();
beforeAll(() => setStage({ collapseTables, enlargeTable }));

test('a double tap on the icon that shows all tables does not enlarge the table that then lies under the finger', () => {
  const table = { collapsed: false, joined: true, idx: 3 } as never as Parameters<typeof commonIcons.menuIcon.press>[0];
  const icons = new Icons(table, commonIcons);
  const press = (name: string) => tap(icons.getChildByLabel(name) ?? undefined);
  press('minimizeIcon');
  expect(collapseTables).toHaveBeenCalledOnce();
  Object.assign(table, { collapsed: true });
  icons.refresh();
  // A second tap within 500 ms belongs to a double tap: one after 300 ms does, and one after 600 ms does not.
  vi.advanceTimersByTime(300);
  press('maximizeIcon');
  expect(enlargeTable).not.toHaveBeenCalled();
  // An icon that shows already does not begin to ignore taps anew.
  icons.refresh();
  vi.advanceTimersByTime(300);
  press('maximizeIcon');
  expect(enlargeTable).toHaveBeenCalledWith(3);
});
