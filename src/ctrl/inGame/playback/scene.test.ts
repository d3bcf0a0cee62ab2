import { expect, test } from 'vitest';
import type { RoundFlow } from '../../../wire/http/inGame';
import { sceneAt } from './scene';
import { type Flow, stepsOf } from './steps';

// Cards are numbers: 1 is the ace of spades, 101 that of hearts. 403 is a card that stayed hidden.
const player = (seatId: number, playerWallet: number, finalWallet: number, cards: (number | string)[]) => ({
  ...{ seatId, uid: 100 + seatId, playerName: `P${seatId}`, playerAcc: '', playerHead: '' },
  ...{ playerWallet, finalWallet, cards },
});
/** Insurance that a seat has bought for `amount`. With a `win` it has paid out. */
const policy = (seatId: number, amount: number, win = 0) => ({ seatId, amount, win, hit: win > 0 });

/** The id of the player who watches the playback: he sat on seat 2. */
const VIEWER = 102;

/** Seat 0 folds; 1 and 2 are all in on the flop, and 1 insures his lead twice. */
const allIn: RoundFlow = {
  totalPlayers: 3,
  buttonSeat: 0,
  players: [player(0, 50, 50, ['403', '403']), player(1, 100.1, 170.1, [1, 101]), player(2, 80, 0, [13, 113])],
  startActions: [
    { seatId: 1, type: 'SB', amount: 1, wallet: 99.1 },
    { seatId: 2, type: 'BB', amount: 2, wallet: 78 },
  ],
  actions: {
    pre_flop: [
      { seatId: 0, command: 'Fold', amount: 0 },
      { seatId: 1, command: 'Call', amount: 2, wallet: 98.1 },
    ],
    flop: [
      { seatId: 1, command: 'AllIn', amount: 98.1, wallet: 0 },
      { seatId: 2, command: 'AllIn', amount: 78, wallet: 0 },
      { seatId: 1, command: 'Refund', amount: 20.1 },
    ],
    turn: [],
    river: [],
  },
  commCards: { flop: [2, 107, 209], turn: [304], river: [205] },
  insurance: { turn: [policy(1, 4)], river: [policy(1, 6)] },
  statePots: { start: [], pre_flop: [4], flop: [160], turn: [160], river: [160] },
};

/** The steps of a hand by name, "cards flop". */
const names = (flow: Flow) => stepsOf(flow).map((step) => ('street' in step ? `${step.is} ${step.street}` : step.is));
/** The table after the last step with this name. */
const after = (flow: Flow, name: string) => sceneAt(flow, names(flow).lastIndexOf(name) + 1, VIEWER);

test('a hand has a step for each thing that happened', () => {
  expect(names(allIn).join()).toBe(
    'start,action pre_flop,action pre_flop,pots pre_flop,cards flop,action flop,action flop,action flop,pots flop,' +
      'insurance turn,cards turn,insurance river,cards river,result',
  );
  expect(names({})).toEqual(['start', 'result']);
});

test('cards open when nobody can bet any more, and what nobody called goes back', () => {
  // Step 7 is the second all-in. Step 8 gives back what nobody called: it is the last of the betting, so the cards open
  // with it. Step 14 is the result.
  const open = (step: number) => sceneAt(allIn, step, VIEWER).seats.map(({ isOpen }) => isOpen);
  expect([open(1), open(7), open(8), open(14)].map(String)).toEqual([
    'false,false,true',
    'false,false,true',
    'false,true,true',
    'false,true,true',
  ]);
  expect(after(allIn, 'action flop').seats[1]).toMatchObject({ wallet: 20.1, bet: 78, move: 'AllIn' });
  // Seat 1 has won 80, and paid 10 for insurance.
  expect(after(allIn, 'result').seats.map(({ win }) => win)).toEqual([0, 70, -80]);
});

test('cards open also when the raise that is called all-in came before a fold', () => {
  const flop = [
    { seatId: 1, command: 'Raise', amount: 50 },
    { seatId: 0, command: 'Fold', amount: 0 },
    { seatId: 2, command: 'AllIn', amount: 50 },
  ] as const;
  const flow: RoundFlow = { ...allIn, actions: { pre_flop: [], flop: [...flop], turn: [], river: [] } };
  expect(after(flow, 'action flop').seats.map(({ isOpen }) => isOpen)).toEqual([false, true, true]);
});

test('a step looks the same when the player comes back to it from the end', () => {
  const before = sceneAt(allIn, 10, VIEWER);
  sceneAt(allIn, 14, VIEWER);
  expect(sceneAt(allIn, 10, VIEWER)).toEqual(before);
});

/** What the record has for a pot that nobody has insured. */
const noPolicy = policy(-1, 0);
// The premiums in the middle before the river card, and what seats 1 and 2 show once it is open: the payouts that it
// has brought, less all premiums that brought none, those for the turn card included.
test.each([
  ['missed twice', [policy(1, 4)], [policy(1, 6)], [10], [-10, undefined]],
  ['hit on the river', [policy(1, 4)], [policy(1, 6, 90)], [10], [86, undefined]],
  ['only bought on the turn', [policy(1, 4)], [], [4], [-4, undefined]],
  ['hit on the turn', [policy(1, 4, 60)], [policy(2, 5)], [5], [undefined, -5]],
  [
    'of two players, each with his own premium',
    [policy(1, 4), policy(2, 3)],
    [noPolicy, policy(2, 5, 50)],
    [4, 8],
    [-4, 47],
  ],
])('insurance %s', (_, turn, river, premiums, results) => {
  const flow = { ...allIn, insurance: { turn, river } };
  const beforeRiver = sceneAt(flow, names(flow).indexOf('cards river'), VIEWER);
  expect(beforeRiver.premiums.map(({ amount }) => amount)).toEqual(premiums);
  const scene = after(flow, 'cards river');
  expect(scene.seats.slice(1).map(({ insurance }) => insurance)).toEqual(results);
  expect([scene.premiums, scene.seats.flatMap(({ insured }) => insured)]).toEqual([[], []]);
  expect(scene.board.slice(3).map(({ isCracked }) => isCracked)).toEqual(
    [turn, river].map((policies) => policies.some(({ hit }) => hit)),
  );
});
