import { beforeAll, expect, test, vi } from 'vitest';
import { openTrial } from '../../../service/tables/trial';
import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import { store } from '../../app/store';
import { comeToRest, openTable, passSeconds, play, setStage, tap } from '../../testing/harness';
import { hand, seating } from '../../testing/holdemScenario';
import type { GameId, Id } from '../../wire/basics';
import { Holdem } from './Holdem';

beforeAll(() => setStage());

const open = (gameId: GameId, selfUid: Id, maxPersons: number) =>
  openTable(Holdem, gameId, { selfUid, tableInfo: { maxPersons } });

test.each<[game: string, GameId, isTerse: boolean]>([
  ['hold’em', GameType.Holdem1, false],
  ['omaha', GameType.Holdem3, false],
  ['hold’em, when the server says no more than it has to', GameType.Holdem1, true],
])('%s: the table looks the same to a player who comes back', async (_, gameId, isTerse) => {
  const { room, world, enter } = openTrial(({ item }) => item.gameID === gameId && !item.isAoF && item.maxPersons > 5, {
    bots: true,
  });
  const { person, sit, send } = enter('ann');
  const { uid } = person.account;
  const stayed = await open(gameId, uid, room.seats.length);
  const left = await open(gameId, uid, room.seats.length);
  const line = stayed.line;
  person.line = line;
  sit(room.seats.findIndex((seat) => !seat));
  room.dealer.greet(person);

  for (let compared = 0; compared < 100; ) {
    // The table takes its next step.
    let steps = 0;
    room.clock.skip(() => steps++ === 1);
    const { hand } = stayed.table;
    if (hand.state === 'RESET' || hand.state === 'JOIN') continue;
    // `left` is told the hand as if its player had just come back.
    person.line = left.line;
    world.isTerse = isTerse;
    room.dealer.greet(person);
    world.isTerse = false;
    person.line = line;
    await comeToRest();
    // A terse server doesn't tell the frames of photos and names, which the picture has.
    const look = isTerse ? 'words' : 'picture';
    expect(left[look]()).toEqual(stayed[look]());
    compared++;
    const { seatId, betLimit } = hand.turn ?? {};
    if (betLimit && seatId === person.seat?.seatId) {
      send('gameControl', { command: betLimit.canCheck ? 'check' : betLimit.canCall ? 'call' : 'allIn' });
    }
  }
});

/** Opens a table at which the player has to answer a bet. `greet` tells him the whole hand once more. */
async function facingBet() {
  const { room, enter } = openTrial(({ item }) => item.gameID === GameType.Holdem1 && item.maxPersons > 5, {
    bots: true,
  });
  const { person, sit, send } = enter('ann');
  const sitting = await open(GameType.Holdem1, person.account.uid, room.seats.length);
  const { table } = sitting;
  person.line = sitting.line;
  sit(room.seats.findIndex((seat) => !seat));
  const greet = () => room.dealer.greet(person);
  greet();
  room.clock.skip(() => {
    const { turn } = table.hand;
    if (turn?.seatId !== person.seat?.seatId) return false;
    if (turn?.betLimit?.canCheck) send('gameControl', { command: 'check' });
    return turn?.betLimit?.canCall === 1;
  });
  const moves = () => sitting.sent('gameControl').length;
  return { ...sitting, greet, moves, send, clock: room.clock };
}

test('after a lost line nobody calls before he has seen what it costs now', async () => {
  const { cut, press, greet, moves } = await facingBet();
  cut();
  press('call-normal.png');
  expect(moves()).toBe(0);
  greet();
  press('call-normal.png');
  expect(moves()).toBe(1);
});

test.each([
  ['a bet button', 'call-normal.png'],
  ['a quick bet', 'raisepot-normal.png'],
])('a tap that comes before anybody can have read %s does not bet', async (_, label) => {
  const { button, press, moves } = await facingBet();
  // `tap` comes at once, and `press` after the time to read a button.
  tap(button(label));
  expect(moves()).toBe(0);
  press(label);
  expect(moves()).toBe(1);
});

