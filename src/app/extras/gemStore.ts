import type { Id } from '../../wire/basics';
import type { ReplyOf, RequestOf } from '../../wire/http';
import { $app } from '../app';
import type { GemPack } from '../contracts/extras';
import { hideDlgCommon, showDlgCommon, yesnoBox } from '../dialogs/dialogs';
import { showNotice } from '../dialogs/notices';
import { make } from '../pages/elements';
import { ajaxJsonp } from '../requests';
import { checkNumCommas, roundDownFixed } from '../texts/numbers';
import { translate } from '../texts/texts';
import { choiceRow, purse } from './choices';

type Order = RequestOf<'setIAPTransaction.php'>;

/** The kind of product by which the service knows packs of gems that are paid with the credit at a club. */
const PAID_WITH_CREDIT = 2;

/** The packs of gems that a club's credit can buy. */
export async function getGemsAPI(cid: Id): Promise<GemPack[] | undefined> {
  return (await ajaxJsonp('getIAPProductions.php', { cid, pType: PAID_WITH_CREDIT }))?.items;
}

/** Shows the packs of gems that the credit of the table's club can buy. */
export async function openStorePopup({ token: { ucid } }: { token: { ucid: Id } }): Promise<void> {
  const packs = await getGemsAPI(ucid);
  if (!packs) return;
  const rows = packs.map((pack) =>
    choiceRow([make('i', 'icon-gem'), make('b', '', checkNumCommas(pack.gems)), priceOf(pack)], () =>
      offer(pack, ucid),
    ),
  );
  await showDlgCommon({ title: 'store' }, { before: ({ body }) => body.replaceChildren(purse(ucid), ...rows) });
}

const priceOf = ({ price }: GemPack) => checkNumCommas(roundDownFixed(price, 2));

async function offer(pack: GemPack, cid: Id): Promise<void> {
  const question = `${translate('Confirm purchase of')} ${pack.gems} ${translate('gems')}? (${priceOf(pack)} ${translate('credits')})`;
  if (!(await yesnoBox(question, 'purchase confirmation'))) return;
  const order = { cid, pid: pack.pid, device: 'web', pType: `${PAID_WITH_CREDIT}` } as const;
  if (await buyGems(order)) await $app.clubInfo.getMyClubInfoApi();
}

let isBuying = false;

/** While one purchase is under way, another one is not sent. */
export async function buyGems(order: Order): Promise<ReplyOf<'setIAPTransaction.php'> | undefined> {
  if (isBuying) return undefined;
  isBuying = true;
  const reply = await bookPurchase(order);
  isBuying = false;
  if (!reply) return undefined;
  showNotice({ msg: 'Gems purchase successful!', class: 'success' });
  void hideDlgCommon();
  return reply;
}

/**
 * Books a purchase, which counts only when the service answers with `errCode` 0. If it doesn't count, the player reads
 * why, and the result is undefined.
 */
export async function bookPurchase(order: Order): Promise<ReplyOf<'setIAPTransaction.php'> | undefined> {
  const reply = await ajaxJsonp('setIAPTransaction.php', order);
  if (!reply || String(reply.errCode) === '0') return reply;
  showNotice({ msg: reply.errMsg || 'errDefault', class: 'error' });
  return undefined;
}
