import { ClubId } from '../../service/model';
import type { Room } from '../../service/tambola/room';
import { agrees, type Comparison, type Night, until } from './sitting';
import { troubles } from './troubles';

/** The number of the room "Sphinx". */
const SPHINX = 3207;

/**
 * Plays a round of tambola, and goes on to the games of the player's club. Resolves with his credit after the prizes,
 * as the page and the service have it.
 */
export async function playTambola(night: Night): Promise<Comparison> {
  const { service, page, account } = night;
  const room = service.hall.room(SPHINX) as Room;
  const go = (hash: string) => page.evaluate((to) => location.assign(to), hash);
  /** Brings the room to a ball, or to the end of the round. The page notices it when it has been hidden. */
  const leap = (moment: number | 'end') => {
    room.skipTo(moment);
    return troubles.hide(night);
  };
  const press = (name: string) => page.getByRole('button', { name }).dispatchEvent('click');

  // Right after a round, the whole pause is left to buy a ticket for the next one.
  room.skipTo('end');
  await go('#/tambola/lobby/1');
  await press('GO Sphinx');
  await press('SELECT TICKETS');
  await page.locator('#tblSelectionCon > button').first().dispatchEvent('click');
  await press('BUY 1 TICKETS');
  await page.getByRole('button', { name: 'CANCEL PURCHASE' }).waitFor();
  await leap(10);
  await page.locator('#selfTicketSec .tbl-ticket').waitFor();
  await leap('end');

  const due = service.world.credit(account, ClubId.globalLobby);
  const credit: Comparison = { what: 'tambola: club credit', drawn: undefined, due };
  await until(async () => {
    credit.drawn = (await page.locator('.clubcredit').first().textContent())?.match(/[\d,.]+/)?.[0];
    return agrees(credit);
  }, 20_000);
  await go('#/gamelist/1');
  return credit;
}
