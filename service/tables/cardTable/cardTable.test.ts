import { expect, test } from 'vitest';
import { GameType } from '../../../src/app/GameType';
import type { Card, GameId } from '../../../src/wire/basics';
import type { BankerResultPlayer, PotResultPlayer, Seats } from '../../../src/wire/cardTable';
import { readCards } from '../room/cards';
import { type Guest, openTrial, type Trial, wealth } from '../trial';

/** Opens a table by game and name. It counts in dollars, as the players do, so nothing is lost in changing money. */
function openTable(gameId: GameId, name = '', bots = false): Trial {
  const isWanted = ({ item }: Trial['room']['table']) => item.gameID === gameId && item.name.includes(name);
  return openTrial(
    (table) => {
      if (isWanted(table)) table.rules.tbExCode = 'USD';
      return isWanted(table);
    },
    { bots },
  );
}

/** Lets a player come to the table with enough money for the bank. */
function enterRich({ enter, world, room }: Trial, name: string): Guest {
  const guest = enter(name);
  world.change(guest.account, room.table.clubId, 2_000_000);
  return guest;
}

/** The events of a usual round with a banker. Without a bet there is nothing to deal for. */
const bankerRound = /^gameInfo seatSummary PLACEBET requestBet( ANIMATION deal SHOWDOWN result)? RESET$/;
const potRound = /^gameInfo seatSummary PLACEBET betInfo ANIMATION deal SHOWDOWN result RESET$/;

test.each<[string, GameId, string, RegExp, number]>([
  ['banker poker', GameType.BankerPoker, 'High rollers', bankerRound, 1500],
  ['banker poker with a small bank', GameType.BankerPoker, 'A small bank', bankerRound, 1000],
  ['banker 6+', GameType.Banker6plus, '', bankerRound, 1000],
  ['ceme pot', GameType.PotCeme, '', potRound, 500],
  ['ceme turn', GameType.RotatingBankerCeme, '', bankerRound, 1000],
  ['ceme fixed', GameType.FixedBankerCeme, '', bankerRound, 500],
  ['sakong', GameType.Sakong, '', bankerRound, 500],
  ['poker pot', GameType.PokerCeme, '', potRound, 1500],
])(
  'bots play %s: every round ends, in order, and each chip is where the table shows it',
  (_, gameId, name, usual, rounds) => {
    const trial = openTable(gameId, name, true);
    const { world, room } = trial;
    const faults: unknown[] = [];
    let ended = 0;
    let before: number | undefined;
    let flow: string[] = [];
    let seats: Seats = [];

    function hear(event: string, [said]: unknown[]): void {
      const isStep = ['gameInfo', 'requestBet', 'betInfo', 'deal', 'result'].includes(event);
      if (event === 'gameInfo') flow = [];
      if (event === 'seatSummary' && flow.length === 1) {
        flow.push(event);
        seats = said as Seats;
      } else if (event === 'stateChange') flow.push((said as { newState: string }).newState);
      else if (isStep) flow.push(event);

      if (event === 'result') {
        for (const player of (said as { players: (BankerResultPlayer<Card> | PotResultPlayer<Card>)[] }).players) {
          // `seats` are as the round began: a stake that all pay (`amount`) has left the wallets already.
          const { wallet = 0, amount = 0 } = seats[player.seatId] ?? {};
          const won = 'winFinal' in player ? player.winFinal : player.bankerWinFinal + player.sideBetWinFinal;
          if (player.wallet < 0 || player.wallet !== wallet + amount + won) faults.push({ player, wallet });
        }
        const now = wealth(trial);
        before ??= now;
        if (now !== before) faults.push({ before, now });
      } else if (flow.at(-1) === 'RESET') {
        // The watcher may have come in the middle of the first round.
        if (ended > 0 && !usual.test(flow.join(' '))) faults.push(flow);
        flow = [];
        ended++;
      }
    }

    room.join(world.addAccount({ acc: 'watcher' }), room.table.clubId, { send: hear, close() {} });
    room.clock.skip(() => ended >= rounds || faults.length > 0);
    expect(faults).toEqual([]);
    room.close();
  },
  60_000,
);

/** Lets a banker with 1,000,000 and two players sit down, with bets open. */
function openBets(): [Trial, bank: Guest, ann: Guest, ben: Guest] {
  const trial = openTable(GameType.BankerPoker, 'High rollers');
  // The house takes 5 per cent of a win, but 2000 at most.
  Object.assign(trial.room.table.rules, { roundTax: 5, maxTax: 2000 });
  const [bank, ann, ben] = ['bank', 'ann', 'ben'].map((name) => enterRich(trial, name)) as [Guest, Guest, Guest];
  ann.sit(2, 50_000);
  ben.sit(4, 20_000);
  bank.sit(0);
  trial.room.clock.skip(() => ann.last('requestBet') !== undefined);
  return [trial, bank, ann, ben];
}

const until = ({ room }: Trial, guest: Guest, state: string) =>
  room.clock.skip(() => guest.last('stateChange').newState === state);

