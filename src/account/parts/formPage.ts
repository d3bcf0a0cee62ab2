import { openPage, type PageOptions } from '../../lobby/page';

/** Opens a page whose form has the column to itself, under a plain title and an arrow to the page before. */
export function openFormPage<View>(options: PageOptions<View> & { title: string }) {
  return openPage({ back: 'back', noFooter: true, ...options });
}
