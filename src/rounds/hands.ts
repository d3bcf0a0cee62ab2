import { $app } from '../app/app';
import { isSet } from '../app/flags';
import { GameType, gamesOf, isGame } from '../app/GameType';
import { listOf } from '../app/lists';
import { plainly } from '../app/plainly';
import { translate } from '../app/texts/texts';
import type { RoundDetail, RoundRecord } from '../wire/http/inGame';
import type { Piece } from './pictures';

/** A player of a finished round. Any part of his record may be missing. */
export interface RoundPlayer {
  name: string;
  head: string;
  detail: Partial<RoundDetail>;
}

/** What a player held in a finished round, whatever the game. */
export interface Hand {
  kind: 'cards' | 'tiles';
  /** The tiers, the top one first, or domino qq's pairs, each with its worth. Other cards or tiles are one group. */
  groups: { pieces: Piece[]; label: string }[];
  /** The words for what the whole hand is worth, and for a fold: "Full House", "9 Pts", "Six Dewa · Fold". */
  worth: string;
}

export function playersOf(record: Partial<RoundRecord>): RoundPlayer[] {
  return listOf(record.players).map((player) => {
    const { name = '', head = '', detail = {} } = plainly<Partial<RoundPlayer> | null>(player) ?? {};
    return { name, head, detail };
  });
}

/** The family by which the hands of a game are read: "masuk" for one that belongs to neither of the others. */
export function familyOf(gameId: number): 'poker' | 'domino' | 'masuk' {
  const isIn = (games: readonly number[]) => games.includes(gameId);
  return isIn($app.pokerGameIds) ? 'poker' : isIn($app.cemeGameIds) ? 'domino' : 'masuk';
}

export function handOf(gameId: number, detail: RoundPlayer['detail']): Hand {
  return { poker: pokerHand, domino: dominoHand, masuk: masukHand }[familyOf(gameId)](gameId, detail);
}

/** The five cards in the middle; those that never came lie face down. */
export const boardOf = (players: readonly RoundPlayer[]) => filled(listOf(players[0]?.detail.commonCards), 5);

/** Pieces for so many places; a place without one is undefined, and shows a back. */
const filled = (pieces: readonly Piece[], length: number): Piece[] =>
  Array.from({ length }, (_, index) => pieces[index]);

/** The numbers of a player's cards or tiles. Records have them plain, or as objects. */
const piecesOf = ({ cards }: RoundPlayer['detail']): Piece[] =>
  listOf<{ alias: number } | number>(cards).map((card) => (typeof card === 'object' ? card?.alias : card));

/** The words for the rank of a hand, by its name in records; empty when the hand has none. */
function rankText(cardType: string | undefined): string {
  const key = cardType && cardType !== 'none' ? $app.getHandRankText(cardType) : '';
  return translate(key, 'capitalize');
}

/** Writes points, "9 Pts"; empty when they are missing. */
export function pointsText(points: number | string | undefined): string {
  return points == null ? '' : `${points} ${translate(Math.abs(Number(points)) > 1 ? 'pts' : 'pt', 'capitalize')}`;
}

/** The names that records have for the ranks of poker, and for a folded hand. Other names are not shown. */
const POKER_RANKS =
  /^(royalFlush|straightFlush|fourOfAKind|flush|fullHouse|straight|threeOfAKind|twoPair|pair|onePair|highCard|Fold)$/;

function pokerHand(gameId: number, detail: RoundPlayer['detail']): Hand {
  const { selfCards, cardType = '' } = detail;
  const cards = isGame(gameId, 'BankerPoker', 'PokerCeme') ? piecesOf(detail) : listOf(selfCards);
  const groups = [{ pieces: filled(cards, isGame(gameId, 'Holdem3') ? 4 : 2), label: '' }];
  return { kind: 'cards', groups, worth: POKER_RANKS.test(cardType) ? rankText(cardType) : '' };
}

