import { isGame, MiniGameType } from '../../src/app/GameType';
import type { ClubRecord, ClubTableItem, QuickJoinStake } from '../../src/wire/http/lobby';
import { arenasOf } from '../ludo/arenas';
import type { Account, Club, Table } from '../model';
import { Refusal } from '../refusal';
import { storyOf } from '../stories';
import { listed } from '../tourneys/words';
import { exchangeRates } from '../world';
import type { Backend, Endpoints } from './call';

/** The one game of the mini-game that clubs offer here. */
const MINI_GAME = MiniGameType.bigSmall;

/** The endpoints of the lobby: the player's clubs, their tables and stakes, and the exchange rates. */
export function clubs({ world, tourneys }: Backend): Endpoints {
  /** The number of players who sit at the table; where no dealer runs it, that of its bots. */
  const playersAt = (table: Table) => world.rooms.seated(table.id) ?? table.item.sitPersons;
  /** The table as the lobby's lists show it now. */
  const asListed = (table: Table): ClubTableItem => ({ ...table.item, sitPersons: playersAt(table) });

  /** The club with this id; the request is refused if there is none, or if it is gone. */
  function existingClub(cid: string | undefined): Club {
    const club = world.club(cid);
    if (!club || club.isGone) throw new Refusal(1003, 'This club does not exist any more.');
    return club;
  }

  /**
   * The tables of all games that the club offers, or those of one game, even if the club doesn't offer it. With `aof`
   * "1" only those where players go all in or fold, and with "0" only the others.
   */
  const tablesOf = (club: Club, gid?: string, aof?: string) =>
    [...world.tables.values()].filter(
      ({ clubId, gameId, item }) =>
        clubId === club.id &&
        (gid ? String(gameId) === gid : club.games.includes(gameId)) &&
        (!aof || String(item.isAoF) === aof),
    );

  /** A club as the client lists it. `pop` is the notice for those who come in. */
  function clubRecord(account: Account, club: Club): ClubRecord {
    const tables = tablesOf(club);
    const playing = tables.reduce((sum, table) => sum + playersAt(table), 0);
    return {
      id: club.id,
      name: club.name,
      logo: club.logo,
      nnn: playing,
      ttt: tables.length,
      credit: world.credit(account, club.id),
      pop: club.pop,
      permission: storyOf(account.acc)?.hasMiniGame ? [...club.games, MINI_GAME] : club.games,
    };
  }

  /** The tables to which a club's stakes lead: none that is locked, since a stake asks for no password. */
  const openTablesOf = ({ cid, gid, aof }: { cid?: string; gid?: string; aof?: string }) =>
    tablesOf(existingClub(cid), gid, aof).filter(({ password }) => !password);

  /** The key that tables share whose stake and currency are the same. */
  const stakeKey = ({ item, rules }: Table) => `${item.forcedBet}-${rules.tbExCode}`;

  return {
    'getMyClubs.php': ({ account }) => {
      const clubRecords = account.clubs.flatMap((id) => world.club(id) ?? []).map((club) => clubRecord(account, club));
      return {
        gem: account.gems,
        jTix: account.jackpotTickets,
        lTix: account.lotteryTickets,
        onlinePlayers: world.clubs.reduce((sum, club) => sum + clubRecord(account, club).nnn, 0),
        liveStream: storyOf(account.acc)?.hasStream ? 1 : 0,
        miniGame: storyOf(account.acc)?.hasMiniGame ? 1 : 0,
        clubs: clubRecords,
      };
    },
    'getClubTables.php': ({ account, fields }) => {
      const club = existingClub(fields.cid);
      const tables = tablesOf(club);
      const games: Record<string, number> = {};
      for (const table of tables) games[table.gameId] = (games[table.gameId] ?? 0) + playersAt(table);
      const events = tourneys.inClub(club.id).map((event) => listed(event, account));
      return { tables: tables.map(asListed), tourneys: events, games, gamePermission: club.games };
    },
    'getTablesByGID.php': ({ fields }) => {
      const club = existingClub(fields.cid);
      return { tables: isGame(fields.gid, 'LudoKing') ? arenasOf(club.id) : tablesOf(club, fields.gid).map(asListed) };
    },
    'getTableInfo.php': ({ fields }) => {
      const table = world.table(fields.tid);
      return table ? { table: asListed(table) } : {};
    },
    'getQJoinList.php': ({ account, fields }) => {
      const stakes = new Map<string, QuickJoinStake>();
      for (const table of openTablesOf(fields)) {
        const key = stakeKey(table);
        const stake = stakes.get(key) ?? {
          key,
          blind: table.item.forcedBet,
          buyIn: table.buyIn.min,
          tolTable: 0,
          tolPlayer: 0,
          tbExCode: table.rules.tbExCode,
          tbExRate: table.rules.tbExRate,
          userExCode: account.currency,
          userExRate: exchangeRates[account.currency] ?? 1,
        };
        stake.tolTable++;
        stake.tolPlayer += playersAt(table);
        stakes.set(key, stake);
      }
      return { tables: [...stakes.values()] };
    },
    'getQJoinTableID.php': ({ fields }) => {
      const tablesWithSeats = openTablesOf(fields)
        .filter((table) => stakeKey(table) === fields.key && playersAt(table) < table.item.maxPersons)
        .sort((a, b) => playersAt(b) - playersAt(a));
      // A quick seat is at the table where most players sit.
      const [table] = tablesWithSeats;
      if (!table) throw new Refusal(1004, 'There is no free seat at this stake.');
      return { tid: table.id };
    },
    'getCurrencyRate.php': () => ({ exRate: exchangeRates, updateTime: new Date().toISOString() }),
  };
}
