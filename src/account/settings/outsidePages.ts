import { find, finder } from '../../app/pages/elements';
import { lobbyRoute } from '../../app/pages/screens';
import { FooterTab, openPage } from '../../lobby/page';
import { webStorePage } from '../../lobby/parts/embedded';
import '../../styles/records.css';

/** The page with the web store; an installation without one says that it is coming. */
export async function storePage(): Promise<void> {
  const page = await openPage({
    key: 'store',
    path: 'dist/html/lobby_store.html',
    tab: FooterTab.store,
    build: buildStore,
  });
  page?.view?.visit();
}

function buildStore(root: HTMLElement) {
  const find = finder(root);
  const { hasGameStore } = BUILD_SETTINGS;
  find(hasGameStore ? '.coming-soon-section' : 'iframe').remove();
  root.classList.toggle('framed', hasGameStore);
  return hasGameStore ? webStorePage(find('iframe'), 'store') : undefined;
}

/** The page with the guide that tells how to put the client on a phone's home screen. */
export async function pwa(): Promise<void> {
  await openPage({
    key: 'pwa',
    path: 'dist/html/lobby_pwa.html',
    tab: FooterTab.lobby,
    back: lobbyRoute(),
    build(root) {
      find<HTMLIFrameElement>(root, 'iframe').src =
        `${BUILD_SETTINGS.webSite ?? ''}/mobile/tutorial/app/apps#install-webapp-ios`;
    },
  });
}