/** The hand of a game with tiles. At domino qq they form two pairs, each with points of its own. */
function dominoHand(gameId: number, detail: RoundPlayer['detail']): Hand {
  const tiles = piecesOf(detail);
  if (!isGame(gameId, 'DominoQQ')) {
    return { kind: 'tiles', groups: [{ pieces: filled(tiles, 2), label: '' }], worth: pointsText(detail.point) };
  }
  const special = rankText(detail.cardType);
  const groups = [0, 1].map((pair) => ({
    pieces: filled(tiles.slice(2 * pair), 2),
    label: special ? '' : pointsText(listOf(detail.scores)[pair]),
  }));
  const fold = isSet(detail.isFold) ? translate('Fold', 'capitalize') : '';
  return { kind: 'tiles', groups, worth: [special, fold].filter(Boolean).join(' · ') };
}

/**
 * The number of cards in each tier, the top one first, by game. At 5KP and banker 5KP, one of the five cards is in no
 * tier.
 */
const TIERS: Record<number, number[]> = {
  [GameType.Masuk2]: [1, 2, 3],
  [GameType.Masuk5]: [2, 3, 3],
  [GameType.Masuk7]: [2, 3, 3],
  [GameType.Masuk8]: [2, 2],
  [GameType.Masuk9]: [3],
  [GameType.Masuk11]: [3, 5, 5],
  [GameType.BankerSKP]: [2, 2],
  [GameType.GKP]: [2, 2],
  [GameType.BankerGKP]: [2, 2],
};

/** The games whose records tell a tier's worth by a key or in points; the others bring the text. */
const WITH_TIER_KEYS: number[] = gamesOf('Masuk8', 'Masuk9', 'BankerSKP', 'GKP', 'BankerGKP');

/** The hand of a game of the family "masuk", with or without tiers. Records have the bottom tier first. */
function masukHand(gameId: number, detail: RoundPlayer['detail']): Hand {
  if (!TIERS[gameId] && !detail.levelCards) return plainHand(detail);
  const cards = listOf(detail.levelCards).toReversed();
  const types = listOf(detail.levelTypes).toReversed();
  const groups = (TIERS[gameId] ?? [Math.max(2, cards.length)]).map((size, tier) => ({
    pieces: filled(cards.splice(0, size), size),
    label: WITH_TIER_KEYS.includes(gameId) ? tierText(types[tier]) : String(types[tier] ?? ''),
  }));
  return { kind: 'cards', groups, worth: '' };
}

/** The hand of a game without tiers: whatever its record has. At ggniu that is the points of a card, not the card. */
function plainHand(detail: RoundPlayer['detail']): Hand {
  const cards = piecesOf(detail);
  const worth = rankText(detail.cardType) || pointsText(detail.point);
  const groups = cards.length || !worth ? [{ pieces: filled(cards, Math.max(2, cards.length)), label: '' }] : [];
  return { kind: 'cards', groups, worth };
}

/** The text keys for what a tier is worth, by the keys in records. */
const TIER_TYPES = new Map([
  ['4OfAKind', '4 of a Kind'],
  ['kingKong', 'king kong'],
  ['poPo', 'po po'],
  ['pair', 'pair'],
  ['3OfAKind', '3 Of A Kind'],
  ['3Picture', '3 pictures'],
  ['straightFlush', 'straight flush'],
]);

/** The words for what a tier is worth, by its key or its points in records. */
function tierText(type: string | null | undefined): string {
  if (type == null || type === '') return '';
  if (type === '8/2') return `82 ${translate('special', 'capitalize')}`;
  return translate(TIER_TYPES.get(type), 'capitalize') || pointsText(type);
}

/**
 * A player's points against all opponents in each of three tiers, the top one first. The points of a claim, which is
 * for the whole hand, count in the last number.
 */
export function tierPoints({ other }: RoundPlayer['detail']): number[] {
  const whole = (points: unknown) => Math.trunc(Number(points)) || 0;
  return [0, 1, 2].map((tier) =>
    listOf(other).reduce((sum, opponent) => {
      const claimed = tier === 2 ? whole(opponent?.comboWin) : 0;
      return sum + whole(listOf(opponent?.levelWin).toReversed()[tier]) + claimed;
    }, 0),
  );
}
