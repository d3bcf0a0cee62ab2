import { $app } from '../../../app/app';
import type { OpenTable } from '../../../app/contracts/table';
import type { Stop } from '../../../app/scope';
import { creditText } from '../../../ctrl/balances';
import { g } from '../../canvas/g';

/** A table with its slot, and the token that names its club. */
type ClubTable = Pick<OpenTable, 'idx' | 'token'>;

/**
 * Writes the player's credit at the club of this table into the box above the tables. Nothing happens while another
 * table is enlarged.
 */
export function showClubCredit({ idx, token }: ClubTable): void {
  if (($app.activeTableIdx ?? idx) !== idx) return;
  const club = $app.clubInfo.getClubInfoById(token.ucid);
  if (club) g.clubCredit?.updateAmt(creditText(club.credit));
}

/** Keeps the credit in the box above the tables up to date, until the returned function is called. */
export const followClubCredit = (table: ClubTable): Stop => $app.clubInfo.watch(() => showClubCredit(table));
