import { $app } from '../../../app/app';
import type { ServedTable } from '../../../app/contracts/table';
import { isSet } from '../../../app/flags';
import { isGame, tellsOfBanker } from '../../../app/GameType';
import { getNickName } from '../../../app/helpers';
import { listOf } from '../../../app/lists';
import { make, makeImage } from '../../../app/pages/elements';
import { store } from '../../../app/store';
import { inOwnCurrency } from '../../../app/texts/currencies';
import { checkNumCommas, displayNumber, noOfDecimals, roundTo, roundUpFixed } from '../../../app/texts/numbers';
import { translate } from '../../../app/texts/texts';
import { cardStyle } from '../../../ingame/table/styles';
import { atTable, colouredBy, type Figure, figure, signed } from '../../../rounds/figures';
import { boardOf, familyOf, handOf, playersOf, type RoundPlayer, tierPoints } from '../../../rounds/hands';
import { cardsPicture, handPicture, seatRow } from '../../../rounds/rows';
import type { RoundRecord } from '../../../wire/http/inGame';

type Table = Pick<ServedTable, 'gameId' | 'selfUid' | 'decimal' | 'token'>;
type Detail = RoundPlayer['detail'];

/**
 * The rows of a round for the history at its table: first the round, then each player with his name, hand and result.
 */
export function historyRows(record: Partial<RoundRecord>, table: Table): HTMLElement[] {
  const { gameId } = table;
  const players = playersOf(record);
  const style = cardStyle(gameId);
  const rows = players.map((player) => {
    const { detail } = player;
    const hand = handPicture(handOf(gameId, detail), style, isGame(gameId, 'Masuk11') ? pointsOfTiers(detail) : []);
    return seatRow(player, playerContent(player, table), hand, resultContent(detail, table));
  });
  const top = make('li', 'round-middle', make('b', '', `${translate('round no', 'capitalize')}: #${record.round?.id}`));
  if (familyOf(gameId) === 'poker') top.append(cardsPicture(boardOf(players), style), sums(record, players, table));
  else if (listOf(players[0]?.detail.commonCards).length) top.append(cardsPicture(boardOf(players), style));
  return [top, ...rows];
}

function playerContent({ name, head, detail }: RoundPlayer, { gameId, selfUid }: Table): HTMLElement[] {
  const isBanker = (tellsOfBanker(gameId) || familyOf(gameId) === 'masuk') && isSet(detail.isBanker);
  const notes = [detail.seatName, isBanker && `(${translate('banker', 'capitalize')})`].filter(Boolean).join(' ');
  const shownName = getNickName(name, detail.userID ?? '', selfUid);
  return [photoOf(head), make('div', '', make('b', '', shownName), make('small', '', notes))];
}

/** The photo of a player; without one, a picture that stands for it. */
export function photoOf(head: string | undefined): HTMLElement {
  const src = head ? $app.getHeadUrl(head) : `${$app.gameHtmlPath}dist/images/noPhoto.png`;
  return makeImage(src);
}

const labelled = (key: string, ...content: (Node | string)[]) =>
  make('small', '', `${translate(key, 'capitalize')} `, ...content);

/** Whether the player has bought insurance: `insuranceCon` lists what he has bought. */
const isInsured = ({ insuranceCon }: Detail) => Object.keys(insuranceCon ?? {}).length > 0;

/** The pot, and what the house made of the insurance. */
function sums({ pot }: Partial<RoundRecord>, players: RoundPlayer[], { gameId, decimal }: Table): HTMLElement {
  const write = atTable(decimal);
  const line = make('div', 'sums');
  if (!isGame(gameId, 'BankerPoker')) line.append(labelled('pot_label', make('b', '', pot == null ? '-' : write(pot))));
  if (players.some(({ detail }) => isInsured(detail))) {
    const paid = players.reduce((sum, { detail }) => sum + Number(detail.insurance ?? 0), 0);
    line.append(labelled('ins_label', figure(-roundTo(paid, 2), write)));
  }
  return line;
}

/**
 * What a player has won or lost; at the games of `tellsOfBanker`, with his side bets apart. Ceme pot and domino qq
 * round it up.
 */
function resultContent(detail: Detail, table: Table): HTMLElement[] {
  const { gameId, decimal } = table;
  const money = (amount: Figure) => figure(amount, atTable(decimal));
  if (tellsOfBanker(gameId)) {
    // The record tells the banker's whole result in the field that has the side bets of the others.
    if (isSet(detail.isBanker)) return [money(detail.sideWinAfTax)];
    return [money(detail.bankerWinAfTax), labelled('side bet', money(detail.sideWinAfTax ?? 0))];
  }
  switch (familyOf(gameId)) {
    case 'poker':
      return [money(detail.win), ...(isInsured(detail) ? [labelled('ins_label', money(detail.insurance))] : [])];
    case 'domino':
      return [figure(detail.win, (size) => checkNumCommas(roundUpFixed(size, decimal)))];
    default:
      return [
        ...pointsContent(gameId, detail),
        money(detail.win),
        make('small', 'local', ownAmount(detail.win, table)),
      ];
  }
}

/**
 * The points that a player has won and lost, at games of the masuk family with three tiers. The record has them in
 * `other`, against each opponent; without any, nothing is shown.
 */
function pointsContent(gameId: number, detail: Detail): HTMLElement[] {
  if (!isGame(gameId, 'Masuk2', 'Masuk5', 'Masuk7', 'Masuk11') || !listOf(detail.other).length) return [];
  const tiers = tierPoints(detail);
  const total = tiers.reduce((sum, tier) => sum + tier, 0);
  const unit = translate(Math.abs(total) === 1 ? 'pt' : 'pts', 'capitalize');
  // Three tiers and their sum: "-1 / -1 / +3 = +1 Pt". Those of 13 cards stand below its cards.
  const pointsByTier = isGame(gameId, 'Masuk11')
    ? []
    : tiers.flatMap((tier, index) => [figure(tier, String), index < 2 ? ' / ' : ' = ']);
  return [make('small', '', ...pointsByTier, colouredBy(total, `${signed(total, String)} ${unit}`))];
}

/**
 * The points for each tier of 13 cards, which stand below its cards. A claimed hand (`isCombo`) wins as a whole, so
 * its tiers without points stay empty.
 */
function pointsOfTiers(detail: Detail): (HTMLElement | string)[] {
  return tierPoints(detail).map((tier) => (isSet(detail.isCombo) && !tier ? '' : figure(tier, String)));
}

/**
 * Writes an amount in the player's currency, by the exchange rates of this table: the stored ones may be those of
 * another table.
 */
function ownAmount(win: Figure, { token }: Table): string {
  const code = token.userExCode ?? store.get('userExCode');
  if (!code || win == null) return '';
  const amount = inOwnCurrency(win, token);
  return `${code} ≈ ${checkNumCommas(displayNumber(amount, noOfDecimals(Math.abs(amount), 2)))}`;
}
