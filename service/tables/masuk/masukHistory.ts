import type { Room } from '../room/room';
import { keepRecords, type Rounds } from '../room/rounds';
import { writeTiers } from '../tiers/scoring';
import type { TierGame } from '../tiers/tierGames';
import { laidOf, type Round } from './masukRound';

/** The finished rounds of a masuk table. All hands were shown, so everybody may see them. */
export function createMasukHistory(room: Room, game: TierGame): Rounds & { add(id: number, round: Round): void } {
  const { keep, ...rounds } = keepRecords();

  return {
    ...rounds,
    add(id, { hands, scores }) {
      const players = [...hands].map(([seat, hand]) => {
        const { uid, name, head } = seat.person.account;
        const { against = [], win = 0 } = scores?.get(seat) ?? {};
        // The points against each opponent, tier by tier and by claims.
        const other = against.map(({ levelWin, comboWin }) => ({ levelWin, comboWin }));
        // `keepRecords` sets `isSelf` to 1 for the player who looks the round up.
        const about = { isSelf: 0 as const, userID: uid, seatId: seat.seatId, win: room.toAmount(win) };
        return { name, head, detail: { ...about, ...writeTiers(game, laidOf(hand)), other } };
      });
      keep({ round: { id }, players });
    },
  };
}
