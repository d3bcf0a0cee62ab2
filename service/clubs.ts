import type { Amount, Flag, GameId } from '../src/wire/basics';
import type { ClubTableItem } from '../src/wire/http/lobby';
import { exchangeRates, type Table, type World } from './world';

/** The clubs with their tables: what there is to play before anybody has logged in. */
export function addClubs(world: World): void {
  world.clubs.push(
    {
      id: 1,
      name: 'Global Lobby',
      logo: logo(1),
      pop: 'Welcome to the Global Lobby. Tables open around the clock.',
      games: [1, 15, 13, 14, 6, 3, 16, 11, 12, 20, 51, 2, 4, 5, 7, 8, 9, 10, 18, 19, 22, 23, 31, 32],
      welcome: 5000,
    },
    { id: 2, name: 'Nusantara', logo: logo(7), pop: '', games: [15, 13, 14, 12, 20, 2, 1], welcome: 312.5 },
    { id: 3, name: 'Siam Card Room', logo: logo(11), pop: '', games: [1, 6, 3, 16, 11], welcome: 99.99, buyInTax: 10 },
    { id: 4, name: 'The Quiet Corner', logo: logo(13), pop: 'Nobody plays here yet.', games: [1, 15], welcome: 0 },
    { id: 5, name: 'Closed Doors', logo: logo(17), pop: '', games: [1], welcome: 0, isGone: true },
    { id: 6, name: 'The Crowd', logo: logo(19), pop: '', games: [1], welcome: 5000 },
    {
      id: 7,
      name: 'The <b>Very</b> Honourable Society of Night Owls & Early Birds 🦉🐦',
      logo: logo(2),
      pop: 'Rule 1 < rule 2 & <u>no</u> talking.',
      games: [1],
      welcome: 1234567.89,
    },
  );

  for (const [clubId, code, games] of offers) {
    for (const [gameId, stakes, special] of games) {
      for (const [row, stake] of stakes.entries()) {
        // The small stakes have the most tables.
        const tables = special ? 1 : Math.max(1, 3 - row);
        for (let n = 0; n < tables; n++) addTable(world, clubId, gameId, code, stake, special);
      }
    }
  }
  for (let n = 1; n <= 300; n++) addTable(world, 6, 1, n % 3 ? 'USD' : 'THB', `${n * 5}/${n * 10}`, { bots: 0 });
}

interface Special
  extends Partial<
    Pick<ClubTableItem, 'name' | 'isAoF' | 'maxPersons' | 'mode' | 'isInsurance' | 'isVIP' | 'isJoker' | 'is82'>
  > {
  password?: string;
  bots?: number;
  /** Amounts with cents. */
  decimal?: number;
  /** The least that a banker brings, in highest bets. */
  bank?: number;
  isBankFree?: boolean;
  staged?: Table['staged'];
  insuranceMode?: Table['rules']['insuranceMode'];
}

type Offer = [gameId: GameId, stakes: string[], special?: Special];

