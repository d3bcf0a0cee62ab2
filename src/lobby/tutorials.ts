import { $app } from '../app/app';
import { lobbyRoute } from '../app/pages/screens';
import { getDefaultLanguage, translate } from '../app/texts/texts';
import { embed } from './parts/embedded';
import '../styles/records.css';
import { make } from '../app/pages/elements';
import { FooterTab, openPage } from './page';
import { gameGuides } from './parts/gameGuides';

/** The page that tells how the games are played: on an outside site, in a frame, or on pages of our own. */
$app.routes.tutorials = async () => {
  const page = await openPage({
    key: 'vxk_app_tutorials',
    path: 'dist/html/lobby_tutorials.html',
    // Where there is no cashier, the second tab belongs to the tutorials.
    tab: $app.lgParamSetting.showCashier ? FooterTab.lobby : FooterTab.cashier,
    back: lobbyRoute(),
    build: (root) => ($app.internalTutorial ? gameGuides(root) : showSite(root)),
  });
  // Our own pages begin with the first game of their menu.
  page?.view?.selectNav(0);
};

/** Shows the tutorial site in a frame. The player finds the page where he left it, unless the language has changed. */
function showSite(root: HTMLElement): undefined {
  const frame = root.appendChild(make('iframe', 'skeleton'));
  root.classList.add('framed');
  frame.title = translate('tutorials', 'capitalize');
  frame.onload = () => frame.classList.remove('skeleton');
  const loadSite = embed(frame, tutorialAddress);
  loadSite();
}

/** The address of the tutorials. `hideTutorialApp` leaves out the chapter about this app itself. */
function tutorialAddress(): string {
  const fields = new URLSearchParams({
    site: BUILD_SETTINGS.productName,
    lang: getDefaultLanguage(),
    hideTutorialApp: $app.lgParamSetting.showTutorialApp ? '0' : '1',
  });
  return `${BUILD_SETTINGS.tutorials}?${fields}#/`;
}
