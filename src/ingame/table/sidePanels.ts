import { $app } from '../../app/app';

const SIDE_PANELS = [
  '#leftGameMenuSec',
  '#leftHandDetailSec',
  '#tourneyLiveScore',
  '#leftAddGamePanel',
  '#rightLiveScoreSec',
];

/** They may speak of a table that is gone. */
export function hideSidePanels(): void {
  for (const panel of SIDE_PANELS) $app.gameTableFunc.hideMenu(panel);
}
