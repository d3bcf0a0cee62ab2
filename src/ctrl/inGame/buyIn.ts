import { $app } from '../../app/app';
import type { OpenTable } from '../../app/contracts/table';
import { yesnoBox } from '../../app/dialogs';
import { initialPage } from '../../app/fragments';
import { getDeviceType, getOS, getPosition } from '../../app/helpers';
import { showNotice, showProgress } from '../../app/notices';
import { checkNumCommas, displayNumber } from '../../app/numbers';
import { withProgress } from '../../app/progress';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { localize, translate } from '../../app/texts';
import { amountText, localAmountText, type MoneyOf } from '../../ingame/table/money';
import type { Amount, GameId, SeatId } from '../../wire/basics';
import type { BankerTopUp } from '../../wire/ggniu';
import type { BuyInLimits } from '../../wire/http/inGame';
import type { BuyInRequest } from '../../wire/tableSocket';
import { amountSlider } from './amountSlider';
import { balanceAtTable, buyInScale } from './buyInScale';
import { writeFields } from './fields';
import { modeText, stakesLabel, stakesText } from './stakesText';

/** Chips for a seat: the player chooses how many, the table sends the order. */
Object.assign($app.gameTableFunc, {
  buyIn: (table: OpenTable, seatId: SeatId) => buyChips(table, seatId, 'takeSeat'),
  reBuyin,
  bankerBuyIn,
});

async function reBuyin(table: OpenTable, seatId: SeatId, insufficient = false): Promise<BuyInRequest | undefined> {
  if (!$app.lgParamSetting.showTableTopup) {
    table.playerAction('standUp');
    return undefined;
  }
  return buyChips(table, seatId, insufficient ? 'insufficient' : 'reBuyIn');
}

/** "insufficient": the player is out of chips, and loses the seat if he buys none. */
type Occasion = BuyInRequest['command'] | 'insufficient';

async function buyChips(table: OpenTable, seatId: SeatId, occasion: Occasion): Promise<BuyInRequest | undefined> {
  const limits = await askLimits(table, seatId, occasion !== 'takeSeat');
  // The table may have been closed meanwhile.
  if (!limits || !$app.gameTable.includes(table)) return undefined;
  const { userExRate, userExCode, tbExRate, tbExCode } = limits;
  for (const [key, value] of Object.entries({ userExRate, userExCode, tbExRate, tbExCode })) store.set(key, value);

  const buyAmount = await chooseAmount(table, seatId, limits, occasion);
  if (buyAmount === false && occasion === 'insufficient') table.playerAction('standUp');
  if (!buyAmount) return undefined;
  return {
    command: occasion === 'takeSeat' ? 'takeSeat' : 'reBuyIn',
    tableId: table.tableId,
    seatId,
    buyAmount,
    uid: table.selfUid,
    token: limits.token,
  };
}

/** `seconds`: then the server wants an answer. Undefined: there was none. */
async function bankerBuyIn(table: OpenTable, limits: BuyInLimits, seconds: number): Promise<BankerTopUp | undefined> {
  const lastMoment = setTimeout(() => table.hideDlgBuyin(), (seconds - 1) * 1000);
  const amount = await chooseAmount(table, 0, limits, 'banker');
  clearTimeout(lastMoment);
  if (amount === undefined) return undefined;
  return amount === false ? { command: 'topUpBanker', decline: true } : { command: 'topUpBanker', amount };
}

/* ---------- What the server allows ---------- */

/** Games in which the first seat is the banker's. */
const BANKER_SEAT: GameId[] = [14, 16, 18, 19, 22, 23];

async function askLimits(table: OpenTable, seat: SeatId, isTopUp: boolean): Promise<BuyInLimits | undefined> {
  const place = table.tableInfo.checkGPS ? await locate(table) : { lat: null, lng: null };
  if (!place) return undefined;
  return ajaxJsonp('getRangeChips.php', {
    tid: table.tableId,
    seat,
    ...place,
    token: encodeURIComponent(table.token.token ?? ''),
    isTopUp: isTopUp ? 1 : 0,
    ...(isTopUp && { isReSeat: 0 }),
    isBanker: BANKER_SEAT.includes(table.gameId) && seat === 0 ? 1 : 0,
    dv: getDeviceType(),
  });
}

/** Where the player is, at tables that ask for it; the server decides what to do without. Undefined: no buy-in. */
async function locate(table: OpenTable): Promise<{ lat: number | null; lng: number | null } | undefined> {
  const shell = globalThis.nativeShell;
  if (shell?.isLocationOn) {
    const isOn = await withProgress(shell.isLocationOn()).catch(() => undefined);
    if (isOn === undefined) return undefined;
    if (!isOn) {
      const [title, text] = getOS() === 'iOS' ? LOCATION_OFF.iOS : LOCATION_OFF.android;
      const wants = await yesnoBox(text, title);
      if (wants) shell.openLocationSettings?.();
      else if (wants === false) void $app.gameTableFunc.leaveGameTable(table, true);
      return undefined;
    }
  }
  const position = await withProgress(getPosition());
  return { lat: position?.coords.latitude ?? null, lng: position?.coords.longitude ?? null };
}

