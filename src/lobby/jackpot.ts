import { $app } from '../app/app';
import { ALL_IN_OR_FOLD, GameType } from '../app/GameType';
import { lettersOf } from '../app/helpers/words';
import { listOf } from '../app/lists';
import { find, make, write } from '../app/pages/elements';
import { lobbyRoute } from '../app/pages/screens';
import { ajaxJsonp } from '../app/requests';
import { checkNumCommas, roundUpFixed } from '../app/texts/numbers';
import { translate } from '../app/texts/texts';
import type { GameId, HandRank } from '../wire/basics';
import type { JackpotBoard } from '../wire/http/lobby';
import { FooterTab, openPage } from './page';
import { answerArea } from './parts/answerArea';
import { dropDown } from './parts/dropDown';
import { type GameForm, gameNames } from './parts/gameNames';
import { type RecordColumn, recordTable } from './parts/records';

/** The page of those who won a jackpot: the latest of all, and the latest with each of the best hands. */
$app.routes.jackpot = async () => {
  const page = await openPage({
    key: 'jackpot',
    path: 'dist/html/lobby_jackpot.html',
    tab: FooterTab.lobby,
    back: lobbyRoute(),
    build,
  });
  page?.view.selectNav(GameType.Holdem1);
};

/** Games whose winners are shown together. */
interface Group {
  /** The game that stands for the group in requests. */
  gid: GameId;
  /** The text key by which the menu calls the games; without it, the first game's name. */
  name?: string;
  games: GameForm[];
  /** The hands whose boards come first. */
  patterns: HandRank[];
}

/** The key of the text "poker banker & pot". */
const POKER_BANKER_AND_POT = 'LB_02921';

/** The best hands of poker. Nothing in the client says which cards make the first one. */
const FLUSHES: HandRank[] = ['superRoyalFlush', 'royalFlush', 'straightFlush'];
/** The best hands of dominoes. */
const DOMINOES: HandRank[] = ['sixDewa', 'double', 'pureLarge', 'pureSmall'];

/** The choices of the page's menu, in their order. */
const GROUPS: Group[] = [
  { gid: GameType.Holdem1, games: [[GameType.Holdem1], [GameType.Holdem1, ALL_IN_OR_FOLD]], patterns: FLUSHES },
  { gid: GameType.Holdem3, games: [[GameType.Holdem3]], patterns: FLUSHES },
  { gid: GameType.Holdem6, games: [[GameType.Holdem6], [GameType.Holdem6, ALL_IN_OR_FOLD]], patterns: FLUSHES },
  {
    gid: GameType.Masuk11,
    games: [[GameType.Masuk11]],
    patterns: ['oneDragon', 'royalFlush', 'straightFlush', 'fourOfAKind'],
  },
  {
    gid: GameType.RotatingBankerCeme,
    name: 'ceme',
    games: [[GameType.RotatingBankerCeme], [GameType.FixedBankerCeme]],
    patterns: DOMINOES,
  },
  { gid: GameType.DominoQQ, games: [[GameType.DominoQQ]], patterns: DOMINOES },
  {
    gid: GameType.BankerPoker,
    name: POKER_BANKER_AND_POT,
    games: [[GameType.BankerPoker], [GameType.PokerCeme]],
    patterns: FLUSHES,
  },
];

function build(root: HTMLElement) {
  const menu = dropDown<GameId>(selectNav);
  root.querySelector('h1')?.after(menu.element);
  const boards = answerArea(
    find(root, '#jackpotBoards'),
    async (gid: GameId) => {
      const reply = await ajaxJsonp('getJackpotBoard.php', { gid }, { hidesProgress: true });
      return reply && sortJackpot(reply.boards ?? [], gid);
    },
    (sorted) => sorted.map(({ pattern, data }) => recordTable(patternText(pattern), columns, listOf(data))),
  );

  function selectNav(chosen: GameId): void {
    const choices = GROUPS.map(({ gid, name, games }) => ({
      key: gid,
      text: (name ? translate(name) : gameNames(games.slice(0, 1))).toUpperCase(),
    }));
    menu.show(choices, chosen);
    const games = GROUPS.find(({ gid }) => gid === chosen)?.games ?? [];
    write(root.querySelector('.page-title'), `${translate('Jackpot winners for')} ${gameNames(games)}`);
    void boards.ask(chosen);
  }
  return { selectNav };
}

/**
 * Sorts the boards of a game: first those of its best hands, last the one of the winners with any hand. The others keep
 * their order between them.
 */
export function sortJackpot(boards: readonly JackpotBoard[], game: GameId): JackpotBoard[] {
  const bestHands: string[] = GROUPS.find(({ gid }) => gid === game)?.patterns ?? [];
  const rank = ({ pattern }: JackpotBoard) => {
    if (pattern === 'all') return bestHands.length + 1;
    return bestHands.includes(pattern) ? bestHands.indexOf(pattern) : bestHands.length;
  };
  return [...boards].sort((a, b) => rank(a) - rank(b));
}

/** The name of the hand that has won a jackpot; for "all", the title of the board with the latest winners. */
function patternText(pattern: JackpotBoard['pattern']): string {
  return translate(pattern === 'all' ? 'recent 50 jackpot winners' : $app.getHandRankText(pattern), 'capitalize');
}

type Win = JackpotBoard['data'][number];

const columns: RecordColumn<Win>[] = [
  { title: 'no.', kind: 'place', cell: (_, index) => make('b', '', String(index + 1)) },
  { title: 'date & time', cell: ({ time }) => winTime(time) },
  { title: 'name', cell: ({ name }) => `${lettersOf(name).slice(0, 2).join('')}***` },
  { title: 'prize', cell: ({ pattern }) => patternText(pattern) },
  { title: 'win', kind: 'amount', cell: ({ win }) => checkNumCommas(roundUpFixed(win, 0)) },
];

/** Writes "2024-03-05 07:04:33" as 05/03/2024 07:04: the time of the service, wherever the player is. */
export const winTime = (time = '') => time.replace(/^(\d+)-(\d+)-(\d+) (\d+:\d+).*/, '$3/$2/$1 $4');
