import { sameId } from '../../../src/app/ids';
import type { RoundRecord } from '../../../src/wire/http/inGame';
import type { Room } from '../room/room';
import { type Rounds, remembered } from '../room/rounds';
import { writeTiers } from '../tiers/scoring';
import type { TierGame } from '../tiers/tierGames';
import { laidOf, type Round } from './masukRound';

/** The finished rounds of a masuk table. All hands were shown, so everybody may see all of it. */
export function createMasukHistory(room: Room, game: TierGame): Rounds & { add(id: number, round: Round): void } {
  const records: RoundRecord[] = [];

  return {
    add(id, { hands, scores }) {
      const players = [...hands].map(([seat, hand]) => {
        const { uid, name, head } = seat.person.account;
        const { against = [], win = 0 } = scores?.get(seat) ?? {};
        const other = against.map(({ levelWin, comboWin }) => ({ levelWin, comboWin }));
        const about = { isSelf: 0 as const, userID: uid, seatId: seat.seatId, win: room.toAmount(win) };
        return { name, head, detail: { ...about, ...writeTiers(game, laidOf(hand)), other } };
      });
      records.push({ round: { id }, players });
      if (records.length > remembered) records.shift();
    },

    ids: () => records.map(({ round }) => round.id),

    record(roundId, viewer) {
      const record = records.find(({ round }) => sameId(round.id, roundId));
      const seen = (player: RoundRecord['players'][number]) =>
        sameId(player.detail.userID, viewer) ? { ...player, detail: { ...player.detail, isSelf: 1 as const } } : player;
      return record && { ...record, players: record.players.map(seen) };
    },

    flow: () => undefined,
  };
}
