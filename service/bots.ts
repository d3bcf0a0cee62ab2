import { GameType } from '../src/app/GameType';
import type { SeatId } from '../src/wire/basics';
import { botManners } from './botManners';
import { type Account, buyInAt } from './model';
import { avatarPath } from './stories';
import { brains } from './tables/dealers';
import type { Line, Person, Room, Seat } from './tables/room/room';
import { someTemper } from './tables/room/temper';
import type { World } from './world';

/** The credit in dollars that a bot has in each club at first. */
export const botCredit = 1e8;

/** The names of bots, and of the players that tambola makes up. */
export const botNames =
  'Aiko Amara Anouk Arjun Astrid Bayu Bea Bruno Camila Chen Dewi Diego Ebba Elif Emeka Farah Finn Freya Gita Goran Hana Hugo Ines Ivan Jaya Jonas Juno Kai Kamala Kofi Lara Leif Linh Luca Mai Malik Mara Mateo Mei Milo Nadia Nils Noor Omar Otto Pia Putri Quinn Rafa Rani Rosa Ravi Sana Sari Siti Sven Tala Theo Tomas Uma Vera Wayan Wren Yara Yusuf Zoe'.split(
    ' ',
  );

/** Makes one more bot, which gets its name by `number`. */
export function addBot(world: World, number: number): Account {
  // When all names are given, they come again with a number.
  const name = botNames[number % botNames.length] as string;
  const round = Math.floor(number / botNames.length);
  const account = world.addAccount({
    // The login form takes no line break, so nobody logs in as a bot by chance.
    acc: `${name}\n${number + 1}`,
    name: round ? `${name}${round + 1}` : name,
    // The lobby's built-in photos have the numbers 19 to 38.
    head: avatarPath(19 + Math.floor(world.random() * 20)),
    gems: 1e6,
    isBot: true,
    // The store's codes of a frame for the photo, one for the name, and an animation for all in.
    wears: { headFrm: `af${1 + Math.floor(world.random() * 3)}`, nameFrm: 'nf1', allinAni: 'aa1' },
  });
  for (const club of world.clubs) world.change(account, club.id, botCredit);
  return account;
}

/**
 * Sends a bot to a table, which takes it for a client; it plays whatever seat it gets. `overhear` is told every event
 * that the bot is told, right before it.
 */
export function enterAsBot(room: Room, account: Account, overhear?: Line['send']): Person {
  let hear: Line['send'] = () => {};
  const line: Line = { send: (event, args) => hear(event, args), close: () => {} };
  const person = room.join(account, room.table.clubId, line);
  const think = brains[room.table.gameId]?.(room, person, someTemper(room.random));
  hear = (event, args) => {
    overhear?.(event, args);
    think?.(event, args);
  };
  return person;
}

/**
 * What a player needs to have the bank, in the table's currency, where the players have it in turn; 0 at all other
 * tables.
 */
const chipsForBank = ({ table }: Room) =>
  (table.gameId === GameType.RotatingBankerCeme && table.item.minBankerBalanceChips) || 0;

/** Makes the bots, who keep the tables going: they sit down, play with a temper of their own, and leave again. */
export function createBots(world: World) {
  const idleBots: Account[] = [];
  /** Bots that leave as soon as their hand is over. */
  const leaving = new Set<Person>();
  let botsMade = 0;

  /** One of the idle bots if there are more than eight, else a new one: it is seldom the one that has just left. */
  function someBot(): Account {
    const waiting =
      idleBots.length > 8 ? idleBots.splice(Math.floor(world.random() * idleBots.length), 1)[0] : undefined;
    return waiting ?? addBot(world, botsMade++);
  }

  /** Gives a bot a free seat: the banker's first, where bots may take it. */
  function sitDown(room: Room): void {
    const { table } = room;
    const brain = brains[table.gameId];
    const firstSeat = table.bank?.isForPeople ? 1 : 0;
    const freeSeats = room.seats.flatMap((seat, seatId) => (seat || seatId < firstSeat ? [] : [seatId]));
    // Where seat 0 always has the bank, nobody can play until it is taken.
    const isBankOpen = table.bank && freeSeats[0] === 0;
    const seatId: SeatId | undefined = isBankOpen ? 0 : freeSeats[Math.floor(room.random() * freeSeats.length)];
    if (!brain || seatId === undefined) return;
    const account = someBot();
    const { min: least, max, units } = buyInAt(table, seatId);
    const min = Math.max(least, chipsForBank(room));
    const steps = Math.floor((max - min) / units);
    // The square makes small amounts likelier.
    const amount = min + Math.floor(room.random() ** 2 * (steps + 1)) * units;
    if (!world.payFromTable(account, table, -amount)) return;
    /** What the bot does besides playing: it throws things, and answers requests for clips. */
    let manners: Line['send'] | undefined;
    const person = enterAsBot(room, account, (event, args) => {
      manners?.(event, args);
      const isOver = event === 'stateChange' && (args[0] as { newState: string }).newState === 'RESET';
      if (isOver && leaving.has(person)) leave(room, person);
    });
    manners = botManners(room, person);
    room.sit(person, seatId, room.toChips(amount));
  }

  /** Takes a bot from the table when its hand is over. */
  function leave(room: Room, person: Person): void {
    if (person.seat && room.dealer.isPlaying(person.seat)) leaving.add(person);
    else {
      leaving.delete(person);
      idleBots.push(person.account);
      room.leave(person);
    }
  }

  const botsAt = (room: Room) => [...room.people.values()].filter(({ account }) => account.isBot);

  return {
    /** Brings the bots to their table, and lets them come and go from then on. */
    keep(room: Room): void {
      const { bots } = room.table;
      if (!bots || !brains[room.table.gameId]) return;
      while (botsAt(room).length < bots) sitDown(room);

      // Changes one thing at the table at a time, and comes back after a while.
      const tend = () => {
        const botsHere = botsAt(room);
        const hasGuest = room.seats.some((seat) => seat && !seat.person.account.isBot);
        // The number of seats that bots may take. One stays free for people; with `fillsUp`, only until one has come.
        const seatsForBots = room.seats.filter((seat) => !seat).length - (room.table.fillsUp && hasGuest ? 0 : 1);
        const isBroke = (seat: Seat) => seat.wallet < room.dealer.chipsNeeded(seat) && !room.dealer.isPlaying(seat);
        const brokeBot = botsHere.find(({ seat }) => seat && isBroke(seat));
        // The banker stays as long as he has enough chips.
        const { bank } = room.table;
        const movable = botsHere.filter(({ seat }) => !(bank && seat?.seatId === 0));
        // One bot leaves at a time: during a long hand all of them would make up their minds to go.
        const candidate = movable[Math.floor(room.random() * movable.length)];
        const leaver = botsHere.some((bot) => leaving.has(bot)) ? undefined : candidate;
        const lacksBanker = room.seats.every((seat) => (seat?.wallet ?? 0) < room.toChips(chipsForBank(room)));
        if (brokeBot) leave(room, brokeBot);
        else if (lacksBanker && room.seats.includes(undefined)) sitDown(room);
        else if (bank && !bank.isForPeople && !room.seats[0]) sitDown(room);
        else if (leaver && (seatsForBots < 0 || botsHere.length > bots || room.random() < 0.15)) leave(room, leaver);
        else if (botsHere.length < bots && seatsForBots > 0) sitDown(room);
        room.clock.after((brokeBot ? 1000 : 6000) + room.random() * (brokeBot ? 3000 : 18000), tend);
      };
      room.clock.after(room.random() * 20000, tend);
    },
  };
}
