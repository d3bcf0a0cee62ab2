import { $app } from '../../../app/app';
import { showDlgOther } from '../../../app/dialogs/dialogs';
import { gamesOf, USUAL_FORM } from '../../../app/GameType';
import { find } from '../../../app/pages/elements';
import { initialPage } from '../../../app/pages/fragments';
import { translate } from '../../../app/texts/texts';
import { cardStyle } from '../../../ingame/table/styles';
import type { GameId } from '../../../wire/basics';
import { gameRules, RULE_PAGES } from './gameRules';
import { handRanks } from './handRanks';
import { insuranceRules } from './insuranceRules';
import { modeInfo } from './modes';
import './info.css';

/** The index of the tab with the rules, between hand ranks (0) and insurance or modes (2). */
const RULES_TAB = 1;
/** The games whose third tab explains their modes. */
const WITH_MODES = gamesOf('Masuk2', 'ggniu', 'Masuk5', 'Masuk7', 'Masuk8');

/** The explanation that was asked for last, which is the only one to be shown. */
let latestRequest: object | undefined;

/**
 * Explains a game: its hands, its rules, and its insurance or its modes. `firstTab` is the index of the tab that is
 * open at first. Resolves when the dialog is closed.
 */
export async function showGameInfo(gameId: GameId, firstTab: number): Promise<void> {
  const page = await initialPage('gameInfo', 'dist/html/game_info-tabs.html');
  if (!page) return;
  const tabs = [...page.querySelectorAll<HTMLElement>('[role="tab"]')];
  const panel = find(page, '[role="tabpanel"]');
  // Banker poker and poker pot count as poker, too: they have no insurance, but their third tab has its general rules.
  const isPoker = $app.pokerGameIds.includes(gameId);
  // A domino game has a style for its tiles, and shows no cards here: any style will do.
  const style = $app.isDomino(gameId, USUAL_FORM) ? 1 : cardStyle(gameId);
  const contents = [
    () => handRanks(gameId, style),
    () => gameRules(gameId, style),
    () => (isPoker ? insuranceRules(gameId) : modeInfo(gameId)),
  ];

  async function showTab(index: number): Promise<void> {
    const request = {};
    latestRequest = request;
    for (const [tabIndex, tab] of tabs.entries()) {
      tab.classList.toggle('active', tabIndex === index);
      tab.ariaSelected = String(tabIndex === index);
    }
    const content = (await contents[index]?.()) ?? [];
    if (latestRequest !== request) return;
    panel.replaceChildren(...content);
    panel.scrollTop = 0;
  }

  const thirdTab = tabs[2] as HTMLElement;
  thirdTab.hidden = !isPoker && !WITH_MODES.includes(gameId);
  thirdTab.dataset.i18n = isPoker ? 'insurance' : 'mode info';
  for (const [index, element] of tabs.entries()) element.onclick = () => showTab(index);
  panel.dataset.none = translate('no data available', 'capitalize');
  await showTab(firstTab);
  // A game without a list of hands would open on an empty tab.
  if (!panel.hasChildNodes() && RULE_PAGES[gameId]) await showTab(RULES_TAB);

  await new Promise<void>((closed) => {
    void showDlgOther(
      { title: 'game info' },
      { before: ({ body }) => body.replaceChildren(page), onClose: closed, onClosedByApp: closed },
    );
  });
}
