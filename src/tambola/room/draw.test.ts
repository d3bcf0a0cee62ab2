import { expect, it } from 'vitest';
import type { TambolaBall, TambolaPattern } from '../../wire/http/tambola';
import { countOf, NOTHING, toggled } from './choice';
import { ballIdxAt, drawAt, prizesInOrder } from './draw';
import type { Lottery } from './stage';

/** Prizes of a ball, each won by player 1. */
const won = (...patterns: TambolaPattern[]) => patterns.map((pattern) => ({ pattern, uids: [{ uid: 1, amount: 5 }] }));

/**
 * The balls of a round: one every five seconds from second 1000 on, with the numbers 1 to 90. `more` adds to some, by
 * place.
 */
const balls = (more: Record<number, Partial<TambolaBall>> = {}) =>
  Array.from({ length: 90 }, (_, at) => ({ num: at + 1, time: 1000 + 5 * at, ...more[at] }) as TambolaBall);

it.each([
  ['before the first ball sees none (-1)', 999, -1],
  ['with the first ball sees it', 1000, 0],
  ['between two balls sees the coming one', 1062, 13],
  ['after the full house sees the ball that won it', 1400, 70],
])('a player who comes %s', (_, now, seenBall) => {
  expect(ballIdxAt(balls({ 70: { prizes: won('FullHouse') } }), now)).toBe(seenBall);
});

it('a player who comes after the last ball of a round without a full house sees that ball', () => {
  expect(ballIdxAt(balls(), 9999)).toBe(89);
});

it('tickets are sorted by what they need for a prize that is still to be won', () => {
  /** The balls that a ticket still needs for each prize. */
  const needs = (ticketID: string, pattern: object) => ({ ticketID, pattern, prize: [] });
  const lottery = {
    tickets: { rid: 1, tickets: [1, 2, 3].map((ticketID) => ({ ticketID, card: [] })) },
    joinUsers: [{ uid: 1 }],
    balls: balls({
      0: { tickets: [needs('3', { TopLine: 3 })] },
      1: {
        prizes: won('Early5'),
        tickets: [needs('1', { Early5: 1, FullHouse: 7 }), needs('2', { TopLine: 3, Early5: 0 })],
        ranks: [3, 1, 3].map((balanceBall, uid) => ({ uid, balanceBall })),
      },
      2: { prizes: won('TopLine') },
    }),
  } as unknown as Lottery;
  // Four missing balls stand for four or more, and for a ticket or player of whom nothing is told yet. Ticket 3 stays
  // before ticket 2, which needs as many, since it was as near one ball earlier.
  const { out, tickets, ranks, won: prizes } = drawAt(lottery, 1);
  expect(out).toEqual([2, 1]);
  expect([...prizes.keys()]).toEqual(['Early5']);
  expect(tickets.map(({ ticketID, leftBall }) => `${ticketID}:${leftBall}`)).toEqual(['3:3', '2:3', '1:4']);
  expect(ranks.map(({ uid }) => uid)).toEqual([1, 0, 2]);
  expect(drawAt(lottery, -1)).toMatchObject({ out: [], ranks: [{ uid: 1, balanceBall: 4 }] });
});

it('the full house is cheered last', () => {
  const ball = { prizes: won('FullHouse', 'TopLine', 'Early5') } as TambolaBall;
  expect(prizesInOrder(ball).map(({ pattern }) => pattern)).toEqual(['TopLine', 'Early5', 'FullHouse']);
});

it('the ticket that is put back is the one that was tapped, and no choice holds more than 24', () => {
  expect(['old', 'new', 'new'].reduce(toggled, NOTHING).hashes).toEqual(['old']);
  // Beside twelve tickets that are left to chance, twelve can be picked: the thirteenth, "m", is refused.
  const full = [...'abcdefghijklm'].reduce(toggled, { hashes: [], quick: 12 });
  expect([countOf(full), full.hashes.at(-1)]).toEqual([24, 'l']);
  expect(toggled(toggled(full, 'a'), 'm').hashes.at(-1)).toBe('m');
});
