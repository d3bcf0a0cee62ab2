import { $app } from '../../app/app';
import { countDown } from '../../app/countDown';
import { showNotice } from '../../app/dialogs/notices';
import { sameId } from '../../app/ids';
import { fancyTimeFormat } from '../../app/texts/dates';
import { getTournamentMode } from '../../app/texts/stakes';
import { cap, fillPlain, translate } from '../../app/texts/texts';
import type { BettingEvents } from '../../wire/betting';
import type { InfoLine } from '../table/furniture/TableInfo';
import type { SeatedTable } from '../table/SeatedTable';

type Level = BettingEvents['levelUp'][0];

/** By tournament: a player who is moved has heard of the level at his last table. */
const announced = new Map<string, number>();

/** The level on the felt, and the time to the next. */
export function keepLevels(table: SeatedTable) {
  let told: Level | undefined;
  let left = 0;
  let stop = () => {};

  return {
    setLevelUp(next: Level): void {
      const known = told?.level ?? (table.playerMoved?.from && announced.get(String(table.tyid)));
      announced.set(String(table.tyid), next.level);
      if (!sameId(next.level, known)) {
        showNotice({ msg: fillPlain(translate('Blinds Up: Level (+level+)'), { level: Number(next.level) + 1 }) });
      }
      told = next;
      stop();
      stop = countDown(table.scope, (next.nextLevelTime - $app.getCurrentTime()) / 1000 || 0, (seconds) => {
        left = Math.max(0, seconds);
        if (table.gameInfo) table.setTableInfo(table.gameInfo);
      });
    },

    /** In a break the clock stands still. */
    pause: () => stop(),

    lines(): InfoLine[] {
      if (!told) return [];
      const [current, next] = [0, 1].map((which) =>
        getTournamentMode(told as Level, which, table.tournamentBlindsMode ?? 0),
      );
      return [
        { text: `${fancyTimeFormat(left)} ${cap('to next level')}`, isClear: true },
        { text: `${cap('level')} ${Number(told.level) + 1}: ${current}`, isClear: true },
        ...(next ? [{ text: `${cap('next level')}: ${next}` }] : []),
      ];
    },
  };
}
