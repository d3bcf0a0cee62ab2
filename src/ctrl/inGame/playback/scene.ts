import { isSet } from '../../../app/flags';
import { sameId } from '../../../app/ids';
import { listOf } from '../../../app/lists';
import { roundTo } from '../../../app/texts/numbers';
import { BACK } from '../../../rounds/pictures';
import type { Amount, Id, Numeric, SeatId } from '../../../wire/basics';
import type { FlowAction } from '../../../wire/http/inGame';
import { actionsOf, type Flow, type Insured, policiesOf, STREETS, type Step, type Street, stepsOf } from './steps';

/** The table at one step of a hand. */
export interface Scene {
  places: Place[];
  /** The open cards by their place, 0 to 4. A cracked one has cost an insured lead. */
  board: { alias: Numeric; isCracked: boolean }[];
  pots: Amount[];
  /** Premiums that wait for their card. */
  premiums: Premium[];
  /** The premiums of the turn that did not hit, and are paid at the river. */
  carried: (Premium & { seatId: SeatId })[];
  /** The seats that are still in, from the first all-in on. */
  allIn?: Set<Place>;
}

interface Premium {
  pot: number;
  amount: Amount;
}

export interface Place {
  seatId: SeatId;
  name: string;
  head: string;
  isButton: boolean;
  wallet: Amount;
  /** The chips in front of the seat. */
  bet: Amount;
  cards: readonly Numeric[];
  isOpen: boolean;
  /** The seat's last move. A fold and an all-in stay; the others go with their round of betting. */
  move?: FlowAction['command'] | undefined;
  /** The pots that the player has insured. */
  insured: number[];
  /** The payout that the last card brought him from his insurance, or the premium that it cost. */
  insurance?: Amount | undefined;
  /** What the player has won, at the end. */
  win?: Amount;
}

/** The table after so many steps, from 1. It depends on nothing else, so going back is as exact as going on. */
export function sceneAt(flow: Flow, count: number, selfUid: Id): Scene {
  const scene = sceneBefore(flow, selfUid);
  for (const step of stepsOf(flow).slice(1, count)) applyStep(scene, flow, step);
  return scene;
}

const cents = (amount: number) => roundTo(amount, 2);
const placeOf = ({ places }: Scene, seatId: Id) => places.find((place) => sameId(place.seatId, seatId));
const potsOf = (flow: Flow, state: Street | 'start') => listOf(flow.statePots?.[state]).map(Number);

/** The table before the first move, with the forced bets. */
function sceneBefore(flow: Flow, selfUid: Id): Scene {
  const places = listOf(flow.players)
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
  const scene: Scene = { places, board: [], pots: potsOf(flow, 'start'), premiums: [], carried: [] };
  for (const forced of listOf(flow.startActions)) {
    const place = forced && placeOf(scene, forced.seatId);
    if (!place) continue;
    place.wallet = Number(forced.wallet);
    if (['SB', 'BB', 'Post-Ante'].includes(forced.type)) place.bet = Number(forced.amount);
  }
  return scene;
}

/** Takes the table one step on. */
function applyStep(scene: Scene, flow: Flow, step: Step): void {
  if (step.is === 'action') showMove(scene, flow, step.street, step.index);
  else if (step.is === 'pots') gatherBets(scene, flow, step.street);
  else if (step.is === 'insurance') showPremiums(scene, flow, step.street);
  else if (step.is === 'cards') openCards(scene, flow, step.street);
  else showResult(scene, flow);
}

