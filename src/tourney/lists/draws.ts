import { $app } from '../../app/app';
import { withProgress } from '../../app/dialogs/progress';
import { getOSType } from '../../app/helpers';
import { make } from '../../app/pages/elements';
import { currentClub } from '../../app/pages/screens';
import { exchangeRate, inOwnCurrency, inTableCurrency } from '../../app/texts/currencies';
import { checkNumCommas, roundDown, roundUp } from '../../app/texts/numbers';
import { translate, upper } from '../../app/texts/texts';
import { formatNumber, isForeign } from '../../lobby/parts/amounts';
import { flagOf } from '../../lobby/parts/currencyBar';
import type { Id } from '../../wire/basics';
import type { Tourney } from '../../wire/tourney';
import { ask } from '../parts/ask';
import { button, icon } from '../parts/pieces';
import { setTableBg } from '../words/rows';
import { isEntered } from '../words/stages';

/* Tournaments whose prize is drawn by lot: a card in the list, and the pop-up in which the player registers. */

/** The background of a tournament's card or, with the prefix "p", of the prize in its pop-up: the dearer, the finer. */
const picture = ({ buyIn }: Tourney, prefix: string) =>
  `url(dist/images/variation-img/spng/${prefix}${Math.min(3, setTableBg(Number(buyIn)))}.png)`;

const money = (amount: string, { tbExCode = '' }: Tourney) =>
  tbExCode === 'USD' ? `$${amount}` : `${tbExCode} ${amount}`;

/** A label and an amount, with the same amount in the player's own currency below it if `local` is given. */
function figure(className: string, label: string, amount: string, local: string | false): HTMLElement {
  return make('span', className, make('small', '', label), make('b', '', amount), make('span', 'local', local || ''));
}

/** The buy-in and the greatest prize; with `isLocal` in the player's own currency as well. */
function figures(tourney: Tourney, isLocal: boolean) {
  const { buyIn, maxPrize = 0, userExCode } = tourney;
  const localText = (amount: string) => isLocal && `${userExCode} ≈ ${amount}`;
  return {
    cost: figure(
      'cost',
      upper('buy-in'),
      money(checkNumCommas(buyIn), tourney),
      localText(checkNumCommas(roundUp(inOwnCurrency(buyIn, tourney), 0))),
    ),
    prize: figure(
      'most',
      translate('Win Up to'),
      money(formatNumber(maxPrize), tourney),
      localText(formatNumber(inOwnCurrency(maxPrize, tourney))),
    ),
  };
}

/** The card that stands in the list for a tournament whose prize is drawn by lot. */
export function drawCard(tourney: Tourney, onChoose: () => void): HTMLElement {
  const { cost, prize } = figures(tourney, isForeign(tourney));
  const name = make('span', 'name', make('i', flagOf(tourney.tbExCode)), make('b', '', tourney.name));
  const card = button(
    'draw-card click-resize',
    onChoose,
    name,
    make('span', 'count', icon('user2'), ` ${tourney.players}`),
    cost,
    prize,
  );
  card.title = tourney.name ?? '';
  card.style.backgroundImage = picture(tourney, '');
  return card;
}

/**
 * Opens the pop-up in which the player registers for a tournament whose prize is drawn by lot, or unregisters. Resolves
 * with an object when he has done so, and with undefined when not. `cloneTYID` is a further tournament of this kind,
 * which opens because this one is full.
 */
export async function offerDraw(tyid: Id): Promise<{ cloneTYID?: Id } | undefined> {
  const address = location.hash;
  const tourney = await withProgress($app.gameList.getTourneyDetail(tyid));
  if (!tourney) return undefined;
  const { tbExCode, userExCode } = tourney;
  const hasOtherCurrency = userExCode !== undefined && tbExCode !== userExCode;
  const credit = $app.clubInfo.getClubInfoById(currentClub())?.credit ?? 0;
  const wholeText = (amount: number) => checkNumCommas(roundDown(amount, 0));
  const tableCredit = hasOtherCurrency ? inTableCurrency(credit, tourney) : credit;
  const { cost, prize } = figures(tourney, hasOtherCurrency);
  prize.style.backgroundImage = picture(tourney, 'p');
  const balance = figure(
    '',
    upper('current balance'),
    money(wholeText(tableCredit), tourney),
    hasOtherCurrency && `${userExCode} ≈ ${wholeText(credit)}`,
  );
  const note = exchangeRate(tourney) === 1 ? '' : make('p', 'soft', translate('buyInCurrencyDisclaimer'));
  const body = make('div', 'draw-offer', prize, cost, balance, note);
  const hasEntered = isEntered(tourney);
  const entry = { tyid, bullet: tourney.bullets, ucid: currentClub(), dv: getOSType() };
  const buttons = {
    btnClass: 'twoButtons',
    btnLeftText: 'close',
    btnRightText: hasEntered ? 'unregister' : 'register',
  } as const;

  // After a refusal the tournament is offered again. With `reportPlayerSection`, a tap outside closes the dialog.
  while (
    location.hash === address &&
    (await ask({ title: tourney.name, body, ...buttons, reportPlayerSection: true }))
  ) {
    const reply = hasEntered
      ? (await $app.gameList.unRegisterTourneyAPI(entry)) && {}
      : await $app.gameList.registerTourneyAPI(entry);
    if (reply) return reply;
  }
  return undefined;
}
