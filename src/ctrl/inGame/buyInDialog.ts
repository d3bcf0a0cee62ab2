import { $app } from '../../app/app';
import type { DlgOptions } from '../../app/contracts/libraries';
import type { TableWithSeats } from '../../app/contracts/table';
import { showProgress } from '../../app/dialogs/progress';
import { tellsOfBanker } from '../../app/GameType';
import { initialPage } from '../../app/pages/fragments';
import type { Stop } from '../../app/scope';
import { checkNumCommas, displayNumber } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import { amountText, localAmountText, type TableMoney } from '../../ingame/table/money';
import type { Amount, SeatId } from '../../wire/basics';
import type { BuyInLimits } from '../../wire/http/inGame';
import { amountSlider } from './amountSlider';
import { showAnswerTime } from './answerTime';
import { balanceAtTable, buyInScale } from './buyInScale';
import { writeFields } from './fields';
import { modeText, stakesLabel, stakesText } from './stakesText';

/**
 * Why chips are bought: "takeSeat" for a new seat, "reBuyIn" because the player wants more, "insufficient" because he
 * has too few to play on and loses the seat without more, "banker" because he is the banker at ggniu and the bank has
 * too few.
 */
export type Occasion = 'takeSeat' | 'reBuyIn' | 'insufficient' | 'banker';

/** Fetches the markup of the buy-in dialog when it is first called, and keeps it. */
export const buyInPage = () => initialPage('buyin', 'dist/html/game_buyin.html');

/**
 * Shows the dialog in which the player chooses how many chips he buys. Resolves with false when he wants none, and with
 * undefined when the dialog could not be fetched or went without his answer, as it does when the `seconds` for it are
 * over.
 */
export async function chooseAmount(
  table: TableWithSeats,
  seatId: SeatId,
  limits: BuyInLimits,
  occasion: Occasion,
  seconds?: number,
): Promise<Amount | false | undefined> {
  const page = await buyInPage();
  if (!page) return undefined;
  const form = page.cloneNode(true) as HTMLElement;
  const money = { token: limits, decimal: table.decimal, isTournament: 0 } as const;
  const scale = buyInScale(limits, { gameId: table.gameId, seatId }, occasion !== 'takeSeat');
  let amount = scale.min;
  let stopClock: Stop | undefined;

  function onMove(chosen: Amount): void {
    amount = chosen;
    const tax = scale.taxOf(chosen);
    writeFields(form, {
      amount: amountText(money, chosen),
      localAmount: localAmountText(money, chosen),
      tax: tax ? amountText(money, tax) : '',
    });
  }

  const answer = new Promise<Amount | false | undefined>((resolve) => {
    const confirm = () => {
      $app.playSound('menuTap');
      if (occasion === 'takeSeat') awaitSeat();
      resolve(amount);
    };
    const refuse = () => resolve(false);
    table.showDlgBuyin(occasion === 'takeSeat' ? SEAT : { ...TOP_UP, ...(occasion === 'banker' && BANKER) }, {
      before({ me, body }) {
        body.replaceChildren(form);
        writeFields(form, {
          ...tableTexts(table, money),
          ...limitTexts(table, money, occasion),
          min: amountText(money, scale.min),
          max: amountText(money, scale.max),
          notEnough: scale.isTooDear ? translate('Insufficient Balance.') : '',
        });
        amountSlider(me, { scale, start: scale.start, textOf: (chosen) => amountText(money, chosen), onMove });
        // Only a new seat is refused here. A top-up is sent all the same, and the server refuses it.
        for (const join of me.querySelectorAll<HTMLButtonElement>('.btn-one'))
          join.disabled = scale.max <= 0 || scale.isTooDear;
        if (occasion === 'insufficient' || occasion === 'banker') letTapsThrough(me);
        if (seconds) stopClock = showAnswerTime(me, seconds, () => table.hideDlgBuyin());
      },
      btnOneClick: confirm,
      btnRightClick: confirm,
      btnLeftClick() {
        $app.playSound('menuTap');
        refuse();
      },
      onClose: refuse,
      onClosedByApp: () => resolve(undefined),
    });
  });
  return answer.finally(() => stopClock?.());
}

