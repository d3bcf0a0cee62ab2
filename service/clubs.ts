import type { GameId } from '../src/wire/basics';
import { makeTable, type Special } from './tableRules';
import type { World } from './world';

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
        // The lower a stake, the more tables it has.
        const tables = special ? 1 : Math.max(1, 3 - row);
        for (let n = 0; n < tables; n++) addTable(world, clubId, gameId, code, stake, special);
      }
    }
  }
  for (let n = 1; n <= 300; n++) addTable(world, 6, 1, n % 3 ? 'USD' : 'THB', `${n * 5}/${n * 10}`, { bots: 0 });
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

function addTable(world: World, ...about: [number, GameId, string, string, Special?]): void {
  const id = 100 + world.tables.size + 1;
  world.tables.set(String(id), makeTable(world, id, ...about));
}

const logo = (id: number) => `/dist/images/lobby_clubLogos/${id}.png`;
