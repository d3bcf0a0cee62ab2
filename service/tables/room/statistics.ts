import type { Id } from '../../../src/wire/basics';
import type { FlowAction, PlayerStatistics, RoundFlow } from '../../../src/wire/http/inGame';
import { createRandom } from '../../luck';
import type { Account } from '../../model';
import type { Room } from './contract';

/** How often a player has done each of these things in the rounds of one game. */
interface Tally {
  rounds: number;
  /** The claims of special hands, at games whose cards are laid into tiers. */
  claims: number;
  /** The hands in which the player put in chips before the flop without having to. */
  paid: number;
  /** The hands that the player raised before the flop. */
  raised: number;
  /** The hands in which the player saw the flop. */
  flops: number;
  showDowns: number;
  /** The show-downs that the player won. */
  wins: number;
}

/** The tallies of each player, by game. */
const tallies = new WeakMap<Account, Map<number, Tally>>();

function tallyOf(account: Account, gameId: Id): Tally {
  const games = tallies.get(account) ?? new Map<number, Tally>();
  const tally = games.get(Number(gameId)) ?? pastOf(account, Number(gameId));
  tallies.set(account, games.set(Number(gameId), tally));
  return tally;
}

/** What a player has done before: people begin with nothing, bots have been playing for long. */
function pastOf({ uid, isBot }: Account, gameId: number): Tally {
  const random = createRandom(uid + gameId);
  /** A part of `whole` by chance, between two shares of it. */
  const partOf = (whole: number, least: number, most: number) =>
    Math.round(whole * (least + random() * (most - least)));
  const rounds = isBot ? partOf(5000, 0.05, 1) : 0;
  const paid = partOf(rounds, 0.15, 0.6);
  const showDowns = partOf(paid, 0.2, 0.4);
  const [claims, raised, wins] = [partOf(rounds, 0.01, 0.06), partOf(paid, 0.3, 0.9), partOf(showDowns, 0.4, 0.6)];
  return { rounds, claims, paid, raised, flops: paid, showDowns, wins };
}

/** What others may look up of a player's way to play a game. */
export function statisticsOf(account: Account, gameId: Id): Omit<PlayerStatistics, 'user'> {
  const { rounds, claims, paid, raised, flops, showDowns, wins } = tallyOf(account, gameId);
  const share = (part: number, whole: number) => (whole ? part / whole : 0);
  return {
    vpip: share(paid, rounds),
    pfr: share(raised, rounds),
    wtsd: share(showDowns, flops),
    wssd: share(wins, showDowns),
    rounds,
    claim: claims,
    // Nothing reads this number.
    masuk: 0,
  };
}

/** Returns the way to count the last round of a table's history; none is counted twice. */
export function statistician(room: Room): () => void {
  let counted: Id | undefined;
  return () => {
    const { history } = room.dealer;
    const roundId = history.ids().at(-1);
    if (roundId === undefined || roundId === counted) return;
    counted = roundId;
    // The uid 0 is nobody's, so the round is read as a stranger sees it.
    const flow = history.flow(roundId, 0);
    for (const { detail } of history.record(roundId, 0)?.players ?? []) {
      const account = room.world.account(detail.userID);
      if (!account) continue;
      const tally = tallyOf(account, room.table.gameId);
      tally.rounds++;
      if (detail.isCombo) tally.claims++;
      if (flow) countHand(tally, flow, detail.seatId, Number(detail.win) > 0);
    }
  };
}

function countHand(tally: Tally, { actions, commCards, players }: RoundFlow, seatId: number, hasWon: boolean): void {
  const did = (moves: FlowAction[], seat: number, ...commands: FlowAction['command'][]) =>
    moves.some((move) => move.seatId === seat && commands.includes(move.command));
  const allMoves = Object.values(actions).flat();
  if (did(actions.pre_flop, seatId, 'Call', 'Bet', 'Raise', 'ReRaise', 'AllIn')) tally.paid++;
  // An all-in may be a call, so it counts as no raise.
  if (did(actions.pre_flop, seatId, 'Bet', 'Raise', 'ReRaise')) tally.raised++;
  if (!commCards.flop.length || did(actions.pre_flop, seatId, 'Fold')) return;
  tally.flops++;
  const remaining = players.filter((player) => !did(allMoves, player.seatId, 'Fold'));
  if (remaining.length < 2 || did(allMoves, seatId, 'Fold')) return;
  tally.showDowns++;
  if (hasWon) tally.wins++;
}
