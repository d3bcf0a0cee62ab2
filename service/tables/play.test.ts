/*
 * Lets bots play several poker games while a watcher without a seat hears what the table tells,
 * and checks every hand from those events alone. The listeners share `polled`, the turn still
 * open, and gather round ids and faults as the clock skips ahead. Nothing is asserted until the
 * skipping stops.
 */
import { expect, test } from 'vitest';
import type { GameId } from '../../src/wire/basics';
import type { PollPlayer, PreviousControl } from '../../src/wire/betting';
import type { HoldemResult } from '../../src/wire/holdem';
import { fullPurse } from '../bots';
import type { World } from '../world';
import type { Room } from './room';
import { openTrial } from './trial';

/** Everything that players own: in their purses, at the table, in the pots and with the house. */
function wealth(world: World, room: Room): number {
  // A bot counts only by how far its credit is from `fullPurse`: one that holds exactly that adds
  // 0.
  const purses = [...world.accounts.values()].map(
    (account) => world.credit(account, room.table.clubId) - (account.isBot ? fullPurse : 0),
  );
  const seats = room.seats.map((seat) => room.toAmount((seat?.wallet ?? 0) + (seat?.topUp ?? 0)));
  // Rounded to cents because sums are compared with `!==`: 0.1 + 0.2 would otherwise differ from
  // 0.3.
  return Math.round([...purses, ...seats, room.toAmount(room.house)].reduce((sum, each) => sum + each, 0) * 100) / 100;
}

test.each<[string, GameId, 0 | 1, number]>([
  ['hold’em', 1, 0, 1000],
  ['hold’em, all in or fold', 1, 1, 500],
  ['omaha', 3, 0, 150],
  ['6+', 6, 0, 500],
  ['5+', 10, 0, 300],
])(
  'bots play %s: every hand ends, in turn, and no chip is lost',
  (_, gameId, isAoF, hands) => {
    const { world, room } = openTrial(
      ({ item }) => item.gameID === gameId && item.isAoF === isAoF && item.maxPersons > 2,
      { bots: true },
    );
    const watcher = world.addAccount({ acc: 'watcher' });
    let polled: PollPlayer | undefined;
    const begun = new Set<unknown>();
    const ended = new Set<unknown>();
    const faults: unknown[] = [];
    let before: number | undefined;

    const hears: Record<string, (...args: never[]) => void> = {
      gameInfo: ({ roundId }: { roundId: number }) => begun.add(roundId),
      pollPlayer(poll: PollPlayer) {
        // The open turn must be checked before the new poll replaces it.
        if (polled) acted(poll.previousControl);
        polled = poll;
      },
      stateChange({ previousControl }: { previousControl?: PreviousControl }) {
        if (polled) acted(previousControl);
        polled = undefined;
      },
      result({ rid }: HoldemResult) {
        ended.add(rid);
        const now = wealth(world, room);
        // The first result sets the sum that all later ones must match.
        before ??= now;
        if (now !== before) faults.push({ rid, before, now });
      },
      illegalAction: (refused) => faults.push(refused),
      systemError: (error) => faults.push(error),
    };
    function acted(control?: PreviousControl): void {
      // A missing control is a fault too, since its seat is then undefined.
      if (control?.seatId !== polled?.seatId) faults.push({ polled, control });
    }

    room.join(watcher, 1, { send: (event, args) => hears[event]?.(...(args as never[])), close: () => {} }, false);
    // Stops at the first fault as well, so a broken game doesn't play on.
    room.clock.skip(() => ended.size >= hands || faults.length > 0);
    expect(faults).toEqual([]);
    expect(ended.size).toBe(hands);
    // One hand may still be running when the clock stops; two without a result mean that one was
    // dropped.
    expect([...begun].filter((id) => !ended.has(id)).length).toBeLessThan(2);
    room.close();
  },
  60_000,
);
