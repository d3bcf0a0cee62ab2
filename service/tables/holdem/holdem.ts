import { GameType } from '../../../src/app/GameType';
import type { SeatId } from '../../../src/wire/basics';
import type { PreviousControl } from '../../../src/wire/betting';
import type { HoldemEvents, HoldemResult } from '../../../src/wire/holdem';
import {
  blindSeats,
  clockwise,
  contenders,
  type Hand,
  isAllIn,
  nextRound,
  payOut,
  pots,
  refund,
  startHand,
} from '../betting/rules';
import { openTurns, takeChips } from '../betting/turns';
import { deck, packCards } from '../room/cards';
import { feeOf } from '../room/fee';
import { createJackpot } from '../room/jackpot';
import { seatInfo } from '../room/peerSeats';
import { type BestHand, lowestCard, type PokerGameId } from '../room/ranking';
import { missingPlayers, readySeats } from '../room/ready';
import type { Dealer, Room, Seat } from '../room/room';
import { canHunt, extraPrices, extrasOf } from './holdemExtras';
import { createHoldemHistory } from './holdemHistory';
import { bestOf, cardsOf, isIn, type Play, type Round, rankings } from './holdemRound';
import { terse, wordsOf } from './holdemWords';
import type { Street } from './insurance';
import { openInsurance } from './insuranceDesk';
import { stagedCards } from './staged';
import { forcedBets, stakesOf } from './stakes';

/** The milliseconds that the players need to see what happened. */
const paceMs = {
  /** The time to deal the players' own cards. */
  deal: 1000,
  flop: 1600,
  /** The time to deal the turn or the river card. */
  card: 1300,
  /** The time to read the hands that are opened because nobody can bet any more. */
  reveal: 2000,
  /** The time from the beginning of the show-down to the result. */
  result: 300,
  /** The time between two hands. */
  reset: 500,
};

const seconds = {
  /** The time before a table that has waited for players begins a hand. */
  start: 3,
  /** The time for which the result of a show-down stands. */
  showDown: 8,
  /** The time for which the result stands when all but one have folded. */
  fold: 6,
};

