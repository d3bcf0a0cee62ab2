import { listOf } from '../../app/lists';
import { find, make } from '../../app/pages/elements';
import { plainly } from '../../app/plainly';
import { ajaxJsonp } from '../../app/requests';
import { translate } from '../../app/texts/texts';
import { openPage } from '../../lobby/page';
import { reloadOffer } from '../../lobby/parts/reloadOffer';
import type { ReplyOf } from '../../wire/http';
import { dayAmount, tableRow, tourneyRow } from './dayRows';
import { noStatement } from './sheet';
import { timeText } from './words';
import './day.css';

/** The page of one day at a glance, with a panel for each game that was played. */
export async function club_statement_detail(cid: string, date: string, week: string): Promise<void> {
  const page = await openPage({
    key: 'club_statement_detail',
    path: 'dist/html/lobby_statement-detail.html',
    title: timeText(date, 'DD/MM/YYYY'),
    back: `#/club_statement/${cid}/${week}`,
    tab: 1,
  });
  if (!page) return;
  const accordion = find(page.root, '#clubStatementDetailAccordion');
  const load = async () => {
    accordion.replaceChildren();
    const report = await ajaxJsonp('getReportItems.php', { cid, date });
    if (page.isOpen) accordion.replaceChildren(...(report ? panelsOf(plainly(report)) : [reloadOffer(load)]));
  };
  await load();
}

const TOURNAMENTS = 888;
/** The kind of a tournament's entries that is not listed. */
const UNLISTED = 2;

const PANELS: [gameId: number, title: string][] = [
  [TOURNAMENTS, 'tournament statement'],
  [1, "hold'em statement"],
  [3, 'omaha statement'],
  [2, 'masuk statement'],
  [5, '8 cards statement'],
  [7, '8 cards hk statement'],
  [4, 'ggniu statement'],
  [6, "6+ hold'em statement"],
  [10, "5+ hold'em statement"],
  [8, '4 treasures statement'],
  [9, '3 pic switch statement'],
  [11, '13 cards'],
  [12, 'ceme pot'],
  [13, 'ceme turn'],
  [14, 'ceme banker'],
  [15, 'Domino QQ'],
  [18, 'banker 6+'],
  [19, 'banker skp'],
  [31, 'video poker'],
  [99, 'gems'],
];

function panelsOf({ games, items, tourneys }: ReplyOf<'getReportItems.php'>): HTMLElement[] {
  const of = <Item extends { gameID: number }>(gameId: number, list: Item[]) =>
    listOf(list).filter((item) => Number(item?.gameID) === gameId);
  const entries = listOf(tourneys).filter((entry) => entry && Number(entry.betType) !== UNLISTED);
  const panels = PANELS.flatMap(([gameId, title]) => {
    const rows = gameId === TOURNAMENTS ? entries.map(tourneyRow) : of(gameId, items).map(tableRow);
    if (!rows.length) return [];
    const heading = make('summary', '', translate(title, 'upper'), dayAmount(of(gameId, games)[0]?.result));
    const panel = make('details', 'day-panel', heading, make('ul', '', ...rows));
    // Of panels with one name, the browser keeps one open.
    panel.setAttribute('name', 'statementDay');
    return [panel];
  });
  if (panels[0]) panels[0].open = true;
  return panels.length ? panels : [noStatement()];
}
