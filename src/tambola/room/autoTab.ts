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

/** With so many running orders, no further one can start. */
const MOST_ORDERS = 5;

/**
 * The tab of automatic purchase: two sliders, or the order that runs. `mayStart` asks whether an order may be sent. The
 * room hears from the socket what comes of it.
 */
export function autoTab(root: HTMLElement, { tid, scope }: Visit, mayStart: () => Promise<boolean>) {
  const roundSlider = find<HTMLInputElement>(root, '#autoRoundSlider');
  const ticketSlider = find<HTMLInputElement>(root, '#autoTicketSlider');
  /** The price of a ticket. */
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
  /** Whether the server has an order for this room, also one that is still to buy for the first time. */
  const hasOrder = () => Boolean(tambolaService.runningIn(tid)) || tambolaService.isAccepted(tid);
  /** Locks the button that starts an order while the room has one. */
  const lockStart = () => {
    startButton.ariaDisabled = String(hasOrder());
  };
  scope.add(tambolaService.watch(lockStart));

  onTapWithSound(startButton, 'tbl_menuTap', async () => {
    if (hasOrder()) return;
    const order = { tid, tickets: ticketSlider.valueAsNumber, rounds: roundSlider.valueAsNumber };
    const running = tambolaService.autoTableList().filter((listed) => tambolaService.runningIn(listed.tid));
    if (running.length >= MOST_ORDERS) showNotice({ msg: 'Only a maximum of 5 auto tables is allowed' });
    else if (await mayStart()) await send(() => tambolaService.subHousieAuto(order));
    lockStart();
  });
  onTapWithSound(find(root, '#cancelAutoBtn'), 'tbl_menuTap', () => send(() => tambolaService.cancelHousieAuto(tid)));

  return {
    /** Moves the sliders to their least, for tickets at this price. */
    begin(ticketPrice: Amount): void {
      price = ticketPrice;
      for (const slider of [roundSlider, ticketSlider]) slider.value = slider.min;
      showTotal();
    },

    /** Shows the running order instead of the sliders, if there is one. */
    showOrder(order: HousieAutoEntry | undefined): void {
      root.classList.toggle('isAutoMode', Boolean(order));
      lockStart();
      write(find(root, '.autoRounds'), order?.leftRounds ?? 0);
      write(find(root, '.autoTickets'), order?.tickets ?? 0);
    },
  };
}
