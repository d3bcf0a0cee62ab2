/*
 * Fills the settings dialog and applies each change at once, without a button to confirm. All
 * switches go through one helper, which sets the present state and passes on a new one: sound goes
 * to the stored preference, music to the player, and language to `switchLanguage`.
 */
import { $app } from '../../app/app';
import { hideDlgOther } from '../../app/dialogs/dialogs';
import { find } from '../../app/pages/elements';
import { store } from '../../app/store';
import { switchLanguage } from '../../app/texts/switchLanguage';
import { getDefaultLanguage } from '../../app/texts/texts';
import { fragmentDialog, onTapWithSound } from './controls';
import { isMusicOn, updateBGM } from './music';

/** Shows the settings for sound, music and language, with a button for the tutorial of the page behind them. */
export function showGameSettings(origin: 'lobby' | 'game', showTutorial: () => void): void {
  void fragmentDialog('game settings', 'icon-settings2', 'app_modals/lobby_tbl-game-settings', (content) => {
    const preference = () => store.get('preference');
    // Sound counts as on until a choice has been stored.
    bindSwitch(find(content, '#gameSFX'), preference()?.gameSFX ?? true, (gameSFX) => {
      // The preference is read anew at each change, so its other entries are kept as they are by
      // then.
      store.set('preference', { ...preference(), gameSFX });
    });
    bindSwitch(find(content, '#gameBGM'), isMusicOn(), updateBGM);

    for (const choice of content.querySelectorAll<HTMLInputElement>('[name="language"]')) {
      bindSwitch(choice, choice.value === getDefaultLanguage(), () => void switchLanguage(choice.value));
    }

    const tutorial = find(content, `[data-origin="${origin}"]`);
    tutorial.hidden = false;
    // 'none' closes the dialog without an animation.
    onTapWithSound(tutorial, 'tbl_menuTap', () => hideDlgOther('none').then(showTutorial));
  });
}

function bindSwitch(input: HTMLInputElement, isOn: boolean, changed: (isOn: boolean) => void): void {
  input.checked = isOn;
  input.onchange = () => {
    // The change comes first, so the sound is asked for when the new setting is already stored.
    changed(input.checked);
    $app.playSound('tbl_toggleSwitch');
  };
}
