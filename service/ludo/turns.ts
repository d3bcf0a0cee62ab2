import { ownerOf, positionAfter, TRACK } from '../../src/Class/ludo/board';
import type { LudoMatch, LudoToken } from '../../src/wire/ludo';
import type { Game } from './game';
import type { Contestant } from './purse';
import { bestMove, DEATHMATCH_BONUS, type Move, movesOf, throwsAgain } from './rules';

/** The price in gems of a second throw; there is one for each first. */
export const REROLL_COST = 2;

/** The seconds that a player has for each choice. */
const TURN_SECONDS = 15;

/** The milliseconds that the clients take to show things. */
const SHOWN_MS = { dice: 900, banner: 1800, enter: 600, hop: 300, blow: 1300, stepBack: 35, breath: 250 };

interface Turn {
  who: Contestant;
  /** The value thrown; 0 before the throw. */
  dice: number;
  moves: Move[];
  isRerolled: boolean;
  /** The sixes in a row before this throw. */
  sixes: number;
  /** The end of the turn by the match's clock. */
  endsAt: number;
}

/** Throw, move, next player. What a player asks for answers with the code of its refusal, or with nothing. */
export function takeTurns(game: Game) {
  const { clock, board, rid } = game;
  /** The running turn; there is none while the last move is being shown. */
  let turn: Turn | undefined;
  let cancel = () => {};
  /** The next throws, when a test or a trial has chosen them. */
  const presets: number[] = [];

  function later(ms: number, act: () => void): void {
    cancel();
    cancel = clock.after(ms, act);
  }

  function begin(who: Contestant, sixes = 0): void {
    if (who.surrendered) {
      begin(game.next(who));
      return;
    }
    turn = { who, dice: 0, moves: [], isRerolled: false, sixes, endsAt: 0 };
    const countDownExpired = wait(turn);
    game.say({ type: 'currentPlayer', rid, currentSeatId: who.seat, countDownExpired });
  }

  /** Gives the player his time; when it is over, or he has asked for it, the service plays for him. */
  function wait(now: Turn): number {
    now.endsAt = clock.now() + clock.real(TURN_SECONDS);
    watch(now);
    return game.onTheWall(now.endsAt);
  }

  function watch(now: Turn): void {
    const { who } = now;
    if (who.autoPlay) later((now.dice ? SHOWN_MS.dice : 300) + game.random() * 500, () => playFor(now));
    else {
      later(now.endsAt - clock.now(), () => {
        // A terse service leaves it to the next refusal to say so.
        if (game.world.isTerse) who.autoPlay = true;
        else game.setAutoPlay(who, true);
        playFor(now);
      });
    }
  }

  function playFor(now: Turn): void {
    const move = bestMove(now.moves, now.who.seat);
    if (!now.dice) throwDie(now);
    else if (move) make(now, move);
    else pass(now.who, 0);
  }

  function throwDie(now: Turn): void {
    const { who } = now;
    const dice = presets.shift() ?? 1 + Math.floor(game.random() * 6);
    const skipTurn = dice === 6 && now.sixes === 2;
    now.dice = dice;
    now.moves = skipTurn ? [] : movesOf(board, who.seat, dice, game.state === 'DEATHMATCH' ? DEATHMATCH_BONUS : 0);
    const isStuck = !now.moves.length && now.isRerolled;
    const countDownExpired = wait(now);
    if (skipTurn || isStuck) pass(who, skipTurn ? SHOWN_MS.banner : SHOWN_MS.dice);
    game.say({
      type: 'rollRes',
      rid,
      seatId: who.seat,
      dice,
      ...choices(),
      skipTurn: skipTurn || isStuck,
      countDownExpired,
    });
  }

  function choices(): Pick<LudoMatch, 'onlyReroll' | 'canReroll'> {
    return {
      onlyReroll: Boolean(turn?.dice && !turn.moves.length),
      canReroll: Boolean(turn?.dice && !turn.isRerolled),
    };
  }

  function pass(who: Contestant, ms: number): void {
    turn = undefined;
    later(ms, () => begin(game.next(who)));
  }

  /** Makes a change, and returns every wallet with what has happened to it. */
  function wallets(change: () => void) {
    const before = game.players.map(game.purse.walletOf);
    change();
    return Object.fromEntries(
      game.players.map((who, at) => {
        const wallet = game.purse.walletOf(who);
        return [who.seat, { wallet, actualKillPenalty: Math.round(100 * (wallet - (before[at] ?? 0))) / 100 }];
      }),
    );
  }

  function make({ who, dice, sixes }: Turn, move: Move): void {
    const { token, from, to, captured } = move;
    const longestWayBack = Math.min(Math.max(0, ...captured.map((prey) => board.get(prey) ?? 0)), TRACK);
    board.set(token, to);
    const newWallets = wallets(() => {
      for (const prey of captured) {
        board.set(prey, 0);
        game.purse.capture(who, game.at(ownerOf(prey)));
      }
    });
    const home = Object.fromEntries(captured.map((prey) => [prey, 'base']));
    const newPositions = { [token]: positionAfter(who.seat, to), ...home };
    game.say({ type: 'selectRes', rid, seatId: who.seat, dice: from ? to - from : dice, newPositions, newWallets });

    turn = undefined;
    const going = from ? (to - from) * SHOWN_MS.hop : SHOWN_MS.enter;
    const capture = captured.length ? SHOWN_MS.blow + longestWayBack * SHOWN_MS.stepBack : 0;
    later(going + capture + SHOWN_MS.breath, () => {
      if (game.hasWon(who)) game.finish(false);
      else if (throwsAgain(dice, move)) begin(who, dice === 6 ? sixes + 1 : 0);
      else begin(game.next(who));
    });
  }

  return {
    begin,
    presets,

    stop(): void {
      turn = undefined;
      cancel();
    },

    /** The turn as it stands, for a player who comes back. */
    asItStands(): Pick<LudoMatch, 'currentSeatId' | 'countDownExpired' | 'dice' | 'onlyReroll' | 'canReroll'> {
      const countDownExpired = turn ? game.onTheWall(turn.endsAt) : 0;
      return { currentSeatId: turn?.who.seat ?? '', countDownExpired, dice: turn?.dice ?? 0, ...choices() };
    },

    /** Acts on a player who has switched auto play, or has given up. */
    changed(who: Contestant): void {
      if (turn?.who !== who) return;
      if (who.surrendered) pass(who, SHOWN_MS.breath);
      else watch(turn);
    },

    roll(who: Contestant): string | undefined {
      if (turn?.who !== who) return '01-01';
      if (who.autoPlay) return '01-05';
      if (turn.dice) return '01-04';
      throwDie(turn);
      return undefined;
    },

    /** Takes the player's choice: a token, 1 for another throw, or 0 to let the turn pass. */
    select(who: Contestant, choice: LudoToken | 0 | 1 | undefined): string | undefined {
      if (turn?.who !== who) return '02-01';
      if (who.autoPlay) return '02-07';
      if (!turn.dice) return '02-03';
      if (choice === 1) return reroll(turn);
      const move = turn.moves.find(({ token }) => token === choice);
      if (move) make(turn, move);
      else if (choice === 0 && !turn.moves.length) pass(who, 0);
      else if (!choice || ownerOf(choice) !== who.seat) return '02-04';
      else return board.get(choice) === 0 ? '02-05' : '02-06';
      return undefined;
    },
  };

  function reroll(now: Turn): string | undefined {
    const { account, seat } = now.who;
    if (now.isRerolled) return '02-08';
    if (account.gems < REROLL_COST) return '02-10';
    account.gems -= REROLL_COST;
    now.isRerolled = true;
    game.say({ type: 'selectRes', rid, seatId: seat, reroll: 1, newWallets: wallets(() => {}) });
    throwDie(now);
    return undefined;
  }
}
