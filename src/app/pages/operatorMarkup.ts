const ALLOWED = new Set(['B', 'STRONG', 'I', 'EM', 'U', 'BR', 'P', 'DIV', 'SPAN', 'FONT', 'A']);
/** The elements that are left out with all their content. */
const DROPPED = new Set(['SCRIPT', 'STYLE', 'TEMPLATE', 'IFRAME', 'OBJECT', 'NOSCRIPT', 'TITLE', 'TEXTAREA']);

/**
 * A notice of the operator as markup that is safe in a page. Bold, italic and underlined text, colours, lines and links
 * to https addresses stay; all other markup goes.
 */
export function operatorMarkup(text: string): string {
  const { body } = new DOMParser().parseFromString(text, 'text/html');
  const clean = document.createElement('div');
  copy(body, clean);
  return clean.innerHTML;
}

export const isSafeLink = (address: string) => /^https:\/\//i.test(address.trim());

function copy(from: Node, to: HTMLElement): void {
  for (const node of from.childNodes) {
    if (node instanceof Text) to.append(node.data);
    if (!(node instanceof Element) || DROPPED.has(node.tagName.toUpperCase())) continue;
    const isKept = ALLOWED.has(node.tagName.toUpperCase());
    const target = isKept ? document.createElement(node.tagName) : to;
    if (isKept) {
      const colour = (node as HTMLElement).style?.color || node.getAttribute('color');
      if (colour) target.style.color = colour;
      const href = node.getAttribute('href') ?? '';
      if (target instanceof HTMLAnchorElement && isSafeLink(href)) {
        Object.assign(target, { href, target: '_blank', rel: 'noopener noreferrer' });
      }
      to.append(target);
    }
    copy(node, target);
  }
}
