import { $app } from '../../../app/app';
import { hideDlgConfirm, yesnoBox } from '../../../app/dialogs/dialogs';
import type { Scope } from '../../../app/scope';
import type { Amount } from '../../../wire/basics';
import type { BetCommand, BetLimit } from '../../../wire/betting';
import type { SeatedTable } from '../SeatedTable';
import { type BetRules, type Choice, type Choices, choicesAllInOrFold, holdemBets, isSameChoice } from './choices';
import type { Betting, BettingState } from './contract';
import { moveSounds } from './sounds';

export type Place = keyof Choices;

/** What the player can do, and what becomes of it: one move for each of his turns, and none when it is over. */
export interface Decisions extends Pick<Betting, 'show' | 'begin' | 'timeUp' | 'moreTime' | 'reset'> {
  /** What the bet buttons offer; undefined when there is nothing to decide. */
  readonly choices: Choices | undefined;
  /** The limits of the player's own turn, as long as it is open; undefined when the choices are for later. */
  readonly limit: BetLimit | undefined;
  /** The button that was chosen ahead. */
  readonly decided: Place | undefined;

  press(place: Place): void;
  raise(amount: Amount): void;
  /** Gives the player another chance when the server doesn't accept his move. */
  refused(): void;
}

type Player = Pick<SeatedTable, 'selfSeatId' | 'isSitOut' | 'isAOF' | 'decimal'> & {
  readonly selfSeat: { wallet: Amount } | undefined;
  readonly isLeaving?: boolean;
  readonly scope?: Scope;
};

/** Makes the decisions of a player, and calls `draw` each time that they change. */
export function createDecisions(
  player: Player,
  send: (command: BetCommand) => boolean,
  draw: () => void,
  rules: BetRules = holdemBets,
): Decisions {
  let hand: BettingState | undefined;
  let decided: { place: Place; choice: Choice } | undefined;
  /** The player's own turn when it is over for him, known by its limits: he has moved, or missed it. */
  let closed: { limit: BetLimit; hasMoved: boolean } | undefined;
  /** The turn in which the player is asked whether he really wants to fold. */
  let asked: BetLimit | undefined;

  const isOwnTurn = () => hand?.turn !== undefined && Number(hand.turn.seatId) === player.selfSeatId;

  function choices(): Choices | undefined {
    const own = hand?.seats[player.selfSeatId ?? -1];
    const limit = hand?.turn?.betLimit;
    if (!own || own.isFold || own.isAllIn || hand?.isRevealed || player.isSitOut || !limit) return undefined;
    if (!isOwnTurn()) {
      if (!own.isPlaying || player.isAOF) return undefined;
      const highest = limit.lastBet ?? Math.max(...(hand?.seats ?? []).map(({ bet }) => bet));
      return rules.ahead(highest - own.bet, player.selfSeat?.wallet ?? 0);
    }
    // A player whom the server asks has a hand to play, whatever the last list of seats says.
    if (closed?.limit === limit) return undefined;
    return player.isAOF ? choicesAllInOrFold : rules.now(limit);
  }

  const openLimit = () => (isOwnTurn() && choices() ? hand?.turn?.betLimit : undefined);

  function change(): void {
    // What was decided ahead holds as long as its button says the same.
    if (decided && !isOwnTurn() && !isSameChoice(choices()?.[decided.place], decided.choice)) decided = undefined;
    if (asked && asked !== openLimit()) {
      asked = undefined;
      hideDlgConfirm();
    }
    draw();
  }

  function move(command: BetCommand): void {
    const limit = openLimit();
    if (!limit || !send(command)) return;
    $app.playSound(moveSounds[command.command]);
    closed = { limit, hasMoved: true };
    change();
  }

  async function fold(): Promise<void> {
    const limit = openLimit();
    if (limit?.canCheck && !player.isAOF) {
      asked = limit;
      const isSure = await yesnoBox('You may check this hand.', 'Are you sure?', player.scope);
      if (asked !== limit) return;
      asked = undefined;
      if (!isSure) return;
    }
    move({ command: 'fold' });
  }

  return {
    get choices() {
      return choices();
    },
    get limit() {
      return openLimit();
    },
    get decided() {
      return isOwnTurn() ? undefined : decided?.place;
    },

    show(next) {
      if (next.state !== hand?.state) decided = undefined;
      hand = next;
      if (!isOwnTurn()) closed = undefined;
      change();
    },

    begin({ betLimit }) {
      // A player who leaves at once calls nothing any more.
      if (player.isLeaving) decided = undefined;
      // A turn that is told twice is the same one: only the player himself may move again.
      if (!decided || !betLimit || !isOwnTurn() || closed?.hasMoved) return;
      const command = rules.decided(decided.choice, betLimit);
      if (decided.choice.move !== rules.lasting) decided = undefined;
      if (command) move({ command });
    },

    press(place) {
      const choice = choices()?.[place];
      if (!choice || choice.isOff) return;
      if (!isOwnTurn()) {
        $app.playSound('menuTap');
        decided = decided?.place === place ? undefined : { place, choice };
        change();
      } else if (choice.move === 'fold') void fold();
      else if (choice.move !== 'raise' && choice.move !== 'foldOrCheck') move({ command: choice.move });
    },

    raise(amount) {
      const limit = openLimit();
      if (limit) move(rules.raise(amount, limit, player.decimal));
    },

    refused() {
      if (!closed?.hasMoved) return;
      closed = undefined;
      change();
    },

    timeUp() {
      const limit = openLimit();
      if (!limit) return;
      closed = { limit, hasMoved: false };
      change();
    },

    moreTime() {
      if (closed?.hasMoved !== false) return;
      closed = undefined;
      change();
    },

    reset() {
      hand = undefined;
      decided = undefined;
      change();
    },
  };
}
