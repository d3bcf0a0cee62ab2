/*
 * Plays hands in a room opened by `openTrial`, moves the room's clock on until a condition holds,
 * and judges the play by the events that guests receive. The first test lets bots play many hands
 * while a watcher's line gathers faults in a list that must stay empty. The second scripts one
 * hand from a stacked deck; its steps build on each other, so their order matters.
 */
import { expect, test } from 'vitest';
import { ALL_IN_OR_FOLD, GameType } from '../../../src/app/GameType';
import type { GameId } from '../../../src/wire/basics';
import type { PollPlayer, PreviousControl } from '../../../src/wire/betting';
import type { HoldemResult } from '../../../src/wire/holdem';
import { ClubId } from '../../model';
import { readCards } from '../room/cards';
import type { Line } from '../room/room';
import { type Guest, openTrial, wealth } from '../trial';

test.each<[string, GameId, 0 | 1, number]>([
  ['hold’em', GameType.Holdem1, 0, 1000],
  ['hold’em, all in or fold', GameType.Holdem1, ALL_IN_OR_FOLD, 500],
  ['omaha', GameType.Holdem3, 0, 150],
  ['6+', GameType.Holdem6, 0, 500],
  ['5+', GameType.Holdem10, 0, 300],
])(
  'bots play %s: each moves in his turn, every hand ends, and no chip is lost',
  (_, gameId, isAoF, hands) => {
    const trial = openTrial(({ item }) => item.gameID === gameId && item.isAoF === isAoF && item.maxPersons > 2, {
      bots: true,
    });
    const { world, room } = trial;
    const watcher = world.addAccount({ acc: 'watcher' });
    let polled: PollPlayer | undefined;
    const begun = new Set<unknown>();
    const ended = new Set<unknown>();
    const faults: unknown[] = [];
    let before: number | undefined;

    const hears: Record<string, (...args: never[]) => void> = {
      gameInfo: ({ roundId }: { roundId: number }) => begun.add(roundId),
      pollPlayer(poll: PollPlayer) {
        // The seat that was polled has to be the one that moved: the next poll or state change
        // must name it in `previousControl`, and a missing control counts as a fault too. This has
        // to run before `polled` is replaced.
        if (polled) checkMove(poll.previousControl);
        polled = poll;
      },
      stateChange({ previousControl }: { previousControl?: PreviousControl }) {
        if (polled) checkMove(previousControl);
        polled = undefined;
      },
      result({ rid }: HoldemResult) {
        ended.add(rid);
        const now = wealth(trial);
        // The first result sets the total, and each later one must match it to the chip.
        before ??= now;
        if (now !== before) faults.push({ rid, before, now });
      },
      illegalAction: (refused) => faults.push(refused),
      systemError: (error) => faults.push(error),
    };
    function checkMove(control?: PreviousControl): void {
      if (control?.seatId !== polled?.seatId) faults.push({ polled, control });
    }

    const line: Line = { send: (event, args) => hears[event]?.(...(args as never[])), close: () => {} };
    room.join(watcher, ClubId.globalLobby, line);
    // A fault stops the run early, so the list is compared before the count of hands: it shows
    // what went wrong.
    room.clock.skip(() => ended.size >= hands || faults.length > 0);
    expect(faults).toEqual([]);
    expect(ended.size).toBe(hands);
    // Only the last hand may still be running.
    expect([...begun].filter((id) => !ended.has(id)).length).toBeLessThan(2);
    room.close();
  },
  60_000,
);

test('a whole hand: raises, three players all in, a refund, insurance and two pots', () => {
  const { room, enter } = openTrial(({ item }) => item.forcedBet === '10/20' && item.maxPersons === 9);
  Object.assign(room.table.rules, { roundTax: 5, maxTax: 10 });
  // Two cards each for Cy, Ana, Ben and me, and then the board.
  room.stacked = readCards('KH QH 9C 3H JD JC AS AH KS 7D 2C 4S 9D');
  const [cy, ana, ben, me] = ['cy', 'ana', 'ben', 'me'].map((name) => enter(name)) as [Guest, Guest, Guest, Guest];
  cy.sit(0, 1000);
  ana.sit(1, 1000);
  ben.sit(2, 400);
  me.sit(3, 600);

  me.act('call');
  cy.act('raise', 60);
  ana.act('fold');
  ben.act('call');
  me.act('call');
  ben.act('check');
  // Clients may send amounts as texts.
  me.act('raise', '100');
  cy.act('allIn');
  ben.act('allIn');
  expect(me.last('pollPlayer').betLimit).toMatchObject({ mustAllIn: 1, callIncrement: 440, lastBet: 940, max: 540 });
  me.act('allIn');
  expect(me.last('revealPrivateCards')).toMatchObject({
    currentPots: [{ pot: 1210 }, { pot: 400 }, { pot: 400, fromSeatId: [0] }],
    refund: { seatId: 0, stake: 940, refundAmount: 400, wallet: 400 },
  });

  const until = (event: string) => room.clock.skip(() => me.last(event) !== undefined);
  until('promptTurnInsurance');
  // A premium may be a third of the pot, less its tax. The first pot pays all of the hand's `maxTax`.
  expect(me.last('promptTurnInsurance').pots).toMatchObject([
    { targetSeatId: 3, tax: 10, contribution: [400, 10, 400, 400], maxPremiumMap: { all: 400 } },
    { targetSeatId: 3, tax: 0, contribution: [200, 200], maxPremiumMap: { all: 133 } },
  ]);
  // Cy leads in no pot, so his order changes nothing.
  cy.send('buyTurnInsurance', { potId: 0, amount: 10 });
  // A refused premium leaves the pot undecided, so the 37 can still be bought afterwards.
  me.send('buyTurnInsurance', { potId: 0, amount: 401 });
  // -4 says that the premium is above the limit.
  expect(me.last('turnInsuranceRes')).toMatchObject({ code: -4 });
  me.send('buyTurnInsurance', { potId: 0, amount: 37 });
  // An order for 0 counts as a decision too, and the offer ends once both pots have one.
  me.send('buyTurnInsurance', { potId: 1, amount: 0 });
  until('promptRiverInsurance');
  // The 37 that were lost on the turn are insured in any case: at odds of 4 that costs 10, rounded up.
  expect(me.last('promptRiverInsurance').pots[0]).toMatchObject({
    mandatoryTurnAmount: 10,
    turnInsurance: { amount: 37 },
  });
  for (const potId of [0, 1]) me.send('buyRiverInsurance', { potId, amount: 0 });

  until('result');
  const { players, insurance } = me.last('result');
  // I win both pots, 1610, less the tax of 10 and the premiums of 37 and 10.
  expect(players.map((player: { updatedWallet: number }) => player.updatedWallet)).toEqual([400, 990, 0, 1553]);
  expect(players[3]).toMatchObject({ type: 'onePair', winAfterFee: 1600 });
  // There is no `win` because neither 4S nor 9D is an out. The second pot is absent: with nothing
  // bought and nothing lost on the turn, it has no covers.
  expect(insurance).toEqual({
    turn: [{ potId: 0, targetUid: me.account.uid, amount: 37 }],
    river: [{ potId: 0, targetUid: me.account.uid, mandatoryTurnAmount: 10 }],
  });
  until('insufficientFunds');
  expect(me.last('insufficientFunds').uidList).toEqual([ben.account.uid]);
  room.clock.skip(() => ben.person.seat === undefined);
  expect(ben.last('downgradeToStander')).toMatchObject({ uid: ben.account.uid, stoodUpSeatId: 2 });
});
