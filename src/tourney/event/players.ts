import { sameId } from '../../app/ids';
import { make } from '../../app/pages/elements';
import { getOrdinal } from '../../app/texts/dates';
import { checkNumCommas, noOfDecimals, roundDownFixed } from '../../app/texts/numbers';
import { cap, upper } from '../../app/texts/texts';
import { keyedList } from '../../lobby/parts/keyedList';
import type { EventDetail } from '../../wire/tourney';
import { bulletIcons, type Content, chips, photo, selfUid, whenChanged } from '../parts/pieces';
import { isOver, isPlaying, isRunning, playersOf, type Standing } from '../words/standings';

/** The height of a row in rem, as the style sheet has it. */
const ROW_REM = 3;
/** The number of rows that are drawn: those in view, and some above and below them. */
const DRAWN_ROWS = 36;
const ROWS_ABOVE = 10;

/**
 * The list of all players who have entered, best first. Only the rows in view and some around them are drawn, since
 * there may be thousands.
 */
export function playerList() {
  const [head, rows, noPlayers] = [make('div', 'player head'), make('div'), make('p', 'none', cap('no players yet'))];
  const scrollArea = make('div', '', rows);
  const view = make('div', 'scroll', scrollArea);
  view.tabIndex = 0;
  const element = make('div', 'tn-players', head, view, noPlayers);
  const drawHead = whenChanged(head);
  const self = selfUid();

  let standings: Standing[] = [];
  let columns = { hasPlaces: false, bullets: 1 };

  const showRows = keyedList<Standing>(
    rows,
    ({ player }) => player.uid,
    () => {
      const row = make('div', 'player');
      const draw = whenChanged(row);
      return {
        element: row,
        show(standing) {
          row.classList.toggle('self', sameId(standing.player.uid, self));
          row.classList.toggle('tied', !standing.isFirst);
          draw([standing, columns], () => cellsOf(standing));
        },
      };
    },
  );

  function cellsOf({ player, place, sharedBy, isFirst }: Standing): Content[] {
    const { hasPlaces, bullets } = columns;
    const { balanceChips, balanceBullets, entries } = player;
    // The list's `place` may count groups of tied players. `rank` counts players, from 0.
    const first = Number(player.rank ?? place - 1) + 1;
    const places = sharedBy > 1 ? `${getOrdinal(first)} - ${getOrdinal(first + sharedBy - 1)}` : getOrdinal(first);
    const tie = hasPlaces && !isPlaying(player) ? ` (${upper('tie')})` : '';
    const note = sharedBy > 1 ? tie : entries > 1 ? ` (${entries})` : '';
    const bulletsLeft =
      bullets > 3 ? [bulletIcons(1, 1), ` x ${balanceBullets}`] : [bulletIcons(balanceBullets, bullets)];
    const stack = chips(checkNumCommas(roundDownFixed(balanceChips, noOfDecimals(balanceChips))));
    return [
      hasPlaces ? make('span', 'place', isFirst ? places : '') : '',
      make('span', 'who', photo(player.head), make('span', 'name', player.name), make('small', 'soft', note)),
      bullets > 1 ? make('span', 'left', ...bulletsLeft) : '',
      make('span', 'stack', isPlaying(player) ? stack : make('span', 'soft', cap('finished'))),
    ];
  }

  /**
   * The number of rows above those in view. It is read when the player scrolls: asking for it at any other time would
   * lay out the page.
   */
  let scrolled = 0;

  function drawRows(): void {
    const first = Math.max(0, Math.min(Math.floor(scrolled) - ROWS_ABOVE, standings.length - DRAWN_ROWS));
    rows.style.transform = `translateY(${first * ROW_REM}rem)`;
    showRows(standings.slice(first, first + DRAWN_ROWS));
  }
  view.onscroll = () => {
    scrolled = view.scrollTop / (ROW_REM * Number.parseFloat(getComputedStyle(document.documentElement).fontSize));
    drawRows();
  };

  return {
    element,
    /** Shows the players, and returns how many there are. */
    show({ tourney, rank }: EventDetail): number {
      standings = playersOf(rank);
      columns = { hasPlaces: isRunning(tourney) || isOver(tourney), bullets: Number(tourney.bullets) };
      drawHead(columns, () => [
        columns.hasPlaces ? make('span', 'place', upper('rank')) : '',
        make('span', 'who', upper('players')),
        columns.bullets > 1 ? make('span', 'left', upper('bullets left')) : '',
        make('span', 'stack', upper('chips')),
      ]);
      head.hidden = !standings.length;
      noPlayers.hidden = standings.length > 0;
      scrollArea.style.height = `${standings.length * ROW_REM}rem`;
      drawRows();
      return standings.length;
    },
  };
}