const LOCATION_OFF = {
  android: ['GPS Location Required', 'Device location is required. Turn on GPS under Settings.'],
  iOS: [
    'Location Services Required',
    'Location Services is required. Turn on Location Services under Settings > Privacy > Location Services.',
  ],
} as const;

/* ---------- The dialog ---------- */

/** The seat shows within this time (ms), or the player reads why not. */
const ANSWER_TIME = 5000;

/** False: the player does not want any. Undefined: the dialog went without him. */
async function chooseAmount(
  table: OpenTable,
  seatId: SeatId,
  limits: BuyInLimits,
  occasion: Occasion | 'banker',
): Promise<Amount | false | undefined> {
  const page = await initialPage('buyin', 'dist/html/game_buyin.html');
  if (!page) return undefined;
  const form = page.cloneNode(true) as HTMLElement;
  const isSeat = occasion === 'takeSeat';
  const scale = buyInScale(limits, { gameId: table.gameId, seatId }, !isSeat);
  let amount = scale.min;

  return new Promise((resolve) => {
    const confirm = () => {
      $app.playSound('menuTap');
      if (isSeat) {
        showProgress(true);
        setTimeout(showProgress, ANSWER_TIME, false);
      } else showNotice({ msg: 'Top-up requested.', duration: 'fast' });
      resolve(amount);
    };
    const refuse = () => resolve(false);
    table.showDlgBuyin(
      {
        title: isSeat ? 'Buy-In' : occasion === 'banker' ? 'ggniu banker top-up' : 'Top-Up',
        ...(isSeat
          ? { btnClass: 'oneButtons', btnOneText: 'join game' }
          : { btnClass: 'twoButtons', btnLeftText: 'cancel', btnRightText: 'Top-Up' }),
      },
      {
        before({ me, body }) {
          body.replaceChildren(form);
          describe(form, table, limits, occasion);
          const money: MoneyOf = { token: limits, decimal: table.decimal, isTournament: 0 };
          amountSlider(me, {
            scale,
            start: scale.start,
            textOf: (chosen) => amountText(money, chosen),
            onMove(chosen) {
              amount = chosen;
              const tax = scale.taxOf(chosen);
              writeFields(form, {
                amount: amountText(money, chosen),
                localAmount: localAmountText(money, chosen),
                tax: tax ? amountText(money, tax) : '',
              });
            },
          });
          writeFields(form, {
            min: amountText(money, scale.min),
            max: amountText(money, scale.max),
            notEnough: scale.max < scale.min ? translate('Insufficient Balance.') : '',
          });
          for (const join of me.querySelectorAll<HTMLButtonElement>('.btn-one')) join.disabled = scale.max < scale.min;
        },
        btnOneClick: confirm,
        btnRightClick: confirm,
        btnLeftClick() {
          $app.playSound('menuTap');
          refuse();
        },
        onClose: refuse,
        dropped: () => resolve(undefined),
      },
    );
  });
}

/** What does not change with the amount. */
function describe(form: HTMLElement, table: OpenTable, limits: BuyInLimits, occasion: Occasion | 'banker'): void {
  const { gameId, isAOF, tableInfo, tableId, decimal } = table;
  const money: MoneyOf = { token: limits, decimal, isTournament: 0 };
  const isPoker = $app.pokerGameIds.includes(gameId);
  const isSeat = occasion === 'takeSeat';
  const isForeign = limits.tbExCode !== limits.userExCode;
  const rate = limits.tbExRate / limits.userExRate;
  const showsLocal = localAmountText(money, 1) !== '';
  const inOwn = (text: string) => (showsLocal && text ? `${limits.userExCode} ≈ ${text}` : '');
  const bankerBuyIn = [13, 14, 16].includes(gameId) && tableInfo.minBankerBalanceChips;
  const withdrawnAbove = isSeat && isPoker && limits.isAutoWithdraw && limits.autoWithdrawAmount;

  writeFields(form, {
    game: $app.GamesEnum[gameId]?.[isAOF]?.nameCap ?? '',
    name: tableInfo.name ?? '',
    table: `${translate('table #', 'capitalize')}${tableId}`,
    stakeLabel: translate(stakesLabel(gameId)),
    stakes: stakesText(tableInfo, gameId),
    localStakes: isForeign ? inOwn(stakesText(tableInfo, gameId, rate)) : '',
    bankerBuyIn: bankerBuyIn ? amountText(money, bankerBuyIn) : '',
    localBankerBuyIn: bankerBuyIn ? localAmountText(money, bankerBuyIn) : '',
    mode: modeText(table),
    withdrawnAbove: withdrawnAbove ? amountText(money, withdrawnAbove) : '',
    balanceLabel: translate(occasion === 'banker' ? 'player credits' : 'club balance', 'ucfirst'),
    amountLabel: translate(occasion === 'banker' ? 'banker credits' : 'amount', 'ucfirst'),
    balance: amountText(money, balanceAtTable(limits)),
    localBalance: inOwn(checkNumCommas(displayNumber(limits.balance, 2))),
    nextRound: !isSeat && isPoker ? translate('Your top-up will take effect next round') : '',
    randomSeat: isSeat && isPoker && limits.isRandomSeat ? translate('Your seat will be randomly assigned.') : '',
    foreignCurrency: isForeign ? translate('buyInCurrencyDisclaimer') : '',
  });
  localize(form);
}
