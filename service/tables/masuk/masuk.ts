import { masukGame } from '../../../src/ingame/masuk/games';
import type { Card } from '../../../src/wire/basics';
import type { MasukEvents, MasukState } from '../../../src/wire/masuk';
import { type Fields, fieldsOf, wholeNumberOf } from '../../fields';
import { deck, packCards } from '../room/cards';
import { createJackpot } from '../room/jackpot';
import { missingPlayers, readySeats } from '../room/ready';
import type { Dealer, Person, Room, Seat } from '../room/room';
import { hintsFor, isInOrder, readTiers } from '../tiers/laying';
import { settlePoints, worstLoss } from '../tiers/scoring';
import { claimOf, tierGame } from '../tiers/tierGames';
import { createMasukHistory } from './masukHistory';
import { type Chosen, type Hand, handOf, jackpotRank, laidOf, type Play, type Round } from './masukRound';
import { masukWords } from './masukWords';

/** The times of a round in milliseconds, except for the time to choose. */
const paceMs = {
  deal: 1200,
  /** The time to deal new cards to those who change one. */
  change: 1500,
  /** The time for which the hands are shown, besides that for each card. */
  show: 5000,
  /** The time that each card of a hand adds to the show, since a larger hand takes longer to read. */
  perCard: 500,
  /** The time for which the points of the round are shown, after the hands. */
  score: 3000,
  /** The least time between two rounds. */
  reset: 500,
};

const seconds = {
  /** The time before a table that has waited for players begins a round. */
  start: 3,
  /** The time in which players may still choose anew when all have chosen. */
  lastCall: 3,
  /** The time for which a late choice still counts, unless all had chosen before. */
  grace: 1,
  /** The time to choose, by the number of cards in a hand. */
  choose: (cards: number) => (cards > 8 ? 60 : cards > 4 ? 30 : 20),
};

/** The two jokers. They have no rank, and their suit means nothing. */
const jokers: Card[] = [401, 402].map((alias) => ({ alias, rank: 0, suit: 'S' }));

