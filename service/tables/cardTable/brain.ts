import type { Card, SeatId } from '../../../src/wire/basics';
import type { BankerEvents, BankerGameInfo, Deal, Seats } from '../../../src/wire/cardTable';
import type { Person, Room } from '../room/room';
import type { Temper } from '../room/temper';

/**
 * Plays for a bot: it looks at its cards and, where there is a banker, bets against him and challenges other players.
 */
export function cardBrain(room: Room, person: Person, temper: Temper) {
  let limits: BankerGameInfo | undefined;
  let isBanker = false;
  const challengers = new Set<SeatId>();
  /** Sends an event for the bot after this time, or up to twice as much. */
  const sendLater = (ms: number, event: string, ...args: unknown[]) =>
    room.clock.after(ms + room.random() * ms, () => room.hear(person, event, args));

  return (event: string, args: unknown[]) => {
    const { seat } = person;
    if (!seat) return;
    if (event === 'gameInfo') {
      limits = args[0] as BankerGameInfo;
      challengers.clear();
    } else if (event === 'seatSummary') isBanker = Boolean((args[0] as Seats)[seat.seatId]?.isBanker);
    else if (event === 'requestBet' && limits && !isBanker) {
      const { forcedBet, maxMultiplier = 1 } = limits;
      const { minBet, maxBet } = forcedBet;
      const most = Math.min(maxBet, room.toAmount(Math.floor(seat.wallet / maxMultiplier)));
      // The bet is a multiple of the least one, or the most that the bot may bet, and `toChips` rounds it. Careful bots
      // mostly bet a small share of the most.
      const share = room.random() ** (1 + 4 * temper.care) * (0.3 + temper.drive);
      const bets = Math.max(1, Math.round((Math.min(share, 1) * most) / minBet));
      const amount = room.toAmount(room.toChips(Math.min(bets * minBet, most)));
      if (most >= minBet) sendLater(1000 + room.random() * 2500, 'placeBet', { amount });
    } else if (event === 'placeSideBetRes') {
      const { seatId, sentChallenges } = args[0] as BankerEvents<Card>['placeSideBetRes'][0];
      if (sentChallenges[seat.seatId]) challengers.add(seatId);
    } else if (event === 'placeBetRes') {
      const { code, seatId, noSideBet } = args[0] as BankerEvents<Card>['placeBetRes'][0];
      // The code 13-00-00 says that a bet was placed: after his own, a player may challenge others.
      if (code !== '13-00-00' || seatId !== seat.seatId || noSideBet) return;
      const waitMs = 1200 + room.random() * 1800;
      room.clock.after(waitMs, () => {
        const dares = (other: SeatId) => room.random() < (challengers.has(other) ? 0.7 : 0.2 + temper.nerve);
        const sentChallenges = room.seats.map((_, other) => (other !== seat.seatId && dares(other) ? 1 : 0));
        room.hear(person, 'placeSideBet', [{ seatId: seat.seatId, sentChallenges }]);
      });
    } else if (event === 'deal') {
      const { cards, commonCards } = args[0] as Deal<Card>;
      // Where there are open cards, it takes longer until all are dealt.
      if (cards) sendLater(commonCards ? 6500 : 3000, 'cardPeeked');
    }
  };
}
