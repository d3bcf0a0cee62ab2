import { $app } from '../../app/app';
import { make, makeButton, makeImage } from '../../app/pages/elements';
import { currentClub } from '../../app/pages/screens';
import { store } from '../../app/store';
import { cap, fill, translate, type Values } from '../../app/texts/texts';
import type { Id, Numeric } from '../../wire/basics';
import type { Tourney, TourneyPrice } from '../../wire/tourney';
import { getBuyIn, getPrize, getSpeed } from '../words/format';
import './tourney.css';

/* Small things that the views of tournaments share. */

export type Content = Node | string;

export const icon = (name: string) => make('i', `icon-${name}`);
export const chips = (amount: string) => make('span', 'chips', icon('chip3'), ' ', amount);
/** A short text in a rounded frame; nothing where the text is empty. */
export const pill = (text: string, kind = '') => (text ? make('span', `pill ${kind}`, text) : '');

const TICKET = '<img class="ticket" src="dist/images/lobby_tourney/target-ticket.png" alt="">';

/** A text of ours that has markup; "(+icon+)" in it is a ticket. The values stay text. */
export function marked(key: string, values: Values = {}): HTMLElement {
  const element = make('span');
  element.innerHTML = fill(translate(key).replaceAll('(+icon+)', TICKET), values);
  return element;
}

export function button(className: string, onPress: () => void, ...content: Content[]): HTMLButtonElement {
  const element = makeButton(className, ...content);
  element.onclick = onPress;
  return element;
}

export const photo = (head: string | undefined) => makeImage($app.getHeadUrl(head || '/images/defaultHead.png'));

/** A row of `all` bullets, of which the first `full` are filled and the others are outlines. */
export const bulletIcons = (full: number, all: number) =>
  make('span', 'bullets', ...Array.from({ length: all }, (_, n) => icon(n < full ? 'bullet2' : 'bullet')));

/**
 * The price of an entry, also in the player's currency where he wants it. `currentLv` is given for a re-entry: the
 * level that the tournament has reached, on which the price may depend.
 */
export function buyIn(price: TourneyPrice, currentLv?: Numeric): HTMLElement {
  const { text, local } = getBuyIn(price, currentLv);
  return make('span', 'buy-in', chips(text), ' ', make('span', 'local', local));
}

export const prizePill = (tourney: Tourney) => pill(translate(getPrize(tourney).name), 'gold');
export const speedPill = ({ speed }: Tourney) => pill(cap(getSpeed(speed)));

export function table(className: string, headings: Content[], rows: Content[][]): HTMLTableElement {
  const row = (tag: 'th' | 'td', cells: Content[]) => make('tr', '', ...cells.map((cell) => make(tag, '', cell)));
  const body = make('tbody', '', ...rows.map((cells) => row('td', cells)));
  return make('table', `tn-table ${className}`, make('thead', '', row('th', headings)), body);
}

/**
 * Makes a function that fills an element anew, but only when the facts that it shows have changed: otherwise the player
 * would lose the focus, and what he is just pressing.
 */
export function whenChanged(element: Element) {
  let shown: string | undefined;
  return (facts: unknown, draw: () => Content[]): void => {
    const next = JSON.stringify(facts);
    if (next !== shown) element.replaceChildren(...draw());
    shown = next;
  };
}

/** The address of an event's page. The router expects the last part, whether the event is over; the page ignores it. */
export const eventRoute = (tyid: Id, isCompleted = false) =>
  `#/tournament/tournament_event/${currentClub()}/${encodeURIComponent(tyid)}/${Number(isCompleted)}`;

export const selfUid = () => store.get('gameUser')?.userID;
