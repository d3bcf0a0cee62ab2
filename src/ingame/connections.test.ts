import { beforeEach, describe, expect, it, vi } from 'vitest';
import { $app, type ServerLine } from '../app/app';
import type { OpenTable } from '../app/contracts/table';
import { GameType } from '../app/GameType';
import { store } from '../app/store';
import { nextLine, watchdog } from './connections';

/** A line that answers after so many ms; null when it doesn't answer. */
const line = (idx: number, ms: number | null): ServerLine => ({ idx, ms, url: { api: `a${idx}`, game: `g${idx}` } });
const seconds = (count: number) => vi.advanceTimersByTime(count * 1000);

/**
 * `hasHeartbeat` has to be true, or the watchdog stops itself at its first second. `setTablePause`
 * does nothing but must exist, since `disconnectTables` calls it unconditionally.
 */
const table = {
  hasHeartbeat: true,
  destroy: vi.fn(),
  disconnect: vi.fn(),
  reconnect: vi.fn(),
  setTablePause() {},
  setNetworkSelected() {},
  setNetworkLight: vi.fn(),
};

/** Lets the player look at something else, or come back to the page. */
function look(away: boolean): void {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(away);
  document.dispatchEvent(new Event('visibilitychange'));
}

beforeEach(() => {
  // The old interval goes before the clock is replaced: `heard` starts a new one only when none is
  // kept.
  watchdog.stop();
  vi.useFakeTimers();
  vi.clearAllMocks();
  // In every environment but "loc", the servers have https addresses.
  vi.stubGlobal('BUILD_SETTINGS', { env: 'prod' });
  location.hash = '#/gametable';
  const lines = [line(0, 20), line(1, null), line(2, 30)];
  Object.assign($app, { gameTable: [table as unknown as OpenTable], lines, currentNetwork: lines[0] });
  $app.stopAllSound = () => {};
  $app.stopAllPlayMedia = () => {};
  store.set('gameTable', [{ tableId: 1, clubId: 1, gid: GameType.Holdem1 }]);
  // The last test's change of line is long ago.
  seconds(10);
});

describe('when the servers fall silent', () => {
  it('tries the next line after 13 seconds, and again after 13 more', () => {
    watchdog.heard();
    seconds(12);
    // Twelve seconds were counted, and this sets them to 0. So the 13th silent second comes 12 and
    // 1 seconds later.
    watchdog.heard();
    seconds(12);
    expect(table.reconnect).not.toHaveBeenCalled();
    seconds(1);
    expect(table.reconnect).toHaveBeenCalledTimes(1);
    expect($app.gameServerUrl).toBe('https://g2');
    expect(table.setNetworkLight).toHaveBeenCalledWith('red');
    seconds(13);
    expect($app.currentNetwork.idx).toBe(0);
  });

  it('changes lines once, though all tables complain', () => {
    // `true` changes the line at once, without the 13 seconds of silence.
    for (let complaint = 0; complaint < 4; complaint++) $app.reconnectWSNetwork(true);
    expect($app.currentNetwork.idx).toBe(2);
    expect(table.reconnect).toHaveBeenCalledTimes(1);
    // A table that has failed twice on the new line complains again: 1.5 seconds after the change at the earliest.
    seconds(1.5);
    $app.reconnectWSNetwork(true);
    expect(table.reconnect).toHaveBeenCalledTimes(2);
  });

  it('the player may choose a line himself', () => {
    $app.switchNetwork(2);
    expect($app.gameServerUrl).toBe('https://g2');
    expect(table.reconnect).toHaveBeenCalledTimes(1);
  });

  it.each<[answersMs: (number | null)[], from: number, to: number]>([
    [[20, null, 30], 0, 2],
    [[20, null, null], 1, 0],
    [[null, 10, null], 1, 1],
    [[20, 30, 40], 2, 0],
  ])('among lines that answer after %j ms, changes from line %i to line %i', (answersMs, from, to) => {
    const lines = answersMs.map((value, idx) => line(idx, value));
    expect(nextLine(lines, lines[from] as ServerLine).idx).toBe(to);
  });
});

describe('when the player looks elsewhere', () => {
  const reload = vi.fn();
  beforeEach(() => {
    vi.spyOn(location, 'reload').mockImplementation(reload);
  });

  it('the tables wait for less than seven minutes', () => {
    watchdog.heard();
    look(true);
    expect(table.disconnect).toHaveBeenCalled();
    seconds(419);
    look(false);
    // The single call also shows that `pause` stopped the watchdog, which would otherwise have
    // reconnected the table after 13 of the 419 seconds.
    expect(table.reconnect).toHaveBeenCalledTimes(1);
    expect(reload).not.toHaveBeenCalled();
    expect($app.pauseAppTimer).toBe(0);
  });

  it('the client begins anew after seven minutes', () => {
    look(true);
    seconds(420);
    look(false);
    expect(table.destroy).toHaveBeenCalled();
    expect(store.get('gameTable')).toEqual([]);
    expect(location.hash).toBe('#/');
    expect(reload).toHaveBeenCalled();
  });

  it('a table to which a tournament has brought him meanwhile is there, however long he was away', () => {
    // Away from the table page, `pause` leaves `pauseAppTimer` at 0, so the eight minutes don't
    // count.
    location.hash = '#/gamelist/1';
    look(true);
    seconds(480);
    location.hash = '#/gametable';
    look(false);
    expect(table.destroy).not.toHaveBeenCalled();
    expect(table.reconnect).toHaveBeenCalledOnce();
    expect(reload).not.toHaveBeenCalled();
  });
});
