import { isEmpty } from '../../app/helpers';
import { sameId } from '../../app/ids';
import type { Id } from '../../wire/basics';
import type { PrizeAmounts, TambolaEvent, TambolaRoomInfo } from '../../wire/http/tambola';

/** The data that the server sends with a command. */
type DataOf<Command, Event = TambolaEvent> = Event extends { command: infer Commands; data: infer Data }
  ? Command extends Commands
    ? Data
    : never
  : never;

/** The round that is drawn: its balls, players and prizes. */
export type Lottery = DataOf<'lottery'>;
/** The offer of a second chance. */
export type ExtraBet = DataOf<'extraBet'>;

/**
 * What goes on in the room, as the server has last told it: the round that is drawn (`lottery`), the tickets on sale
 * (`stake`, or `nextStake` while a round is drawn), those that the player has bought (`cancelStake`), and the offer of
 * a second chance (`extraBet`).
 */
export type Moment = { [Command in TambolaEvent['command']]?: DataOf<Command> } & {
  info: TambolaRoomInfo;
  /** The id of the round that is drawn; while none is, that of the next one. */
  currentRid: Id | undefined;
  /** The prizes that stand above the page. */
  prizeAmount: PrizeAmounts;
};

/**
 * What the player sees of the room: tickets on sale (STAKE, or NEXTSTAKE while a round is drawn), those that he has
 * bought (CANCELSTAKE), the round in which he plays (STARTGAME), or the offer of a second chance (EXTRABET).
 */
export type TambolaStage = 'STAKE' | 'NEXTSTAKE' | 'CANCELSTAKE' | 'STARTGAME' | 'EXTRABET';

/** The commands that this client knows. */
const COMMANDS = ['lottery', 'nextStake', 'stake', 'cancelStake', 'extraBet'];
export const BALLS = 90;

/** Reads the events of an answer. A later event replaces an earlier one of its kind; one without fields is none. */
export function readMoment(info: TambolaRoomInfo, events: TambolaEvent[]): Moment {
  const moment: Moment = { info, currentRid: info.nowRound?.rid, prizeAmount: {} };
  for (const { command, data } of events) {
    if (!COMMANDS.includes(command)) continue;
    Object.assign(moment, { [command]: isEmpty(data) ? undefined : data });
    // The `prizeAmount` of a second chance is a single amount, that of all others has one for each prize.
    if (command !== 'extraBet' && data?.prizeAmount) moment.prizeAmount = data.prizeAmount;
  }
  // Beside the balls of a round stand the prizes of that round.
  return { ...moment, prizeAmount: moment.lottery?.prizeAmount ?? moment.prizeAmount };
}

/** The stage at this moment; undefined when nothing is on sale, and the player has nothing. */
export function stageOf({
  lottery,
  extraBet,
  cancelStake,
  stake,
  nextStake,
  currentRid,
}: Moment): TambolaStage | undefined {
  if (sameId(lottery?.tickets?.rid, currentRid)) return 'STARTGAME';
  if (extraBet) return 'EXTRABET';
  if (!cancelStake) return stake ? 'STAKE' : nextStake && 'NEXTSTAKE';
  // The time is below 0 once the sale is over: bought tickets now wait for the first ball.
  return sameId(cancelStake.rid, currentRid) && cancelStake.leftTime < 0 ? 'STARTGAME' : 'CANCELSTAKE';
}

/**
 * The seconds that the stage still lasts, with the ball at `ballIdx` showing; undefined when there is no stage. For a
 * round they reach to the last of all balls, though it ends earlier when somebody has a full house.
 */
export function secondsLeft(moment: Moment, ballIdx: number): number | undefined {
  const stage = stageOf(moment);
  if (stage === 'STARTGAME') return moment.info.oneBallTime * (BALLS - Math.max(ballIdx, 0) - 1);
  const { stake, nextStake, cancelStake, extraBet } = moment;
  const timed = stage && { STAKE: stake, NEXTSTAKE: nextStake, CANCELSTAKE: cancelStake, EXTRABET: extraBet }[stage];
  return timed && (Number(timed.leftTime) || 0);
}
