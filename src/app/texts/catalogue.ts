import type { HandRank, Id, Numeric } from '../../wire/basics';
import { $app } from '../app';
import type { Catalogue, GameEntry } from '../contracts/shell';
import { GameType, MiniGameType, TAMBOLA } from '../GameType';
import { fillPlain, translate } from './texts';

/** The names of the games, the texts for ranks of hands and for jackpots, and the dominoes. */
const catalogue: Catalogue = {
  GamesEnum: {},
  resetEnum,
  isDomino,
  getHandRankText,
  getJackpotWinMessage,
  getDominoesList,
};

/** Takes the names of all games in the language of the moment. */
function resetEnum(): void {
  const entries = Object.entries(GAMES).map(([gid, [normal, allInOrFold]]) => [
    gid,
    { 0: inWords(normal), ...(allInOrFold && { 1: inWords(allInOrFold) }) },
  ]);
  $app.GamesEnum = Object.fromEntries(entries);
}

function isDomino(gid: Id, aof: Numeric): boolean {
  if (gid === undefined || aof === undefined) console.error(`isDomino: no ${gid === undefined ? 'gid' : 'aof'}`, gid);
  return $app.GamesEnum[Number(gid)]?.[Number(aof) === 1 ? 1 : 0]?.cardType === 'domino';
}

function getHandRankText(rank: HandRank | string): string {
  return Object.hasOwn(HAND_RANKS, rank) ? HAND_RANKS[rank as HandRank] : rank;
}

function getJackpotWinMessage({
  winnerName,
  winAmt,
  winRank,
  gameId,
  isAOF,
}: Parameters<Catalogue['getJackpotWinMessage']>[0]): string {
  const game = gameId === undefined ? undefined : $app.GamesEnum[gameId];
  const gameName = ((Number(isAOF) === 1 && game?.[1]) || game?.[0])?.nameCap;
  const message = 'JACKPOT! Congratulations to player (+winnerName+) for winning (+winAmt+) with (+winRank+)';
  const rank = translate(getHandRankText(winRank), 'upper');
  return gameName
    ? fillPlain(translate(`${message} in (+gameName+)!`), { winnerName, winAmt, winRank: rank, gameName })
    : fillPlain(translate(`${message}!`), { winnerName, winAmt, winRank: rank });
}

/** Finds one domino by its number. */
function getDominoesList(id: Id): ReturnType<Catalogue['getDominoesList']> {
  return DOMINOES.find((tile) => String(tile.id) === String(id));
}

/** The dominoes, numbered by the larger half, then by the smaller one. */
const DOMINOES = [0, 1, 2, 3, 4, 5, 6].flatMap((bottom) =>
  Array.from({ length: bottom + 1 }, (_, top) => ({
    id: (bottom * (bottom + 1)) / 2 + top,
    alias: `t${top}b${bottom}`,
    top,
    bottom,
  })),
);

/** The text keys of what hands are worth. */
const HAND_RANKS: Record<HandRank | 'Fold', string> = {
  superRoyalFlush: 'super royal flush',
  royalFlush: 'royal flush',
  straightFlush: 'straight flush',
  fourOfAKind: 'four of a kind',
  '4OfAKind': 'four of a kind',
  flush: 'flush',
  fullHouse: 'full house',
  straight: 'straight',
  threeOfAKind: 'three of a kind',
  twoPair: 'two pair',
  pair: 'one pair',
  onePair: 'one pair',
  highCard: 'high card',
  Fold: 'Fold',
  doubleStraightFlush: 'double straight flush',
  tripAce: 'trip ace',
  tripKing: 'trip king',
  tripQueen: 'trip queen',
  tripJack: 'trip jack',
  tripTen: 'trip ten',
  tripPicture: 'trip picture',
  oneDragon: 'one dragon',
  sixDewa: 'six dewa',
  double: 'double',
  pureLarge: 'pure large',
  pureSmall: 'pure small',
  kingKong: 'king kong',
  '8/2': '82 gong',
  royalQuads: 'LB_03274',
  poPo: 'po po',
};