/** "10/20" blinds, "min/max" bets at the banker games, or one stake. */
const offers: [clubId: number, currency: string, games: Offer[]][] = [
  [
    1,
    'USD',
    [
      [1, ['1/2', '5/10', '10/20', '50/100', '500/1000']],
      [1, ['0.25/0.5'], { name: 'Cents', decimal: 2 }],
      [1, ['25/50'], { name: 'Members only (guest)', password: 'guest' }],
      [1, ['10/20'], { name: 'Heads up', maxPersons: 2 }],
      [1, ['10/20', '100/200'], { isAoF: 1 }],
      [6, ['10/20', '100/200']],
      [6, ['10/20'], { isAoF: 1 }],
      [3, ['5/10', '25/50']],
      [10, ['10/20']],
      [15, ['10', '50', '200']],
      [15, ['0.25'], { name: 'Cents', decimal: 2 }],
      [15, ['10'], { name: 'Heads up', maxPersons: 2 }],
      [12, ['10', '50']],
      [16, ['1000/100000'], { name: 'High rollers' }],
      [20, ['10', '50']],
      [11, ['1', '10']],
      [2, ['1', '10']],
      [4, ['10/1000']],
      [5, ['1', '10']],
      [7, ['1']],
      [8, ['1', '5']],
      [9, ['1']],
      [22, ['1']],
      [31, ['1', '10', '1000']],
      [2, ['5'], { name: 'Jokers', isJoker: 1 }],
      [8, ['2'], { name: '82 mode', is82: 1 }],
      [11, ['5', '50'], { bots: 3 }],
      [11, ['100'], { name: 'Thirteen for two', maxPersons: 2, bots: 0 }],
    ],
  ],
  [
    1,
    'IDR',
    [
      [1, ['5000/10000', '50000/100000']],
      [15, ['5000']],
      // Players bet with chips of 1000 to 100000.
      [16, ['1000/100000', '5000/500000']],
      [16, ['1000/50000'], { name: 'The bank is free', bank: 0.2, isBankFree: true }],
      [16, ['2000/200000'], { name: 'A small bank', bank: 0.2, maxPersons: 9, bots: 8 }],
      [18, ['1000/100000']],
      [17, ['1000/100000']],
      [19, ['1000/100000']],
      [23, ['1000/100000']],
      [13, ['1000/20000', '5000/100000']],
      [14, ['1000/100000', '5000/500000']],
      [14, ['1000/50000'], { name: 'The bank is free', bank: 1, isBankFree: true }],
      [14, ['2000/50000'], { name: 'Nine seats', maxPersons: 9, bots: 8 }],
    ],
  ],
  [
    2,
    'IDR',
    [
      [15, ['1000', '5000', '20000']],
      [13, ['5000/100000']],
      [14, ['5000/50000']],
      [16, ['1000/50000']],
      [12, ['2000', '10000']],
      [20, ['2000']],
      [2, ['1000']],
      [1, ['1000/2000']],
    ],
  ],
  [7, 'USD', [[1, ['10/20'], { name: '<s>Tip</s> & Toe 🃏' }]]],
  [
    3,
    'THB',
    [
      [1, ['10/20', '50/100']],
      [6, ['20/40']],
      [3, ['20/40']],
      [16, ['100/5000']],
      [11, ['10']],
    ],
  ],
  [1, 'USD', [[16, ['0.1/5'], { name: 'Cents', decimal: 2 }]]],
  [
    1,
    'USD',
    [
      [1, ['12/24'], { name: 'All in', maxPersons: 6, bots: 2, staged: 'allIn', insuranceMode: 2 }],
      [1, ['15/30'], { name: 'Two premiums', maxPersons: 6, bots: 2, staged: 'allIn', insuranceMode: 1 }],
      [1, ['20/40'], { name: 'Lucky', maxPersons: 6, bots: 2, staged: 'jackpot' }],
    ],
  ],
  [
    2,
    'IDR',
    [
      [1, ['2000/4000'], { name: 'Face to face', isVIP: 1, maxPersons: 6, bots: 2 }],
      [15, ['2000'], { name: 'Face to face', isVIP: 1, bots: 2 }],
    ],
  ],
];

const names = 'Amber Birch Cobalt Delta Ember Fjord Garnet Harbour Indigo Jasmine Kestrel Lagoon Meridian Nimbus'.split(
  ' ',
);

const blindGames = new Set<GameId>([1, 3, 6, 10]);
const bankerGames = new Set<GameId>([4, 13, 14, 16, 17, 18, 19, 23]);
/** Where the first seat has the bank. */
const fixedBankGames = new Set<GameId>([14, 16, 17, 18, 19, 23]);
const jackpotGames = new Set<GameId>([...blindGames, 11, 12, 13, 14, 15, 16, 18, 20]);
/** Chips can't be taken off these tables. */
const cardTables = new Set<GameId>([4, 12, 13, 14, 15, 16, 17, 18, 19, 20, 22, 23]);
/** Where the least buy-in is not the usual number of stakes. */
const stakesToSit: Partial<Record<GameId, number>> = { 4: 50, 31: 1 };
const seats: Partial<Record<GameId, number>> = {
  2: 6,
  5: 6,
  6: 6,
  7: 4,
  8: 8,
  9: 7,
  11: 4,
  12: 6,
  13: 6,
  14: 6,
  15: 6,
  16: 6,
  17: 6,
  18: 6,
  20: 6,
  19: 6,
  22: 4,
  23: 6,
  31: 1,
};

function addTable(world: World, ...about: [number, GameId, string, string, Special?]): void {
  const id = 100 + world.tables.size + 1;
  world.tables.set(String(id), makeTable(world, id, ...about));
}

