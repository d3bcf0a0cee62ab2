import { readFileSync } from 'node:fs';
import { beforeEach, expect, it, vi } from 'vitest';
import { $app } from '../../app/app';
import type { TableWithSeats } from '../../app/contracts/table';
import { hideDlgModal, newDialog, showDlgModal } from '../../app/dialogs/dialogs';
import { GameType, gamesOf } from '../../app/GameType';
import { createScope } from '../../app/scope';
import { store } from '../../app/store';
import type { BuyInLimits } from '../../wire/http/inGame';
import type { LgParamSetting } from '../../wire/settings';

// Its clock would go on after the last test, when there is no page any more.
vi.mock('../../app/dialogs/progress', () => ({ showProgress() {}, withProgress: (work: Promise<unknown>) => work }));
await import('./buyIn');

const usual = { token: 'pass', minChips: 40, maxChips: '400', units: '4', balance: 5000 };
let limits: { [Field in keyof BuyInLimits]?: unknown };
let asked: URLSearchParams;
const playerAction = vi.fn();
let dialog: HTMLElement;
let table: TableWithSeats;

const part = (selector: string) => dialog.querySelector(selector) as HTMLInputElement;
const tapOutside = () => part('.modal-container').dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
function moveTo(position: number): void {
  part('input').value = String(position);
  part('input').dispatchEvent(new Event('input'));
}

beforeEach(async () => {
  vi.clearAllMocks();
  vi.stubGlobal('BUILD_SETTINGS', {});
  limits = usual;
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit = {}) => {
    if (body) asked = new URLSearchParams(String(body));
    const file = /dist\/html\/\w+\.html/.exec(url)?.[0];
    return new Response(file ? readFileSync(`public/${file}`, 'utf8') : JSON.stringify(limits));
  });
  dialog = await newDialog('dlg-buyin');
  table = {
    tableId: 9,
    gameId: GameType.Holdem1,
    isAOF: 0,
    selfUid: 7,
    seated: true,
    decimal: 0,
    token: { ucid: 1 },
    tableInfo: {},
    playerAction,
    showDlgBuyin: (...of: [object]) => showDlgModal(dialog, ...of),
    hideDlgBuyin: () => void hideDlgModal(dialog),
  } as unknown as TableWithSeats;
  Object.assign($app, {
    gameHtmlPath: '',
    gameTable: [table],
    pokerGameIds: gamesOf('Holdem1'),
    tableGameIds: [],
    GamesEnum: {},
    velkarmode: true,
    lgParamSetting: { showTableTopup: 1 } as LgParamSetting,
    playSound() {},
  });
});

it('sends the amount that the player sees', async () => {
  const answer = $app.gameTableFunc.buyIn(table, 2);
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  moveTo(21);
  expect(part('[data-field="amount"]').textContent).toBe('140');
  part('.btn-one').click();
  expect(await answer).toEqual({ command: 'takeSeat', tableId: 9, seatId: 2, buyAmount: 140, uid: 7, token: 'pass' });
});

it('limits that name no currency are in that of the table', async () => {
  table.token = { ucid: 1, tbExCode: 'IDR', tbExRate: 1 / 16_000, userExCode: 'USD', userExRate: 1 };
  void $app.gameTableFunc.buyIn(table, 2);
  await vi.waitFor(() => expect(part('[data-field="balance"]')?.textContent).toBe('80,000,000'));
  expect(part('[data-field="localBalance"]').textContent).toBe('USD ≈ 5,000');
  expect(store.get('userExCode')).toBe('USD');
});

it('where there is nothing to buy nobody can join, and a top-up is the server’s to refuse', async () => {
  limits = { ...usual, minChips: 0, maxChips: 0 };
  void $app.gameTableFunc.buyIn(table, 2);
  await vi.waitFor(() => expect(part('.btn-one').disabled).toBe(true));
  await hideDlgModal(dialog);
  part('input').remove();
  const answer = $app.gameTableFunc.reBuyin(table, 2);
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  part('.btn-right').click();
  expect(await answer).toMatchObject({ command: 'reBuyIn', buyAmount: 0 });
});

