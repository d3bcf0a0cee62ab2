import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import type { Card } from '../../wire/basics';
import type { Piece } from '../../wire/cardTable';
import type { Reveal } from '../parts';
import { ownSeat, type Round } from '../round';

/** A hand that the player uncovers on a panel over the table, and the functions that are called meanwhile. */
export interface Squeeze<P> {
  cards: readonly P[];
  /** The cards that belong to everybody. */
  board?: readonly Card[];
  /**
   * The seconds that are left to see the hand. A card turns over by itself before they end, while tiles wait for the
   * player. Without them, cards wait too.
   */
  seconds?: number | undefined;
  /** Called when the player sees his hand: he has moved his finger far enough, pressed the button, or time is up. */
  onPeeled: () => void;
  /**
   * Called after `onPeeled`, when the panel closes and the seat can show the hand. A panel that closes before the
   * player has seen his hand calls neither.
   */
  onDone: () => void;
}

/** A panel that covers the table, so that the player can uncover his hand with a finger. */
export interface Squeezer<P> extends Container {
  readonly isOpen: boolean;
  /** The cards that the player sees before he uncovers his hand; undefined stands for those that are still hidden. */
  known(cards: readonly P[]): readonly (P | undefined)[];
  open(squeeze: Squeeze<P>): void;
  close(): void;
  restyle(): void;
}

interface PeekTable {
  send(event: 'cardPeeked'): boolean;
  readonly view: { update(): void } | undefined;
}

/** Lets the player uncover his hand once in a round, and tells the server, since the others wait for it. */
export class Peek<P extends Piece> implements Reveal<P> {
  private hasPeeked = false;

  constructor(
    private readonly table: PeekTable,
    readonly panel: Squeezer<P>,
    readonly sound: Reveal<P>['sound'],
  ) {}

  get isOpen(): boolean {
    return this.panel.isOpen;
  }

  deal({ isRetold, isOwn }: { isRetold: boolean; isOwn: boolean }): void {
    // A player who comes back finds his hand open: nobody has to wait for him.
    this.hasPeeked = isRetold;
    if (isRetold && isOwn) this.table.send('cardPeeked');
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

  /** Closes the panel when the line is lost or the player looks away: he finds his hand open when he is back. */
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
