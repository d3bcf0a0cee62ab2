import { showNotice } from '../../../app/dialogs/notices';
import { getNickName } from '../../../app/helpers';
import { checkNumCommas, roundDown } from '../../../app/texts/numbers';
import { translate } from '../../../app/texts/texts';
import type { Id } from '../../../wire/basics';
import type { InsuranceAnswer, SettledInsurance } from '../../../wire/insurance';
import type { GameTable } from '../../table/GameTable';
import { amountText } from '../../table/money';
import { numberOf, premiumOf, type Street, streetCost, sumOf, type ToldPot } from './pots';

/** The name under which the player sees somebody at the table. */
export function nameOf(table: GameTable, uid: Id | undefined): string {
  const player = table.seats.byUid(uid)?.player;
  return player ? getNickName(player.name, player.uid, table.selfUid) : '';
}

/** "Main Pot", or "Side Pot#2" and so on. */
export function potName(potId: number): string {
  return potId > 0 ? `${translate('side pot', 'capitalize')}#${potId + 1}` : translate('main pot', 'capitalize');
}

/**
 * Tells what the leader of a pot has bought for it, or that he has given its insurance up. The two premiums, where a
 * table sells them, are one against losing the lead and one against a split.
 */
export function showBuyingInsuranceMsg(
  table: GameTable,
  uid: Id | undefined,
  pot: ToldPot,
  hasTwoPremiums: boolean,
): void {
  const head = `T#${table.tableId}: `;
  const name = nameOf(table, uid);
  const total = hasTwoPremiums ? premiumOf(pot) : streetCost(pot);
  const bought = `${name} ${translate('purchased')} ${amountText(table, total)}`;
  const number = Number(pot.potId) + 1;
  if (!total) showNotice({ msg: `${head}${name} ${translate('gave up insurance')}` });
  else if (hasTwoPremiums) {
    const part = (key: string, amount: unknown) =>
      `${translate(key, 'capitalize')}: ${amountText(table, numberOf(amount))}`;
    const parts = `${part('lead', pot.leadAmount)}, ${part('chop', pot.chopAmount)}`;
    showNotice({ msg: `${head}${potName(number - 1)} - ${bought}\n${parts}`, duration: 'slow' });
  } else {
    const side = `${translate('side pot')}#${number} ${translate('insurance')}`;
    showNotice({ msg: `${head}${bought} ${number > 1 ? side : translate('main pot insurance')}` });
  }
}

/** The time for which the card is seen before its outcome is told. */
const SETTLED_AFTER_MS = 1200;

/** Tells of which players the insurance pays, and of which it doesn't. */
export function showSettledInsuranceMsg(table: GameTable, settled: readonly SettledInsurance[]): void {
  // Besides a premium, the player may have had to insure what the turn's insurance has cost: `mandatoryTurnAmount`.
  const insured = settled.filter((pot) => sumOf(premiumOf(pot), pot.mandatoryTurnAmount) > 0);
  for (const isHit of [true, false]) {
    const outcome = translate(isHit ? 'hit insurance outs! ' : 'missed insurance outs!');
    const pots = insured.filter(({ hit }) => Boolean(Number(hit)) === isHit);
    const lines = new Set(pots.map(({ targetUid }) => `${nameOf(table, targetUid)} ${outcome}`));
    // When no player has this outcome, the text is empty and no notice shows.
    table.scope.after(SETTLED_AFTER_MS, () => showNotice({ msg: [...lines].join('\n'), class: 'success' }));
  }
}

/**
 * Tells why there is no insurance, each reason once. A pot into which a single player has paid goes back to him, and
 * needs no reason.
 */
export function showNoInsuranceReason(pots: readonly ToldPot[], lowestOdds: number): void {
  const shared = pots.filter(({ fromSeatId = [] }) => fromSeatId.length > 1);
  for (const reason of new Set(shared.flatMap(({ noInsuranceReason }) => noInsuranceReason || []))) {
    // The text of this reason ends with the lowest odds at which insurance is sold.
    const limit = reason === '01-00-000' ? ` ${lowestOddsText(lowestOdds)}` : '';
    showNotice({ msg: `${sentence('No insurance offered.')} ${translate(reason)}${limit}`, duration: 'faster' });
  }
}

/** The lowest odds as the player reads them, with one decimal. */
export const lowestOddsText = (odds: number) => checkNumCommas(roundDown(odds, 1).toFixed(1));

/** Translates a sentence that another one follows. In Latin letters it gets a full stop where it has none. */
const sentence = (key: string) => translate(key).replace(/\p{Script=Latin}$/u, '$&.');

/** The texts for refused orders, by the code of the answer. */
const REFUSALS: Record<Street, Partial<Record<number, string>>> = {
  TURN: {
    [-100]: 'You have already purchased this pot.',
    [-101]: 'You have already purchased this pot.',
    [-4]: 'Amount cannot exceed max premium.',
  },
  RIVER: { [-7]: 'Amount cannot exceed max premium.' },
};

/** Tells why an order was refused. For a reason without a text here, the server's words are shown on the river only. */
export function showRefusal(street: Street, { code, msg = '' }: InsuranceAnswer): void {
  const reason = REFUSALS[street][Number(code)];
  if (reason) showNotice({ msg: reason, class: 'error' });
  else if (street === 'RIVER') showNotice({ msg });
}
