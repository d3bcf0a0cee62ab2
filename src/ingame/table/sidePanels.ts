import { $app } from '../../app/app';

/** The panels of the page that the player opens at a table, and that slide in from the side. */
const SIDE_PANELS = [
  '#leftGameMenuSec',
  '#leftHandDetailSec',
  '#tourneyLiveScore',
  '#leftAddGamePanel',
  '#rightLiveScoreSec',
];

/** Hides the panels at the sides of the page: they may tell about a table that closes, or gives way to another. */
export function hideSidePanels(): void {
  for (const panel of SIDE_PANELS) $app.gameTableFunc.hideMenu(panel);
}
