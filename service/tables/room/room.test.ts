import { beforeEach, expect, test } from 'vitest';
import { GameType } from '../../../src/app/GameType';
import { ClubId } from '../../model';
import { type Guest, openTrial, type Trial } from '../trial';

let trial: Trial;
beforeEach(() => {
  trial = openTrial(
    ({ item }) => item.gameID === GameType.Holdem1 && item.forcedBet === '10/20' && item.maxPersons === 9,
  );
});

/** The money that a player has beside the table: everybody comes with 10,000. */
const creditOf = ({ account }: Guest) => trial.world.credit(account, ClubId.globalLobby);

/** Begins a hand of two players with 400 chips each. The one with the small blind acts first, and is returned first. */
function openHand(): [Guest, Guest] {
  const ann = trial.enter('ann');
  const ben = trial.enter('ben');
  ann.sit(0);
  ben.sit(4);
  trial.room.clock.skip(() => ann.last('pollPlayer') !== undefined);
  return ann.last('pollPlayer').seatId === 0 ? [ann, ben] : [ben, ann];
}

/**
 * Grants a pass, without which nobody can buy in, top up or withdraw; `more` replaces some of its fields. Its seat
 * counts only for a buy-in: a top-up goes to the seat that the player has.
 */
function pass(kind: 'buyIn' | 'withdraw', guest: Guest, more: object = {}): string {
  const holder = { uid: guest.account.uid, tableId: trial.room.table.id, clubId: ClubId.globalLobby };
  const limits = kind === 'buyIn' ? { seatId: 0, isTopUp: true, min: 40, max: 1000 } : { units: 40, max: 1000 };
  return trial.world.grant({ kind, ...holder, ...limits, ...more } as Parameters<typeof trial.world.grant>[0]);
}

// The codes: 00-09-000 says that the pass doesn't hold, 00-02-008 that the amount is not allowed, 00-00-001 that the
// player can't pay, and 00-03-003 that the seat is taken.
test.each<[string, object, string]>([
  ['with the pass of another player', { uid: 1 }, '00-09-000'],
  ['with a pass for another seat', { seatId: 7 }, '00-09-000'],
  ['for less than the least', { min: 900 }, '00-02-008'],
  ['without the money', { max: 1e6, buyAmount: 20_000 }, '00-00-001'],
  ['for half a chip', { buyAmount: '400.50' }, '00-02-008'],
  ['on a taken seat', { seatId: 0 }, '00-03-003'],
])('nobody buys in %s', (_, { buyAmount = 400, ...wrong }: { buyAmount?: unknown; seatId?: number }, code) => {
  trial.enter('ben').sit(0);
  const ann = trial.enter('ann');
  const token = pass('buyIn', ann, { seatId: 3, isTopUp: false, ...wrong });
  const seatId = wrong.seatId === 0 ? 0 : 3;
  ann.send('gameControl', { command: 'takeSeat', seatId, buyAmount, token });
  expect(ann.last('gameControlError')).toMatchObject({ command: 'takeSeat', code });
  expect(ann.person.seat).toBeUndefined();
  expect(creditOf(ann)).toBe(10_000);
});

test('a club with a tax takes it on top of the buy-in, and of chips that are bought automatically', () => {
  trial = openTrial(({ buyInTax }) => buyInTax === 10);
  const { world, room, enter } = trial;
  const ann = enter('ann');
  ann.sit(0, 400);
  // The chips of this table are baht.
  const price = world.exchange(440, 'THB', ann.account.currency);
  expect([ann.person.seat?.wallet, world.credit(ann.account, room.table.clubId)]).toEqual([400, 10_000 - price]);

  const credit = () => world.credit(ann.account, room.table.clubId);
  const before = credit();
  // With fewer than 50 big blinds left (`chipsLeft`), chips are bought up to 50 of them (`addChips`).
  ann.account.settings = { isAutoRebuy: 1, chipsLeft: 50, addChips: 50 };
  enter('ben').sit(1, 400);
  room.clock.skip(() => ann.last('autoRebuy') !== undefined);
  const { amt } = ann.last('autoRebuy');
  expect(amt).toBeGreaterThan(0);
  expect(credit()).toBeCloseTo(before - world.exchange(amt * 1.1, 'THB', ann.account.currency), 1);
});

