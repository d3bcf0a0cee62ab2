/*
 * Checks the catalogue through `$app`. Importing `./catalogue` puts its functions there and fills
 * `GamesEnum`; `speak` then loads the texts of a language and switches to it. The tests share this
 * one `$app`, so one that changes the language has to put English back for those after it.
 */
import { beforeAll, expect, it } from 'vitest';
import { languageFile } from '../../lang/files';
import { $app } from '../app';
import './catalogue';
import { GameType, MiniGameType, TAMBOLA } from '../GameType';
import { changeLanguage, initTexts } from './texts';

/**
 * Cuts the 11 characters of `langJson = ` off, so that the rest parses as JSON. Where there is no
 * file, `JSON.parse` gets an empty text and throws.
 */
const speak = (code: string) => {
  initTexts(JSON.parse((languageFile(code) ?? '').slice('langJson = '.length)));
  changeLanguage(code);
};

beforeAll(() => speak('en'));

// Without a `nameCase`, only the first character of each word can be a capital: "4KP", the English name of 4 treasures,
// becomes "4kp".
it.each([
  [GameType.Holdem1, 0, "Hold'em", 'NLH'],
  [GameType.Holdem1, 1, "AOF Hold'em", 'AOF NLH'],
  [GameType.Masuk8, 0, '4kp', '4KP'],
  [GameType.DominoQQ, 0, 'Domino QQ', 'DOMINO QQ'],
  [GameType.PokerCeme, 0, 'Poker Pot', 'POKER POT'],
  [GameType.BankerGKP, 0, 'Banker 5kp', 'BANKER 5KP'],
  [MiniGameType.highLow, 0, '11HILO', '11HILO'],
] as const)('game %d (all in or fold: %d) is "%s", on the felt "%s"', (gid, aof, name, label) => {
  expect($app.GamesEnum[gid]?.[aof]).toMatchObject({ nameCap: name, gameLabel: label });
});

it('modes have names', () => {
  // Three modes with two tiers each, counted from 1: 1 is classic with 2x, 6 is extreme with 3x.
  expect($app.GamesEnum[GameType.Masuk5]?.[0].mode).toMatchObject({
    1: 'Classic Mode (Mid-tier 2x)',
    6: 'Extreme Mode (Mid-tier 3x)',
  });
  expect($app.GamesEnum[GameType.ggniu]?.[0].modeDetails?.[7]).toMatch(
    /^No Combo Mode 2: Players tie lose with 1-4pts/,
  );
  // Masuk has no all-in-or-fold form.
  expect($app.GamesEnum[GameType.Masuk2]?.[1]).toBeUndefined();
});

it('a new language changes what the player reads, not the text keys', () => {
  // Keeps the English entry for comparison: `resetEnum` builds new entries and leaves this one as
  // it was.
  const english = $app.GamesEnum[GameType.Masuk2]?.[0];
  speak('id');
  expect($app.GamesEnum[GameType.Masuk2]?.[0].name).toBe(english?.name);
  expect($app.GamesEnum[GameType.Masuk2]?.[0].mode).not.toEqual(english?.mode);
  speak('en');
});

it('a jackpot names winner, hand and game', () => {
  // In a replacement text `$&` would insert the match, so this name proves that names are filled
  // in literally.
  const win = { winnerName: 'Mo$&', winAmt: '1,000', winRank: 'pair' } as const;
  const short = 'JACKPOT! Congratulations to player Mo$& for winning 1,000 with PAIR';
  expect($app.getJackpotWinMessage(win)).toBe(`${short}!`);
  expect($app.getJackpotWinMessage({ ...win, gameId: GameType.Holdem6, isAOF: 1 })).toBe(`${short} in AOF 6+!`);
  // Masuk has no entry 1, so the name comes from entry 0 despite `isAOF`.
  expect($app.getJackpotWinMessage({ ...win, gameId: GameType.Masuk2, isAOF: 1 })).toBe(`${short} in Masuk!`);
});

it('dominoes, the games that are played with them, and ranks of hands are known by their numbers and codes', () => {
  // The larger half 4 begins at 4 * 5 / 2 = 10, and the smaller half 3 makes it 13. The last
  // domino is 21 + 6 = 27.
  expect($app.getDominoesList(13)).toEqual({ id: 13, alias: 't3b4', top: 3, bottom: 4 });
  expect($app.getDominoesList('27')?.alias).toBe('t6b6');
  expect($app.getDominoesList(28)).toBeUndefined();
  // The 0 below asks for the usual form of each game, not for all in or fold.
  const [unknownGame, asText] = [77, String(GameType.FixedBankerCeme)];
  const games = [GameType.DominoQQ, asText, GameType.BankerPoker, TAMBOLA, unknownGame];
  expect(games.map((gid) => $app.isDomino(gid, 0))).toEqual([true, true, false, false, false]);
  expect(['8/2', 'onePair', 'none'].map($app.getHandRankText)).toEqual(['82 gong', 'one pair', 'none']);
});
