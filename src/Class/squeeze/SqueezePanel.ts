import { Container } from 'pixi.js';
import type { Scope } from '../../app/contracts/table';
import type { Card, GameId } from '../../wire/basics';

export interface Squeeze {
  /** The own cards that the player knows: they lie open behind the one to peel. */
  known: Card[];
  /** The one to peel. */
  card: Card;
  /** Left out, the player may take his time; else the card opens by itself after so many. */
  seconds?: number;
  /** The player has seen the card: it was peeled far enough, the button was pressed, or time is up. */
  onPeeled: () => void;
  /** The panel has gone and the own hand can show the card. Follows `onPeeled`, at the latest when the panel is closed. */
  onDone: () => void;
}

/** Covers the table, so that the player can peel the own last card with the finger. */
export class SqueezePanel extends Container {
  private squeeze: Squeeze | undefined;

  /** Built once for a table, hidden; it belongs on top of the table's frame. */
  constructor(
    readonly scope: Scope,
    readonly gameId: GameId,
  ) {
    super({ label: 'biCardGroupNew', visible: false });
  }

  get isOpen(): boolean {
    return this.visible;
  }

  /** A squeeze that is still open is closed first. */
  open(squeeze: Squeeze): void {
    this.close();
    this.squeeze = squeeze;
    this.visible = true;
  }

  /** The round goes on without the player having seen the card: nobody is called. */
  close(): void {
    this.squeeze = undefined;
    this.visible = false;
  }

  /** The cards that belong to everybody stand above; none: no place for them either. */
  showPublicCards(_cards: Card[]): void {}

  /** The player has chosen another card style. */
  restyle(): void {}
}
