import { fillSlider, make, makeButton, write } from '../../../../app/pages/elements';
import { translate } from '../../../../app/texts/texts';
import type { Premiums } from '../../../../wire/insurance';
import { amountText } from '../../../table/money';
import type { InsuranceControls } from '../controls';
import type { OfferedPot } from '../Offer';
import { numberOf } from '../pots';
import { onScale, payoutOf, QUICK_BUTTONS } from '../premiums';

/** The titles of the two premiums of a table that sells them apart, as text keys. */
const TITLES: Partial<Record<keyof Premiums, string>> = { leadAmount: 'take lead', chopAmount: 'chop pot' };

/** An element that shows a number under its name. */
export const figure = (name: string, value: HTMLElement) =>
  make('div', 'ins-figure', make('span', '', translate(name, 'capitalize')), value);

/** The part of a pot's page for one premium: what it pays, and the slider and buttons that set it. */
export function coverSection(insurance: InsuranceControls, pot: OfferedPot, part: keyof Premiums) {
  // The cover is read anew each time: its odds and its scale depend on the outs that are ticked.
  const coverNow = () => pot.covers.find((cover) => cover.part === part);
  const [premium, odds, payout, most] = [make('b'), make('b'), make('b', 'ins-payout'), make('span')];
  const sum = make(
    'div',
    'ins-sum',
    figure('premium', premium),
    '×',
    figure('odds', odds),
    '=',
    figure('payout', payout),
  );

  const buttons = QUICK_BUTTONS.map((name) => {
    const onclick = () => insurance.choose(pot, part, coverNow()?.quick[name] ?? 0);
    const button = makeButton('btn btn-quiet btn-sm', translate(name, 'capitalize'));
    return { name, button: Object.assign(button, { onclick }) };
  });
  const slider = Object.assign(make('input', 'form-range'), { type: 'range', ariaLabel: translate('premium') });
  slider.oninput = () => insurance.choose(pot, part, coverNow()?.scale.valueToPremium(Number(slider.value)) ?? 0);
  const quick = make('div', 'ins-quick', ...buttons.map(({ button }) => button));
  const element = make('section', 'ins-cover', sum, quick, make('div', 'ins-slider', '0', slider, most));
  const title = TITLES[part];
  if (title) element.prepend(make('h3', '', translate(title, 'upper')));

  function draw(): void {
    const cover = coverNow();
    if (!cover) return;
    const { table } = insurance;
    const { scale } = cover;
    const amount = pot.isDecided ? numberOf(pot.record[part]) : pot.choice[part];
    const step = scale.premiumToValue(amount);
    write(premium, amountText(table, amount));
    write(odds, cover.odds);
    write(payout, amountText(table, payoutOf(pot.terms, cover, amount)));
    write(most, amountText(table, scale.valueToPremium(scale.totalSteps)));
    const disabled = !pot.isOpen || pot.isSent;
    Object.assign(slider, { max: scale.totalSteps, value: step, disabled, ariaValueText: premium.textContent });
    fillSlider(slider, scale.totalSteps && step / scale.totalSteps);
    element.classList.toggle('is-waiting', pot.isOpen && !amount);
    for (const { name, button } of buttons) {
      button.disabled = disabled;
      button.ariaPressed = String(amount > 0 && onScale(cover, cover.quick[name]) === amount);
    }
  }

  return { element, draw };
}
