import { $app } from '../../app/app';
import { yesnoBox } from '../../app/dialogs/dialogs';
import { showNotice } from '../../app/dialogs/notices';
import { sameId } from '../../app/ids';
import { find, make, write } from '../../app/pages/elements';
import { ajaxJsonp, refusalOf } from '../../app/requests';
import { cap } from '../../app/texts/texts';
import type { Id } from '../../wire/basics';
import type { ReplyOf } from '../../wire/http';
import type { TambolaRoom } from '../../wire/http/tambola';
import { onTapWithSound, tabs } from '../parts/controls';
import { PATTERN_KEYS } from '../parts/patterns';
import { tambolaService } from '../parts/tambolaService';
import { makeTicket } from '../parts/ticket';
import { amount, counted } from '../parts/words';
import { autoTab } from './autoTab';
import { countOf } from './choice';
import type { Draw } from './draw';
import { scoreBoard } from './scoreBoard';
import type { Moment, TambolaStage } from './stage';
import { ticketChoice } from './ticketChoice';
import type { Visit } from './visit';

/** The page with the tickets for the coming round, on sale or bought, and beside them the running round to look at. */
export function buyingPage(root: HTMLElement, visit: Visit) {
  const { tid, ucid } = visit;
  const [nextBox, currentBox] = [find(root, '#nextRoundInfoBox'), find(root, '#currentRoundInfo')];
  // The ninety numbers stand in columns of ten.
  const showScore = scoreBoard(root, 10);
  const tickets = ticketChoice(root, visit);
  const auto = autoTab(root, visit, makeWayForAuto);
  const openTab = tabs(find(root, '#tblBuyingTabs'), find(root, '#tblBuyingPanes'), 'tbl_toggleSwitch', (name) => {
    root.dataset.way = name;
  });

  /** What goes on in the room; its `cancelStake` has the tickets that the player has bought. */
  let moment: Moment | undefined;
  /** The round for which the player can buy tickets; undefined without one, or when his choice has to be cleared. */
  let saleRid: Id | undefined;
  /** True while a tap on a button that buys or cancels is still at work. */
  let isBusy = false;

  /** Shows the running round, or the tickets for the coming one. */
  function spectate(isOn: boolean): void {
    root.classList.toggle('spectate', isOn);
    find(root, '#tblPurchasePane').inert = isOn;
    find(root, '#tblSpectatePane').inert = !isOn;
  }
  onTapWithSound(find(root, '#tblMPGShowSpectateBtn'), 'tbl_shwoop', () => spectate(true));
  onTapWithSound(find(root, '#tblMPGShowPurchaseBtn'), 'tbl_shwoop', () => spectate(false));

  /**
   * Lets a tap on a button act, unless another tap is still at work. However it went, the page then shows what the
   * server says.
   */
  function bind(id: string, act: () => Promise<unknown> | undefined): void {
    find(root, id).onclick = async () => {
      const work = isBusy ? undefined : act();
      if (!work) return;
      isBusy = true;
      await work;
      await visit.refresh();
      isBusy = false;
    };
  }

  bind('#purchaseBtn', () => (countOf(tickets.choice()) && !moment?.cancelStake ? buyTicket() : undefined));
  bind('#cancelPurchaseBtn', () => {
    $app.playSound('tbl_menuTap');
    return cancelTickets();
  });

  /** Cancels the tickets that the server has last told of, whether the player or automatic purchase has bought them. */
  async function cancelTickets(): Promise<boolean> {
    const rid = moment?.cancelStake?.tickets?.rid ?? moment?.cancelStake?.rid;
    return rid !== undefined && Boolean(await ajaxJsonp('tambola/cancelTickets.php', { tid, ucid, rid }));
  }

  /**
   * Cancels the tickets of the coming round, if the player agrees: automatic purchase buys its own. False when it may
   * not start.
   */
  async function makeWayForAuto(): Promise<boolean> {
    const question =
      'Your purchased ticket will be canceled. Do you wish to continue starting auto purchase ticket system?';
    return !moment?.cancelStake || (Boolean(await yesnoBox(question)) && cancelTickets());
  }

  async function buyTicket(): Promise<void> {
    $app.playSound('tbl_bet');
    // The player has picked the tickets with these hashes, and leaves the `quick` others to chance.
    const { hashes, quick } = tickets.choice();
    const request = { tid, ucid, num: quick, tickets: [...hashes] };
    // With `false` the player reads as always why a whole purchase is refused, and then what is wrong with each ticket.
    let refused: Partial<ReplyOf<'tambola/buyTickets.php'>> = {};
    const reply = await ajaxJsonp('tambola/buyTickets.php', request, {
      refused(_, answer) {
        refused = answer;
        return false;
      },
    });
    // Even a purchase without an answer may have gone through: a second tap must not repeat it.
    tickets.reset();
    saleRid = undefined;
    for (const item of Object.values((reply ?? refused).items ?? {})) {
      if (refusalOf(item)) showNotice({ msg: item.errMsg || 'errDefault', class: 'error' });
    }
  }

  function showBoxes({ nextStake, stake, cancelStake, lottery, currentRid }: Moment): void {
    const order = cancelStake && tambolaService.runningIn(tid);
    const text = order
      ? `(${counted(order.leftRounds, 'round')} ${cap('of')} ${counted(order.tickets, 'ticket')} ${cap('left')})`
      : `${cap('purchased')} ${counted(cancelStake?.tickets?.tickets?.length, 'ticket')}`;
    write(find(nextBox, '.type'), cap(order ? 'auto' : 'next round'));
    write(find(nextBox, '.text'), text);
    write(find(nextBox, '.rid'), (nextStake ?? stake ?? cancelStake)?.rid ?? 0);
    write(find(currentBox, '.rid'), currentRid ?? '');
    currentBox.classList.toggle('ended', !lottery);
    showFigures(currentBox, lottery?.joinUsers?.length, lottery?.potAmount, lottery?.ticketAmount);
  }

  function showBought({ cancelStake }: Moment): void {
    const bought = cancelStake?.tickets?.tickets ?? [];
    write(find(root, '#purchaseSummary .count'), bought.length);
    find(root, '#tblBoughtTickets').replaceChildren(
      // Tickets that the player has picked himself ("s") are marked.
      ...bought.map(({ card, buyType }) => make('li', buyType === 's' ? 'selected' : '', makeTicket(card).element)),
    );
  }

  return {
    isSpectating: () => root.classList.contains('spectate'),
    disableQuickBuyBtn: () => tickets.lockQuickButtons(true),

    show(next: Moment, stage: TambolaStage | undefined): void {
      moment = next;
      const isBought = stage === 'CANCELSTAKE';
      const order = isBought ? tambolaService.runningIn(tid) : undefined;
      const rid = isBought ? undefined : (next.stake ?? next.nextStake)?.rid;
      root.dataset.form = order ? 'auto' : isBought ? 'bought' : 'sale';
      for (const tab of root.querySelectorAll<HTMLButtonElement>('#tblBuyingTabs button')) {
        tab.disabled = isBought && !(order && tab.value === 'auto');
      }
      // As long as the same round is on sale, the player finds what he has chosen.
      if (!sameId(rid, saleRid)) {
        openTab(order ? 'auto' : isBought ? 'bought' : 'quickBuy');
        tickets.begin(next.info.price, rid !== undefined);
        auto.begin(next.info.price, order);
      }
      saleRid = rid;
      tickets.lockQuickButtons(false);
      spectate(false);
      showBoxes(next);
      showBought(next);
    },

    showDraw({ lottery }: Moment, draw: Draw): void {
      showScore(lottery, draw);
      write(find(currentBox, '.prizesLeft'), lottery ? PATTERN_KEYS.length - draw.won.size : 0);
    },

    updateNextRoundInfo(room: TambolaRoom | undefined): void {
      showFigures(nextBox, room?.nextPlayerAmount, room?.nextPotAmount, room?.nextTicketAmount);
    },
  };
}

function showFigures(box: HTMLElement, players?: number, pool?: number, tickets?: number): void {
  write(find(box, '.players'), counted(players, 'player'));
  write(find(box, '.pool'), amount(pool));
  write(find(box, '.tickets'), counted(tickets, 'ticket'));
}
