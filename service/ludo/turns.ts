import { ownerOf, positionAfter } from '../../src/Class/ludo/board';
import type { LudoMatch, LudoToken } from '../../src/wire/ludo';
import type { Game } from './game';
import type { Contestant } from './purse';
import { bestMove, DEATHMATCH_BONUS, type Move, movesOf, REFUSALS, throwsAgain } from './rules';

/** The price in gems of a second throw. Each turn can have one. */
export const REROLL_COST = 2;

/** The seconds that a player has for each choice. */
const TURN_SECONDS = 15;

/** The milliseconds that clients take to show what happens. */
const SHOWN_MS = {
  /** The time in which the die rolls. */
  dice: 900,
  /** The time for which it is shown that a third six has ended the turn. */
  banner: 1800,
  /** The time in which a token leaves its base. */
  enter: 600,
  /** The time in which a token goes on by one cell. */
  hop: 300,
  /** The time in which one token strikes another. */
  blow: 1300,
  /** The time in which a captured token goes back by one cell. */
  stepBack: 35,
  /** The rest before the next turn. */
  breath: 250,
};

/** The turn of one player: a throw of the die, or two, and the choice after it. */
interface Turn {
  player: Contestant;
  /** The value thrown; 0 before the throw. */
  dice: number;
  /** The moves that the player has after his throw. */
  moves: Move[];
  isRerolled: boolean;
  /** The number of turns in a row, just before this one, that the player has played with a six. */
  sixes: number;
  /** The end of the player's time for his next choice, by the match's clock. */
  endsAt: number;
}

/**
 * Leads the turns of a match: throw, move, next player. `roll` and `select` return the code of a refusal, or nothing.
 */
