import { MAX_MULTIPLIER, payout } from '../../../src/ingame/rng/payTable';
import type { Card } from '../../../src/wire/basics';
import type { CardIndex, VideoPokerEvents, VideoPokerHand, VideoPokerState } from '../../../src/wire/videoPoker';
import { fieldsOf, wholeNumberOf } from '../../fields';
import { type Account, bookedTableOf } from '../../model';
import { deck, height, packCards } from '../room/cards';
import type { Dealer, Person, Room } from '../room/room';
import { handOf, PLACES, worthHolding } from './hands';

/**
 * The seconds for which a hand may stay in one state, however fast the game runs. Then the service plays it to its end.
 */
const patienceSeconds = 300;

interface Machine {
  account: Account;
  state: VideoPokerState;
  previous: VideoPokerState | '';
  roundId: number;
  /** How many times the table's stake the player has bet. */
  multiplier: number;
  /** The five cards that were dealt, before any exchange. */
  cards: Card[];
  /** The rest of the pack, the next card first. */
  stock: Card[];
  /** The places of the cards that the player keeps. */
  held: CardIndex[];
  /** The row of the pay table that the cards win; empty when they win nothing. */
  hand: VideoPokerHand | '';
  /** The win, in the unit of `room.toChips`. */
  win: number;
  /** Tells the player again which cards lie on his screen. */
  showCards(): void;
  /** Keeps the service from playing the hand to its end. */
  stopWaiting(): void;
}

const newMachine = (account: Account): Machine => ({
  account,
  state: 'RESET',
  previous: '',
  roundId: 0,
  multiplier: 1,
  cards: [],
  stock: [],
  held: [],
  hand: '',
  win: 0,
  showCards() {},
  stopWaiting() {},
});

