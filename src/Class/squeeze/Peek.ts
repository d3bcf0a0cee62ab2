import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import type { Card } from '../../wire/basics';
import type { Piece } from '../../wire/cardTable';
import type { Reveal } from '../parts';
import { ownSeat, type Round } from '../round';

/** A hand that the player uncovers on the panel, and what follows. */
export interface Squeeze<P> {
  /** The own hand. */
  cards: readonly P[];
  /** The cards that belong to everybody. */
  board?: readonly Card[];
  /** The time after which the hand opens by itself, just in time to be seen. Without it, the panel waits. */
  seconds?: number | undefined;
  /** Called when the player sees his hand: he has moved his finger far enough, pressed the button, or time is up. */
  onPeeled: () => void;
  /**
   * Called when the panel has gone and the seat can show the hand: after `onPeeled`, at the latest when the panel is
   * closed.
   */
  onDone: () => void;
}

/** A panel that covers the table, so that the player can uncover his hand with a finger. */
export interface Squeezer<P> extends Container {
  readonly isOpen: boolean;
  /** The cards that the player knows before; those that he still has to uncover are undefined. */
  known(cards: readonly P[]): readonly (P | undefined)[];
  open(squeeze: Squeeze<P>): void;
  close(): void;
  restyle(): void;
}

interface Peeker {
  send(event: 'cardPeeked'): boolean;
  readonly view: { update(): void } | undefined;
}

/** Lets the player look at his hand once, and tells the table, where the others wait for it. */
export class Peek<P extends Piece> implements Reveal<P> {
  private hasPeeked = false;

  constructor(
    private readonly table: Peeker,
    readonly panel: Squeezer<P>,
    readonly sound: Reveal<P>['sound'],
  ) {}

  get isOpen(): boolean {
    return this.panel.isOpen;
  }

  deal({ isBack, isOwn }: { isBack: boolean; isOwn: boolean }): void {
    // A player who comes back finds his hand open: nobody has to wait for him.
    this.hasPeeked = isBack;
    if (isBack && isOwn) this.table.send('cardPeeked');
  }

  seen(cards: readonly P[]): readonly (P | undefined)[] {
    return this.hasPeeked ? cards : this.panel.known(cards);
  }

  offer(round: Round<P>, seconds: number): void {
    const { cards = [] } = ownSeat(round) ?? {};
    if (!cards.length || this.hasPeeked || this.isOpen) return;
    this.panel.open({
      cards,
      board: round.board,
      seconds: seconds > 0 ? seconds : undefined,
      onPeeled: () => {
        this.hasPeeked = true;
        this.table.send('cardPeeked');
        $app.playSound(this.sound);
      },
      onDone: () => this.table.view?.update(),
    });
  }

  /** Closes the panel when the line is lost: a player who comes back finds his hand open anyway. */
  pause(): void {
    this.hasPeeked = true;
    this.panel.close();
  }

  close(): void {
    this.panel.close();
  }

  restyle(): void {
    this.panel.restyle();
  }
}
