import { $app } from '../../app/app';
import { showNotice } from '../../app/dialogs/notices';
import { withProgress } from '../../app/dialogs/progress';
import { fillSlider, find, write } from '../../app/pages/elements';
import type { Amount } from '../../wire/basics';
import type { HousieAutoEntry } from '../../wire/housieSocket';
import { onTap } from '../parts/controls';
import { tambolaService } from '../parts/tambolaService';
import { amount } from '../parts/words';
import type { Visit } from './visit';

/** The most rooms in which a player can have automatic purchase. */
const MOST_ROOMS = 5;

/**
 * The tab of automatic purchase: two sliders, or the order that runs. `mayStart` asks whether an order may be sent. The
 * room hears from the socket what comes of it.
 */
export function autoTab(root: HTMLElement, { tid, scope }: Visit, mayStart: () => Promise<boolean>) {
  const rounds = find<HTMLInputElement>(root, '#autoRoundSlider');
  const tickets = find<HTMLInputElement>(root, '#autoTicketSlider');
  let price = 0;
  let isWaiting = false;

  function showTotal(): void {
    for (const slider of [rounds, tickets]) {
      const { value, min, max, previousElementSibling: shown } = slider;
      write(shown, value);
      fillSlider(slider, (Number(value) - Number(min)) / (Number(max) - Number(min)));
    }
    write(find(root, '#totalAmt'), amount(rounds.valueAsNumber * tickets.valueAsNumber * price));
  }
  find(root, '#autoSliderSec').oninput = () => {
    $app.playSound('troot');
    showTotal();
  };

  async function send(message: () => Promise<boolean>): Promise<void> {
    if (isWaiting) return;
    isWaiting = true;
    await withProgress(message());
    isWaiting = false;
  }

  const startButton = find(root, '#startAutoBtn');
  const lockStart = () => {
    startButton.ariaDisabled = String(tambolaService.isAccepted(tid));
  };
  scope.add(tambolaService.watch(lockStart));

  onTap(startButton, 'tbl_menuTap', async () => {
    if (tambolaService.isAccepted(tid)) return;
    const order = { tid, tickets: tickets.valueAsNumber, rounds: rounds.valueAsNumber };
    if (tambolaService.autoTableList().length >= MOST_ROOMS)
      showNotice({ msg: 'Only a maximum of 5 auto tables is allowed' });
    else if (await mayStart()) await send(() => tambolaService.subHousieAuto(order));
    lockStart();
  });
  onTap(find(root, '#cancelAutoBtn'), 'tbl_menuTap', () => send(() => tambolaService.cancelHousieAuto(tid)));

  return {
    begin(ticketPrice: Amount, order: HousieAutoEntry | undefined): void {
      price = ticketPrice;
      for (const slider of [rounds, tickets]) slider.value = slider.min;
      showTotal();
      lockStart();
      write(find(root, '.autoRounds'), order?.leftRounds ?? 0);
      write(find(root, '.autoTickets'), order?.tickets ?? 0);
    },
  };
}
