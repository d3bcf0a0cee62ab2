import { finder, make, makeButton, write } from '../../../../app/pages/elements';
import { initialPage } from '../../../../app/pages/fragments';
import { localize, translate } from '../../../../app/texts/texts';
import { writeFields } from '../../../../ctrl/inGame/fields';
import { cardPicture, fan } from '../../../../rounds/pictures';
import { canvasBox } from '../../../canvas/application';
import { placeInsurance } from '../../../canvas/tableModal';
import { cardStyle } from '../../../table/styles';
import type { InsuranceControls } from '../controls';
import { potName } from '../notices';
import type { Offer, OfferedPot } from '../Offer';
import { premiumOf } from '../pots';
import { type PotPage, potPage } from './potPage';
import './insurance.css';

/**
 * The time after the page of a pot has come up in which a tap decides nothing: it was meant for what was there before.
 */
const NO_TAP_MS = 400;

/**
 * Makes the dialog of one table: the time, the board, and a page for each pot. Undefined when its markup could not be
 * had, or the table has closed meanwhile.
 */
export async function openDialog(insurance: InsuranceControls): Promise<{ draw(): void } | undefined> {
  const { table } = insurance;
  const model = await initialPage('insurance', 'dist/html/game_insurance.html');
  if (!model || table.isDestroyed) return undefined;
  const dialog = model.cloneNode(true) as HTMLElement;
  const find = finder<HTMLButtonElement>(dialog);
  const [left, right, minimize, extend] = [
    find('.btn-left'),
    find('.btn-right'),
    find('.btn-one'),
    find('.ins-extend'),
  ];
  dialog.id = `game-table-modal-${table.tableId}`;
  canvasBox.append(dialog);
  table.scope.add(() => dialog.remove());
  placeInsurance(table);

  /** The page that is open, and the time when it came up (ms). */
  let shown: { pot: OfferedPot; page: PotPage; tabs: Map<OfferedPot, HTMLButtonElement>; since: number } | undefined;

  const decide = (action: 'confirm' | 'cancel') => () => {
    if (shown && Date.now() - shown.since >= NO_TAP_MS) insurance.buyInsuranceByPot(shown.pot, action);
  };
  left.onclick = decide('cancel');
  right.onclick = decide('confirm');
  for (const button of [minimize, find('.icon-arrow-left')]) button.onclick = () => insurance.show(false);
  extend.onclick = () => insurance.extend();
  dialog.onkeydown = ({ key }) => key !== 'Escape' || insurance.show(false);

  /** Puts the page of this pot into the dialog. */
  function turnTo(offer: Offer, pot: OfferedPot) {
    localize(dialog);
    const cards = [0, 1, 2, 3, 4].map((slot) => cardPicture(table.hand.board[slot]?.alias, cardStyle(table.gameId)));
    find('.ins-board').replaceChildren(fan(cards));
    const tabs = new Map(offer.shown.map((each) => [each, tabOf(each, () => insurance.turnTo(each))]));
    find('.nav').replaceChildren(...tabs.values());
    const page = potPage(insurance, pot);
    find('.ins-page').replaceChildren(...page.parts);
    find('.modal-body').scrollTop = 0;
    return { pot, page, tabs, since: Date.now() };
  }

  function draw(): void {
    const { offer, extension, secondsLeft } = insurance;
    const pot = insurance.isShown ? offer?.active : undefined;
    dialog.hidden = !pot;
    if (!offer || !pot) {
      shown = undefined;
      return;
    }
    if (shown?.pot !== pot) shown = turnTo(offer, pot);
    shown.page.draw();
    for (const [each, tab] of shown.tabs) {
      const outcome = premiumOf(each.record) ? 'is-bought' : 'is-given-up';
      tab.className = `nav-link ${each === pot ? 'active' : ''} ${each.isDecided ? outcome : ''}`;
      tab.ariaSelected = String(each === pot);
      // A buyer can't go back to a pot that he has decided.
      tab.disabled = each.isOwn && each.isDecided;
    }
    writeFields(find('.modal-header'), {
      round: `H#${table.gameInfo?.roundId ?? ''}`,
      time: secondsLeft === undefined ? '' : `${secondsLeft}s`,
    });
    dialog.classList.toggle('is-late', secondsLeft !== undefined && secondsLeft <= 5);
    extend.hidden = !extension || !offer.open.length || secondsLeft === 0;
    if (extension)
      writeFields(extend, { seconds: `+ ${extension.sec}s`, gems: extension.gem ? `${extension.gem}` : '' });

    find('.modal-footer').className = `modal-footer ${pot.isOpen ? 'twoButtons' : 'oneButtons'}`;
    // Where no premium can be bought, there is nothing to give up.
    write(left, translate(pot.covers.length ? 'give up' : 'close'));
    write(minimize, translate('minimize'));
    left.disabled = pot.isSent;
    right.disabled = pot.isSent || !premiumOf(pot.choice);
  }

  return { draw };
}

function tabOf({ record: { potId } }: OfferedPot, onclick: () => void): HTMLButtonElement {
  const tab = makeButton('', make('span', `ins-chips pot${potId + 1}`), potName(potId));
  return Object.assign(tab, { role: 'tab', onclick });
}
