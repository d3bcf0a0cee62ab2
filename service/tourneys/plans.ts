import { GameType, TourneyKind } from '../../src/app/GameType';
import { StakesMode } from '../../src/app/StakesMode';
import type { Amount, Blinds, GameId } from '../../src/wire/basics';
import type { TourneyType } from '../../src/wire/tourney';
import { ClubId } from '../model';

/**
 * The rules by which a club offers one tournament after the other. Unless a field says otherwise, minutes are the
 * game's: they are shorter where the service runs faster.
 */
export interface Plan {
  name: string;
  type: TourneyType;
  gameId: GameId;
  currency: string;
  buyIn: Amount;
  fee: Amount;
  /** True when the fee grows with the level at which a player enters. */
  isPricedByLevel?: boolean;
  guarantee: Amount;
  /** The speed that the lobby names: 1 regular, 2 turbo, 3 hyper. How long a level lasts stands in `levelMinutes`. */
  speed: 1 | 2 | 3;
  /** The chips of one bullet. */
  chips: number;
  /** The number of bullets, or stacks of chips, that an entry is worth. */
  bullets: number;
  seats: number;
  /** True when the final table has one seat more. */
  hasLargerFinal?: boolean;
  maxPlayers: number;
  /** The number of bots that register as soon as the tournament is announced. */
  bots: number;
  /** How often a player who is out may enter again; 999 stands for any number. */
  reEntries: number;
  /** The number of levels after which registration closes, and all bullets are redeemed. */
  lateLevels: number;
  levelMinutes: number;
  /** The minutes of play between two breaks, and the minutes that a break lasts. */
  breaks?: { every: number; lasts: number };
  timeChips?: typeof timeChips;
  /** For a satellite, the kind of tournament in which its winners get a seat. */
  target?: Plan;
  /** The real minutes between two starts, however fast the service runs; without it, each starts when it is full. */
  startsEvery?: number;
  /** True when a club's programme begins with tournaments of this kind that are over already. */
  hasPast?: boolean;
}

const timeChips = {
  /** The time chips with which a player begins. */
  first: 2,
  /** The seconds that a time chip buys. */
  seconds: 15,
  /** The number of levels after which everybody gets one more time chip. */
  everyLevels: 3,
  /** The time chips that each player gets at the final table. */
  finalTable: 1,
  /** The most time chips that a player can have. */
  most: 5,
};

const cup: Plan = {
  name: 'Quick Cup',
  type: TourneyKind.mtt,
  gameId: GameType.Holdem1,
  currency: 'USD',
  buyIn: 100,
  fee: 10,
  guarantee: 2500,
  speed: 3,
  chips: 1000,
  bullets: 3,
  seats: 6,
  maxPlayers: 90,
  bots: 16,
  reEntries: 2,
  lateLevels: 3,
  levelMinutes: 1,
  breaks: { every: 4, lasts: 0.5 },
  timeChips,
  startsEvery: 2,
  hasPast: true,
};

/** The cup with one bullet that has the chips of all three, for the tournaments that are made of it. */
const plain: Plan = { ...cup, guarantee: 0, bullets: 1, chips: 3000, hasPast: false };

const grand: Plan = {
  ...cup,
  name: 'Grand Championship',
  buyIn: 300,
  fee: 20,
  isPricedByLevel: true,
  guarantee: 50_000,
  speed: 1,
  chips: 10_000,
  bullets: 5,
  seats: 8,
  hasLargerFinal: true,
  maxPlayers: 1000,
  bots: 60,
  reEntries: 999,
  lateLevels: 6,
  levelMinutes: 8,
  breaks: { every: 55, lasts: 5 },
  startsEvery: 3 * 24 * 60,
  hasPast: false,
};

/** A tournament that begins as soon as it is full. */
const sitAndGo: Plan = {
  ...plain,
  type: TourneyKind.sng,
  reEntries: 0,
  lateLevels: 0,
  breaks: undefined,
  startsEvery: undefined,
};

/** A tournament for three, whose prize is drawn by lot. Only the cheapest have past ones. */
const drawn = (gameId: GameId, name: string, buyIn: Amount): Plan => ({
  ...sitAndGo,
  name,
  type: TourneyKind.spng,
  gameId,
  currency: 'IDR',
  buyIn,
  fee: 0,
  chips: 500,
  seats: 3,
  maxPlayers: 3,
  bots: 1,
  hasPast: buyIn === 5000,
});

