/*
 * Exercises the buying page against a stubbed server: what the player is told after a purchase,
 * and when an order for automatic purchase is sent. Before each test a fresh page is put into the
 * document and shown round 1 on sale with nothing bought yet, so neither buying nor ordering is
 * held up by earlier tickets. The tests then click the real buttons and look at the notices or at
 * the spied service.
 */
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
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

beforeAll(() => setPage({ 'buyTickets.php': buyTickets, 'randomTickets.php': () => ({ tickets: [] }) }));
beforeEach(async () => {
  Object.assign($app, { playSound() {} });
  root = (await fragment('game_tbl-pregame'))!;
  document.body.innerHTML = '<div class="notice-container"></div>';
  document.body.append(root);
  const page = buyingPage(root, { tid: 7, ucid: 1, scope: createScope(), refresh: async () => {} });
  const info = { tid: 7, name: '', price: 5, oneBallTime: 3, nowRound: { rid: 1 }, lastBalls: { balls: [] } };
  const sale = { command: 'stake', data: { rid: 1, leftTime: 30, prizeAmount: {} } } satisfies TambolaEvent;
  page.show(readMoment(info, [sale]), 'STAKE');
});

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
    // Waits for one notice more than the refusal of the whole purchase gives: one in the first
    // case, two in the second, where "Not all." comes before "Sold.".
    expect(told.length).toBeGreaterThan(firstNotices.length);
  });
  expect(told).toEqual([...firstNotices, 'Sold.']);
});

it('a second tap does not order automatic purchase again before the first order has bought', async () => {
  const sendOrder = vi.spyOn(tambolaService, 'subHousieAuto').mockResolvedValue(true);
  const isAccepted = vi.spyOn(tambolaService, 'isAccepted').mockReturnValue(false);
  const press = async () => {
    find(root, '#startAutoBtn').click();
    // The tap's handler awaits `mayStart` and the sending, so the next press has to wait a turn of
    // the event loop.
    await new Promise((done) => setTimeout(done));
  };
  await press();
  // `ariaDisabled` doesn't stop a click, so the second press still reaches the handler, which must
  // itself return on `isAccepted`.
  isAccepted.mockReturnValue(true);
  await press();
  // The sliders stand at their least.
  expect(sendOrder).toHaveBeenCalledExactlyOnceWith({ tid: 7, tickets: 1, rounds: 2 });
});
