import { $app } from '../../app/app';
import type { TableWithSeats } from '../../app/contracts/table';
import { yesnoBox } from '../../app/dialogs/dialogs';
import { withProgress } from '../../app/dialogs/progress';
import { isSet } from '../../app/flags';
import { getDeviceType, getLocation, getOS } from '../../app/helpers';
import { plainly } from '../../app/plainly';
import { ajaxJsonp } from '../../app/requests';
import type { Scope } from '../../app/scope';
import { storeCurrencies } from '../../app/texts/currencies';
import { isBankSeat } from '../../ingame/Config/bankSeat';
import type { SeatId } from '../../wire/basics';
import type { BankerTopUp } from '../../wire/ggniu';
import type { BuyInLimits } from '../../wire/http/inGame';
import type { BuyInRequest } from '../../wire/tableSocket';
import { buyInPage, chooseAmount, type Occasion } from './buyInDialog';

/**
 * The ways in which a player buys chips. He chooses how many, and the table sends the order that these functions
 * return.
 */
Object.assign($app.gameTableFunc, {
  buyIn: (table: TableWithSeats, seatId: SeatId) => buyChips(table, seatId, 'takeSeat'),
  reBuyin,
  bankerBuyIn,
});

/**
 * Lets the player buy more chips. Where the launch has switched that off, he stands up instead. `buyChips` explains
 * `demand`.
 */
async function reBuyin(table: TableWithSeats, seatId: SeatId, demand?: Scope): Promise<BuyInRequest | undefined> {
  if (!$app.lgParamSetting.showTableTopup) {
    table.playerAction('standUp');
    return undefined;
  }
  return buyChips(table, seatId, demand ? 'insufficient' : 'reBuyIn', demand);
}

/**
 * Lets the player buy chips. `demand` is there when he has too few to play on: it is open for as long as the server
 * waits for them, and the questions to the player end with it. If he wants none then, he stands up.
 */
async function buyChips(
  table: TableWithSeats,
  seatId: SeatId,
  occasion: Occasion,
  demand?: Scope,
): Promise<BuyInRequest | undefined> {
  const [answer] = await Promise.all([askLimits(table, seatId, occasion !== 'takeSeat', demand), buyInPage()]);
  // The table may have been closed meanwhile, or the seat lost.
  const hasLostSeat = occasion !== 'takeSeat' && !table.seated;
  if (!answer || !$app.gameTable.includes(table) || hasLostSeat || demand?.isClosed) return undefined;
  // Limits that name no currencies and exchange rates take those of the table.
  const limits = { ...table.token, ...answer };
  storeCurrencies(limits);

  let isAsked = true;
  demand?.add(() => isAsked && table.hideDlgBuyin());
  const buyAmount = await chooseAmount(table, seatId, limits, occasion);
  isAsked = false;
  if (buyAmount === false && occasion === 'insufficient') table.playerAction('standUp');
  if (buyAmount === false || buyAmount === undefined) return undefined;
  return {
    command: occasion === 'takeSeat' ? 'takeSeat' : 'reBuyIn',
    tableId: table.tableId,
    seatId,
    buyAmount,
    uid: table.selfUid,
    token: limits.token,
  };
}

/**
 * Asks the player, who is the banker, to buy more chips for the bank. The server waits for so many `seconds`. Resolves
 * with undefined when he gave no answer.
 */
async function bankerBuyIn(
  table: TableWithSeats,
  limits: BuyInLimits,
  seconds: number,
): Promise<BankerTopUp | undefined> {
  // Only ggniu asks this of its banker. Its players have no places around a table: all buy their chips for seat 0.
  const amount = await chooseAmount(table, 0, limits, 'banker', seconds);
  if (amount === undefined) return undefined;
  return amount === false ? { command: 'topUpBanker', decline: true } : { command: 'topUpBanker', amount };
}

/* ---------- What the server allows ---------- */

async function askLimits(
  table: TableWithSeats,
  seat: SeatId,
  isTopUp: boolean,
  demand?: Scope,
): Promise<BuyInLimits | undefined> {
  const position = isSet(table.tableInfo.checkGPS) ? await locate(table, demand) : { lat: null, lng: null };
  if (!position) return undefined;
  // The service wants the player's pass percent-encoded.
  const limits = await ajaxJsonp('getRangeChips.php', {
    tid: table.tableId,
    seat,
    ...position,
    token: encodeURIComponent(table.token.token ?? ''),
    isTopUp: isTopUp ? 1 : 0,
    // A top-up also tells that the player takes no new seat.
    ...(isTopUp && { isReSeat: 0 }),
    isBanker: isBankSeat(table.gameId, seat) ? 1 : 0,
    dv: getDeviceType(),
  });
  return plainly(limits);
}

/**
 * Finds the player's position for a table that asks for it. Without a position the server decides whether he may play.
 * Resolves with undefined when he can't buy in: the device's location is off, or the native shell doesn't tell.
 */
async function locate(
  table: TableWithSeats,
  scope = table.scope,
): Promise<{ lat: number | null; lng: number | null } | undefined> {
  const shell = globalThis.nativeShell;
  if (shell?.isLocationOn) {
    const isOn = await withProgress(shell.isLocationOn()).catch(() => undefined);
    if (isOn === undefined) return undefined;
    if (!isOn) {
      const [title, text] = getOS() === 'iOS' ? LOCATION_OFF.iOS : LOCATION_OFF.android;
      const mayOpenSettings = await yesnoBox(text, title, scope);
      // A player who does not want to switch it on leaves the table without a further question.
      if (mayOpenSettings) shell.openLocationSettings?.();
      else if (mayOpenSettings === false && (await table.leaveSeat()))
        void $app.gameTableFunc.leaveGameTable(table, true);
      return undefined;
    }
  }
  const position = await withProgress(getLocation());
  return { lat: position?.coords.latitude ?? null, lng: position?.coords.longitude ?? null };
}

/** The title and text of the question to a player whose device's location is switched off. */
const LOCATION_OFF = {
  android: ['GPS Location Required', 'Device location is required. Turn on GPS under Settings.'],
  iOS: [
    'Location Services Required',
    'Location Services is required. Turn on Location Services under Settings > Privacy > Location Services.',
  ],
} as const;
