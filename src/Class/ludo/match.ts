import { isSet } from '../../app/flags';
import { sameId } from '../../app/ids';
import type { Amount, Flag, Id } from '../../wire/basics';
import type { LudoMatch, LudoMessage, LudoSeat, LudoState, LudoTime, LudoToken } from '../../wire/ludo';
import { asPosition, asSeat, asToken, canMove, getSteps, type Positions, SEATS, tokensOf } from './board';
import { TEXTS } from './texts';

/** A match as the server has told it so far. */
export interface Match {
  /** The number that the client gave with "join". */
  idx: number;
  /** The id of the arena's table. */
  tid: Id;
  /** The id of the match. */
  rid: Id;
  state: LudoState;
  players: LudoMatch['players'];
  /** The positions of every token of every player, as the server counts. */
  positions: Positions;
  turn: MatchTurn | undefined;
  /** True when the server plays for the player. */
  autoPlay: boolean;
  /** The price of another throw, in gems. */
  rerollCost: number;
  /** The price of a thrown emoji, in gems. */
  emojiGem: number;
  /** True when the match has a death match at its end, in which every throw counts more. */
  enableDeathMatch: boolean;
  /** When the death match begins, in ms of the server's clock. */
  deathMatchTime: number;
  /** When the match ends, in ms of the server's clock; while players are awaited, when that wait ends. */
  summaryTime: number;
  pot: Amount;
  /** What a captured token costs its player. */
  killPenalty: Amount;
}

/** The turn of one player: what he has thrown, and what he may do with it. */
export interface MatchTurn {
  seat: LudoSeat;
  /** When the time for the player's next choice ends, in ms of the server's clock. */
  until: number;
  /** The die; 0 while it has not been thrown. */
  dice: number;
  /** True when no token can move: the player may only pay for another throw, or pass. */
  onlyReroll: boolean;
  /** True when the player may pay for another throw. */
  canReroll: boolean;
  /** True when the player has moved, or has lost the turn: the server names the next one. */
  isDone: boolean;
}

export type MatchMessage = Exclude<Extract<LudoMessage, { rid: Id }>, { type: 'joinRes' }>;

/** A time of the server's clock in ms; 0 when none is told. */
const timeOf = (time: LudoTime | undefined) => Number(time) || Date.parse(String(time)) || 0;

/** Reads a match as the server tells it to a player who joins it or comes back to it. */
export function matchOf(told: LudoMatch): Match {
  const players: Match['players'] = {};
  for (const [key, player] of Object.entries(told.players ?? {})) {
    const seat = asSeat(key);
    if (seat && player) players[seat] = player;
  }
  const inBases = Object.assign({}, ...SEATS.filter((seat) => players[seat]).map(allInBase));
  return {
    idx: Number(told.idx) || 0,
    tid: told.tid,
    rid: told.rid,
    state: told.state,
    players,
    positions: moved(inBases, told.positions),
    turn: turnOf(told.currentSeatId, told),
    autoPlay: isSet(told.autoPlay),
    rerollCost: Math.trunc(Number(told.rerollCost)) || 0,
    emojiGem: Number(told.emojiGem) || 0,
    enableDeathMatch: isSet(told.enableDeathMatch),
    deathMatchTime: timeOf(told.deathMatchTime),
    summaryTime: timeOf(told.summaryTime),
    pot: Number(told.pot) || 0,
    killPenalty: Number(told.killPenalty) || 0,
  };
}

/** The match after a message. Seats, tokens and positions that don't exist change nothing. */
export function after(match: Match, message: MatchMessage): Match {
  const seat = 'seatId' in message ? asSeat(message.seatId) : undefined;
  switch (message.type) {
    case 'newPlayer': {
      if (!seat) return match;
      const { uid, name, wallet, head } = message;
      const players = { ...match.players, [seat]: { uid, name, wallet, head } };
      return { ...match, players, positions: { ...allInBase(seat), ...match.positions } };
    }
    case 'startingSeat':
      return {
        ...match,
        deathMatchTime: timeOf(message.deathMatchTime) || match.deathMatchTime,
        summaryTime: timeOf(message.summaryTime) || match.summaryTime,
      };
    case 'currentPlayer':
      return { ...match, turn: turnOf(message.currentSeatId, message) ?? match.turn };
    case 'rollRes':
      return { ...match, turn: turnOf(seat, message) ?? match.turn };
    case 'selectRes': {
      const players = { ...match.players };
      for (const [key, { wallet }] of Object.entries(message.newWallets ?? {})) {
        const owner = asSeat(key);
        if (owner && players[owner] && wallet !== undefined) players[owner] = { ...players[owner], wallet };
      }
      const positions = moved(match.positions, message.newPositions);
      const hasMoved = seat && tokensOf(seat).some((token) => positions[token] !== match.positions[token]);
      // The move may be told after the next turn has begun. An answer without a move, as to a re-roll, ends no turn.
      const isDone = hasMoved && match.turn?.dice && match.turn.seat === seat;
      const turn = match.turn && isDone ? { ...match.turn, isDone: true } : match.turn;
      return { ...match, players, turn, positions };
    }
    case 'surrenderRes': {
      if (!seat || !match.players[seat]) return match;
      const players = { ...match.players, [seat]: { ...match.players[seat], surrendered: true } };
      const turn = match.turn?.seat === seat ? undefined : match.turn;
      return { ...match, players, turn, positions: { ...match.positions, ...allInBase(seat) } };
    }
    case 'autoPlayRes':
      return { ...match, autoPlay: isSet(message.on) };
    case 'stateChange':
      return match.state === 'SUMMARY' ? match : { ...match, state: message.newState };
    case 'result':
    case 'tableRefunded':
      return { ...match, state: 'SUMMARY' };
    default:
      return match;
  }
}

