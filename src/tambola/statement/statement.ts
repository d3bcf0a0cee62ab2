import { $app } from '../../app/app';
import { find, make, write } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { checkNumCommas, processValue } from '../../app/texts/numbers';
import { localize, translate } from '../../app/texts/texts';
import { dropDown } from '../../lobby/parts/dropDown';
import type { Amount } from '../../wire/basics';
import type { ReplyOf } from '../../wire/http';
import type { TambolaReportItem } from '../../wire/http/tambola';
import { onTapWithSound } from '../parts/controls';
import { lobbyAddress, openTambolaPage } from '../parts/page';
import { picture } from '../parts/pictures';
import { amount, DECIMALS } from '../parts/words';
import { showStatementMoreModal } from './detail';
import { pageText, roundLines, roundTime, statementDays } from './report';
import './statement.css';

/** The page of the rounds that the player has played, a day at a time. */
export async function lb_tblStatement(cid: string): Promise<void> {
  store.set('cid', cid);
  const visit = await openTambolaPage('lobby_tbl-statement');
  if (!visit) return;
  const { root } = visit;
  const days = statementDays(Date.now());
  let shown = { date: days[0]?.key ?? '', page: 1 };
  let lastRequest = 0;

  /**
   * Reads a page of a day. The menu and the page number change only with the answer, so that they still fit the list
   * after a failure.
   */
  async function read(wanted: typeof shown): Promise<void> {
    const request = ++lastRequest;
    const reply = await ajaxJsonp('/tambola/getTambolaReportItems.php', { cid, ...wanted });
    if (!reply || request !== lastRequest) return;
    shown = wanted;
    menu.show(days, shown.date);
    draw(root, shown.page, reply);
  }

  const menu = dropDown<string>((date) => {
    $app.playSound('tbl_toggleSwitch');
    void read({ date, page: 1 });
  });
  menu.show(days, shown.date);
  find(root, '#tblStatementDateBtn').append(menu.element);
  const turnBy = (step: number) => () => read({ ...shown, page: shown.page + step });
  onTapWithSound(find(root, '#tblStatementFooterLeft'), 'tbl_toggleSwitch', turnBy(-1));
  onTapWithSound(find(root, '#tblStatementFooterRight'), 'tbl_toggleSwitch', turnBy(1));
  onTapWithSound(find(root, '#tblStatementBackBtn'), 'toggleSwitch', () =>
    history.length > 1 ? history.back() : location.assign(lobbyAddress()),
  );
  await read(shown);
}

/** Shows a page of a day: its totals and its rounds. */
function draw(root: HTMLElement, page: number, reply: ReplyOf<'/tambola/getTambolaReportItems.php'>): void {
  // An answer may come without totals.
  const [sum, items] = [{ ...reply.sum }, reply.items ?? []];
  const totals = {
    rounds: checkNumCommas(sum.rounds),
    ticketQty: checkNumCommas(sum.ticketQty),
    stake: amount(sum.stake),
    winAmount: amount(sum.winAmount),
    winLoss: signed(sum.winLoss),
  };
  for (const [name, total] of Object.entries(totals)) find(root, `[data-sum="${name}"]`).replaceChildren(total);

  const model = find<HTMLTemplateElement>(root, 'template').content.firstElementChild as HTMLElement;
  find(root, '#tblStatementUl').replaceChildren(
    ...items.map((item) => fill(model.cloneNode(true) as HTMLElement, item)),
  );
  find(root, '.tbl-scroll').scrollTop = 0;
  find(root, '#tblStatementEmpty').hidden = items.length > 0;
  write(find(root, '#tblStatementFooterText'), pageText(page, sum));
  find(root, '#tblStatementFooterLeft').hidden = page <= 1;
  find(root, '#tblStatementFooterRight').hidden = !(page < Number(sum.pages));
}

/** Writes a round into a row of the list. */
function fill(element: HTMLElement, item: TambolaReportItem): HTMLElement {
  const { wins, extraStake } = roundLines(item);
  const extra = [
    ' + ',
    picture('icon_chip', 'tbl-chip'),
    `${amount(extraStake)} (${translate('extra', 'capitalize')})`,
  ];
  const fields = {
    '.name': [String(item.tbName ?? '')],
    '.rid': [`#${item.rid}`],
    '.time': [roundTime(item.time)],
    '.price': [amount(item.price)],
    '.bought': [String(item.ticketQty)],
    '.cost': [amount(item.price * item.ticketQty), ...(extraStake ? extra : [])],
    // The line "no prizes won" has no amount.
    '.wins': wins.map(([title, won]) =>
      won === undefined ? make('p', 'neutral', title) : make('p', '', title, signed(won)),
    ),
    '.net': [signed(item.winLoss)],
  };
  for (const [selector, content] of Object.entries(fields)) find(element, selector).append(...content);
  onTapWithSound(find(element, 'button'), 'tbl_menuTap', () => showStatementMoreModal(item.rid));
  localize(element);
  return element;
}

/** An amount with its sign, in the colour of a win or a loss. */
function signed(value: Amount | undefined): HTMLElement {
  const shown = processValue(Number(value) || 0, DECIMALS);
  return make('b', shown.class, shown.text);
}
