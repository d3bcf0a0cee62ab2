import { $app } from '../../app/app';
import { isGame } from '../../app/GameType';
import { isEmpty } from '../../app/helpers';
import { listOf } from '../../app/lists';
import { make } from '../../app/pages/elements';
import { currentClub } from '../../app/pages/screens';
import { plainly } from '../../app/plainly';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { cap, translate } from '../../app/texts/texts';
import { colouredBy } from '../../rounds/figures';
import { cardPicture, fan, type Piece, tilePicture } from '../../rounds/pictures';
import { seatRow } from '../../rounds/rows';
import type { Id } from '../../wire/basics';
import type { ReplyOf } from '../../wire/http';
import type { Transfer } from '../../wire/http/statement';
import { statementRoundRows } from './roundRows';
import { noData, sheet } from './sheet';
import {
  BookingType,
  CARD_STYLE,
  LONG_TIME,
  nameOf,
  shortened,
  smallText,
  statementAmount,
  ticket,
  timeText,
  tourneyKindText,
} from './words';

/** The keys of the texts for transfers and jackpots. They are numbers, and each name here tells what its text says. */
const TEXTS = { success: 'LB_03154', fail: 'LB_03155', noJackpotWon: 'LB_02922' };

/**
 * The details that open below a row, with what it takes to load and show them, such as the ids of a tournament
 * (`tyid`), a table (`tid`) or a round (`rid`).
 */
export type Expansion =
  | { view: 'deposit' | 'withdraw'; date: string }
  | { view: 'tourney'; tyid: Id; date: string }
  | { view: 'details'; tid: Id; rid: Id; gameId: number }
  | { view: 'jackpot'; rid: Id };

/** Loads the details that open below a row; undefined when they could not be had, and the player knows. */
export async function loadExpansion(expansion: Expansion): Promise<HTMLElement | undefined> {
  const cid = currentClub();
  const itemsOf = <Item>({ items }: { items: Item[] }) => listOf(plainly(items)).filter(Boolean);
  switch (expansion.view) {
    case 'deposit':
    case 'withdraw': {
      const endpoint = expansion.view === 'deposit' ? 'web/getDepositData.php' : 'web/getWithdrawData.php';
      const reply = await ajaxJsonp(endpoint, { cid, date: expansion.date });
      return reply && transferTable(itemsOf(reply));
    }
    case 'tourney': {
      const reply = await ajaxJsonp('web/getTournamentDetails.php', {
        cid,
        tyid: expansion.tyid,
        date: expansion.date,
      });
      return reply && bookingTable(itemsOf(reply));
    }
    case 'jackpot': {
      const reply = await ajaxJsonp('web/getJackpotDetails.php', { cid, rid: expansion.rid });
      return reply && jackpotList(itemsOf(reply));
    }
    case 'details': {
      const record = await ajaxJsonp('getOneRound.php', { cid, tid: expansion.tid, rid: expansion.rid });
      return record && listOfRows(statementRoundRows(record, expansion.gameId), noData());
    }
  }
}

const listOfRows = (rows: HTMLElement[], emptyText: string) =>
  make('ul', 'round-rows', ...(rows.length ? rows : [make('li', 'round-middle', emptyText)]));

/** The `type` of a deposit; any other transfer is a withdrawal. */
const DEPOSIT = 0;
/** The states of a transfer, by the numbers of its `status`. Any other says that it has failed. */
const TransferStatus = { pending: 0, done: 1 };

function transferTable(items: Transfer[]): HTMLElement {
  const isDeposit = ({ type }: Transfer) => Number(type) === DEPOSIT;
  function outcome({ status }: Transfer): HTMLElement {
    if (Number(status) === TransferStatus.pending) return make('span', 'pending', cap('pending'));
    const isDone = Number(status) === TransferStatus.done;
    return isDone ? colouredBy(1, cap(TEXTS.success)) : colouredBy(-1, cap(TEXTS.fail));
  }
  return sheet({
    name: 'transfers',
    items,
    columns: [
      { title: cap('date & time'), cell: ({ datetime }) => timeText(datetime) },
      { title: cap('type'), cell: (item) => cap(isDeposit(item) ? 'deposit' : 'withdraw') },
      { title: cap('status'), cell: outcome },
      {
        title: cap('amount'),
        isAmount: true,
        cell: (item) => statementAmount((isDeposit(item) ? 1 : -1) * item.currAmt),
      },
    ],
  });
}