/** The tournaments of a game whose prize is drawn, each twice as dear as the one before. */
const drawnFor = (gameId: GameId) =>
  ['Bronze', 'Silver', 'Gold', 'Diamond'].map((metal, n) => drawn(gameId, `${metal} Draw`, 5000 * 2 ** n));

const domino: Plan = { ...cup, name: 'Domino Dash', gameId: GameType.DominoQQ, bots: 13 };

/** The tournaments that each club offers, by the club's number. */
export const plans: Record<number, Plan[]> = {
  [ClubId.globalLobby]: [
    cup,
    domino,
    grand,
    {
      ...plain,
      name: 'Ticket Race',
      buyIn: 50,
      fee: 5,
      seats: 3,
      bots: 14,
      // Two seats in the Grand Championship.
      guarantee: 640,
      target: grand,
      startsEvery: 5,
      hasPast: true,
    },
    {
      ...plain,
      name: 'Omaha Rupiah',
      gameId: GameType.Holdem3,
      currency: 'IDR',
      buyIn: 500_000,
      fee: 50_000,
      speed: 2,
      startsEvery: 10,
    },
    {
      ...plain,
      name: 'Short Deck Freeroll',
      gameId: GameType.Holdem6,
      buyIn: 0,
      fee: 0,
      guarantee: 100,
      hasLargerFinal: true,
      startsEvery: 15,
    },
    { ...sitAndGo, name: 'Six Pack', buyIn: 20, fee: 2, speed: 2, maxPlayers: 6, bots: 3, hasPast: true },
    { ...sitAndGo, name: 'Heads Up', buyIn: 50, fee: 2.5, chips: 500, seats: 2, maxPlayers: 2, bots: 1 },
    ...drawnFor(GameType.Holdem1),
    ...drawnFor(GameType.DominoQQ),
  ],
  [ClubId.nusantara]: [{ ...domino, currency: 'IDR', buyIn: 100_000, fee: 10_000, guarantee: 2_000_000 }],
  [ClubId.crowd]: [
    {
      ...grand,
      name: 'The Big One',
      seats: 9,
      bullets: 1,
      maxPlayers: 2500,
      bots: 2000,
      startsEvery: 60,
      breaks: undefined,
    },
  ],
  // The name shows where a client would take markup from outside.
  [ClubId.nightOwls]: [{ ...cup, name: '<img src=x onerror=alert(1)> & <b>Owls</b> 🦉' }],
};

/**
 * How many times the first level's stakes each level has. They grow so fast that with levels of a minute all is over
 * within ten minutes of play.
 */
const growth = [1, 2, 5, 16, 50, 160, 500, 1000, 2000, 4000, 8000, 16_000];

/** What players pay before the cards come, as one of `StakesMode`. */
export function modeOf({ gameId }: Plan) {
  if (gameId === GameType.DominoQQ) return StakesMode.antes;
  return gameId === GameType.Holdem6 ? StakesMode.antesAndButton : StakesMode.blindsAndAntes;
}

/** The stakes of each level. Where there are antes and no blinds, `smallAmount` is the ante. */
export function blindsOf(plan: Plan): Blinds[] {
  const mode = modeOf(plan);
  return growth.map((times) => {
    const smallAmount = 25 * times;
    return {
      smallAmount,
      bigAmount: mode === StakesMode.blindsAndAntes ? 2 * smallAmount : 0,
      ante: mode === StakesMode.blindsAndAntes ? 5 * times : 0,
      postAnte: mode === StakesMode.antesAndButton ? smallAmount : 0,
    };
  });
}

/**
 * The fee for a player who enters before the start (`step` 0) or at this level; from the tenth level on it stays the
 * same.
 */
export const feeAt = ({ fee, isPricedByLevel }: Plan, step: number) =>
  fee + (isPricedByLevel ? 2 * Math.min(step, 10) : 0);

/** What a seat in this tournament is worth. */
export const ticketOf = ({ buyIn, fee }: Plan) => buyIn + fee;
