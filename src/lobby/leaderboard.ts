import { $app } from '../app/app';
import { ALL_IN_OR_FOLD, GameType } from '../app/GameType';
import { lettersOf } from '../app/helpers/words';
import { listOf } from '../app/lists';
import { finder, make, write } from '../app/pages/elements';
import { lobbyRoute } from '../app/pages/screens';
import { format_date, getMonth } from '../app/texts/dates';
import { checkNumCommas } from '../app/texts/numbers';
import { fillPlain, translate } from '../app/texts/texts';
import type { LeaderBoard } from '../wire/http/lobby';
import { FooterTab, openPage } from './page';
import { answerArea } from './parts/answerArea';
import { dropDown } from './parts/dropDown';
import { type GameForm, gameNames } from './parts/gameNames';
import { noRecords, type RecordColumn, recordTable } from './parts/records';

/** The page that tells who has played most in this month and in those before, the prizes for it, and the rules. */
$app.routes.leaderboard = async () => {
  const page = await openPage({
    key: 'leaderboard',
    path: 'dist/html/lobby_leaderboard.html',
    tab: FooterTab.lobby,
    back: lobbyRoute(),
    build,
  });
  page?.view.show();
};

/** The keys of the texts for domino QQ. They are numbers, and each name here tells what its text says. */
const DOMINO_TEXTS = { leaderboard: 'LB_02913', games: 'LB_02918', scores: 'LB_02915' };

/** An entry of the page's menu: the scores of some games, the prizes, or the rules. */
interface Selection {
  key: number;
  /** The text key of the entry's name. */
  name: string;
  /** The number of the board for `getLeaderBoardApi`; 5 asks for the newest board of each family, and 6 for none. */
  type: number;
  /** The games that count for the board. */
  games?: GameForm[];
}

/** The `key` of the menu entry that shows the prizes of all boards, without scores. */
const PRIZES = 5;
/** The `key` of the menu entry that shows the rules, without any board. */
const RULES = 6;

/** The entries of the page's menu, in their order. */
const SELECTIONS: Selection[] = [
  {
    key: 1,
    name: 'poker leaderboard',
    type: 1,
    games: [
      [GameType.Holdem1],
      [GameType.Holdem1, ALL_IN_OR_FOLD],
      [GameType.Holdem6],
      [GameType.Holdem6, ALL_IN_OR_FOLD],
      [GameType.Holdem3],
    ],
  },
  {
    key: 2,
    name: 'banker leaderboard',
    type: 3,
    games: [[GameType.RotatingBankerCeme], [GameType.FixedBankerCeme], [GameType.BankerPoker]],
  },
  {
    key: 3,
    name: 'round robin leaderboard',
    type: 2,
    games: [[GameType.PotCeme], [GameType.Masuk11], [GameType.PokerCeme]],
  },
  { key: 4, name: DOMINO_TEXTS.leaderboard, type: 4, games: [[GameType.DominoQQ]] },
  { key: PRIZES, name: 'current prizes details', type: 5 },
  { key: RULES, name: 'rules and regulations', type: 6 },
];
/** The text keys of the families of games whose prizes are listed, in the order of the boards. */
const FAMILIES = ['Poker Games', 'Banker Games', 'Round Robin Games', DOMINO_TEXTS.games];

/** The text keys of the rules. `computedTerms` fills in "(+CemeTurn+)" and the like. */
const TERMS = [
  'Poker Games scores will be based on the total of all types of Poker Games (excluding (+BankerPoker+), (+PokerPot+) & Tournament).',
  'Banker Games scores will be based on the total of (+CemeFixed+), (+CemeTurn+) and (+BankerPoker+).',
  'Round Robin Games scores will be based on the total of (+13Cards+), (+CemePot+) & (+PokerPot+).',
  DOMINO_TEXTS.scores,
  'Prizes will be awarded accordingly to the players’s leader board position at the end of the participating period.',
  'We will payout the prizes on the (+monthPayoutDay+) of the next month after all results have been tabulated and verified.',
  'Any forms of collusion to accumulate scores for the prizes will be reviewed and omitted to ensure fairness of the Leader Board.',
  'We reserve the right to suspend, discontinue, modify or remove a promotion at any time in its absolute discretion with immediate effect and without an obligation to provide notice.',
  'We reserve the right to review transactions and logs in its absolute discretion to detect and prevent any form of strategies not limited to colluding, use of third party software, fraudulent, unlawful, dishonest or improper activity; the Company shall be entitled to revoke such players to the promotion.',
];

