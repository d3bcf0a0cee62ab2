import { $app } from '../../app/app';
import { ALL_IN_OR_FOLD, GameType } from '../../app/GameType';
import { make } from '../../app/pages/elements';
import { initialPage } from '../../app/pages/fragments';
import { translate } from '../../app/texts/texts';
import { pokerRanks } from '../../rounds/pokerRanks';
import { answerArea } from './answerArea';
import { dropDown } from './dropDown';
import { type GameForm, gameNames } from './gameNames';

/** The key of the text "tutorial". */
const TUTORIAL = 'LB_03427';

/** The games that have a tutorial, in the order of the menu. */
const GAMES: GameForm[] = [
  [GameType.Holdem1],
  [GameType.Holdem1, ALL_IN_OR_FOLD],
  [GameType.Holdem3],
  [GameType.Holdem6],
  [GameType.Holdem6, ALL_IN_OR_FOLD],
  [GameType.BankerPoker],
];

/** Shows the tutorials that come with the client: a page for each game, chosen from a menu. */
export function gameGuides(root: HTMLElement) {
  const content = make('div', 'guide');
  const menu = dropDown<number>(selectNav);
  root.append(menu.element, content);
  const { ask } = answerArea(content, fetchGuide, (guide) => [guide]);

  function selectNav(index: number): void {
    const titles = GAMES.map((game) => `${gameNames([game])} ${translate(TUTORIAL)}`.toUpperCase());
    menu.show(
      titles.map((text, key) => ({ key, text })),
      index,
    );
    void ask(index);
  }
  return { selectNav };
}

/**
 * Fetches the tutorial of a game, by its index in `GAMES`, and fills in its cards and hand ranks. Its own text is in
 * English only.
 */
async function fetchGuide(index: number): Promise<HTMLElement | undefined> {
  const [gid, aof = 0] = GAMES[index] ?? [GameType.Holdem1];
  const key = `g${gid}-${aof}-tutorial-en`;
  const guide = await initialPage(key, `dist/html/game_tutorials/${key}.html`);
  for (const list of guide?.querySelectorAll('.hand-ranks') ?? []) {
    list.replaceChildren(...handRanks(list.classList.contains('short-deck')));
  }
  for (const element of guide?.querySelectorAll<HTMLElement>('[data-cards]') ?? []) {
    element.replaceChildren(...(element.dataset.cards ?? '').split(' ').map(cardOf));
  }
  return guide;
}

/** The ranks of hands, the best first, each with cards as an example. */
function handRanks(isShortDeck: boolean): HTMLElement[] {
  return pokerRanks(isShortDeck).map(([rank, cards]) => {
    const example = make('div');
    example.dataset.cards = cards;
    return make('li', '', make('b', '', translate($app.getHandRankText(rank), 'capitalize')), example);
  });
}

/** Writes "10♥" as a small card. */
function cardOf(card: string): HTMLElement {
  const suit = card.slice(-1);
  // The character behind the suit asks for a plain letter, where some phones would draw a coloured picture.
  const asText = `${suit}\uFE0E`;
  return make('span', '♥♦'.includes(suit) ? 'small-card red' : 'small-card', card.slice(0, -1), make('i', '', asText));
}
