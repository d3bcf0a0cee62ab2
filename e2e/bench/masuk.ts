import type { Page } from 'playwright-core';
import { deck } from '../../service/tables/room/cards';
import { GameType } from '../../src/app/GameType';
import { masukGame } from '../../src/ingame/masuk/games';
import { panelLayout } from '../../src/ingame/masuk/layout';
import { enter, LOBBY_NOTICES } from '../browser';
import { type Bench, quantile, scriptTimes } from '../measures';
import { at as onScreen, phone } from '../phone';
import { type ChosenTable, chooseStake, openTables } from '../tables';

const ACCOUNT = 'mika';
const THIRTEEN_CARDS = GameType.Masuk11;

/** Measures how quickly a card answers the finger, and what four show-downs of four hands of thirteen cards cost. */
export const measure: Bench = async (browser, address) => {
  const page = await enter(browser, address, ACCOUNT, LOBBY_NOTICES, phone);
  /** Orders what happens to the player's sockets at these tables. */
  const order = (what: object) =>
    fetch(`${address}faults/sockets`, {
      method: 'POST',
      body: JSON.stringify({ acc: ACCOUNT, path: `/g${THIRTEEN_CARDS}`, ...what }),
    });
  /** Sends these events to the tables, and then freezes their sockets, so that nothing else happens there. */
  async function tell(...events: [event: string, ...args: unknown[]][]): Promise<void> {
    // The felt is seen before its table has joined.
    await page.waitForTimeout(2000);
    for (const [event, ...args] of events) await order({ do: 'send', event, args });
    await order({ do: 'freeze' });
    await page.waitForTimeout(1500);
  }

  const self = await page.evaluate(() => JSON.parse(localStorage.gameUser).userID);
  const seatInfo = [self, 901, 902, 903].map((uid, seatId) => ({
    seatId,
    uid,
    status: 'playing',
    currentWallet: 500,
    name: `Player ${seatId}`,
  }));
  // The thirteen cards of a seat: every fourth one of the pack.
  const hand = (seatId: number) => deck().filter((_, index) => index % 4 === seatId);
  // Here "level" means a tier. The points only have to be drawn, and need not add up.
  const players = seatInfo.map(({ uid, seatId }) => {
    const cardLevels = [hand(seatId).slice(0, 5), hand(seatId).slice(5, 10), hand(seatId).slice(10)];
    const detail = [1, 2, 3].map((other) => ({ seatId: other, cardLevels, levelWin: [1, -1, 1] }));
    return { uid, seatId, cardLevels, levelSum: [3, -3, 3], detail };
  });

  // Each choice closes the table before it: the card is tapped at the last one, and all four are opened after that.
  const tables: ChosenTable[] = [];
  for (let stake = 0; stake < 4; stake++) tables.push(await chooseStake(page, stake, THIRTEEN_CARDS));
  await tell(
    ['gameInfo', { roundId: 1 }],
    ['newPlayer', { seatInfo }],
    ['stateChange', { newState: 'MAIN' }],
    ['deal', { cards: hand(0) }],
  );
  const tapFrames = await framesUntilLifted(page);
  await order({ do: 'thaw' });

  await openTables(page, tables);
  await tell(
    ['gameInfo', { roundId: 2 }],
    ['newPlayer', { seatInfo }],
    ['stateChange', { newState: 'SHOWDOWN' }],
    // The empty list is that of the wallets after the round.
    ['result', players, []],
  );
  const frames = await scriptTimes(browser, page, 6);
  await order({ do: 'thaw' });
  return [
    { what: 'frames from a tap on a card until it shows', value: tapFrames, target: 1 },
    { what: 'ms of script for a frame of four show-downs of 13 cards', value: quantile(frames, 0.5), target: 2 },
  ];
};

/**
 * Taps the first card of the row, and returns after how many frames there is white where it rises to; 30 when there is
 * none by then.
 */
function framesUntilLifted(page: Page): Promise<number> {
  // Places 0 to 12 are the slots of the tiers, and the row begins after them.
  const { x, y } = panelLayout(masukGame(THIRTEEN_CARDS)).board.places[13]!;
  const [clientX, clientY] = onScreen(x, y);
  const above = onScreen(x + 30, y - 92);
  return page.evaluate(
    async ({ finger, spot: [left, top] }) => {
      const canvas = document.querySelector<HTMLCanvasElement>('#gameStageCanvas')!;
      const pen = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true })!;
      const box = canvas.getBoundingClientRect();
      const gl = WebGL2RenderingContext.prototype;
      const { clear } = gl;
      // Each frame that is drawn begins with a call of `clear`.
      let [isDrawn, frames] = [false, 0];
      gl.clear = function (mask) {
        isDrawn = true;
        clear.call(this, mask);
      };
      for (const type of ['pointerdown', 'pointerup']) {
        canvas.dispatchEvent(new PointerEvent(type, { ...finger, pointerType: 'mouse', bubbles: true }));
      }
      while (frames < 30) {
        // Only right after a frame is drawn can its picture be read.
        await new Promise((resolve) => requestAnimationFrame(resolve));
        if (!isDrawn) continue;
        isDrawn = false;
        frames++;
        pen.drawImage(
          canvas,
          ((box.left - left) * canvas.width) / box.width,
          ((box.top - top) * canvas.height) / box.height,
        );
        if (pen.getImageData(0, 0, 1, 1).data.every((channel) => channel > 200)) break;
      }
      gl.clear = clear;
      return frames;
    },
    { finger: { clientX, clientY }, spot: above },
  );
}
