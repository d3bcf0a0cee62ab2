import { type PointData, Sprite } from 'pixi.js';
import { $app } from '../../../app/app';
import type { FamilyRules } from '../../../app/contracts/table';
import { g } from '../../canvas/g';
import { ease, FRAME_SECONDS, TimeTween, type Tween } from '../../TimeTween';
import type { CardSeat } from '../CardSeat';

/** How far the dealer's button moves aside for the chips on a phone, by the seat's place at a table with many seats. */
const CROWDED: Partial<Record<string, PointData>> = {
  s2x: { x: 25, y: -80 },
  s4x: { x: 30, y: 55 },
  s12x: { x: -30, y: 55 },
  s14x: { x: -25, y: -80 },
};

/** The dealer's button, which moves on from player to player. */
export class DealerButton extends Sprite {
  private place: PointData | undefined;
  private movement: Tween | undefined;

  constructor(private readonly rules: FamilyRules) {
    super({ texture: g.texture('misc-dealerBtn.png'), label: 'dButton', visible: false });
  }

  /** Puts the button beside this seat. Without a seat nobody deals, and the button is hidden. */
  show(seat?: CardSeat): void {
    const before = this.place;
    this.place = seat && this.placeAt(seat);
    this.visible = this.place !== undefined;
    if (!this.place || !seat || (before?.x === this.place.x && before.y === this.place.y)) return;
    this.scale.set(1.3 * seat.frmSeat.scale.x);
    this.movement?.stop();
    if (before) this.movement = TimeTween.instance.to(this, this.place, 12 * FRAME_SECONDS, { ease: ease.inOut });
    else this.position.copyFrom(this.place);
  }

  private placeAt(seat: CardSeat): PointData {
    const { id, chipDir } = seat.seatPosition;
    const { x, y } = this.rules.dealerButton[chipDir];
    // Chips that have gone aside for open tiles need no room: the button would lie on the tiles.
    const room = (!$app.isIpad && !seat.chipsOffset.x && CROWDED[id]) || { x: 0, y: 0 };
    return seat.onTable({ x: x + room.x, y: y + room.y + seat.frmUserTop.y });
  }
}
