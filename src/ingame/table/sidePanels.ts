import { $app } from '../../app/app';

const SIDE_PANELS = [
  '#leftGameMenuSec',
  '#leftHandDetailSec',
  '#tourneyLiveScore',
  '#leftAddGamePanel',
  '#rightLiveScoreSec',
];

/** Hides the panels at the side of the page, which may speak of a table that is gone. */
export function hideSidePanels(): void {
  for (const panel of SIDE_PANELS) $app.gameTableFunc.hideMenu(panel);
}
