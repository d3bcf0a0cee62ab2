import { $app } from '../../../app/app';
import type { ServedTable } from '../../../app/contracts/table';
import { isSet } from '../../../app/flags';
import { GameType, isGame, tellsOfBanker } from '../../../app/GameType';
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

/** A round as those at its table look it up: with names, and with what everybody won and lost. */
export function historyRows(record: Partial<RoundRecord>, table: Table): HTMLElement[] {
  const { gameId } = table;
  const players = playersOf(record);
  const style = cardStyle(gameId);
  const rows = players.map((player) => {
    const { detail } = player;
    const hand = handPicture(handOf(gameId, detail), style, isGame(gameId, 'Masuk11') ? pointsOfTiers(detail) : []);
    return seatRow(player, who(player, table), hand, result(detail, table));
  });
  const top = make('li', 'round-middle', make('b', '', `${translate('round no', 'capitalize')}: #${record.round?.id}`));
  if (familyOf(gameId) === 'poker') top.append(cardsPicture(boardOf(players), style), sums(record, players, table));
  else if (listOf(players[0]?.detail.commonCards).length) top.append(cardsPicture(boardOf(players), style));
  return [top, ...rows];
}

function who({ name, head, detail }: RoundPlayer, { gameId, selfUid }: Table): HTMLElement[] {
  const isBanker = (tellsOfBanker(gameId) || familyOf(gameId) === 'masuk') && isSet(detail.isBanker);
  const notes = [detail.seatName, isBanker && `(${translate('banker', 'capitalize')})`].filter(Boolean).join(' ');
  const known = getNickName(name, detail.userID ?? '', selfUid);
  return [photoOf(head), make('div', '', make('b', '', known), make('small', '', notes))];
}

export function photoOf(head: string | undefined): HTMLElement {
  const src = head ? $app.getHeadUrl(head) : `${$app.gameHtmlPath}dist/images/noPhoto.png`;
  return makeImage(src);
}

const labelled = (key: string, ...content: (Node | string)[]) =>
  make('small', '', `${translate(key, 'capitalize')} `, ...content);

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

function result(detail: Detail, table: Table): HTMLElement[] {
  const { gameId, decimal } = table;
  const money = (amount: Figure) => figure(amount, atTable(decimal));
  if (tellsOfBanker(gameId)) {
    if (isSet(detail.isBanker)) return [money(detail.sideWinAfTax)];
    return [money(detail.bankerWinAfTax), labelled('side bet', money(detail.sideWinAfTax ?? 0))];
  }
  switch (familyOf(gameId)) {
    case 'poker':
      return [money(detail.win), ...(isInsured(detail) ? [labelled('ins_label', money(detail.insurance))] : [])];
    case 'domino':
      return [figure(detail.win, (size) => checkNumCommas(roundUpFixed(size, decimal)))];
    default:
      return [...points(gameId, detail), money(detail.win), make('small', 'local', ownAmount(detail.win, table))];
  }
}

/** The points of games that count them by tier. */
function points(gameId: number, detail: Detail): HTMLElement[] {
  if (!isGame(gameId, 'Masuk2', 'Masuk5', 'Masuk7', 'Masuk11') || !listOf(detail.other).length) return [];
  const tiers = tierPoints(gameId, detail);
  const total = tiers.reduce((sum, tier) => sum + tier, 0);
  const unit = translate(Math.abs(total) === 1 ? 'pt' : 'pts', 'capitalize');
  const each = isGame(gameId, 'Masuk11')
    ? []
    : tiers.flatMap((tier, at) => [figure(tier, String), at < 2 ? ' / ' : ' = ']);
  return [make('small', '', ...each, colouredBy(total, `${signed(total, String)} ${unit}`))];
}

/** The points of thirteen cards, which stand below the tiers. */
function pointsOfTiers(detail: Detail): (HTMLElement | string)[] {
  return tierPoints(GameType.Masuk11, detail).map((tier) =>
    isSet(detail.isCombo) && !tier ? '' : figure(tier, String),
  );
}

/**
 * The amount in the player's currency, by the rates of this table: those in the store are of the one that was opened
 * last.
 */
function ownAmount(win: Figure, { token }: Table): string {
  const code = token.userExCode ?? store.get('userExCode');
  if (!code || win == null) return '';
  const amount = inOwnCurrency(win, token);
  return `${code} ≈ ${checkNumCommas(displayNumber(amount, noOfDecimals(Math.abs(amount), 2)))}`;
}
