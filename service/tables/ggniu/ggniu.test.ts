import { expect, test, vi } from 'vitest';
import { GameType } from '../../../src/app/GameType';
import { botCredit } from '../../bots';
import { ClubId } from '../../model';
import { type Guest, openTrial } from '../trial';
import { modeOf, outcome, payOut } from './rules';

// A card is a number of three digits: it is worth the last digit of their sum, or more as a combination, such as 16
// points for three equal digits. The columns are the table's mode, the kind of a bet of 10, the player's card, the
// banker's card, and what the player wins.
test.each([
  ['a normal bet is won as many times as the card has points', 1, 'normal', 305, 205, 80],
  ['a last digit of 0 counts ten points', 1, 'normal', 305, 235, -100],
  ['a showhand is paid once', 1, 'showhand', 777, 205, 10],
  ['a combination counts more', 1, 'normal', 777, 235, 160],
  ['in mode 6 no combination counts more', 6, 'normal', 777, 235, -100],
  ['two points lose even to one', 1, 'normal', 101, 605, -10],
  ['three points lose against as many', 1, 'normal', 904, 102, -30],
  ['from four points on, the higher number wins against as many', 1, 'normal', 905, 103, 40],
  ['the same card is a tie', 1, 'normal', 905, 905, 0],
] as const)('%s', (_, mode, type, card, bankerCard, win) => {
  expect(outcome({ chips: 10, type }, card, bankerCard, modeOf(mode))).toBe(win);
});

test('a short bank pays the best cards first, also from what the losers bring', () => {
  // The bank has 100, and gets 70 from the third player. `water` is what it can't pay.
  const hands = [305, 777, 102].map((card) => ({ card, bet: { chips: 10, type: 'normal' } as const }));
  expect(payOut(hands, 205, 100, modeOf(1))).toMatchObject({
    shares: [{ win: 10, water: 70 }, { win: 160, water: 0 }, { win: -70 }],
    bankerWin: -100,
  });
});

/** Opens a round with bets: Ann has 2,000 and the bank, for 1,000 of them; Bob has bet 10. */
function withBets() {
  const trial = openTrial(({ gameId }) => gameId === GameType.ggniu);
  const [ann, bob] = ['ann', 'bob'].map((name) => trial.enter(name)) as [Guest, Guest];
  /** Lets the time run until Bob is told this event. */
  const until = (event: string) => {
    const before = bob.heard.length;
    trial.room.clock.skip(() => bob.heard.slice(before).some((said) => said.event === event));
  };
  // Nobody chooses a seat at ggniu: all ask for the first one, and get any.
  for (const guest of [ann, bob]) guest.sit(0, 2000);
  ann.send('gameControl', { command: 'bidBanker', amount: 1000 });
  until('placeBetStart');
  bob.send('gameControl', { command: 'placeBet', amount: 10, betType: 'normal' });
  return { ...trial, ann, bob, until };
}

test('only the banker accepts; when he has lost he tops up, or loses the bank', () => {
  const { ann, bob, until, room } = withBets();
  until('acceptBetStart');
  bob.send('gameControl', { command: 'acceptBet' });
  expect(bob.last('gameControlError').command).toBe('acceptBet');
  // Ann gets the card 205, and Bob the card 235, which wins ten times his bet.
  vi.spyOn(room, 'random').mockReturnValueOnce(0.2055).mockReturnValueOnce(0.2355);
  ann.send('gameControl', { command: 'acceptBet' });
  expect([ann.last('bankerScratchCard').card, bob.last('scratchCard').card]).toEqual([205, 235]);

  until('bankerShouldBuyIn');
  // The house takes 3 % of a win, and once 1 % of the bid that has won the bank. A bank needs 1,000, and Ann has 1,000
  // chips beside it.
  expect(bob.last('settle').result).toMatchObject([{ winAfterFee: -100, bankerBidFee: 10 }, { winAfterFee: 97 }]);
  expect(ann.last('bankerShouldBuyIn')).toMatchObject({ bid: 890, min: 110, max: 1000 });
  ann.send('gameControl', { command: 'topUpBanker', amount: 100 });
  expect(ann.last('gameControlError').command).toBe('topUpBanker');
  ann.send('gameControl', { command: 'topUpBanker', decline: true });
  until('bidBankerStart');
  expect(bob.last('playerInfo')).toMatchObject([{ bid: 0, wallet: 1890 }, { wallet: 2097 }]);
});

test.each([
  ['rejects', 'rejectBetConfirmed'],
  ['does not answer', 'acceptBetEnd'],
])('a banker who %s loses the bank, and nobody a chip', (_, event) => {
  const { ann, bob, until } = withBets();
  until('acceptBetStart');
  if (event === 'rejectBetConfirmed') ann.send('gameControl', { command: 'rejectBet' });
  until('bidBankerStart');
  expect(bob.heard.map((said) => said.event)).toContain(event);
  expect(bob.last('playerInfo')).toMatchObject([
    { bid: 0, wallet: 2000 },
    { bet: 0, wallet: 2000 },
  ]);
});

test('a banker who leaves voids the bets, unless he has accepted them', () => {
  const early = withBets();
  early.ann.send('leaveTable');
  expect(early.bob.last('bankerLeft')).toEqual({ uid: early.ann.account.uid });
  expect(early.bob.last('playerInfo').at(-1)).toMatchObject({ bet: 0, wallet: 2000 });

  const { ann, bob, until } = withBets();
  until('acceptBetStart');
  ann.send('gameControl', { command: 'acceptBet' });
  ann.send('leaveTable');
  until('bankerLeft');
  expect(bob.last('settle').result).toHaveLength(2);
});

test('bots bid, bet and chat for many rounds, and no chip is lost', () => {
  const { room, enter, world } = openTrial(({ gameId }) => gameId === GameType.ggniu, { bots: true });
  const ann = enter('ann');
  const count = (event: string) => ann.heard.filter((said) => said.event === event).length;
  /** The chips of all bots and of the house, less those with which the bots have begun. */
  const chipsMade = () => {
    const credits = [...world.accounts.values()]
      .filter(({ isBot }) => isBot)
      .map((bot) => world.credit(bot, ClubId.globalLobby) - botCredit);
    return [room.house, ...credits, ...room.seats.map((seat) => seat?.wallet ?? 0)].reduce((sum, chips) => sum + chips);
  };
  let steps = 0;
  room.clock.skip(() => ++steps > 1500);
  expect(count('settle')).toBeGreaterThan(30);
  expect(count('chatText')).toBeGreaterThan(0);
  expect(chipsMade()).toBe(0);
});
