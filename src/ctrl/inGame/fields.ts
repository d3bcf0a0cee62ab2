import { write } from '../../app/pages/elements';

/**
 * Writes texts into the elements that carry their names in `data-field`. An element whose text is empty is hidden,
 * and so is a row (`data-row`) in which no element is left. Elements that `texts` doesn't name stay as they are.
 */
export function writeFields(root: ParentNode, texts: Record<string, string>): void {
  for (const [name, text] of Object.entries(texts)) {
    const field = root.querySelector<HTMLElement>(`[data-field="${name}"]`);
    if (!field) continue;
    write(field, text);
    field.hidden = !text;
  }
  for (const row of root.querySelectorAll<HTMLElement>('[data-row]')) {
    const fields = [...row.querySelectorAll<HTMLElement>('[data-field]')];
    row.hidden = fields.every(({ hidden }) => hidden);
  }
}
