import { $app } from '../../app/app';
import type { Scope, Stop } from '../../app/scope';
import type { MasukCommand } from '../../wire/masuk';
import { bare, cardLevels } from '../arrange/arrangement';
import { type Choice, claimed, cleared, hinted, opened, picked, refused, sorted, tapped } from './choice';
import { isChoosing, isSelfReady, type Round, withChoice, withoutReady } from './round';

/** What the player's moves need of the table. */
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

  /**
   * Sends the tiers if all are full; `combo` is the server's word for a claim. The panel stays until the server has
   * confirmed them.
   */
  function choose(choice: Choice): Choice {
    const levels = cardLevels(choice.hand);
    if (!levels || !table.command({ command: 'choose', data: { combo: false, cardLevels: levels } })) return choice;
    $app.playSound('menuTap');
    const hand = { ...choice.hand, selected: undefined };
    return { ...choice, hand, sent: hand, isSetClaim: false };
  }

  /** Claims the hand: all its cards together as one special hand. */
  function claim(choice: Choice): Choice {
    if (!table.command({ command: 'choose', data: { combo: true } })) return choice;
    $app.playSound('win2');
    return claimed(choice);
  }

  /**
   * Makes the choice of a player whose time ends, unless he has made one in this round: a claim if the hand allows it,
   * else the hint that a tap on the hint button would lay now, else the tiers as he has laid them. With the hint the
   * panel closes at once. At 3 pic switch nothing is chosen.
   */
  function chooseForHim(choice: Choice): Choice {
    const { round } = table;
    if (round.game.isSwitch || choice.isConfirm || isSelfReady(round) || table.getSelfCurrentStatus() !== 'player')
      return choice;
    // What the player has confirmed in the last moment is still on its way.
    if (choice.sent) return choice;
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
      // The seat stops being ready before the server answers: the player can send his next choice at once, and
      // `refused` ignores a refusal while the seat is ready.
      table.round = withoutReady(round, round.selfSeatId);
      change(opened);
    },

    /** Marks a card to give away at 3 pic switch, or takes the mark back. */
    pick: byHand('tapCardsArrange', picked),

    /** Asks the server for another card in place of the marked one. */
    switch: byHand('tapCardsArrange', (choice) => {
      const card = choice.hand.cards[choice.switchCardIdx ?? -1];
      const isSent = card && table.command({ command: 'change', data: { card: bare(card) } });
      return isSent ? { ...choice, sent: choice.hand, sentCardIdx: choice.switchCardIdx } : choice;
    }),

    /** Tells the server that the player keeps his cards. */
    stay: byHand('tapCardsArrange', (choice) =>
      table.command({ command: 'stay' })
        ? { ...choice, sent: choice.hand, sentCardIdx: undefined, switchCardIdx: undefined }
        : choice,
    ),

    /** Gives the player another try, since the server has refused what he sent. */
    refused(): void {
      if (table.round.choice?.sent && !isSelfReady(table.round)) change(refused);
    },

    /**
     * Starts the time to choose: a second before these seconds end, the choice is made for the player. Without
     * `seconds` nothing is chosen for him.
     */
    setCountDown(seconds?: number): void {
      stopCountDown();
      if (seconds === undefined) return;
      stopCountDown = table.scope.after(Math.max(1, Math.floor(seconds) - 1) * 1000, () => {
        if (isChoosing(table.round)) change(chooseForHim);
      });
    },
  };
}
