import { $app } from '../../app/app';
import type { TableWithSeats } from '../../app/contracts/table';
import { initialPage } from '../../app/pages/fragments';
import type { Stop } from '../../app/scope';
import { roundTo } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import { amountText } from '../../ingame/table/money';
import type { Amount, SeatId } from '../../wire/basics';
import type { WithdrawLimits } from '../../wire/http/inGame';
import type { WithdrawRequest } from '../../wire/tableSocket';
import { amountSlider } from './amountSlider';
import type { AmountScale } from './buyInScale';
import { writeFields } from './fields';
import { askWithdrawLimits, withdrawable } from './withdrawable';

/** The dialog in which a player takes chips off the table while he stays in his seat. */
Object.assign($app.gameTableFunc, { withdraw });

async function withdraw(table: TableWithSeats, seat: SeatId): Promise<WithdrawRequest | undefined> {
  const [limits, page] = await Promise.all([
    askWithdrawLimits(table, seat),
    initialPage('withdraw', 'dist/html/game_withdraw.html'),
  ]);
  // The table may have been closed meanwhile, or the seat lost.
  if (!limits || !page || !$app.gameTable.includes(table) || !table.seated) return undefined;
  const buyOut = await chooseAmount(table, limits, page.cloneNode(true) as HTMLElement);
  return buyOut ? { buyOut, token: limits.urltoken } : undefined;
}

/** Lets the player choose how many chips he takes off the table; undefined when he closes the dialog. */
function chooseAmount(table: TableWithSeats, limits: WithdrawLimits, form: HTMLElement): Promise<Amount | undefined> {
  let amount = 0;
  let stopWatching: Stop | undefined;

  function show(dialog: HTMLElement): void {
    const wallet = table.mostUpdatedWallet ?? 0;
    const scale = withdrawScale(limits, wallet);
    const confirm = dialog.querySelector<HTMLButtonElement>('.btn-one');
    describe(form, table, limits, scale.max);
    amountSlider(dialog, {
      scale,
      start: Math.min(scale.steps, Math.round(amount / limits.units)),
      textOf: (chosen) => amountText(table, chosen),
      onMove(chosen) {
        amount = chosen;
        if (confirm) confirm.disabled = !chosen;
        // The server's `exRate` counts for the wallet that is left, and for nothing else here.
        writeFields(form, {
          left: amountText(table, roundTo(wallet - chosen / (limits.exRate || 1), 2)),
          amount: amountText(table, chosen),
        });
      },
    });
  }

  const answer = new Promise<Amount | undefined>((resolve) => {
    const giveUp = () => resolve(undefined);
    table.showDlgWithdraw(
      { title: 'withdraw', btnClass: 'oneButtons', btnOneText: 'confirm withdrawal' },
      {
        before({ me, body }) {
          body.replaceChildren(form);
          show(me);
          // The most that can be taken changes while the player thinks, since the hand goes on.
          stopWatching = table.seats.onChange(({ seatId }) => {
            if (seatId === table.selfSeatId) show(me);
          });
        },
        btnOneClick() {
          $app.playSound('menuTap');
          resolve(amount);
        },
        onClose: giveUp,
        onClosedByApp: giveUp,
      },
    );
  });
  return answer.finally(() => stopWatching?.());
}

/** The amounts from nothing to all that may be taken, unit by unit. */
function withdrawScale(limits: WithdrawLimits, wallet: Amount): AmountScale {
  const max = withdrawable(limits, wallet);
  const steps = Math.round(max / limits.units) || 0;
  return { min: 0, max, steps, amountAt: (position) => roundTo(position * limits.units, 2) };
}

/** Writes into the form what the table is, and what the server allows. */
function describe(form: HTMLElement, table: TableWithSeats, limits: WithdrawLimits, max: Amount): void {
  const { gameId, isAOF, tableInfo, tableId, mostUpdatedWallet = 0 } = table;
  const { isAutoWithdraw, autoWithdrawAmount } = limits;
  const isAutomatic = isAutoWithdraw && autoWithdrawAmount && $app.pokerGameIds.includes(gameId);
  writeFields(form, {
    game: $app.GamesEnum[gameId]?.[isAOF]?.nameCap ?? '',
    name: tableInfo.name ?? '',
    table: `${translate('table #', 'capitalize')}${tableId}`,
    wallet: amountText(table, mostUpdatedWallet),
    most: amountText(table, max),
    reserve: amountText(table, limits.minReserveCredit),
    unit: amountText(table, limits.units),
    withdrawnAbove: isAutomatic ? amountText(table, autoWithdrawAmount) : '',
    min: amountText(table, 0),
    max: amountText(table, max),
  });
}
