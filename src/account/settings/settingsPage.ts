import { openPage, type PageOptions } from '../../lobby/page';
import '../parts/pages.css';
import './settings.css';

/** A page that the list of settings leads to. */
export function openSettingsPage<View>(options: PageOptions<View>) {
  return openPage({ tab: 4, back: '#/profile', ...options });
}
