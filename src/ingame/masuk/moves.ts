import { $app } from '../../app/app';
import type { Scope, Stop } from '../../app/scope';
import type { MasukCommand } from '../../wire/masuk';
import { bare, cardLevels } from '../arrange/arrangement';
import { PATIENCE_MS } from '../table/refusals';
import { type Choice, claimed, cleared, hinted, opened, picked, refused, sorted, tapped } from './choice';
import { isChoosing, isSelfReady, type Round, withChoice, withoutReady } from './round';

export interface TableForMoves {
  round: Round;
  readonly scope: Scope;
  /** The number of taps on the game's controls since the last result. */
  actionQty: number;
  /** Tells whether the player takes part: "player" when he does. */
  getSelfCurrentStatus(): string;
  /** Sends a command; false when there is no line. */
  command(command: MasukCommand): boolean;
  /** Draws the round when it has changed. */
  update(): void;
}

export type Moves = ReturnType<typeof createMoves>;

/** Makes the moves of a player with his cards, also the one that is made for him when his time ends. */
export function createMoves(table: TableForMoves) {
  let stopCountDown: Stop = () => {};
  let stopWaiting: Stop = () => {};
  /** True when a choice without an answer was sent again as the player's time ended. */
  let isSentAgain = false;

  function change(edit: (choice: Choice) => Choice): void {
    table.round = withChoice(table.round, edit);
    table.update();
  }

  /** Returns what a tap on a control does: it counts as one of the player's actions, and changes his choice. */
  function byHand<Args extends unknown[]>(sound: string | undefined, edit: (choice: Choice, ...args: Args) => Choice) {
    return (...args: Args) => {
      table.actionQty++;
      if (!isChoosing(table.round)) return;
      if (sound) $app.playSound(sound);
      change((choice) => edit(choice, ...args));
    };
  }

  /** Sends a command, and returns the choice that it makes; undefined when there is no line. */
  function send(command: MasukCommand, choice: Choice): Choice | undefined {
    if (!table.command(command)) return undefined;
    isSentAgain = false;
    stopWaiting();
    stopWaiting = table.scope.after(PATIENCE_MS, allowChoice);
    return { ...choice, unanswered: command, isAnswerDue: true };
  }

  /** Lets the player send a choice, though the last one may not be answered yet. */
  function allowChoice(): void {
    change((choice) => ({ ...choice, isAnswerDue: false }));
  }

  /**
   * Sends the tiers if all are full; `combo` is the server's word for a claim. The panel stays until the server has
   * confirmed them.
   */
  function choose(choice: Choice): Choice {
    const levels = cardLevels(choice.hand);
    if (!levels) return choice;
    const hand = { ...choice.hand, selected: undefined };
    const command = { command: 'choose', data: { combo: false, cardLevels: levels } } as const;
    const chosen = send(command, { ...choice, hand, sent: hand, isSetClaim: false });
    if (chosen) $app.playSound('menuTap');
    return chosen ?? choice;
  }

  /** Claims the hand: all its cards together as one special hand. */
  function claim(choice: Choice): Choice {
    const chosen = send({ command: 'choose', data: { combo: true } }, claimed(choice));
    if (chosen) $app.playSound('win2');
    return chosen ?? choice;
  }

  /**
   * Makes the choice of a player whose time ends, unless he has made one in this round: a claim if the hand allows it,
   * else the hint that a tap on the hint button would lay now, else the tiers as he has laid them. With the hint the
   * panel closes at once. At 3 pic switch nothing is chosen. What the player has sent without an answer is sent again.
   */
  function chooseForHim(choice: Choice): Choice {
    const { round } = table;
    if (table.getSelfCurrentStatus() !== 'player') return choice;
    if (choice.unanswered) {
      isSentAgain = table.command(choice.unanswered);
      return choice;
    }
    if (round.game.isSwitch || choice.isConfirm || isSelfReady(round)) return choice;
    if (choice.canClaim) return claim(choice);
    if (!choice.autoCardLevels.length) return choose(choice);
    return { ...choose(hinted(choice, round.game)), isOpen: false };
  }

  return {
    tap: byHand('tapCardsArrange', tapped),
    hint: byHand('menuTap', (choice) => hinted(choice, table.round.game)),
    sort: byHand('menuTap', sorted),
    reset: byHand('menuTap', cleared),
    confirm: byHand(undefined, choose),
    claim: byHand(undefined, claim),

    /** Goes back to the panel; a choice that the server has is taken back first. */
    reopen(): void {
      const { round } = table;
      table.actionQty++;
      if (!isChoosing(round) || (isSelfReady(round) && !table.command({ command: 'cancel' }))) return;
      // The seat stops being ready before the server answers: the player can send his next choice at once.
      table.round = withoutReady(round, round.selfSeatId);
      // A claim without an answer may be refused yet: then the choice still has to be made when the time ends.
      change((choice) => (choice.unanswered ? refused(choice) : opened(choice)));
    },

    /** Marks a card to give away at 3 pic switch, or takes the mark back. */
    pick: byHand('tapCardsArrange', picked),

    /** Asks the server for another card in place of the marked one. */
    switch: byHand('tapCardsArrange', (choice) => {
      const card = choice.hand.cards[choice.switchCardIdx ?? -1];
      if (!card) return choice;
      const next = { ...choice, sent: choice.hand, sentCardIdx: choice.switchCardIdx };
      return send({ command: 'change', data: { card: bare(card) } }, next) ?? choice;
    }),

    /** Tells the server that the player keeps his cards. */
    stay: byHand('tapCardsArrange', (choice) => {
      const next = { ...choice, sent: choice.hand, sentCardIdx: undefined, switchCardIdx: undefined };
      return send({ command: 'stay' }, next) ?? choice;
    }),

    allowChoice,

    /** Gives the player another try, since the server has refused what he sent. */
    refused(): void {
      const { round } = table;
      if (!round.choice?.unanswered) return;
      const mustChoose = isSentAgain && isChoosing(round) && !isSelfReady(round);
      isSentAgain = false;
      // A list that calls the seat ready can mean an earlier choice, which the player has taken back.
      table.round = withoutReady(round, round.selfSeatId);
      change(refused);
      // His time is over.
      if (mustChoose) change(chooseForHim);
    },

    /**
     * Starts the time to choose: a second before these seconds end, the choice is made for the player. Without
     * `seconds` nothing is chosen for him.
     */
    setCountDown(seconds?: number): void {
      stopCountDown();
      isSentAgain = false;
      if (seconds === undefined) return;
      stopCountDown = table.scope.after(Math.max(1, Math.floor(seconds) - 1) * 1000, () => {
        if (isChoosing(table.round)) change(chooseForHim);
      });
    },
  };
}