test('chips bought or taken off during a hand move when it is over, and all go home in the end', () => {
  const [ann, ben] = openHand();
  const token = pass('buyIn', ann);
  ann.send('gameControl', { command: 'reBuyIn', buyAmount: '80', token });
  ann.send('gameControl', { command: 'reBuyIn', buyAmount: '80', token });
  expect(ann.last('gameControlError')).toMatchObject({ command: 'reBuyIn', code: '00-09-000' });
  ben.send('withdraw', { buyOut: 120, token: pass('withdraw', ben) });
  // The codes: 00-12-01 says that the chips leave after the hand, and 00-12-00 that they have left.
  expect(ben.last('withdrawRes')).toMatchObject({ code: '00-12-01', data: { buyOut: 120 } });
  expect(ann.person.seat?.wallet).toBe(390);

  ann.send('gameControl', { command: 'fold' });
  trial.room.clock.skip(() => ann.last('stateChange').newState === 'RESET');
  // Clients know the text with this misspelling.
  expect(ann.last('topUp')).toMatchObject({ msg: 'Top up effectvie!', amt: 80 });
  expect(ann.person.seat?.wallet).toBe(470);
  expect(ben.last('withdrawRes')).toMatchObject({ code: '00-12-00', data: { buyOut: 120 } });
  expect(ben.person.seat?.wallet).toBe(290);

  ann.send('leaveTable', trial.room.table.id);
  ben.send('gameControl', { command: 'standUp' });
  expect(creditOf(ann) + creditOf(ben)).toBe(20_000);
  expect(ben.last('downgradeToStander')).toMatchObject({ uid: ben.account.uid });
});

test('a player who comes back in the middle of a hand sees cards, bets and the running turn', () => {
  const [ann, ben] = openHand();
  ann.act('raise', '60');
  ben.act('call');
  ben.act('raise', 100);
  ann.loseLine();

  // With `true`, her client says that it comes back.
  const annAgain = trial.enter(ann.account.acc, true);
  // The table says that the player has joined again.
  expect(annAgain.last('joinResult')).toEqual({ code: '00-04-001' });
  expect(annAgain.last('gameInfo').roundId).toBe(ben.last('gameInfo').roundId);
  const { seatId } = ann.person.seat ?? {};
  expect(annAgain.last('playerInfo')).toContainEqual(expect.objectContaining({ uid: ann.account.uid, seatId }));
  expect(annAgain.last('cardInfo')).toEqual({
    common: ben.last('commonDeal').cards,
    // Neither the turn nor the river card has made an insurance pay.
    hits: [0, 0],
    private: ann.last('deal').cards,
  });
  expect(annAgain.last('playerInfo')).toContainEqual(
    expect.objectContaining({
      uid: ben.account.uid,
      amount: 100,
      previousControl: expect.objectContaining({ command: 'raise' }),
    }),
  );
  expect(annAgain.last('stateChange')).toMatchObject({ newState: 'FLOP', rejoin: 1 });
  expect(annAgain.last('pollPlayer')).toMatchObject({
    seatId: ann.person.seat?.seatId,
    betLimit: { callIncrement: 100 },
    totalPool: 220,
  });
  annAgain.send('gameControl', { command: 'call' });
  expect(ben.last('stateChange')).toMatchObject({ newState: 'TURN', totalPool: 320 });
});

test('a player who comes back after he has bought all the time for his turn is offered no more', () => {
  const [ann] = openHand();
  ann.account.gems = 30;
  for (const _ of [1, 2]) ann.send('extendPollPlayer');
  expect(ann.last('extendPollPlayerRes').code).toBe(0);
  ann.loseLine();
  const annAgain = trial.enter(ann.account.acc, true);
  expect(annAgain.last('pollPlayer')).toMatchObject({ extendPollPlayerCounter: 2 });
  expect(annAgain.last('pollPlayer')).not.toHaveProperty('extendPollPlayerCost');
});

test('a player who says nothing for three turns loses the seat, not the chips', () => {
  const [ann, ben] = openHand();
  const uids = () => trial.room.seats.flatMap((seat) => seat?.person.account.uid ?? []);
  trial.room.clock.skip(() => uids().length < 2);
  // Everybody hears of all turns: three of the player who has lost his seat, and two of the other one.
  expect(ann.heard.filter(({ event }) => event === 'pollPlayer').length).toBeGreaterThan(4);
  expect(ann.last('idle') ?? ben.last('idle')).toBeDefined();
  // Plays all that is still to come. With nobody left to play with, the other player keeps his seat until he leaves.
  trial.room.clock.skip(() => false);
  for (const seat of trial.room.seats) if (seat) trial.room.leave(seat.person);
  expect(creditOf(ann) + creditOf(ben)).toBe(20_000);
});

