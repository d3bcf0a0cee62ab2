import { sameId } from '../../src/app/ids';
import { wholeTimes } from '../../src/app/texts/numbers';
import type { BuyInLimits } from '../../src/wire/http/inGame';
import { ofKind } from '../books/lines';
import { toCents } from '../cents';
import { textOf, wholeNumberOf } from '../fields';
import { payouts } from '../jackpots';
import { type Account, buyInAt, type Table } from '../model';
import { Refusal } from '../refusal';
import { insuranceOdds } from '../tableRules';
import { statisticsOf } from '../tables/room/statistics';
import { exchangeRates, type Pass } from '../world';
import { type Backend, done, type Endpoints } from './call';

/** The endpoints for the way to a table and for its menus. The play itself runs over the table's socket. */
export function tables({ world }: Backend): Endpoints {
  /** The pass with which the player was let in to a table, and the table. Without a pass of his own he is refused. */
  function tablePass(
    { uid }: Account,
    token: string | undefined,
  ): { pass: Extract<Pass, { kind: 'table' }>; table: Table } {
    const pass = world.pass('table', decoded(token));
    const table = world.table(pass?.tableId);
    if (!pass || pass.uid !== uid || !table) throw new Refusal('00-09-000', 'Your session at this table has expired.');
    return { pass, table };
  }

  const currencies = (account: Account, table: Table) => ({
    tbExCode: table.rules.tbExCode,
    tbExRate: table.rules.tbExRate,
    userExCode: account.currency,
    userExRate: exchangeRates[account.currency] ?? 1,
  });

  return {
    'getToken.php': ({ account, fields }) => {
      const table = world.table(fields.tid);
      if (!table) throw new Refusal(1030, 'This table has ended.');
      if (table.password && fields.pwd !== table.password) throw new Refusal(1031, 'Wrong password.');
      const clubId = fields.ucid ?? table.clubId;
      return {
        ...table.rules,
        ...currencies(account, table),
        uid: account.uid,
        token: world.grant({ kind: 'table', uid: account.uid, tableId: table.id, clubId }),
        isResit: world.rooms.seatOf(table.id, account.uid) ? 1 : 0,
      };
    },

    'getRangeChips.php': ({ account, fields }): BuyInLimits => {
      const { pass, table } = tablePass(account, fields.token);
      const { iOS, android, other } = table.rules.noBuyInDevice;
      // `dv` is the player's device: 1 for the app on iOS, 2 for the app on Android, 0 for anything else.
      if ([other, iOS, android][Number(fields.dv)]) throw new Refusal(1032, 'This table is closed for your device.');

      const isTopUp = fields.isTopUp === '1';
      const seat = isTopUp ? world.rooms.seatOf(table.id, account.uid) : undefined;
      const seatId = seat?.seatId ?? Number(fields.seat);
      const range = buyInAt(table, seatId);
      const { units } = range;
      const balance = world.credit(account, pass.clubId);
      const wallet = seat?.wallet ?? 0;
      const leaveAmount = (!isTopUp && world.rooms.leftWith(table.id, account.uid)) || 0;
      // A banker who tops up must fill his bank up to the least buy-in, rounded up to whole units; at other seats a
      // single unit is enough.
      const missingToBank = range === table.bank ? -floorTo(wallet - range.min, units) : 0;
      const min = Math.max(isTopUp ? Math.max(units, missingToBank) : range.min, leaveAmount);
      const withTax = 1 + (table.buyInTax ?? 0) / 100;
      const tableBalance = world.exchange(balance, account.currency, table.rules.tbExCode);
      // The tax is paid on top of the chips, but not for those with which the player has left.
      const priceOfCent = withTax / 100;
      const affordableCents = wholeTimes(tableBalance + leaveAmount * (withTax - 1), priceOfCent);
      const affordable = floorTo(affordableCents / 100, units);
      const mostAllowed = Math.max(floorTo(range.max - wallet, units), leaveAmount);
      if (mostAllowed < min) throw new Refusal(1033, 'You have as many chips as this table allows.');
      if (affordable < min) throw new Refusal(1034, 'Insufficient Balance.');
      const max = Math.min(affordable, mostAllowed);

      const { uid, tableId, clubId } = pass;
      return {
        ...currencies(account, table),
        token: world.grant({ kind: 'buyIn', uid, tableId, clubId, seatId, isTopUp, min, max, taxFree: leaveAmount }),
        minChips: min,
        maxChips: max,
        balance,
        // No client reads this rate: `currencies` says more.
        exRate: 1,
        units,
        buyInTaxRate: table.buyInTax ?? 0,
        leaveAmount,
        isAutoWithdraw: 0,
        autoWithdrawAmount: 0,
        isRandomSeat: 0,
      };
    },

    'getWithDrawRangeChips.php': ({ account, fields }) => {
      const { pass, table } = tablePass(account, fields.token);
      const seat = world.rooms.seatOf(table.id, account.uid);
      if (!seat) throw new Refusal(1035, 'You have no seat at this table.');
      if (!table.rules.canWithdraw) throw new Refusal(1036, 'Chips stay at this table until you leave it.');
      const { min: minReserveCredit, units } = table.buyIn;
      const max = Math.max(0, floorTo(seat.wallet - minReserveCredit, units));
      const { uid, tableId, clubId } = pass;
      return {
        urltoken: world.grant({ kind: 'withdraw', uid, tableId, clubId, units, max }),
        units,
        maxChips: max,
        minReserveCredit,
        balance: world.credit(account, clubId),
        currency: table.rules.tbExCode,
        exRate: 1,
        isAutoWithdraw: 0,
      };
    },

    'store/getTickets.php': ({ account }) => ({ data: { jTix: account.jackpotTickets } }),
    'getJackpotPayout.php': ({ fields }) => ({ item: payouts(Number(fields.gid)) }),
    'getInsurance.php': () => ({ insurance: insuranceOdds }),

    'getAllRoundIDs.php': ({ fields }) => ({ roundIDs: world.rooms.rounds(fields.tid ?? '') ?? [] }),
    'getOneRound.php': ({ account, fields }) => {
      // A table forgets its rounds after a while; the player's books keep his own.
      const bookedRound = ofKind(world.books.of(account), 'round').find(
        ({ place, roundId }) => sameId(place.tableId, fields.tid) && sameId(roundId, fields.rid),
      );
      return (
        bookedRound?.record ?? world.rooms.round(fields.rid ?? '', account.uid) ?? { round: { id: '' }, players: [] }
      );
    },
    'roundsFlow.php': ({ account, fields }) => {
      const flow = world.rooms.flow(fields.rid ?? '', account.uid);
      if (!flow) throw new Refusal(1002, 'No Data [1002]');
      return flow;
    },

    'reportPlayer.php': () => done,
    'getUserStatics.php': ({ account, fields }) => {
      const player = world.account(fields.uid);
      if (!player) throw new Refusal(1011, 'There is no such player.');
      return {
        user: {
          id: player.uid,
          name: player.name,
          head: player.head,
          quote: player.quote,
          biography: player.biography,
          ...(account.labels[player.uid] ?? { style: 0, memo: '' }),
        },
        ...statisticsOf(player, fields.gid ?? 0),
      };
    },
    'labelPlayer.php': ({ account, fields }) => {
      const player = world.account(fields.pid);
      const style = wholeNumberOf(fields.style);
      if (!player || style === undefined) throw new Refusal(1011, 'There is no such player.');
      account.labels[player.uid] = { style, memo: textOf(fields.memo, 30) };
      return done;
    },
  };
}

/** A table's token comes percent-encoded inside the form. */
function decoded(token = ''): string {
  try {
    return decodeURIComponent(token);
  } catch {
    return '';
  }
}

/** The largest multiple of a unit that isn't above the amount, exact to the cent. */
function floorTo(amount: number, unit: number): number {
  return (Math.floor(toCents(amount) / toCents(unit)) * toCents(unit)) / 100;
}
