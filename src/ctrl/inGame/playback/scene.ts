import { isSet } from '../../../app/flags';
import { sameId } from '../../../app/ids';
import { listOf } from '../../../app/lists';
import { roundTo } from '../../../app/texts/numbers';
import { BACK } from '../../../rounds/pictures';
import type { Amount, Id, Numeric, SeatId } from '../../../wire/basics';
import type { FlowAction } from '../../../wire/http/inGame';
import {
  actionsOf,
  type Flow,
  type InsuredStreet,
  policiesOf,
  STREETS,
  type Step,
  type Street,
  stepsOf,
} from './steps';

/** The table at one step of a hand. */
export interface Scene {
  seats: Seat[];
  /** The open cards, from the first (0) to the fifth (4). A cracked one has made an insurance pay. */
  board: { alias: Numeric; isCracked: boolean }[];
  pots: Amount[];
  /** The premiums that lie in the middle of the table. */
  premiums: Premium[];
  /** The premiums for the turn card that brought no payout. The seats show them as lost with the river card. */
  carried: (Premium & { seatId: SeatId })[];
  /** True from the first all-in of the hand on. */
  hasAllIn?: boolean;
}

/** What was paid to insure a pot. */
interface Premium {
  /** The number of the pot, from 1. */
  pot: number;
  amount: Amount;
}

/** A player's seat at one step of a hand. */
export interface Seat {
  seatId: SeatId;
  name: string;
  head: string;
  isButton: boolean;
  wallet: Amount;
  bet: Amount;
  cards: readonly Numeric[];
  /** True when the cards are shown. */
  isOpen: boolean;
  /** The seat's last move. A fold and an all-in outlast their round of betting, the others go with it. */
  move?: FlowAction['command'] | undefined;
  /** The numbers of the pots that the player has insured, as long as their insurance runs. */
  insured: number[];
  /** What the latest card has settled of the player's insurance: the payouts, less the premiums that brought none. */
  insurance?: Amount | undefined;
  /** What the player has won or lost in the whole hand; set at its end. */
  win?: Amount;
}

/**
 * The table after the first `count` steps of a hand, worked out anew from its record each time: so the playback can go
 * back as well as on. `selfUid` is the player who watches, whose cards are always open.
 */
export function sceneAt(flow: Flow, count: number, selfUid: Id): Scene {
  const scene = sceneBefore(flow, selfUid);
  // The first step is the start, which the scene shows already.
  for (const step of stepsOf(flow).slice(1, count)) applyStep(scene, flow, step);
  return scene;
}

const cents = (amount: number) => roundTo(amount, 2);
const seatOf = ({ seats }: Scene, seatId: Id) => seats.find((seat) => sameId(seat.seatId, seatId));
/** The pots as they are after a street, or at the start. */
const potsOf = (flow: Flow, state: Street | 'start') => listOf(flow.statePots?.[state]).map(Number);

/** The table before the first move, with the forced bets. */
function sceneBefore(flow: Flow, selfUid: Id): Scene {
  const seats = listOf(flow.players)
    .filter((player) => player?.playerName || player?.playerAcc)
    .map((player) => ({
      seatId: player.seatId,
      name: player.playerName || player.playerAcc,
      head: player.playerHead,
      isButton: flow.buttonSeat != null && sameId(flow.buttonSeat, player.seatId),
      wallet: Number(player.playerWallet),
      bet: 0,
      cards: listOf(player.cards),
      isOpen: sameId(player.uid, selfUid),
      insured: [],
    }));
  const scene: Scene = { seats, board: [], pots: potsOf(flow, 'start'), premiums: [], carried: [] };
  for (const forced of listOf(flow.startActions)) {
    const seat = forced && seatOf(scene, forced.seatId);
    if (!seat) continue;
    seat.wallet = Number(forced.wallet);
    // A plain ante is in the pots already. A "Post-Ante" is what one player pays besides, and others match it like a
    // blind.
    if (['SB', 'BB', 'Post-Ante'].includes(forced.type)) seat.bet = Number(forced.amount);
  }
  return scene;
}

function applyStep(scene: Scene, flow: Flow, step: Step): void {
  if (step.is === 'action') showMove(scene, flow, step.street, step.index);
  else if (step.is === 'pots') gatherBets(scene, flow, step.street);
  else if (step.is === 'insurance') showPremiums(scene, flow, step.street);
  else if (step.is === 'cards') openCards(scene, flow, step.street);
  else showResult(scene, flow);
}

/**
 * Shows the move of a player. When somebody is all in and nobody can bet any more, the hands of all who have not folded
 * open.
 */
