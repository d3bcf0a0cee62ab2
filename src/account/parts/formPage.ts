import { openPage, type PageOptions } from '../../lobby/page';

/** Opens a page with a form: without the lobby's footer, under a plain title with an arrow to the page before. */
export function openFormPage<View>(options: PageOptions<View> & { title: string }) {
  return openPage({ back: 'back', noFooter: true, ...options });
}