/** Video poker: nobody sits down, everybody has a machine of his own and plays from his club balance. */
export function dealVideoPoker(room: Room): Dealer {
  const { world, table } = room;
  const stake = room.toChips(Number(table.rules.forcedBet));
  const machines = new Map<number, Machine>();

  function machineOf({ account }: Person): Machine {
    const machine = machines.get(account.uid) ?? newMachine(account);
    machines.set(account.uid, machine);
    return machine;
  }

  /** Sends an event to the player of a machine, if he is at the table. */
  function say<Name extends keyof VideoPokerEvents>(machine: Machine, event: Name, ...args: VideoPokerEvents[Name]) {
    const person = room.people.get(String(machine.account.uid));
    if (person) room.voice<Record<string, unknown[]>>().to(person, event, ...args);
  }

  /** Takes the bet, or pays the win; false when the player has too little. */
  function pay({ account, roundId }: Machine, chips: number): boolean {
    const { place, clubId, currency } = bookedTableOf(table);
    return world.books.pay(account, clubId, room.toAmount(chips), { kind: 'round', place, roundId }, currency);
  }

  const balanceOf = ({ account }: Machine) =>
    world.exchange(world.credit(account, table.clubId), account.currency, table.rules.tbExCode);

  function tellState(machine: Machine): void {
    const { state: newState, previous: previousState, multiplier, hand: type } = machine;
    const amounts = { balance: balanceOf(machine), currentWin: room.toAmount(machine.win) };
    say(machine, 'stateChange', { newState, previousState, multiplier, type, ...amounts });
  }

  function enter(machine: Machine, state: VideoPokerState): void {
    machine.stopWaiting();
    machine.previous = machine.state;
    machine.state = state;
    if (state !== 'RESET') machine.stopWaiting = room.clock.afterReal(patienceSeconds, () => finish(machine));
    tellState(machine);
  }

  /** Shows cards to the player, now and whenever he comes back; a terse service shows them only now. */
  function lay(machine: Machine, showCards: () => void): void {
    machine.showCards = showCards;
    showCards();
  }

  /** Takes a new pack, and deals its first five cards. */
  function shuffle(machine: Machine): void {
    machine.stock = packCards(room, deck());
    machine.cards = machine.stock.splice(0, PLACES.length);
  }

  function deal(machine: Machine, multiplier = 0) {
    const refuse = (errMsg: string) => say(machine, 'dealRes', { errCode: '1', errMsg });
    if (multiplier < 1 || multiplier > MAX_MULTIPLIER) return refuse('Invalid bet.');
    machine.roundId = room.nextRound();
    if (!pay(machine, -multiplier * stake)) return refuse('Insufficient Balance.');
    shuffle(machine);
    const { cards } = machine;
    Object.assign(machine, { multiplier, held: worthHolding(cards), hand: handOf(cards) });
    lay(machine, () =>
      say(machine, 'dealRes', { errCode: '', cards, autoLockList: machine.held, balance: balanceOf(machine) }),
    );
    enter(machine, 'DEALT');
  }

  /** Replaces the cards that the player doesn't hold. */
  function draw(machine: Machine): void {
    const { cards, held, stock, multiplier } = machine;
    const totalCards = PLACES.map((place) => (held.includes(place) ? cards[place] : stock.shift()) as Card);
    const type = handOf(totalCards);
    const win = type ? payout(type, multiplier) * stake : 0;
    Object.assign(machine, { hand: type, win });
    lay(machine, () => say(machine, 'drawRes', { errCode: '', totalCards, type, win: room.toAmount(win) }));
    goOn(machine);
  }

  /** Opens a double-up: the player sees one card, and chooses another, which doubles his win if it is higher. */
  function double(machine: Machine): void {
    shuffle(machine);
    const firstCard = machine.cards[0] as Card;
    enter(machine, 'DOUBLE');
    lay(machine, () => say(machine, 'dealFirstCard', { firstCard }));
  }

  /** Opens the card that the player has chosen in a double-up. */
  function pick(machine: Machine, idx: CardIndex): void {
    const [firstCard, secondCard] = [machine.cards[0], machine.cards[idx]] as [Card, Card];
    // A higher card doubles the win, an equal one leaves it, and a lower one takes it.
    const factor = 1 + Math.sign(height(secondCard) - height(firstCard));
    const doubleType = (['fail', 'tie', 'success'] as const)[factor] ?? 'tie';
    const showSecond = () => say(machine, 'dealSecondCard', { secondCard, idx, doubleType });
    machine.win *= factor;
    machine.showCards = () => {
      say(machine, 'dealFirstCard', { firstCard });
      showSecond();
    };
    showSecond();
    goOn(machine);
  }

  /** Lets a player with a win decide what to do with it; without one the hand is over. */
  const goOn = (machine: Machine) => (machine.win ? enter(machine, 'COLLECT_OR_DOUBLE') : collect(machine));

  /** Pays the win, and ends the hand. */
  function collect(machine: Machine): void {
    const bet = machine.multiplier * stake;
    const finalWin = room.toAmount(machine.win);
    // The greater the win, the longer clients celebrate it.
    const countDownSeconds = machine.win >= 20 * bet ? 4 : machine.win >= 4 * bet ? 3 : 2;
    enter(machine, 'SHOWDOWN');
    pay(machine, machine.win);
    say(machine, 'result', { finalWin, balance: balanceOf(machine), countDownSeconds });
    room.clock.after(countDownSeconds * 1000, () => {
      Object.assign(machine, { win: 0, hand: '', showCards() {} });
      enter(machine, 'RESET');
    });
  }

  /** Ends a hand without its player: the cards that he holds stay, and he gets what he has won. */
  function finish(machine: Machine): void {
    if (machine.state === 'DEALT') draw(machine);
    if (machine.state === 'COLLECT_OR_DOUBLE' || machine.state === 'DOUBLE') collect(machine);
  }

  /** Makes the handler of a button that only works in one state of the machine. */
  const when = (state: VideoPokerState, act: (machine: Machine, sent: Record<string, unknown>) => void) => {
    return (person: Person, sent: unknown) => {
      const machine = machineOf(person);
      if (machine.state === state) act(machine, fieldsOf(sent));
    };
  };

  return {
    // Video poker has no history to look at.
    history: { ids: () => [], record: () => undefined, flow: () => undefined },
    // A terse service always leaves out what is `optional`, and what is in `whenNone` if it is empty; "*" is any event.
    terse: { '*': { whenNone: ['errCode', 'type', 'autoLockList'] }, stateChange: { optional: ['balance'] } },
    // These codes say that the player has joined, and that he has joined again.
    joinCodes: ['31-04-000', '31-04-001'],
    greet(person) {
      const machine = machineOf(person);
      if (!world.isTerse) machine.showCards();
      tellState(machine);
    },
    hears: {
      actionDeal: when('RESET', (machine, { multiplier }) => deal(machine, wholeNumberOf(multiplier))),
      actionHold: when('DEALT', (machine, { holdList }) => {
        if (Array.isArray(holdList)) machine.held = PLACES.filter((place) => holdList.includes(place));
      }),
      actionDraw: when('DEALT', draw),
      actionCollect: when('COLLECT_OR_DOUBLE', collect),
      actionDouble: when('COLLECT_OR_DOUBLE', double),
      actionDealSecond: when('DOUBLE', (machine, { idx }) => {
        // The card at place 0 is the one to beat, and can't be chosen.
        const place = PLACES.find((each) => each === idx);
        if (place) pick(machine, place);
      }),
      leaveTable(person) {
        finish(machineOf(person));
        room.leave(person);
      },
      // Video poker has no seat to take.
      gameControl() {},
    },
    wake() {},
    seatTaken() {},
    seatFreed() {},
    walletsChanged() {},
    giveUp() {},
    chipsNeeded: () => 0,
    isPlaying: () => false,
    command: () => false,
  };
}
