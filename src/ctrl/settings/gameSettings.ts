import { $app } from '../../app/app';
import type { OpenTable } from '../../app/contracts/table';
import { showDlgOther } from '../../app/dialogs/dialogs';
import { GameType, gamesOf } from '../../app/GameType';
import { make, words } from '../../app/pages/elements';
import { autoRebuy } from './autoRebuy';
import { raisePresets } from './raisePresets';
import { cardStyleChoice, tableStyleChoice } from './styleChoice';
import { type SwitchName, settingSwitch } from './switches';

/** The key of the text "domino qq raise buttons settings". */
const DOMINO_RAISE_TITLE = 'LB_02914';

const RAISE_TITLES: Record<number, string> = {
  [GameType.Holdem1]: "hold'em raise buttons settings",
  [GameType.Holdem3]: 'omaha raise buttons settings',
  [GameType.Holdem6]: "6+ hold'em raise buttons settings",
  [GameType.Holdem10]: "5+ hold'em raise buttons settings",
  [GameType.DominoQQ]: DOMINO_RAISE_TITLE,
};

/** The games whose cards and felt can't be chosen. */
const WITHOUT_STYLES = gamesOf('ggniu', 'videoPoker', 'LudoKing');

/** Shows the settings of a table's game. Each change is saved at once; only the auto re-buy has a button for it. */
export function showGameSettings(table: OpenTable): Promise<void> {
  return showDlgOther({ title: 'game settings' }, { before: ({ body }) => body.replaceChildren(settingsOf(table)) });
}

function settingsOf({ gameId, gameSetting, isTournament }: OpenTable): HTMLElement {
  const page = make('div', 'game-settings');
  const add = (title: string, ...content: HTMLElement[]) =>
    page.append(make('section', '', make('h3', 'group-title', words(title, 'title-case')), ...content));
  const raiseTitle = RAISE_TITLES[gameId];

  if (!WITHOUT_STYLES.includes(gameId)) {
    const { CardStyle, TableStyle } = gameSetting;
    const title = $app.cemeGameIds.includes(gameId) ? 'domino style' : 'cards style';
    if (CardStyle?.length) add(title, cardStyleChoice(gameId, CardStyle));
    if (TableStyle?.length) add('table style', tableStyleChoice(gameId, TableStyle));
  }

  // In spite of its name, this event also tells of the shown currencies and of the way to confirm a raise.
  const tellTables = () => $app.preferencesEvent.emit('updateQuickBetButton');
  const tableSwitch = (name: SwitchName) => settingSwitch(name, tellTables);
  const switches = [settingSwitch('gameSFX'), settingSwitch('emojiSFX'), tableSwitch('multiCurrency')];
  if (raiseTitle) switches.push(settingSwitch('vibration'), tableSwitch('raiseAutoRelease'));
  add('general settings', ...switches);

  // The lobby has the next two forms as well, so they are told where they stand.
  if (!isTournament && !$app.velkarmode) add('Auto ReBuy Settings', autoRebuy('table'));
  if (raiseTitle) add(raiseTitle, raisePresets(gameId, 'table'));
  return page;
}
