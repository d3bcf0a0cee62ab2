import { $app } from '../../app/app';
import { sameId } from '../../app/ids';
import { find, write } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { makeBall } from '../parts/ball';
import { onTapWithSound } from '../parts/controls';
import { makeTicket } from '../parts/ticket';
import { amount } from '../parts/words';
import { FIGURES, Figure } from './Figure';
import type { ExtraBet } from './stage';
import type { Visit } from './visit';

/** The most balls that a player may buy in a round. */
const REVEALS = 3;
/** The time for a ball to drop, before the next one can be bought. */
const DROP_MS = 700;
/** The time for the player to see that the last ball did not help. */
const LOST_MS = 2000;
/** The time for the player to look at his win. */
const WON_MS = 3000;
/** The time after a tap for which the page may outlast the offer: for a late answer, and a look at the win. */
const STAY_MS = 13_000;
/** The time in which the amount of a win counts up from 0. */
const COUNT_MS = 1000;
const COUNT_STEP_MS = 40;

/** The page of the second chance: up to three more balls, each paid for, to fill a ticket that is one number short. */
export function extraBetPage(root: HTMLElement, { tid, ucid, scope, refresh }: Visit) {
  const slots = [...root.querySelectorAll<HTMLElement>('.tbl-slot')];
  const revealButton = find<HTMLButtonElement>(root, '#revealBtn');
  const giveUpButton = find<HTMLButtonElement>(root, '#giveUpBtn');
  const logo = new Figure(find(root, '.tbl-logo-figure'), FIGURES.secondChance, scope);
  const verdict = new Figure(find(root, '.tbl-verdict'), FIGURES.banners, scope);
  let offer: ExtraBet | undefined;
  /** The numbers of the balls that the player has bought. */
  let revealed: number[] = [];
  /** True while the player buys a ball, or gives up. */
  let isBusy = false;
  /** The time of the last tap that bought a ball or gave up, in ms. */
  let tappedAt = 0;

  function showSlots(): void {
    // In the middle lies the ball that has just come, and afterwards the place of the next one.
    const centre = Math.min(revealed.length, isBusy ? revealed.length - 1 : REVEALS - 1);
    for (const [index, slot] of slots.entries()) {
      const num = revealed[index];
      const side = ['center', 'right', 'left'][(index - Math.max(centre, 0) + REVEALS) % REVEALS];
      slot.className = `tbl-slot ball-${side}`;
      if (slot.textContent !== String(num ?? '?')) slot.replaceChildren(num ? makeBall(num) : '?');
    }
  }

  /**
   * Locks or frees the buttons. No more balls can be bought once the missing number is out, or after the third ball.
   */
  function lock(isLocked: boolean): void {
    const isDecided = revealed.length >= REVEALS || revealed.includes(Number(offer?.leftNum));
    revealButton.ariaDisabled = String(isLocked || isDecided);
    giveUpButton.ariaDisabled = String(isLocked);
  }

  /** Lets a tap on a button act. Both buttons stay locked until the server has told what came of it. */
  function bind(button: HTMLButtonElement, act: () => Promise<unknown>): void {
    onTapWithSound(button, 'tbl_menuTap', async () => {
      if (button.ariaDisabled === 'true') return;
      isBusy = true;
      tappedAt = Date.now();
      lock(true);
      await act();
      isBusy = false;
      await refresh();
    });
  }
  bind(revealButton, betExtraBet);
  bind(giveUpButton, () => ajaxJsonp('tambola/giveup.php', { tid }));

  async function betExtraBet(): Promise<void> {
    const reply = offer && (await ajaxJsonp('tambola/extraBet.php', { tid, ucid, rid: offer.rid }));
    if (!reply?.ball) return;
    const hasWon = reply.winAmount > 0;
    const isLast = revealed.push(Number(reply.ball)) >= REVEALS;
    showSlots();
    $app.playSound('tbl_ballDrop');
    if (hasWon) {
      root.querySelector('.glow')?.classList.replace('glow', 'mark');
      doCountUp(find(root, '.tbl-won'), Number(reply.winAmount));
      $app.playSound('tbl_winTambola');
    }
    if (hasWon || isLast) void verdict.play(hasWon ? 'Win' : 'Fail');
    await new Promise<void>((done) => scope.after(hasWon ? WON_MS : isLast ? LOST_MS : DROP_MS, done));
  }

  function doCountUp(element: HTMLElement, total: number): void {
    let passed = 0;
    const stop = scope.every(COUNT_STEP_MS, () => {
      passed += COUNT_STEP_MS;
      write(element, `+ ${amount(total * Math.min(passed / COUNT_MS, 1))}`);
      if (passed >= COUNT_MS) stop();
    });
  }

  return {
    /** True while the player waits for what his tap brings, or looks at it, but for `STAY_MS` at most. */
    isAwaited: () => isBusy && Date.now() < tappedAt + STAY_MS,

    show(next: ExtraBet): void {
      // The logo sways for as long as the page shows.
      if (!sameId(next.rid, offer?.rid)) void logo.play('SecondChance', true);
      offer = next;
      // While the player buys a ball or gives up, this answer is old: the one that follows will know more.
      if (isBusy) return;
      revealed = (next.bet ?? []).map(({ ball }) => Number(ball));
      write(find(root, '.winamount'), amount(next.prizeAmount));
      write(find(root, '.price'), amount(next.chips));
      write(find(root, '.tbl-won'), '');
      const ticket = makeTicket(next.card);
      const leftNum = Number(next.leftNum);
      const marked = new Set(next.card.flat().map(Number));
      marked.delete(leftNum);
      ticket.mark(marked);
      ticket.cell(leftNum)?.classList.add('glow');
      find(root, '#extraBetTicketSec').replaceChildren(ticket.element);
      showSlots();
      lock(false);
    },

    /** Stops the page's animations, when another page is shown. */
    stop(): void {
      offer = undefined;
      logo.stop();
      verdict.stop();
    },
  };
}
