import { $app } from '../../app/app';
import { isGame } from '../../app/GameType';
import { make, makeButton, words } from '../../app/pages/elements';
import { store } from '../../app/store';
import { type QuickBet, quickBets } from '../../ingame/table/betting/quickBets';
import type { GameId } from '../../wire/basics';
import type { PreferenceChange } from '../../wire/http/session';
import './settings.css';

/** The quick raise buttons of a game, by their numbers. */
const BUTTONS = [1, 2, 3, 4] as const;
type Button = (typeof BUTTONS)[number];

/**
 * The quick bets that a game offers for its buttons: 1 to 6 are shares of the pot up to the whole, 7 and 8 are two
 * and three times the last bet, 9 is all in. Omaha, which has a pot limit, offers only the shares.
 */
const offered = (gameId: GameId): QuickBet[] =>
  isGame(gameId, 'Holdem3') ? [1, 2, 3, 4, 5, 6] : [1, 2, 3, 4, 5, 6, 7, 8, 9];

/**
 * The preset that the settings show for a button: the quick bet with the button's own number when none is stored; 0
 * when it is set to something that this game does not offer.
 */
function presetOf(gameId: GameId, button: Button): QuickBet | 0 {
  const stored = Number(store.get('raiseBtn')?.[gameId]?.[button]);
  return offered(gameId).find((preset) => preset === (stored > 0 ? stored : button)) ?? 0;
}

/** The choice of what the four quick raise buttons of a game do. It holds once it is saved. */
export function raisePresets(gameId: GameId, where: 'table' | 'lobby'): HTMLElement {
  const save = where === 'table' ? saveAtTable : saveInLobby;

  function row(button: Button): HTMLElement {
    const choices = offered(gameId).map((preset) => {
      const [size, unit] = quickBets[preset].label;
      const choice = makeButton('click-resize2', words(size), ' ', words(unit));
      choice.onclick = async () => {
        mark(preset);
        await save(gameId, button, preset);
        mark(presetOf(gameId, button));
      };
      return { preset, choice };
    });
    function mark(chosen: number): void {
      for (const { preset, choice } of choices) {
        choice.classList.toggle('active', preset === chosen);
        choice.ariaPressed = String(preset === chosen);
      }
    }
    mark(presetOf(gameId, button));
    const title = make('legend', '', words(`raise button ${button}`, 'title-case'));
    const group = make('fieldset', '', title, make('div', '', ...choices.map(({ choice }) => choice)));
    if (where === 'table') group.id = `inGame${gameId}BtnsR${button}`;
    return group;
  }

  return make('div', `raise-presets${isGame(gameId, 'Holdem3') ? ' omaha-pot-settings' : ''}`, ...BUTTONS.map(row));
}

/** Saves the choice for a button together with those for the others, and tells the open tables. */
async function saveAtTable(gameId: GameId, button: Button, preset: QuickBet): Promise<void> {
  const change: PreferenceChange = {};
  for (const number of BUTTONS) {
    change[`rBtn${gameId}_B${number}`] = number === button ? preset : presetOf(gameId, number);
  }
  if (await $app.setUserPreferencesSettings(change)) $app.preferencesEvent.emit('updateQuickBetButton');
}

/** Saves the choice for a button alone. */
function saveInLobby(gameId: GameId, button: Button, preset: QuickBet): Promise<boolean> {
  return $app.setUserPreferencesSettings({ [`rBtn${gameId}_B${button}`]: preset });
}
