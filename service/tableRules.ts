import { GameType, gamesOf } from '../src/app/GameType';
import { MainMode, StakesMode, SubMode } from '../src/app/StakesMode';
import type { Amount, Flag, GameId } from '../src/wire/basics';
import type { ClubTableItem } from '../src/wire/http/lobby';
import type { Table } from './model';
import { insuranceModes } from './tables/holdem/insurance';
import { exchangeRates, type World } from './world';

/** How a table differs from the usual ones of its game. */
export interface Special
  extends Partial<Pick<ClubTableItem, 'name' | 'isAoF' | 'maxPersons' | 'mode' | 'isVIP' | 'isJoker' | 'is82'>> {
  password?: string;
  bots?: number;
  /** 2 at a table that counts cents. */
  decimal?: 2;
  /** The least chips that a banker needs, as a multiple of the highest bet. */
  betsInBank?: number;
  /** True where bots leave the banker's seat to people. */
  isBankForPeople?: boolean;
  staged?: Table['staged'];
  insuranceMode?: Table['rules']['insuranceMode'];
}

/** The names of tables. */
const names = 'Amber Birch Cobalt Delta Ember Fjord Garnet Harbour Indigo Jasmine Kestrel Lagoon Meridian Nimbus'.split(
  ' ',
);

/** Games whose cash tables have blinds in this service. On other servers they may have antes. */
const blindGames = new Set(gamesOf('Holdem1', 'Holdem3', 'Holdem6', 'Holdem10'));
const bankerGames = new Set(
  gamesOf(
    'ggniu',
    'RotatingBankerCeme',
    'FixedBankerCeme',
    'BankerPoker',
    'Sakong',
    'Banker6plus',
    'BankerSKP',
    'BankerGKP',
  ),
);
/** Games in which seat 0 always has the bank. */
const fixedBankGames = new Set(
  gamesOf('FixedBankerCeme', 'BankerPoker', 'Sakong', 'Banker6plus', 'BankerSKP', 'BankerGKP'),
);
/** Games in which players can pay for a chance of the jackpot, but not where they go all in or fold. */
const jackpotGames = new Set([
  ...blindGames,
  ...gamesOf(
    'Masuk11',
    'PotCeme',
    'RotatingBankerCeme',
    'FixedBankerCeme',
    'DominoQQ',
    'BankerPoker',
    'Banker6plus',
    'PokerCeme',
  ),
]);
/** Games in which players can't take chips off the table while they sit there. */
const gamesWithoutWithdrawal = new Set(
  gamesOf(
    'ggniu',
    'PotCeme',
    'RotatingBankerCeme',
    'FixedBankerCeme',
    'DominoQQ',
    'BankerPoker',
    'Sakong',
    'Banker6plus',
    'BankerSKP',
    'PokerCeme',
    'GKP',
    'BankerGKP',
  ),
);
/** The least buy-in as a multiple of the stake, for games that have one of their own. */
const stakesToSit: Partial<Record<GameId, number>> = { [GameType.ggniu]: 50, [GameType.videoPoker]: 1 };
/** The number of seats at a table, for games where it is not nine. */
const seats: Partial<Record<GameId, number>> = {
  [GameType.Masuk2]: 6,
  [GameType.Masuk5]: 6,
  [GameType.Holdem6]: 6,
  [GameType.Masuk7]: 4,
  [GameType.Masuk8]: 8,
  [GameType.Masuk9]: 7,
  [GameType.Masuk11]: 4,
  [GameType.PotCeme]: 6,
  [GameType.RotatingBankerCeme]: 6,
  [GameType.FixedBankerCeme]: 6,
  [GameType.DominoQQ]: 6,
  [GameType.BankerPoker]: 6,
  [GameType.Sakong]: 6,
  [GameType.Banker6plus]: 6,
  [GameType.PokerCeme]: 6,
  [GameType.BankerSKP]: 6,
  [GameType.GKP]: 4,
  [GameType.BankerGKP]: 6,
  [GameType.videoPoker]: 1,
};

/**
 * A table with the usual rules of its game, but for what `special` says. The stakes are "10/20" for blinds,
 * "least/most" for bets against a banker, or a single amount; at ggniu, the least bet and the least bid for the bank.
 */
