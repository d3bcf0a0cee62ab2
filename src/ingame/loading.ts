import { $app } from '../app/app';
import { translate } from '../app/texts/texts';
import { addressOf } from './canvas/addresses';
import './stage.css';

const bar = document.createElement('progress');
const text = document.createElement('output');
const screen = document.createElement('div');

/** What the player sees on the table page until the first table is drawn. */
export const loading = {
  show(): void {
    screen.className = 'tableLoading';
    bar.max = 100;
    bar.setAttribute('aria-label', translate('loading'));
    screen.append(bar, text);
    loading.progress(0);
    document.querySelector('#gameStage')?.append(screen);
    const background = `dist/images/variation-img/app_images/loadingBG${$app.isIpad === 1 ? 'Ipad' : ''}.png`;
    void addressOf(background).then((address) => {
      screen.style.backgroundImage = `url(${address})`;
    });
  },

  /** Shows how much has been fetched, in per cent. */
  progress(done: number): void {
    bar.value = done;
    text.textContent = `${Math.ceil(done)}%`;
  },

  hide(): void {
    screen.remove();
  },
};
