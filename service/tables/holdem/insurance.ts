import { isGame } from '../../../src/app/GameType';
import type { Card, SeatId } from '../../../src/wire/basics';
import type { InsuranceOdds, OddsByOuts } from '../../../src/wire/insurance';
import type { InsuranceMode } from '../../../src/wire/tableSocket';
import type { HandPot } from '../betting/rules';
import { deck } from '../room/cards';
import { bestHand, compare, lowestCard, type PokerGameId } from '../room/ranking';

/*
 * Insurance of an all-in lead against the next card: offers, premiums, payouts. All amounts are in the table's smallest
 * chips.
 */

/** The card that an insurance covers. */
export type Street = 'TURN' | 'RIVER';

/** The ways in which a table insures pots, by the numbers that clients know. */
export const insuranceModes = {
  /** One premium covers all outs. */
  classic: 0,
  /** The cards that take the lead and those that split the pot have a premium each. */
  apart: 1,
  /** One premium covers the outs that the player chooses. */
  chosen: 2,
} as const satisfies Record<string, InsuranceMode>;

/** The codes that say why a pot is not insured; players read the reason in their language. */
export const noInsuranceReasons = {
  oddsTooLow: '01-00-000',
  severalLeaders: '01-00-001',
  /** The odds have no entry for so many players; they usually go up to three. */
  moreThanThree: '01-00-002',
  /** At 6+ and 5+, the odds have no entry for so many players; they usually go up to five. */
  moreThanFive: '01-00-003',
  potTooSmall: '01-00-004',
  /** No card can cost the leader the pot. */
  noOuts: '01-00-005',
} as const;
export type NoInsurance = (typeof noInsuranceReasons)[keyof typeof noInsuranceReasons];

/** The player who is ahead in a pot, and the cards that would change it. */
export interface Lead {
  seatId: SeatId;
  /** The cards that give the pot to somebody else. */
  takeLead: Card[];
  /** The cards that split the pot. */
  chop: Card[];
  /** For each card of `takeLead` a rival who wins with it, then for each of `chop` one who shares the pot. */
  winners: SeatId[];
}

export interface Terms {
  lead: Lead;
  odds: OddsByOuts;
  /** The pot without the house's share, its `tax`. */
  worth: number;
  /** The highest premium with both groups of outs, or with one of them. */
  most: { all: number; takeLead: number; chop: number };
}

/** One premium and the cards it covers; `part` names it in what the players are told. */
export interface Cover {
  part: 'amount' | 'leadAmount' | 'chopAmount' | 'mandatoryAmount' | 'mandatoryTurnAmount';
  premium: number;
  odds: number;
  outs: Card[];
}

/** What the terms of an insurance depend on. */
export interface TableView {
  gameId: PokerGameId;
  street: Street;
  odds: InsuranceOdds;
  /** The smallest pot that is insured. */
  smallestPot: number;
  board: Card[];
  hands: Map<SeatId, Card[]>;
}

/** The terms on which a pot is insured, or the code that says why it isn't. */
export function termsOf(view: TableView, pot: HandPot, tax: number): Terms | NoInsurance {
  const { gameId, street, odds } = view;
  const entry = odds[`p${pot.contenders.length}`];
  if (!entry)
    return isGame(gameId, 'Holdem1', 'Holdem3') ? noInsuranceReasons.moreThanThree : noInsuranceReasons.moreThanFive;
  if (pot.pot < view.smallestPot) return noInsuranceReasons.potTooSmall;
  const lead = leadOf(view, pot.contenders);
  if (!lead) return noInsuranceReasons.severalLeaders;
  if (!lead.takeLead.length) return noInsuranceReasons.noOuts;
  const table = entry[street === 'TURN' ? 'turn' : 'river'];
  const outs = lead.takeLead.length + lead.chop.length;
  // `notInsurance` is the lowest odds at which a pot is insured. With more outs than the list has, it is not insured.
  if ((table[outs] ?? 0) < (odds.notInsurance ?? 1)) return noInsuranceReasons.oddsTooLow;

  const worth = pot.pot - tax;
  /**
   * The highest premium against this number of outs: the one that pays the whole pot or, on the turn, the pot divided
   * by `maxPremium`. Clients learn their limits from `maxPremiumMap`, and use `maxPremium` for two buttons only.
   */
  const highestPremium = (count: number) => {
    const paysThePot = worth / (oddsFor(gameId, table, count) || 1);
    return Math.floor(street === 'TURN' && entry.maxPremium ? worth / entry.maxPremium : paysThePot);
  };
  // A premium that covers a split is no higher than the leader's own stake.
  const stake = pot.contribution[pot.fromSeatId.indexOf(lead.seatId)] ?? 0;
  const chopCount = lead.chop.length;
  const all = chopCount ? Math.min(highestPremium(outs), stake) : highestPremium(outs);
  const most = {
    all,
    takeLead: highestPremium(lead.takeLead.length),
    chop: chopCount ? Math.min(highestPremium(chopCount), stake) : 0,
  };
  return { lead, odds: table, worth, most };
}

