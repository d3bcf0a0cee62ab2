import type { TableSettings } from '../../../app/contracts/inGame';
import { showDlgOther } from '../../../app/dialogs/dialogs';
import { isSet } from '../../../app/flags';
import { GameType } from '../../../app/GameType';
import { initialPage } from '../../../app/pages/fragments';
import { checkNumCommas } from '../../../app/texts/numbers';
import { translate } from '../../../app/texts/texts';
import { writeFields } from '../fields';
import './info.css';

/** The text keys of the names of the games that show this dialog. */
const NAMES: Record<number, string> = {
  [GameType.Holdem1]: "texas hold'em",
  [GameType.Holdem3]: 'omaha',
  [GameType.Holdem6]: "6+ hold'em",
  [GameType.Holdem10]: '5+ holdem',
};

/**
 * Shows a player who comes to a table which taxes it takes. If he can withdraw chips, he also reads in what units, and
 * how many have to stay. What the table doesn't have gets an empty text, which hides its line.
 */
export async function showTableSettings(settings: TableSettings): Promise<void> {
  const { gameId, tableId, buyInTax, winnerTax, canWithdraw, buyOutCreditUnits, minReserveCredit } = settings;
  const page = await initialPage('tableSetting', 'dist/html/game_tabledetails.html');
  if (!page) return;
  const perCent = (tax: number) => (Number(tax) ? `${tax}%` : '');
  const ofWithdrawal = (amount: number) => (isSet(canWithdraw) ? checkNumCommas(amount) : '');
  writeFields(page, {
    game: tableId ? translate(NAMES[gameId], 'upper') : '',
    table: tableId ? `${translate('table #', 'capitalize')}${tableId}` : '',
    buyInTax: perCent(buyInTax),
    winnerTax: perCent(winnerTax),
    unit: ofWithdrawal(buyOutCreditUnits),
    reserve: ofWithdrawal(minReserveCredit),
  });
  await showDlgOther(
    { title: 'table settings', btnClass: 'oneButtons' },
    { before: ({ body }) => body.replaceChildren(page) },
  );
}
