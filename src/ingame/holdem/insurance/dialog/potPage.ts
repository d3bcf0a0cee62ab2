import { lettersOf } from '../../../../app/helpers/words';
import { sameId } from '../../../../app/ids';
import { make, makeButton, write } from '../../../../app/pages/elements';
import { translate } from '../../../../app/texts/texts';
import { cardPicture, fan } from '../../../../rounds/pictures';
import type { Amount, Card } from '../../../../wire/basics';
import { amountText } from '../../../table/money';
import { cardStyle } from '../../../table/styles';
import type { InsuranceControls, InsuredTable } from '../controls';
import { lowestOddsText, nameOf } from '../notices';
import type { OfferedPot } from '../Offer';
import { numberOf, streetCost } from '../pots';
import {
  canLeaveOut,
  canToggle,
  hasTwoPremiums,
  mandatoryOf,
  type OutGroup,
  oddsOf,
  shownOdds,
  stakeOf,
} from '../premiums';
import { coverSection, figure } from './coverSection';

/** The elements of a pot's page, and what keeps them up to date. */
export interface PotPage {
  parts: HTMLElement[];
  draw(): void;
}

/** The page of a pot: who is in it, which cards cost the leader the pot or split it, and what the insurance costs. */
export function potPage(insurance: InsuranceControls, pot: OfferedPot): PotPage {
  const { table } = insurance;
  const { terms } = pot;
  const chips = (amount: Amount) => amountText(table, amount);
  const boxes = (['lead', 'chop'] as const).flatMap((group) => outBox(insurance, pot, group) ?? []);
  const sections = pot.covers.map(({ part }) => coverSection(insurance, pot, part));
  const total = make('b', 'ins-total');
  const facts = make(
    'div',
    'ins-facts',
    figure('pot', make('b', '', chips(pot.record.pot))),
    figure('investment', make('b', '', chips(stakeOf(pot.record)))),
    figure('total', total),
  );
  const note = make('p', 'ins-note');
  // Where the player can leave out a group, the line keeps its place while it is empty.
  const mandatory = make('p', `ins-mandatory ${canLeaveOut(terms) && boxes.length > 1 ? 'is-expected' : ''}`);

  function noteText(): string {
    const bought = `${chips(streetCost(pot.record))} ${translate('premium')}`;
    const name = nameOf(table, pot.record.targetUid);
    if (pot.isDecided && pot.isOwn) return `${translate('You have purchased')} ${bought}`;
    if (pot.isDecided) {
      return `${name} ${streetCost(pot.record) ? `${translate('purchased')} ${bought}` : translate('gave up insurance')}`;
    }
    if (sections.length) return pot.isOwn ? '' : `${name} ${translate('is buying insurance')}`;
    const why = translate('Insurance is not offered, Mandatory insurance will be purchased for turn card premium.');
    return `${translate('Odds below')} ${lowestOddsText(numberOf(terms.odds.notInsurance))}! ${why}`;
  }

  function draw(): void {
    for (const part of [...boxes, ...sections]) part.draw();
    write(total, chips(pot.isDecided ? streetCost(pot.record) : pot.total));
    write(note, noteText());
    const due = pot.isDecided ? 0 : mandatoryOf(terms, pot.record, pot.choice, pot.isOwn);
    write(mandatory, due ? `${chips(due)} ${translate('premium mandatory insurance will be purchased')}` : '');
  }

  // Where nothing is for sale, the odds stand in the place of the premiums.
  const lowOdds = figure('odds', make('b', '', String(shownOdds(terms, pot.record, pot.choice))));
  lowOdds.classList.add('ins-negative');
  const covers = sections.length ? sections.map(({ element }) => element) : [lowOdds];
  const outs = make('div', 'ins-outs', ...boxes.map(({ element }) => element));
  return { parts: [players(table, pot), outs, facts, ...covers, note, mandatory], draw };
}

/** An element with these cards side by side. */
const cardsOf = (table: InsuredTable, cards: readonly Card[]) =>
  fan(cards.map(({ alias }) => cardPicture(alias, cardStyle(table.gameId))));

/** Lists the leader first, then the others in the pot who have not folded. */
function players(table: InsuredTable, { record }: OfferedPot): HTMLElement {
  const leader = Number(record.targetSeatId);
  const rivals = record.fromSeatId.filter((seatId) => {
    const seat = table.hand.seats[seatId];
    return seatId !== leader && seat?.isPlaying && !seat.isFold;
  });
  const cells = [leader, ...rivals].map((seatId) => {
    const { uid, cards = [] } = table.hand.seats[seatId] ?? {};
    const letters = lettersOf(nameOf(table, uid));
    const name = letters.length > 8 ? `${letters.slice(0, 7).join('')}..` : letters.join('');
    const outs = record.outs.winnerUids.filter((winner) => sameId(winner, uid)).length;
    const standing =
      seatId === leader ? make('b', 'is-lead', translate('lead', 'capitalize')) : make('b', '', `${outs} Outs`);
    return make('li', '', cardsOf(table, cards), make('span', '', name), standing);
  });
  return make('ul', 'ins-players', ...cells);
}

/** The box of a group of outs, to be ticked where the buyer may leave out a group; undefined when it has no cards. */
function outBox(insurance: InsuranceControls, pot: OfferedPot, group: OutGroup) {
  const { terms, record } = pot;
  const cards = group === 'lead' ? record.outs.takeLead : record.outs.chop;
  if (!cards.length) return undefined;
  const title = make(
    'span',
    'ins-group',
    make('b', '', String(cards.length)),
    translate(`${group} outs`, 'capitalize'),
  );
  if (hasTwoPremiums(terms)) {
    title.append(make('span', '', `${translate('odds', 'capitalize')} ${oddsOf(terms, record, cards.length)}`));
  } else if (canLeaveOut(terms)) title.append(make('i', 'icon-tick2'));
  const element = makeButton('', title, cardsOf(insurance.table, cards));
  element.onclick = () => insurance.toggle(pot, group);
  return {
    element,
    draw() {
      element.ariaPressed = String(pot.choice[group]);
      element.disabled = !pot.isOpen || !canToggle(terms, record, pot.choice, group);
    },
  };
}