/** Finds who is ahead in a pot and which cards change it; undefined when several are. */
function leadOf({ gameId, board, hands }: TableView, contenders: SeatId[]): Lead | undefined {
  const [seatId, ...others] = bestSeats(gameId, board, hands, contenders);
  if (seatId === undefined || others.length) return;
  const knownAliases = new Set([...board, ...[...hands.values()].flat()].map(({ alias }) => alias));
  const takeLead: [Card, SeatId][] = [];
  const chop: [Card, SeatId][] = [];
  for (const card of deck(lowestCard[gameId])) {
    if (knownAliases.has(card.alias)) continue;
    const winners = bestSeats(gameId, [...board, card], hands, contenders);
    const rival = winners.find((winner) => winner !== seatId);
    if (rival === undefined) continue;
    (winners.includes(seatId) ? chop : takeLead).push([card, rival]);
  }
  const cards = (outs: [Card, SeatId][]) => outs.map(([card]) => card);
  return {
    seatId,
    takeLead: cards(takeLead),
    chop: cards(chop),
    winners: [...takeLead, ...chop].map(([, winner]) => winner),
  };
}

/** What a player wants to buy: premiums in the table's smallest chips, and the outs that they cover. */
export interface Purchase {
  amount?: number;
  leadAmount?: number;
  chopAmount?: number;
  /** Whether `amount` covers the cards that take the lead, where the table lets the player choose. */
  lead: boolean;
  /** Whether `amount` covers the cards that split the pot, where the table lets the player choose. */
  chop: boolean;
}

/** The covers that a purchase brings; undefined when a premium is too high. */
export function buy(gameId: PokerGameId, mode: InsuranceMode, terms: Terms, purchase: Purchase): Cover[] | undefined {
  const { lead, odds, most } = terms;
  const cover = (part: Cover['part'], premium: number, outs: Card[]): Cover[] =>
    premium > 0 && outs.length ? [{ part, premium, outs, odds: oddsFor(gameId, odds, outs.length) }] : [];

  if (mode === insuranceModes.apart) {
    const { leadAmount = 0, chopAmount = 0 } = purchase;
    // Here clients don't read `most`: their sliders end at the premium that pays the whole pot.
    const paysThePot = (outs: Card[]) => Math.ceil(terms.worth / oddsFor(gameId, odds, outs.length));
    if (leadAmount > paysThePot(lead.takeLead) || chopAmount > (lead.chop.length && paysThePot(lead.chop))) return;
    return [...cover('leadAmount', leadAmount, lead.takeLead), ...cover('chopAmount', chopAmount, lead.chop)];
  }
  const { amount = 0 } = purchase;
  const isLead = mode !== insuranceModes.chosen || purchase.lead;
  const isChop = mode !== insuranceModes.chosen || purchase.chop;
  // Where the maximum for all outs is that of one group, clients allow it for the other group as well.
  const isAll = (isLead && isChop) || most.all === most.takeLead || most.all === most.chop;
  if (amount > (isAll ? most.all : isLead ? most.takeLead : most.chop)) return;
  const bought = [...(isLead ? lead.takeLead : []), ...(isChop ? lead.chop : [])];
  const leftOut = [...(isLead ? [] : lead.takeLead), ...(isChop ? [] : lead.chop)];
  return [
    ...cover('amount', amount, bought),
    // The outs that were left out are insured as well, for as much as the premium has cost.
    ...(leftOut.length
      ? cover('mandatoryAmount', Math.ceil(amount / oddsFor(gameId, odds, leftOut.length)), leftOut)
      : []),
  ];
}

/** Covers the premium that was lost on the turn: when an out comes on the river, the payout makes up for it. */
export function coverTurn(gameId: PokerGameId, terms: Terms, premium: number): Cover[] {
  if (!premium) return [];
  const outs = [...terms.lead.takeLead, ...terms.lead.chop];
  const odds = oddsFor(gameId, terms.odds, outs.length);
  return [{ part: 'mandatoryTurnAmount', premium: Math.ceil(premium / odds), odds, outs }];
}

/** The chips that a cover brings its player when this card comes; below 0 he owes the premium. */
export function settle(cover: Cover, card: Card): number {
  const isHit = cover.outs.some(({ alias }) => alias === card.alias);
  return isHit ? Math.floor(cover.premium * cover.odds) : -cover.premium;
}

/**
 * The odds for so many outs. Even if the list goes on, more than 16 count as 16 at 6+ and 5+, and more than 20 as 20 at
 * other games.
 */
function oddsFor(gameId: PokerGameId, odds: OddsByOuts, outs: number): number {
  return odds[Math.min(outs, isGame(gameId, 'Holdem6', 'Holdem10') ? 16 : 20)] ?? 1;
}

function bestSeats(gameId: PokerGameId, board: Card[], hands: TableView['hands'], seats: SeatId[]): SeatId[] {
  const ranked = seats.map((seatId) => ({ seatId, hand: bestHand(gameId, hands.get(seatId) ?? [], board) }));
  const best = ranked.reduce((top, each) => (compare(each.hand, top.hand) > 0 ? each : top));
  return ranked.filter(({ hand }) => compare(hand, best.hand) === 0).map(({ seatId }) => seatId);
}
