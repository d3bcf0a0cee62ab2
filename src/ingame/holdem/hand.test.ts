import { expect, test } from 'vitest';
import { openTrial } from '../../../service/tables/trial';
import { after, type Hand, newHand } from './hand';

type Said = [event: string, args: unknown[]];

/** The hand as it looks to somebody who has heard all this. */
const heard = (hand: Hand, events: Said[]) =>
  events.reduce((now, [event, args]) => {
    const change = (after as Record<string, (hand: Hand, ...args: unknown[]) => Hand>)[event];
    // As on the wire: what is undefined does not arrive.
    return change ? change(now, ...JSON.parse(JSON.stringify(args))) : now;
  }, hand);

/** The seconds that are left differ by nature. */
const seen = (hand: Hand) => ({ ...hand, turn: hand.turn && { ...hand.turn, countDownSeconds: 0 } });

test.each<[string, gameId: number, isAoF: 0 | 1, plays: boolean]>([
  ['a hold’em player', 1, 0, true],
  ['somebody who watches hold’em', 1, 0, false],
  ['an omaha player', 3, 0, true],
  ['a 6+ player', 6, 0, true],
  ['a player at an all-in-or-fold table', 1, 1, true],
])('%s who comes back at any point of a hand sees what he would have seen', (_, gameId, isAoF, plays) => {
  const { room, enter } = openTrial(
    ({ item }) => item.gameID === gameId && item.isAoF === isAoF && item.maxPersons > 5,
    { bots: true },
  );
  const { person, sit, send } = enter('ann');
  const { uid } = person.account;
  let hand = newHand(room.seats.length, uid);
  const line = {
    send(event: string, args: unknown[]) {
      hand = heard(hand, [[event, args]]);
    },
    close() {},
  };
  person.line = line;
  if (plays) sit(room.seats.findIndex((seat) => !seat));
  room.dealer.greet(person);

  let stale = hand;
  let compared = 0;
  room.clock.skip(() => {
    // Between two hands there is nothing to come back to.
    if (hand.state === 'RESET' || hand.state === 'JOIN') return false;
    const events: Said[] = [];
    person.line = { ...line, send: (event, args) => void events.push([event, args]) };
    room.dealer.greet(person);
    person.line = line;
    // With a new page, or after a while without a line.
    for (const before of [newHand(room.seats.length, uid), stale]) {
      expect(seen(heard(before, events))).toEqual(seen(hand));
    }
    if (compared % 7 === 0) stale = hand;
    const { seatId, betLimit } = hand.turn ?? {};
    if (betLimit && seatId === person.seat?.seatId) {
      send('gameControl', { command: betLimit.canCheck ? 'check' : betLimit.canCall ? 'call' : 'allIn' });
    }
    return ++compared === 300;
  });
  expect(compared).toBe(300);
});
