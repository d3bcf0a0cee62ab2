import { make } from '../../app/pages/elements';
import type { TicketCard } from '../../wire/http/tambola';

export interface Ticket {
  element: HTMLElement;
  /** Stamps the numbers that are out; `latest` has only just fallen. */
  mark(out: ReadonlySet<number>, latest?: number): void;
  /** The cell of a number; undefined when the ticket doesn't have it. */
  cell(num: number): HTMLElement | undefined;
}

/** Makes a ticket with its numbers; those of 0 are empty cells. */
export function makeTicket(card: TicketCard): Ticket {
  const cells = new Map<number, HTMLElement>();
  const element = make('span', 'tbl-ticket');
  element.style.setProperty('--columns', String(card[0]?.length ?? 9));
  for (const num of card.flat().map(Number)) {
    const cell = num > 0 ? make('span', '', make('b', '', String(num))) : make('span', 'empty');
    if (num > 0) cells.set(num, cell);
    element.append(cell);
  }
  return {
    element,
    cell: (num) => cells.get(num),
    mark(out, latest) {
      for (const [num, cell] of cells) {
        cell.classList.toggle('mark', out.has(num));
        cell.classList.toggle('latest', num === latest);
      }
    },
  };
}
