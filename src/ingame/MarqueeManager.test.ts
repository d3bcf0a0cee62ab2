import { beforeEach, expect, it, vi } from 'vitest';
import { $app } from '../app/app';
import { MarqueeManager } from './MarqueeManager';

/** How far the device's clock is ahead: ten minutes. */
const FAST_MS = 600_000;

/** The notices that were shown so far; those above the tables with their style. */
let shown: string[];
let notices: MarqueeManager;

beforeEach(() => {
  // By the server's clock, which counts for notices, each test begins at 1000 ms.
  vi.useFakeTimers({ now: FAST_MS + 1000 });
  shown = [];
  Object.assign($app, {
    getCurrentTime: () => Date.now() - FAST_MS,
    showMarquee: (text: string) => shown.push(text),
    hideMarquee: () => {},
  });
  notices = new MarqueeManager();
  notices.gameStrip = {
    showMarquee: (text, style) => shown.push(`${text} (${style})`),
    enterGame: () => {},
    close: () => {},
  };
  notices.setLoopMarquee(['A', 'B', 'C']);
  notices.switchLobby();
});

const finish = (times: number) => {
  for (let i = 0; i < times; i++) notices.onMarqueeComplete();
};

// `addMiddleMarquee` gets true for a big jackpot, `addTopMarquee` the time at which an announcement is over.

it('shows the standing notices in turn and goes on where it was interrupted', () => {
  finish(1);
  notices.addMiddleMarquee('jackpot', true);
  finish(3);
  expect(shown).toEqual(['A', 'B', 'jackpot', 'C', 'A', 'B']);
});

it('lets announcements cut in on jackpots, and both wait for their own kind', () => {
  notices.addMiddleMarquee('jackpot 1', true);
  notices.addMiddleMarquee('jackpot 2', true);
  notices.addTopMarquee('now', 5000);
  notices.addTopMarquee('next', 5000);
  notices.addMiddleMarquee('jackpot 3', true);
  finish(4);
  expect(shown).toEqual(['A', 'jackpot 1', 'now', 'next', 'jackpot 2', 'jackpot 3', 'B']);
});

it('drops announcements that are over, also while they wait, and never stops', () => {
  notices.addTopMarquee('late', 999);
  notices.addTopMarquee('first', 5000);
  notices.addTopMarquee('short', 2000);
  notices.addTopMarquee('shorter', 1500);
  vi.setSystemTime(FAST_MS + 3000);
  finish(1);
  expect(shown).toEqual(['A', 'first', 'B']);
});

it('goes on above the tables and back in the lobby, but drops small wins at tables that were left', () => {
  notices.switchInGame();
  notices.addMiddleMarquee('small 1', false);
  notices.addMiddleMarquee('small 2', false);
  notices.addMiddleMarquee('big', true);
  notices.addMiddleMarquee('small 3', false);
  notices.switchLobby();
  finish(2);
  // The turn of "small 2" came at the moment when the player left, so it still runs in the lobby.
  expect(shown).toEqual(['A', 'B (loop)', 'small 1 (small)', 'small 2', 'big', 'C']);
});
