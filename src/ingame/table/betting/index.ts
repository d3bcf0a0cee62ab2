import type { BetCommand } from '../../../wire/betting';
import type { SeatedTable } from '../SeatedTable';
import { createChips } from './chips';
import type { Betting, BettingStyle } from './contract';
import { createControls } from './controls';

/** Makes the chips and the buttons of a table. `send` returns false when the player's move could not be sent. */
export function createBetting(
  table: SeatedTable,
  style: BettingStyle,
  send: (command: BetCommand) => boolean,
): Betting {
  const chips = createChips(table, style.layout);
  const controls = createControls(table, style, send);
  return {
    ...chips,
    ...controls,
    show(hand) {
      chips.show(hand);
      controls.show(hand);
    },
    reset() {
      chips.reset();
      controls.reset();
    },
  };
}
