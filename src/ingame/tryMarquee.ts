import { $app } from '../app/app';
import { MarqueeManager } from './MarqueeManager';

/**
 * The manager of notices. Where the build settings ask for debug output, functions in the console try it out. Middle
 * notices are jackpots, big or small ones; top notices are announcements.
 */
const notices = MarqueeManager.instance;
Object.assign(globalThis, {
  addMiddleMarquee: (text: string, isBig: boolean) => notices.addMiddleMarquee(text, isBig),
  addMiddleMarqueeGroup() {
    for (const [place, size] of ['small', 'big', 'small', 'small', 'big', 'small'].entries())
      notices.addMiddleMarquee(`${place + 1}: ${size}`, size === 'big');
  },
  addTopMarquee: () => notices.addTopMarquee('Top 11111111111111111111111111', $app.getCurrentTime() + 3000),
  addTopMarquee2: () => notices.addTopMarquee('Top expired', $app.getCurrentTime()),
});
