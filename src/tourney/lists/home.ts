import { $app } from '../../app/app';
import { finder, make, words } from '../../app/pages/elements';
import { currentClub, lobbyRoute } from '../../app/pages/screens';
import { poll } from '../../app/poll';
import { translate, upper } from '../../app/texts/texts';
import { checkJoinedTourneyExist, getTournamentAPI } from '../../ctrl/tourneyRequests';
import { FooterTab, openPage } from '../../lobby/page';
import { answerArea } from '../../lobby/parts/answerArea';
import { keyedList } from '../../lobby/parts/keyedList';
import type { Tourney } from '../../wire/tourney';
import { button, buyIn, eventRoute, icon, marked, pill, prizePill, speedPill, whenChanged } from '../parts/pieces';
import { tabs, today, weekTabs } from '../parts/tabs';
import { rememberList } from '../parts/wayBack';
import { getGameName, getPrize, getStartDate, getStatus, getTypeName, PrizeKind } from '../words/format';
import { HOME_ORDERS, type SortingType, sortTournamentTableList } from '../words/order';
import { counterOf, marksOf } from '../words/rows';
import { isEntered } from '../words/stages';
import { isOver } from '../words/standings';
import { showTourneyRulesInfo } from './rules';

/* The tournaments of the club: those that the player is in, others that are not over, and those of the last week. */

type Tab = 'joined' | 'upcoming' | 'completed';

const REFRESH_MS = 5000;

/** The tab that was shown last, which is kept as long as the client runs. */
let currentTopTab: Tab | undefined;
/** The order that the player has chosen, which lasts as long as the client runs. */
let sortingType: SortingType = 'event time';
/** The marks of rows that the player does not want to see, as `marksOf` names them. */
const hiddenMarks = new Set<string>();

export const tournament_home = () => showHome();
export const lobby_tourneyJoined = () => showHome('joined');

async function showHome(wanted?: Tab): Promise<void> {
  const page = await openPage({
    key: 'tourneyHome',
    path: 'dist/html/lobby_tourney-home.html',
    tab: FooterTab.lobby,
    back: lobbyRoute(),
    build,
  });
  if (!page) return;
  const cid = currentClub();
  const { view } = page;
  rememberList();
  // The address ends with the number of a week, of which the statement makes no use.
  page.root.querySelector('.statement')?.setAttribute('href', `#/club_statement/${cid}/0`);
  view.showEvents(undefined);

  // The tab of past tournaments does not open by itself.
  const kept = wanted ?? (currentTopTab === 'completed' ? undefined : currentTopTab);
  const tab = kept ?? ((await checkJoinedTourneyExist(cid)) ? 'joined' : 'upcoming');
  if (!page.isOpen) return;
  view.choose(tab);
  poll(page.scope, REFRESH_MS, async (silent) => {
    const tourneys = await getTournamentAPI(cid, silent);
    if (tourneys && page.isOpen) view.showEvents(tourneys);
    return Boolean(tourneys);
  });
}