export function takeTurns(game: Game) {
  const { clock, board, rid } = game;
  /** The running turn; there is none between two turns. */
  let turn: Turn | undefined;
  /** Calls off what happens next. */
  let cancel = () => {};
  /** The next throws, where the command "preset" has chosen them. */
  const presets: number[] = [];

  /** Sets what happens next in the match, in place of what was set before. */
  function later(ms: number, act: () => void): void {
    cancel();
    cancel = clock.after(ms, act);
  }

  /** Begins a player's turn, or the next one's if he has given up. */
  function begin(player: Contestant, sixes = 0): void {
    if (player.surrendered) {
      begin(game.next(player));
      return;
    }
    turn = { player, dice: 0, moves: [], isRerolled: false, sixes, endsAt: 0 };
    const countDownExpired = startTime(turn);
    game.say({ type: 'currentPlayer', rid, currentSeatId: player.seat, countDownExpired });
  }

  /** Gives the player his whole time, and returns its end as the players' clocks will show it. */
  function startTime(current: Turn): number {
    current.endsAt = clock.now() + clock.msForRealSeconds(TURN_SECONDS);
    watch(current);
    return game.realTimeOf(current.endsAt);
  }

  /** Lets the service play for the player when his time is over, or soon if auto play is on. */
  function watch(current: Turn): void {
    const { player } = current;
    if (player.autoPlay) later((current.dice ? SHOWN_MS.dice : 300) + game.random() * 500, () => playFor(current));
    else {
      later(current.endsAt - clock.now(), () => {
        // A terse service doesn't tell the player that auto play is on: he learns it from the next refusal.
        if (game.world.isTerse) player.autoPlay = true;
        else game.setAutoPlay(player, true);
        playFor(current);
      });
    }
  }

  function playFor(current: Turn): void {
    const move = bestMove(current.moves, current.player.seat);
    if (!current.dice) throwDie(current);
    else if (move) makeMove(current, move);
    else pass(current.player, 0);
  }

  /**
   * Throws the die for a player, who then chooses. A third six ends his turn, and so does a second throw without a
   * move.
   */
  function throwDie(current: Turn): void {
    const { player } = current;
    const dice = presets.shift() ?? 1 + Math.floor(game.random() * 6);
    const skipTurn = dice === 6 && current.sixes === 2;
    current.dice = dice;
    current.moves = skipTurn
      ? []
      : movesOf(board, player.seat, dice, game.state === 'DEATHMATCH' ? DEATHMATCH_BONUS : 0);
    const isStuck = !current.moves.length && current.isRerolled;
    const countDownExpired = startTime(current);
    // Passing comes first: without a turn, `choices` offers no other throw.
    if (skipTurn || isStuck) pass(player, skipTurn ? SHOWN_MS.banner : SHOWN_MS.dice);
    game.say({
      type: 'rollRes',
      rid,
      seatId: player.seat,
      dice,
      ...choices(),
      skipTurn: skipTurn || isStuck,
      countDownExpired,
    });
  }

  /** Whether the player can throw again for gems, and whether he can only do that or pass. */
  function choices(): Pick<LudoMatch, 'onlyReroll' | 'canReroll'> {
    return {
      onlyReroll: Boolean(turn?.dice && !turn.moves.length),
      canReroll: Boolean(turn?.dice && !turn.isRerolled),
    };
  }

  function pass(player: Contestant, ms: number): void {
    turn = undefined;
    later(ms, () => begin(game.next(player)));
  }

  /** Makes a change, and returns everybody's wallet with the amount that it has won or lost. */
  function walletsAfter(change: () => void) {
    const before = game.players.map(game.purse.walletOf);
    change();
    return Object.fromEntries(
      game.players.map((player, index) => {
        const wallet = game.purse.walletOf(player);
        return [player.seat, { wallet, actualKillPenalty: Math.round(100 * (wallet - (before[index] ?? 0))) / 100 }];
      }),
    );
  }

  /** Moves a token and captures what it meets. The next turn begins when clients have shown it. */
  function makeMove({ player, dice, sixes }: Turn, move: Move): void {
    const { token, from, to, captured } = move;
    const longestWayBack = Math.max(0, ...captured.map((prey) => board.get(prey) ?? 0));
    board.set(token, to);
    const newWallets = walletsAfter(() => {
      for (const prey of captured) {
        board.set(prey, 0);
        game.purse.capture(player, game.playerAt(ownerOf(prey)));
      }
    });
    const backInBase = Object.fromEntries(captured.map((prey) => [prey, 'base']));
    const newPositions = { [token]: positionAfter(player.seat, to), ...backInBase };
    // `dice` tells how many cells the token goes, with the bonus of the death match; for one that leaves its base, it
    // is the throw.
    game.say({ type: 'selectRes', rid, seatId: player.seat, dice: from ? to - from : dice, newPositions, newWallets });

    turn = undefined;
    const going = from ? (to - from) * SHOWN_MS.hop : SHOWN_MS.enter;
    const capture = captured.length ? SHOWN_MS.blow + longestWayBack * SHOWN_MS.stepBack : 0;
    later(going + capture + SHOWN_MS.breath, () => {
      if (game.hasWon(player)) game.finish();
      else if (throwsAgain(dice, move)) begin(player, dice === 6 ? sixes + 1 : 0);
      else begin(game.next(player));
    });
  }

  return {
    begin,
    presets,

    stop(): void {
      turn = undefined;
      cancel();
    },

    asItStands(): Pick<LudoMatch, 'currentSeatId' | 'countDownExpired' | 'dice' | 'onlyReroll' | 'canReroll'> {
      const countDownExpired = turn ? game.realTimeOf(turn.endsAt) : 0;
      return { currentSeatId: turn?.player.seat ?? '', countDownExpired, dice: turn?.dice ?? 0, ...choices() };
    },

    /** Acts on a player who has switched auto play, or has given up. */
    changed(player: Contestant): void {
      if (turn?.player !== player) return;
      if (player.surrendered) pass(player, SHOWN_MS.breath);
      else watch(turn);
    },

    /** Throws the die for a player; returns the code of a refusal, or nothing. */
    roll(player: Contestant): string | undefined {
      if (turn?.player !== player) return REFUSALS.roll.isOthersTurn;
      if (player.autoPlay) return REFUSALS.roll.isOnAutoPlay;
      if (turn.dice) return REFUSALS.roll.hasThrown;
      throwDie(turn);
      return undefined;
    },

    /**
     * Takes the player's choice: a token, 1 for another throw, or 0 to let the turn pass. Returns the code of a
     * refusal, or nothing.
     */
    select(player: Contestant, choice: LudoToken | 0 | 1 | undefined): string | undefined {
      if (turn?.player !== player) return REFUSALS.select.isOthersTurn;
      if (player.autoPlay) return REFUSALS.select.isOnAutoPlay;
      if (!turn.dice) return REFUSALS.select.hasNotThrown;
      if (choice === 1) return reroll(turn);
      const move = turn.moves.find(({ token }) => token === choice);
      if (move) makeMove(turn, move);
      else if (choice === 0 && !turn.moves.length) pass(player, 0);
      else if (!choice || ownerOf(choice) !== player.seat) return REFUSALS.select.needsOwnToken;
      else return board.get(choice) === 0 ? REFUSALS.select.needsSix : REFUSALS.select.isTokenStuck;
      return undefined;
    },
  };

  /** Sells the player a second throw; returns the code of a refusal, or nothing. */
  function reroll(current: Turn): string | undefined {
    const { account, seat } = current.player;
    if (current.isRerolled) return REFUSALS.select.isRerolled;
    if (account.gems < REROLL_COST) return REFUSALS.select.hasNoGems;
    account.gems -= REROLL_COST;
    current.isRerolled = true;
    game.say({ type: 'selectRes', rid, seatId: seat, reroll: 1, newWallets: walletsAfter(() => {}) });
    throwDie(current);
    return undefined;
  }
}
