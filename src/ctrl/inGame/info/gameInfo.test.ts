import { beforeAll, expect, test, vi } from 'vitest';
import { clearModalBody, hideDlgOther, iniDialogs } from '../../../app/dialogs/dialogs';
import { GameType, gamesOf, TAMBOLA } from '../../../app/GameType';
import { make } from '../../../app/pages/elements';
import { setDefaultLanguage } from '../../../app/texts/texts';
import { read, setPage } from '../../../testing/page';
import type { GameId } from '../../../wire/basics';
import { showGameInfo } from './gameInfo';
import { gameRules, RULE_PAGES } from './gameRules';
import { handRanks } from './handRanks';
import { insuranceRules } from './insuranceRules';

/** The odds of insurance for two and for four players, by the number of outs. Hold'em shows only those for two. */
const insurance = { p2: { turn: { 1: 30, 2: 15, 3: 1, 4: 0.5, 5: 0.4 } }, p4: { turn: { 1: 9 }, river: { 1: 8 } } };

const CARD_STYLE = 1;

beforeAll(() => setPage({ 'getInsurance.php': () => ({ insurance }) }));

test.each(['en', 'cn', 'tw', 'id', 'th', 'vi', 'ko', 'pt'])(
  'in the language "%s" no game lacks a paragraph or a card of its rules',
  async (language) => {
    setDefaultLanguage(language);
    for (const gameId of Object.keys(RULE_PAGES).map(Number)) {
      const page = (await gameRules(gameId, CARD_STYLE)).map(read);
      // Only the English texts have the rules of tambola. Korean and Portuguese players read the English rules of all
      // games.
      expect(page.length > 0, `game ${gameId}`).toBe(gameId !== TAMBOLA || ['en', 'ko', 'pt'].includes(language));
      // A card that does not exist reads as "?".
      expect(page.filter((part) => !part || part.includes('?'))).toEqual([]);
    }
  },
);

test('every hand has a picture, and in the short deck a flush comes before a full house', () => {
  const textOf = (gameId: number) => handRanks(gameId, CARD_STYLE).map(read).join();
  for (const gameId of gamesOf(
    'Holdem1',
    'Masuk2',
    'Holdem3',
    'Masuk5',
    'Holdem6',
    'Masuk7',
    'Masuk8',
    'Masuk9',
    'Holdem10',
    'Masuk11',
    'Banker6plus',
    'BankerSKP',
    'videoPoker',
  ))
    expect(textOf(gameId)).toMatch(/^[^?]+$/);
  // The ace of diamonds tells the flush from the straight flush, which comes before both hands.
  expect(textOf(GameType.Holdem3)).toMatch(/Full House.*Flush A♦/);
  expect(textOf(GameType.Holdem10)).toMatch(/Flush A♦.*Full House/);
});

test('the odds of insurance stand in two columns, or by the number of players', async () => {
  const [holdem, short] = gamesOf('Holdem1', 'Holdem6').map((gameId) => make('div', '', ...insuranceRules(gameId)));
  const rows = (page?: HTMLElement) => [...page!.querySelectorAll('tbody tr')].map(read);
  await vi.waitFor(() => expect(rows(holdem)).toEqual(['1 30 4 0.5', '2 15 5 0.4', '3 1']));
  // Odds below 1 are dimmed.
  expect([...holdem!.querySelectorAll('.dark')].map(read)).toEqual(['0.5', '0.4']);
  // The third button is for four players.
  await vi.waitFor(() => short!.querySelectorAll('button')[2]!.click());
  expect(rows(short)).toEqual(['1 9 8']);
});

test('the third tab shows only where it has something to explain, whatever was explained before', async () => {
  await iniDialogs();
  const tabs = async (gameId: GameId) => {
    const closed = showGameInfo(gameId, 0);
    const list = await vi.waitUntil(() => document.querySelector('.modal-body [role="tablist"]'));
    const shown = [...list.querySelectorAll<HTMLElement>('button:not([hidden])')].map((tab) => tab.dataset.i18n);
    void hideDlgOther();
    await closed;
    clearModalBody(list.closest<HTMLElement>('[role="dialog"]')!);
    return shown;
  };
  const two = ['hand ranks', 'game rules'];
  expect(await tabs(GameType.Holdem1)).toEqual([...two, 'insurance']);
  expect(await tabs(GameType.PotCeme)).toEqual(two);
  expect(await tabs(GameType.Masuk2)).toEqual([...two, 'mode info']);
  expect(await tabs(GameType.DominoQQ)).toEqual(two);
});
