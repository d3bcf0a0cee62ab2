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
import { STYLE, statementRoundRows } from './roundRows';
import { noData, sheet } from './sheet';
import {
  LONG_TIME,
  nameOf,
  shortened,
  smallText,
  statementAmount,
  TourneyEntry,
  ticket,
  timeText,
  tourneyKind,
} from './words';

/** The keys of texts that are numbers; each name here tells what its text says. */
const TEXTS = { success: 'LB_03154', fail: 'LB_03155', noJackpotWon: 'LB_02922' };

/** What opens below a row. */
export type Expansion =
  | { view: 'deposit' | 'withdraw'; date: string }
  | { view: 'tourney'; tyid: Id; date: string }
  | { view: 'details'; tid: Id; rid: Id; gameId: number }
  | { view: 'jackpot'; rid: Id };

/** Loads what opens below a row; undefined when it could not be had, and the player knows. */
export async function loadExpansion(expansion: Expansion): Promise<HTMLElement | undefined> {
  const cid = currentClub();
  const itemsOf = <Item>({ items }: { items: Item[] }) => listOf(plainly(items)).filter(Boolean);
  switch (expansion.view) {
    case 'deposit':
    case 'withdraw': {
      const endpoint = expansion.view === 'deposit' ? 'web/getDepositData.php' : 'web/getWithdrawData.php';
      const reply = await ajaxJsonp(endpoint, { cid, date: expansion.date });
      return reply && transfers(itemsOf(reply));
    }
    case 'tourney': {
      const reply = await ajaxJsonp('web/getTournamentDetails.php', {
        cid,
        tyid: expansion.tyid,
        date: expansion.date,
      });
      return reply && entries(itemsOf(reply));
    }
    case 'jackpot': {
      const reply = await ajaxJsonp('web/getJackpotDetails.php', { cid, rid: expansion.rid });
      return reply && jackpots(itemsOf(reply));
    }
    case 'details': {
      const record = await ajaxJsonp('getOneRound.php', { cid, tid: expansion.tid, rid: expansion.rid });
      return record && listed(statementRoundRows(record, expansion.gameId), noData());
    }
  }
}

const listed = (rows: HTMLElement[], none: string) =>
  make('ul', 'round-rows', ...(rows.length ? rows : [make('li', 'round-middle', none)]));

function transfers(items: Transfer[]): HTMLElement {
  const isDeposit = ({ type }: Transfer) => Number(type) === 0;
  function outcome({ status }: Transfer): HTMLElement {
    if (Number(status) === 0) return make('span', 'pending', cap('pending'));
    return Number(status) === 1 ? colouredBy(1, cap(TEXTS.success)) : colouredBy(-1, cap(TEXTS.fail));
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

type Entry = ReplyOf<'web/getTournamentDetails.php'>['items'][number];

const ENTRY_TEXTS: Record<number, string> = {
  [TourneyEntry.registration]: 'registration',
  [TourneyEntry.result]: 'result',
  [TourneyEntry.refund]: 'refund',
  [TourneyEntry.unregistration]: 'unregistration',
};

/** The text key of each entry. A player who registers while he is registered comes in once more. */
export function resultTypes(betTypes: number[]): string[] {
  let isIn = false;
  return betTypes.map((betType) => {
    const isAgain = isIn && betType === TourneyEntry.registration;
    if (betType !== TourneyEntry.result) isIn = betType === TourneyEntry.registration;
    return isAgain ? 're-entry' : betType === TourneyEntry.currencyFee ? 'FX Fee' : (ENTRY_TEXTS[betType] ?? '');
  });
}

function entries(items: Entry[]): HTMLElement {
  const types = resultTypes(items.map(({ betType }) => Number(betType)));
  function event({ tyName, betType, tyid, tyTime }: Entry) {
    const fee = Number(betType) === TourneyEntry.currencyFee ? `\u00a0FX\u00a0${cap('fee')}` : '';
    return [nameOf(tyName) + fee, smallText(`#${tyid}/${timeText(tyTime, LONG_TIME)}`)];
  }
  function outcome({ tickets, betType, targetName, currAmt }: Entry) {
    if (!Number(tickets)) return statementAmount(currAmt);
    const target = tickets > 0 && Number(betType) === TourneyEntry.result ? nameOf(targetName) : '';
    return [ticket(tickets), ...(target ? [smallText(`(${shortened(target, 25, 22)})`)] : [])];
  }
  return sheet({
    name: 'entries',
    items,
    columns: [
      { title: cap('date & time'), cell: ({ actionTime }) => timeText(actionTime, LONG_TIME) },
      { title: cap('event type'), cell: ({ tyType }) => translate(tourneyKind(tyType)) },
      { title: cap('event info'), cell: event },
      { title: cap('result type'), cell: (_, index) => cap(types[index] ?? '').replace('Fx', 'FX') },
      { title: cap('win loss'), isAmount: true, cell: outcome },
    ],
  });
}

type Jackpot = ReplyOf<'web/getJackpotDetails.php'>['items'][number];

function jackpots(items: Jackpot[]): HTMLElement {
  const name = store.get('gameUser')?.userInfo.name ?? '';
  const own = { name, head: '', detail: { isSelf: true } };
  const won = items.filter(({ prize }) => !isEmpty(prize));
  return listed(
    won.map((jackpot) => seatRow(own, [make('b', '', name)], winningHand(jackpot), [])),
    items.length ? cap(TEXTS.noJackpotWon) : noData(),
  );
}

function winningHand({ gid, prize, cards }: Jackpot): HTMLElement {
  const hasTiles = isGame(gid, 'PotCeme', 'RotatingBankerCeme', 'FixedBankerCeme', 'DominoQQ');
  const hasCards = isGame(gid, 'Holdem1', 'Holdem3', 'Holdem6', 'Masuk11', 'BankerPoker', 'PokerCeme');
  const picture = hasTiles ? tilePicture : hasCards ? cardPicture : undefined;
  const groups = groupsOf(cards).map((group, at) =>
    fan(picture ? group.map((piece) => picture(piece, STYLE)) : [], at ? '' : 'marked'),
  );
  const rank = translate($app.getHandRankText(prize), 'upper');
  return make('div', 'held wide', make('div', 'groups', ...groups), make('small', 'worth', rank));
}

function groupsOf(text: string): Piece[][] {
  try {
    return listOf<Piece[]>(JSON.parse(text)).filter(Array.isArray);
  } catch {
    return [];
  }
}
