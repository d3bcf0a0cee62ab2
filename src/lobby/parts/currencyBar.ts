import { $app } from '../../app/app';
import { make, makeButton, words } from '../../app/pages/elements';
import { keyedList } from './keyedList';

/** The choice of all currencies, which stands in the place of a code. */
export const ALL = 'all';

/**
 * Makes a bar with "ALL" and a flag for each currency on offer. The function that it returns shows the currencies with
 * these codes, and marks the chosen one.
 */
export function currencyBar(bar: HTMLElement, onChoose: (code: string) => void) {
  let chosen = ALL;
  const showButtons = keyedList<string>(
    bar,
    (code) => code,
    () => {
      const button = makeButton();
      return {
        element: make('li', '', button),
        show(code) {
          if (!button.firstChild) {
            button.append(code === ALL ? words(ALL, 'upper-case') : make('i', flagOf(code)));
            button.ariaLabel = code;
            button.onclick = () => onChoose(code);
          }
          button.classList.toggle('active', code === chosen);
          button.ariaPressed = String(code === chosen);
        },
      };
    },
  );
  return (codes: Iterable<string | undefined>, code: string) => {
    chosen = code;
    showButtons([ALL, ...new Set(codes)].filter((offered) => offered !== undefined));
  };
}

/** The class of a currency's round flag. */
export const flagOf = (code = '') => `fflag-${$app.currencyFlag[code] ?? ''}`;
