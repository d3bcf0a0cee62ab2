import Big from 'big.js';
import { sameId } from '../../../src/app/ids';
import { MainMode } from '../../../src/app/StakesMode';
import type { PeerTableEvents } from '../../../src/wire/peerTable';
import { amountOf, type Fields, fieldsOf, textOf, wholeNumberOf } from '../../fields';
import { buyInAt } from '../../model';
import type { Pass } from '../../world';
import type { Person, Room, Seat } from './contract';

/** The seconds that a player has to buy new chips before the seat is lost. */
const buyingSeconds = 30;

/**
 * The text by which clients know that bought chips are at the seat. They compare it letter by letter, misspelt as it
 * is.
 */
const toppedUp = 'Top up effectvie!';

const withdrawalCodes = {
  done: '00-12-00',
  /** The chips leave the table after the hand. */
  afterHand: '00-12-01',
  refused: '00-12-02',
  /** Chips above the table's limit have left it, though the player did not ask for that. */
  automatic: '00-12-071',
};

/** Moves chips between a player's club balance and the seat. What is in a running hand stays until it ends. */
export function cashier(room: Room) {
  const { world, table } = room;
  const say = room.voice<PeerTableEvents>();

  const isShort = (seat: Seat) => seat.wallet < room.dealer.chipsNeeded(seat);

  function refuse(person: Person, command: string, code: string, msg: string): void {
    say.to(person, 'gameControlError', { command, code, msg });
  }

  /**
   * Takes the price of chips from the player's club balance, and returns the amount; undefined after a refusal. His
   * client has asked for a pass before, which says how many chips he may buy.
   */
  function buy(person: Person, command: string, fields: Fields, isAllowed: (pass: BuyInPass) => boolean) {
    const token = textOf(fields.token);
    const pass = world.pass('buyIn', token);
    if (!pass || !sameId(pass.uid, person.account.uid) || !sameId(pass.tableId, table.id) || !isAllowed(pass)) {
      return refuse(person, command, '00-09-000', 'Buy-In/Top-Up session has expired');
    }
    const amount = amountOf(fields.buyAmount);
    if (!amount || amount < pass.min || amount > pass.max || room.toAmount(room.toChips(amount)) !== amount) {
      return refuse(person, command, '00-02-008', 'Your top-up amount is invalid.');
    }
    if (!takePrice(person, amount, pass.taxFree)) {
      return refuse(person, command, '00-00-001', 'Insufficient Balance.');
    }
    world.usePass(token);
    return amount;
  }

  /**
   * Takes the price of chips with its tax from the player's club balance; false when he has too little. There is no tax
   * on the amount `taxFree`, which a player brings back to the table, nor on the chips of bots.
   */
  function takePrice({ account }: Person, amount: number, taxFree = 0): boolean {
    const tax = new Big(account.isBot ? 0 : Math.max(0, amount - taxFree))
      .times(table.buyInTax ?? 0)
      .div(100)
      .round(2, Big.roundUp);
    return world.payFromTable(account, table, -tax.plus(amount).toNumber());
  }

  /** Notes in the player's score that chips were bought for a seat: its player no longer has to buy some. */
  function noteBought(seat: Seat, chips: number): void {
    seat.callOffDemand?.();
    seat.callOffDemand = undefined;
    seat.person.score.buyIn += chips;
  }

  /** Adds bought chips to a seat: at once, or after the hand that it plays. */
  function topUp(seat: Seat, amount: number): void {
    const chips = room.toChips(amount);
    const { uid } = seat.person.account;
    noteBought(seat, chips);
    if (room.dealer.isPlaying(seat)) {
      seat.topUp += chips;
      say.to(seat.person, 'topUp', { uid, msg: 'Top up at the end of the round', amt: amount });
    } else {
      seat.wallet += chips;
      say.to(seat.person, 'topUp', { uid, msg: toppedUp, amt: amount });
      room.dealer.walletsChanged();
    }
  }

  function payOut(seat: Seat, chips: number, code: string): void {
    const amount = room.toAmount(chips);
    seat.wallet -= chips;
    seat.person.score.withdraw += chips;
    world.payFromTable(seat.person.account, table, amount);
    say.to(seat.person, 'withdrawRes', { uid: seat.person.account.uid, code, data: { buyOut: amount } });
  }

  return {
    takeSeat(person: Person, fields: Fields) {
      const askedSeatId = wholeNumberOf(fields.seatId);
      const freeSeatId = room.seats.findIndex((seat) => !seat);
      const seatId = room.dealer.seatsAnywhere && freeSeatId >= 0 ? freeSeatId : askedSeatId;
      if (person.seat) return refuse(person, 'takeSeat', '00-03-001', 'Already seated');
      if (seatId === undefined || seatId >= room.seats.length) {
        return refuse(person, 'takeSeat', '00-03-002', 'No such seat');
      }
      if (room.seats[seatId]) return refuse(person, 'takeSeat', '00-03-003', 'Seat has been taken');
      const amount = buy(person, 'takeSeat', fields, (pass) => !pass.isTopUp && pass.seatId === askedSeatId);
      if (amount === undefined) return;
      say.to(person, 'buyInRes', { code: '', uid: person.account.uid, amt: amount });
      room.sit(person, seatId, room.toChips(amount));
    },

    reBuyIn(person: Person, fields: Fields) {
      const { seat } = person;
      if (!seat) return refuse(person, 'reBuyIn', '00-06-001', 'Not seated!');
      const amount = buy(person, 'reBuyIn', fields, (pass) => pass.isTopUp);
      if (amount !== undefined) topUp(seat, amount);
    },

    withdraw(person: Person, sent: unknown) {
      const { seat } = person;
      const fields = fieldsOf(sent);
      const { uid } = person.account;
      const token = textOf(fields.token);
      const pass = world.pass('withdraw', token);
      const amount = amountOf(fields.buyOut) ?? 0;
      const chips = room.toChips(amount);
      const isOwnPass = pass && sameId(pass.uid, uid) && sameId(pass.tableId, table.id);
      const isValidAmount = pass && chips > 0 && chips % room.toChips(pass.units) === 0 && amount <= pass.max;
      if (!seat || !isOwnPass || !isValidAmount || !table.rules.canWithdraw || chips > seat.wallet) {
        return say.to(person, 'withdrawRes', {
          uid,
          code: withdrawalCodes.refused,
          data: { buyOut: amount },
          msg: 'Invalid amount',
        });
      }
      world.usePass(token);
      if (room.dealer.isPlaying(seat)) {
        seat.withdrawal = chips;
        return say.to(person, 'withdrawRes', { uid, code: withdrawalCodes.afterHand, data: { buyOut: amount } });
      }
      payOut(seat, chips, withdrawalCodes.done);
      room.dealer.walletsChanged();
    },

    cancelWithdraw(person: Person): void {
      if (!person.seat?.withdrawal) return;
      person.seat.withdrawal = 0;
      say.to(person, 'cancelWithdrawRes', { uid: person.account.uid, msg: 'Withdraw cancelled.' });
    },

    /**
     * Moves the chips of a seat after a hand: those that its player has bought or withdrawn meanwhile, those above the
     * table's limit, and those that his settings buy.
     */
    settle(seat: Seat): void {
      if (seat.topUp) {
        const { account } = seat.person;
        seat.wallet += seat.topUp;
        say.to(seat.person, 'topUp', { uid: account.uid, msg: toppedUp, amt: room.toAmount(seat.topUp) });
        seat.topUp = 0;
      }
      // The hand may have taken chips that were to be withdrawn.
      const chips = Math.min(seat.withdrawal, seat.wallet);
      if (chips) payOut(seat, chips, withdrawalCodes.done);
      else if (seat.withdrawal) {
        const { uid } = seat.person.account;
        say.to(seat.person, 'withdrawRes', {
          uid,
          code: withdrawalCodes.refused,
          data: { buyOut: 0 },
          msg: 'No chips left',
        });
      }
      seat.withdrawal = 0;
      const { isAutoWithdraw, autoWithdrawLimit } = table.item;
      const limit = room.toChips(autoWithdrawLimit);
      if (isAutoWithdraw && limit && seat.wallet > limit) payOut(seat, seat.wallet - limit, withdrawalCodes.automatic);
      autoRebuy(seat);
    },

    /** Asks players with too few chips to buy some: without them, the seat is lost. */
    askForChips(): void {
      const asked = room.seats.filter((seat): seat is Seat => !!seat && isShort(seat) && !seat.callOffDemand);
      if (!asked.length) return;
      for (const seat of asked) {
        seat.callOffDemand = room.clock.afterReal(buyingSeconds, () => {
          if (seat.person.seat === seat) room.standUp(seat.person);
        });
      }
      const uidList = asked.map(({ person }) => person.account.uid);
      say.all('insufficientFunds', { uidList, countDownSeconds: buyingSeconds });
    },

    /** Moves all chips of a seat that becomes free to its player's club balance. */
    payBack(seat: Seat): void {
      const chips = seat.wallet + seat.topUp;
      // Where seat 0 has the bank, nobody has to bring his chips again: a former banker may come back to another seat,
      // which allows fewer.
      if (!table.bank) room.leftWith.set(String(seat.person.account.uid), { chips, at: room.clock.now() });
      seat.person.score.withdraw += chips;
      seat.wallet = 0;
      seat.topUp = 0;
      world.payFromTable(seat.person.account, table, room.toAmount(chips));
    },
  };

  /**
   * Buys chips for a player whose settings ask for it, but not at an all-in-or-fold table. The settings count in big
   * blinds or antes.
   */
  function autoRebuy(seat: Seat): void {
    const { isAutoRebuy, chipsLeft = 0, addChips = 0 } = seat.person.account.settings;
    if (!isAutoRebuy || seat.leaveReason || table.item.isAoF) return;
    const stakes = table.item.forcedBet.split('/').map(Number);
    const hasBlinds = table.item.modeInfo?.mainMode === MainMode.blinds;
    // Of two limits of a bet, the lower one counts as the ante.
    const stake = room.toChips((hasBlinds ? stakes.at(-1) : stakes[0]) ?? 0);
    if (!isShort(seat) && seat.wallet >= chipsLeft * stake) return;
    const { min, max } = buyInAt(table, seat.seatId);
    const upTo = Math.min(
      Math.max(addChips * stake || room.toChips(min), room.dealer.chipsNeeded(seat)),
      room.toChips(max),
    );
    const missing = upTo - seat.wallet;
    if (missing <= 0) return;
    const amt = room.toAmount(missing);
    const isBought = takePrice(seat.person, amt);
    say.to(seat.person, 'autoRebuy', isBought ? { code: '00-14-000', amt } : { code: '00-14-001', amt: 0 });
    if (!isBought) return;
    seat.wallet += missing;
    noteBought(seat, missing);
  }
}

type BuyInPass = Extract<Pass, { kind: 'buyIn' }>;
