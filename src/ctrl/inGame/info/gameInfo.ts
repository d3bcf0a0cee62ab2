import { $app } from '../../../app/app';
import { showDlgOther } from '../../../app/dialogs/dialogs';
import { gamesOf } from '../../../app/GameType';
import { find } from '../../../app/pages/elements';
import { initialPage } from '../../../app/pages/fragments';
import { translate } from '../../../app/texts/texts';
import { cardStyle } from '../../../ingame/table/styles';
import type { GameId } from '../../../wire/basics';
import { gameRules, PAGES } from './gameRules';
import { handRanks } from './handRanks';
import { insuranceRules } from './insuranceRules';
import { modeInfo } from './modes';
import './info.css';

const RULES_TAB = 1;
const WITH_MODES = gamesOf('Masuk2', 'ggniu', 'Masuk5', 'Masuk7', 'Masuk8');
const WITH_TWO_TABS = gamesOf('Masuk9', 'Masuk11', 'videoPoker');

/** The explanation that was asked for last, which is the only one to be shown. */
let latestRequest: object | undefined;

/** Explains a game: its hands, its rules, and its insurance or its modes. Resolves when the dialog is closed. */
export async function showGameInfo(gameId: GameId, tab: number): Promise<void> {
  const page = await initialPage('gameInfo', 'dist/html/game_info-tabs.html');
  if (!page) return;
  const tabs = [...page.querySelectorAll<HTMLElement>('[role="tab"]')];
  const content = find(page, '[role="tabpanel"]');
  const isPoker = $app.pokerGameIds.includes(gameId);
  const style = $app.isDomino(gameId, 0) ? 1 : cardStyle(gameId);
  const bodies = [
    () => handRanks(gameId, style),
    () => gameRules(gameId, style),
    () => (isPoker ? insuranceRules(gameId) : modeInfo(gameId)),
  ];

  async function showTab(index: number): Promise<void> {
    const request = {};
    latestRequest = request;
    for (const [at, each] of tabs.entries()) {
      each.classList.toggle('active', at === index);
      each.ariaSelected = String(at === index);
    }
    const body = (await bodies[index]?.()) ?? [];
    if (latestRequest !== request) return;
    content.replaceChildren(...body);
    content.scrollTop = 0;
  }

  const third = tabs[2] as HTMLElement;
  if (WITH_TWO_TABS.includes(gameId)) third.hidden = true;
  else if (isPoker || WITH_MODES.includes(gameId)) {
    third.hidden = false;
    third.dataset.i18n = isPoker ? 'insurance' : 'mode info';
  }
  for (const [at, each] of tabs.entries()) each.onclick = () => showTab(at);
  content.dataset.none = translate('no data available', 'capitalize');
  await showTab(tab);
  // A game that has rules and no hands to rank would greet with an empty page.
  if (!content.hasChildNodes() && PAGES[gameId]) await showTab(RULES_TAB);

  await new Promise<void>((closed) => {
    void showDlgOther(
      { title: 'game info' },
      { before: ({ body }) => body.replaceChildren(page), onClose: closed, dropped: closed },
    );
  });
}
