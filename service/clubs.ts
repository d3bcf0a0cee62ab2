import { GameType, TAMBOLA } from '../src/app/GameType';
import type { GameId } from '../src/wire/basics';
import { ClubId } from './model';
import { makeTable, type Special } from './tableRules';
import { insuranceModes } from './tables/holdem/insurance';
import type { World } from './world';

/**
 * Adds the clubs that are there from the start, with their tables. `pop` is the notice for those who enter a club,
 * `welcomeCredit` a new player's credit there, in dollars, and `buyInTax` what players pay the club on top of the chips
 * that they buy, in per cent.
 */
export function addClubs(world: World): void {
  world.clubs.push(
    {
      id: ClubId.globalLobby,
      name: 'Global Lobby',
      logo: logo(1),
      pop: 'Welcome to the Global Lobby. Tables open around the clock.',
      games: [
        GameType.Holdem1,
        GameType.DominoQQ,
        GameType.RotatingBankerCeme,
        GameType.FixedBankerCeme,
        GameType.Holdem6,
        GameType.Holdem3,
        GameType.BankerPoker,
        GameType.Masuk11,
        GameType.PotCeme,
        GameType.PokerCeme,
        GameType.LudoKing,
        GameType.Masuk2,
        GameType.ggniu,
        GameType.Masuk5,
        GameType.Masuk7,
        GameType.Masuk8,
        GameType.Masuk9,
        GameType.Holdem10,
        GameType.Banker6plus,
        GameType.BankerSKP,
        GameType.GKP,
        GameType.BankerGKP,
        GameType.videoPoker,
        TAMBOLA,
      ],
      welcomeCredit: 5000,
    },
    {
      id: ClubId.nusantara,
      name: 'Nusantara',
      logo: logo(7),
      pop: '',
      games: [
        GameType.DominoQQ,
        GameType.RotatingBankerCeme,
        GameType.FixedBankerCeme,
        GameType.PotCeme,
        GameType.PokerCeme,
        GameType.Masuk2,
        GameType.Holdem1,
      ],
      welcomeCredit: 312.5,
    },
    {
      id: ClubId.siam,
      name: 'Siam Card Room',
      logo: logo(11),
      pop: '',
      games: [GameType.Holdem1, GameType.Holdem6, GameType.Holdem3, GameType.BankerPoker, GameType.Masuk11],
      welcomeCredit: 99.99,
      buyInTax: 10,
    },
    {
      id: ClubId.quietCorner,
      name: 'The Quiet Corner',
      logo: logo(13),
      pop: 'Nobody plays here yet.',
      games: [GameType.Holdem1, GameType.DominoQQ],
      welcomeCredit: 0,
    },
    {
      id: ClubId.closed,
      name: 'Closed Doors',
      logo: logo(17),
      pop: '',
      games: [GameType.Holdem1],
      welcomeCredit: 0,
      isGone: true,
    },
    { id: ClubId.crowd, name: 'The Crowd', logo: logo(19), pop: '', games: [GameType.Holdem1], welcomeCredit: 5000 },
    {
      id: ClubId.nightOwls,
      name: 'The <b>Very</b> Honourable Society of Night Owls & Early Birds 🦉🐦',
      logo: logo(2),
      pop: 'Rule 1 < rule 2 & <u>no</u> talking.',
      games: [GameType.Holdem1],
      welcomeCredit: 1234567.89,
    },
  );

  for (const [clubId, currency, games] of offers) {
    for (const [gameId, stakes, special] of games) {
      for (const [row, stake] of stakes.entries()) {
        // The lowest stakes have several tables, but special tables are single ones.
        const tables = special ? 1 : Math.max(1, 3 - row);
        for (let n = 0; n < tables; n++) addTable(world, clubId, gameId, currency, stake, special);
      }
    }
  }
  // The Crowd has 300 tables, each at a stake of its own.
  for (let n = 1; n <= 300; n++)
    addTable(world, ClubId.crowd, GameType.Holdem1, n % 3 ? 'USD' : 'THB', `${n * 5}/${n * 10}`, { bots: 0 });
}

type Offer = [gameId: GameId, stakes: string[], special?: Special];

/**
 * The tables of the clubs, without the 300 of The Crowd. A stake is "10/20" for blinds, "least/most" for bets against a
 * banker, or one amount. Tables are numbered in this order: new ones come last, so that the others here keep their
 * numbers.
 */
