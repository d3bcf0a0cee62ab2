import intlTelInput, { type Iso2 } from 'intl-tel-input';
import 'intl-tel-input/styles';
import { make } from '../../app/pages/elements';
import './phone.css';

/** The countries whose mobile numbers can be registered. */
const COUNTRIES: Iso2[] = ['au', 'cn', 'hk', 'id', 'mo', 'my', 'sg', 'tw', 'th', 'vn'];

/**
 * Fills a container with a field for a mobile number and its country. The preferred countries stand first in the list,
 * and the first of them is chosen.
 */
export function intlInputPhone(container: HTMLElement, preferred_country: Iso2[] = ['cn']) {
  const [defaultCountry] = preferred_country;
  if (!defaultCountry || !COUNTRIES.includes(defaultCountry)) throw new Error('Invalid default country.');

  const field = make('input', 'form-control phoneNumber');
  Object.assign(field, { type: 'tel', name: 'phoneNumber', inputMode: 'numeric', autocomplete: 'tel-national' });
  field.dataset.i18n = '[placeholder]mobile number';
  container.replaceChildren(field);
  const picker = intlTelInput(field, {
    onlyCountries: COUNTRIES,
    countryOrder: preferred_country,
    countryNameOverrides: { hk: 'Hong Kong', mo: 'Macau' },
    initialCountry: defaultCountry,
    separateDialCode: true,
    countrySearch: false,
    formatAsYouType: false,
    strictMode: false,
    placeholderNumberPolicy: 'OFF',
    countrySelectorMode: 'DROPDOWN',
  });
  const carrierCode = () => picker.getSelectedCountry()?.dialCode ?? '';

  return {
    field,
    /**
     * The digits of the number, without what stands between them; empty when the player has typed the code of a country
     * that is not in the list, "+1".
     */
    phoneNumber: () => (carrierCode() ? field.value.replace(/\D/g, '') : ''),
    /** The dialling code of the chosen country, "86"; empty for a typed code that is not in the list. */
    carrierCode,
    /** Empties the number. If it began with the code of a country that is not in the list, the last chosen one is back. */
    clear: () => picker.setNumber(''),
    reset() {
      field.value = '';
      picker.setSelectedCountry(defaultCountry);
    },
  };
}
