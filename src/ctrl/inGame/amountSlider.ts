import { fillSlider } from '../../app/pages/elements';
import type { Amount } from '../../wire/basics';
import type { AmountScale } from './buyInScale';

interface SliderOptions {
  scale: Pick<AmountScale, 'steps' | 'amountAt'>;
  /** The position to which the slider is set. */
  start: number;
  textOf(amount: Amount): string;
  onMove(amount: Amount): void;
}

/**
 * Sets up the slider of a dialog, by which the player chooses an amount of chips or bullets. Unlike in a prompt, Enter
 * confirms nothing: some of these dialogs come up while he types something else.
 */
export function amountSlider(dialog: HTMLElement, { scale, start, textOf, onMove }: SliderOptions): void {
  const slider = dialog.querySelector<HTMLInputElement>('input[type="range"]');
  if (!slider) return;
  const move = () => {
    const position = Number(slider.value);
    const amount = scale.amountAt(position);
    fillSlider(slider, scale.steps ? position / scale.steps : 1);
    slider.ariaValueText = textOf(amount);
    onMove(amount);
  };
  slider.max = String(scale.steps);
  slider.value = String(start);
  slider.disabled = !scale.steps;
  slider.oninput = move;
  move();
}
