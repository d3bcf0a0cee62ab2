import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import type { Card } from '../../wire/basics';
import type { Piece } from '../../wire/cardTable';
import type { Reveal } from '../parts';
import { ownSeat, type Round } from '../round';

export interface Squeeze<P> {
  /** The own hand. */
  cards: readonly P[];
  /** The cards that belong to everybody. */
  board?: readonly Card[];
  /** So long it may take: then the hand opens by itself, just in time to be seen. Left out, it waits. */
  seconds?: number | undefined;
  /** The player sees his hand: he has moved his finger far enough, pressed the button, or time is up. */
  onPeeled: () => void;
  /** The panel has gone and the seat can show the hand. Follows `onPeeled`, at the latest when the panel is closed. */
  onDone: () => void;
}

/** Covers the table, so that the player can uncover his hand with a finger. */
export interface Squeezer<P> extends Container {
  readonly isOpen: boolean;
  /** What the player knows of his hand before. Undefined: not this one. */
  known(cards: readonly P[]): readonly (P | undefined)[];
  open(squeeze: Squeeze<P>): void;
  close(): void;
  restyle(): void;
}

interface Peeker {
  send(event: 'cardPeeked'): boolean;
  readonly view: { update(): void } | undefined;
}

/** The player looks at his hand once, and the table is told: the others wait for it. */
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
    // Who comes back finds his hand open: nobody has to wait for him.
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

  /** Who comes back finds his hand open anyway. */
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
