import { GameType } from '../../app/GameType';
import { listOf } from '../../app/lists';
import { find, make } from '../../app/pages/elements';
import { plainly } from '../../app/plainly';
import { ajaxJsonp } from '../../app/requests';
import { translate } from '../../app/texts/texts';
import { FooterTab, openPage } from '../../lobby/page';
import { reloadOffer } from '../../lobby/parts/reloadOffer';
import type { ReplyOf } from '../../wire/http';
import { dayAmount, tableRow, tourneyRow } from './dayRows';
import { noStatement } from './sheet';
import { BookingType, GEMS, timeText } from './words';
import './day.css';

/** The page of one day at a glance. `week` is only a part of the address that the arrow leads back to. */
export async function club_statement_detail(cid: string, date: string, week: string): Promise<void> {
  const page = await openPage({
    key: 'club_statement_detail',
    path: 'dist/html/lobby_statement-detail.html',
    title: timeText(date, 'DD/MM/YYYY'),
    back: `#/club_statement/${cid}/${week}`,
    tab: FooterTab.lobby,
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

/** The number under which the report of a day counts all tournaments as one game. */
const TOURNAMENTS = 888;

/**
 * The panels in their order, each with the number of its game and the text key of its title. Other games show only on
 * the page that the arrow leads back to.
 */
const PANELS: [gameId: number, title: string][] = [
  [TOURNAMENTS, 'tournament statement'],
  [GameType.Holdem1, "hold'em statement"],
  [GameType.Holdem3, 'omaha statement'],
  [GameType.Masuk2, 'masuk statement'],
  [GameType.Masuk5, '8 cards statement'],
  [GameType.Masuk7, '8 cards hk statement'],
  [GameType.ggniu, 'ggniu statement'],
  [GameType.Holdem6, "6+ hold'em statement"],
  [GameType.Holdem10, "5+ hold'em statement"],
  [GameType.Masuk8, '4 treasures statement'],
  [GameType.Masuk9, '3 pic switch statement'],
  [GameType.Masuk11, '13 cards'],
  [GameType.PotCeme, 'ceme pot'],
  [GameType.RotatingBankerCeme, 'ceme turn'],
  [GameType.FixedBankerCeme, 'ceme banker'],
  [GameType.DominoQQ, 'Domino QQ'],
  [GameType.Banker6plus, 'banker 6+'],
  [GameType.BankerSKP, 'banker skp'],
  [GameType.videoPoker, 'video poker'],
  [GEMS, 'gems'],
];

/** Makes those of the `PANELS` that have rows on this day; when there is none, the words that there is no data. */
function panelsOf({ games, items, tourneys }: ReplyOf<'getReportItems.php'>): HTMLElement[] {
  const itemsOfGame = <Item extends { gameID: number }>(gameId: number, list: Item[]) =>
    listOf(list).filter((item) => Number(item?.gameID) === gameId);
  const bookings = listOf(tourneys).filter((booking) => booking && Number(booking.betType) !== BookingType.unlisted);
  const panels = PANELS.flatMap(([gameId, title]) => {
    const rows = gameId === TOURNAMENTS ? bookings.map(tourneyRow) : itemsOfGame(gameId, items).map(tableRow);
    if (!rows.length) return [];
    const heading = make('summary', '', translate(title, 'upper'), dayAmount(itemsOfGame(gameId, games)[0]?.result));
    const panel = make('details', 'day-panel', heading, make('ul', '', ...rows));
    // Only one panel is open at a time.
    panel.ontoggle = () => {
      if (panel.open) for (const other of panels) other.open = other === panel;
    };
    return [panel];
  });
  if (panels[0]) panels[0].open = true;
  return panels.length ? panels : [noStatement()];
}