const offers: [clubId: number, currency: string, games: Offer[]][] = [
  [
    ClubId.globalLobby,
    'USD',
    [
      [GameType.Holdem1, ['1/2', '5/10', '10/20', '50/100', '500/1000']],
      [GameType.Holdem1, ['0.25/0.5'], { name: 'Cents', decimal: 2 }],
      [GameType.Holdem1, ['25/50'], { name: 'Members only (guest)', password: 'guest' }],
      [GameType.Holdem1, ['10/20'], { name: 'Heads up', maxPersons: 2 }],
      // With `isAoF`, players go all in or fold.
      [GameType.Holdem1, ['10/20', '100/200'], { isAoF: 1 }],
      [GameType.Holdem6, ['10/20', '100/200']],
      [GameType.Holdem6, ['10/20'], { isAoF: 1 }],
      [GameType.Holdem3, ['5/10', '25/50']],
      [GameType.Holdem10, ['10/20']],
      [GameType.DominoQQ, ['10', '50', '200']],
      [GameType.DominoQQ, ['0.25'], { name: 'Cents', decimal: 2 }],
      [GameType.DominoQQ, ['10'], { name: 'Heads up', maxPersons: 2 }],
      [GameType.PotCeme, ['10', '50']],
      [GameType.BankerPoker, ['1000/100000'], { name: 'High rollers' }],
      [GameType.PokerCeme, ['10', '50']],
      [GameType.Masuk11, ['1', '10']],
      [GameType.Masuk2, ['1', '10']],
      // The least bet, and the least bid for the bank.
      [GameType.ggniu, ['10/1000']],
      [GameType.Masuk5, ['1', '10']],
      [GameType.Masuk7, ['1']],
      [GameType.Masuk8, ['1', '5']],
      [GameType.Masuk9, ['1']],
      [GameType.GKP, ['1']],
      [GameType.videoPoker, ['1', '10', '1000']],
      [GameType.Masuk2, ['5'], { name: 'Jokers', isJoker: 1 }],
      // Here two eights and two twos are a special hand.
      [GameType.Masuk8, ['2'], { name: '82 mode', is82: 1 }],
      [GameType.Masuk11, ['5', '50'], { bots: 3 }],
      [GameType.Masuk11, ['100'], { name: 'Thirteen for two', maxPersons: 2, bots: 0 }],
    ],
  ],
  [
    ClubId.globalLobby,
    'IDR',
    [
      [GameType.Holdem1, ['5000/10000', '50000/100000']],
      [GameType.DominoQQ, ['5000']],
      [GameType.BankerPoker, ['1000/100000', '5000/500000']],
      // At the next two tables a banker may have so few chips that he can't pay all winners.
      [GameType.BankerPoker, ['1000/50000'], { name: 'The bank is free', betsInBank: 0.2, isBankForPeople: true }],
      [GameType.BankerPoker, ['2000/200000'], { name: 'A small bank', betsInBank: 0.2, maxPersons: 9, bots: 8 }],
      [GameType.Banker6plus, ['1000/100000']],
      // No club lists sakong among its games, so players don't find this table. Tests and measures play at it.
      [GameType.Sakong, ['1000/100000']],
      [GameType.BankerSKP, ['1000/100000']],
      [GameType.BankerGKP, ['1000/100000']],
      [GameType.RotatingBankerCeme, ['1000/20000', '5000/100000']],
      [GameType.FixedBankerCeme, ['1000/100000', '5000/500000']],
      [GameType.FixedBankerCeme, ['1000/50000'], { name: 'The bank is free', betsInBank: 1, isBankForPeople: true }],
      [GameType.FixedBankerCeme, ['2000/50000'], { name: 'Nine seats', maxPersons: 9, bots: 8 }],
    ],
  ],
  [
    ClubId.nusantara,
    'IDR',
    [
      [GameType.DominoQQ, ['1000', '5000', '20000']],
      [GameType.RotatingBankerCeme, ['5000/100000']],
      [GameType.FixedBankerCeme, ['5000/50000']],
      [GameType.BankerPoker, ['1000/50000']],
      [GameType.PotCeme, ['2000', '10000']],
      [GameType.PokerCeme, ['2000']],
      [GameType.Masuk2, ['1000']],
      [GameType.Holdem1, ['1000/2000']],
    ],
  ],
  [ClubId.nightOwls, 'USD', [[GameType.Holdem1, ['10/20'], { name: '<s>Tip</s> & Toe 🃏' }]]],
  [
    ClubId.siam,
    'THB',
    [
      [GameType.Holdem1, ['10/20', '50/100']],
      [GameType.Holdem6, ['20/40']],
      [GameType.Holdem3, ['20/40']],
      [GameType.BankerPoker, ['100/5000']],
      [GameType.Masuk11, ['10']],
    ],
  ],
  [ClubId.globalLobby, 'USD', [[GameType.BankerPoker, ['0.1/5'], { name: 'Cents', decimal: 2 }]]],
  [
    ClubId.globalLobby,
    'USD',
    [
      // At tables with `staged`, every hand is led to this situation. With `chosen` the player says which outs his
      // insurance covers; with `apart` it has two premiums, one for losing the lead and one for splitting the pot.
      [
        GameType.Holdem1,
        ['12/24'],
        { name: 'All in', maxPersons: 6, bots: 2, staged: 'allIn', insuranceMode: insuranceModes.chosen },
      ],
      [
        GameType.Holdem1,
        ['15/30'],
        { name: 'Two premiums', maxPersons: 6, bots: 2, staged: 'allIn', insuranceMode: insuranceModes.apart },
      ],
      [GameType.Holdem1, ['20/40'], { name: 'Lucky', maxPersons: 6, bots: 2, staged: 'jackpot' }],
    ],
  ],
  [
    ClubId.nusantara,
    'IDR',
    [
      // With `isVIP`, players need a camera.
      [GameType.Holdem1, ['2000/4000'], { name: 'Face to face', isVIP: 1, maxPersons: 6, bots: 2 }],
      [GameType.DominoQQ, ['2000'], { name: 'Face to face', isVIP: 1, bots: 2 }],
    ],
  ],
];

function addTable(
  world: World,
  ...about: [clubId: number, gameId: GameId, currency: string, stake: string, special?: Special]
): void {
  const id = 100 + world.tables.size + 1;
  world.tables.set(String(id), makeTable(world, id, ...about));
}

const logo = (id: number) => `/dist/images/lobby_clubLogos/${id}.png`;
