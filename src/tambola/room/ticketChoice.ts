import { find, make, makeButton, write } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import type { Amount } from '../../wire/basics';
import type { ReplyOf } from '../../wire/http';
import { onTapWithSound, pager } from '../parts/controls';
import { makeTicket } from '../parts/ticket';
import { amount } from '../parts/words';
import { type Choice, countOf, NOTHING, toggled } from './choice';
import type { Visit } from './visit';

/** The numbers of tickets that can be chosen with one tap. */
const QUICK_COUNTS = [1, 2, 4, 6, 12, 24];
const OFFERED_TICKETS = 48;
const TICKETS_ON_A_PAGE = 8;

/** A ticket that can be chosen: `card` has its numbers, and it is bought by its `hash`. */
type Offer = ReplyOf<'tambola/randomTickets.php'>['tickets'][number];

/** The two ways to choose tickets, by how many they are or one by one, and what the choice costs. */
export function ticketChoice(root: HTMLElement, { tid }: Visit) {
  let choice = NOTHING;
  let price = 0;
  let lastRequest = 0;
  let isQuickLocked = false;
  /** The buttons of the tickets in sight, by hash. */
  let offered = new Map<string, HTMLElement>();

  const quickButtons = QUICK_COUNTS.map((quick) => {
    const cost = make('small');
    const button = makeButton('tbl-quick', make('b', '', String(quick)), quick > 1 ? ' TICKETS' : ' TICKET', cost);
    onTapWithSound(button, 'tbl_toggleSwitch', () => choose({ ...choice, quick }));
    return { quick, button, cost };
  });
  find(root, '#quickBuyTab').append(...quickButtons.map(({ button }) => button));

  const showOffers = pager<Offer>(find(root, '#tblSelectionTabs'), TICKETS_ON_A_PAGE, (offers) => {
    offered = new Map(offers.map((offer) => [offer.hash, offerButton(offer)]));
    find(root, '#tblSelectionCon').replaceChildren(...offered.values());
    choose(choice);
  });
  onTapWithSound(find(root, '#tblRefreshBtn'), 'tbl_toggleSwitch', () => setRandomTicket(false));
  onTapWithSound(find(root, '#resetTicketBtn'), 'tbl_menuTap', () => choose(NOTHING));

  function offerButton({ hash, card }: Offer): HTMLElement {
    const element = makeButton('', makeTicket(card).element);
    onTapWithSound(element, 'tbl_open', () => choose(toggled(choice, hash)));
    return element;
  }

  function choose(next: Choice): void {
    choice = next;
    const count = countOf(choice);
    for (const [hash, element] of offered) element.ariaPressed = String(choice.hashes.includes(hash));
    for (const { quick, button, cost } of quickButtons) {
      // Whoever has chosen tickets resets his choice first.
      button.disabled = isQuickLocked || count > 0;
      button.ariaPressed = String(quick === choice.quick);
      write(cost, amount(quick * price));
    }
    const buy = find(root, '#purchaseBtn');
    write(find(buy, '.count'), count || '');
    write(find(buy, '.cost'), count ? amount(count * price) : '');
    buy.ariaDisabled = String(!count);
  }

  /** Offers other tickets. Those chosen from an earlier offer stay chosen. */
  async function setRandomTicket(quiet: boolean): Promise<void> {
    const request = ++lastRequest;
    showOffers([]);
    const reply = await ajaxJsonp('tambola/randomTickets.php', { tid, num: OFFERED_TICKETS }, { hidesProgress: quiet });
    if (request === lastRequest) showOffers(reply?.tickets ?? []);
  }

  return {
    choice: () => choice,
    reset: () => choose(NOTHING),

    /** Locks the buttons that choose a number of tickets, or frees them again. */
    lockQuickButtons(isLocked: boolean): void {
      isQuickLocked = isLocked;
      choose(choice);
    },

    /** Clears the choice and, with `isOnSale`, offers other tickets to pick from. */
    begin(ticketPrice: Amount, isOnSale: boolean): void {
      price = ticketPrice;
      choose(NOTHING);
      if (isOnSale) void setRandomTicket(true);
    },
  };
}
