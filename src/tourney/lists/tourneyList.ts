import { $app } from '../../app/app';
import { make, words, write } from '../../app/pages/elements';
import { currentClub } from '../../app/pages/screens';
import type { Scope } from '../../app/scope';
import type { LobbyGameTile } from '../../app/settings';
import { cap, upper } from '../../app/texts/texts';
import { isForeign } from '../../lobby/parts/amounts';
import { answerArea } from '../../lobby/parts/answerArea';
import { ALL, currencyBar, flagOf } from '../../lobby/parts/currencyBar';
import { showCurrencyRates } from '../../lobby/parts/currencyRates';
import type { Sort } from '../../lobby/parts/sortedTable';
import type { Id } from '../../wire/basics';
import type { Tourney, TourneyType } from '../../wire/tourney';
import { button, buyIn, type Content, eventRoute, icon, marked, prizePill, speedPill } from '../parts/pieces';
import { tabs, today, weekTabs } from '../parts/tabs';
import { getPrize, getStatus, getTypeName } from '../words/format';
import { sortTourneyList } from '../words/order';
import { statusNote } from '../words/rows';
import { isEliminated, isEntered, Stage } from '../words/stages';
import { drawCard, offerDraw } from './draws';

/** The tabs of the list. "newTable" is the list beside the tables: the joined and the upcoming ones together. */
type Tab = 'joined' | 'upcoming' | 'completed' | 'newTable';

/** Whether a tournament has not begun, and takes players. */
const isOpen = ({ stage }: Tourney) => stage < Stage.LateEntry;
/**
 * Whether a tournament belongs in a tab. Those that run or are full stand only on the page of all tournaments
 * (`home.ts`). Those that are over come from a request of their own.
 */
const IS_IN: Record<Tab, (tourney: Tourney) => boolean> = {
  joined: (tourney) => isEntered(tourney) && isOpen(tourney),
  upcoming: (tourney) => !isEntered(tourney) && !isEliminated(tourney) && isOpen(tourney),
  newTable: (tourney) => !isEliminated(tourney) && isOpen(tourney),
  completed: () => true,
};

/** The time after which the server lists the tournament that takes the place of a full one. */
const CLONE_MS = 2000;

/**
 * The page of tournaments that a game's tile in the lobby leads to, with tabs and a filter by currency. With
 * `openEvent` the list stands beside the tables: it has no tabs, and `openEvent` opens a tournament there.
 */