it.each([[[]], [{}], [null]])('a table whose stakes are told as %j takes players too', async (modeInfo) => {
  Object.assign(table, { gameId: GameType.Masuk2, tableInfo: { forcedBet: '500', modeInfo } });
  $app.tableGameIds = gamesOf('Masuk2');
  void $app.gameTableFunc.buyIn(table, 2);
  await vi.waitFor(() => expect(part('[data-field="stakes"]')?.textContent).toBe('500/Point'));
});

it('a top-up below the least amount is no matter of the balance', async () => {
  limits = { ...usual, maxChips: 30 };
  void $app.gameTableFunc.reBuyin(table, 2);
  await vi.waitFor(() => expect(part('[data-field="notEnough"]')?.textContent).toBe(''));
});

it('the keyboard is in the dialog also where there is nothing to choose', async () => {
  limits = { ...usual, maxChips: 40 };
  void $app.gameTableFunc.buyIn(table, 2);
  await vi.waitFor(() => expect(part('input')?.disabled).toBe(true));
  expect(dialog.contains(document.activeElement)).toBe(true);
});

it('Enter on the slider buys nothing: the player was typing when the dialog came', async () => {
  void $app.gameTableFunc.reBuyin(table, 2, createScope());
  await vi.waitFor(() => expect(document.activeElement).toBe(part('input')));
  const confirm = vi.spyOn(part('.btn-right'), 'click');
  // Without a layout every button counts as hidden.
  for (const button of dialog.querySelectorAll('button'))
    Object.defineProperty(button, 'offsetParent', { value: dialog });
  part('input').dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  expect(confirm).not.toHaveBeenCalled();
});

it.each([
  [GameType.Sakong, 0, '1'],
  [GameType.Sakong, 1, '0'],
  [GameType.PokerCeme, 0, '0'],
])('at game %i, seat %i buys in with "isBanker" %s', async (gameId, seatId, isBanker) => {
  void $app.gameTableFunc.buyIn(Object.assign(table, { gameId }), seatId);
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  expect(asked.get('isBanker')).toBe(isBanker);
});

it.each([
  ['by the cross', () => part('.icon-cross').click()],
  ['by a tap beside it', tapOutside],
  ['by the table', () => void hideDlgModal(dialog)],
])('a buy-in closed %s buys nothing', async (_, close) => {
  const answer = $app.gameTableFunc.buyIn(table, 2);
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  close();
  expect(await answer).toBeUndefined();
});

it.each([
  ['cancels', () => part('.btn-left').click(), true],
  ['closes the question', () => part('.icon-cross').click(), true],
  ['takes too long', () => void hideDlgModal(dialog), false],
  ['buys chips', () => part('.btn-right').click(), false],
])('without chips: who %s', async (_, end, standsUp) => {
  const answer = $app.gameTableFunc.reBuyin(table, 2, createScope());
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  end();
  await answer;
  expect(playerAction.mock.calls).toEqual(standsUp ? [['standUp']] : []);
});

it('a demand for chips takes its question along, and asks nothing when it is over before', async () => {
  const demand = createScope();
  const answer = $app.gameTableFunc.reBuyin(table, 2, demand);
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  demand.close();
  expect(await answer).toBeUndefined();
  await vi.waitFor(() => expect(dialog.hidden).toBe(true));
  expect(await $app.gameTableFunc.reBuyin(table, 2, demand)).toBeUndefined();
  expect(dialog.hidden).toBe(true);
  expect(playerAction).not.toHaveBeenCalled();
});

it('who has lost his seat is offered no top-up', async () => {
  table.seated = false;
  expect(await $app.gameTableFunc.reBuyin(table, 2)).toBeUndefined();
  expect(dialog.hidden).toBe(true);
});
