import { openPage, type PageOptions } from '../../lobby/page';

/**
 * Opens a page without the lobby's footer, such as a form. Beside its plain title an arrow leads to the page before,
 * unless `back` names another one.
 */
export function openFormPage<View>(options: PageOptions<View> & { title: string }) {
  return openPage({ back: 'back', noFooter: true, ...options });
}
