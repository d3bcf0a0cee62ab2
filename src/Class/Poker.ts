import type { SeatPosition } from '../ingame/Config/seatPositions';
import { Board } from '../ingame/table/Board';
import { cardAtlas } from '../ingame/table/CardView';
import { cardLook } from '../ingame/table/handLook';
import type { Card, SeatId } from '../wire/basics';
import { PlayerSeat } from './PlayerSeat';
import type { Reveal } from './parts';
import { RoundTable } from './RoundTable';
import { Peek } from './squeeze/Peek';
import { SqueezePanel } from './squeeze/SqueezePanel';

/** How much higher others' cards lie than at hold'em, so that the bar with the rank of the hand hides less of them. */
const CARD_LIFT = 34;

const OPENING_SOUND = 'new-flipCard';

const raisedCardLook: typeof cardLook = {
  ...cardLook,
  place(count, isOwn, where) {
    const place = cardLook.place(count, isOwn, where);
    return isOwn ? place : { ...place, y: place.y - CARD_LIFT };
  },
};

/** A table where rounds are played with cards, and the player peels his last one. */
export abstract class Poker extends RoundTable<Card> {
  protected override atlas(): string {
    return cardAtlas(this.gameId);
  }

  protected override makeSeat(seatId: SeatId, position: SeatPosition): PlayerSeat<Card> {
    return new PlayerSeat<Card>(this, seatId, position, raisedCardLook);
  }

  protected override makeReveal(): Reveal<Card> {
    return new Peek(this, new SqueezePanel(this.scope, this.gameId), OPENING_SOUND);
  }

  protected override makeBoard(): Board {
    return new Board(this.gameId, this.scope);
  }
}
