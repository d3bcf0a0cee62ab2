import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { isChinese } from '../../../app/texts/texts';
import { gameConfig } from '../../Config/gameConfig';
import { loadAhead, Skeleton } from '../../canvas/Skeleton';

export const youWinSkeleton = 'dist/images/variation-img/game_spine/spine_win.json';

export class YouWin extends Container {
  private words: Skeleton | undefined;
  private loading: Promise<void> | undefined;

  constructor() {
    super({ label: 'spineWinAni' });
    const { scale, posY } = gameConfig.p2pHoldemParam[$app.isIpad].spineYouWinAni;
    this.position.set($app.canvasWidth / 2, posY);
    this.scale.set(scale);
  }

  /** Fetches the pictures, unless that has begun. Spectators never need them. */
  prepare(): void {
    this.loading ??= loadAhead(youWinSkeleton);
  }

  /** Plays the animation. With `isLate`, for a player who has just come back, it begins 3 seconds on. */
  play(isLate = false): void {
    this.stop();
    const words = this.addChild(new Skeleton(youWinSkeleton));
    this.words = words;
    words.onComplete = () => this.stop();
    words.play(isChinese() ? 'ani_cn' : 'ani_en', false, isLate ? 3 : 0);
  }

  stop(): void {
    this.words?.destroy();
    this.words = undefined;
  }
}
