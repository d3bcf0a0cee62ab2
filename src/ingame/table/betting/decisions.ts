import { $app } from '../../../app/app';
import { hideDlgConfirm, yesnoBox } from '../../../app/dialogs/dialogs';
import type { Scope } from '../../../app/scope';
import type { Amount } from '../../../wire/basics';
import type { BetCommand, BetLimit } from '../../../wire/betting';
import type { SeatedTable } from '../SeatedTable';
import { type BetRules, type Choice, type Choices, choicesAllInOrFold, holdemBets, isSameChoice } from './choices';
import type { Betting, BettingState } from './contract';
import { moveSounds } from './sounds';

export type ButtonPlace = keyof Choices;

/** The player's choices on the bet buttons. He makes one move in each of his turns, and none after its end. */
export interface Decisions extends Pick<Betting, 'show' | 'begin' | 'timeUp' | 'moreTime' | 'reset'> {
  /** The choices on the bet buttons; undefined when there are none. */
  readonly choices: Choices | undefined;
  /** The limits of the player's own turn; undefined when it is over, and while the choices are made ahead. */
  readonly limit: BetLimit | undefined;
  /** The place of the button that the player has chosen ahead of his turn. */
  readonly decided: ButtonPlace | undefined;

  press(place: ButtonPlace): void;
  raise(amount: Amount): void;
  /** Brings the buttons back when the server has refused the player's move. */
  refused(): void;
}

/** The player as his table knows him, as far as the choices depend on it. */
type DecidingPlayer = Pick<SeatedTable, 'selfSeatId' | 'isSitOut' | 'isAOF' | 'decimal'> & {
  readonly selfSeat: { wallet: Amount } | undefined;
  readonly isLeaving?: boolean;
  readonly scope?: Scope;
};

/** Makes the choices of a player, and calls `draw` when they may have changed. */
export function createDecisions(
  player: DecidingPlayer,
  send: (command: BetCommand) => boolean,
  draw: () => void,
  rules: BetRules = holdemBets,
): Decisions {
  let hand: BettingState | undefined;
  /** The choice that the player has made ahead of his turn, and the place of its button. */
  let decided: { place: ButtonPlace; choice: Choice } | undefined;
  /** The turn in which the player can't move any more, known by its limits. He has moved, or his time is up. */
  let closedTurn: { limit: BetLimit; hasMoved: boolean } | undefined;
  /** The limits of the turn in which the player is asked whether he really wants to fold. */
  let foldQuestion: BetLimit | undefined;

  const isOwnTurn = () => hand?.turn !== undefined && Number(hand.turn.seatId) === player.selfSeatId;

  function choicesOfTurn(): Choices | undefined {
    const ownSeat = hand?.seats[player.selfSeatId ?? -1];
    const limit = hand?.turn?.betLimit;
    if (!ownSeat || ownSeat.isFold || ownSeat.isAllIn || hand?.isRevealed || player.isSitOut || !limit)
      return undefined;
    if (!isOwnTurn()) {
      if (!ownSeat.isPlaying || player.isAOF) return undefined;
      const highestBet = limit.lastBet ?? Math.max(...(hand?.seats ?? []).map(({ bet }) => bet));
      return rules.ahead(highestBet - ownSeat.bet, player.selfSeat?.wallet ?? 0);
    }
    // On his own turn `isPlaying` doesn't count: the server has given him the turn, whatever its list of seats says.
    if (closedTurn?.limit === limit) return undefined;
    return player.isAOF ? choicesAllInOrFold : rules.now(limit);
  }

  const openLimit = () => (isOwnTurn() && choicesOfTurn() ? hand?.turn?.betLimit : undefined);

  function update(): void {
    // A choice made ahead is forgotten as soon as its button says something else.
    if (decided && !isOwnTurn() && !isSameChoice(choicesOfTurn()?.[decided.place], decided.choice)) decided = undefined;
    if (foldQuestion && foldQuestion !== openLimit()) {
      foldQuestion = undefined;
      hideDlgConfirm();
    }
    draw();
  }

  function move(command: BetCommand): void {
    const limit = openLimit();
    if (!limit || !send(command)) return;
    $app.playSound(moveSounds[command.command]);
    closedTurn = { limit, hasMoved: true };
    update();
  }

  /** A player who could check for free is asked first. */
  async function fold(): Promise<void> {
    const limit = openLimit();
    if (limit?.canCheck && !player.isAOF) {
      foldQuestion = limit;
      const isSure = await yesnoBox('You may check this hand.', 'Are you sure?', player.scope);
      if (foldQuestion !== limit) return;
      foldQuestion = undefined;
      if (!isSure) return;
    }
    move({ command: 'fold' });
  }

  return {
    get choices() {
      return choicesOfTurn();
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
      if (!isOwnTurn()) closedTurn = undefined;
      update();
    },

    begin({ betLimit }) {
      // Nothing that was chosen ahead counts for a player who is leaving.
      if (player.isLeaving) decided = undefined;
      // A server may tell the same turn twice: the choice is not sent again then.
      if (!decided || !betLimit || !isOwnTurn() || closedTurn?.hasMoved) return;
      const command = rules.decided(decided.choice, betLimit);
      if (decided.choice.move !== rules.lasting) decided = undefined;
      if (command) move({ command });
    },

    press(place) {
      const choice = choicesOfTurn()?.[place];
      if (!choice || choice.isOff) return;
      if (!isOwnTurn()) {
        $app.playSound('menuTap');
        decided = decided?.place === place ? undefined : { place, choice };
        update();
      } else if (choice.move === 'fold') void fold();
      else if (choice.move !== 'raise' && choice.move !== 'foldOrCheck') move({ command: choice.move });
    },

    raise(amount) {
      const limit = openLimit();
      if (limit) move(rules.raise(amount, limit, player.decimal));
    },

    refused() {
      if (!closedTurn?.hasMoved) return;
      closedTurn = undefined;
      update();
    },

    timeUp() {
      const limit = openLimit();
      if (!limit) return;
      closedTurn = { limit, hasMoved: false };
      update();
    },

    moreTime() {
      if (closedTurn?.hasMoved !== false) return;
      closedTurn = undefined;
      update();
    },

    reset() {
      hand = undefined;
      decided = undefined;
      update();
    },
  };
}
