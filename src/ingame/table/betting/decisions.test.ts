import { beforeEach, expect, test, vi } from 'vitest';
import { $app } from '../../../app/app';
import { facingBet } from '../../../testing/facingBet';
import type { BetCommand, BetLimit, BettingRound } from '../../../wire/betting';
import { createDecisions, type Decisions } from './decisions';

/**
 * The question whether the player wants to fold: `answer` tells what he says, `close` hears that the question is gone.
 */
const question = vi.hoisted(() => ({ answer: (_: boolean | undefined) => {}, close: vi.fn() }));
vi.mock('../../../app/dialogs/dialogs', () => ({
  yesnoBox: () => new Promise((resolve) => Object.assign(question, { answer: resolve })),
  hideDlgConfirm: question.close,
}));

/** The changes to `facingBet`, in which a call costs 40, when the player can check for free. */
const free = { canCheck: 1, canCall: 0, callIncrement: 0, lastBet: 20 } as const;
/** The changes to `facingBet` when somebody has raised, and a call costs 180. */
const raised = { callIncrement: 180, lastBet: 200 } as const;

/** The seats of the player and of his opponent. */
const OWN = 0;
const OTHER = 1;
let sent: BetCommand[];
let isOnLine: boolean;
let decisions: Decisions;

/** Begins the turn of a seat, with these changes to the limits of `facingBet`. */
function turn(seatId: number, change: Partial<BetLimit> = {}, state: BettingRound = 'FLOP') {
  const seat = { isPlaying: true, isFold: false, isAllIn: false, bet: 20 };
  const poll = {
    seatId,
    betLimit: { ...facingBet, ...change },
    countDownSeconds: 15,
    currentWallet: 580,
    totalPool: 150,
    currentPots: [],
    extendPollPlayerCost: 0,
    extendPollPlayerCounter: 0,
  };
  decisions.show({ state, seats: [seat, seat], turn: poll, pots: [], totalPool: 150, isRevealed: false });
  decisions.begin(poll);
}

beforeEach(() => {
  sent = [];
  isOnLine = true;
  question.close.mockClear();
  $app.playSound = () => {};
  const send = (command: BetCommand) => isOnLine && sent.push(command) > 0;
  decisions = createDecisions(
    { selfSeatId: OWN, selfSeat: { wallet: 580 }, isSitOut: false, isAOF: 0, decimal: 0 },
    send,
    () => {},
  );
});

const moves = () => sent.map(({ command }) => command).join(' ');

// Each case: the button, the limits when it is pressed ahead of the player's turn and on his turn, and the move that is
// sent.
test.each([
  ['"fold or check" checks when nothing is due', 'fold', free, free, 'check'],
  ['"fold or check" folds after a raise', 'fold', free, raised, 'fold'],
  ['a check is dropped after a raise', 'call', free, raised, ''],
  ['a call is made', 'call', {}, {}, 'call'],
  ['a call is dropped when it costs more', 'call', {}, raised, ''],
] as const)('a choice made ahead: %s', (_, place, before, now, expected) => {
  turn(OTHER, before);
  decisions.press(place);
  turn(OWN, now);
  expect(moves()).toBe(expected);
  // Once a move is sent, the player has no buttons.
  expect(decisions.choices === undefined).toBe(expected !== '');
});

test('a choice made ahead is forgotten with the next raise, the next card and the next tap', () => {
  turn(OTHER);
  decisions.press('call');
  expect(decisions.decided).toBe('call');
  turn(OTHER, raised);
  expect(decisions.decided).toBeUndefined();
  decisions.press('fold');
  turn(OTHER, free, 'TURN');
  expect(decisions.decided).toBeUndefined();
  decisions.press('call');
  decisions.press('fold');
  expect(decisions.decided).toBe('fold');
  decisions.press('fold');
  turn(OWN, free, 'TURN');
  expect(moves()).toBe('');
});

test('a double press sends one move, and the buttons come back when the server refuses it', () => {
  turn(OWN);
  decisions.press('call');
  decisions.press('call');
  decisions.raise(200);
  expect(moves()).toBe('call');
  decisions.refused();
  decisions.raise(200);
  expect(sent.at(-1)).toEqual({ command: 'raise', amount: '200' });
});

test('a move that could not be sent for lack of a line can be made again', () => {
  turn(OWN);
  isOnLine = false;
  decisions.press('call');
  isOnLine = true;
  decisions.press('call');
  expect(moves()).toBe('call');
});

test('a player whose time is up can neither move nor be refused', () => {
  turn(OWN);
  decisions.timeUp();
  decisions.press('call');
  decisions.refused();
  decisions.press('call');
  expect(moves()).toBe('');
});

test('a player who could check folds only if he says yes in the same turn', async () => {
  turn(OWN, free);
  decisions.press('fold');
  const { answer } = question;
  turn(OTHER);
  expect(question.close).toHaveBeenCalled();
  turn(OWN, free);
  answer(true);
  await Promise.resolve();
  expect(moves()).toBe('');

  decisions.press('fold');
  question.answer(false);
  await Promise.resolve();
  expect(moves()).toBe('');
  decisions.press('fold');
  question.answer(true);
  await Promise.resolve();
  expect(moves()).toBe('fold');
});
