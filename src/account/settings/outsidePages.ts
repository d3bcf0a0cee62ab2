import { find, finder } from '../../app/pages/elements';
import { lobbyRoute } from '../../app/pages/screens';
import { openPage } from '../../lobby/page';
import { webStorePage } from '../../lobby/parts/embedded';
import '../../styles/records.css';

/** Shows the web store, or says that there will be one. */
export async function storePage(): Promise<void> {
  const page = await openPage({ key: 'store', path: 'dist/html/lobby_store.html', tab: 3, build: buildStore });
  page?.view?.visit();
}

function buildStore(root: HTMLElement) {
  const find = finder(root);
  const { hasGameStore } = BUILD_SETTINGS;
  find(hasGameStore ? '.coming-soon-section' : 'iframe').remove();
  root.classList.toggle('framed', hasGameStore);
  return hasGameStore ? webStorePage(find('iframe'), 'store') : undefined;
}

/** The guide that tells how the client gets onto the home screen, on the service's own site. */
export async function pwa(): Promise<void> {
  await openPage({
    key: 'pwa',
    path: 'dist/html/lobby_pwa.html',
    tab: 1,
    back: lobbyRoute(),
    build(root) {
      find<HTMLIFrameElement>(root, 'iframe').src =
        `${BUILD_SETTINGS.webSite ?? ''}/mobile/tutorial/app/apps#install-webapp-ios`;
    },
  });
}
