import { GameType } from '../../../src/app/GameType';
import type { Card } from '../../../src/wire/basics';
import type { PotEvents } from '../../../src/wire/cardTable';
import type { Betting, CardTable } from './cardTable';

/** The time in which the stakes are seen and slide into the pot, before the cards are dealt. */
const stakesSeenMs = 2500;

/** Opens a table where everybody pays the same stake into one pot, and the best hand takes it. */
export function openPot({ room, fee }: CardTable): Betting {
  const say = room.voice<PotEvents<Card>>();
  const bet = Number(room.table.item.forcedBet);
  const stake = room.toChips(bet);
  const betInfo = (players: number) => ({ totalPot: room.toAmount(stake * players), bet });

  return {
    // Clients read the stake from the field `name`.
    info: { forcedBet: { name: bet } },
    needs: () => stake,

    begin({ seats, bets }) {
      for (const [seatId, seat] of seats) {
        seat.wallet -= stake;
        bets.set(seatId, stake);
      }
    },

    open({ bets }, done) {
      say.all('betInfo', betInfo(bets.size));
      room.clock.after(stakesSeenMs, done);
    },

    greet: (person, { bets }) => say.to(person, 'betInfo', betInfo(bets.size)),

    settle({ seats, hands }) {
      const pot = stake * seats.size;
      const tax = fee(pot);
      room.house += tax;
      const strengths = [...hands].map(([, { strength }]) => strength);
      const winners = [...hands].filter(([, { strength }]) => strength === Math.max(...strengths));
      // Equal hands share; the chips that can't be divided go to the first one.
      const share = Math.floor((pot - tax) / winners.length);
      const remainder = pot - tax - share * winners.length;
      const wins = new Map(winners.map(([seatId], place) => [seatId, share + (place ? 0 : remainder)]));
      return new Map(
        [...seats].map(([seatId, seat]) => {
          const win = wins.get(seatId) ?? 0;
          seat.wallet += win;
          const winFinal = room.toAmount(win - stake);
          // A loser's `win` is 0 at ceme pot. At poker pot 0 counts as a win, so it is what he has lost.
          const lost = room.table.gameId === GameType.PotCeme ? 0 : winFinal;
          return [seatId, { said: { win: win ? room.toAmount(win) : lost, winFinal }, written: { win: winFinal } }];
        }),
      );
    },

    hears: {},
  };
}
