import type { BettingEvents } from '../../src/wire/betting';
import type { HoldemEvents } from '../../src/wire/holdem';
import { fieldsOf, wholeNumberOf } from '../fields';
import type { Person, Room } from '../tables/room/room';
import type { TourneyHost } from '../tables/room/tourneyHost';
import { type Entrant, type Event, type EventTable, isBetweenHands, levelLeft, seatsOf, wallTimeAfter } from './event';

/* What a tournament says and hears at its tables. */

/** The seconds in which a player without chips chooses how many of his bullets (stacks that he still has) he takes. */
const redeemingSeconds = 15;

/** The way to send events to the people at a table of the tournament. */
export const voiceOf = (room: Room) =>
  room.voice<BettingEvents & Pick<HoldemEvents, 'switchTable' | 'playerLeft' | 'tableClosed'>>();

export const entrantsAt = (event: Event, table: EventTable) =>
  seatsOf(table).flatMap(({ person }) => event.entrants.get(person.account.uid) ?? []);

/** The tournament as one of its tables knows it. */
export function hostOf(
  event: Event,
  table: EventTable,
  director: Pick<TourneyHost<Person>, 'mayDeal' | 'settle'>,
): TourneyHost<Person> {
  const { room } = table;
  const { timeChips } = event.plan;
  const say = voiceOf(room);
  const entrantOf = ({ account, seat }: Person) => seat && event.entrants.get(account.uid);

  return {
    ...director,

    greet(person) {
      const { pause, phase } = event;
      // When it is terse, the service doesn't tell somebody who comes which level is running.
      if (phase === 'running' && !event.world.isTerse) say.to(person, 'levelUp', levelOf(event));
      if (pause?.endsAt)
        say.to(person, 'breakStart', { endTime: wallTimeAfter(event, pause.endsAt - event.clock.now()) });
      else if (pause && isBetweenHands(table)) say.to(person, 'breakWait');
      // One place before the prizes, a table that has ended its hand waits for the others.
      if (event.isHandForHand) say.to(person, 'handForHandStart');

      const entrant = event.entrants.get(person.account.uid);
      if (entrant?.untoldAt === room) tellEnd(entrant, room, person);
      else if (entrant?.choosesUntil && person.seat) askForBullets(event, table, [entrant]);
      else if (!event.tables.includes(table) && !entrant?.sitsAt) say.to(person, 'tableClosed');
    },

    about: () => ({ isTimeChips: timeChips ? 1 : 0, isFinalTable: table.isFinal ? 1 : 0 }),

    stockOf(person) {
      const entrant = entrantOf(person);
      return entrant && { balanceTimeChips: entrant.timeChips, balanceBullets: entrant.bullets };
    },

    spendTimeChip(person) {
      const entrant = entrantOf(person);
      if (!entrant?.timeChips) return 0;
      entrant.timeChips--;
      return timeChips?.seconds ?? 0;
    },

    hears: {
      getBulletRange(person) {
        const entrant = entrantOf(person);
        say.to(person, 'getBulletRangeRes', { balanceBullets: entrant ? entrant.bullets - entrant.redeems : 0 });
      },
      redeemBullets(person, sent) {
        const entrant = entrantOf(person);
        const count = wholeNumberOf(fieldsOf(sent).bullets);
        if (!entrant || !person.seat || !count || count > entrant.bullets - entrant.redeems) {
          return say.to(person, 'redeemBulletsRes', { code: -1, msg: 'You have no bullets to redeem!' });
        }
        // 81 says that the chips come after this hand, 82 that they are there.
        const isPlaying = room.dealer.isPlaying(person.seat);
        say.to(person, 'redeemBulletsRes', { code: isPlaying ? 81 : 82 });
        if (isPlaying) entrant.redeems += count;
        else redeem(event, entrant, count);
      },
    },
  };
}

/** The running level and the next, as players are told of them. */
export function levelOf(event: Event): BettingEvents['levelUp'][0] {
  const { level, blinds } = event;
  const blindsAt = (index: number) => blinds[Math.min(index, blinds.length - 1)] as (typeof blinds)[0];
  return {
    level,
    nextLevelTime: wallTimeAfter(event, levelLeft(event)),
    current: blindsAt(level),
    next: blindsAt(level + 1),
  };
}

/**
 * Serves bullets between two hands: those that were asked for are redeemed, and a player with bullets but no chips is
 * asked. After the levels for late entries, all bullets are redeemed unasked.
 */
export function serveBullets(event: Event, table: EventTable): void {
  const { clock, plan } = event;
  const say = voiceOf(table.room);
  const asked: Entrant[] = [];
  for (const entrant of entrantsAt(event, table)) {
    const { sitsAt, bullets, redeems, choosesUntil, account } = entrant;
    if (!sitsAt || !bullets) continue;
    const { seat } = sitsAt;
    const isForced = event.level >= plan.lateLevels;
    const isBroke = !seat.wallet;
    const mayChoose = !account.isBot && !seat.isSitOut && clock.now() < (choosesUntil ?? Number.POSITIVE_INFINITY);
    // A player who doesn't answer loses nothing: he goes on with one bullet.
    const count = isForced ? bullets : redeems || Number(isBroke && !mayChoose);
    if (count) {
      redeem(event, entrant, count);
      say.to(seat.person, 'bulletUsed', { forcedRedeem: isForced, redeemBullets: count });
    } else if (isBroke && !choosesUntil) {
      entrant.choosesUntil = clock.now() + clock.msForRealSeconds(redeemingSeconds);
      asked.push(entrant);
    }
  }
  if (asked.length) askForBullets(event, table, asked);
}

function askForBullets({ clock }: Event, { room }: EventTable, asked: Entrant[]): void {
  const list = asked.map(({ account, bullets }) => ({ uid: account.uid, balanceBullets: bullets }));
  const countDownSeconds = clock.secondsTo(asked[0]?.choosesUntil ?? 0);
  voiceOf(room).all('insufficientChipList', { list, countDownSeconds });
}

/** Gives a player the chips of some of his bullets. */
function redeem({ plan }: Event, entrant: Entrant, count: number): void {
  if (!entrant.sitsAt) return;
  Object.assign(entrant, { bullets: entrant.bullets - count, redeems: 0, choosesUntil: undefined });
  entrant.sitsAt.seat.wallet += count * plan.chips;
  entrant.sitsAt.table.room.dealer.walletsChanged();
}

/**
 * Tells a table that the tournament is over for one of its players. If he is off line, it is told again when he comes
 * back to the table.
 */
export function tellEnd(entrant: Entrant, room: Room, person: Person): void {
  const say = voiceOf(room);
  const { uid } = entrant.account;
  entrant.untoldAt = person.line ? undefined : room;
  say.all(entrant.prize?.amount ? 'tourneyWinners' : 'tourneyLosers', [uid]);
  say.to(person, 'playerLeft', { uid });
}
