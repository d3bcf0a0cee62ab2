import { HOME, ownerOf, positionAfter, SEATS, tokensOf } from '../../src/Class/ludo/board';
import type { LudoArena } from '../../src/wire/http/lobby';
import type { LudoMatch, LudoMessage, LudoPlayer, LudoSeat, LudoState } from '../../src/wire/ludo';
import { createRandom, pick } from '../luck';
import type { Account } from '../model';
import { emojiGem } from '../tables/room/chatter';
import { createClock } from '../tables/room/clock';
import type { World } from '../world';
import type { Game } from './game';
import { type Contestant, openPurse } from './purse';
import { REFUSALS, standings, stepsOf } from './rules';
import { REROLL_COST, takeTurns } from './turns';

/** The longest wait for other players, as clients show it. Bots fill each match sooner. */
const WAITING_MS = 30_000;
/** The time in which the needle turns, to show who begins. */
const NEEDLE_MS = 4500;
/** The time for which clients show that the match begins. */
const BANNER_MS = 1600;
/** The time of play until the death match, in which tokens go farther with each throw. */
const DEATHMATCH_MS = 10 * 60_000;
/** The time of play until the match ends, even if nobody has won. */
const LIMIT_MS = 15 * 60_000;

export interface MatchHooks {
  tell(account: Account, message: LudoMessage): void;
  onFull(): void;
  onEnd(): void;
}

export type Match = ReturnType<typeof openMatch>;