export function tourneyList({ gid, tourneyType, title }: LobbyGameTile, scope: Scope, openEvent?: (tyid: Id) => void) {
  const type = tourneyType as TourneyType;
  const isPrizeDrawn = getTypeName(type) === 'spng';
  const sort: Sort = { sortType: 'status', sortRole: 'asc' };
  let tab: Tab = openEvent ? 'newTable' : 'upcoming';
  /** True once the player has pressed a tab: only then the page's request names one. */
  let isTabChosen = false;
  let currency = ALL;
  /**
   * The tournaments that are not over, for the numbers on the tabs. The server tells all of them, whichever tab the
   * request names.
   */
  let current: Tourney[] = [];
  /** The currencies of the tournaments in the tab. */
  let codes: (string | undefined)[] = [];

  const bar = make('ul', 'currency-bar side-scroll');
  const showCurrencies = currencyBar(bar, (code) => {
    currency = code;
    area.show();
  });
  const rates = button('btn btn-quiet btn-sm', () => void showCurrencyRates(codes), 'XE RATES');
  rates.hidden = !$app.lgParamSetting.showXErates;
  const badges = { joined: make('span', 'badge', '0'), upcoming: make('span', 'badge', '0') };
  const labels = {
    joined: [upper('joined'), badges.joined],
    upcoming: [upper(getTypeName(type).toUpperCase()), badges.upcoming],
    completed: [upper('completed')],
  };
  const statusTabs = tabs<keyof typeof labels>(labels, (next) => {
    isTabChosen = true;
    choose(next);
  });
  const [week, list] = [make('div'), make('div', 'list')];

  /** The list, which asks for the tournaments of one day, or with an empty date for those that are not over. */
  const area = answerArea<string, Tourney[]>(list, request, draw);

  async function request(date: string): Promise<Tourney[] | undefined> {
    // No tournament is "all in or fold" (`aof`).
    const game = { gid, aof: 0, cid: currentClub(), type };
    const view = openEvent ? { status: 'upcoming', title } : isTabChosen ? { status: tab } : {};
    const all = await (date
      ? $app.gameList.getTourneyByDate(date)
      : $app.gameList.getTournamentsByGID({ ...game, ...view }));
    const matching = all?.filter((tourney) => Number(tourney.type) === type && Number(tourney.gameID ?? gid) === gid);
    if (matching && !date) current = matching;
    return matching;
  }

  function choose(next: Tab): void {
    tab = next;
    // Who looks back at what is over keeps the currency that he has chosen.
    if (tab !== 'completed') currency = ALL;
    week.replaceChildren(tab === 'completed' ? weekTabs((date) => void area.ask(date)) : '');
    void area.ask(tab === 'completed' ? today() : '');
  }

  function draw(tourneys: Tourney[]): Node[] {
    const isChosen = ({ tbExCode }: Tourney) => currency === ALL || tbExCode === currency;
    const inTab = tourneys.filter(IS_IN[tab]);
    codes = inTab.map(({ tbExCode }) => tbExCode);
    showCurrencies(codes, currency);
    for (const key of ['joined', 'upcoming'] as const)
      write(badges[key], current.filter(IS_IN[key]).filter(isChosen).length);
    const shown = sortTourneyList(inTab.filter(isChosen), sort.sortType, sort.sortRole);
    if (!shown.length) return [make('p', 'empty-state', icon('leaderboard'), words('no tournaments', 'title-case'))];
    if (isPrizeDrawn && tab === 'upcoming')
      return [make('div', 'draws', ...shown.map((each) => drawCard(each, () => offer(each))))];
    const head = make(
      'tr',
      '',
      make('th'),
      ...['status', 'info', 'prize pool'].map(heading),
      make('th', '', cap('action')),
    );
    return [make('table', 'list-table tourney-table', make('thead', '', head), make('tbody', '', ...shown.map(row)))];
  }

  function heading(column: string): HTMLElement {
    const changeSort = () => {
      Object.assign(sort, { sortType: column, sortRole: sort.sortRole === 'asc' ? 'desc' : 'asc' });
      area.show();
    };
    const cell = make('th', '', button('', changeSort, cap(column), ' ', column === 'status' ? icon('sort') : ''));
    // The list neither rises nor falls: the status has an order of its own, the other columns leave the server's.
    if (column === sort.sortType) cell.ariaSort = 'other';
    return cell;
  }

  function row(tourney: Tourney): HTMLElement {
    const { tyid, players, maxPlayers } = tourney;
    const status = getStatus(tourney.joinStatus, tourney.stage);
    const entries: Content[] = isPrizeDrawn ? [] : [icon('user2'), ` ${players}/${maxPlayers}\u2002`];
    // A tap on the button reaches the row, which opens the tournament.
    const play = button('round-btn', () => {}, icon('play'));
    play.ariaLabel = tourney.name ?? null;
    const element = make(
      'tr',
      '',
      make('td', 'col-flag', make('i', flagOf(tourney.tbExCode))),
      make(
        'td',
        `col-status ${status.class}`,
        make('b', '', upper(status.name)),
        make('br'),
        ' ',
        make('span', 'soft', statusNote(tourney)),
      ),
      make(
        'td',
        'col-info',
        make('b', '', tourney.name),
        make('div', 'pills', prizePill(tourney), speedPill(tourney)),
        make('span', 'soft', ...entries, buyIn(tourney)),
      ),
      make('td', 'col-prize', ...(isPrizeDrawn ? ['-'] : prizePool(tourney))),
      make('td', '', play),
    );
    element.onclick = () => {
      // With `toPopUp`, tournaments open in windows of their own.
      if (!openEvent && $app.toPopUp) void $app.popUpTournament(tyid, Number(tab === 'completed'));
      else if (!openEvent) location.hash = eventRoute(tyid, tab === 'completed');
      else if (isPrizeDrawn) void offer(tourney);
      else openEvent(tyid);
    };
    return element;
  }

  /** Offers a tournament whose prize is drawn by lot, and reads the list anew when the player has entered or left. */
  async function offer({ tyid }: Tourney): Promise<void> {
    const answer = await offerDraw(tyid);
    if (answer) scope.after(answer.cloneTYID ? CLONE_MS : 0, () => tab !== 'completed' && void area.ask(''));
  }

  showCurrencies([], ALL);
  statusTabs.mark('upcoming');
  choose(tab);
  return make(
    'div',
    'tourney-list',
    make('div', 'list-head', bar, rates),
    openEvent ? '' : statusTabs.element,
    week,
    list,
  );
}

function prizePool(tourney: Tourney): Content[] {
  const { pool, prizePoolLocal, isSatellite } = getPrize(tourney);
  // "(+icon+)" becomes the picture of a ticket: a satellite's prizes are seats.
  if (isSatellite) return [make('b', '', marked('(+icon+)'), ` ${pool}`)];
  const local = isForeign(tourney) ? `${tourney.userExCode} ≈ ${prizePoolLocal}` : '';
  return [make('b', '', `${tourney.tbExCode ?? ''} ${pool}`), make('span', 'local', local)];
}
