import { $app } from '../../app/app';
import { write } from '../../app/pages/elements';
import { currentClub } from '../../app/pages/screens';
import { poll } from '../../app/poll';
import { ajaxJsonp } from '../../app/requests';
import type { ReplyOf } from '../../wire/http';
import type { TambolaPage } from './page';
import { tambolaService } from './tambolaService';
import { amount } from './words';

export type RoomList = ReplyOf<'/tambola/getTambolaTables.php'>;

const POLL_MS = 5000;
/** The absence after which what is known of automatic purchase may no longer be true. */
const STALE_MS = 60_000;

/** Asks for the rooms of the club. */
const getTambolaEventList = (silent: boolean) =>
  ajaxJsonp('/tambola/getTambolaTables.php', { cid: currentClub() }, { hidesProgress: true, hidesFailure: silent });

/**
 * Asks for the rooms of the club every five seconds while the player looks, and passes them to `show`. Opens the socket
 * of automatic purchase, too.
 */
export function watchRooms(page: TambolaPage, show: (list: RoomList) => void): void {
  page.whileSeen((scope, awayMs) => {
    if (awayMs >= STALE_MS) tambolaService.resetAutoTableList();
    tambolaService.connect();
    poll(scope, POLL_MS, async (silent) => {
      const list = await getTambolaEventList(silent);
      if (list && page.isOpen) show(list);
      return Boolean(list);
    });
  });
}

/**
 * Writes the player's credit in the club into an element, now and whenever it is told anew. Asks for it now, when he is
 * back from a look elsewhere, and when automatic purchase may have bought something.
 */
export function showCredit(page: TambolaPage, element: HTMLElement): void {
  const { clubInfo } = $app;
  page.scope.add(clubInfo.watch(() => write(element, amount(clubInfo.getClubInfoById(currentClub())?.credit))));
  page.scope.add(tambolaService.watch(askCredit));
  page.whileSeen(askCredit);
}

/** Asks the server for the player's credit; each place that shows it is told the answer. */
export const askCredit = () => void $app.clubInfo.getMyClubInfoApi();

/**
 * The cities after which rooms without a name are called, by price group. In the lobby the groups have the same cities
 * as headings, in another order.
 */
const CITIES = ['New Delhi', 'Cairo', 'Rome', 'Paris', 'New York'];

/** The name of a room; one without a name is called after a city, but not the one in the heading of its price group. */
export const getTambolaRoomName = (name: string | undefined, group: number) => name || (CITIES[group - 1] ?? '');
