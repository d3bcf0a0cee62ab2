import { beforeAll, expect, test, vi } from 'vitest';
import { setStage, tap } from '../../../testing/harness';
import { frameIcons, Icons } from './Icons';

const collapseTables = vi.fn();
const enlargeTable = vi.fn();
beforeAll(() => setStage({ collapseTables, enlargeTable }));

test('a double tap on the icon for all tables does not enlarge the one that comes under the finger', () => {
  const table = { collapsed: false, joined: true, idx: 3 } as never as Parameters<typeof frameIcons.menuIcon.press>[0];
  const icons = new Icons(table, frameIcons);
  const press = (name: string) => tap(icons.getChildByLabel(name) ?? undefined);
  press('minimizeIcon');
  expect(collapseTables).toHaveBeenCalledOnce();
  Object.assign(table, { collapsed: true });
  icons.refresh();
  vi.advanceTimersByTime(300);
  press('maximizeIcon');
  expect(enlargeTable).not.toHaveBeenCalled();
  icons.refresh();
  vi.advanceTimersByTime(300);
  press('maximizeIcon');
  expect(enlargeTable).toHaveBeenCalledWith(3);
});
