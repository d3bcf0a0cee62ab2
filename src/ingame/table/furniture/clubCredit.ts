import { $app } from '../../../app/app';
import type { OpenTable } from '../../../app/contracts/table';
import type { Stop } from '../../../app/scope';
import { creditText } from '../../../ctrl/balances';
import { g } from '../../canvas/g';

type AtClub = Pick<OpenTable, 'idx' | 'token'>;

/** Shows the player's credit at the club of this table above the tables, if this is the one that he looks at. */
export function showClubCredit({ idx, token }: AtClub): void {
  if (($app.activeTableIdx ?? idx) !== idx) return;
  const club = $app.clubInfo.getClubInfoById(token.ucid);
  if (club) g.clubCredit?.updateAmt(creditText(club.credit));
}

/** Shows the credit each time that it changes, until the returned function is called. */
export const followClubCredit = (table: AtClub): Stop => $app.clubInfo.watch(() => showClubCredit(table));