const allInBase = (seat: LudoSeat): Positions => Object.fromEntries(tokensOf(seat).map((token) => [token, 'base']));

/** The positions after an event that tells some new ones; all others stay. */
function moved(before: Positions, told: Positions | undefined): Positions {
  const positions = { ...before };
  for (const [key, value] of Object.entries(told ?? {})) {
    const token = asToken(key);
    const position = asPosition(value);
    if (token && token in before && position !== undefined) positions[token] = position;
  }
  return positions;
}

type ToldTurn = Partial<Pick<LudoMatch, 'countDownExpired' | 'dice' | 'onlyReroll' | 'canReroll'>> & {
  skipTurn?: Flag;
};

/** Reads the turn that an event tells; undefined when it names no seat. */
function turnOf(seatId: unknown, told: ToldTurn): MatchTurn | undefined {
  const seat = asSeat(seatId);
  const [onlyReroll, canReroll] = [isSet(told.onlyReroll), isSet(told.canReroll)];
  return (
    seat && {
      seat,
      until: timeOf(told.countDownExpired),
      dice: Math.max(0, Number(told.dice) || 0),
      onlyReroll,
      canReroll,
      // A server may let the player buy a lost turn back.
      isDone: isSet(told.skipTurn) && !onlyReroll && !canReroll,
    }
  );
}

/** The seat of a player; undefined when he doesn't play in this match. */
export const seatOf = ({ players }: Match, uid: Id | undefined) =>
  SEATS.find((seat) => sameId(players[seat]?.uid, uid));

/** Whether a match has begun and is not over. */
export const isRunning = ({ state }: Match) => state !== 'WAITING' && state !== 'SUMMARY';

/** What a player can do now. */
export interface Offer {
  roll: boolean;
  reroll: boolean;
  skip: boolean;
  /**
   * True when the player may tap one of his tokens, even before his throw or while the server plays for him: the server
   * decides whether it moves.
   */
  select: boolean;
  /** The tokens among which the player chooses after his throw. */
  tokens: LudoToken[];
}

export const NO_OFFER: Offer = { roll: false, reroll: false, skip: false, select: false, tokens: [] };

export function offerOf(match: Match, ownSeat: LudoSeat | undefined): Offer {
  const { turn, positions, autoPlay } = match;
  if (!turn || turn.seat !== ownSeat || turn.isDone || !isRunning(match)) return NO_OFFER;
  const byHand = !autoPlay;
  if (turn.onlyReroll) return { ...NO_OFFER, reroll: byHand, skip: byHand };
  if (!turn.dice) return { ...NO_OFFER, roll: byHand, select: true };
  const movable = tokensOf(ownSeat).filter((token) =>
    canMove(getSteps(ownSeat, positions[token] ?? 'base'), turn.dice),
  );
  // Where the client finds no move, the server may know one: then all tokens are offered.
  const tokens = movable.length ? movable : tokensOf(ownSeat);
  return { ...NO_OFFER, reroll: byHand && turn.canReroll, select: true, tokens };
}

/** The time to which the clock above the board counts, with a label that is a text key. */
export function deadlineOf({ state, enableDeathMatch, deathMatchTime, summaryTime }: Match) {
  if (enableDeathMatch && (state === 'MATCH' || state === 'PREMATCH'))
    return { label: TEXTS.tillDeathmatch, at: deathMatchTime };
  return { label: state === 'WAITING' ? TEXTS.waitingForPlayers : TEXTS.tillMatchEnds, at: summaryTime };
}

/** Writes seconds as minutes and seconds, such as "1:05"; "00:00" for a time that has passed. */
export function clockText(seconds: number): string {
  return seconds < 0 ? '00:00' : `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}
