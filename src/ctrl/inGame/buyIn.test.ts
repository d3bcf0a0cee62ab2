/*
 * Tests how a player buys chips, from the call on `$app.gameTableFunc` to the order that comes
 * back, with the real dialog code and markup but a stubbed `fetch`. Importing `./buyIn` is what
 * puts those functions on `$app`. `limits` holds the server's next reply, so a test changes it
 * before it opens the dialog. The dialog appears only after asynchronous steps, so tests wait for
 * one of its elements, then click or move something, and await the order last.
 */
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
import './buyIn';

/** The limits that the server tells in most tests. Numbers may come as texts. */
const usualLimits = { token: 'pass', minChips: 40, maxChips: '400', units: '4', balance: 5000 };
/**
 * The values are of unknown type so that a test can send numbers as texts, as the server may.
 */
let limits: { [Field in keyof BuyInLimits]?: unknown };
/** The fields of the last request. */
let asked: URLSearchParams;
/**
 * One mock serves all the tests, so its calls must be cleared before each of them.
 */
const playerAction = vi.fn();
let dialog: HTMLElement;
let table: TableWithSeats;

/**
 * Looks the element up anew at each call, because `chooseAmount` puts a fresh copy of the form
 * into the dialog each time. The cast hides that the result is null until the form is there, hence
 * the `?.` in some of the waits.
 */
const part = (selector: string) => dialog.querySelector(selector) as HTMLInputElement;
const tapOutside = () => part('.modal-container').dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
/** Asks a player without chips to buy some, for as long as the server waits for them: until `demand` closes. */
const askForChips = (demand = createScope()) => $app.gameTableFunc.reBuyin(table, 2, demand);
/**
 * Setting `value` from a script fires no event, so the slider's `oninput` would not run without
 * the second line.
 */
function moveTo(position: number): void {
  part('input').value = String(position);
  part('input').dispatchEvent(new Event('input'));
}