/** Shows the move of a player. When nobody can bet any more, the hands of those who are all in open. */
function showMove(scene: Scene, flow: Flow, street: Street, index: number): void {
  const actions = actionsOf(flow, street);
  const action = actions[index];
  const place = action && placeOf(scene, action.seatId);
  if (!place) return;
  const { command, wallet } = action;
  const amount = Number(action.amount) || 0;
  if (command === 'Refund') {
    place.wallet = cents(place.wallet + amount);
    place.bet = Math.max(0, cents(place.bet - amount));
  } else {
    if (wallet != null) place.wallet = Number(wallet);
    if (amount) place.bet = amount;
    place.move = command;
  }

  if (command === 'AllIn' && !scene.allIn) {
    const before = actions.slice(0, index);
    const sinceFold = before.slice(before.findLastIndex((each) => each.command === 'Fold') + 1);
    scene.allIn = new Set(sinceFold.flatMap(({ seatId }) => placeOf(scene, seatId) ?? []));
  }
  if (command === 'Fold') scene.allIn?.delete(place);
  else scene.allIn?.add(place);

  // Nobody can bet any more: the hands open.
  const isLast = index === actions.length - 1 && !actionsOf(flow, STREETS[STREETS.indexOf(street) + 1]).length;
  if (isLast && scene.allIn && scene.allIn.size > 1) for (const each of scene.allIn) each.isOpen = true;
}

/** Moves all bets into the pots, at the end of a round of betting. */
function gatherBets(scene: Scene, flow: Flow, street: Street): void {
  for (const place of scene.places) {
    place.bet = 0;
    if (place.move !== 'Fold' && place.move !== 'AllIn') place.move = undefined;
  }
  scene.pots = potsOf(flow, street);
}

/** The number of premiums that have a place in the middle. */
const PREMIUM_PLACES = 4;

const carriedOf = ({ carried }: Scene, pot: number, seatId: SeatId) =>
  carried.filter((each) => each.pot === pot && sameId(each.seatId, seatId));
const sumOf = (premiums: Premium[]) => premiums.reduce((sum, { amount }) => sum + amount, 0);

/** Shows the premiums that were paid before a card. */
function showPremiums(scene: Scene, flow: Flow, street: Insured): void {
  for (const place of scene.places) place.insurance = undefined;
  for (const { pot, seatId, amount, hit } of policiesOf(flow, street)) {
    const before = street === 'river' ? carriedOf(scene, pot, seatId) : [];
    if (street === 'turn' && !isSet(hit)) scene.carried.push({ pot, seatId, amount: Number(amount) });
    const place = placeOf(scene, seatId);
    if (place && !place.insured.includes(pot)) place.insured.push(pot);
    const known = before.length ? scene.premiums.findIndex((premium) => premium.pot === pot) : -1;
    const at = known < 0 ? scene.premiums.length % PREMIUM_PLACES : known;
    scene.premiums[at] = { pot, amount: cents(Number(amount) + sumOf(before)) };
  }
}

/** Opens the cards of a street, and settles the insurance that they decide. */
function openCards(scene: Scene, flow: Flow, street: Exclude<Street, 'pre_flop'>): void {
  const policies = policiesOf(flow, street);
  const isCracked = policies.some(({ hit }) => isSet(hit));
  const first = { flop: 0, turn: 3, river: 4 }[street];
  for (const [at, alias] of listOf(flow.commCards?.[street]).entries()) scene.board[first + at] = { alias, isCracked };

  function settle(seatId: SeatId, pot: number, result: Amount): void {
    scene.premiums = scene.premiums.filter((premium) => premium.pot !== pot);
    const place = placeOf(scene, seatId);
    if (!place) return;
    place.insurance = cents((place.insurance ?? 0) + result);
    place.insured = place.insured.filter((each) => each !== pot);
  }

  if (street === 'river') for (const place of scene.places) place.insurance = undefined;
  for (const { seatId, pot, amount, hit, win } of policies) {
    if (isSet(hit)) settle(seatId, pot, Number(win));
    else if (street === 'river') settle(seatId, pot, -amount);
  }
  if (street === 'river') for (const { seatId, pot, amount } of scene.carried.splice(0)) settle(seatId, pot, -amount);
}

/** Shows the final wallets, and what each player has won. */
function showResult(scene: Scene, flow: Flow): void {
  for (const player of listOf(flow.players)) {
    const place = player && placeOf(scene, player.seatId);
    if (!place) continue;
    place.bet = 0;
    place.insured = [];
    place.insurance = undefined;
    if (place.move !== 'Fold') place.move = undefined;
    place.wallet = Number(player.finalWallet);
    place.win = cents(place.wallet - player.playerWallet);
    place.isOpen ||= place.cards.some((alias) => Number(alias) !== BACK);
  }
}
