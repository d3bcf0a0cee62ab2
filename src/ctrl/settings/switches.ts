import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { isSet } from '../../app/flags';
import { make, words } from '../../app/pages/elements';
import { store } from '../../app/store';
import type { PreferenceChange } from '../../wire/http/session';
import type { Preference } from '../../wire/records';
import './settings.css';

const DEVICE = {
  gameSFX: 'game sound',
  emojiSFX: 'emoji sound',
  microphoneSFX: 'microphone',
  vibration: 'vibrations',
} satisfies { [Name in keyof Preference]?: string };

/** The switches that the account keeps, and how they stand until the player has chosen. */
const ACCOUNT = {
  multiCurrency: { text: 'multi currency', field: 'showCurrency', usual: 1 },
  raiseAutoRelease: { text: 'raise bar auto-confirm', field: 'autoConfirm', usual: 0 },
} as const;

export type SwitchName = keyof typeof DEVICE | keyof typeof ACCOUNT;

/**
 * Makes a row with an on/off switch that saves itself, and turns back when that is refused. `changed` hears of it once
 * it is saved.
 */
export function settingSwitch(name: SwitchName, changed?: () => void): HTMLElement {
  const { text, isOn, save } =
    name === 'multiCurrency' || name === 'raiseAutoRelease' ? ofAccount(name) : ofDevice(name);
  const { label, input } = tickBox('checkbox', text, name);
  label.classList.add('form-switch', 'setting-switch');
  label.append(words('on', 'state on'), words('off', 'state off'));
  input.role = 'switch';
  input.checked = isOn();
  input.onchange = async () => {
    const isSaved = await save(input.checked);
    input.checked = isOn();
    if (isSaved) changed?.();
  };
  return label;
}

function ofDevice(name: keyof typeof DEVICE) {
  return {
    text: DEVICE[name],
    isOn: () => store.get('preference')?.[name] ?? true,
    async save(isOn: boolean) {
      store.set('preference', { ...store.get('preference'), [name]: isOn });
      showNotice({ msg: 'Settings updated!', class: 'success', duration: 'fast' });
      return true;
    },
  };
}

function ofAccount(name: keyof typeof ACCOUNT) {
  const { text, field, usual } = ACCOUNT[name];
  return {
    text,
    isOn: () => isSet(store.get('userPreferences')?.[field] ?? usual),
    save(isOn: boolean) {
      const change: Pick<PreferenceChange, typeof field> = { [field]: isOn ? 1 : 0 };
      return $app.setUserPreferencesSettings(change);
    },
  };
}

/** A box or a round button, with its text. */
export function tickBox(type: 'checkbox' | 'radio', text: string, name = '') {
  const input = Object.assign(make('input', 'form-check-input'), { type, name });
  return { input, label: make('label', 'form-check', input, words(text, 'setting-name')) };
}
