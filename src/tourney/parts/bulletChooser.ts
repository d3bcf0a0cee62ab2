import { make } from '../../app/pages/elements';
import { checkNumCommas, roundDownFixed } from '../../app/texts/numbers';
import { cap, translate } from '../../app/texts/texts';
import { amountSlider } from '../../ctrl/inGame/amountSlider';
import type { Amount } from '../../wire/basics';
import { bulletIcons, chips } from './pieces';

/** The bullets (stacks of chips) from which a player chooses. */
interface Offer {
  /** The text keys of what is said first. */
  intro: string[];
  /** The most bullets that the player can choose. */
  most: number;
  /** The number of bullets that is chosen at first. */
  start?: number;
  /** The chips of one bullet. */
  chipsEach: Amount;
}

/**
 * Lets the player choose a number of bullets, and tells him how many chips that makes. The `count` of the result
 * follows his choice.
 */
export function bulletChooser({ intro, most, start = 1, chipsEach }: Offer): { element: HTMLElement; count: number } {
  const sum = make('p', 'sum');
  const icons = make('div');
  const slider = make('input', 'form-range');
  Object.assign(slider, { type: 'range', autofocus: true, hidden: most < 2, ariaLabel: translate('bullets') });
  const texts = intro.map((key) => make('p', '', translate(key)));
  const chooser = { element: make('div', 'bullet-chooser', ...texts, icons, sum, slider), count: start };
  const wordFor = (count: number) => `${count} ${cap(count > 1 ? 'bullets' : 'bullet')}`;

  amountSlider(chooser.element, {
    scale: { steps: Math.max(0, most - 1), amountAt: (position) => position + 1 },
    start: start - 1,
    textOf: wordFor,
    onMove(count) {
      chooser.count = count;
      icons.replaceChildren(bulletIcons(count, most));
      sum.replaceChildren(`${wordFor(count)} = `, chips(checkNumCommas(roundDownFixed(count * chipsEach, 0))));
    },
  });
  return chooser;
}
