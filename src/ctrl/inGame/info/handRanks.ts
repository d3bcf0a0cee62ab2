import { $app } from '../../../app/app';
import { GameType } from '../../../app/GameType';
import { make } from '../../../app/pages/elements';
import { translate } from '../../../app/texts/texts';
import { pointsText } from '../../../rounds/hands';
import { aliasOf } from '../../../rounds/pictures';
import { pokerRanks } from '../../../rounds/pokerRanks';
import { cardsPicture } from '../../../rounds/rows';

/** A hand: its text key or its points, the cards of an example, and what it pays. */
type Rank = [name: string | number, cards: string, pays?: string];

interface Ranking {
  /** The text key of the heading. */
  title?: string;
  notes?: string[];
  /** The hands, the best first. */
  ranks: Rank[];
}

/**
 * The hands of poker, the best first; with `isShort` in the order of the short deck. `pays` tells what each pays, and
 * under `others` what all the rest pay.
 */
function poker(isShort: boolean, pays: Record<string, string> = {}): Rank[] {
  return pokerRanks(isShort).map(([rank, cards]) => [$app.getHandRankText(rank), cards, pays[rank] ?? pays.others]);
}

/** Examples of hands of three cards in games that count their points, the best first. */
const OF_THREE: Rank[] = [
  ['3 Of A Kind', 'A♠ A♥ A♣'],
  ['3 pictures', 'K♠ Q♥ J♣'],
  [9, 'K♦ 4♠ 5♥'],
  [5, '8♣ 6♦ A♥'],
  [0, 'Q♠ 7♥ 3♣'],
];
/** Examples of hands of two cards, the best first. */
const OF_TWO: Rank[] = [
  ['pair', 'K♠ K♦'],
  [9, '4♣ 5♥'],
  [5, '8♠ 7♦'],
  [0, 'Q♥ 10♣'],
];
/** Examples of hands of a single card, the best first. */
const OF_ONE: Rank[] = [
  [9, '9♥'],
  [1, 'A♠'],
  [0, 'K♣'],
];

/** The points that a hand wins, with a word that tells them from those that the cards add up to. */
const wins = (points: number) => `${translate('win', 'capitalize')} ${pointsText(points)}`;

/** The special hands, which count as a whole in place of their tiers, each with all the cards that a player holds. */
const combos = (ranks: Rank[], ...notes: string[]): Ranking => ({
  title: 'special combos',
  ranks,
  notes: [...notes, '* Claims are subjected to ranking hierarchy', '* Similar ranking claims will result in a tie'],
});

/** The hands of a tier, each with the words that it wins a point. */
const tier = (title: string, ranks: Rank[]): Ranking => ({
  title,
  ranks: ranks.map(([name, cards]) => [name, cards, wins(1)]),
});

function rankingsOf(gameId: number): Ranking[] {
  const fourOfAKind = (otherCards: string): Rank => ['four of a kind', `9♠ 9♥ 9♦ 9♣ ${otherCards}`, wins(6)];
  const eightCardCombos = combos([fourOfAKind('K♠ 7♥ 4♦ 2♣'), ['four pairs', 'K♠ K♥ 9♦ 9♣ 6♠ 6♥ 3♦ 3♣', wins(4)]]);
  switch (gameId) {
    case GameType.Holdem1:
    case GameType.Holdem3:
      return [{ ranks: poker(false) }];
    case GameType.Holdem6:
    case GameType.Holdem10:
      return [{ ranks: poker(true) }];
    case GameType.Banker6plus: {
      const pays = { royalFlush: 'x5', straightFlush: 'x5', fourOfAKind: 'x4', flush: 'x3', fullHouse: 'x2' };
      return [{ ranks: poker(true, { ...pays, others: 'x1' }) }];
    }
    case GameType.videoPoker:
      // The last two hands are a pair and a high card. Here only a pair of jacks or better counts.
      return [{ ranks: [...poker(false).slice(0, 8), ['jacks or better', 'J♠ J♥ 9♦ 6♣ 3♠']] }];
    case GameType.Masuk2: {
      const sixCardCombos = combos([fourOfAKind('K♠ 4♦'), ['triple pairs', 'K♠ K♥ 9♦ 9♣ 3♠ 3♥', wins(4)]]);
      return [tier('tier 1', OF_ONE), tier('tier 2', OF_TWO), tier('tier 3', OF_THREE), sixCardCombos];
    }
    case GameType.Masuk5:
      return [tier('tier 1', OF_TWO), tier('tier 2', OF_THREE), tier('tier 3', OF_THREE), eightCardCombos];
    case GameType.Masuk7: {
      const ranks: Rank[] = [
        ['three of a kind', 'Q♠ Q♥ Q♦'],
        ['one pair', 'A♠ A♥ J♣'],
        ['high card', 'A♣ Q♦ 8♥'],
      ];
      return [tier('respective tiers', ranks), eightCardCombos];
    }
    case GameType.Masuk9:
      return [{ ranks: OF_THREE }];
    case GameType.Masuk8:
    case GameType.BankerSKP: {
      const ranks: Rank[] = [
        ['4 of a Kind', '9♠ 9♥ 9♦ 9♣', wins(5)],
        // Two eights and two twos are a special hand only at tables in the 82 mode.
        ['82 gong', '8♠ 8♥ 2♦ 2♣', wins(4)],
        ['king kong', 'K♠ Q♥ Q♦ J♣', wins(4)],
        ['po po', '7♠ 7♥ 4♦ 4♣', wins(3)],
      ];
      return [tier('respective tiers', OF_TWO), combos(ranks, '* 82 is considered 0 points without 82 Mode')];
    }
    case GameType.Masuk11: {
      const ranks: Rank[] = [
        ['one dragon', 'A♠ 2♥ 3♦ 4♣ 5♠ 6♥ 7♦ 8♣ 9♠ 10♥ J♦ Q♣ K♠', wins(13)],
        ['six pairs', 'A♠ A♥ Q♦ Q♣ 9♠ 9♥ 7♦ 7♣ 5♠ 5♥ 3♦ 3♣ K♠', wins(4)],
      ];
      return [tier('respective tiers', poker(false)), combos(ranks)];
    }
    default:
      // For all other games no hands are shown, whether they rank them or not.
      return [];
  }
}

/** The hands of a game from the best to the worst, in pictures of this card style. */
export function handRanks(gameId: number, style: number): HTMLElement[] {
  const item = ([name, cards, pays = '']: Rank) => {
    const text = typeof name === 'number' ? pointsText(name) : translate(name, 'capitalize');
    const about = make('div', '', make('b', '', text), make('small', 'soft', pays));
    return make('li', '', about, cardsPicture(cards.split(' ').map(aliasOf), style));
  };
  return rankingsOf(gameId).flatMap(({ title, ranks, notes = [] }) => [
    ...(title ? [make('h3', 'group-title', translate(title, 'capitalize'))] : []),
    make('ol', 'ranks', ...ranks.map(item)),
    ...notes.map((note) => make('p', 'footnote', translate(note))),
  ]);
}
