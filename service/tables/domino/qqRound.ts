import type { SeatId, TileId } from '../../../src/wire/basics';
import type { DominoHand, DominoQQEvents } from '../../../src/wire/dominoQQ';
import type { RoundDetail, RoundRecord } from '../../../src/wire/http/inGame';
import { rabbitPrice } from '../betting/gems';
import { contenders, payOut, pool } from '../betting/rules';
import type { TurnRound } from '../betting/turns';
import { feeOf } from '../room/fee';
import type { Jackpot } from '../room/jackpot';
import type { Room } from '../room/room';
import { arrange, strengthOf } from './hands';

export type Result = DominoQQEvents['result'][0];

/** One hand of domino qq from the shuffle to the last chip. */
export interface Round extends TurnRound {
  id: number;
  /** All four tiles of each seat, from the start. */
  tiles: Map<SeatId, TileId[]>;
  /** The number of tiles that the players who are still in the hand have got so far. */
  dealtCount: 3 | 4;
  /** The seats that folded before the fourth tile, and never get it. */
  foldedEarly: Set<SeatId>;
  /** True when the hands were opened before the show-down, since nobody could bet any more. */
  isRevealed: boolean;
  /** The seats that have paid to see the tile that they never got. */
  rabbits: Set<SeatId>;
  result?: Result;
}

/** The tiles that a seat holds by now. */
export function handOf({ tiles, dealtCount, foldedEarly }: Round, seatId: SeatId): DominoHand {
  return arrange((tiles.get(seatId) ?? []).slice(0, foldedEarly.has(seatId) ? 3 : dealtCount));
}

/** Moves the pots to the best hands, and returns what became of every player. */
export function settle(room: Room, round: Round, jackpot: Jackpot): Result {
  const { hand, seats } = round;
  const isContested = contenders(hand).length > 1;
  const strength = (seatId: SeatId) => strengthOf(handOf(round, seatId));
  // No two hands are equal, so a pot has one winner.
  const best = (seatIds: SeatId[]) => [seatIds.reduce((top, each) => (strength(each) > strength(top) ? each : top))];
  const fee = (pot: number, feesSoFar: number) => feeOf(room, pot, feesSoFar);

  const won = new Map<SeatId, number>();
  for (const payout of payOut(hand, best, isContested ? fee : undefined)) {
    room.house += payout.fee;
    for (const [index, seatId] of payout.winnerSeatIds.entries()) {
      won.set(seatId, (won.get(seatId) ?? 0) + (payout.wins[index] ?? 0));
    }
  }
  const players = hand.players.flatMap(({ seatId, isFold, paid }) => {
    const seat = seats.get(seatId);
    if (!seat) return [];
    const win = won.get(seatId) ?? 0;
    seat.wallet += win;
    const shown: DominoHand = isContested && !isFold ? handOf(round, seatId) : { cards: [], scores: [], type: 'none' };
    return {
      uid: seat.person.account.uid,
      seatId,
      ...shown,
      winAfterFee: room.toAmount(win - paid),
      updatedWallet: room.toAmount(seat.wallet),
      ...(shown.type !== 'none' && jackpot.win(seat, shown.type)),
    };
  });
  // In tournaments nobody can buy a look at the tile that would have come.
  return { players, rabbitCost: room.tourney ? 0 : rabbitPrice };
}

/** A finished hand as it can be looked up, with every player's tiles. */
export function recordOf(room: Room, round: Round, { players }: Result): RoundRecord {
  return {
    round: { id: round.id },
    pot: room.toAmount(pool(round.hand)),
    players: players.map(({ uid, seatId, winAfterFee }) => {
      const { name = '', head = '' } = round.seats.get(seatId)?.person.account ?? {};
      const { cards, scores, type } = handOf(round, seatId);
      const isFold = !contenders(round.hand).some((player) => player.seatId === seatId);
      const detail: RoundDetail = {
        // Becomes 1 when the player himself looks the hand up.
        isSelf: 0,
        userID: uid,
        seatId,
        ...(seatId === round.hand.buttonSeat && { seatName: 'BTN' }),
        cards,
        scores,
        cardType: type,
        isFold: isFold ? 1 : 0,
        win: winAfterFee,
      };
      return { name, head, detail };
    }),
  };
}

/** What others may look up of a player's share: tiles that nobody had to show stay secret. */
export function forOthers(detail: RoundDetail, { players }: RoundRecord): RoundDetail {
  const isShown = !detail.isFold && players.filter((player) => !player.detail.isFold).length > 1;
  return isShown ? detail : { ...detail, cards: [], scores: [], cardType: 'none' };
}
