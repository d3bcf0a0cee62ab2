import { Container } from 'pixi.js';
import { isChinese } from '../../../app/texts/texts';
import type { HoldemLayout } from '../../Config/holdemLayout';
import { Skeleton } from '../../canvas/Skeleton';
import type { SeatView } from '../SeatView';

const PICTURED_SECONDS = [5, 10, 15, 20, 25, 30, 45, 60];

/**
 * The server also adds time for a player who has lost his line. This many seconds show like time that he has bought,
 * and count among the extensions that he may have; any other number shows the picture "dc" (disconnected) instead.
 */
export const OFFLINE_EXTENSION_SECONDS = 30;

/** The animation that tells how many seconds were added to a turn. */
export class AddedTime extends Container {
  private ani: Skeleton | undefined;

  constructor(private readonly layout: Pick<HoldemLayout, 'tableExtendSprites' | 'frmExtendTime'>) {
    super({ label: 'frmExtendTime', visible: false, eventMode: 'none' });
  }

  /** Shows the added time over the clock button on the player's own turn, and over the seat for others and as "dc". */
  play({ frmSeat }: SeatView, seconds: number, { isOwn = false, isOffLine = false }): void {
    const name =
      isOffLine && seconds !== OFFLINE_EXTENSION_SECONDS ? 'dc' : PICTURED_SECONDS.includes(seconds) && `${seconds}sec`;
    if (!name) return;
    const { tableExtendSprites: own, frmExtendTime: other } = this.layout;
    const isAtClock = isOwn && name !== 'dc';
    if (isAtClock) this.position.set(own.posX, own.posY);
    else this.position.set(frmSeat.x - other.posXoffset, frmSeat.y - other.posYoffset);
    this.scale.set(isAtClock ? own.scale : other.scale);
    const language = isChinese() ? 'cn' : 'en';
    this.ani ??= this.addChild(new Skeleton(`dist/images/game_spine/spine_addTime_${language}.json`));
    this.ani.onComplete = () => {
      this.visible = false;
    };
    this.visible = true;
    this.ani.play(name);
  }
}
