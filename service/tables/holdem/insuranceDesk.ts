import type { Card, Flag, SeatId } from '../../../src/wire/basics';
import type { HoldemEvents, HoldemResult, HoldemResultInsurance } from '../../../src/wire/holdem';
import type { InsuranceOffer, InsurancePot, Premiums, SettledInsurance } from '../../../src/wire/insurance';
import { amountOf, fieldsOf, textOf, wholeNumberOf } from '../../fields';
import type { HandPot } from '../betting/rules';
import type { Dealer, Person, Room, Seat } from '../room/room';
import {
  buy,
  type Cover,
  coverTurn,
  insuranceModes,
  type NoInsurance,
  type Street,
  settle,
  type TableView,
  type Terms,
  termsOf,
} from './insurance';

/** The seconds that a player has to decide, unless the table has its own. */
const decisionSeconds = 20;

/** One pot of the running offer. */
interface Offered {
  pot: HandPot;
  tax: number;
  /** The terms of the insurance, or the code that says why there is none. */
  terms: Terms | NoInsurance;
  /** The seat of the leader, who may insure the pot. */
  seat?: Seat;
  /** The premiums that were bought; absent until the player has decided. */
  bought?: Premiums;
  /** All premiums for the pot, also those that the player has to buy, each with the outs that it covers. */
  covers: Cover[];
}

/** What the turn or the river card has meant for the insurance of a pot. */
interface Settled {
  street: Street;
  potId: number;
  seat: Seat;
  /** The covers of the pot. An `amount` above 0 is paid to the player, one below 0 is the premium that he owes. */
  covers: { part: Cover['part']; premium: number; amount: number }[];
}

/** The fields of the result that tell what each part of an insurance has paid out. */
const payoutFields = {
  amount: 'win',
  leadAmount: 'leadWin',
  chopAmount: 'chopWin',
  mandatoryAmount: 'mandatoryWin',
  mandatoryTurnAmount: 'mandatoryTurnWin',
} as const satisfies Record<Cover['part'], string>;

export interface InsuranceDesk {
  /** Offers insurance for the next card. Calls `then` when nobody has to decide any more, or the time is up. */
  offer(
    view: Omit<TableView, 'odds' | 'smallestPot'>,
    pots: HandPot[],
    taxes: number[],
    seats: Map<SeatId, Seat>,
    then: () => void,
  ): void;
  /** Settles the covers with the card that has come. */
  reveal(card: Card): void;
  /** Pays what the insurances have won and takes the premiums due; returns what the result tells of them. */
  payOut(): HoldemResult['insurance'];
  /** Whether the turn card has made an insurance pay, and whether the river card has; both 0 after `payOut`. */
  hits(): [turn: Flag, river: Flag];
  /** Shows the running offer, if there is one, to somebody who joins the table. */
  resume(person: Person): void;
  hears: Dealer['hears'];
}

