import { GameType } from '../../src/app/GameType';
import type { HandRank } from '../../src/wire/basics';
import type { JackpotBoard, LeaderBoard } from '../../src/wire/http/lobby';
import { createRandom, pick } from '../luck';
import { type Backend, done, type Endpoints } from './call';

/**
 * The endpoints for what the lobby tells, such as notices, banners and the boards of winners, and for the errors that a
 * client reports.
 */
export function news({ world, ports, hosts }: Backend): Endpoints {
  const today = () => new Date();

  return {
    'getMarquee.php': () => ({
      items: [
        { content: 'Welcome! Good luck at the tables.' },
        { content: 'The <b>Saturday Cup</b> begins at 20:00.' },
      ],
    }),
    'getBanners.php': () => ({
      items: ['cup', 'jackpot', 'leaderboard'].map((name) => ({
        tag: name,
        // The address is whole, because the client may come from another host.
        url: `${hosts ? `https://${hosts[0]}` : `http://localhost:${ports[0]}`}/banners/${name}.webp`,
        target: name === 'cup' ? '/frame.html?page=cup' : `#/${name}`,
      })),
    }),
    // The numbers of events and news in the store that the player has not read yet.
    'store/getTabsRedDot.php': () => ({ data: { event: 2, news: 1 } }),

    'getJackpotBoard.php': ({ fields }) => {
      const gid = Number(fields.gid);
      const patterns = jackpotHands[gid] ?? [];
      // The winners are made up, but the same each time the board is opened. They are spread over the last days.
      const random = createRandom(gid);
      const wins = Array.from({ length: patterns.length ? 50 : 0 }, (_, i) => ({
        time: stamp(new Date(today().setHours(0, 0, 0, 0) - (i + 1) * 7.3e6 * (1 + random()))),
        name: pick(winners, random),
        pattern: pick(patterns, random),
        win: Math.round(random() ** 3 * 9e6 + 5000) / 100,
      })).sort((a, b) => b.time.localeCompare(a.time));
      const board = (pattern: HandRank): JackpotBoard => ({
        pattern,
        data: wins.filter((win) => win.pattern === pattern).slice(0, 10),
      });
      return { boards: [{ pattern: 'all', data: wins }, ...patterns.map(board)] };
    },

    'getLeaderBoard.php': ({ fields }) => {
      // There are leader boards for four kinds of games, numbered from 1.
      const type = Number(fields.type);
      if (!(type >= 1 && type <= 4)) return { boards: [] };
      const prizes = [5000, 2500, 1000, 500, 250, 100, 100, 50, 50, 50];
      const boardOf = (monthsAgo: number): LeaderBoard => {
        const day = new Date(today().getFullYear(), today().getMonth() - monthsAgo, 1);
        const random = createRandom(type * 100 + day.getMonth());
        const players = [...winners].sort(() => random() - 0.5).slice(0, 20);
        let turnOver = 900000 + random() * 90000;
        const data = players.map((name, i) => {
          turnOver *= 0.75 + random() * 0.2;
          return { name, turnOver: Math.round(turnOver), prize: prizes[i] ?? '' };
        });
        return { year: day.getFullYear(), month: day.getMonth() + 1, data };
      };
      return { boards: [boardOf(0), boardOf(1), boardOf(2)] };
    },

    'exception.php': ({ fields, account }) => {
      console.warn(`The client of ${account.acc} reports: ${fields.msg}`);
      return done;
    },
    // The choices for a quick seat: the stakes of a game, each with numbers of players and speeds.
    'getQSTables.php': ({ fields }) => {
      const stakes = [...world.tables.values()]
        .filter(({ clubId, gameId }) => String(clubId) === fields.cid && String(gameId) === fields.gid)
        .map(({ item }) => item.forcedBet);
      const players = [2, 6, 9].map((count) => ({ name: String(count), speed: [{ name: 'regular' }] }));
      return { tables: [...new Set(stakes)].map((name) => ({ name, players })) };
    },
  };
}

/** The hands of each game that have a board of jackpot winners. `HandRank` explains names such as "sixDewa". */
const jackpotHands: Record<number, HandRank[]> = {
  [GameType.Holdem1]: ['royalFlush', 'straightFlush', 'fourOfAKind'],
  [GameType.Holdem3]: ['royalFlush', 'straightFlush'],
  [GameType.Holdem6]: ['superRoyalFlush', 'royalFlush', 'straightFlush'],
  [GameType.Masuk11]: ['oneDragon', 'royalFlush', 'straightFlush', 'fourOfAKind'],
  [GameType.RotatingBankerCeme]: ['sixDewa', 'double', 'pureLarge', 'pureSmall'],
  [GameType.DominoQQ]: ['sixDewa', 'double', 'pureLarge', 'pureSmall'],
  [GameType.BankerPoker]: ['superRoyalFlush', 'royalFlush', 'straightFlush'],
};

/** The names of the made-up players on the boards. */
const winners = [
  ...'Ananda Budi88 Chaiwat Dewi_K Elokasih Farid77 Gitana Hana1990 Indra_J Joko55 Kirana Lekana Malika'.split(' '),
  ...'Noknoi Okalani Putri_A Raka2000 Sarinah Tono_99 Wulandari'.split(' '),
  // Markup in a name has to stay text.
  '<b>Bold</b> & Co',
  '🎲 Lucky 🎲',
];

/** A moment in UTC, as "YYYY-MM-DD HH:mm:ss". */
const stamp = (date: Date) => date.toISOString().slice(0, 19).replace('T', ' ');
