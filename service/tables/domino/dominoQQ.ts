import type { SeatSummary } from '../../../src/wire/cardTable';
import type { DominoQQEvents, DominoQQState } from '../../../src/wire/dominoQQ';
import { pay, rabbitPrice, tooLate } from '../betting/gems';
import { clockwise, contenders, isAllIn, nextRound, refund, startHand } from '../betting/rules';
import { openTurns, takeChips } from '../betting/turns';
import { flag, gatheredPots, potsOf } from '../betting/words';
import { emojiGem } from '../room/chatter';
import { createJackpot } from '../room/jackpot';
import { missingPlayers, readySeats } from '../room/ready';
import type { Dealer, Person, Room, Seat } from '../room/room';
import { keepRecords } from '../room/rounds';
import { openSummary } from '../room/summary';
import { arrange } from './hands';
import { forOthers, handOf, type Round, recordOf, settle } from './qqRound';
import { packTiles } from './tiles';

/** The milliseconds that each step of a hand takes. */
const paceMs = {
  /** The time before a table that has waited for players begins a hand. */
  start: 3000,
  deal: 1400,
  /** The time in which the bets move into the pots after a betting round. */
  gather: 1100,
  /** The time to read the hands that are opened because nobody can bet any more. */
  reveal: 2800,
  /** The time from the beginning of the show-down to the result. */
  result: 1200,
  /** The time for which the result stands when hands were compared. */
  show: 6500,
  /** The time for which the result stands when all but one have folded. */
  fold: 3800,
  /** The time between two hands. */
  reset: 500,
};