beforeEach(async () => {
  vi.clearAllMocks();
  vi.stubGlobal('BUILD_SETTINGS', {});
  limits = usualLimits;
  // Requests for markup get the real file below `public`, and all others get `limits` as JSON. The
  // variable is read when the request comes, not when the stub is made.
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
    // Passes the texts and callbacks of `chooseAmount` on to the real dialog, so that clicks in it
    // reach them.
    showDlgBuyin: (...args: [object]) => showDlgModal(dialog, ...args),
    hideDlgBuyin: () => void hideDlgModal(dialog),
  } as unknown as TableWithSeats;
  // `buyChips` gives up unless `gameTable` contains the table, and without `showTableTopup` a
  // top-up would make the player stand up at once.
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

it('a buy-in orders the amount that the player sees', async () => {
  const answer = $app.gameTableFunc.buyIn(table, 2);
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  // From the minimum of 40 on, the slider has twenty steps of one unit, which is 4, and then steps of five units.
  moveTo(21);
  // 40 + 20 × 4 + 1 × 20 = 140.
  expect(part('[data-field="amount"]').textContent).toBe('140');
  part('.btn-one').click();
  expect(await answer).toEqual({ command: 'takeSeat', tableId: 9, seatId: 2, buyAmount: 140, uid: 7, token: 'pass' });
});

it('limits that name no currencies take those of the table: a balance of 5000 dollars shows as 80 million rupiah', async () => {
  // The reply has no rates, so these remain when `buyChips` merges it over the table's token: 5000
  // × 1 / (1 / 16,000) = 80,000,000.
  table.token = { ucid: 1, tbExCode: 'IDR', tbExRate: 1 / 16_000, userExCode: 'USD', userExRate: 1 };
  void $app.gameTableFunc.buyIn(table, 2);
  await vi.waitFor(() => expect(part('[data-field="balance"]')?.textContent).toBe('80,000,000'));
  expect(part('[data-field="localBalance"]').textContent).toBe('USD ≈ 5,000');
  expect(store.get('userExCode')).toBe('USD');
});

it('with a maximum of 0 nobody can buy in, while a top-up is sent all the same: the server refuses it', async () => {
  limits = { ...usualLimits, minChips: 0, maxChips: 0 };
  void $app.gameTableFunc.buyIn(table, 2);
  await vi.waitFor(() => expect(part('.btn-one').disabled).toBe(true));
  await hideDlgModal(dialog);
  // The slider of the first dialog would otherwise still be found, and the wait below would end
  // before the top-up has filled the dialog.
  part('input').remove();
  const answer = $app.gameTableFunc.reBuyin(table, 2);
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  part('.btn-right').click();
  expect(await answer).toMatchObject({ command: 'reBuyIn', buyAmount: 0 });
});

// Each row is a list of arguments, so the first one passes an empty array.
it.each([[[]], [{}], [null]])(
  'a table without poker stakes, whose `modeInfo` is %j, shows its `forcedBet` in the dialog',
  async (modeInfo) => {
    Object.assign(table, { gameId: GameType.Masuk2, tableInfo: { forcedBet: '500', modeInfo } });
    $app.tableGameIds = gamesOf('Masuk2');
    void $app.gameTableFunc.buyIn(table, 2);
    await vi.waitFor(() => expect(part('[data-field="stakes"]')?.textContent).toBe('500/Point'));
  },
);

it('a top-up whose maximum is below its minimum does not blame the balance', async () => {
  limits = { ...usualLimits, maxChips: 30 };
  void $app.gameTableFunc.reBuyin(table, 2);
  // The text is undefined as long as the form is missing, so the wait can't end too early on an
  // empty text.
  await vi.waitFor(() => expect(part('[data-field="notEnough"]')?.textContent).toBe(''));
});

it('the focus is in the dialog even when its slider has only one amount', async () => {
  limits = { ...usualLimits, maxChips: 40 };
  void $app.gameTableFunc.buyIn(table, 2);
  // Minimum and maximum are both 40, which leaves no steps. A disabled slider can't hold the
  // focus, so something else in the dialog must.
  await vi.waitFor(() => expect(part('input')?.disabled).toBe(true));
  expect(dialog.contains(document.activeElement)).toBe(true);
});

it('Enter on the slider buys nothing, since the player may have been typing when the dialog came', async () => {
  void askForChips();
  await vi.waitFor(() => expect(document.activeElement).toBe(part('input')));
  const confirm = vi.spyOn(part('.btn-right'), 'click');
  // Without a layout every button counts as hidden.
  for (const button of dialog.querySelectorAll('button'))
    Object.defineProperty(button, 'offsetParent', { value: dialog });
  part('input').dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  expect(confirm).not.toHaveBeenCalled();
});

// Seat 0 is the banker's at sakong. Poker pot has no banker.
it.each([
  [GameType.Sakong, 0, '1'],
  [GameType.Sakong, 1, '0'],
  [GameType.PokerCeme, 0, '0'],
])('at game %i, seat %i buys in with "isBanker" %s', async (gameId, seatId, isBanker) => {
  void $app.gameTableFunc.buyIn(Object.assign(table, { gameId }), seatId);
  // Once the slider is there, the limits have been requested, so `asked` belongs to this run and
  // not to the one before.
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  expect(asked.get('isBanker')).toBe(isBanker);
});

// `chooseAmount` tells a refusal (false) from a closing by the program (undefined), but for a new
// seat `buyChips` turns both into undefined.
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

// Here the difference counts: only false makes the player stand up, while a dialog that the table
// hides resolves with undefined.
it.each([
  ['cancels', true, () => part('.btn-left').click()],
  ['closes the question', true, () => part('.icon-cross').click()],
  ['takes too long', false, () => void hideDlgModal(dialog)],
  ['buys chips', false, () => part('.btn-right').click()],
])('a player without chips who %s stands up: %s', async (_, standsUp, end) => {
  const answer = askForChips();
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  end();
  await answer;
  expect(playerAction.mock.calls).toEqual(standsUp ? [['standUp']] : []);
});

it('the dialog closes when the server no longer waits for chips, and does not open when that is so already', async () => {
  const demand = createScope();
  const answer = askForChips(demand);
  await vi.waitFor(() => expect(part('input')).toBeTruthy());
  demand.close();
  expect(await answer).toBeUndefined();
  await vi.waitFor(() => expect(dialog.hidden).toBe(true));
  // The scope is closed already, so `buyChips` still asks for the limits but returns before it
  // shows anything.
  expect(await askForChips(demand)).toBeUndefined();
  expect(dialog.hidden).toBe(true);
  expect(playerAction).not.toHaveBeenCalled();
});

it('a player who has lost his seat is offered no top-up', async () => {
  // `buyChips` looks at this only after the limits have come, and only for a top-up, since a
  // player who takes a new seat has none yet.
  table.seated = false;
  expect(await $app.gameTableFunc.reBuyin(table, 2)).toBeUndefined();
  expect(dialog.hidden).toBe(true);
});