function build(root: HTMLElement) {
  const find = finder(root);
  const months = root.querySelectorAll<HTMLButtonElement>('#leaderboardMonths button');
  let selected = SELECTIONS[0] as Selection;
  /** "current" for the scores of this month, "past" for those of the months before. */
  let showtype = 'current';

  const menu = dropDown<number>(select);
  root.querySelector('h1')?.after(menu.element);
  const boards = answerArea(find('#leaderboardBoards'), $app.gameList.getLeaderBoardApi, drawBoards);
  for (const button of months) {
    button.onclick = () => {
      showtype = button.value;
      show();
    };
  }
  select(selected.key);

  function select(chosen: number): void {
    selected = SELECTIONS.find(({ key }) => key === chosen) ?? selected;
    showTexts();
    void boards.ask(selected.type);
  }

  function show(): void {
    showTexts();
    boards.show();
  }

  function showTexts(): void {
    const { key, games } = selected;
    menu.show(
      SELECTIONS.map(({ key, name }) => ({ key, text: translate(name, 'upper') })),
      key,
    );
    for (const button of months) {
      button.classList.toggle('active', button.value === showtype);
      button.ariaPressed = String(button.value === showtype);
    }
    find('#leaderboardScores').hidden = !games;
    write(find('#leaderboardGames'), gameNames(games ?? []));
    find('#leaderboardPrizes').hidden = key !== PRIZES;
    write(find('#leaderBoardDate'), leaderBoardDate(new Date()));
    find('#leaderboardTerms').hidden = key !== RULES;
    find('#leaderboardTerms').replaceChildren(...computedTerms().map((term) => make('li', '', term)));
    find('#leaderboardBoards').hidden = key === RULES;
  }

  function drawBoards([thismonth, ...pastmonth]: LeaderBoard[]): Node[] {
    if (selected.key === PRIZES) {
      // For the prizes the boards are not those of months: there is one for each family of games.
      return [thismonth, ...pastmonth].map((board, index) => {
        const title = `${translate(FAMILIES[index])} ${translate('prize pool', 'capitalize')}`;
        return recordTable(heading(title, today()), detailscols, listOf(board?.data));
      });
    }
    if (showtype === 'current') return [recordTable(topPlayers(50, today()), scorecols, listOf(thismonth?.data))];
    if (!pastmonth.length) return [noRecords()];
    return pastmonth.map(({ year, month, data }) =>
      recordTable(topPlayers(10, `${getMonth(month)}-${year}`), scorecols, listOf(data).slice(0, 10)),
    );
  }

  function topPlayers(playersNum: number, updated: string): Node {
    const text = translate('List of top (+playersNum+) (+gameType+) players');
    return heading(fillPlain(text, { playersNum, gameType: translate(selected.name, 'upper') }), updated);
  }
  return { show };
}

const today = () => format_date(new Date(), 'DD-MMM-YYYY');

/** The title of a board, and the time of its last update: today, or the month of an old board. */
function heading(title: string, updated: string): Node {
  const update = make('small', 'soft', `${translate('list updated', 'capitalize')} : `, make('b', '', updated));
  return make('span', '', title, update);
}

/** The period of a month's scores, by any day of it: "1-Mar-2024 1000 hrs to 1-Apr-2024 1000 hrs (GMT +7)". */
export function leaderBoardDate(day: Date): string {
  const firstDay = (months: number) =>
    format_date(new Date(day.getFullYear(), day.getMonth() + months, 1), '1-MMM-YYYY 1000 hrs');
  return `${firstDay(0)} to ${firstDay(1)} (GMT +7)`;
}

/** The rules in the player's language, with all words filled in. */
function computedTerms(): string[] {
  const names = {
    CemeTurn: gameNames([[GameType.RotatingBankerCeme]]),
    CemeFixed: gameNames([[GameType.FixedBankerCeme]]),
    BankerPoker: gameNames([[GameType.BankerPoker]]),
    '13Cards': gameNames([[GameType.Masuk11]]),
    CemePot: gameNames([[GameType.PotCeme]]),
    DominoQQ: gameNames([[GameType.DominoQQ]]),
    PokerPot: gameNames([[GameType.PokerCeme]]),
    monthPayoutDay: translate('first week'),
  };
  return TERMS.map((term) => fillPlain(translate(term), names));
}

type Row = LeaderBoard['data'][number];

const rank: RecordColumn<Row> = {
  title: 'rank',
  kind: 'place',
  cell: (_, index) => make('b', index < 3 ? 'medal' : '', String(index + 1)),
};
const prize: RecordColumn<Row> = {
  title: 'prize',
  kind: 'amount',
  cell: ({ prize }) => ((prize ?? '') === '' ? '-' : checkNumCommas(prize)),
};
const scorecols: RecordColumn<Row>[] = [
  rank,
  {
    title: 'username',
    kind: 'player',
    cell: ({ name }) => `${lettersOf(name).slice(0, -3).join('')}***`.toUpperCase(),
  },
  { title: 'score', kind: 'amount', cell: ({ turnOver }) => String(turnOver) },
  prize,
];
const detailscols = [rank, prize];
