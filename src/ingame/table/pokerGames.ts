import { isGame } from '../../app/GameType';
import type { SeatId } from '../../wire/basics';
import { peerEvents } from './peerEvents';
import { peerRules } from './rules';
import { SeatedTable } from './SeatedTable';
import type { EmojiPlace } from './SeatView';

/** A table at which players play one another. */
abstract class PeerTable extends SeatedTable {
  protected registerFamily(): void {
    this.connection.listen(peerEvents(this));
  }
}

/** A table of hold'em, omaha, 6+ or 5+. The player's hand and buttons need room below the other seats. */
export abstract class PokerGame1 extends PeerTable {
  override readonly rules = { ...peerRules, tightSides: true };

  /** The place of an emoji at this seat. Cards shine through it at the show-down, and it keeps clear of buttons. */
  protected override emojiPlace(seatId: SeatId): EmojiPlace {
    const place = { ...super.emojiPlace(seatId), alpha: this.status === 'SHOWDOWN' ? 0.6 : 1 };
    // Where players only go all in or fold (`isAOF`), no button covers the photo.
    if (seatId !== this.selfSeatId || !this.isSelfTurn || this.isAOF) return place;
    return { ...place, x: isGame(this.gameId, 'Holdem3') ? -270 : -170, y: 170, scale: 0.25 };
  }
}

/** A table of masuk, 8 cards, 8 cards HK, 4 treasures, 3 pic switch or 13 cards. */
export abstract class PokerGame2 extends PeerTable {}