function build(root: HTMLElement) {
  const find = finder(root);
  const [list, noEvents] = [find('#tournamentEventsUL'), find('#tournamentEventsNoEvents')];
  const showRows = keyedList<Tourney>(list, ({ tyid }) => tyid, makeRow);
  const topTabs = tabs(
    { joined: [words('joined')], upcoming: [words('upcoming')], completed: [words('completed')] },
    choose,
  );
  /** The list of the tournaments of one day that are over. */
  const past = answerArea(find('#tournamentCompletedEventsUL'), $app.gameList.getTourneyByDate, (tourneys) => {
    if (!tourneys.length) return [make('p', 'empty-state', icon('leaderboard'), words('no events', 'title-case'))];
    return sortTournamentTableList(tourneys, sortingType).map((tourney) => {
      const row = makeRow();
      row.show(tourney);
      return row.element;
    });
  });
  /** The tournaments of the club, of which the list shows some; undefined while they are on their way. */
  let events: Tourney[] | undefined;

  function choose(tab: Tab): void {
    currentTopTab = tab;
    topTabs.mark(tab);
    root.classList.toggle('show-completed-list', tab === 'completed');
    showEvents(events);
    if (tab !== 'completed') return;
    find('#tournamentHomeCompletedTabs').replaceChildren(weekTabs((date) => void past.ask(date)));
    void past.ask(today());
  }

  function showEvents(next: Tourney[] | undefined): void {
    events = next;
    const isListed = (tourney: Tourney) =>
      !isOver(tourney) &&
      isEntered(tourney) === (currentTopTab === 'joined') &&
      !marksOf(tourney).some((mark) => hiddenMarks.has(mark));
    const shown = sortTournamentTableList(events?.filter(isListed) ?? [], sortingType);
    showRows(shown);
    noEvents.hidden = !events || shown.length > 0;
    find('.on-the-way').hidden = Boolean(events);
  }

  find('#tnHomeTopBar').append(topTabs.element);
  find('.rules').onclick = () => void showTourneyRulesInfo();

  const orders = (Object.keys(HOME_ORDERS) as SortingType[]).map((order) => {
    const sort = () => {
      sortingType = order;
      for (const other of orders) other.ariaPressed = String(other === choice);
      showEvents(events);
    };
    const choice = button('', sort, words(order));
    choice.ariaPressed = String(order === sortingType);
    return choice;
  });
  find('#tnSortCollapse .choices').append(...orders);

  for (const filter of root.querySelectorAll<HTMLElement>('[data-mark]')) {
    const mark = filter.dataset.mark as string;
    filter.ariaPressed = 'true';
    filter.onclick = () => {
      if (!hiddenMarks.delete(mark)) hiddenMarks.add(mark);
      filter.ariaPressed = String(!hiddenMarks.has(mark));
      showEvents(events);
    };
  }

  // Each of these buttons unfolds an area, for the order or the filters, and folds up the other.
  const openers = [...root.querySelectorAll<HTMLElement>('[aria-controls]')];
  for (const opener of openers) {
    opener.onclick = () => {
      const opens = opener.ariaExpanded !== 'true';
      for (const each of openers) {
        each.ariaExpanded = String(opens && each === opener);
        find(`#${each.getAttribute('aria-controls')}`).hidden = each.ariaExpanded !== 'true';
      }
    };
  }
  return { choose, showEvents };
}

function makeRow() {
  const element = make('a', 'tn-row');
  const draw = whenChanged(element);
  return {
    element,
    show(tourney: Tourney) {
      const status = getStatus(tourney.joinStatus, tourney.stage);
      const counter = counterOf(tourney);
      const prize = getPrize(tourney);
      const type = getTypeName(tourney.type);
      element.href = eventRoute(tourney.tyid, isOver(tourney));
      // Seconds count only when the counter shows another text: otherwise each answer would draw the row anew.
      draw([{ ...tourney, leftTime: 0, lateEntryLeftTime: 0 }, counter, upper(status.name)], () => [
        make(
          'span',
          'counter',
          make('small', '', counter.label),
          // Before the start of a tournament whose prize is drawn by lot, nothing is counted.
          make('b', '', counter.count || icon('lottery')),
          make('small', '', counter.below ?? ''),
        ),
        make(
          'span',
          'about',
          make('b', '', tourney.name),
          make(
            'span',
            'pills',
            pill(upper(getGameName(tourney.gameID).shortName), 'game'),
            pill(translate(type.toUpperCase())),
            // Money that is not guaranteed is the usual prize, and needs no mark.
            prize.type === PrizeKind.money ? '' : prizePill(tourney),
            speedPill(tourney),
          ),
          type === 'mtt' ? make('small', 'soft', getStartDate(tourney.tourneyTime)) : '',
          buyIn(tourney),
        ),
        make(
          'span',
          `state ${status.class}`,
          make('b', '', upper(status.name)),
          make(
            'span',
            'pool',
            // "(+icon+)" becomes a ticket, since the prizes of a satellite are seats.
            ...(prize.isSatellite
              ? [marked('(+icon+)'), ` ${prize.pool}`]
              : [make('small', 'soft', `${tourney.tbExCode ?? ''} `), prize.pool]),
          ),
          make('small', 'soft', icon('user2'), ` ${tourney.players}/${tourney.maxPlayers}`),
        ),
      ]);
    },
  };
}