/** Deals domino qq: antes, three tiles and a betting round, the fourth tile and another. */
export function dealDominoQQ(room: Room): Dealer {
  const { clock, table } = room;
  const say = room.voice<DominoQQEvents>();
  const { keep, ...history } = keepRecords(forOthers);
  const jackpot = createJackpot(room);
  const summary = openSummary(room, inRound);
  const turns = openTurns<Round>(room, {
    round: () => round,
    moved(round, { seatId, command }) {
      if (command === 'fold' && round.dealtCount === 3) round.foldedEarly.add(seatId);
    },
    over: endBetting,
    // Clients show `msg` only beside a code. This one stands for anything unexpected.
    refuse: (person, command, msg) => say.to(person, 'gameControlError', { command, code: '00-00-000', msg }),
  });

  let state: DominoQQState = 'JOIN';
  let round: Round | undefined;
  let roundId = room.nextRound();
  let buttonSeat = -1;
  let isStarting = false;

  // From one hand to the next

  /** Begins the next hand after `waitMs`, if there are players for it, and somebody to see it. */
  function begin(waitMs: number): void {
    if (round || isStarting) return;
    const canPlay = !missingPlayers(room) && room.isWatched();
    if (!canPlay && state !== 'JOIN') change('JOIN');
    say.all('updateWaitingPlayers', { waitingPlayers: missingPlayers(room) });
    if (!canPlay) return;
    isStarting = true;
    clock.after(waitMs, () => {
      isStarting = false;
      if (missingPlayers(room)) begin(paceMs.start);
      else deal();
    });
  }

  function deal(): void {
    const players = readySeats(room);
    buttonSeat = clockwise(players, buttonSeat)[0]?.seatId ?? 0;
    roundId = room.nextRound();
    const ante = room.toChips(Number.parseFloat(table.item.forcedBet));
    const bets = { ante, small: 0, big: 0, buttonBlind: 0, bigBlindAnte: 0 };
    const pack = packTiles(room);
    const dealt: Round = {
      id: roundId,
      // "free all in": all in is a move of its own, and always allowed.
      hand: startHand({ limit: 'free all in', bets, buttonSeat, players }),
      seats: new Map(players.map((seat) => [seat.seatId, seat])),
      tiles: new Map(players.map(({ seatId }) => [seatId, pack.splice(0, 4)])),
      dealtCount: 3,
      foldedEarly: new Set(),
      rabbits: new Set(),
      isRevealed: false,
    };
    round = dealt;
    takeChips(dealt, dealt.hand);
    say.all('gameInfo', gameInfo());
    summary.tell();
    say.all('buttonSelected', { buttonSeat });
    change('PRE_FLOP');
    jackpot.charge(players);
    dealTiles(dealt);
  }

  function dealTiles(round: Round): void {
    for (const person of room.people.values()) tellTiles(person, round);
    if (round.isRevealed) say.all('revealPrivateCards', openHands(round));
    clock.after(round.isRevealed ? paceMs.reveal : paceMs.deal, () => turns.goOn(round));
  }

  /** Goes on after a betting round: with open hands, with the fourth tile, or with the end of the hand. */
  function endBetting(round: Round): void {
    if (contenders(round.hand).length < 2) showDown(round);
    else if (isAllIn(round.hand) && !round.isRevealed) reveal(round);
    else if (round.dealtCount === 4) showDown(round);
    else {
      round.hand = nextRound(round.hand);
      change('FLOP');
      clock.after(paceMs.gather, () => {
        round.dealtCount = 4;
        dealTiles(round);
      });
    }
  }

  /** Opens the hands when nobody can bet any more; what nobody could call goes back. */
  function reveal(round: Round): void {
    // The list of seats tells of the last move, since no turn follows that would.
    summary.tell();
    round.isRevealed = true;
    say.all('revealPrivateCards', openHands(round));
    const refunded = refund(round.hand);
    if (refunded) {
      takeChips(round, refunded.hand);
      const { seatId, stake, amount } = refunded;
      const wallet = room.toAmount(round.seats.get(seatId)?.wallet ?? 0);
      say.all('refund', {
        refund: { seatId, stake: room.toAmount(stake), refundAmount: room.toAmount(amount), wallet },
      });
    }
    // The last move names the chips as they were before the refund, so no later event tells of it.
    round.last = undefined;
    clock.after(paceMs.reveal, () => endBetting(round));
  }

  function showDown(round: Round): void {
    change('SHOWDOWN');
    clock.after(paceMs.result, () => {
      round.result = settle(room, round, jackpot);
      keep(recordOf(room, round, round.result));
      say.all('result', round.result, false);
      clock.after(contenders(round.hand).length > 1 ? paceMs.show : paceMs.fold, reset);
    });
  }

  function reset(): void {
    round = undefined;
    change('RESET');
    room.settle();
    summary.tell();
    clock.after(paceMs.reset, () => begin(0));
  }

  /** Shows a player the fourth tile that he never got, for gems. */
  function buyRabbit(person: Person): void {
    const seatId = person.seat?.seatId ?? -1;
    const tiles = round?.result && !room.tourney && isPlaying(person.seat) ? round.tiles.get(seatId) : undefined;
    const isHidden = round && tiles && handOf(round, seatId).cards.length < 4 && !round.rabbits.has(seatId);
    const payment = isHidden ? pay(person, rabbitPrice) : tooLate;
    if (payment.code || !tiles) {
      say.to(person, 'buyRabbitRes', payment);
      return;
    }
    round?.rabbits.add(seatId);
    const { cards: arranged, ...worth } = arrange(tiles);
    say.to(person, 'buyRabbitRes', { ...payment, ...worth, arranged, rabbit: tiles[3] });
    say.others(person, 'playerUsedRabbit', { seatId });
  }

  // What everybody sees

  /** What clients are told when they come, and when a hand begins. They read the ante from the field `name`. */
  const gameInfo = () => ({ roundId, emojiGem, forcedBet: { name: table.item.forcedBet }, ...room.tourney?.about() });

  function change(newState: DominoQQState): void {
    const previousState = state;
    state = newState;
    say.all('stateChange', { newState, previousState, ...potsAndMove() });
  }

  /**
   * The fields that tell of the pots and the last move. Bets lie before the seats until their betting round is over.
   */
  function potsAndMove() {
    if (!round) return {};
    const currentPots = (state === 'SHOWDOWN' ? potsOf : gatheredPots)(room, round.hand);
    return { currentPots, ...(round.last && { previousControl: round.last }) };
  }

  /** Whether a seat takes part in the running hand, folded or not. */
  const isPlaying = (seat: Seat | undefined) => seat !== undefined && round?.seats.get(seat.seatId) === seat;

  /** What the list of seats tells of a seat's part in the hand. */
  function inRound(seat: Seat): Partial<SeatSummary> {
    const player = round?.hand.players.find(({ seatId }) => seatId === seat.seatId);
    const isSitOut = flag(seat.isSitOut);
    if (!player || !isPlaying(seat)) return { isSitOut };
    return {
      isSitOut,
      status: 'playing',
      amount: state === 'SHOWDOWN' ? 0 : room.toAmount(player.bet),
      isFold: flag(player.isFold),
      isAllIn: flag(!player.isFold && player.wallet === 0 && !round?.result),
    };
  }

  /** Tells somebody at the table that tiles are dealt; a player gets his own. */
  function tellTiles(person: Person, round: Round, isBack = false): void {
    const rejoin = isBack ? ({ rejoin: 1 } as const) : {};
    const { seat } = person;
    if (!seat || !isPlaying(seat)) say.to(person, 'dealOthers', rejoin);
    else say.to(person, 'deal', { seatId: seat.seatId, ...handOf(round, seat.seatId), ...rejoin });
  }

  const openHands = (round: Round) => ({
    players: contenders(round.hand).map(({ seatId }) => {
      const { cards, ...worth } = handOf(round, seatId);
      return { seatId, isFold: 0 as const, privateCards: cards, ...worth };
    }),
  });

  /** Tells everybody of changed seats or chips, with which a hand may be able to begin. */
  function changed(): void {
    summary.tell();
    if (state !== 'RESET') begin(paceMs.start);
  }

  return {
    history,

    // The fields that the service leaves out of each event when it is told to be terse: those of `whenNone` only where
    // they are 0, false or empty.
    terse: {
      seatSummary: { whenNone: ['amount', 'bankerAmount', 'isBanker', 'isAllIn', 'isFold', 'isSitOut'] },
      pollPlayer: { optional: ['currentPots'], whenNone: ['canCheck', 'canCall', 'canBet', 'canRaise', 'mustAllIn'] },
      result: { whenNone: ['rabbitCost'] },
    },

    wake() {
      begin(0);
      turns.skipSome();
    },

    greet(person) {
      say.to(person, 'gameInfo', gameInfo());
      say.to(person, 'seatSummary', summary.seats());
      say.to(person, 'stateChange', { newState: state, previousState: state, ...potsAndMove(), rejoin: 1 });
      if (!round) {
        say.to(person, 'updateWaitingPlayers', { waitingPlayers: missingPlayers(room) });
        if (state !== 'RESET') begin(paceMs.start);
        return;
      }
      say.to(person, 'buttonSelected', { buttonSeat });
      tellTiles(person, round, true);
      if (round.isRevealed) say.to(person, 'revealPrivateCards', openHands(round));
      turns.greet(person);
      // With `true`, the client shows the result at once, without its scene.
      if (round.result) say.to(person, 'result', round.result, true);
    },

    seatTaken: changed,
    walletsChanged: changed,

    seatFreed(person, seatId, why) {
      summary.tellFreed(person, seatId, why);
      if (state !== 'RESET') begin(paceMs.start);
    },

    chipsNeeded: () => 1,
    isPlaying,
    giveUp: turns.giveUp,
    command: turns.command,
    hears: { ...jackpot.hears, ...turns.hears, buyRabbit },
  };
}
