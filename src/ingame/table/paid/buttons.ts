import { Container, Rectangle } from 'pixi.js';
import { translate } from '../../../app/texts/texts';
import { onPress, whenMeant } from '../../Class/UIComponent/press';
import { g } from '../../canvas/g';
import { Skeleton } from '../../canvas/Skeleton';
import { PriceTag } from './PriceTag';

interface ScaledPlace {
  x: number;
  y: number;
  scale: number;
}

/** A button with its price under it, drawn around the middle of its picture. */
class PaidButton extends Container {
  /** The reactions to a finger. A tap so early that it was meant for what stood here before does nothing. */
  protected readonly press;

  constructor(
    label: string,
    { x, y, scale }: ScaledPlace,
    protected readonly gemBox: PriceTag,
    confirm: () => void,
  ) {
    super({ label, x, y, scale, visible: false, hitArea: new Rectangle(-55, -60, 110, 160) });
    this.addChild(gemBox);
    this.press = whenMeant(confirm);
    onPress(this, this.press);
  }

  /** Shows the button with this number on its tag; undefined hides it. */
  offer(cost: number | undefined): void {
    if (!this.visible) this.press.renew();
    this.visible = cost !== undefined;
    if (cost !== undefined) this.gemBox.setCost(cost);
  }
}

const movedBy = ({ x, y, scale }: ScaledPlace, right: number, down: number) => ({
  x: x + right * scale,
  y: y + down * scale,
  scale,
});

const clockSkeleton = 'dist/images/game_spine/spine_clock.json';

/**
 * The button that buys more time on the player's own turn. At a tournament its tag has the number of time chips left.
 */
export class ClockButton extends PaidButton {
  private ani: Skeleton | undefined;

  constructor(place: ScaledPlace, isTournament: boolean, confirm: () => void) {
    // The translated name is that of the picture in the player's language.
    const tag = new PriceTag(62, isTournament ? translate('misc-timechips-eng.png') : undefined);
    super('frmClock', movedBy(place, 60, 90), tag, confirm);
  }

  /** Fetches the clock's pictures, for a player who has sat down. */
  prepare(): void {
    // The clock mostly rests, and is not worth a draw call of its own.
    this.ani ??= this.addChild(new Skeleton(clockSkeleton, { drawnWithOthers: true }));
    this.ani.scale.set(0.6);
  }

  ring(on: boolean): void {
    if (on && this.visible) this.ani?.play('ring', true);
    else this.ani?.clear();
  }
}

const rabbitSkeleton = 'dist/images/variation-img/game_spine/spine_rabbit.json';

/** The button that buys the "rabbit": a look at the cards or the tile that would have come next. */
export class RabbitButton extends PaidButton {
  private ani: Skeleton | undefined;
  private isOffered = false;

  constructor(place: ScaledPlace, confirm: () => void) {
    super('frmRabbit', place, new PriceTag(56), () => this.isOffered && confirm());
  }

  /** Lets the rabbit come out of its hat when there is a price, and go back into it when there is none. */
  override offer(cost: number | undefined): void {
    this.gemBox.setCost(cost ?? 0);
    if (this.isOffered === (cost !== undefined)) return;
    this.isOffered = cost !== undefined;
    this.press.renew();
    this.visible = true;
    this.prepare().play(this.isOffered ? 'in' : 'out');
  }

  /** Returns the rabbit. The first call fetches its pictures. */
  prepare(): Skeleton {
    this.ani ??= this.addChildAt(this.makeRabbitAni(), 0);
    return this.ani;
  }

  hide(): void {
    this.isOffered = false;
    this.visible = false;
    this.ani?.clear();
  }

  private makeRabbitAni(): Skeleton {
    const ani = new Skeleton(rabbitSkeleton);
    ani.scale.set(0.36);
    ani.onComplete = (name) => {
      if (name === 'in') ani.play('idle', true);
      else if (name === 'out') this.hide();
    };
    return ani;
  }
}

/** The button that buys the compulsory show-down: a look at the cards that the other players have not shown. */
export class ShowDownButton extends PaidButton {
  constructor(place: ScaledPlace, confirm: () => void) {
    super('frmCompulsoryShowDown', movedBy(place, 55, 50), new PriceTag(58), confirm);
    // A language could name a picture of its own here; so far, all show the same one.
    this.addChild(g.sprite(translate('compulsorySD-eng.png'))).anchor.set(0.5);
  }
}
