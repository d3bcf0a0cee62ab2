import type { LoginReply } from '../../wire/http/session';
import { $app } from '../app';
import { showDlgCommon } from '../dialogs/dialogs';
import { initialPage } from '../pages/fragments';
import { operatorMarkup } from '../pages/operatorMarkup';
import { screenName } from '../pages/screens';
import { ajaxJsonp } from '../requests';
import { checkNumCommas, commasToNumber } from '../texts/numbers';
import { wait } from '../wait';

/** Shows the notice of the operator after a login, and then the daily reward. */
export function loginNotice({ popupMsg, addGem }: LoginReply): void {
  const giveGems = () => {
    if (Number(addGem) > 0) void receiveGem(Number(addGem));
  };
  if (!popupMsg) {
    giveGems();
    return;
  }
  showDlgCommon(
    {
      title: 'game notice',
      content: `<div class="jsContent">${operatorMarkup(popupMsg)}</div>`,
      btnClass: 'oneButtons',
      btnOneText: 'dismiss',
    },
    { onClose: giveGems },
  );
}

const REWARD_DELAY_MS = 1000;

/**
 * Offers the daily reward after a second. Without a partner's launch, it does so only if the page with the club's games
 * is open by then.
 */
export async function receiveGem(amount: number): Promise<void> {
  const [page] = await Promise.all([
    initialPage('receiveGems', 'dist/html/app_modals/lobby_receive-gems-modal.html'),
    wait(REWARD_DELAY_MS),
  ]);
  // A launch by a partner may lead past the page with the club's games, straight to one of them.
  if (!page || (!$app.partnerLaunch && screenName() !== 'gamelist')) return;
  showDlgCommon(
    { title: 'daily reward', content: page.outerHTML, btnClass: 'oneButtons', btnOneText: 'collect gems' },
    {
      before({ body }) {
        const shown = body.querySelector('#rewardsAddGems');
        if (shown) shown.textContent = checkNumCommas(amount);
      },
      async btnOneClick() {
        if (await ajaxJsonp('setDailyGem.php', {})) countUp(amount);
      },
    },
  );
}

/** The time between two numbers while the gems rise. */
const STEP_MS = 15;
const MOST_STEPS = 100;

/** Lets the gems in the header rise by an amount. */
function countUp(amount: number): void {
  const balance = document.querySelector('#player-gems');
  if (!balance) return;
  let shown = Number(commasToNumber(balance.textContent));
  const target = shown + amount;
  const step = Math.ceil(amount / MOST_STEPS);
  const timer = setInterval(() => {
    shown = Math.min(shown + step, target);
    balance.textContent = checkNumCommas(shown);
    if (shown === target) clearInterval(timer);
  }, STEP_MS);
}
