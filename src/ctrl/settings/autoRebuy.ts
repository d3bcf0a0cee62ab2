import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { isSet } from '../../app/flags';
import { make, words } from '../../app/pages/elements';
import { store } from '../../app/store';
import { localize, translate } from '../../app/texts/texts';
import type { AutoReBuyParam } from '../../wire/records';
import { LEAST_REBUY, MOST_REBUY, rebuyMistake } from './rebuyRules';
import { tickBox } from './switches';
import './settings.css';

/** The note below the switch. A table with auto top-up adds chips by a rule of its own, not by the player's. */
const NOTE =
  '* Auto ReBuy is not applicable to <strong>AoF Poker Games</strong> and tables with <strong>Auto Top-Up</strong>';

/**
 * The form for the settings by which the table buys chips for the player. An amount that can't be saved is selected for
 * correction at a table; in the lobby the form goes back to what is stored.
 */
export function autoRebuy(where: 'table' | 'lobby'): HTMLElement {
  const enabled = tickBox('checkbox', 'auto rebuy for poker games');
  const choices = {
    chipsLeft: amountChoice('chipsLeft', 'If I am out of chips', 'If my chips fall under', 1),
    addChips: amountChoice('addChips', 'Auto ReBuy to Table Minimum Buy-in', 'Auto ReBuy to', LEAST_REBUY),
  };
  const box = make('div', 'rebuy-choices', choices.chipsLeft.element, choices.addChips.element);
  const note = make('p', 'setting-note');
  note.dataset.i18n = `[html]${NOTE}`;
  localize(note);
  const form = make('form', 'auto-rebuy', enabled.label, note, box, make('button', 'btn btn-primary', words('save')));
  form.noValidate = true;

  function show({ isAutoRebuy = 0, chipsLeft = 0, addChips = 0 }: Partial<AutoReBuyParam> = {}): void {
    enabled.input.checked = isSet(isAutoRebuy);
    box.hidden = !enabled.input.checked;
    choices.chipsLeft.show(Number(chipsLeft));
    choices.addChips.show(Number(addChips));
  }
  const restore = () => show(store.get('autoReBuyParam') ?? undefined);

  // Whoever switches it on or off begins anew with the standard choices.
  enabled.input.onchange = () => show({ isAutoRebuy: enabled.input.checked ? 1 : 0 });
  form.onsubmit = async (event) => {
    event.preventDefault();
    const chipsLeft = choices.chipsLeft.amount();
    const addChips = choices.addChips.amount();
    const mistake = rebuyMistake({ chipsLeft, addChips });
    if (mistake) {
      showNotice({ msg: mistake.msg, class: 'error', duration: 'fast' });
      return where === 'table' ? choices[mistake.field].select() : restore();
    }
    const isAutoRebuy = enabled.input.checked ? 1 : 0;
    if (!(await $app.setRebuySetting({ isAutoRebuy, chipsLeft: chipsLeft ?? 0, addChips: addChips ?? 0 }))) restore();
  };
  restore();
  return form;
}

/** A choice between the standard, which needs no amount, and one that the player enters in big blinds or antes. */
function amountChoice(name: string, standardText: string, enteredText: string, least: number) {
  const standard = tickBox('radio', standardText, name);
  const entered = tickBox('radio', enteredText, name);
  const field = make('input', 'form-control');
  Object.assign(field, { type: 'number', inputMode: 'numeric', name: `${name}BB`, min: least, max: MOST_REBUY });
  field.ariaLabel = translate(enteredText);

  /** Shows an entered amount, or with 0 the standard. */
  function show(amount: number): void {
    (amount > 0 ? entered : standard).input.checked = true;
    field.disabled = !entered.input.checked;
    field.value = amount > 0 ? String(amount) : '';
  }
  standard.input.onchange = () => show(0);
  entered.input.onchange = () => {
    field.disabled = false;
  };
  field.oninput = () => {
    const typed = Number(field.value);
    const whole = Math.max(0, Math.trunc(typed));
    if (!Number.isInteger(typed)) showNotice({ msg: 'Please enter a valid amount!', class: 'error', duration: 'fast' });
    if (whole !== typed) field.value = String(whole);
  };

  return {
    element: make('fieldset', '', standard.label, make('div', 'own-amount', entered.label, field, words('BB/Ante'))),
    show,
    /** The entered amount; undefined when the player has chosen the standard. */
    amount: () => (entered.input.checked ? Number(field.value) : undefined),
    select() {
      field.focus();
      field.select();
    },
  };
}
