import { expect, it } from 'vitest';
import type { TambolaEvent, TambolaRoomInfo } from '../../wire/http/tambola';
import { readMoment, secondsLeft, stageOf } from './stage';

/** The room in round 7, which is drawn or has its tickets on sale. */
const info = { oneBallTime: 4, nowRound: { rid: '7' } } as TambolaRoomInfo;
/** An event of an answer, with only those fields that matter here. */
const event = (command: string, data: object) => ({ command, data }) as TambolaEvent;
const stake = event('stake', { rid: 7, leftTime: 30, prizeAmount: { TopLine: 1 } });
const nextStake = event('nextStake', { rid: 8, leftTime: 200, prizeAmount: { TopLine: 2 } });
/** A round without tickets of the player. */
const watchedRound = event('lottery', { balls: [], prizeAmount: { TopLine: 3 } });
/** A round in which the player has tickets. */
const ownRound = (rid: number) => event('lottery', { tickets: { rid } });
/** Tickets that can be returned for so many seconds; -1 when it is too late. */
const boughtTickets = (rid: number, leftTime: number) => event('cancelStake', { rid, leftTime });
const extraBet = event('extraBet', { leftTime: '20', prizeAmount: 200 });

it.each<[what: string, events: TambolaEvent[], stage: string | undefined, seconds: number | undefined]>([
  ['a sale', [stake], 'STAKE', 30],
  ['a sale while others play', [watchedRound, nextStake], 'NEXTSTAKE', 200],
  ['tickets for the coming round', [stake, boughtTickets(7, 5)], 'CANCELSTAKE', 5],
  ['tickets for the round after this one', [watchedRound, nextStake, boughtTickets(8, -1)], 'CANCELSTAKE', -1],
  ['tickets whose sale is over', [boughtTickets(7, -1)], 'STARTGAME', 320],
  ['own tickets in play come before a second chance', [extraBet, ownRound(7), nextStake], 'STARTGAME', 320],
  ['own tickets of the last round come after a second chance', [ownRound(6), extraBet, stake], 'EXTRABET', 20],
  ['an offer without fields is none', [event('extraBet', []), stake], 'STAKE', 30],
  ['nothing that this client knows', [event('info', { rid: 1 })], undefined, undefined],
])('%s', (_, events, stage, seconds) => {
  const moment = readMoment(info, events);
  // The tenth of the 90 balls is showing: 80 are still to fall, one every four seconds.
  expect([stageOf(moment), secondsLeft(moment, 9)]).toEqual([stage, seconds]);
});

it('the prizes beside a draw are its own, not those of the next sale', () => {
  expect(readMoment(info, [watchedRound, nextStake]).prizeAmount).toEqual({ TopLine: 3 });
  // The `prizeAmount` of a second chance is a single amount, which doesn't replace the list of prizes.
  expect(readMoment(info, [stake, extraBet]).prizeAmount).toEqual({ TopLine: 1 });
});
