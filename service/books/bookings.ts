import type { Amount, HandRank, Id, TourneyName } from '../../src/wire/basics';
import type { RoundRecord } from '../../src/wire/http/inGame';
import type { TourneyType } from '../../src/wire/tourney';

/** One line in a player's books. */
export type Booking = Cause & {
  /** The time of the booking, in ms. */
  at: number;
  clubId: Id;
  /** The amount in cents of the player's currency; below 0 for a loss, a price or a withdrawal. */
  cents: number;
};

/** Why a line stands in a player's books. */
export type Cause = RoundPlayed | JackpotBet | TourneyMove | GemsBought | Transferred;

/** Where something is played, such as a table, a ludo arena or a tambola room. */
export interface Place {
  gameId: number;
  /** 1 for a table where players go all in or fold. */
  aof?: 0 | 1;
  tableId: Id;
  name: string;
  /** The stakes as the statement writes them, "25/50"; at ludo the whole buy-in. */
  stake: string;
}

/**
 * A round that was played. Its stakes and wins come to one line, in however many steps they are paid. A stay at a table
 * without a round has such a line too, if the club's tax on chips or changing money has cost the player something.
 */
export interface RoundPlayed {
  kind: 'round';
  place: Place;
  /** The number of the round; 0 for a stay at a table without a round. */
  roundId: Id;
  /** The finished round as this player may see it. */
  record?: RoundRecord | undefined;
}

/** The price of a round's jackpot and its prize, which come to one line. */
export interface JackpotBet {
  kind: 'jackpot';
  place: Place;
  roundId: Id;
  /** The number of tickets that paid for the jackpot. */
  tickets?: number;
  /** The hand that has won the jackpot. */
  prize?: HandRank;
}

/** What a tournament costs or brings. */
export interface TourneyMove {
  kind: 'tourney';
  move: 'registration' | 'result' | 'unregistration';
  tourney: BookedTourney;
  /** 1 when a ticket was won in a satellite, -1 when such a ticket paid for the registration. */
  tickets?: number;
  /** The place that the player reached; it comes with the result. */
  rank?: number;
  /** The tournament for which a ticket was won, or in which the ticket that was used now had been won. */
  other?: { tyid: Id; name: TourneyName };
}

/** What statements tell of a tournament. */
export interface BookedTourney {
  tyid: Id;
  name: TourneyName;
  type: TourneyType;
  gameId: number;
  /** The start in ms. */
  startsAt: number;
  /** How fast the blinds rise: 1 regular, 2 turbo, 3 hyper. */
  speed?: number;
  buyIn?: Amount;
  /** The least that all prizes come to. */
  guaranteed?: Amount;
  /** The money that the entries have paid for prizes. */
  pool?: Amount;
  entries?: number;
  /** The worth of the ticket that can be won in a satellite. */
  ticketWorth?: Amount;
}

export interface GemsBought {
  kind: 'gems';
  gems: number;
}

/** A deposit, or a withdrawal when `cents` is below 0. Only a transfer that is done moves money. */
export interface Transferred {
  kind: 'transfer';
  /** How far the transfer is; it is done when this is left out. */
  status?: 'pending' | 'failed';
}
