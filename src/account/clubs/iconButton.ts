import { make, makeButton } from '../../app/pages/elements';

/** A button with an icon alone. It does one thing at a time. */
export function iconButton(icon: string, label: string, act: () => Promise<void>): HTMLButtonElement {
  const button = makeButton('sign-button click-resize2', make('i', `icon-${icon}`));
  button.ariaLabel = label;
  button.onclick = async () => {
    button.disabled = true;
    await act();
    button.disabled = false;
  };
  return button;
}
