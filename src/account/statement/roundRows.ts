import { isSet } from '../../app/flags';
import { GameType, gamesOf, isGame, MiniGameType, tellsOfBanker } from '../../app/GameType';
import { sameId } from '../../app/ids';
import { listOf } from '../../app/lists';
import { make } from '../../app/pages/elements';
import { getOrdinal } from '../../app/texts/dates';
import { checkNumCommas, roundDownFixed, roundTo } from '../../app/texts/numbers';
import { cap, translate, upper } from '../../app/texts/texts';
import { colouredBy, type Figure } from '../../rounds/figures';
import { boardOf, handOf, playersOf, type RoundPlayer } from '../../rounds/hands';
import { cardsPicture, handPicture, seatRow } from '../../rounds/rows';
import type { RoundRecord } from '../../wire/http/inGame';
import { miniGameResultBlock } from './miniGames';
import { sheet } from './sheet';
import { CARD_STYLE, smallText, statementAmount } from './words';

/** The keys of the texts for matches of ludo. They are numbers, and each name here tells what its text says. */
const LUDO_TEXTS = {
  rank: 'GM_03049',
  killsDeathsSteps: 'GM_03048',
  surrendered: 'GM_03077',
  potResult: 'GM_03047',
  tie: 'GM_03076',
  walletResult: 'GM_03046',
  abbreviations: 'GM_03045',
};

/**
 * The games with cards that all players share. 5+ hold'em and banker 6+ are not here: a statement shows none of their
 * rounds.
 */
const WITH_BOARD: number[] = gamesOf('Holdem1', 'Holdem3', 'Holdem6', 'BankerPoker', 'PokerCeme');
const WITH_TILES: number[] = gamesOf('PotCeme', 'RotatingBankerCeme', 'FixedBankerCeme', 'DominoQQ');
/** The masuk games. 5KP and its banker games have tiers too, but a statement shows none of their rounds. */
const WITH_TIERS: number[] = gamesOf('Masuk2', 'Masuk5', 'Masuk7', 'Masuk8', 'Masuk9', 'Masuk11');

/** The rows of a round in a statement, which names no players. A game whose rounds statements can't show has none. */
export function statementRoundRows(record: Partial<RoundRecord>, gameId: number): HTMLElement[] {
  const players = playersOf(record);
  const self = players.find(({ detail }) => isSet(detail.isSelf));
  if (!players.length) return [];
  if (gameId === GameType.LudoKing) return standings(players);
  if (gameId >= MiniGameType.bigSmall && gameId <= MiniGameType.blackjack) return self ? miniGame(gameId, self) : [];
  if (![...WITH_BOARD, ...WITH_TILES, ...WITH_TIERS].includes(gameId)) return [];

  const rows = players.map((player) => {
    const hand = handOf(gameId, player.detail);
    const result = tellsOfBanker(gameId) ? resultAgainst(player, self) : [];
    return seatRow(player, [seatLine(player, gameId)], handPicture(hand, CARD_STYLE), result);
  });
  if (!WITH_BOARD.includes(gameId)) return rows;
  const board = cardsPicture(boardOf(players), CARD_STYLE);
  return [make('li', 'round-middle', board, translate('community cards', 'upper')), ...rows];
}

/** The number of a player's seat. In a statement its id may be longer: then the last two digits count. */
const seatOf = ({ detail }: RoundPlayer) => (detail.seatId == null ? '-' : detail.seatId % 100);
const selfMark = ({ detail }: RoundPlayer) => (isSet(detail.isSelf) ? `(${cap('self')})` : '');

/** The number of a seat, and below it its position or that it is the banker's. */
function seatLine(player: RoundPlayer, gameId: number): HTMLElement {
  const { isBanker, seatName = '' } = player.detail;
  const position = isGame(gameId, 'Holdem1', 'Holdem3', 'Holdem6') ? seatName : '';
  // Ceme pot has no banker. Should a record mark one all the same, the statement shows what the record says.
  const note = (isGame(gameId, 'PotCeme') || tellsOfBanker(gameId)) && isSet(isBanker) ? cap('banker') : position;
  return make('div', '', make('b', '', `${cap('seat')} ${seatOf(player)} ${selfMark(player)}`), smallText(note));
}

/**
 * What `self`, whose statement it is, has won or lost: in his own row by the whole round, in any other by his bet with
 * that player, after tax. His `sideBetList` names the player by the number of the seat; without an entry it is a dash.
 */
function resultAgainst(player: RoundPlayer, self: RoundPlayer | undefined): (HTMLElement | string)[] {
  const bet = listOf(self?.detail.sideBetList).find((each) => sameId(each?.seatId, seatOf(player)));
  const amount = player === self ? player.detail.win : bet && roundTo(bet.win - (bet.tax ?? 0), 2);
  if (amount == null) return ['-'];
  const outcome = amount > 0 ? 'win' : amount < 0 ? 'lose' : 'tie';
  return [make('small', '', colouredBy(amount, cap(outcome))), statementAmount(amount)];
}

/** The result of a round of the mini-game, and the player's bets. */
function miniGame(gameId: number, { detail }: RoundPlayer): HTMLElement[] {
  const bets = sheet({
    name: 'bets',
    items: listOf(detail.bet).filter(Boolean),
    mayBeEmpty: true,
    columns: [
      { title: cap('bet types'), cell: ({ typeName }) => String(typeName ?? '') },
      { title: cap('win loss'), isAmount: true, cell: ({ win }) => statementAmount(win) },
    ],
  });
  return [miniGameResultBlock(gameId, detail), make('li', '', bets)];
}

/** The table of a match of ludo. Its record has the players in the order of their ranks. */
function standings(players: RoundPlayer[]): HTMLElement[] {
  const rankAt = (index: number) => Number(players[index]?.detail.rank);
  const isTied = (index: number) => [index - 1, index + 1].some((neighbour) => rankAt(neighbour) === rankAt(index));
  const wonOrLost = (amount: Figure) =>
    amount == null ? '-' : colouredBy(amount, Number(amount) > 0 ? '+' : '', checkNumCommas(roundDownFixed(amount, 0)));
  const table = sheet<RoundPlayer>({
    name: 'standings',
    items: players,
    columns: [
      {
        title: upper(LUDO_TEXTS.rank),
        cell: (player, index) => [rankAt(index) ? getOrdinal(rankAt(index)) : '-', smallText(selfMark(player))],
      },
      {
        title: upper(LUDO_TEXTS.killsDeathsSteps),
        cell: ({ detail: { kills, deaths, steps, isSurrender } }) => [
          [kills, deaths, steps].map((count) => count ?? '-').join('/ '),
          smallText(isSet(isSurrender) ? upper(LUDO_TEXTS.surrendered) : ''),
        ],
      },
      {
        title: upper(LUDO_TEXTS.potResult),
        isAmount: true,
        cell: ({ detail }, index) => [
          wonOrLost(detail.potWinNet),
          smallText(isTied(index) ? `(${upper(LUDO_TEXTS.tie)})` : ''),
        ],
      },
      { title: upper(LUDO_TEXTS.walletResult), isAmount: true, cell: ({ detail }) => wonOrLost(detail.walletWinNet) },
    ],
  });
  const selfIndex = players.findIndex(({ detail }) => isSet(detail.isSelf));
  table.querySelectorAll('tbody tr')[selfIndex]?.classList.add('self');
  return [make('li', '', table), make('li', 'round-middle', translate(LUDO_TEXTS.abbreviations))];
}
