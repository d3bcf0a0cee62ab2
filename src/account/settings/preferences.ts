import { $app } from '../../app/app';
import { gamesOf, USUAL_FORM } from '../../app/GameType';
import { finder, make, makeButton } from '../../app/pages/elements';
import { store } from '../../app/store';
import { switchLanguage } from '../../app/texts/switchLanguage';
import { getDefaultLanguage, translate } from '../../app/texts/texts';
import { autoRebuy } from '../../ctrl/settings/autoRebuy';
import { raisePresets } from '../../ctrl/settings/raisePresets';
import { settingSwitch } from '../../ctrl/settings/switches';
import { refreshEmbeddedPages } from '../../lobby/parts/embedded';
import type { GameId } from '../../wire/basics';
import { tabs } from '../parts/tabs';
import { openSettingsPage } from './settingsPage';

/** The page for theme, sounds, language, and how the player raises and buys again. */
export async function preferences(): Promise<void> {
  const page = await openSettingsPage({ key: 'preferences', path: 'dist/html/lobby_preferences.html', build });
  if (!page) return;
  page.view.show();
  if (store.get('userPreferences')) return;
  if ((await $app.getUserPreferencesSettings()) && page.isOpen) page.view.show();
}

/** The games whose quick raise buttons the player can set in the lobby. */
const GAMES_WITH_RAISES: GameId[] = gamesOf('Holdem1', 'Holdem6', 'Holdem3', 'DominoQQ');

function build(root: HTMLElement) {
  const find = finder(root);
  const showTheme = () => markTheme($app.themeColor ? 'light' : 'dark');
  // These tabs only choose: they have no elements to show.
  const markTheme = tabs<'light' | 'dark'>(find('#prefSetTheme'), find('#prefSetTheme'), async (theme) => {
    await $app.setThemeAPI(theme);
    showTheme();
  });

  const languages = Object.entries($app.langs).map(([code, label]) => {
    const button = makeButton('', label, make('i', 'icon-tick'));
    button.value = code;
    button.onclick = async () => {
      const switched = switchLanguage(code);
      markLanguage();
      if (await switched) refreshEmbeddedPages();
      show();
    };
    return button;
  });
  find('#prefLanguages').append(...languages.map((button) => make('li', '', button)));
  function markLanguage(): void {
    for (const button of languages) button.ariaPressed = String(button.value === getDefaultLanguage());
  }

  /** Shows the settings as they are stored now: they may have been changed at a table. */
  function show(): void {
    showTheme();
    markLanguage();
    const switches = ['gameSFX', 'emojiSFX', 'multiCurrency', 'vibration'] as const;
    find('#prefSwitches').replaceChildren(...switches.map((name) => settingSwitch(name, refreshEmbeddedPages)));
    // With this one, a raise is sent as soon as the player lets go of the raise bar.
    find('#prefAutoConfirm').replaceChildren(settingSwitch('raiseAutoRelease'));
    const raiseSettings = translate('raise button settings', 'capitalize');
    find('#prefPanels').replaceChildren(
      ...GAMES_WITH_RAISES.map((gid) =>
        fold(`${$app.GamesEnum[gid]?.[USUAL_FORM].nameCap} ${raiseSettings}`, raisePresets(gid, 'lobby')),
      ),
      fold(translate('Auto ReBuy Settings'), autoRebuy('lobby')),
    );
  }
  return { show };
}

function fold(title: string, content: HTMLElement): HTMLElement {
  return make('details', 'panel fold', make('summary', '', title, make('i', 'icon-arrow-right')), content);
}
