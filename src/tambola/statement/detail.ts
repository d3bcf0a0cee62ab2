import { find, make, write } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { translate } from '../../app/texts/texts';
import type { Id } from '../../wire/basics';
import type { ReplyOf } from '../../wire/http';
import type { TambolaPattern } from '../../wire/http/tambola';
import { makeBall } from '../parts/ball';
import { fragmentDialog } from '../parts/controls';
import { getTambolaRanks, PATTERNS } from '../parts/patterns';
import { makeTicket } from '../parts/ticket';
import { counted } from '../parts/words';
import { MOST_TICKETS } from '../room/choice';
import { prizeBands } from './report';

type Detail = ReplyOf<'tambola/getResultDetail.php'>;

/** Shows the balls of a round, and the player's tickets in it. */
export function showStatementMoreModal(rid: Id): void {
  void fragmentDialog(`#${rid} details`, 'icon-list2', 'app_modals/lobby_tbl-statement-more', async (content) => {
    const reply = await ajaxJsonp('tambola/getResultDetail.php', { rid });
    const [balls, tickets] = [reply?.score ?? [], reply?.card ?? []];
    // Should the server tell more tickets than a player can have, the first are shown, and all are counted.
    const shownTickets = tickets.slice(0, MOST_TICKETS).map((ticket) => playedTicket(ticket, balls));
    fill(find(content, '#tblDetailBalls'), balls.map(drawnBall), counted(balls.length, 'ball'));
    fill(find(content, '#tblDetailTickets'), shownTickets, counted(tickets.length, 'ticket'));
  });
}

/** Shows a list and its count, or that there is none. */
function fill(section: HTMLElement, items: HTMLElement[], count: string): void {
  find(section, 'ul').append(...items);
  write(find(section, '.count'), items.length ? count : '');
  find(section, '.no-data').hidden = items.length > 0;
}

const knownPrizes = (prizes: TambolaPattern[] | undefined) =>
  prizes?.filter((prize) => Object.hasOwn(PATTERNS, prize)) ?? [];

/** Colours a ball, or a number on a ticket, by the prizes that it has completed. */
function paint(element: HTMLElement | undefined, prizes: TambolaPattern[]): void {
  if (!element || !prizes.length) return;
  // The number becomes white, to be read on the colours.
  element.classList.add('white');
  element.style.background = prizeBands(prizes);
  element.title = prizes.map((prize) => getTambolaRanks(prize, 'capitalize')).join(', ');
}

/** A ball of the round, coloured by the prizes that it has completed. */
function drawnBall({ num, prize }: Detail['score'][number]): HTMLElement {
  const ball = makeBall(Number(num));
  paint(ball, knownPrizes(prize));
  return make('li', '', ball);
}

/** A ticket of the player with its prizes, each in the colour of the numbers that completed it. */
function playedTicket(
  { ticketID, card, pattern: patterns }: Detail['card'][number],
  balls: Detail['score'],
): HTMLElement {
  const ticket = makeTicket(card);
  const won = knownPrizes(patterns);
  ticket.mark(new Set(balls.map(({ num }) => Number(num))));
  for (const { num, prize } of balls) {
    const completed = won.filter((pattern) => prize?.includes(pattern));
    paint(ticket.cell(Number(num)), completed);
  }

  const badges = won.map((prize) => {
    const badge = make('span', `badge ${prize}`, getTambolaRanks(prize, 'capitalize'));
    badge.style.background = PATTERNS[prize].colour;
    return badge;
  });
  const prizes = won.length ? [make('p', '', translate('Prizes(s) Won'), ...badges)] : [];
  return make('li', '', make('p', '', translate('Ticket #') + ticketID), ticket.element, ...prizes);
}
