import { GameType } from '../../src/app/GameType';
import type { Amount, Id } from '../../src/wire/basics';
import type { RoundRecord } from '../../src/wire/http/inGame';
import type { LudoArena } from '../../src/wire/http/lobby';
import type { LudoResult, LudoSeat } from '../../src/wire/ludo';
import { toCents } from '../cents';
import { type Account, ClubId } from '../model';
import type { World } from '../world';
import { afterTax, CURRENCY } from './arenas';

/** A player in a match, and what it has brought him so far. */
export interface Contestant {
  account: Account;
  seat: LudoSeat;
  /** The number that the player's client gave with "join", to know the answer by it. */
  idx: number;
  autoPlay: boolean;
  surrendered: boolean;
  /** The number of tokens that the player has captured. */
  kills: number;
  /** The number of the player's own tokens that were captured. */
  deaths: number;
  /** What the player's captures have won, after tax. */
  won: Amount;
  /** What the player has paid for his tokens that were captured. */
  lost: Amount;
}

const roundToCents = (amount: Amount) => toCents(amount) / 100;

/** The money of one match: buy-ins, the wallets that pay for captures, and what everybody gets in the end. */
export function openPurse(world: World, arena: LudoArena, rid: Id) {
  const buyIn = arena.units + arena.inGWallet;
  const name = ['Novice', 'Regular', 'Advanced', 'Master', 'Insane'][arena.rangeType - 1] ?? '';
  const place = { gameId: GameType.LudoKing, tableId: arena.id, name, stake: String(buyIn) };
  const pay = (account: Account, amount: Amount, record?: RoundRecord) =>
    world.books.pay(account, ClubId.globalLobby, amount, { kind: 'round', place, roundId: rid, record }, CURRENCY);
  const walletOf = ({ won, lost }: Contestant) => roundToCents(arena.inGWallet + won - lost);

  return {
    /** The part of the buy-in that pays for captures, with what captures have won and cost the player. */
    walletOf,

    /** Takes the buy-in; false when the player has too little. */
    admit: (account: Account) => pay(account, -buyIn),

    /** Moves the money of a capture. Nobody pays more than his wallet holds. */
    capture(hunter: Contestant, prey: Contestant): void {
      const penalty = Math.min(arena.kill, walletOf(prey));
      Object.assign(prey, { deaths: prey.deaths + 1, lost: roundToCents(prey.lost + penalty) });
      Object.assign(hunter, { kills: hunter.kills + 1, won: roundToCents(hunter.won + afterTax(penalty)) });
    },

    /** The player's line of the score board: its amounts add up to what he has won or lost by the match. */
    resultOf(player: Contestant, rank: number, prize: Amount, steps: number): LudoResult {
      const { seat: seatId, kills, deaths, won, lost, surrendered: isSurrender } = player;
      const money = {
        potWinAfterTax: roundToCents(prize - arena.units),
        killAmountAfterTax: won,
        // Without a loss, `-lost` would be -0.
        deathAmount: 0 - lost,
      };
      return { seatId, rank, ...money, kills, deaths, isSurrender, steps };
    },

    /** Pays everybody what is left of his wallet and what he has won, and writes the match into the books. */
    payOut(ends: { player: Contestant; result: LudoResult }[]): void {
      const ranked = ends.toSorted((a, b) => a.result.rank - b.result.rank);
      const recordFor = (viewer: Contestant): RoundRecord => ({
        round: { id: rid },
        pot: arena.units * ends.length,
        // The seats of ludo have letters. The record wants numbers, and gets the order of the ranks.
        players: ranked.map(({ player, result }, seatId) => ({
          name: player.account.name,
          head: player.account.head,
          detail: {
            isSelf: player === viewer ? 1 : 0,
            userID: player.account.uid,
            seatId,
            rank: result.rank,
            kills: result.kills,
            deaths: result.deaths,
            steps: result.steps,
            isSurrender: result.isSurrender ? 1 : 0,
            potWinNet: result.potWinAfterTax,
            walletWinNet: roundToCents(player.won - player.lost),
          },
        })),
      });
      // `potWinAfterTax` is the prize less the player's own part of the pot (`units`), which is added again here.
      for (const { player, result } of ends) {
        pay(player.account, roundToCents(walletOf(player) + arena.units + result.potWinAfterTax), recordFor(player));
      }
    },
  };
}
