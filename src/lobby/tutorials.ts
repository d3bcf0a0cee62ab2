import { $app } from '../app/app';
import { getDefaultLanguage, translate } from '../app/texts';
import '../styles/records.css';
import { lobbyRoute, openPage } from './page';

/** How the games are played: the tutorial site of the service, in a frame. It keeps its place until the next launch. */
$app.routes.tutorials = async () => {
  await openPage({
    key: 'vxk_app_tutorials',
    path: 'dist/html/lobby_tutorials.html',
    // The second tab is theirs where there is no cashier.
    tab: $app.lgParamSetting.showCashier ? 1 : 2,
    back: lobbyRoute(),
    build(root) {
      const frame = root.querySelector('iframe') as HTMLIFrameElement;
      frame.title = translate('tutorials', 'capitalize');
      frame.onload = () => frame.classList.remove('skeleton');
      frame.src = tutorialAddress();
    },
  });
};

function tutorialAddress(): string {
  const fields = new URLSearchParams({
    site: BUILD_SETTINGS.productName,
    lang: getDefaultLanguage(),
    hideTutorialApp: $app.lgParamSetting.showTutorialApp ? '0' : '1',
  });
  return `${BUILD_SETTINGS.tutorials}?${fields}#/`;
}
