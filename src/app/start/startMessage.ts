import { translate } from '../texts/texts';

/**
 * Repeats a step of the start until it works, which it says with an empty text. Any other text tells the player what is
 * wrong. The next try comes when he wants it, or when the device is back on the net.
 */
export async function insist(step: () => Promise<string>): Promise<void> {
  for (;;) {
    const complaint = await step().catch(() => 'Failed to load data. Please try again later.');
    if (!complaint) return;
    await tell(complaint);
  }
}

/** The message box that stands in the markup of the entry page. */
export function startMessage(): HTMLElement {
  const box = document.querySelector<HTMLElement>('#startMessage');
  if (!box) throw new Error('The entry page has no "#startMessage"');
  return box;
}

/** Shows a complaint, and resolves when the player wants to try again, or the device is back on the net. */
function tell(complaint: string): Promise<void> {
  const box = startMessage();
  const text = box.querySelector('p');
  const button = box.querySelector('button');
  if (!text || !button) throw new Error(complaint);
  text.textContent = translate(complaint);
  box.hidden = false;
  button.focus();
  return new Promise((resolve) => {
    const again = () => {
      window.removeEventListener('online', again);
      box.hidden = true;
      resolve();
    };
    button.onclick = again;
    window.addEventListener('online', again);
  });
}