/** Deals all games of the masuk family. */
export function dealMasuk(room: Room): Dealer {
  const { clock, table } = room;
  const say = room.voice<MasukEvents>();
  const game = tierGame(table.gameId, table.item);
  const { isSwitch } = masukGame(table.gameId);
  const allCards = [...deck(), ...(table.item.isJoker ? jokers : [])];
  const play: Play = { state: 'JOIN', roundId: room.nextRound() };
  const words = masukWords(room, play);
  const history = createMasukHistory(room, game);
  const jackpot = createJackpot(room);
  let isStarting = false;
  /** Calls off the end of the time to choose. */
  let stopChoosing = () => {};
  /** True when all have chosen, and the last seconds to choose anew are running. */
  let isLastCall = false;

  const secondsLeft = ({ endsAt }: Round) => Math.max(1, clock.secondsTo(endsAt));

  function change(newState: MasukState): void {
    play.state = newState;
    say.all('stateChange', { newState });
  }

  /** Whether a round can begin; if not, everybody is told how many players are missing. */
  function canBegin(): boolean {
    if (!missingPlayers(room) && room.isWatched()) return true;
    if (play.state !== 'JOIN') change('JOIN');
    say.all('updateWaitingPlayers', { waitingPlayers: missingPlayers(room) });
    return false;
  }

  /** Begins a round after this wait, if none is running, and there are players for it and somebody to see it. */
  function begin(waitSeconds: number): void {
    if (play.round || isStarting || !canBegin()) return;
    isStarting = true;
    clock.after(waitSeconds * 1000, () => {
      isStarting = false;
      if (canBegin()) deal();
    });
  }

  function deal(): void {
    const pack = packCards(room, allCards);
    const hands = readySeats(room).map((seat): [Seat, Hand] => {
      const cards = pack.splice(0, game.cards);
      return [seat, { cards, hints: hintsFor(game, cards), claim: claimOf(game, cards) }];
    });
    const round: Round = { hands: new Map(hands), pack, endsAt: 0 };
    play.round = round;
    play.roundId = room.nextRound();
    say.all('gameInfo', words.gameInfo());
    change('JOIN');
    say.all('upgradeToPlayer', words.seats());
    words.tellPlayers();
    change('ANIMATION');
    jackpot.charge(round.hands.keys());
    for (const person of room.people.values()) words.tellCards(person);
    clock.after(paceMs.deal, () => {
      const countDownSeconds = seconds.choose(game.cards);
      round.endsAt = clock.now() + clock.msForRealSeconds(countDownSeconds);
      change('MAIN');
      say.all('makeChoice', { countDownSeconds });
      isLastCall = false;
      endIn(round, countDownSeconds + seconds.grace);
      adjustTime();
    });
  }

  /** Ends the time to choose in this many seconds, unless this is called again before. */
  function endIn(round: Round, leftSeconds: number): void {
    stopChoosing();
    stopChoosing = clock.afterReal(leftSeconds, () => endChoosing(round));
  }

  /**
   * Lets the round go on early when all who stay have chosen. If a player takes his choice back, the countdown goes on
   * to its usual end.
   */
  function adjustTime(): void {
    const { round, state } = play;
    if (!round || state !== 'MAIN') return;
    const haveAllChosen = [...round.hands].every(([seat, { chosen }]) => chosen || seat.leaveReason);
    if (haveAllChosen === isLastCall) return;
    isLastCall = haveAllChosen;
    const leftSeconds = haveAllChosen ? Math.min(seconds.lastCall, secondsLeft(round)) : secondsLeft(round);
    say.all('countDown', { countDownSeconds: leftSeconds });
    endIn(round, leftSeconds);
  }

  function endChoosing(round: Round): void {
    for (const [seat, { chosen }] of round.hands) seat.missedTurns = chosen ? 0 : seat.missedTurns + 1;
    if (isSwitch) changeCards(round);
    else showDown(round);
  }

  /** Gives new cards to those who change one, at 3 pic switch. */
  function changeCards(round: Round): void {
    change('CHANGECARD');
    for (const [{ seatId, person }, hand] of round.hands) {
      const gives = hand.chosen?.gives;
      if (!gives) continue;
      const changedCard = round.pack.splice(0, 1);
      hand.cards = hand.cards.flatMap((card) => (card === gives ? changedCard : card));
      hand.chosen = { tiers: [hand.cards], gives };
      const about = { seatId, uid: person.account.uid };
      say.to(person, 'dealChangedCard', { ...about, changedCard });
      say.others(person, 'dealChangedCard', { ...about, changedCard: [] });
    }
    clock.after(paceMs.change, () => showDown(round));
  }

  function showDown(round: Round): void {
    change('SHOWDOWN');
    round.scores = settlePoints(room, game, new Map([...round.hands].map(([seat, hand]) => [seat, laidOf(hand)])));
    for (const [seat, hand] of round.hands) {
      const rank = jackpotRank(hand);
      hand.jackpot = rank && jackpot.win(seat, rank);
    }
    history.add(play.roundId, round);
    for (const person of room.people.values()) words.tellResult(person, round, false);
    clock.after(paceMs.show + paceMs.perCard * game.cards, () => {
      change('SCORECARD');
      clock.after(paceMs.score, reset);
    });
  }

  function reset(): void {
    play.round = undefined;
    change('RESET');
    room.settle();
    words.tellPlayers();
    clock.after(paceMs.reset, () => begin(0));
  }

  /** What a command chooses; undefined when this hand can't do it. */
  function choiceOf(hand: Hand, command: string, data: Fields): Chosen | undefined {
    const { cards, claim, hints } = hand;
    // At 3 pic switch a player stays or changes a card; at the other games he chooses how his cards lie.
    if (Boolean(isSwitch) === (command === 'choose')) return undefined;
    if (command === 'stay') return { tiers: [cards] };
    if (command === 'change') {
      const gives = cards.find(({ alias }) => alias === wholeNumberOf(fieldsOf(data.card).alias));
      return gives && { tiers: [cards], gives };
    }
    if (data.combo) return claim && { tiers: hints[0] ?? [], claim };
    const tiers = readTiers(game, cards, data.cardLevels);
    return tiers && isInOrder(game, tiers) ? { tiers } : undefined;
  }

  function choose(person: Person, command: string, fields: Fields): void {
    const { round, state } = play;
    const hand = handOf(play, person);
    const seatId = person.seat?.seatId ?? -1;
    if (!round || !hand || (state !== 'MAIN' && state !== 'ANIMATION')) {
      say.to(person, 'illegalAction', { msg: 'Not your call!' });
      return;
    }
    const chosen = command === 'cancel' ? undefined : choiceOf(hand, command, fieldsOf(fields.data));
    if (command !== 'cancel' && !chosen) {
      say.to(person, 'illegalAction', { msg: 'Illegal arrangement', errCode: '02-00-003' });
      return;
    }
    hand.chosen = chosen;
    if (chosen) say.all('choiceConfirmed', { seatId, ...words.choiceLists(round) });
    else say.all('choiceCancelled', { seatId });
    adjustTime();
  }

  /** Tells everybody of changed seats or chips, with which a round may be able to begin. */
  function changed(): void {
    words.tellPlayers();
    if (play.state !== 'RESET') begin(seconds.start);
  }

  return {
    history,
    // What a terse service leaves out of each event when it is 0, false or empty, and what it sends as text.
    terse: {
      deal: { whenNone: ['canClaim'] },
      makeChoice: { asText: ['countDownSeconds'] },
      playerInfo: { whenNone: ['seated', 'ready', 'isFold', 'isSitOut'] },
      dcReturnData: { whenNone: ['readyList', 'stayList', 'changeList'] },
      result: { whenNone: ['comboSum', 'comboWin', 'detail', 'wallet'] },
    },

    wake() {
      begin(0);
      // Plays on to a moment at which players choose, or until the table waits for players.
      const until = clock.now() + room.random() * 8000;
      clock.skip(() =>
        play.round
          ? play.state === 'MAIN' && (isLastCall || clock.now() >= until)
          : play.state === 'JOIN' && !isStarting,
      );
    },

    greet(person) {
      const { round, state } = play;
      say.to(person, 'gameInfo', words.gameInfo());
      say.to(person, 'newObserver', words.seats());
      if (person.seat) say.to(person, 'seatAssigned', { assignedSeatId: person.seat.seatId });
      say.to(person, 'playerInfo', words.playerInfo(person));
      say.to(person, 'stateChange', { newState: state });
      if (round?.scores) words.tellResult(person, round, true);
      else if (round) {
        words.tellCards(person);
        words.tellChoice(person, round);
        if (state !== 'MAIN') return;
        const countDownSeconds = Math.min(secondsLeft(round), isLastCall ? seconds.lastCall : Number.POSITIVE_INFINITY);
        say.to(person, handOf(play, person)?.chosen ? 'countDown' : 'makeChoice', { countDownSeconds });
      } else if (state !== 'RESET') begin(seconds.start);
    },

    seatTaken({ person, seatId }) {
      say.to(person, 'seatAssigned', { assignedSeatId: seatId, ...words.seats() });
      say.others(person, 'newPlayer', words.seats());
      changed();
    },

    seatFreed(person, seatId, reason) {
      const about = { uid: person.account.uid, ...words.seats() };
      if (reason === 'stoodUp') say.all('downgradeToStander', { ...about, stoodUpSeatId: seatId });
      else say.others(person, 'playerLeft', { ...about, reason });
      changed();
    },

    walletsChanged: changed,
    chipsNeeded: () => worstLoss(room, game),
    isPlaying: (seat) => play.round?.hands.has(seat) ?? false,
    giveUp: adjustTime,

    command(person, command, fields) {
      const isKnown = ['choose', 'cancel', 'stay', 'change'].includes(command);
      if (isKnown) choose(person, command, fields);
      return isKnown;
    },

    hears: jackpot.hears,
  };
}