test('a second tap beside the raise panel, which is gone by then, bets nothing', async () => {
  const { table, press, moves } = await facingBet();
  press('raise-normal.png');
  const panel = table.frmTable?.getChildByLabel('holdemRaisePanel', true);
  expect(panel?.visible).toBe(true);
  // The first child is the backdrop: a tap on it is one beside the panel.
  tap(panel?.children[0]);
  expect(panel?.visible).toBe(false);
  // The other buttons now ignore taps for longer than `press` waits.
  press('call-normal.png');
  expect(moves()).toBe(0);
  vi.advanceTimersByTime(500);
  press('call-normal.png');
  expect(moves()).toBe(1);
});

test('a player who has switched confirming off gets no confirm button on the raise panel, also where the service notes it as text', async () => {
  const { table, press } = await facingBet();
  store.set('userPreferences', { autoConfirm: '1' } as object);
  press('raise-normal.png');
  const [, , confirmButton] = table.frmTable?.getChildByLabel('holdemRaisePanel', true)?.children ?? [];
  expect(confirmButton?.visible).toBe(false);
  store.remove('userPreferences');
});

test('a player who wants to sit out plays his hand to its end', async () => {
  const { table, tell, press, sent } = await facingBet();
  tell(['sitOut', { seatId: table.selfSeatId }]);
  expect([table.willSitOut, table.isSitOut]).toEqual([true, false]);
  press('call-normal.png');
  expect(sent('gameControl')).toEqual([{ command: 'call' }]);
});

test('the credit at the club is asked for anew when the table has added chips from it, and after each hand', async () => {
  const { table, tell } = await openTable(Holdem, GameType.Holdem1);
  const setClubCredit = vi.spyOn(table, 'setClubCredit').mockResolvedValue();
  tell(['autoTopUp', { code: '00-07-001', amt: 0 }]);
  expect(setClubCredit).not.toHaveBeenCalled();
  tell(['autoTopUp', { amt: 50 }]);
  expect(setClubCredit).toHaveBeenCalledOnce();
  tell(['stateChange', { newState: 'RESET' }]);
  expect(setClubCredit).toHaveBeenCalledTimes(2);
});

test('a player who has chosen his call ahead and then leaves at once does not call', async () => {
  const player = await openTable(Holdem, GameType.Holdem1);
  // The player has called, and another one has raised.
  await play(player, [...seating, ...hand.slice(0, 3)]);
  player.press('call-clear.png');
  // With `velkarmode` a player can leave before the hand is over.
  $app.velkarmode = true;
  void player.table.leaveSeat();
  // The turn comes round to him again.
  player.tell(...hand.slice(3, 5));
  $app.velkarmode = false;
  expect(player.sent('gameControl')).toEqual([]);
});

test('an emoji that the player shows on his own turn leaves his buttons free', async () => {
  const { table, tell } = await facingBet();
  const seatId = table.selfSeatId ?? 0;
  const showEmoji = vi.spyOn(table.users[seatId]!, 'showEmoji').mockReturnValue();
  tell(['emoji', { seatId, data: { set: 1, idx: 0 } }]);
  // The emoji plays to the left of his photo.
  expect(showEmoji.mock.lastCall?.[1].x).toBeLessThan(-100);
});

test('a player who folds sees his cards fly away', async () => {
  const { table, send } = await facingBet();
  send('gameControl', { command: 'fold' });
  expect(table.frmTable?.getChildByLabel('flying', true)?.children).toHaveLength(1);
});

test('the flop is dealt, and not just shown, though the last bets are still on their way', async () => {
  const { table, send, clock } = await facingBet();
  const playSound = vi.spyOn($app, 'playSound');
  send('gameControl', { command: 'call' });
  clock.skip(() => table.hand.board.length > 0);
  await passSeconds(2);
  // With this sound the second and third card slide out from under the first one.
  expect(playSound).toHaveBeenCalledWith('new-slideCard');
});

test('when the table has turned the bets lie towards its middle, also while a scene goes on', async () => {
  const { table, send, clock } = await facingBet();
  send('gameControl', { command: 'call' });
  clock.skip(() => table.hand.board.length > 0);
  // A seat at the top has its bets below it. `moveSeat` turns the table until it is at the bottom, with the bets above.
  const seatId = table.users.findIndex(({ seatPosition }) => seatPosition.chipDir === 'd');
  table.moveSeat(seatId);
  await passSeconds(0.7);
  expect(table.users[seatId]?.frmUser.getChildByLabel('bet')?.y).toBeLessThan(0);
});