test('a player who has left with chips and then lost them all need not bring them again', () => {
  const ann = trial.enter('ann');
  const chipsToBring = () => trial.room.leftWith.get(String(ann.account.uid))?.chips;
  ann.sit(2, 400);
  ann.send('gameControl', { command: 'standUp' });
  expect(chipsToBring()).toBe(400);
  ann.sit(2, 400);
  if (ann.person.seat) ann.person.seat.wallet = 0;
  ann.send('gameControl', { command: 'standUp' });
  expect(chipsToBring()).toBe(0);
});

test('chips that are bought automatically save the seat of a player who was asked for some', () => {
  openHand();
  const cy = trial.enter('cy');
  cy.sit(7);
  if (cy.person.seat) cy.person.seat.wallet = 0;
  trial.room.clock.skip(() => cy.last('insufficientFunds') !== undefined);
  const asked = trial.room.clock.now();
  // With 0 in both fields, a player who has no chips left buys the least buy-in.
  cy.account.settings = { isAutoRebuy: 1, chipsLeft: 0, addChips: 0 };
  trial.room.clock.skip(() => cy.last('autoRebuy') !== undefined);
  // Without chips, the seat would be lost after 30 seconds.
  trial.room.clock.skip(() => trial.room.clock.now() > asked + 60_000);
  expect(cy.person.seat).toBeDefined();
});

test('at a tournament a player may sit out: his hands are folded until he is back', () => {
  trial = openTrial(({ item }) => item.forcedBet === '10/20' && item.maxPersons === 9, { isTournament: true });
  const [ann, ben] = openHand();
  ann.send('gameControl', { command: 'sitOut' });
  expect(ben.last('sitOut')).toEqual({ seatId: ann.person.seat?.seatId });
  trial.room.clock.skip(() => ben.last('result') !== undefined);
  expect(ben.last('stateChange').previousControl).toMatchObject({ command: 'fold', timeout: 1 });
  expect(ann.last('idle')).toBeUndefined();
  ann.send('gameControl', { command: 'sitIn' });
  ann.act('call');
  expect(ben.last('playerInfo').every(({ isSitOut }: { isSitOut: 0 | 1 }) => !isSitOut)).toBe(true);
});

test('a seat waits for a player who is off line, but not for ever', () => {
  const ann = trial.enter('ann');
  ann.sit(2);
  ann.loseLine();
  const annAgain = trial.enter('ann', true);
  // Plays all that is still to come at the table.
  trial.room.clock.skip(() => false);
  expect(ann.person.seat).toBeDefined();
  annAgain.loseLine();
  trial.room.clock.skip(() => false);
  expect(ann.person.seat).toBeUndefined();
  expect(creditOf(ann)).toBe(10_000);
});

test('nonsense, and moves out of turn, change nothing', () => {
  const [ann, ben] = openHand();
  const before = JSON.stringify([ann.person.seat?.wallet, ben.person.seat?.wallet]);
  const nonsense: unknown[] = [
    undefined,
    null,
    7,
    'x',
    [],
    {},
    { command: '__proto__' },
    { command: 'raise', amount: -5 },
  ];
  const events = Object.keys({ ...trial.room.dealer.hears, gameControl: 0, withdraw: 0, emoji: 0, throwEmoji: 0 });
  for (const event of [...events, 'toString', 'constructor', 'sendMedia', 'sendRequestedVideo', 'updateLiveProPic']) {
    // A wish for more time is sound whatever comes with it, since the service reads none of its fields.
    if (event === 'extendPollPlayer') continue;
    for (const sent of nonsense) for (const guest of [ann, ben]) guest.send(event, sent, sent);
  }
  for (const command of ['check', 'allIn', 'fold']) ben.send('gameControl', { command });
  expect(ben.last('illegalAction')).toEqual({ msg: 'Not your call!' });
  // The least raise is one to 40, and the player has 400 chips.
  for (const amount of [30, 401, 'NaN', '1e9']) ann.send('gameControl', { command: 'raise', amount });
  expect(JSON.stringify([ann.person.seat?.wallet, ben.person.seat?.wallet])).toBe(before);
  expect(ann.last('pollPlayer').seatId).toBe(ann.person.seat?.seatId);

  // The second tap on the same button comes too late.
  ann.send('gameControl', { command: 'call' });
  ann.send('gameControl', { command: 'call' });
  expect(ann.last('illegalAction')).toEqual({ msg: 'Not your call!' });
  expect(ann.person.seat?.wallet).toBe(380);
});

test('a service that repeats its events tells of a deal twice, but passes an emoji on once', () => {
  trial.world.isRepeating = true;
  const [first, second] = openHand();
  first.send('emoji', { set: 1, idx: 2 });
  const times = (name: string) => second.heard.filter(({ event }) => event === name).length;
  expect([times('deal'), times('emoji')]).toEqual([2, 1]);
});