export function makeTable(
  world: World,
  id: number,
  clubId: number,
  gameId: GameId,
  currency: string,
  forcedBet: string,
  special: Special = {},
): Table {
  const {
    password,
    bots,
    decimal = 0,
    betsInBank = gameId === GameType.RotatingBankerCeme ? 2.5 : 10,
    isBankForPeople,
    staged,
    insuranceMode = insuranceModes.classic,
    ...about
  } = special;
  const [low = 0, high = low] = forcedBet.split('/').map(Number);
  const maxPersons = about.maxPersons ?? seats[gameId] ?? 9;
  const isBlind = blindGames.has(gameId);
  const isBanker = bankerGames.has(gameId);
  const leastBank = high * betsInBank;
  const botCount = bots ?? (maxPersons > 1 ? Math.min(maxPersons - 1, (isBanker ? 3 : 2) + (id % 4)) : 0);
  const isInsurance: Flag = gameId === GameType.Holdem1 && !about.isAoF && maxPersons > 2 ? 1 : 0;
  const minBuyIn = buyInOf(isBlind ? high : low, stakesToSit[gameId] ?? (isBlind ? 20 : isBanker ? 10 : 50), decimal);

  // `ClubTableItem`, `TableToken` and `Table` tell what the fields below mean.
  const item: ClubTableItem = {
    id,
    gameID: gameId,
    isAoF: 0,
    name: `${names[id % names.length]} ${id}`,
    clubName: world.club(clubId)?.name ?? '',
    userClubID: clubId,
    // `yy` marks a locked table.
    yy: password ? '1' : '',
    sitPersons: botCount,
    maxPersons,
    forcedBet,
    // Where there are blinds, the mode tells so. All other games are in their first mode.
    mode: isBlind ? StakesMode.blinds : 1,
    ...(isBlind && {
      modeInfo: {
        mainMode: MainMode.blinds,
        mainStake: [low, high],
        subMode: SubMode.nothing,
        subStake: 0,
        position: 0,
      },
    }),
    isInsurance,
    // With `isCSD`, a player may pay to see the others' cards when the hand is over.
    isCSD: isBlind ? 1 : 0,
    isVIP: 0,
    checkGPS: 0,
    liveVideo: about.isVIP ?? 0,
    capLimit: 0,
    isAutoTopUp: 0,
    minBalanceChips: 0,
    isAutoWithdraw: 0,
    autoWithdrawLimit: 0,
    ...(gameId === GameType.ggniu ? { minBet: low, betMode: 16 } : isBanker && { minBankerBalanceChips: leastBank }),
    ...about,
  };

  const table: Table = {
    id,
    clubId,
    gameId,
    item,
    rules: {
      machine: `g${gameId}`,
      waitSec: 15,
      decimal,
      canWithdraw: gamesWithoutWithdrawal.has(gameId) ? 0 : 1,
      insurance: isInsurance ? insuranceOdds : 0,
      insuranceMode,
      isWithdrawInsWin: 0,
      roundTax: 3,
      maxTax: isBlind ? high * 3 : low * 10,
      minPersons: gameId === GameType.videoPoker ? 1 : 2,
      offTopUpInRound: 0,
      isDCProtection: 0,
      isCSD: item.isCSD ?? 0,
      gemCost: { addInsuranceTime: [{ gem: 10, sec: 10 }] },
      liveVideo: about.isVIP ? 1 : 0,
      forcedBet: gameId === GameType.videoPoker ? low : forcedBet,
      isAoF: item.isAoF,
      noBuyInDevice: { iOS: 0, android: 0, other: 0 },
      jackpotEnable: jackpotGames.has(gameId) && !item.isAoF ? 1 : 0,
      jackpotAmount: (isBlind ? [low, high, high * 2.5] : [low, low * 5, low * 10]).map((price) => Math.max(price, 1)),
      // With `bc`, the service announces the win to everybody.
      jackpotConfig: { royalFlush: { bc: 1 }, straightFlush: { bc: 1 }, fourOfAKind: {} },
      jackpotTickets: 1,
      isSideBet: isBanker ? 1 : 0,
      tbExCode: currency,
      tbExRate: exchangeRates[currency] ?? 1,
      maxTables: 4,
      reconnect: 10,
    },
    buyIn: { min: minBuyIn, max: minBuyIn * 10, units: minBuyIn / 10 },
    ...(fixedBankGames.has(gameId) && {
      bank: { min: leastBank, max: leastBank * 4, units: leastBank / 10, isForPeople: isBankForPeople },
    }),
    buyInTax: world.club(clubId)?.buyInTax,
    bots: botCount,
    // At 13 cards bots take the last free seat, too, once a person sits at the table.
    fillsUp: gameId === GameType.Masuk11 && maxPersons > 2,
    staged,
    password,
  };
  return table;
}

/** The least buy-in: so many times the stake, and at tables without cents 10 whole chips or more. */
function buyInOf(stake: Amount, times: number, decimal: number): Amount {
  const amount = stake * times;
  return decimal ? amount : Math.max(10, Math.round(amount));
}

/** How many times its premium an insurance pays, by the number of outs from 1 on. */
const odds = Object.fromEntries(
  [30, 15, 10, 7, 6, 5, 4, 3.5, 3, 2.5, 2.2, 2, 1.8, 1.6, 1.5, 1.4, 1.3, 1.2, 1.1, 1].map((odd, i) => [i + 1, odd]),
);
/**
 * The odds of insurances for two and three players who are left in the pot. At less than `notInsurance` none is
 * offered. `InsuranceOdds` tells what `maxPremium` limits.
 */
export const insuranceOdds = {
  notInsurance: 1,
  p2: { turn: odds, river: odds, maxPremium: 3 },
  p3: { turn: odds, river: odds, maxPremium: 3 },
};
