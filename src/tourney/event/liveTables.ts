/*
 * Turns each snapshot of live data into one row per table, sorted by table number. The newest
 * snapshot and the id of the unfolded table are shared by the rows. A click on a heading changes
 * that id and runs the last snapshot through `show` again, so folding needs no new data.
 */
import { sameId } from '../../app/ids';
import { make, write } from '../../app/pages/elements';
import { checkNumCommas, roundUpFixed } from '../../app/texts/numbers';
import { cap, upper } from '../../app/texts/texts';
import { keyedList } from '../../lobby/parts/keyedList';
import type { Amount, Id } from '../../wire/basics';
import type { FullTourneyData, LiveTable } from '../../wire/tourney';
import { button, chips, icon, whenChanged } from '../parts/pieces';
import { isTableOpen, spectateTourneyTable } from '../seating/moves';

/** Writes a number of chips, rounded up. */
export const wholeChips = (amount: Amount) => checkNumCommas(roundUpFixed(amount, 0));

/**
 * The running tables of a tournament, which the player can watch as a member of the club `ucid`. One may be unfolded to
 * its best ten players; it stays so while the figures change.
 */
export function liveTables(ucid: Id) {
  const element = make('div', 'tn-tables');
  const [word, spectate] = [cap('table'), upper('spectate')];
  let live: FullTourneyData;
  // An id rather than a row, so at most one table is unfolded and the choice outlives new
  // snapshots.
  let unfolded: LiveTable['tid'] | undefined;

  const showTables = keyedList<LiveTable>(element, ({ tid }) => tid, makeItem);

  function makeItem() {
    const [name, count, stacks] = [make('b'), new Text(), new Text()];
    const players = make('div', 'best');
    const drawPlayers = whenChanged(players);
    let shown: LiveTable | undefined;
    const unfold = () => {
      unfolded = sameId(unfolded, shown?.tid) ? undefined : shown?.tid;
      show(live);
    };
    const heading = button(
      'heading',
      unfold,
      name,
      make('span', '', icon('user2'), ' ', count),
      make('span', '', icon('chip3'), ' ', stacks),
    );
    const watch = button('btn btn-quiet btn-sm', () => shown && spectateTourneyTable(shown.tid, ucid), spectate);
    return {
      element: make('div', 'item', heading, watch, players),
      show(table: LiveTable) {
        const { tid, maxCredit, minCredit } = table;
        // The last table can have its own size: with 6 seats there and 9 elsewhere, four players
        // read "4/6" on it and "4/9" on the others.
        const seats = sameId(live.lastTable?.tid, tid) ? live.lastTable?.seatsPerTable : live.seatsPerTable;
        write(name, `${word} #${table.name}`);
        write(count, `${table.currentPlayer}/${seats}`);
        // Compares with the previous figures, so it must run before `shown` is replaced; on the
        // first call `shown` is still undefined.
        if (maxCredit !== shown?.maxCredit || minCredit !== shown?.minCredit)
          write(stacks, `${wholeChips(maxCredit)}/${wholeChips(minCredit)}`);
        shown = table;
        watch.classList.toggle('invisible', isTableOpen(tid));
        const isUnfolded = sameId(unfolded, tid);
        if (heading.ariaExpanded !== String(isUnfolded)) heading.ariaExpanded = String(isUnfolded);
        // Sorts a copy, which leaves the order in the snapshot alone; a table without `users`
        // gives an empty list.
        const best = isUnfolded
          ? [...(table.users ?? [])].sort((a, b) => b.balanceChips - a.balanceChips).slice(0, 10)
          : [];
        drawPlayers(best, () =>
          best.map(({ userName, balanceChips }) =>
            make('p', '', make('span', '', userName), chips(checkNumCommas(balanceChips))),
          ),
        );
      },
    };
  }

  function show(next: FullTourneyData): void {
    // Set before the rows are drawn, because they read the seat counts from `live`.
    live = next;
    // Compares as numbers, so "10" follows "9"; a name that is no number gives NaN, which counts
    // as a tie.
    showTables([...live.tables].sort((a, b) => Number(a.name) - Number(b.name) || 0));
  }
  return { element, show };
}
