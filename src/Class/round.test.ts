import { expect, test } from 'vitest';
import { openTrial } from '../../service/tables/trial';
import { GameType } from '../app/GameType';
import type { GameId, SeatId } from '../wire/basics';
import { after, newRound, type Round } from './round';

type RoundEvent = [name: string, args: unknown[]];

/** The round as it looks to a client that has heard these events. */
const heard = (round: Round, events: RoundEvent[]) =>
  events.reduce((now, [event, args]) => {
    const change = (after as Record<string, (round: Round, ...args: unknown[]) => Round>)[event];
    // What is undefined does not arrive, as on the wire.
    return change ? change(now, ...JSON.parse(JSON.stringify(args))) : now;
  }, round);

test.each<[string, gameId: GameId, seat?: SeatId]>([
  ['a banker poker player', GameType.BankerPoker, 2],
  ['the banker', GameType.BankerPoker, 0],
  ['somebody who watches banker poker', GameType.BankerPoker],
  ['a poker pot player', GameType.PokerCeme, 2],
  ['a banker 6+ player', GameType.Banker6plus, 2],
  ['a sakong player', GameType.Sakong, 2],
])('%s who comes back at any point of a round sees what he would have seen', (_, gameId, seat) => {
  const { room, world, enter } = openTrial(({ item }) => item.gameID === gameId && item.maxPersons === 6, {
    bots: true,
  });
  const { person, sit, send } = enter('ann');
  // The player gets credit for the whole test.
  world.change(person.account, room.table.clubId, 1e9);
  let round: Round = newRound(room.seats.length, person.account.uid);
  let isAsked = false;
  const line = {
    send(event: string, args: unknown[]) {
      round = heard(round, [[event, args]]);
      if (event === 'requestBet') isAsked = true;
    },
    close() {},
  };
  person.line = line;
  if (seat !== undefined) {
    // The banker keeps his seat as long as he has chips: here he leaves it to the player.
    const banker = room.seats[0]?.person;
    if (seat === 0 && banker) room.leave(banker);
    room.clock.skip(() => !room.seats[seat]);
    sit(seat);
    expect(person.seat?.seatId).toBe(seat);
  }
  room.dealer.greet(person);

  // What a player without a line still knows of the round.
  let stale = round;
  // The number of comparisons in each state of the round.
  const compared: Record<string, number> = {};
  room.clock.skip(() => {
    // Between two rounds there is nothing to come back to.
    if (round.state === 'RESET' || round.state === 'JOIN') return false;
    const events: RoundEvent[] = [];
    person.line = { ...line, send: (event, args) => void events.push([event, args]) };
    room.dealer.greet(person);
    person.line = line;
    // The player comes back with a new page, or after a while without a line.
    for (const before of [newRound(room.seats.length, person.account.uid), stale]) {
      expect(heard(before, events)).toEqual(round);
    }
    const count = Object.values(compared).reduce((sum, each) => sum + each, 0);
    // Now and then the line is lost anew.
    if (count % 7 === 0) stale = round;
    const wasAsked = isAsked;
    isAsked = false;
    // The player bets the least that these bankers take, and then challenges everybody but the banker, who has seat 0.
    // The service ignores a challenge by the banker or a watcher, and any at a game without side bets.
    if (wasAsked && seat) send('placeBet', { amount: 1000 });
    else if (!round.hasChallenged) send('placeSideBet', { seatId: seat, sentChallenges: [0, 1, 1, 1, 1, 1] });
    compared[round.state] = (compared[round.state] ?? 0) + 1;
    return count === 200;
  });
  expect(Object.keys(compared).sort()).toEqual(['ANIMATION', 'PLACEBET', 'SHOWDOWN']);
});