test('a whole round of banker poker: bets, side bets, peeled cards, wins and fees', () => {
  const [trial, bank, ann, ben] = openBets();
  // The banker has tens, ann aces, ben nothing.
  trial.room.stacked = readCards('10S 10H AS AH 2C 3D KS QD 8H 7C 5S');

  // A refusal's code ends with 03 when no bet is due, with 04 when the amount is outside the limits or splits a chip,
  // and with 09 when the wallet allows less.
  const refused = (guest: Guest, amount: unknown, code: string) => {
    guest.send('placeBet', { amount });
    expect(guest.last('placeBetRes')).toMatchObject({ code });
  };
  refused(bank, 5000, '13-00-03');
  refused(ann, 999, '13-00-04');
  refused(ann, 100_001, '13-00-04');
  refused(ann, 1000.5, '13-00-04');
  refused(ann, 60_000, '13-00-09');
  // A list of challenges has a 1 for each seat that the player challenges.
  ann.send('placeSideBet', { seatId: 2, sentChallenges: [0, 0, 0, 0, 1, 0] });
  // The code says that the bet with the banker comes first.
  expect(ann.last('placeSideBetRes')).toMatchObject({ code: '13-01-12' });
  ann.send('placeBet', { amount: 49_000 });
  expect(ben.last('placeBetRes')).toEqual({ code: '13-00-00', seatId: 2, amount: 49_000, noSideBet: false });
  refused(ann, 1000, '13-00-03');
  ben.send('placeBet', { amount: 10_000 });

  // Ann challenges every seat, but ben is her only rival. The service knows her seat, whatever `seatId` she sends.
  ann.send('placeSideBet', { seatId: 4, sentChallenges: [1, 1, 1, 1, 1, 1] });
  expect(ben.last('placeSideBetRes')).toEqual({ code: '13-01-00', seatId: 2, sentChallenges: [0, 0, 0, 0, 1, 0] });
  ben.send('placeSideBet', { seatId: 4, sentChallenges: [0, 0, 1, 0, 0, 0] });

  until(trial, ann, 'ANIMATION');
  expect(ann.last('deal')).toMatchObject({ seatId: 2, type: 'onePair', cards: readCards('AS AH') });
  refused(ann, 1000, '13-00-03');
  const dealStart = trial.room.clock.now();
  for (const guest of [bank, ann, ben]) guest.send('cardPeeked');
  until(trial, ann, 'SHOWDOWN');
  // The deal takes 6.5 seconds, and the show-down comes 1 later, however quick the players are.
  expect(trial.room.clock.now() - dealStart).toBeGreaterThan(7000);
  // A side bet is 1000, the least that can be bet here. Ann's list of side bets begins with what she won from the
  // banker, at seat 0.
  expect(ann.last('result').players).toMatchObject([
    { isBanker: 1, wallet: 961_000, bankerWinFinal: -39_000, sideBetList: [] },
    { wallet: 97_000 + 950, bankerWinFinal: 47_000, sideBetWinFinal: 950, sideBetList: [{ seatId: 0 }, { seatId: 4 }] },
    { wallet: 9000, bankerWinFinal: -10_000, sideBetWinFinal: -1000 },
  ]);
  trial.room.close();
});

test('a player who comes back finds the round as it is, in every state', () => {
  const [trial, bank, ann, ben] = openBets();
  const comeBack = () => {
    ann.loseLine();
    const { heard } = trial.enter('ann', true);
    const names = heard.map(({ event, args: [said] }) => (event === 'stateChange' ? (said as State).newState : event));
    const last = (event: string) => heard.findLast((each) => each.event === event)?.args;
    return { round: names.slice(names.indexOf('seatSummary') + 1, names.indexOf('spectatorInfo')).join(' '), last };
  };
  ann.send('placeBet', { amount: 5000 });
  ben.send('placeBet', { amount: 3000 });
  ben.send('placeSideBet', { seatId: 4, sentChallenges: [0, 0, 1, 0, 0, 0] });
  const betting = comeBack();
  expect(betting.round).toBe('PLACEBET rebuildInfo');
  // These lists have nine entries at every table.
  expect(betting.last('rebuildInfo')).toEqual([
    {
      amount: 5000,
      sideBetPlaced: false,
      sentChallenges: [0, 0, 0, 0, 0, 0, 0, 0, 0],
      receivedChallenges: [0, 0, 0, 0, 1, 0, 0, 0, 0],
    },
  ]);

  until(trial, ben, 'ANIMATION');
  const peeling = comeBack();
  expect(peeling.round).toBe('ANIMATION rebuildInfo deal');
  expect(peeling.last('deal')).toMatchObject([{ rejoin: 1, seatId: 2, commonCards: ben.last('deal').commonCards }]);

  until(trial, ben, 'SHOWDOWN');
  const showing = comeBack();
  expect(showing.round).toBe('SHOWDOWN rebuildInfo result');
  // True says that the result is told again.
  expect(showing.last('result')).toEqual([ben.last('result'), true]);

  // The banker leaves while the hands are shown: he keeps his seat until the round is over.
  bank.send('leaveTable', trial.room.table.id);
  until(trial, ben, 'JOIN');
  expect(comeBack().round).toBe('JOIN needBanker');
  expect(trial.room.seats[0]).toBeUndefined();
  trial.room.close();
});

