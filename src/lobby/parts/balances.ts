import { $app } from '../../app/app';
import { checkNumCommas, displayNumber } from '../../app/numbers';
import { store } from '../../app/store';
import type { Id } from '../../wire/basics';
import type { MyClubsInfo } from '../../wire/http/lobby';

/**
 * What the player has, as header and menus write it. The credit is that of a club, with at most so many decimals;
 * without the club it is empty.
 */
export function balances({ gem, jTix, lTix }: MyClubsInfo, clubId: Id, decimals = $app.lobbyDecimal) {
  const club = $app.clubInfo.getClubInfoById(clubId);
  const credit = club && checkNumCommas(displayNumber(club.credit, decimals, $app.lobbyDecimal));
  return {
    credit: credit ? `${credit} ${store.get<string>('userExCode') ?? ''}` : '',
    gems: checkNumCommas(gem),
    jackpotTickets: checkNumCommas(jTix),
    lotteryTickets: checkNumCommas(lTix),
  };
}
