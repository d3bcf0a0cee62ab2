import { expect, test } from 'vitest';
import { GameType } from '../../../src/app/GameType';
import { ClubId } from '../../model';
import { readCards } from '../room/cards';
import { openTrial } from '../trial';
import { handOf, worthHolding } from './hands';

// The columns are five cards, the row of the pay table that they win, and the places of the cards worth holding.
test.each([
  ['AS KS QS JS 10S', 'royalFlush', [0, 1, 2, 3, 4]],
  ['AS 2H 3S 4S 5S', 'straight', [0, 1, 2, 3, 4]],
  ['JS 2H JC 4S 5S', 'jacksOrBetter', [0, 2]],
  ['10S 2H AC 10D KS', '', [0, 3]],
  ['9S 2H AC 10D KS', '', []],
])('%s is "%s"', (cards, hand, held) => {
  expect([handOf(readCards(cards)), worthHolding(readCards(cards))]).toEqual([hand, held]);
});

/** Deals two pairs to Ann, who has 10,000 and bets five times 10. The next card would be a third eight. */
function dealt() {
  const trial = openTrial(({ gameId, rules }) => gameId === GameType.videoPoker && rules.forcedBet === 10);
  const ann = trial.enter('ann');
  trial.room.stacked = readCards('8S 8H 4C 4D KS 8D');
  ann.send('actionDeal', { multiplier: 5 });
  return { ...trial, ann, credit: () => trial.world.credit(ann.account, ClubId.globalLobby) };
}

test('a win is doubled, kept and paid once, however the buttons are hammered', () => {
  const { ann, room, credit, world } = dealt();
  for (const event of ['actionDeal', 'actionCollect', 'actionDraw', 'actionDraw']) ann.send(event, { multiplier: 5 });
  // The full house wins 300. Each of two higher cards doubles that, and an equal one leaves it.
  for (const cards of ['KS AH', '2S 3H', '7S 7H']) {
    room.stacked = readCards(cards);
    ann.send('actionDouble');
    for (const idx of [0, 1, 2]) ann.send('actionDealSecond', { idx });
  }
  for (const _ of [1, 2]) ann.send('actionCollect');
  // The 4 seconds tell the client that the win is of the largest kind: at least 20 times the bet.
  expect(ann.last('result')).toEqual({ finalWin: 1200, balance: 11_150, countDownSeconds: 4 });
  expect(credit()).toBe(11_150);
  // The books have what the round has brought: the win less the bet of 50, in cents.
  expect(world.books.of(ann.account, ClubId.globalLobby).at(-1)).toMatchObject({ kind: 'round', cents: 115_000 });
});

test('a lower card takes the win, and the next bet must be covered', () => {
  const { ann, room, world } = dealt();
  ann.send('actionDraw');
  room.stacked = readCards('AS KH');
  ann.send('actionDouble');
  ann.send('actionDealSecond', { idx: 1 });
  room.clock.skip(() => ann.last('stateChange').newState === 'RESET');
  // Of the 9950 that the bet has left her, Ann keeps 10: enough for a single bet, not for two.
  world.change(ann.account, ClubId.globalLobby, -9940);
  ann.send('actionDeal', { multiplier: 2 });
  expect(ann.last('dealRes').errMsg).toBe('Insufficient Balance.');
  ann.send('actionDeal', { multiplier: 1 });
  expect(ann.last('dealRes').balance).toBe(0);
});

test('a player who comes back finds his cards and those he holds; when he leaves, he is paid what they win', () => {
  const { ann, enter, credit } = dealt();
  ann.send('actionHold', { holdList: [4, 3, 2, 1, 0] });
  ann.loseLine();
  const annAgain = enter('ann');
  // The code says that the player is let in.
  expect(annAgain.last('joinResult')).toEqual({ code: '31-04-000' });
  expect(annAgain.last('dealRes')).toMatchObject({ cards: ann.last('dealRes').cards, autoLockList: [0, 1, 2, 3, 4] });
  annAgain.send('leaveTable');
  // Two pairs pay twice the bet of 50.
  expect(credit()).toBe(10_050);
});
