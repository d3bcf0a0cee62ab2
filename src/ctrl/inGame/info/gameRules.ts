import { showNotice } from '../../../app/dialogs/notices';
import { GameType, TAMBOLA } from '../../../app/GameType';
import { make } from '../../../app/pages/elements';
import { getDefaultLanguage } from '../../../app/texts/texts';
import { aliasOf } from '../../../rounds/pictures';
import { cardsPicture } from '../../../rounds/rows';

/*
 * Games share most of their rules, so a language has each paragraph once, in "rules/". A game's page is the names of
 * its paragraphs under four headings; cards among them are a picture, with "|" between the groups.
 */

/** The names of the paragraphs on the page of a game, by heading. */
type Page = Record<'aim' | 'play' | 'result' | 'chips', string[]>;

/** The cards of a hand of hold'em: two of the player, and five that all share. */
const HOLDEM_CARDS = 'A♠ K♠|Q♠ 7♦ J♠ 9♣ 10♠';

/**
 * The page of a game of the hold'em family. `forced` is the paragraph about its blinds or antes, `limit` the one about
 * the size of a raise.
 */
const poker = (aim: string[], forced: string, limit: string, result: string[] = []): Page => ({
  aim,
  play: [forced, 'streets', 'moves', limit],
  result: ['showdown', ...result],
  chips: ['sidePots', 'fee'],
});

/** The page of a game in which cards are laid into tiers. `worth` has the paragraphs about what hands are worth. */
const tiers = (deal: string[], worth: string[]): Page => ({
  aim: ['tiersAim'],
  play: [...deal, 'arrange'],
  result: [...worth, 'compare', 'claims'],
  chips: ['perPoint', 'fee'],
});

/** The paragraphs about hands that are worth their points. */
const BY_POINTS = ['points', 'pointsSpecial'];
/** The paragraphs about four cards that are laid into two tiers. */
const TWO_TIERS = ['deal4', '4♣ 3♥|K♠ K♦', 'order'];
const BANK_CHIPS = ['bankShort', 'fee'];

export const RULE_PAGES: Record<number, Page> = {
  [GameType.Holdem1]: poker(['holdemAim', HOLDEM_CARDS], 'blinds', 'noLimit'),
  [GameType.Holdem3]: poker(['omahaAim', 'A♠ K♠ 8♥ 8♦|Q♠ J♠ 10♠'], 'blinds', 'potLimit'),
  [GameType.Holdem6]: poker(['holdemAim', HOLDEM_CARDS, 'deck6'], 'ante', 'noLimit', ['shortRanks']),
  [GameType.Holdem10]: poker(['holdemAim', HOLDEM_CARDS, 'deck5'], 'ante', 'noLimit', ['shortRanks']),
  [GameType.Masuk2]: tiers(['deal6', '9♥|4♣ 5♥|K♠ Q♥ J♣'], BY_POINTS),
  [GameType.Masuk5]: tiers(['deal8', '4♣ 5♥|K♦ 6♠ 2♥|K♠ Q♥ J♣'], BY_POINTS),
  [GameType.Masuk7]: tiers(['deal8', 'A♣ 5♥|8♦ 8♠ 2♥|Q♠ Q♥ Q♣', 'order'], ['pokerTiers']),
  [GameType.Masuk8]: tiers(TWO_TIERS, BY_POINTS),
  [GameType.Masuk11]: tiers(['deal13', 'A♣ 9♦ 4♥|K♦ K♣ 8♠ 8♥ 2♣|Q♠ J♠ 7♠ 5♠ 3♠', 'order'], ['pokerTiers']),
  [GameType.Masuk9]: {
    aim: ['switchAim', 'K♦ 4♠ 5♥'],
    play: ['switch'],
    result: BY_POINTS,
    chips: ['perPoint', 'fee'],
  },
  [GameType.ggniu]: {
    aim: ['niuAim'],
    play: ['niuBid', 'niuBet'],
    result: ['niuPoints', 'niuCombos', 'niuModes'],
    chips: ['niuPay', ...BANK_CHIPS],
  },
  [GameType.Banker6plus]: {
    aim: ['bankAim', 'deck6'],
    play: ['bankBet', 'bankDeal', HOLDEM_CARDS, 'sideBets'],
    result: ['shortRanks', 'bankTimes'],
    chips: BANK_CHIPS,
  },
  [GameType.BankerSKP]: {
    aim: ['bankAim'],
    play: ['bankBet', ...TWO_TIERS, 'arrange', 'sideBets'],
    result: [...BY_POINTS, 'bankTiers'],
    chips: BANK_CHIPS,
  },
  [GameType.videoPoker]: {
    aim: ['machineAim'],
    play: ['machinePlay', 'J♠ J♥ 9♦ 6♣ 3♠'],
    result: ['machinePay'],
    chips: ['machineDouble'],
  },
  [TAMBOLA]: { aim: ['tambolaAim'], play: ['tambolaPlay'], result: ['tambolaPatterns'], chips: ['tambolaPrizes'] },
};

/** The paragraphs by language, in files that are fetched when they are needed. */
const languages = import.meta.glob<Record<string, string>>('./rules/*.json', { import: 'default' });

const isPicture = (part: string) => /[♠♥♦♣]/.test(part);

/**
 * The rules of a game. They are in English where the player's language has none at all, and empty where it has none for
 * this game or they can't be fetched.
 */
export async function gameRules(gameId: number, cardStyle: number): Promise<HTMLElement[]> {
  const fetchTexts = languages[`./rules/${getDefaultLanguage()}.json`] ?? languages['./rules/en.json'];
  const texts = await fetchTexts?.().catch(() => {
    showNotice({ msg: 'Failed to load data. Please try again later.', class: 'warn' });
  });
  const page = RULE_PAGES[gameId];
  if (!page || !texts || !page.aim.every((part) => isPicture(part) || texts[part])) return [];
  const picture = (cards: string) =>
    make('div', 'example', ...cards.split('|').map((group) => cardsPicture(group.split(' ').map(aliasOf), cardStyle)));
  return Object.entries(page).flatMap(([heading, parts]) => [
    make('h3', 'group-title', texts[heading] ?? ''),
    ...parts.map((part) => (isPicture(part) ? picture(part) : make('p', '', texts[part] ?? ''))),
  ]);
}