/** One match in an arena: it fills, is played, and is paid out. */
export function openMatch(world: World, arena: LudoArena, rid: number, hooks: MatchHooks) {
  const clock = createClock(world.speed);
  const random = createRandom(world.random() * 2 ** 32);
  const players: Contestant[] = [];
  /**
   * The times by the match's clock at which the death match begins and the match ends. Until the match begins,
   * `summary` is the end of the wait for players.
   */
  const times = { deathMatch: 0, summary: 0 };
  // Two players sit opposite one another, on one of the two pairs of seats.
  const parity = pick([0, 1], random);
  const seats = SEATS.filter((_, index) => arena.maxPersons === 4 || index % 2 === parity);

  const game: Game = {
    world,
    rid,
    clock,
    random,
    players,
    board: new Map(),
    purse: openPurse(world, arena, rid),
    state: 'WAITING',
    playerAt: (seat) => players.find((player) => player.seat === seat) as Contestant,
    next: ({ seat }) => game.playerAt(seats[(seats.indexOf(seat) + 1) % seats.length] as LudoSeat),
    hasWon: ({ seat }) => stepsOf(game.board, seat) === 4 * HOME,
    realTimeOf: (moment) => Math.round(Date.now() + (moment - clock.now()) / world.speed),
    say(message) {
      for (const { account } of players) hooks.tell(account, message);
    },
    setAutoPlay(player, on) {
      player.autoPlay = on;
      hooks.tell(player.account, { type: 'autoPlayRes', rid, on });
    },
    finish,
  };
  const turns = takeTurns(game);

  function setState(newState: LudoState): void {
    game.say({ type: 'stateChange', rid, previousState: game.state, newState });
    game.state = newState;
  }

  /** The `times`, as players' clocks will show them. */
  const deadlines = () => ({
    deathMatchTime: game.realTimeOf(times.deathMatch),
    summaryTime: game.realTimeOf(times.summary),
  });

  /** What everybody is told of a player. */
  function playerInfo(player: Contestant): LudoPlayer {
    const { uid, name, head } = player.account;
    return { uid, name, head, wallet: game.purse.walletOf(player), ...(player.surrendered && { surrendered: true }) };
  }

  /** The whole match as it is now, for a player who comes or comes back. */
  function asItStands(player: Contestant): LudoMatch {
    const positions = [...game.board].map(([token, steps]) => [token, positionAfter(ownerOf(token), steps)]);
    return {
      type: 'joinRes',
      idx: player.idx,
      tid: arena.id,
      rid,
      state: game.state,
      players: Object.fromEntries(players.map((other) => [other.seat, playerInfo(other)])),
      positions: Object.fromEntries(positions),
      ...turns.asItStands(),
      ...deadlines(),
      autoPlay: player.autoPlay,
      rerollCost: REROLL_COST,
      emojiGem,
      enableDeathMatch: true,
      pot: arena.units * arena.maxPersons,
      killPenalty: arena.kill,
    };
  }

  /** Gives a player a seat; false when he can't pay. `idx` is the client's own number for the match. */
  function sitDown(account: Account, idx = 0): boolean {
    if (!game.purse.admit(account)) return false;
    const seat = pick(
      seats.filter((free) => !game.playerAt(free)),
      random,
    );
    const score = { kills: 0, deaths: 0, won: 0, lost: 0 };
    const player: Contestant = { account, seat, idx, autoPlay: account.isBot, surrendered: false, ...score };
    const news: LudoMessage = { type: 'newPlayer', rid, seatId: seat, ...playerInfo(player) };
    // The wait begins with the first player who is no bot.
    if (players.every((other) => other.account.isBot)) times.summary = clock.now() + WAITING_MS;
    if (world.isTerse) {
      // A terse service tells the player of his own seat only later, when it tells everybody.
      hooks.tell(account, asItStands(player));
      clock.after(900, () => game.say(news));
    } else game.say(news);
    players.push(player);
    for (const token of tokensOf(seat)) game.board.set(token, 0);
    if (!world.isTerse) hooks.tell(account, asItStands(player));
    if (players.length === seats.length) {
      hooks.onFull();
      // The last player to come gets a moment to look round before the match begins.
      clock.after(1500, start);
    }
    return true;
  }

  function start(): void {
    const first = pick(players, random);
    times.deathMatch = clock.now() + NEEDLE_MS + DEATHMATCH_MS;
    times.summary = clock.now() + NEEDLE_MS + LIMIT_MS;
    setState('PREMATCH');
    game.say({ type: 'startingSeat', rid, startingSeat: first.seat, ...deadlines() });
    clock.after(NEEDLE_MS, () => setState('MATCH'));
    clock.after(NEEDLE_MS + BANNER_MS, () => turns.begin(first));
    clock.after(NEEDLE_MS + DEATHMATCH_MS, () => setState('DEATHMATCH'));
    clock.after(NEEDLE_MS + LIMIT_MS, () => finish(true));
  }

  /** Takes a player out of the match; returns the code of its refusal, or nothing. */
  function surrender(player: Contestant): string | undefined {
    if (game.state === 'WAITING') return REFUSALS.surrender.hasNotBegun;
    player.surrendered = true;
    for (const token of tokensOf(player.seat)) game.board.set(token, 0);
    // All players are told the score of the one who gives up: it has the last place and no prize.
    const { isSurrender: _, steps: __, ...score } = game.purse.resultOf(player, players.length, 0, 0);
    game.say({ type: 'surrenderRes', rid, ...score });
    if (players.filter(({ surrendered }) => !surrendered).length === 1) finish();
    else turns.changed(player);
    return undefined;
  }

  /** Ends the match and pays it out; `timeUp` when its time was over before anybody had won. */
  function finish(timeUp = false): void {
    turns.stop();
    clock.close();
    const steps = ({ seat }: Contestant) => stepsOf(game.board, seat);
    const stepsOfPlayers = players.map((player) => (player.surrendered ? undefined : steps(player)));
    const ends = standings(stepsOfPlayers, arena.prizes).map(({ rank, prize }, index) => {
      const player = players[index] as Contestant;
      return { player, result: game.purse.resultOf(player, rank, prize, steps(player)) };
    });
    game.purse.payOut(ends);
    game.say({ type: 'result', rid, timeUp, players: ends.map(({ result }) => result) });
    setState('SUMMARY');
    hooks.onEnd();
  }

  return { arena, game, turns, sitDown, surrender, asItStands };
}