/** Deals hold'em, omaha, 6+ and 5+, and their all-in-or-fold tables. */
export function dealHoldem(room: Room): Dealer {
  const { clock, table, world } = room;
  const { rules } = table;
  const gameId = table.gameId as PokerGameId;
  const stakes = stakesOf(table.item);
  let bets = forcedBets(stakes, room.toChips);
  const limit = rules.isAoF ? 'all in or fold' : gameId === GameType.Holdem3 ? 'pot limit' : 'no limit';
  const play: Play = { room, gameId, stakes, state: 'JOIN', buttonSeat: -1, roundId: room.nextRound() };
  const say = room.voice<HoldemEvents>();
  const words = wordsOf(play);
  const extras = extrasOf(play);
  const history = createHoldemHistory(room);
  const jackpot = createJackpot(room);
  const smallestInsuredPot = bets.big ? bets.big * 10 : bets.ante * 20;
  const insurance = openInsurance(room, smallestInsuredPot);
  const turns = openTurns<Round>(room, {
    round: () => play.round,
    moved(round, move) {
      round.moves.set(move.seatId, move);
      history.move(move);
    },
    over: endStreet,
    refuse: (person, _, msg) => say.to(person, 'illegalAction', { msg }),
  });

  let isStarting = false;
  /** The number of missing players, as the table was last told. */
  let waitingFor = 0;

  // From one hand to the next

  /** Begins a hand after `waitSeconds`, if none is running, and there are players for it and somebody to see it. */
  function begin(waitSeconds: number): void {
    if (play.round || isStarting) return;
    const waitingPlayers = missingPlayers(room);
    if (waitingPlayers || waitingFor) say.all('updateWaitingPlayers', { waitingPlayers });
    waitingFor = waitingPlayers;
    if (waitingPlayers || !room.isWatched()) {
      if (play.state !== 'JOIN') words.change('JOIN');
      return;
    }
    isStarting = true;
    if (waitSeconds) say.all('countDown', { countDownSeconds: waitSeconds });
    clock.after(waitSeconds * 1000, () => {
      isStarting = false;
      if (!missingPlayers(room)) return deal();
      say.all('cancelCountDown');
      begin(seconds.start);
    });
  }

  function deal(): void {
    const players = readySeats(room);
    // In a tournament the stakes rise.
    play.stakes = stakesOf(table.item);
    bets = forcedBets(play.stakes, room.toChips);
    play.buttonSeat = clockwise(players, play.buttonSeat)[0]?.seatId ?? 0;
    play.roundId = room.nextRound();
    const { buttonSeat } = play;
    // Some tables stage every hand, so that an all-in or a jackpot can be tried: its first cards are given.
    const cards = packCards(room, deck(lowestCard[gameId]), stagedCards(table, players));
    const hand = startHand({ limit, bets, buttonSeat, players });
    const round: Round = {
      id: play.roundId,
      hand,
      seats: new Map(players.map((seat) => [seat.seatId, seat])),
      cards: new Map(players.map(({ seatId }) => [seatId, cards.splice(0, gameId === GameType.Holdem3 ? 4 : 2)])),
      board: cards.splice(0, 5),
      openCount: 0,
      last: postedBlind(hand),
      moves: new Map(),
      isRevealed: false,
      marked: new Map(),
      rabbits: new Set(),
    };
    play.round = round;
    history.begin(round);
    takeChips(round, hand);

    say.all('gameInfo', words.gameInfo());
    words.change('JOIN');
    for (const person of room.people.values()) {
      // The event names a seat to everybody: those who only watch are told of the button's.
      const upgradedSeatId = person.seat?.seatId ?? buttonSeat;
      say.to(person, 'upgradeToPlayer', { upgradedSeatId, seatInfo: seatInfo(room) });
    }
    say.all('buttonSelected', { buttonSeat });
    words.change('PRE_FLOP', { currentPots: [], totalPool: words.totalPool() });
    words.tellPlayers();
    for (const person of room.people.values()) {
      const ownCards = cardsOf(round, person);
      if (ownCards && person.seat) say.to(person, 'deal', { seatId: person.seat.seatId, cards: ownCards });
      else say.to(person, 'dealed');
    }
    words.tellRanks();
    jackpot.charge(players);
    clock.after(paceMs.deal, () => turns.goOn(round));
  }

  /** The big blind, or the button's bet where there are no blinds, as a first move: so clients show it as a bet. */
  function postedBlind(hand: Hand): PreviousControl | undefined {
    const seatId = hand.bets.big ? blindSeats(hand).big : hand.buttonSeat;
    const player = hand.players.find((each) => each.seatId === seatId);
    if (!player?.bet) return;
    const amount = room.toAmount(player.bet);
    const currentWallet = room.toAmount(player.wallet);
    return { state: 'PRE_FLOP', seatId, command: 'call', effectiveCommand: 'bet', amount, currentWallet, bigBlind: 1 };
  }

  // The betting

  /** Goes on after a betting round: with the next cards, or with the end of the hand. */
  function endStreet(round: Round): void {
    const { hand } = round;
    if (contenders(hand).length < 2 || hand.round === 'RIVER') showDown(round);
    else if (isAllIn(hand)) reveal(round);
    else {
      nextStreet(round);
      dealStreet(round, () => turns.goOn(round));
    }
  }

  /** Begins the next betting round, before its cards are dealt. */
  function nextStreet(round: Round): void {
    round.hand = nextRound(round.hand);
    round.moves.clear();
    words.change(round.hand.round, { currentPots: words.currentPots(), totalPool: words.totalPool() });
  }

  /** Deals the open cards of a betting round, and calls `then` when the players have seen them. */
  function dealStreet(round: Round, then: () => void): void {
    const isFlop = round.hand.round === 'FLOP';
    const cards = round.board.slice(round.openCount, isFlop ? 3 : round.openCount + 1);
    round.openCount += cards.length;
    history.street(round.hand, cards);
    say.all('commonDeal', { cards });
    if (round.isRevealed && cards[0] && !isFlop) insurance.reveal(cards[0]);
    words.tellRanks();
    clock.after(isFlop ? paceMs.flop : paceMs.card, then);
  }

  /** Opens the hands when nobody can bet any more; the rest of the board comes by itself. */
  function reveal(round: Round): void {
    // The pots are told as they were before the refund.
    const currentPots = words.currentPots();
    const refunded = refund(round.hand);
    round.isRevealed = true;
    if (refunded) {
      takeChips(round, refunded.hand);
      history.refund(refunded.seatId, refunded.amount);
    }
    const said: HoldemEvents['revealPrivateCards'][0] = {
      players: openHands(round),
      currentPots,
      ...(round.last && { previousControl: round.last }),
      ...(refunded && {
        refund: {
          rid: round.id,
          seatId: refunded.seatId,
          stake: room.toAmount(refunded.stake),
          refundAmount: room.toAmount(refunded.amount),
          wallet: room.toAmount(round.seats.get(refunded.seatId)?.wallet ?? 0),
          // What stays of the bet is shown at the seat.
          show: 1,
          isRebuild: 0,
        },
      }),
    };
    say.all('revealPrivateCards', said);
    round.reveal = { ...said, ...(said.refund && { refund: { ...said.refund, isRebuild: 1 } }) };
    words.tellRanks();
    // The last bet has been seen: later events name the move without its amount.
    if (round.last) round.last = { ...round.last, amount: undefined };
    clock.after(paceMs.reveal, () => runOut(round));
  }

  const openHands = (round: Round) =>
    round.hand.players.map(({ seatId, isFold }) => ({
      seatId,
      uid: uidAt(round, seatId),
      isFold: isFold ? (1 as const) : (0 as const),
      privateCards: isFold ? [] : (round.cards.get(seatId) ?? []),
    }));

  /** Deals the rest of the board when nobody can bet any more, and offers insurance before each card after the flop. */
  function runOut(round: Round): void {
    if (round.hand.round === 'RIVER') showDown(round);
    else {
      nextStreet(round);
      const next = () => dealStreet(round, () => runOut(round));
      if (round.hand.round === 'FLOP') next();
      else insure(round, next);
    }
  }

  function insure(round: Round, then: () => void): void {
    const hands = new Map(contenders(round.hand).map(({ seatId }) => [seatId, round.cards.get(seatId) ?? []]));
    const view = { gameId, street: round.hand.round as Street, board: round.board.slice(0, round.openCount), hands };
    const handPots = pots(round.hand);
    let taken = 0;
    const taxes = handPots.map(({ pot }) => {
      const tax = feeOf(room, pot, taken);
      taken += tax;
      return tax;
    });
    insurance.offer(view, handPots, taxes, round.seats, then);
  }

  // The end of the hand

  function showDown(round: Round): void {
    words.change('SHOWDOWN', { currentPots: words.currentPots(), totalPool: words.totalPool() });
    extras.showMarked(round);
    clock.after(paceMs.result, () => tellResult(round));
  }

  function tellResult(round: Round): void {
    const { hand, seats } = round;
    const isContested = contenders(hand).length > 1;
    const hands = isContested ? rankings(play, round) : new Map<SeatId, BestHand>();
    const fee = (pot: number, taken: number) => feeOf(room, pot, taken);
    const payouts = payOut(hand, (contending) => bestOf(contending, hands), isContested ? fee : undefined);
    const wins = new Map<SeatId, number>();
    for (const { pot, fee, winnerSeatIds, wins: shares } of payouts) {
      room.house += fee;
      for (const [index, seatId] of winnerSeatIds.entries()) {
        const seat = seats.get(seatId);
        const share = shares[index] ?? 0;
        if (seat) seat.wallet += share;
        // What nobody answered only goes back, and is no win.
        if (pot.fromSeatId.length > 1) wins.set(seatId, (wins.get(seatId) ?? 0) + share);
      }
    }
    // Whether an insurance pays for the turn card, and for the river card: the desk forgets it with `payOut`.
    const hits = insurance.hits();
    const insuranceResult = insurance.payOut();

    const showSeconds = isContested ? seconds.showDown : seconds.fold;
    const isRebuild = 0;
    const said: HoldemResult = {
      rid: round.id,
      countDownSeconds: Math.max(1, Math.round(showSeconds / world.speed)),
      players: hand.players.map(({ seatId, isFold }) => {
        const best = isFold ? undefined : hands.get(seatId);
        const seat = seats.get(seatId);
        return {
          uid: uidAt(round, seatId),
          seatId,
          privateCards: best ? (round.cards.get(seatId) ?? []) : [],
          cards: best?.cards ?? [],
          isFold: isFold ? 1 : 0,
          ...(best && { type: best.type }),
          updatedWallet: room.toAmount(seat?.wallet ?? 0),
          winAfterFee: room.toAmount(wins.get(seatId) ?? 0),
          ...(best && seat && jackpot.win(seat, best.type)),
        };
      }),
      pots: payouts.map(({ pot, winnerSeatIds }) => ({
        pot: room.toAmount(pot.pot),
        fromSeatId: pot.fromSeatId,
        winnerSeatIds,
      })),
      ...(insuranceResult && { insurance: insuranceResult }),
      rabbitCost: canHunt(round) ? extraPrices.rabbit : 0,
      compulsorySDCost: rules.isCSD ? extraPrices.showDown : 0,
      isRebuild,
    };
    round.result = { said, endsAt: clock.now() + showSeconds * 1000, hits };
    history.end(round, said);
    say.all('result', said, isRebuild);
    clock.after(showSeconds * 1000, reset);
  }

  function reset(): void {
    play.round = undefined;
    words.change('RESET', { currentPots: [], totalPool: 0 });
    room.settle();
    words.tellPlayers();
    clock.after(paceMs.reset, () => begin(0));
  }

  const uidAt = ({ seats }: Round, seatId: SeatId) => seats.get(seatId)?.person.account.uid ?? '';

  /** What a player is told of the seat that he has taken. */
  function sitting(seat: Seat) {
    return {
      assignedSeatId: seat.seatId,
      seatId: seat.seatId,
      currentWallet: room.toAmount(seat.wallet),
      seatInfo: seatInfo(room),
      playerInfo: words.playerInfo(seat.person),
    };
  }

  return {
    history,
    terse,

    wake() {
      begin(0);
      turns.skipSome();
    },

    greet(person) {
      const { round, buttonSeat, state } = play;
      say.to(person, 'gameInfo', words.gameInfo());
      say.to(person, 'newObserver', { seatInfo: seatInfo(room) });
      if (buttonSeat >= 0) say.to(person, 'buttonSelected', { buttonSeat });
      if (!round) {
        say.to(person, 'stateChange', { newState: state, previousState: state });
        say.to(person, 'playerInfo', words.playerInfo(person));
        say.to(person, 'updateWaitingPlayers', { waitingPlayers: missingPlayers(room) });
        if (state !== 'RESET') begin(seconds.start);
        return;
      }
      say.to(person, 'playerInfo', words.playerInfo(person));
      const ownCards = cardsOf(round, person);
      const common = round.board.slice(0, round.openCount);
      const hits = round.result?.hits ?? insurance.hits();
      say.to(person, 'cardInfo', { common, hits, ...(ownCards && { private: ownCards }) });
      if (play.change) say.to(person, 'stateChange', { ...play.change, rejoin: 1 });
      if (round.reveal) say.to(person, 'revealPrivateCards', round.reveal);
      if (state === 'SHOWDOWN') extras.showMarked(round, person);
      const isRebuild = 1;
      words.tellRanksTo(person, isRebuild);
      turns.greet(person);
      insurance.resume(person);
      if (!round.result) return;
      const countDownSeconds = Math.max(1, clock.secondsTo(round.result.endsAt));
      say.to(person, 'result', { ...round.result.said, countDownSeconds, isRebuild }, isRebuild);
    },

    seatTaken(seat) {
      say.to(seat.person, 'seatAssigned', sitting(seat));
      say.others(seat.person, 'newStander', { seatInfo: seatInfo(room) });
      words.tellPlayers();
      if (play.state !== 'RESET') begin(seconds.start);
    },

    seatFreed(person, seatId, why) {
      const about = { uid: person.account.uid, seatInfo: seatInfo(room) };
      if (why === 'stoodUp') say.all('downgradeToStander', { ...about, stoodUpSeatId: seatId });
      else say.others(person, 'playerLeft', { ...about, seatId, reason: why });
      words.tellPlayers();
    },

    walletsChanged() {
      words.tellPlayers();
      if (play.state !== 'RESET') begin(seconds.start);
    },

    chipsNeeded: () => 1,
    isPlaying: (seat) => isIn(play.round, seat),

    giveUp: turns.giveUp,

    command(person, command, fields) {
      if (command !== 'revealCard') return turns.command(person, command, fields);
      extras.markCard(person, fields);
      return true;
    },

    hears: {
      ...extras.hears,
      ...insurance.hears,
      ...jackpot.hears,
      ...turns.hears,
    },
  };
}
