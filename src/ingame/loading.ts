import { $app } from '../app/app';
import { loadingBackground } from '../app/settings';
import { translate } from '../app/texts';
import './stage.css';

let screen: HTMLElement | undefined;

/** What the player sees on the table page until the first table is drawn. */
export const loading = {
  show(): void {
    if (screen) return;
    screen = document.createElement('div');
    screen.className = 'tableLoading';
    screen.style.backgroundImage = `url(${loadingBackground($app.isIpad === 1)})`;
    const bar = document.createElement('progress');
    bar.max = 100;
    bar.setAttribute('aria-label', translate('loading'));
    screen.append(bar, document.createElement('output'));
    document.querySelector('#gameStage')?.append(screen);
    loading.progress(0);
  },

  /** Per cent. */
  progress(done: number): void {
    const bar = screen?.querySelector('progress');
    const text = screen?.querySelector('output');
    if (bar) bar.value = done;
    if (text) text.textContent = `${Math.ceil(done)}%`;
  },

  hide(): void {
    screen?.remove();
    screen = undefined;
  },
};
