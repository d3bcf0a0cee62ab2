import { $app } from '../../app/app';
import { countDown } from '../../app/countDown';
import { showNotice } from '../../app/dialogs/notices';
import { sameId } from '../../app/ids';
import type { Scope } from '../../app/scope';
import { fancyTimeFormat } from '../../app/texts/dates';
import { getTournamentMode } from '../../app/texts/stakes';
import { cap, fillPlain, translate } from '../../app/texts/texts';
import { watchTournament } from '../../tourney/seating/live';
import type { BettingEvents } from '../../wire/betting';
import type { FullTourneyData } from '../../wire/tourney';
import type { InfoLine } from '../table/furniture/TableInfo';
import type { StakeLines } from '../table/infoLines';
import type { SeatedTable } from '../table/SeatedTable';

/** A level, counted from 0, with its stakes, those of the next one, and the time when that begins. */
type Level = BettingEvents['levelUp'][0];

/** The time for which the tournament's live data is waited for, before a later hand asks for it again. */
const ANSWER_MS = 10_000;

/** The level that was told last, by tournament: a player who is moved knows it from his last table. */
const lastTold = new Map<string, Level>();

/**
 * Keeps the level on the felt, and the time until the next one. A server may tell the tables of a level only when it
 * begins: a player who comes later has to ask for it.
 */
export function keepLevels(table: SeatedTable) {
  const { tyid = '' } = table;
  /** The level that the player knows from his last table, if he was moved here. */
  const knownLevel = table.playerMoved?.from ? lastTold.get(String(tyid)) : undefined;
  /** The number of the level that the player has been told of. */
  let announced = knownLevel?.level;
  /** The level that the felt shows. */
  let shown: Level | undefined;
  /** The seconds until the next level. */
  let secondsLeft = 0;
  /** True when the shown level is surely the running one: no other one and no break can have been missed. */
  let isSure = false;
  /** The scope of the last request for the tournament's live data. */
  let asking: Scope | undefined;
  let stopClock = () => {};

  /** Writes the lines on the felt anew, with so many seconds until the next level. */
  function show(seconds: number): void {
    secondsLeft = Math.max(0, seconds);
    if (!secondsLeft) isSure = false;
    if (table.gameInfo) table.setTableInfo(table.gameInfo);
  }

  /** With `restsAt`, the clock stands still with so many seconds left. */
  function setLevel(level: Level, restsAt = 0): void {
    shown = level;
    lastTold.set(String(tyid), level);
    stopClock();
    isSure = !restsAt;
    if (restsAt) show(restsAt);
    else stopClock = countDown(table.scope, (level.nextLevelTime - $app.getCurrentTime()) / 1000 || 0, show);
  }

  if (knownLevel && knownLevel.nextLevelTime > $app.getCurrentTime()) setLevel(knownLevel);

  return {
    setLevelUp(next: Level): void {
      if (!sameId(next.level, announced)) {
        showNotice({ msg: fillPlain(translate('Blinds Up: Level (+level+)'), { level: Number(next.level) + 1 }) });
      }
      announced = next.level;
      setLevel(next);
    },

    /**
     * Makes the level unsure: the player has come, or comes back, and may have missed one or a break; or a break is
     * over.
     */
    markUnsure(): void {
      isSure = false;
    },

    /** Asks for the running level, unless it is surely the one that is shown. */
    check(): void {
      if (isSure || asking?.isClosed === false) return;
      const scope = table.scope.child();
      asking = scope;
      scope.after(ANSWER_MS, scope.close);
      const answer = (live: FullTourneyData) => {
        // Live data need not name its tournament, and that of another one may have been on its way.
        if (!live.tables.some(({ tid }) => sameId(tid, table.tableId))) return;
        scope.close();
        // `levelRemainTime` is 0 while the clock runs.
        if (!isSure) setLevel(live, live.levelRemainTime / 1000);
      };
      // With `true` this request waits while a view needs the data of another tournament.
      watchTournament(tyid, scope, answer, true);
    },

    /** Stops the clock for a break. */
    pause(): void {
      stopClock();
      isSure = false;
    },

    /** The lines on the felt that tell the level; before one is known, those of the stakes. */
    lines({ caption, stakes }: StakeLines): InfoLine[] {
      if (!shown) return [{ text: [caption && translate(caption), stakes].filter(Boolean).join(' ') }];
      const [current, next] = [0, 1].map((which) =>
        getTournamentMode(shown as Level, which, table.tournamentBlindsMode ?? 0),
      );
      return [
        { text: `${fancyTimeFormat(secondsLeft)} ${cap('to next level')}`, isClear: true },
        { text: `${cap('level')} ${Number(shown.level) + 1}: ${current}`, isClear: true },
        ...(next ? [{ text: `${cap('next level')}: ${next}` }] : []),
      ];
    },
  };
}
