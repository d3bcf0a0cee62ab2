import { $app } from '../app/app';
import { store } from '../app/store';
import { checkNumCommas, displayNumber } from '../app/texts/numbers';
import type { Amount, Id } from '../wire/basics';
import type { MyClubsInfo } from '../wire/http/lobby';

/** Writes the player's credit at a club with so many decimals. A whole amount has only as many as the lobby shows. */
export function creditText(credit: Amount, decimals = 2): string {
  return checkNumCommas(displayNumber(credit, decimals, Number.isInteger(credit) ? $app.lobbyDecimal : decimals));
}

/**
 * The player's balances, as he reads them. The credit is that of a club, with the player's currency;
 * without the club it is empty.
 */
export function balances({ gem, jTix, lTix }: MyClubsInfo, clubId: Id, decimals?: number) {
  const club = $app.clubInfo.getClubInfoById(clubId);
  return {
    credit: club ? `${creditText(club.credit, decimals)} ${store.get('userExCode') ?? ''}` : '',
    gems: checkNumCommas(gem),
    jackpotTickets: checkNumCommas(jTix),
    lotteryTickets: checkNumCommas(lTix),
  };
}
