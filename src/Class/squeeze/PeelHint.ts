import { Skeleton } from '../../ingame/canvas/Skeleton';
import { ease, TimeTween, type Tween } from '../../ingame/TimeTween';
import type { Peel } from './Peel';

/**
 * The seconds of the animation of a finger: it lifts the card from `from` to `to`, and lets it go at `letGo`. `pull` is
 * how far it lifts the card: so little that the face remains a secret.
 */
const FINGER = { seconds: 2, from: 0.3, to: 1.2, letGo: 1.5, pull: 36 };

/** A finger that shows how to peel a card, over and over: the card itself lifts its corner with it. */
export class PeelHint extends Skeleton {
  private lifting: Tween | undefined;

  constructor(private readonly peel: Peel) {
    super('dist/images/game_spine/spine_bipaiCard.json');
    this.eventMode = 'none';
    this.onComplete = this.lift;
  }

  show(): void {
    this.visible = true;
    this.play('bipaiCard', true);
    this.lift();
  }

  hide(): void {
    this.visible = false;
    this.lifting?.stop();
    this.clear();
  }

  private lift(): void {
    this.lifting?.stop();
    const draw = (progress: number) => this.peel.lift(FINGER.pull * lifted(progress * FINGER.seconds));
    this.lifting = TimeTween.instance.run(FINGER.seconds, draw, { object: this });
  }
}

/** How far the finger has lifted the card after so many seconds, from 0 to 1. */
function lifted(time: number): number {
  if (time > FINGER.letGo) return 1 - ease.out((time - FINGER.letGo) / (FINGER.seconds - FINGER.letGo));
  return ease.smoothstep(Math.min(Math.max((time - FINGER.from) / (FINGER.to - FINGER.from), 0), 1));
}
