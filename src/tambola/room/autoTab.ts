import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { withProgress } from '../../app/dialogs/progress';
import { fillSlider, find, write } from '../../app/pages/elements';
import type { Amount } from '../../wire/basics';
import type { HousieAutoEntry } from '../../wire/housieSocket';
import { onTapWithSound } from '../parts/controls';
import { tambolaService } from '../parts/tambolaService';
import { amount } from '../parts/words';
import type { Visit } from './visit';

/** With so many orders in the list, no further one can start, even when the rounds of some are used up. */
const MOST_ORDERS = 5;

/**
 * The tab of automatic purchase: two sliders, or the order that runs. `mayStart` asks whether an order may be sent. The
 * room hears from the socket what comes of it.
 */
export function autoTab(root: HTMLElement, { tid, scope }: Visit, mayStart: () => Promise<boolean>) {
  const roundSlider = find<HTMLInputElement>(root, '#autoRoundSlider');
  const ticketSlider = find<HTMLInputElement>(root, '#autoTicketSlider');
  let price = 0;
  /** True while the server is asked to take or cancel an order. */
  let isWaiting = false;

  function showTotal(): void {
    for (const slider of [roundSlider, ticketSlider]) {
      const { value, min, max, previousElementSibling: shown } = slider;
      write(shown, value);
      fillSlider(slider, (Number(value) - Number(min)) / (Number(max) - Number(min)));
    }
    write(find(root, '#totalAmt'), amount(roundSlider.valueAsNumber * ticketSlider.valueAsNumber * price));
  }
  find(root, '#autoSliderSec').oninput = () => {
    $app.playSound('troot');
    showTotal();
  };

  /** Sends an order or a cancellation, one at a time. */
  async function send(message: () => Promise<boolean>): Promise<void> {
    if (isWaiting) return;
    isWaiting = true;
    await withProgress(message());
    isWaiting = false;
  }

  const startButton = find(root, '#startAutoBtn');
  /** Locks the button while the server has an order for this room that has not bought yet. */
  const lockStart = () => {
    startButton.ariaDisabled = String(tambolaService.isAccepted(tid));
  };
  scope.add(tambolaService.watch(lockStart));

  onTapWithSound(startButton, 'tbl_menuTap', async () => {
    if (tambolaService.isAccepted(tid)) return;
    const order = { tid, tickets: ticketSlider.valueAsNumber, rounds: roundSlider.valueAsNumber };
    if (tambolaService.autoTableList().length >= MOST_ORDERS)
      showNotice({ msg: 'Only a maximum of 5 auto tables is allowed' });
    else if (await mayStart()) await send(() => tambolaService.subHousieAuto(order));
    lockStart();
  });
  onTapWithSound(find(root, '#cancelAutoBtn'), 'tbl_menuTap', () => send(() => tambolaService.cancelHousieAuto(tid)));

  return {
    /** Moves the sliders to their least, and shows the order that runs, if there is one. */
    begin(ticketPrice: Amount, order: HousieAutoEntry | undefined): void {
      price = ticketPrice;
      for (const slider of [roundSlider, ticketSlider]) slider.value = slider.min;
      showTotal();
      lockStart();
      write(find(root, '.autoRounds'), order?.leftRounds ?? 0);
      write(find(root, '.autoTickets'), order?.tickets ?? 0);
    },
  };
}