/** Sells insurance at a table, pot by pot, and pays it out with the result. */
export function openInsurance(room: Room, smallestPot: number): InsuranceDesk {
  const { clock, table } = room;
  const { insurance: odds, insuranceMode: mode, gemCost } = table.rules;
  const say = room.voice<HoldemEvents>();
  const extension = gemCost.addInsuranceTime?.[0];

  let street: Street = 'TURN';
  let offered: Offered[] = [];
  let settled: Settled[] = [];
  let isOpen = false;
  /** True when a player has paid for more time; that goes once in each offer. */
  let isExtended = false;
  /** The end of the time to decide, by the table's clock. */
  let endsAt = 0;
  /** Calls off the end of the offer. */
  let stop = () => {};
  /** Lets the hand go on after the offer. */
  let goOn = () => {};

  /** Whether the insurance is for the turn card, and not for the river. */
  const isTurn = () => street === 'TURN';
  const premiumOf = (covers: Cover[]) => covers.reduce((sum, { premium }) => sum + premium, 0);
  /** The premium of one part of the covers, in the table's currency. */
  const partOf = (covers: Cover[], part: Cover['part']) =>
    room.toAmount(premiumOf(covers.filter((cover) => cover.part === part)));

  /** The premiums that a player owes for the insurance of a pot against the turn card. */
  function lostOnTurn(potId: number, seat: Seat): number {
    const turn = settled.find((each) => each.street === 'TURN' && each.potId === potId && each.seat === seat);
    return -(turn?.covers.reduce((sum, { amount }) => sum + Math.min(0, amount), 0) ?? 0);
  }

  function potOf({ pot, tax, terms, seat, bought, covers }: Offered, potId: number): InsurancePot {
    const isOffered = typeof terms !== 'string';
    const turnInsurance = settled.find((each) => each.street === 'TURN' && each.potId === potId);
    const paidOnTurn = (part: Cover['part']) => {
      const amount = turnInsurance?.covers.find((cover) => cover.part === part)?.amount ?? 0;
      return amount < 0 ? room.toAmount(-amount) : 0;
    };
    return {
      potId,
      pot: room.toAmount(pot.pot),
      tax: room.toAmount(tax),
      notFold: pot.contenders.length,
      ...(isOffered && seat && { targetUid: seat.person.account.uid, targetSeatId: seat.seatId }),
      fromSeatId: pot.fromSeatId,
      contribution: pot.contribution.map(room.toAmount),
      outs: isOffered
        ? { takeLead: terms.lead.takeLead, chop: terms.lead.chop, winnerUids: terms.lead.winners.map(uidAt) }
        : { takeLead: [], chop: [], winnerUids: [] },
      maxPremiumMap: {
        all: room.toAmount(isOffered ? terms.most.all : 0),
        takeLead: room.toAmount(isOffered ? terms.most.takeLead : 0),
        chop: room.toAmount(isOffered ? terms.most.chop : 0),
      },
      ...bought,
      mandatoryAmount: partOf(covers, 'mandatoryAmount'),
      ...(!isTurn() && {
        mandatoryTurnAmount: partOf(covers, 'mandatoryTurnAmount'),
        ...(turnInsurance && {
          turnInsurance: {
            amount: paidOnTurn('amount'),
            leadAmount: paidOnTurn('leadAmount'),
            chopAmount: paidOnTurn('chopAmount'),
            mandatoryAmount: paidOnTurn('mandatoryAmount'),
          },
        }),
      }),
      ...(!isOffered && { noInsuranceReason: terms }),
    };
  }

  const uidAt = (seatId: SeatId) => room.seats[seatId]?.person.account.uid ?? '';
  const pots = () => offered.map(potOf);

  function offerOf(): InsuranceOffer {
    return {
      pots: pots(),
      countDownSeconds: clock.secondsTo(endsAt),
      extendInsuranceCost: extension?.gem ?? 0,
      ...(offered.some(({ terms }) => typeof terms === 'string') && { noInsuranceReason: 1 }),
    };
  }

  function tellOffer(person: Person): void {
    if (isTurn()) say.to(person, 'promptTurnInsurance', offerOf());
    else
      say.to(
        person,
        'promptRiverInsurance',
        offerOf(),
        offered.map((_, potId) => ({ hit: isHit('TURN', potId) })),
      );
  }

  /** The insured pots whose player is paid for this card. */
  const hitsOf = (insuredStreet: Street) =>
    settled.filter((each) => each.street === insuredStreet && each.covers.some(({ amount }) => amount > 0));
  const anyHit = (insuredStreet: Street): Flag => (hitsOf(insuredStreet).length ? 1 : 0);
  const isHit = (insuredStreet: Street, potId: number): Flag =>
    hitsOf(insuredStreet).some((each) => each.potId === potId) ? 1 : 0;

  /** Gives players this long to decide, and a second more for answers that are on their way. */
  function waitFor(seconds: number): void {
    stop();
    endsAt = clock.now() + clock.msForRealSeconds(seconds);
    stop = clock.afterReal(seconds + 1, end);
  }

  function end(): void {
    if (!isOpen) return;
    isOpen = false;
    stop();
    say.all(isTurn() ? 'endTurnInsurance' : 'endRiverInsurance');
    goOn();
  }

  function decide(person: Person, sent: unknown, insuredStreet: Street) {
    const fields = fieldsOf(sent);
    const potId = wholeNumberOf(fields.potId) ?? -1;
    const offer = offered[potId];
    if (!isOpen || insuredStreet !== street || offer?.seat?.person !== person || typeof offer.terms === 'string')
      return;
    const read = (value: unknown) => room.toChips(amountOf(value) ?? 0);
    const purchase = {
      amount: read(fields.amount),
      leadAmount: read(fields.leadAmount),
      chopAmount: read(fields.chopAmount),
      lead: Boolean(wholeNumberOf(fields.leadOuts)),
      chop: Boolean(wholeNumberOf(fields.chopOuts)),
    };
    const answer = isTurn() ? 'turnInsuranceRes' : 'riverInsuranceRes';
    const { uid } = person.account;
    if (offer.bought) {
      return say.to(person, answer, { code: -100, msg: 'Already purchased', data: { uid, potId }, pots: pots() });
    }
    const covers = buy(table.gameId as TableView['gameId'], mode, offer.terms, purchase);
    if (!covers) {
      const refusal = { code: isTurn() ? -4 : -7, msg: 'Amount cannot exceed max premium.' };
      return say.to(person, answer, { ...refusal, data: { uid, potId }, pots: pots() });
    }
    const { amount, leadAmount, chopAmount } = purchase;
    offer.bought =
      mode === insuranceModes.apart
        ? { leadAmount: room.toAmount(leadAmount), chopAmount: room.toAmount(chopAmount) }
        : { amount: room.toAmount(amount) };
    offer.covers.push(...covers);
    say.all(answer, { data: { uid, potId, ...offer.bought }, pots: pots() });
    if (isDecided()) end();
  }

  /** Whether every player who was offered an insurance has decided. */
  const isDecided = () => offered.every(({ bought, terms }) => bought || typeof terms === 'string');

  return {
    offer(view, potsNow, taxes, seats, then) {
      street = view.street;
      offered = [];
      if (isTurn()) settled = [];
      if (!odds) return then();
      const fullView: TableView = { ...view, odds, smallestPot };
      offered = potsNow.map((pot, potId) => {
        const tax = taxes[potId] ?? 0;
        const terms = termsOf(fullView, pot, tax);
        const seat = typeof terms === 'string' ? undefined : seats.get(terms.lead.seatId);
        const due = seat ? lostOnTurn(potId, seat) : 0;
        const covers = typeof terms === 'string' ? [] : coverTurn(view.gameId, terms, due);
        // A player who gives up his seat decides nothing any more, so his part is closed at once.
        return { pot, tax, terms, seat, covers, ...(seat?.leaveReason && { bought: { amount: 0 } }) };
      });
      if (offered.every(({ terms }) => typeof terms === 'string')) {
        say.all('noInsuranceReason', {
          pots: offered.map(({ pot, terms }) => ({ fromSeatId: pot.fromSeatId, noInsuranceReason: String(terms) })),
        });
        return then();
      }
      isOpen = true;
      isExtended = false;
      goOn = then;
      waitFor(table.insuranceSec ?? decisionSeconds);
      for (const person of room.people.values()) tellOffer(person);
      if (isDecided()) end();
    },

    reveal(card) {
      const newlySettled = offered.flatMap(({ seat, covers }, potId): Settled[] =>
        seat && covers.length
          ? [{ street, potId, seat, covers: covers.map((cover) => ({ ...cover, amount: settle(cover, card) })) }]
          : [],
      );
      settled.push(...newlySettled);
      if (!newlySettled.length) return;
      const told = newlySettled.map(({ potId, seat }): SettledInsurance => {
        const { covers, bought } = offered[potId] as Offered;
        return {
          potId,
          targetUid: seat.person.account.uid,
          hit: isHit(street, potId),
          amount: 0,
          ...bought,
          mandatoryTurnAmount: partOf(covers, 'mandatoryTurnAmount'),
        };
      });
      say.all(isTurn() ? 'turnInsuranceSettled' : 'riverInsuranceSettled', told);
    },

    payOut() {
      if (!settled.length) return;
      const told: Record<Street, HoldemResultInsurance[]> = { TURN: [], RIVER: [] };
      // Payouts are moved first: they may be what a premium is paid from.
      const moves = settled.flatMap(({ seat, covers }) => covers.map(({ amount }) => ({ seat, amount })));
      for (const { seat, amount } of moves.sort((a, b) => b.amount - a.amount)) {
        const moved = Math.max(amount, -seat.wallet);
        seat.wallet += moved;
        seat.person.score.insuranceWin += moved;
        room.house -= moved;
      }
      for (const { street: insuredStreet, potId, seat, covers } of settled) {
        const amounts = covers.flatMap(({ part, premium, amount }) => [
          [part, room.toAmount(premium)],
          ...(amount > 0 ? [[payoutFields[part], room.toAmount(amount)]] : []),
        ]);
        told[insuredStreet].push({ potId, targetUid: seat.person.account.uid, ...Object.fromEntries(amounts) });
      }
      settled = [];
      return { turn: told.TURN, river: told.RIVER };
    },

    hits: () => [anyHit('TURN'), anyHit('RIVER')],

    resume(person) {
      if (isOpen) tellOffer(person);
    },

    hears: {
      buyTurnInsurance: (person, sent) => decide(person, sent, 'TURN'),
      buyRiverInsurance: (person, sent) => decide(person, sent, 'RIVER'),

      extendInsurance(person) {
        const { account } = person;
        const isTarget = offered.some(({ seat, bought }) => seat?.person === person && !bought);
        if (!isOpen || !isTarget || !extension || isExtended) {
          return say.to(person, 'extendInsuranceRes', { code: 1, msg: 'It is too late for this.', uid: account.uid });
        }
        if (account.gems < extension.gem) {
          return say.to(person, 'extendInsuranceRes', { code: -13, msg: 'Insufficient Gems', uid: account.uid });
        }
        account.gems -= extension.gem;
        isExtended = true;
        const leftSeconds = (endsAt - clock.now()) / clock.msForRealSeconds(1);
        waitFor(leftSeconds + extension.sec);
        say.to(person, 'extendInsuranceRes', { uid: account.uid, gemLeft: account.gems });
        say.all('extendInsurance', { extendSeconds: extension.sec });
      },

      // Tells the others that a player takes a group of outs into his insurance, or leaves it out.
      sendInsuranceProgress(person, sent) {
        const { nPot, isTick, type } = fieldsOf(sent);
        const pot = wholeNumberOf(nPot) ?? -1;
        if (offered[pot]?.seat?.person !== person || (type !== 'lead' && type !== 'chop')) return;
        const data = { nPot: pot, isTick: Boolean(isTick), type, uid: person.account.uid } as const;
        say.others(person, 'insuranceProgressRes', { data });
      },

      sendRealTimeUpdateSliderBar(person, sent) {
        const { nPot, premium, totalPurchaseAmount } = fieldsOf(sent);
        const pot = wholeNumberOf(nPot) ?? -1;
        const { seat } = offered[pot] ?? {};
        if (!seat || seat.person !== person) return;
        say.others(person, 'receiveRealTimeUpdateSliderBar', {
          nPot: pot,
          // The selector of the pot's slider, which counts the pots from 1.
          potId: `#sliderPot${pot + 1}`,
          premium: amountOf(premium) ?? 0,
          totalPurchaseAmount: textOf(totalPurchaseAmount, 20),
          fromSeatId: seat.seatId,
          fromUserId: person.account.uid,
        });
      },
    },
  };
}
