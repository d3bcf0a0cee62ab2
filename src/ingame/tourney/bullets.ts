import { $app } from '../../app/app';
import { countDown } from '../../app/countDown';
import { showNotice } from '../../app/dialogs/notices';
import { sameId } from '../../app/ids';
import { translate } from '../../app/texts/texts';
import { bulletChooser } from '../../tourney/parts/bulletChooser';
import type { Handlers } from '../../wire/basics';
import type { BettingEvents } from '../../wire/betting';
import type { SeatedTable } from '../table/SeatedTable';

const succeed = (msg: string) => showNotice({ msg, class: 'success' });

/**
 * The handlers for a player's bullets, the stacks of chips that he may still take. He redeems them when he wants to,
 * and is asked when he has no chips left.
 */
export function bulletEvents(table: SeatedTable): Handlers<BettingEvents> {
  return {
    getBulletRangeRes({ balanceBullets }) {
      if (balanceBullets > 0) showRedeemBullet(table, Number(balanceBullets));
      else showNotice({ msg: 'You have no bullets to redeem!' });
    },

    insufficientChipList({ list, countDownSeconds }) {
      const ownEntry = list.find(({ uid }) => sameId(uid, table.selfUid));
      if (ownEntry) {
        showRedeemBullet(table, Number(ownEntry.balanceBullets), Number(countDownSeconds));
        return;
      }
      const names = list.flatMap(({ uid }) => table.seats.byUid(uid)?.player?.name ?? []).join(', ');
      const msg = `${translate('Waiting for', 'capitalize')} ${names} ${translate('to redeem bullet')}`;
      if (names) showNotice({ msg, duration: 'slow' });
    },

    // Code 81 says that the chips come after this hand, 82 that they are there; a code below 0 refuses them.
    redeemBulletsRes({ code, msg }) {
      if (Number(code) === 81) succeed('Your bullet will be redeemed at the end of this round!');
      else if (Number(code) === 82) {
        table.noteMovedChips();
        succeed('You have successfully redeemed your bullet!');
      } else if (code < 0) showNotice({ msg: msg || 'errDefault', class: 'error' });
    },

    bulletUsed({ forcedRedeem, redeemBullets }) {
      table.noteMovedChips();
      const bullets = `${redeemBullets} ${translate(redeemBullets > 1 ? 'bullets' : 'bullet')}`;
      if (Number(forcedRedeem)) succeed(translate('all your remaining bullets have been redeemed', 'capitalize'));
      else succeed(`${translate('you have successfully redeemed')} ${bullets}!`);
      table.hideDlgRedeemBullet();
    },

    redeemAllBullets() {
      const reached = translate('has reached the level to redeem all bullets. Bullets will automatically be redeemed.');
      succeed(`${translate('tournament', 'capitalize')}#${table.tyid} ${reached}`);
    },
  };
}

/**
 * Asks how many bullets to redeem. When there is more than one of `seconds`, the cross counts them down, and the dialog
 * goes when they are over.
 */
function showRedeemBullet(table: SeatedTable, most: number, seconds = 0): void {
  const intro =
    most > 1 ? 'Please select the number of bullets you wish to redeem' : 'Do you wish to redeem your last bullet?';
  const chooser = bulletChooser({ intro: [intro], most, chipsEach: table.tourneyChips ?? 0 });
  const shown = table.scope.child();
  table.showDlgRedeemBullet(
    { title: 'redeem bullets', btnClass: 'oneButtons', btnOneText: 'redeem' },
    {
      before({ me, body }) {
        body.replaceChildren(chooser.element);
        const cross = me.querySelector('.icon-cross');
        cross?.replaceChildren();
        if (!cross || !(seconds > 1)) return;
        cross.classList.add('no-background');
        countDown(shown, seconds, (left) => {
          cross.textContent = `${Math.max(0, left)}s`;
          if (left <= 0) table.hideDlgRedeemBullet();
        });
      },
      btnOneClick: () => table.redeemBullet(chooser.count),
      onClose() {
        shown.close();
        $app.playSound('menuTap');
      },
      onClosedByApp: () => shown.close(),
    },
  );
}
