import { $app } from '../../app/app';
import { store } from '../../app/store';
import type { TambolaPage } from './page';

const player = Object.assign(new Audio(), { loop: true, volume: 0.3, preload: 'none' });
/** The number of open pages that have music, and are looked at. */
let listeners = 0;

export const isMusicOn = () => Boolean(store.get('gameBGM'));

/** Plays music as long as the player looks at this page, if he wants any. */
export function playMusicOn(page: TambolaPage): void {
  page.whileSeen((scope) => {
    listeners++;
    playOrPause();
    // Browsers are silent until the player has touched the page.
    scope.listen(window, 'pointerup', playOrPause);
    scope.add(() => {
      listeners--;
      playOrPause();
    });
  });
}

/** Changes to the tune of a round, or to the one that plays at all other times. The same tune plays on. */
export function changeBGM(tune: 'lobby' | 'round'): void {
  const address = `${$app.gameHtmlPath}dist/sfx/${tune === 'lobby' ? 'tbl_launchGame' : 'tbl_startGame'}.mp3`;
  if (player.getAttribute('src') !== address) player.src = address;
  playOrPause();
}

/** Turns the music on or off; the device remembers it. */
export function updateBGM(isOn: boolean): void {
  store.set('gameBGM', isOn);
  playOrPause();
}

/** Plays the music if somebody looks at a page that has it, and wants any. */
function playOrPause(): void {
  if (listeners && isMusicOn() && player.src) player.play().catch(() => {});
  else player.pause();
}
