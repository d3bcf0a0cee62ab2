import type { TableWithSeats } from '../../app/contracts/table';
import { sameId } from '../../app/ids';
import { make, makeImage } from '../../app/pages/elements';
import { isAtLogin } from '../../app/pages/screens';
import { store } from '../../app/store';
import { inOwnCurrency } from '../../app/texts/currencies';
import { ordinalSuffix } from '../../app/texts/dates';
import { checkNumCommas } from '../../app/texts/numbers';
import { fillPlain, translate, upper } from '../../app/texts/texts';
import { getEventDetailAPI, getTournamentSummaryPrize } from '../../ctrl/tourneyRequests';
import { isForeign } from '../../lobby/parts/amounts';
import { medalOf } from '../../rounds/figures';
import type { Amount, Id } from '../../wire/basics';
import type { EventDetail } from '../../wire/tourney';
import { ask } from '../parts/ask';
import { askToRegister } from '../parts/entry';
import { type Content, chips, marked, photo } from '../parts/pieces';
import { getBuyIn, getTypeName } from '../words/format';
import { isEliminated, Stage } from '../words/stages';
import { standingOf } from '../words/standings';

/*
 * The summary of a tournament that is over for the player. He reads several one after the other; then their tables
 * close.
 */

/** A table whose tournament is over for its player. */
type Finished = Pick<TableWithSeats, 'tyid' | 'clubId' | 'selfUid' | 'closeTableAfterSummary' | 'afterSummaryHandler'>;

/** The summaries that wait; the player is reading the first. */
const tourneySummaryQueue: Finished[] = [];

/** Shows the summary of a table's tournament, after those that already wait. When all are read, their tables close. */
export async function queueTourneySummary(table: Finished): Promise<void> {
  if (tourneySummaryQueue.push(table) > 1) return;
  const read: Finished[] = [];
  for (let next = tourneySummaryQueue[0]; next; next = tourneySummaryQueue[0]) {
    // Whatever becomes of a summary, its table does not wait for ever.
    await setTourneySummary(next).catch(console.error);
    read.push(next);
    tourneySummaryQueue.shift();
  }
  // A player who has re-entered meanwhile keeps his table. A table without a handler closes later, when the server says
  // that the player has left it.
  for (const each of read.filter(({ closeTableAfterSummary }) => closeTableAfterSummary)) {
    each.closeTableAfterSummary = false;
    each.afterSummaryHandler?.();
  }
}

/** Shows a summary until the player has read it, or has used its button to enter the tournament again. */
async function setTourneySummary({ tyid, clubId, selfUid }: Finished): Promise<void> {
  if (tyid === undefined) return;
  const [pay, detail] = await Promise.all([
    getTournamentSummaryPrize(tyid),
    getEventDetailAPI({ tyid, cid: clubId, eliminated: 1 }),
  ]);
  if (!detail || isAtLogin()) return;
  const { tourney } = detail;
  const paid = pay?.find(({ uid }) => sameId(uid, selfUid));
  // `balanceEntryTimes` is how often the player may still enter.
  const mayReEnter =
    isEliminated(tourney) && tourney.stage <= Stage.LateEntry && Number(tourney.balanceEntryTimes) !== 0;
  const answer = await ask({
    name: 'tourneySummary',
    title: `${tourney.name ?? ''} (#${tyid})`,
    body: summaryOf(detail, selfUid, Number(paid?.winloss) || 0, Number(paid?.ticket) > 0),
    btnClass: mayReEnter ? 'twoButtons' : 'oneButtons',
    btnLeftText: `${upper('re-enter')} (${getBuyIn(tourney, tourney.level).text.replaceAll(' ', '\u00a0')})`,
    btnRightText: 'close',
    btnOneText: 'close',
    overlayClose: false,
    stays: () => !isAtLogin(),
  });
  // False stands for the left button, which re-enters.
  if (answer !== false) return;
  const question = 'Are you sure you would like to re-enter this tournament?';
  const heading = `${upper('re-enter')} ${tourney.name ?? ''}`;
  await askToRegister({ ...tourney, tyid }, { ucid: clubId, heading, question });
}

/** The place and the prize of a player: money, or with `hasTicket` a seat in the target tournament. */
function summaryOf({ tourney, rank }: EventDetail, uid: Id, winloss: Amount, hasTicket: boolean): HTMLElement {
  const standing = standingOf(rank, uid);
  const place = standing?.place ?? 0;
  const others = (standing?.sharedBy ?? 1) - 1;
  const user = store.get('gameUser')?.userInfo;
  const shared = fillPlain(translate(`with (+qty+) other player${others > 1 ? 's' : ''}`), { qty: others });

  const won = winloss || Number(standing?.player.prize) || 0;
  const local = isForeign(tourney) ? `${tourney.userExCode} ≈ ${checkNumCommas(inOwnCurrency(won, tourney))}` : '';
  const prize: Content[] = hasTicket
    ? [marked('1 (+icon+) (+target+) Seat', { target: tourney.targetTourneyName })]
    : [chips(checkNumCommas(won)), make('span', 'local', local)];
  const isWon = hasTicket || won > 0;

  return make(
    'div',
    `tn-summary ${isWon ? 'won' : ''}`,
    makeImage(`dist/images/lobby_tourney/tourney-${getTypeName(tourney.type) || 'mtt'}.png`, 'logo'),
    make('p', 'verdict', upper(isWon ? 'congratulations!' : 'you are ranked!')),
    make(
      'div',
      `circle ${medalOf(place)}`,
      make('b', '', ...(place ? [String(place), make('sup', '', ordinalSuffix(place))] : ['-'])),
    ),
    others ? make('p', 'soft', shared) : '',
    make('p', 'who', photo(user?.head), user?.name ?? ''),
    isWon ? make('h3', '', ...prize) : '',
  );
}
