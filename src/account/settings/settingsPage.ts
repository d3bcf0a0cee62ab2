import { FooterTab, openPage, type PageOptions } from '../../lobby/page';
import '../parts/pages.css';
import './settings.css';

/** Opens a page that the list of settings leads to. That list has the address "#/profile". */
export function openSettingsPage<View>(options: PageOptions<View>) {
  return openPage({ tab: FooterTab.settings, back: '#/profile', ...options });
}
