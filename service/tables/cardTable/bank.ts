import type { Card, SeatId } from '../../../src/wire/basics';
import type { BankerEvents } from '../../../src/wire/cardTable';
import { amountOf, fieldsOf } from '../../fields';
import { clockwise } from '../betting/rules';
import type { Person, Seat } from '../room/room';
import { net, type Outcome, settleBank, settleSideBets } from './bankRules';
import type { Hand } from './cardGames';
import { type Betting, type CardTable, seconds } from './cardTable';
import type { Round, Share } from './round';

/** The milliseconds until the cards come, once nobody is left who may bet. */
const placedMs = 1000;
/** The length of the lists of challenges in "rebuildInfo", however many seats the table has. */
const mostSeats = 9;

/**
 * Everybody bets against the banker; two players who challenge each other also bet the least amount between them. The
 * bank belongs to the first seat, or, at tables that have no seat for it, goes round among those who have the chips.
 */
export function openBank({ room, cards, fee }: CardTable): Betting {
  const { clock, table } = room;
  const { rules } = table;
  const say = room.voice<BankerEvents<Card>>();
  const [low = 0, high = low] = table.item.forcedBet.split('/').map(Number);
  const isFixed = table.bank !== undefined;
  const minBankerChips = table.bank?.min ?? table.item.minBankerBalanceChips ?? 0;
  const [minBet, maxBet] = [room.toChips(low), room.toChips(high)];
  const { maxMultiplier } = cards;

  /** The banker's seat of the running round, or of the last one. */
  let bankerSeat: SeatId = isFixed ? 0 : -1;
  /** True during a round: only then does a bank that goes round belong to somebody. */
  let isRoundOn = false;
  const canBank = ({ seatId, wallet }: Seat) => (isFixed ? seatId === 0 : wallet >= room.toChips(minBankerChips));

  /** The round whose bets are placed now. */
  let placing: { round: Round; endsAt: number; stop: () => void; done: () => void } | undefined;
  /** The rivals whom each player has challenged. A player without an entry has still to decide. */
  const challenges = new Map<SeatId, SeatId[]>();

  const bettors = ({ seats }: Round) => [...seats.values()].filter(({ seatId }) => seatId !== bankerSeat);
  /** A list by the numbers of the seats: 1 for those of `seatIds`, 0 for all others. */
  const flags = (seatIds: SeatId[], length: number) =>
    Array.from({ length }, (_, seatId) => (seatIds.includes(seatId) ? 1 : 0));

  /** Ends the time to bet when nobody is left who may bet. */
  function endIfDone(): void {
    if (!placing) return;
    const { round } = placing;
    const isWaiting = bettors(round).some(({ seatId, leaveReason }) => !leaveReason && !challenges.has(seatId));
    if (isWaiting) return;
    placing.stop();
    placing.stop = clock.after(placedMs, close);
  }

  /** Ends the bets: a player who has placed none is out of the round. */
  function close(): void {
    if (!placing) return;
    const { round, done } = placing;
    placing = undefined;
    for (const seat of bettors(round)) {
      if (round.bets.has(seat.seatId)) continue;
      seat.missedTurns++;
      round.seats.delete(seat.seatId);
    }
    done();
  }

  /** The player's seat, if he may bet now. */
  function bettor({ seat }: Person): Seat | undefined {
    const mayBet =
      seat && seat.seatId !== bankerSeat && !seat.leaveReason && placing?.round.seats.get(seat.seatId) === seat;
    return mayBet ? seat : undefined;
  }

  return {
    info: { forcedBet: { minBet: low, maxBet: high, minBankerChips }, ...(maxMultiplier > 1 && { maxMultiplier }) },
    get bankerSeat() {
      return isFixed || isRoundOn ? bankerSeat : undefined;
    },
    lacksBanker: (ready) => !ready.some(canBank),
    // The banker on the first seat may go on for as long as he has half of the chips that the bank asks for.
    needs: (seatId) => (isFixed && seatId === bankerSeat ? room.toChips(minBankerChips / 2) : minBet * maxMultiplier),

    begin({ seats }) {
      bankerSeat = clockwise([...seats.values()], bankerSeat).find(canBank)?.seatId ?? bankerSeat;
      isRoundOn = true;
    },

    end() {
      isRoundOn = false;
    },

    open(round, done) {
      challenges.clear();
      placing = {
        round,
        done,
        endsAt: clock.now() + clock.msForRealSeconds(rules.waitSec),
        stop: clock.afterReal(rules.waitSec + seconds.grace, close),
      };
      say.all('requestBet', { countDownSeconds: rules.waitSec });
    },

    endIfDone,

    greet(person, round) {
      const { seat } = person;
      if (!seat || round.seats.get(seat.seatId) !== seat) {
        if (placing) say.to(person, 'requestBet', { countDownSeconds: clock.secondsTo(placing.endsAt) });
        return;
      }
      // A player who takes part has been asked already: he is only told how his bets stand.
      const { seatId } = seat;
      // A player who has left without a bet, or has placed none in time, is no rival any more.
      const sent = (challenges.get(seatId) ?? []).filter((other) => round.seats.has(other));
      const received = [...challenges].flatMap(([from, others]) => (others.includes(seatId) ? [from] : []));
      say.to(person, 'rebuildInfo', {
        amount: room.toAmount(round.bets.get(seatId) ?? 0),
        sideBetPlaced: challenges.has(seatId),
        sentChallenges: flags(sent, mostSeats),
        receivedChallenges: flags(received, mostSeats),
      });
    },

    settle({ bets, hands, seats }) {
      const hand = (seatId: SeatId) => hands.get(seatId) as Hand;
      const times = (seatId: SeatId) => cards.againstBanker(hand(seatId), hand(bankerSeat));
      const lead = (one: SeatId, other: SeatId) =>
        cards.againstPlayer?.(hand(one), hand(other)) ?? hand(one).strength - hand(other).strength;
      /** Changes a player's chips by what his bets have brought, and returns the sum as an amount. */
      const pay = (seatId: SeatId, outcomes: Outcome[]) => {
        const seat = seats.get(seatId);
        for (const outcome of outcomes) {
          if (seat) seat.wallet += net(outcome);
          room.house += outcome.fee;
        }
        return room.toAmount(outcomes.reduce((sum, outcome) => sum + net(outcome), 0));
      };

      const ordered = [...bets]
        .sort(([a], [b]) => a - b)
        .map(([seatId, bet]) => ({ seatId, bet, times: times(seatId) }));
      const bank = settleBank(seats.get(bankerSeat)?.wallet ?? 0, ordered, fee);
      const sideBets = settleSideBets(challenges, minBet, lead, fee);
      const bankerWinFinal = pay(bankerSeat, [bank.banker]);
      const shares = new Map<SeatId, Share>([
        [
          bankerSeat,
          {
            said: { isBanker: 1, bankerWinFinal, sideBetWinFinal: 0, sideBetList: [] },
            // Clients read the banker's win from the field that other players have for their side bets.
            written: { isBanker: 1, sideWinAfTax: bankerWinFinal, win: bankerWinFinal },
          },
        ],
      ]);
      for (const { seatId, bet } of ordered) {
        const outcome = bank.players.get(seatId) as Outcome;
        const sides = sideBets.get(seatId) ?? [];
        const seat = seats.get(seatId);
        // The stake goes back to the wallet first; what it has won or lost is paid apart.
        if (seat) seat.wallet += bet;
        const bankerWinFinal = pay(seatId, [outcome]);
        const sideBetWinFinal = pay(seatId, sides);
        const outcomes = [{ against: bankerSeat, ...outcome }, ...sides];
        // The bet with the banker is in the list as well.
        const sideBetList = outcomes.map((each) => ({ seatId: each.against, win: room.toAmount(net(each)) }));
        shares.set(seatId, {
          said: { isBanker: 0, bankerWinFinal, sideBetWinFinal, sideBetList },
          written: {
            isBanker: 0,
            bankerWinAfTax: bankerWinFinal,
            sideWinAfTax: sideBetWinFinal,
            win: room.toAmount(room.toChips(bankerWinFinal) + room.toChips(sideBetWinFinal)),
            sideBetList: outcomes.map(({ against, win, fee }) => ({
              seatId: against,
              win: room.toAmount(win),
              tax: room.toAmount(fee),
            })),
          },
        });
      }
      return shares;
    },

    hears: {
      placeBet(person, sent) {
        const seat = bettor(person);
        const amount = amountOf(fieldsOf(sent).amount) ?? 0;
        const bet = room.toChips(amount);
        // A refusal's code ends with 03 when no bet is due, with 04 when the amount is outside the limits or splits a
        // chip, and with 09 when the wallet allows less.
        const refuse = (code: '13-00-03' | '13-00-04' | '13-00-09') =>
          say.to(person, 'placeBetRes', { code, seatId: person.seat?.seatId ?? -1, amount });
        if (!placing || !seat || placing.round.bets.has(seat.seatId)) return refuse('13-00-03');
        if (bet < minBet || bet > maxBet || room.toAmount(bet) !== amount) return refuse('13-00-04');
        if (bet * maxMultiplier > seat.wallet) return refuse('13-00-09');
        const { round } = placing;
        const { seatId } = seat;
        seat.wallet -= bet;
        seat.missedTurns = 0;
        round.bets.set(seatId, bet);
        const noSideBet = !rules.isSideBet || bettors(round).length < 2;
        say.all('placeBetRes', { code: '13-00-00', seatId, amount, noSideBet });
        if (noSideBet) challenges.set(seatId, []);
        endIfDone();
      },

      placeSideBet(person, sent) {
        const seat = bettor(person);
        if (!placing || !seat || challenges.has(seat.seatId)) return;
        const { seatId } = seat;
        const bet = placing.round.bets.get(seatId);
        const list = fieldsOf(sent).sentChallenges;
        const wishes = Array.isArray(list) ? list : [];
        // This code says that the bet with the banker comes first.
        if (!bet) return say.to(person, 'placeSideBetRes', { code: '13-01-12', seatId, sentChallenges: [] });
        // A lost bet may cost several times as much; what is left covers the side bets.
        const mostChallenges = Math.floor((seat.wallet - bet * (maxMultiplier - 1)) / minBet);
        const challenged = bettors(placing.round)
          .map((other) => other.seatId)
          .filter((other) => other !== seatId && Number(wishes[other]) === 1)
          .slice(0, mostChallenges);
        challenges.set(seatId, challenged);
        say.all('placeSideBetRes', { code: '13-01-00', seatId, sentChallenges: flags(challenged, room.seats.length) });
        endIfDone();
      },
    },
  };
}
