import { make, makeButton } from '../../app/pages/elements';

/** Makes a button with an icon alone; `label` is for screen readers. It can't be pressed again until `act` is done. */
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
