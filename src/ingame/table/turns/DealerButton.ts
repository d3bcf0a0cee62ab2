import { type PointData, Sprite } from 'pixi.js';
import { $app } from '../../../app/app';
import type { FamilyRules } from '../../../app/contracts/table';
import type { PlaceId } from '../../Config/seatPositions';
import { g } from '../../canvas/g';
import { ease, FRAME_SECONDS, TimeTween, type Tween } from '../../TimeTween';
import type { CardSeat } from '../CardSeat';

/** The way that the dealer's button moves aside for the chips on a phone, by the place of the dealer's seat. */
const ASIDE: Partial<Record<PlaceId, PointData>> = {
  s2x: { x: 25, y: -80 },
  s4x: { x: 30, y: 55 },
  s12x: { x: -30, y: 55 },
  s14x: { x: -25, y: -80 },
};

/** The dealer's button, which moves on to the next player with each hand. */
export class DealerButton extends Sprite {
  private place: PointData | undefined;
  private movement: Tween | undefined;

  constructor(private readonly rules: FamilyRules) {
    super({ texture: g.texture('misc-dealerBtn.png'), label: 'dButton', visible: false });
  }

  /** Moves the button to a seat, or hides it when there is no dealer. */
  show(seat?: CardSeat): void {
    const oldPlace = this.place;
    this.place = seat && this.placeAt(seat);
    this.visible = this.place !== undefined;
    if (!this.place || !seat || (oldPlace?.x === this.place.x && oldPlace.y === this.place.y)) return;
    this.scale.set(1.3 * seat.frmSeat.scale.x);
    this.movement?.stop();
    if (oldPlace) this.movement = TimeTween.instance.to(this, this.place, 12 * FRAME_SECONDS, { ease: ease.inOut });
    else this.position.copyFrom(this.place);
  }

  /** The place of the button beside a seat, in the units of the table. */
  private placeAt(seat: CardSeat): PointData {
    const { id, chipDir } = seat.seatPosition;
    const { x, y } = this.rules.dealerButton[chipDir];
    // When the chips have moved aside for open tiles, the button stays: it would lie on the tiles otherwise.
    const aside = (!$app.isIpad && !seat.chipsOffset.x && ASIDE[id]) || { x: 0, y: 0 };
    return seat.onTable({ x: x + aside.x, y: y + aside.y + seat.frmUserTop.y });
  }
}
