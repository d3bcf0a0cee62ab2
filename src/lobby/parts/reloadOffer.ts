import { make, makeButton } from '../../app/pages/elements';
import { translate } from '../../app/texts/texts';

/** The offer that stands where something could not be had, and tries again. */
export function reloadOffer(reload: () => void): HTMLElement {
  const button = makeButton('btn btn-quiet', translate('reload', 'upper'));
  button.onclick = reload;
  const text = make('p', '', translate('Failed to load data. Please try again later.'));
  return make('div', 'empty-state', make('i', 'icon-warn'), text, button);
}
