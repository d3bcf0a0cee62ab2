import { $app } from '../app/app';
import type { ClubInfo } from '../app/contracts/lobby';
import { sameId } from '../app/ids';
import { ajaxJsonp } from '../app/requests';
import { store } from '../app/store';
import type { Id } from '../wire/basics';
import type { MyClubsInfo } from '../wire/http/lobby';

/** The player's clubs and balances. */
const clubInfo: ClubInfo = {
  getMyClubInfoApi,
  getClubInfo: () => known ?? store.get<MyClubsInfo>('myClubsInfo') ?? undefined,
  getClubInfoById: (cid: Id) => clubInfo.getClubInfo()?.clubs.find(({ id }) => sameId(id, cid)),
  startClubInfoInterval() {},
  clearClubInfoInterval() {},
  showClubNotice() {},
};
$app.clubInfo = clubInfo;

let known: MyClubsInfo | undefined;

async function getMyClubInfoApi(): Promise<MyClubsInfo | undefined> {
  const info = await ajaxJsonp('getMyClubs.php', {}, { quiet: true });
  if (!info) return undefined;
  known = info;
  store.set('myClubsInfo', info);
  return info;
}