/** A game as the catalogue writes it down, before it is put into the player's language. */
interface Game {
  /** The text key of the name. */
  name: string;
  /** The text key for `nameCap` and `nameUpp`, if it is not `name`. */
  shown?: string;
  /** The text key of the short name for the felt. */
  label?: string;
  /** Tells by "card" or "domino" that the game is played with these. Nothing reads any other value. */
  cardType?: GameEntry['cardType'];
  /** The capitals of `nameCap`: as the text has them ("own"), all letters ("upper"), or else one for each word. */
  nameCase?: 'own' | 'upper';
  /** The names of the modes, in the order of the table's `mode`, which begins with 1. */
  mode?: () => string[];
  /** What the modes mean, in the same order. */
  modeDetails?: () => string[];
}

/** Puts a game into the player's language. */
function inWords({ name, shown = name, label = shown, cardType, nameCase, mode, modeDetails }: Game): GameEntry {
  return {
    name,
    nameCap: translate(shown, nameCase === 'own' ? undefined : (nameCase ?? 'capitalize')).trim(),
    nameUpp: translate(shown, 'upper').trim(),
    gameLabel: translate(label, 'upper').trim(),
    ...(cardType !== undefined && { cardType }),
    mode: fromOne(mode?.() ?? []),
    ...(modeDetails && { modeDetails: fromOne(modeDetails()) }),
  };
}

/** Gives the texts of a list their numbers, which begin with 1. */
const fromOne = (texts: string[]) => Object.fromEntries(texts.map((text, i) => [i + 1, text]));

const classic = () => translate('classic mode', 'capitalize');
const multiplier = () => translate('multiplier mode', 'capitalize');
const extreme = () => translate('extreme mode', 'capitalize');
const threeModes = () => [classic(), multiplier(), extreme()];
/** The modes of 8 cards: three, each with a middle tier that counts twice, and with one that counts three times. */
const tierModes = () =>
  threeModes().flatMap((mode) => [2, 3].map((times) => `${mode} (${translate('Mid-tier')} ${times}x)`));

/**
 * The modes of ggniu, each with what it means. Who "suicides" loses whatever the banker has; who "tie loses" does so
 * when the banker has as many points. A combo is a combination of a card's digits, such as three equal ones, that
 * counts more than their sum.
 */
const GGNIU_MODES = {
  '2-Suicide Mode': 'Players suicide with 1-2pts, tie lose with 3pts, normal fight with 4pts up. Combo On.',
  '3-Suicide Mode': 'Players suicide with 1-3pts, normal fight with 4pts up. Combo On.',
  '6-Tie Mode': 'Players tie lose with 1-6pts, normal fight with 7pts up. Combo On.',
  '7-Tie Mode': 'Players tie lose with 1-7pts, normal fight with 8pts up. Combo On.',
  '8-Tie Mode': 'Players tie lose with 1-8pts, normal fight with 9pts up. Combo On.',
  'No Combo Mode 1': 'Players suicide with 1-2pts, normal fight with 3-10pts. Combo Off.',
  'No Combo Mode 2': 'Players tie lose with 1-4pts, normal fight with 5-10pts. Combo Off.',
};

/** The text keys of games whose keys are numbers. */
const NUMBERED = {
  pokerPot: 'LB_02919',
  fiveKP: 'LB_03267',
  bankerFiveKP: 'LB_03266',
  bigSmall: 'LB_03233',
  oddEven: 'LB_03234',
  highLow: 'LB_03235',
  baccarat: 'LB_03387',
  rockPaperScissors: 'LB_03391',
  luckyBall: 'LB_03389',
  goal: 'LB_03395',
  dragonTiger: 'LB_03430',
  blackjack: 'LB_03437',
  mysteryGame: 'LB_03483',
} as const;

