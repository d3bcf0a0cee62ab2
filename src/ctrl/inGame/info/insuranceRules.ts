import { GameType } from '../../../app/GameType';
import { make } from '../../../app/pages/elements';
import { ajaxJsonp } from '../../../app/requests';
import { translate } from '../../../app/texts/texts';
import type { InsuranceOdds, OddsByOuts } from '../../../wire/insurance';
import { infoTable } from './infoTable';

/** How insurance works at a game. */
interface Terms {
  /** The text key of the heading above the rules. */
  title: string;
  /** The text key of the heading above the odds. */
  payout: string;
  /** The numbers of the rules that not all games have: 4 stands for the text "insurance_rules4". */
  lines: number[];
  /**
   * True where the odds are shown for each number of players, on the turn and on the river. Other games show only those
   * for two players on the turn.
   */
  showsAllOdds?: boolean;
}

const SHORT_DECK = { lines: [4, 12], showsAllOdds: true };
const TERMS: Record<number, Terms> = {
  [GameType.Holdem1]: { title: 'holdem insurance rules', payout: "texas hold'em insurance payout", lines: [3, 11] },
  [GameType.Holdem3]: { title: 'omaha insurance rules', payout: 'omaha insurance payout', lines: [1, 3, 11] },
  [GameType.Holdem6]: { title: '6+ holdem insurance rules', payout: '6+ holdem insurance payout', ...SHORT_DECK },
  [GameType.Holdem10]: { title: '5+ holdem insurance rules', payout: '5+ holdem insurance payout', ...SHORT_DECK },
};
/** The numbers of the rules that hold for all games. */
const COMMON_LINES = [2, 5, 6, 7, 8, 9, 10, 13, 14, 15, 16];

/** Shows the rules at once, and below them the odds when the server has told them. */
export function insuranceRules(gameId: number): HTMLElement[] {
  const terms = TERMS[gameId];
  const lines = [...COMMON_LINES, ...(terms?.lines ?? [])].sort((a, b) => a - b);
  const payout = make('div');
  void ajaxJsonp('getInsurance.php', { gid: gameId }, { hidesProgress: true }).then((reply) => {
    if (!terms || !reply?.insurance) return;
    const odds = terms.showsAllOdds ? byPlayers(reply.insurance) : [inTwoColumns(reply.insurance.p2?.turn)];
    payout.append(make('h3', 'group-title', translate(terms.payout, 'capitalize')), ...odds);
  });
  return [
    make('h3', 'group-title', translate(terms?.title ?? 'insurance rules', 'upper')),
    make('ol', 'clauses', ...lines.map((line) => make('li', '', translate(`insurance_rules${line}`)))),
    payout,
  ];
}

/** Writes odds; those below 1 are dimmed. */
const oddsCell = (odds: number | undefined) => make('span', Number(odds) < 1 ? 'dark' : '', String(odds ?? '-'));

/** A table of odds by the number of outs, in two columns beside one another. */
function inTwoColumns(byOuts: OddsByOuts | undefined): HTMLElement {
  const pairs = Object.entries(byOuts ?? {}).map(([outs, odds]) => [outs, oddsCell(odds)]);
  const half = Math.ceil(pairs.length / 2);
  const titles = [translate('OUTS'), translate('odds', 'upper')];
  return infoTable(
    [...titles, ...titles],
    pairs.slice(0, half).map((pair, index) => [...pair, ...(pairs[index + half] ?? ['', ''])]),
  );
}

/** Tables of odds for turn and river, one for each number of players, behind tabs. */
function byPlayers(odds: InsuranceOdds): HTMLElement[] {
  const content = make('div');
  const counts = [2, 3, 4, 5];
  const tabs = counts.map((players) => {
    const tab = make('button', 'nav-link', translate(`${players} players`));
    tab.onclick = () => show(players);
    return tab;
  });
  function show(players: number): void {
    for (const [index, tab] of tabs.entries()) tab.classList.toggle('active', counts[index] === players);
    const { turn = {}, river = {} } = odds[`p${players}`] ?? {};
    const rows = Object.entries(turn).map(([outs, onTurn]) => [outs, oddsCell(onTurn), oddsCell(river[Number(outs)])]);
    const titles = ['OUTS', 'turn odds', 'river odds'].map((key) => translate(key, 'upper'));
    const emptyText = make('p', 'empty-state', translate('No insurance offered.'));
    content.replaceChildren(rows.length ? infoTable(titles, rows) : emptyText);
  }
  show(2);
  return [make('div', 'nav nav-pills player-counts', ...tabs), content];
}
