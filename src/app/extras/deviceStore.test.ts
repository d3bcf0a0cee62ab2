/*
 * Checks with a made-up store and service that `buyProduct` consumes a purchase only once the
 * service has confirmed it with `errCode` 0.
 */
import { expect, test, vi } from 'vitest';
import { NOT_AVAILABLE } from '../texts/numberedKeys';
import { buyProduct } from './deviceStore';

/**
 * Vitest lifts `vi.mock` above the imports, so the mocks that its factories use have to be hoisted
 * as well.
 */
const told = vi.hoisted(() => vi.fn());
const answer = vi.hoisted(() => vi.fn());
vi.mock('../dialogs/notices', () => ({ showNotice: ({ msg }: { msg: string }) => told(msg) }));
vi.mock('../requests', () => ({ ajaxJsonp: answer }));

test.each([
  ['is the player’s once the service has booked it', { errCode: 0 }, true],
  ['stays with the store when the service answers, but confirms nothing', {}, false],
  ['stays with the store when the service is not reached', undefined, false],
])('a purchase %s', async (_, reply, isBought) => {
  const consume = vi.fn();
  const buy = async () => ({ transactionId: 't', receipt: 'r' });
  // A booked purchase goes on to `restorePurchase`: without `restore` here, the error would turn
  // the result into false.
  vi.stubGlobal('nativeShell', { store: { buy, consume, restore: async () => {} } });
  answer.mockResolvedValue(reply);
  expect(await buyProduct('gems100')).toBe(isBought);
  expect(consume).toHaveBeenCalledTimes(Number(isBought));
});

test('a browser says that it has no store', async () => {
  vi.stubGlobal('nativeShell', undefined);
  expect(await buyProduct('gems100')).toBe(false);
  expect(told).toHaveBeenLastCalledWith(NOT_AVAILABLE);
});