const SEAT: DlgOptions = { title: 'Buy-In', btnClass: 'oneButtons', btnOneText: 'join game' };
const TOP_UP: DlgOptions = {
  title: 'Top-Up',
  btnClass: 'twoButtons',
  btnLeftText: 'cancel',
  btnRightText: 'Top-Up',
};
/** What is different in the dialog for the banker at ggniu. */
const BANKER: DlgOptions = { title: 'ggniu banker top-up' };

/**
 * Lets taps pass for a moment through a dialog that the player has not asked for: he may have been about to tap
 * something at the table.
 */
function letTapsThrough(dialog: HTMLElement): void {
  dialog.style.pointerEvents = 'none';
  setTimeout(() => dialog.style.removeProperty('pointer-events'), SURPRISE_MS);
}

/** The time for which taps pass through a dialog that the player has not asked for. By then he has seen it. */
const SURPRISE_MS = 300;

const ANSWER_MS = 5000;

/** Shows the progress overlay until the server has answered, or `ANSWER_MS` have passed. */
function awaitSeat(): void {
  showProgress(true);
  setTimeout(showProgress, ANSWER_MS, false);
}

/** How amounts are written in the dialog, and the limits, which name the currencies. */
type Money = TableMoney & { token: BuyInLimits };

/** The texts about the table, by the fields of the markup. */
function tableTexts(table: TableWithSeats, money: Money): Record<string, string> {
  const { gameId, isAOF, tableInfo, tableId } = table;
  const bankerBuyIn = tellsOfBanker(gameId) && tableInfo.minBankerBalanceChips;
  return {
    game: $app.GamesEnum[gameId]?.[isAOF]?.nameCap ?? '',
    name: tableInfo.name ?? '',
    table: `${translate('table #', 'capitalize')}${tableId}`,
    stakeLabel: translate(stakesLabel(gameId)),
    stakes: stakesText(tableInfo, gameId),
    localStakes: withOwnCode(money, stakesText(tableInfo, gameId, money.token)),
    bankerBuyIn: bankerBuyIn ? amountText(money, bankerBuyIn) : '',
    localBankerBuyIn: bankerBuyIn ? localAmountText(money, bankerBuyIn) : '',
    mode: modeText(table),
  };
}

/** The texts about the player's balance and what becomes of his chips, by the fields of the markup. */
function limitTexts({ gameId }: TableWithSeats, money: Money, occasion: Occasion): Record<string, string> {
  const { balance, isAutoWithdraw, autoWithdrawAmount, isRandomSeat, tbExCode, userExCode } = money.token;
  const isPoker = $app.pokerGameIds.includes(gameId);
  const isPokerSeat = isPoker && occasion === 'takeSeat';
  const isBanker = occasion === 'banker';
  return {
    withdrawnAbove: isPokerSeat && isAutoWithdraw && autoWithdrawAmount ? amountText(money, autoWithdrawAmount) : '',
    balanceLabel: translate(isBanker ? 'player credits' : 'club balance'),
    balance: amountText(money, balanceAtTable(money.token)),
    localBalance: withOwnCode(money, checkNumCommas(displayNumber(balance, 2))),
    amountLabel: translate(isBanker ? 'banker credits' : 'amount'),
    nextRound: isPoker && !isPokerSeat ? translate('Your top-up will take effect next round') : '',
    randomSeat: isPokerSeat && isRandomSeat ? translate('Your seat will be randomly assigned.') : '',
    foreignCurrency: tbExCode === userExCode ? '' : translate('buyInCurrencyDisclaimer'),
  };
}

/** An amount in the player's currency, where he wants to see it: "IDR ≈ 80,000,000". */
function withOwnCode(money: Money, text: string): string {
  return text && localAmountText(money, 1) ? `${money.token.userExCode} ≈ ${text}` : '';
}