test('a player who comes back has not challenged a seat whose player has left', () => {
  const trial = openTable(GameType.BankerPoker, 'High rollers');
  const guests = ['bank', 'ann', 'ben', 'cleo'].map((name, seatId) => {
    const guest = enterRich(trial, name);
    guest.sit(seatId);
    return guest;
  });
  const [, ann, ben] = guests as [Guest, Guest, Guest, Guest];
  trial.room.clock.skip(() => ann.last('requestBet') !== undefined);
  ann.send('placeBet', { amount: 1000 });
  ann.send('placeSideBet', { seatId: 1, sentChallenges: [0, 0, 1, 1, 0, 0] });
  ben.send('gameControl', { command: 'standUp' });
  ann.loseLine();
  expect(trial.enter('ann', true).last('rebuildInfo').sentChallenges).toEqual([0, 0, 0, 1, 0, 0, 0, 0, 0]);
  trial.room.close();
});

test('a banker who has lost half of the bank has to fill it again, and the others wait', () => {
  const [trial, bank, ann, ben] = openBets();
  // A bank of 1,000,000 has to be filled again when less than 500,000 is left.
  if (bank.person.seat) bank.person.seat.wallet = 520_000;
  trial.room.stacked = readCards('2S 7H AS AH KS KH 2C 3D KC QD 8H');
  for (const guest of [ann, ben]) guest.send('placeBet', { amount: 15_000 });
  until(trial, ann, 'JOIN');
  expect(ann.last('insufficientFunds').uidList).toEqual([bank.account.uid]);
  expect(ann.heard.at(-1)?.event).toBe('needBanker');
  trial.room.clock.skip(() => bank.person.seat === undefined);
  expect(bank.last('downgradeToStander')).toMatchObject({ uid: bank.account.uid });
  trial.room.close();
});

test('a jackpot pays for what the player bought before the cards came, whatever he has chosen since', () => {
  const { room, enter } = openTable(GameType.PokerCeme);
  room.stacked = readCards('AS AH 3S 4H AC AD 7C 8D 9S');
  const [ann, ben] = [enter('ann'), enter('ben')];
  ann.sit(1);
  ann.send('setJackpotAmount', { buy: 1, amount: 2 });
  ben.sit(2);
  room.clock.skip(() => ann.last('jackpotBought') !== undefined);
  ann.send('setJackpotAmount', { buy: 0, amount: 0 });
  ben.send('setJackpotAmount', { buy: 1, amount: 2 });
  room.clock.skip(() => ann.last('result') !== undefined);
  const jackpots = ann.last('result').players.map((player: { jackpotWin?: number }) => player.jackpotWin);
  // Ann has paid for the dearest tier of the jackpot, 2. It costs 100, and her four aces win 200 times as much.
  expect(jackpots).toEqual([200 * 100, undefined]);
  room.close();
});

test('where people take the last free seats, the bank is never free for long', () => {
  const { room, enter } = openTable(GameType.BankerPoker, 'High rollers', true);
  const people = ['ann', 'ben', 'cleo'].map((name) => enter(name));
  const inAnHour = room.clock.now() + 3_600_000;
  let lastTaken = 0;
  let longestFreeMs = 0;
  room.clock.skip(() => {
    for (const guest of people) {
      const seatId = room.seats.findIndex((seat, id) => id > 0 && !seat);
      if (seatId > 0 && !guest.person.seat) guest.sit(seatId);
    }
    const now = room.clock.now();
    if (room.seats[0]) lastTaken = now;
    longestFreeMs = Math.max(longestFreeMs, now - (lastTaken || now));
    return now > inAnHour;
  });
  // The bots look after the table at least every 24 seconds, and seldom find anything more urgent than a free bank.
  expect(longestFreeMs).toBeLessThan(25_000);
  room.close();
});

test('at ceme turn the bank goes round among those who have the chips for it', () => {
  const trial = openTable(GameType.RotatingBankerCeme);
  // A banker needs 50,000 at this table.
  const [ann] = [100_000, 10_000, 100_000, 100_000].map((chips, seatId) => {
    const guest = enterRich(trial, `player${seatId}`);
    guest.sit(seatId, chips);
    return guest;
  }) as [Guest];
  const bankers = [1, 2, 3, 4].map((round) => {
    trial.room.clock.skip(() => ann.heard.filter(({ event }) => event === 'requestBet').length === round);
    for (const seat of trial.room.seats) if (seat) trial.room.hear(seat.person, 'placeBet', [{ amount: 1000 }]);
    return (ann.last('seatSummary') as Seats).findIndex((seat) => seat?.isBanker);
  });
  expect(bankers).toEqual([0, 2, 3, 0]);
  trial.room.close();
});

type State = { newState: string };
