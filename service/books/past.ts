import { sameId } from '../../src/app/ids';
import type { RoundRecord } from '../../src/wire/http/inGame';
import { createRandom } from '../luck';
import { type Account, bookedTableOf, ClubId, type Table } from '../model';
import { storyOf, welcome } from '../stories';
import { dealers } from '../tables/dealers';
import { openTrial } from '../tables/trial';
import type { World } from '../world';
import { grouped } from './lines';
import { type Happening, ludoMatch, miniGameRounds, tournamentEvening, withoutRecord } from './pastElsewhere';

/** The number of days before today of which a player with `hasPast` has lines in his statement. */
const PAST_DAYS = 21;
/** The number of rounds that an evening at a table has, unless they take longer than an hour. */
const ROUNDS_AT_A_TABLE = 8;
const MINUTE_MS = 60_000;
const DAY_MS = 1440 * MINUTE_MS;

/** A new account as `welcome` makes it; one whose story has a past gets weeks of all games into its books. */
export function welcomeWithPast(world: World, acc: string): Account {
  if (!storyOf(acc)?.hasPast) return welcome(world, acc);
  const random = createRandom(acc.length);
  const firstEvening = new Date().setHours(18, 0, 0, 0) - PAST_DAYS * DAY_MS;
  let time = firstEvening;
  world.books.now = () => time;
  try {
    const account = welcome(world, acc);
    // Each visit is a list of payments that belong together.
    const visits = [
      ...oneTableOfEachGame(world).map((table) => evening(table, account, random)),
      ...miniGameRounds(account),
      ludoMatch(account),
      ...withoutRecord,
      tournamentEvening(),
      ...cashierVisits,
    ];
    // The visits are spread over all days.
    const dayOfVisit = (index: number) => (index * 8) % PAST_DAYS;
    for (let day = 0; day < PAST_DAYS; day++) {
      time = firstEvening + day * DAY_MS;
      for (const [amount, cause, currency = 'USD'] of visits.filter((_, index) => dayOfVisit(index) === day).flat()) {
        time += (1 + Math.floor(random() * 4)) * MINUTE_MS;
        if (cause.kind === 'tourney') cause.tourney.startsAt ||= time + MINUTE_MS;
        world.books.pay(account, account.clubs[0] ?? ClubId.globalLobby, amount, cause, currency);
      }
    }
    return account;
  } finally {
    world.books.now = Date.now;
  }
}

/** Deposits, withdrawals and gems, as payments of two days. */
const cashierVisits: Happening[][] = [
  [
    [500, { kind: 'transfer', status: 'failed' }],
    [500, { kind: 'transfer' }],
    [-9.99, { kind: 'gems', gems: 1200 }],
  ],
  [
    [-200, { kind: 'transfer' }],
    [-150.5, { kind: 'transfer', status: 'pending' }],
  ],
];

/** For each game, and its all-in or fold form, the cheapest table where bots play without waiting for a banker. */
function oneTableOfEachGame(world: World): Table[] {
  const tables = [...world.tables.values()].filter(
    ({ gameId, bots, bank }) => dealers[gameId] && bots > 1 && !bank?.isForPeople,
  );
  const priceInDollars = ({ buyIn, rules }: Table) => buyIn.min * rules.tbExRate;
  tables.sort((a, b) => priceInDollars(a) - priceInDollars(b));
  return grouped(tables, ({ gameId, item }) => [gameId, item.isAoF]).map(([first]) => first);
}

/**
 * The rounds of an evening. Bots really play them at a table of their own; in each, the player takes the place of one
 * of them.
 */
function evening(table: Table, account: Account, random: () => number): Happening[] {
  const { room, enter } = openTrial(({ id }) => id === table.id, { bots: true });
  const { history } = room.dealer;
  // Nothing is dealt while only bots are at the table.
  enter('onlooker');
  room.clock.skip(() => history.ids().length >= ROUNDS_AT_A_TABLE || room.clock.now() > 60 * MINUTE_MS);
  room.close();

  const { place, currency } = bookedTableOf(table);
  const jackpotPrice = table.rules.jackpotEnable ? table.rules.jackpotAmount[0] : 0;
  return history.ids().flatMap((id, index) => {
    // The empty uid is nobody's: the round is read as a stranger sees it.
    const players = history.record(id, '')?.players.filter(({ detail }) => !detail.isBanker) ?? [];
    const { userID = '', win = 0, insurance = 0 } = players[Math.floor(random() * players.length)]?.detail ?? {};
    // These rounds have numbers that the table will not reach.
    const roundId = Number(id) + 90_000;
    const record = asPlayedBy(account, history.record(id, userID), userID, roundId);
    const round: Happening = [win + insurance, { kind: 'round', place, roundId, record }, currency];
    // A jackpot goes with the first two rounds: the first one is paid with money, the second one with a ticket.
    if (!jackpotPrice || index > 1) return [round];
    return [round, [index ? 0 : -jackpotPrice, { kind: 'jackpot', place, roundId, tickets: index }, currency]];
  });
}

/** A round's record with another number, in which the player has the place of a bot. */
function asPlayedBy({ uid, name, head }: Account, record: RoundRecord | undefined, bot: number | string, id: number) {
  const players = record?.players.map((player) =>
    sameId(player.detail.userID, bot) ? { name, head, detail: { ...player.detail, userID: uid } } : player,
  );
  return { ...record, round: { id }, players: players ?? [] };
}
