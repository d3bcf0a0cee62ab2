import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { $app } from '../../app/app';
import { find } from '../../app/pages/elements';
import { createScope } from '../../app/scope';
import { notices } from '../../testing/harness';
import { setPage } from '../../testing/page';
import type { TambolaEvent } from '../../wire/http/tambola';
import { fragment } from '../parts/page';
import { tambolaService } from '../parts/tambolaService';
import { buyingPage } from './buyingPage';
import { readMoment } from './stage';

const buyTickets = vi.fn();
let root: HTMLElement;
/** Shows that tickets are on sale. */
let showSale: () => void;

beforeAll(() => setPage({ 'buyTickets.php': buyTickets, 'randomTickets.php': () => ({ tickets: [] }) }));
beforeEach(async () => {
  Object.assign($app, { playSound() {} });
  root = (await fragment('game_tbl-pregame'))!;
  document.body.innerHTML = '<div class="notice-container"></div>';
  document.body.append(root);
  const page = buyingPage(root, { tid: 7, ucid: 1, scope: createScope(), refresh: async () => {} });
  const info = { tid: 7, name: '', price: 5, oneBallTime: 3, nowRound: { rid: 1 }, lastBalls: { balls: [] } };
  const sale = { command: 'stake', data: { rid: 1, leftTime: 30, prizeAmount: {} } } satisfies TambolaEvent;
  showSale = () => page.show(readMoment(info, [sale]), 'STAKE');
  showSale();
});
afterEach(() => void vi.restoreAllMocks());

it.each([
  ['of a purchase', {}, []],
  ['of a purchase that failed', { errCode: 5, errMsg: 'Not all.' }, ['Not all.']],
])('the player reads what is wrong with each ticket %s', async (_, failure, firstNotices) => {
  // One ticket was bought (code 0), the other one was not.
  buyTickets.mockReturnValue({ ...failure, items: [{ errCode: 0 }, { errCode: '6', errMsg: 'Sold.' }] });
  // The second button chooses two tickets.
  find(root, '.tbl-quick + .tbl-quick').click();
  find(root, '#purchaseBtn').click();
  const told: string[] = [];
  await vi.waitFor(() => {
    told.push(...notices());
    expect(told.length).toBeGreaterThan(firstNotices.length);
  });
  expect(told).toEqual([...firstNotices, 'Sold.']);
});

/** An order that buys a ticket for each of nine more rounds. */
const order = { tid: 7, tickets: 1, leftRounds: 9 };

it.each([
  ['has taken the first order', 'isAccepted', true, '0'],
  ['has still to buy for this round', 'runningIn', order, '9'],
] as const)('a second tap does not order automatic purchase again while the server %s', async (_, name, is, rounds) => {
  const sendOrder = vi.spyOn(tambolaService, 'subHousieAuto').mockResolvedValue(true);
  // Five orders are the most that may run, but these are finished.
  vi.spyOn(tambolaService, 'autoTableList').mockReturnValue(Array(5).fill({ ...order, leftRounds: 0 }));
  const press = async () => {
    find(root, '#startAutoBtn').click();
    await new Promise((done) => setTimeout(done));
  };
  await press();
  vi.spyOn(tambolaService, name).mockReturnValue(is as never);
  showSale();
  await press();
  expect(find(root, '.autoRounds').textContent).toBe(rounds);
  // The sliders stand at their least.
  expect(sendOrder).toHaveBeenCalledExactlyOnceWith({ tid: 7, tickets: 1, rounds: 2 });
});