function showMove(scene: Scene, flow: Flow, street: Street, index: number): void {
  const actions = actionsOf(flow, street);
  const action = actions[index];
  const seat = action && seatOf(scene, action.seatId);
  if (!seat) return;
  const { command, wallet } = action;
  const amount = Number(action.amount) || 0;
  if (command === 'Refund') {
    seat.wallet = cents(seat.wallet + amount);
    seat.bet = Math.max(0, cents(seat.bet - amount));
  } else {
    if (wallet != null) seat.wallet = Number(wallet);
    if (amount) seat.bet = amount;
    seat.move = command;
  }

  if (command === 'AllIn') scene.hasAllIn = true;
  const isLast = index === actions.length - 1 && !actionsOf(flow, STREETS[STREETS.indexOf(street) + 1]).length;
  const stillIn = scene.seats.filter(({ cards, move }) => cards.length && move !== 'Fold');
  if (isLast && scene.hasAllIn && stillIn.length > 1) for (const player of stillIn) player.isOpen = true;
}

/** Moves all bets into the pots, at the end of a round of betting. */
function gatherBets(scene: Scene, flow: Flow, street: Street): void {
  for (const seat of scene.seats) {
    seat.bet = 0;
    if (seat.move !== 'Fold' && seat.move !== 'AllIn') seat.move = undefined;
  }
  scene.pots = potsOf(flow, street);
}

/** The number of premiums for which there is room in the middle of the table. A fifth one takes the first place. */
const PREMIUM_PLACES = 4;

/** The premiums that a seat has paid for a pot against the turn card, and that brought no payout. */
const carriedOf = ({ carried }: Scene, pot: number, seatId: SeatId) =>
  carried.filter((premium) => premium.pot === pot && sameId(premium.seatId, seatId));
const sumOf = (premiums: Premium[]) => premiums.reduce((sum, { amount }) => sum + amount, 0);

/** Shows the premiums that were paid before a card. */
function showPremiums(scene: Scene, flow: Flow, street: InsuredStreet): void {
  for (const seat of scene.seats) seat.insurance = undefined;
  for (const { pot, seatId, amount, hit } of policiesOf(flow, street)) {
    const fromTurn = street === 'river' ? carriedOf(scene, pot, seatId) : [];
    if (street === 'turn' && !isSet(hit)) scene.carried.push({ pot, seatId, amount: Number(amount) });
    const seat = seatOf(scene, seatId);
    if (seat && !seat.insured.includes(pot)) seat.insured.push(pot);
    // A premium for the river is added to the one that the same player has paid for the turn.
    const known = fromTurn.length ? scene.premiums.findIndex((premium) => premium.pot === pot) : -1;
    const index = known < 0 ? scene.premiums.length % PREMIUM_PLACES : known;
    scene.premiums[index] = { pot, amount: cents(Number(amount) + sumOf(fromTurn)) };
  }
}

/** Opens the cards of a street, and settles the insurance that they decide. */
function openCards(scene: Scene, flow: Flow, street: Exclude<Street, 'pre_flop'>): void {
  const policies = policiesOf(flow, street);
  const isCracked = policies.some(({ hit }) => isSet(hit));
  const firstIndex = { flop: 0, turn: 3, river: 4 }[street];
  for (const [index, alias] of listOf(flow.commCards?.[street]).entries()) {
    scene.board[firstIndex + index] = { alias, isCracked };
  }

  /** Ends the insurance of a pot: adds the payout, or the lost premium as a minus, to what the seat shows. */
  function settle(seatId: SeatId, pot: number, result: Amount): void {
    scene.premiums = scene.premiums.filter((premium) => premium.pot !== pot);
    const seat = seatOf(scene, seatId);
    if (!seat) return;
    seat.insurance = cents((seat.insurance ?? 0) + result);
    seat.insured = seat.insured.filter((insuredPot) => insuredPot !== pot);
  }

  if (street === 'river') for (const seat of scene.seats) seat.insurance = undefined;
  for (const { seatId, pot, amount, hit, win } of policies) {
    if (isSet(hit)) settle(seatId, pot, Number(win));
    else if (street === 'river') settle(seatId, pot, -amount);
  }
  if (street === 'river') for (const { seatId, pot, amount } of scene.carried.splice(0)) settle(seatId, pot, -amount);
}

/** Shows the final wallets, what each player has won, and every hand of which the record has a card. */
function showResult(scene: Scene, flow: Flow): void {
  for (const player of listOf(flow.players)) {
    const seat = player && seatOf(scene, player.seatId);
    if (!seat) continue;
    seat.bet = 0;
    seat.insured = [];
    seat.insurance = undefined;
    if (seat.move !== 'Fold') seat.move = undefined;
    seat.wallet = Number(player.finalWallet);
    seat.win = cents(seat.wallet - player.playerWallet);
    seat.isOpen ||= seat.cards.some((alias) => Number(alias) !== BACK);
  }
}
