import type { Stage } from '../app/contracts/inGame';
import { frameLoop } from './canvas/frameLoop';
import { MarqueeManager } from './MarqueeManager';
import { TimeTween } from './TimeTween';

/** Starts what moves on the canvas when the player comes to his tables, and stops it when he goes back to the lobby. */
export const ApplicationManager = {
  /** True when there is a canvas to show. */
  isInitGame: false as boolean,

  enterGame(): void {
    if (!ApplicationManager.isInitGame || frameLoop.isRunning) return;
    frameLoop.start();
    MarqueeManager.instance.switchInGame();
  },

  enterLobby(): void {
    frameLoop.stop();
    TimeTween.instance.cleanUpAll();
    MarqueeManager.instance.switchLobby();
  },
} satisfies Omit<Stage, 'prepare'> & { isInitGame: boolean };