/** A table with the usual rules of its game. */
export function makeTable(
  world: World,
  id: number,
  clubId: number,
  gameId: GameId,
  code: string,
  forcedBet: string,
  special: Special = {},
): Table {
  const {
    password,
    bots,
    decimal = 0,
    bank = gameId === 13 ? 2.5 : 10,
    isBankFree,
    staged,
    insuranceMode = 0,
    ...about
  } = special;
  const [low = 0, high = low] = forcedBet.split('/').map(Number);
  const maxPersons = about.maxPersons ?? seats[gameId] ?? 9;
  const isBlind = blindGames.has(gameId);
  const isBanker = bankerGames.has(gameId);
  const dealt = bots ?? (maxPersons > 1 ? Math.min(maxPersons - 1, (isBanker ? 3 : 2) + (id % 4)) : 0);
  const isInsurance: Flag = gameId === 1 && !about.isAoF && maxPersons > 2 ? 1 : 0;
  const minBuyIn = buyInOf(isBlind ? high : low, stakesToSit[gameId] ?? (isBlind ? 20 : isBanker ? 10 : 50), decimal);

  const item: ClubTableItem = {
    id,
    gameID: gameId,
    isAoF: 0,
    name: `${names[id % names.length]} ${id}`,
    clubName: world.club(clubId)?.name ?? '',
    userClubID: clubId,
    yy: password ? '1' : '',
    sitPersons: dealt,
    maxPersons,
    forcedBet,
    mode: isBlind ? 2 : 1,
    ...(isBlind && { modeInfo: { mainMode: 2, mainStake: [low, high], subMode: 0, subStake: 0, position: 0 } }),
    isInsurance,
    isCSD: isBlind ? 1 : 0,
    isVIP: 0,
    checkGPS: 0,
    liveVideo: about.isVIP ?? 0,
    capLimit: 0,
    isAutoTopUp: 0,
    minBalanceChips: 0,
    isAutoWithdraw: 0,
    autoWithdrawLimit: 0,
    ...(isBanker && { minBankerBalanceChips: high * bank }),
    ...(gameId === 4 && { minBet: low, betMode: 16 }),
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
      canWithdraw: cardTables.has(gameId) ? 0 : 1,
      insurance: isInsurance ? insuranceOdds : 0,
      insuranceMode,
      isWithdrawInsWin: 0,
      roundTax: 3,
      maxTax: isBlind ? high * 3 : low * 10,
      minPersons: gameId === 31 ? 1 : 2,
      offTopUpInRound: 0,
      isDCProtection: 0,
      isCSD: item.isCSD ?? 0,
      gemCost: { addInsuranceTime: [{ gem: 10, sec: 10 }] },
      liveVideo: about.isVIP ? 1 : 0,
      forcedBet: gameId === 31 ? low : forcedBet,
      isAoF: item.isAoF,
      noBuyInDevice: { iOS: 0, android: 0, other: 0 },
      jackpotEnable: jackpotGames.has(gameId) && !item.isAoF ? 1 : 0,
      jackpotAmount: (isBlind ? [low, high, high * 2.5] : [low, low * 5, low * 10]).map((price) => Math.max(price, 1)),
      jackpotConfig: { royalFlush: { bc: 1 }, straightFlush: { bc: 1 }, fourOfAKind: {} },
      jackpotTickets: 1,
      isSideBet: isBanker ? 1 : 0,
      tbExCode: code,
      tbExRate: exchangeRates[code] ?? 1,
      maxTables: 4,
      reconnect: 10,
    },
    buyIn: { min: minBuyIn, max: minBuyIn * 10, units: minBuyIn / 10 },
    ...(fixedBankGames.has(gameId) && {
      bank: { min: high * bank, max: high * bank * 4, units: (high * bank) / 10, isFree: isBankFree },
    }),
    buyInTax: world.club(clubId)?.buyInTax,
    bots: dealt,
    fillsUp: gameId === 11 && maxPersons > 2,
    staged,
    password,
  };
  return table;
}

/** The least buy-in, in whole chips where the table counts whole ones. */
function buyInOf(stake: Amount, times: number, decimal: number): Amount {
  const amount = stake * times;
  return decimal ? amount : Math.max(10, Math.round(amount));
}

const logo = (id: number) => `/dist/images/lobby_clubLogos/${id}.png`;

/** Odds by outs: what an insured amount pays. */
const odds = Object.fromEntries(
  [30, 15, 10, 7, 6, 5, 4, 3.5, 3, 2.5, 2.2, 2, 1.8, 1.6, 1.5, 1.4, 1.3, 1.2, 1.1, 1].map((odd, i) => [i + 1, odd]),
);
export const insuranceOdds = {
  notInsurance: 1,
  p2: { turn: odds, river: odds, maxPremium: 3 },
  p3: { turn: odds, river: odds, maxPremium: 3 },
};
