import { expect, test, vi } from 'vitest';
import type { TableWithSeats } from '../../app/contracts/table';

vi.stubGlobal('BUILD_SETTINGS', {});
await import('../../app/settings');
const { infoLines } = await import('./infoLines');

// Flags may come as texts: "0" is off. The mark of a VIP table is an icon without a text.
test.each([
  ['0', []],
  ['1', ['10 Auto Top', 'Insurance', 'IP/GPS', '']],
])('with its flags at %j, the felt tells these special rules of a table: %j', (flag, marks) => {
  const tableInfo = {
    name: 'Ruby',
    isInsurance: flag,
    checkGPS: flag,
    isVIP: flag,
    isAutoTopUp: flag,
    minBalanceChips: 10,
  };
  const lines = infoLines({ tableId: 1, tableInfo } as unknown as TableWithSeats, 7, { stakes: '1/2' });
  expect(lines.map(({ text }) => text)).toEqual(['Ruby', 'Table #1 Round #7', '1/2', ...marks]);
});