/** The games by number, each with its all-in-or-fold form, if it has one. Sakong is missing: no club lists it. */
const GAMES: Record<number, [normal: Game, allInOrFold?: Game]> = {
  [GameType.Holdem1]: [
    { name: "hold'em", label: 'nlh', cardType: 'card' },
    { name: "aof hold'em", shown: "AOF Hold'em", label: 'aof nlh', cardType: 'card', nameCase: 'own' },
  ],
  [GameType.Masuk2]: [{ name: 'masuk', cardType: 'card', mode: threeModes }],
  [GameType.Holdem3]: [{ name: 'omaha', label: 'plo', cardType: 'card' }],
  [GameType.ggniu]: [
    {
      name: 'ggniu',
      cardType: 'scratchcard',
      mode: () => Object.keys(GGNIU_MODES).map((mode) => translate(mode)),
      modeDetails: () => Object.entries(GGNIU_MODES).map((mode) => translate(mode.join(': '))),
    },
  ],
  [GameType.Masuk5]: [{ name: '8 cards', cardType: 'card', mode: tierModes }],
  [GameType.Holdem6]: [
    { name: "6+ hold'em", cardType: 'card' },
    { name: "aof 6+ hold'em", shown: 'AOF 6+', label: 'aof 6+', cardType: 'card', nameCase: 'own' },
  ],
  [GameType.Masuk7]: [{ name: '8 cards hk', shown: '8 Cards HK', cardType: 'card', nameCase: 'own', mode: threeModes }],
  [GameType.Masuk8]: [{ name: '4 treasures', cardType: 'card', mode: () => [classic(), multiplier()] }],
  [GameType.Masuk9]: [{ name: '3 pic switch', cardType: 'card', mode: () => [classic()] }],
  [GameType.Holdem10]: [{ name: "5+ hold'em", cardType: 'card' }],
  // At 13 cards each of the modes 1 to 6 is the multiplier mode.
  [GameType.Masuk11]: [{ name: '13 cards', cardType: 'card', mode: () => Array(6).fill(multiplier()) }],
  [GameType.PotCeme]: [{ name: 'ceme pot', cardType: 'domino' }],
  [GameType.RotatingBankerCeme]: [{ name: 'ceme turn', cardType: 'domino' }],
  [GameType.FixedBankerCeme]: [{ name: 'ceme fixed', cardType: 'domino' }],
  [GameType.DominoQQ]: [{ name: 'domino qq', shown: 'Domino QQ', cardType: 'domino', nameCase: 'own' }],
  [GameType.BankerPoker]: [{ name: 'banker poker', cardType: 'card' }],
  [GameType.Banker6plus]: [{ name: 'banker 6+', cardType: 'card', mode: () => [multiplier()] }],
  [GameType.BankerSKP]: [{ name: 'banker skp', cardType: 'card', mode: () => [multiplier()] }],
  [GameType.PokerCeme]: [{ name: 'poker pot', shown: NUMBERED.pokerPot, cardType: 'card' }],
  [GameType.GKP]: [{ name: '5KP', shown: NUMBERED.fiveKP, cardType: 'card', mode: () => [multiplier()] }],
  [GameType.BankerGKP]: [
    { name: 'banker 5kp', shown: NUMBERED.bankerFiveKP, cardType: 'card', mode: () => [multiplier()] },
  ],
  [GameType.videoPoker]: [{ name: 'video poker', cardType: 'card', mode: () => ['6/5 mode'] }],
  [TAMBOLA]: [{ name: 'housie', cardType: 'ticket' }],
  [MiniGameType.bigSmall]: [{ name: NUMBERED.bigSmall }],
  [MiniGameType.oddEven]: [{ name: NUMBERED.oddEven }],
  [MiniGameType.highLow]: [{ name: NUMBERED.highLow, nameCase: 'upper' }],
  [MiniGameType.marble]: [{ name: 'marble' }],
  [MiniGameType.baccarat]: [{ name: NUMBERED.baccarat }],
  [MiniGameType.rockPaperScissors]: [{ name: NUMBERED.rockPaperScissors, nameCase: 'upper' }],
  [MiniGameType.luckyBall]: [{ name: NUMBERED.luckyBall }],
  [MiniGameType.goal]: [{ name: NUMBERED.goal }],
  [MiniGameType.dragonTiger]: [{ name: NUMBERED.dragonTiger }],
  [MiniGameType.blackjack]: [{ name: NUMBERED.blackjack }],
  [MiniGameType.mystery]: [{ name: NUMBERED.mysteryGame }],
  [GameType.LudoKing]: [{ name: 'ludo king', cardType: 'ticket' }],
  // Statements have these numbers for jackpots and for gems.
  91: [{ name: 'jackpot', cardType: '' }],
  99: [{ name: 'gems' }],
};

Object.assign($app, catalogue);
resetEnum();
