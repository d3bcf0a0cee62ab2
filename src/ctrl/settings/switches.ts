import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { isSet } from '../../app/flags';
import { make, words } from '../../app/pages/elements';
import { store } from '../../app/store';
import type { PreferenceChange } from '../../wire/http/session';
import type { Preference } from '../../wire/records';
import './settings.css';

/** The switches that the device remembers, with their text keys. */
const DEVICE = {
  gameSFX: 'game sound',
  emojiSFX: 'emoji sound',
  microphoneSFX: 'microphone',
  vibration: 'vibrations',
} satisfies { [Name in keyof Preference]?: string };

/** The switches that the account keeps: their text keys, the fields of their settings, and how they stand at first. */
const ACCOUNT = {
  /** This switch shows amounts in the player's own currency as well. */
  multiCurrency: { text: 'multi currency', field: 'showCurrency', atFirst: 1 },
  raiseAutoRelease: { text: 'raise bar auto-confirm', field: 'autoConfirm', atFirst: 0 },
} as const;

export type SwitchName = keyof typeof DEVICE | keyof typeof ACCOUNT;

/**
 * Makes a row with an on/off switch that saves itself, and turns back when that is refused. `onSaved` is called after
 * each change that is saved.
 */
export function settingSwitch(name: SwitchName, onSaved?: () => void): HTMLElement {
  const { text, isOn, save } =
    name === 'multiCurrency' || name === 'raiseAutoRelease' ? accountSetting(name) : deviceSetting(name);
  const { label, input } = tickBox('checkbox', text, name);
  label.classList.add('form-switch', 'setting-switch');
  label.append(words('on', 'state on'), words('off', 'state off'));
  input.role = 'switch';
  input.checked = isOn();
  input.onchange = async () => {
    const isSaved = await save(input.checked);
    input.checked = isOn();
    if (isSaved) onSaved?.();
  };
  return label;
}

function deviceSetting(name: keyof typeof DEVICE) {
  return {
    text: DEVICE[name],
    isOn: () => store.get('preference')?.[name] ?? true,
    async save(isOn: boolean) {
      // The other switches, which show as on while they have no value, are now stored as on.
      $app.setUserPreferences();
      store.set('preference', { ...store.get('preference'), [name]: isOn });
      showNotice({ msg: 'Settings updated!', class: 'success', duration: 'fast' });
      return true;
    },
  };
}

function accountSetting(name: keyof typeof ACCOUNT) {
  const { text, field, atFirst } = ACCOUNT[name];
  return {
    text,
    isOn: () => isSet(store.get('userPreferences')?.[field] ?? atFirst),
    save(isOn: boolean) {
      const change: Pick<PreferenceChange, typeof field> = { [field]: isOn ? 1 : 0 };
      return $app.setUserPreferencesSettings(change);
    },
  };
}

export function tickBox(type: 'checkbox' | 'radio', text: string, name = '') {
  const input = Object.assign(make('input', 'form-check-input'), { type, name });
  return { input, label: make('label', 'form-check', input, words(text, 'setting-name')) };
}
