import { GameType } from '../src/app/GameType';
import type { SeatId } from '../src/wire/basics';
import { botManners } from './botManners';
import { type Account, buyInAt } from './model';
import { avatarPath } from './stories';
import { brains } from './tables/dealers';
import type { Line, Person, Room, Seat } from './tables/room/room';
import { someTemper } from './tables/room/temper';
import type { World } from './world';

/** The chips that a bot has in each club at first. */
export const fullPurse = 1e8;

export const names =
  'Aiko Amara Anouk Arjun Astrid Bayu Bea Bruno Camila Chen Dewi Diego Ebba Elif Emeka Farah Finn Freya Gita Goran Hana Hugo Ines Ivan Jaya Jonas Juno Kai Kamala Kofi Lara Leif Linh Luca Mai Malik Mara Mateo Mei Milo Nadia Nils Noor Omar Otto Pia Putri Quinn Rafa Rani Rosa Ravi Sana Sari Siti Sven Tala Theo Tomas Uma Vera Wayan Wren Yara Yusuf Zoe'.split(
    ' ',
  );

/** Makes one more bot; its name follows from how many were `made` before. */
export function addBot(world: World, made: number): Account {
  const name = names[made % names.length] as string;
  const round = Math.floor(made / names.length);
  const account = world.addAccount({
    // Nobody can log in with a bot's name.
    acc: `${name}\n${made + 1}`,
    name: round ? `${name}${round + 1}` : name,
    head: avatarPath(19 + Math.floor(world.random() * 20)),
    gems: 1e6,
    isBot: true,
    wears: { headFrm: `af${1 + Math.floor(world.random() * 3)}`, nameFrm: 'nf1', allinAni: 'aa1' },
  });
  for (const club of world.clubs) world.change(account, club.id, fullPurse);
  return account;
}

/**
 * Sends a bot to a table by the same door as a client; it plays whatever seat it gets. `overhear` hears all that it
 * hears.
 */
export function enterAsBot(room: Room, account: Account, overhear?: Line['send']): Person {
  let hear: Line['send'] = () => {};
  const line: Line = { send: (event, args) => hear(event, args), close: () => {} };
  const person = room.join(account, room.table.clubId, line, false);
  const think = brains[room.table.gameId]?.(room, person, someTemper(room.random));
  hear = (event, args) => {
    overhear?.(event, args);
    think?.(event, args);
  };
  return person;
}

/** The chips that a player needs to have the bank, where it goes round; elsewhere 0. */
const bankShare = ({ table }: Room) =>
  (table.gameId === GameType.RotatingBankerCeme && table.item.minBankerBalanceChips) || 0;

/** Keeps the tables going: players who sit down, play with a temper of their own, and leave again. */
export function createBots(world: World) {
  const free: Account[] = [];
  const leaving = new Set<Person>();
  let made = 0;

  function next(): Account {
    const waiting = free.length > 8 ? free.splice(Math.floor(world.random() * free.length), 1)[0] : undefined;
    return waiting ?? addBot(world, made++);
  }

  function sitDown(room: Room): void {
    const { table } = room;
    const brain = brains[table.gameId];
    const firstOpen = table.bank?.isFree ? 1 : 0;
    const open = room.seats.flatMap((seat, seatId) => (seat || seatId < firstOpen ? [] : [seatId]));
    // Without a banker nobody can play.
    const isBankOpen = table.bank && open[0] === 0;
    const seatId: SeatId | undefined = isBankOpen ? 0 : open[Math.floor(room.random() * open.length)];
    if (!brain || seatId === undefined) return;
    const account = next();
    const { min: least, max, units } = buyInAt(table, seatId);
    const min = Math.max(least, bankShare(room));
    const steps = Math.floor((max - min) / units);
    const amount = min + Math.floor(room.random() ** 2 * (steps + 1)) * units;
    if (!world.changeFromTable(account, table, -amount)) return;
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
      free.push(person.account);
      room.leave(person);
    }
  }

  const botsAt = (room: Room) => [...room.people.values()].filter(({ account }) => account.isBot);

  return {
    /** Fills the table, and lets bots come and go from then on. */
    keep(room: Room): void {
      const { bots } = room.table;
      if (!bots || !brains[room.table.gameId]) return;
      while (botsAt(room).length < bots) sitDown(room);

      const tend = () => {
        const here = botsAt(room);
        const hasGuest = room.seats.some((seat) => seat && !seat.person.account.isBot);
        const spare = room.seats.filter((seat) => !seat).length - (room.table.fillsUp && hasGuest ? 0 : 1);
        const isBroke = (seat: Seat) => seat.wallet < room.dealer.needs(seat) && !room.dealer.isPlaying(seat);
        const broke = here.find(({ seat }) => seat && isBroke(seat));
        // The banker stays as long as he has chips; a bot that could be the next one does not wait for it.
        const { bank } = room.table;
        const others = here.filter(({ seat }) => !(bank && seat?.seatId === 0));
        // One bot leaves at a time: during a long hand all of them would make up their minds to go.
        const someone = others[Math.floor(room.random() * others.length)];
        const leaver = here.some((bot) => leaving.has(bot)) ? undefined : someone;
        const lacksBanker = room.seats.every((seat) => (seat?.wallet ?? 0) < room.toChips(bankShare(room)));
        // A place stays free for people.
        if (broke) leave(room, broke);
        else if (lacksBanker && room.seats.includes(undefined)) sitDown(room);
        else if (bank && !bank.isFree && !room.seats[0]) sitDown(room);
        else if (leaver && (spare < 0 || here.length > bots || room.random() < 0.15)) leave(room, leaver);
        else if (here.length < bots && spare > 0) sitDown(room);
        room.clock.after((broke ? 1000 : 6000) + room.random() * (broke ? 3000 : 18000), tend);
      };
      room.clock.after(room.random() * 20000, tend);
    },
  };
}