/** What happened to the player at a tournament: a registration, a result, a refund. */
type Booking = ReplyOf<'web/getTournamentDetails.php'>['items'][number];

const BOOKING_TEXTS: Record<number, string> = {
  [BookingType.registration]: 'register tournament',
  [BookingType.result]: 'result',
  [BookingType.refund]: 'refund',
  [BookingType.unregistration]: 'unregistration',
};

/**
 * The text key of each booking of a tournament, from the numbers of `BookingType` in their order. A player who
 * registers while he is registered enters the tournament once more. A result leaves him registered; any other booking,
 * even a currency fee, does not.
 */
export function resultTypes(betTypes: number[]): string[] {
  let isRegistered = false;
  return betTypes.map((betType) => {
    const isReEntry = isRegistered && betType === BookingType.registration;
    if (betType !== BookingType.result) isRegistered = betType === BookingType.registration;
    return isReEntry ? 're-entry' : betType === BookingType.currencyFee ? 'FX Fee' : (BOOKING_TEXTS[betType] ?? '');
  });
}

function bookingTable(items: Booking[]): HTMLElement {
  // `cap` would write "Fx" for the fee of a foreign currency.
  const types = resultTypes(items.map(({ betType }) => Number(betType))).map((key) => cap(key).replace('Fx', 'FX'));
  function event({ tyName, betType, tyid, tyTime }: Booking) {
    const fee = Number(betType) === BookingType.currencyFee ? `\u00a0FX\u00a0${cap('fee')}` : '';
    return [nameOf(tyName) + fee, smallText(`#${tyid}/${timeText(tyTime, LONG_TIME)}`)];
  }
  function outcome({ tickets, betType, targetName, currAmt }: Booking) {
    if (!Number(tickets)) return statementAmount(currAmt);
    const target = tickets > 0 && Number(betType) === BookingType.result ? nameOf(targetName) : '';
    // A target longer than 25 letters is cut to 22.
    return [ticket(tickets), ...(target ? [smallText(`(${shortened(target, 25, 22)})`)] : [])];
  }
  return sheet({
    name: 'entries',
    items,
    columns: [
      { title: cap('date & time'), cell: ({ actionTime }) => timeText(actionTime, LONG_TIME) },
      { title: cap('event type'), cell: ({ tyType }) => translate(tourneyKindText(tyType)) },
      { title: cap('event info'), cell: event },
      { title: cap('result type'), cell: (_, index) => types[index] ?? '' },
      { title: cap('win loss'), isAmount: true, cell: outcome },
    ],
  });
}

type Jackpot = ReplyOf<'web/getJackpotDetails.php'>['items'][number];

/** The hands with which the player has won a jackpot, without the amounts. */
function jackpotList(items: Jackpot[]): HTMLElement {
  const name = store.get('gameUser')?.userInfo.name ?? '';
  const player = { name, head: '', detail: { isSelf: true } };
  const won = items.filter(({ prize }) => !isEmpty(prize));
  return listOfRows(
    won.map((jackpot) => seatRow(player, [make('b', '', name)], winningHand(jackpot), [])),
    items.length ? cap(TEXTS.noJackpotWon) : noData(),
  );
}

/** The player's own cards or tiles, which are marked, and the cards in the middle, above the hand's name. */
function winningHand({ gid, prize, cards }: Jackpot): HTMLElement {
  // At games that neither list names, only the hand's name is shown.
  const showsTiles = isGame(gid, 'PotCeme', 'RotatingBankerCeme', 'FixedBankerCeme', 'DominoQQ');
  const showsCards = isGame(gid, 'Holdem1', 'Holdem3', 'Holdem6', 'Masuk11', 'BankerPoker', 'PokerCeme');
  const picture = showsTiles ? tilePicture : showsCards ? cardPicture : undefined;
  const groups = groupsOf(cards).map((group, index) =>
    fan(picture ? group.map((piece) => picture(piece, CARD_STYLE)) : [], index ? '' : 'marked'),
  );
  const rank = translate($app.getHandRankText(prize), 'upper');
  return make('div', 'held wide', make('div', 'groups', ...groups), make('small', 'worth', rank));
}

/** Reads the groups of cards from their JSON, "[[1,13],[12]]"; none from a text that is broken. */
function groupsOf(text: string): Piece[][] {
  try {
    return listOf<Piece[]>(JSON.parse(text)).filter(Array.isArray);
  } catch {
    return [];
  }
}
