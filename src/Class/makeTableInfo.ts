import { $app } from '../app/app';
import { GameType } from '../app/GameType';
import { g } from '../ingame/canvas/g';
import type { GameId } from '../wire/basics';

/** The places of the lines on the phone and on the tablet canvas. */
const PLACES = [
  { y: 965, dominoY: 1115, pitch: 45, scale: 1 },
  { y: 1281, dominoY: 1431, pitch: 56, scale: 1.25 },
] as const;

/**
 * Makes three faint lines, for a table that wants less on its felt than `TableInfo` writes there. Nothing in this
 * edition calls it.
 */
export function makeTableInfo(gameId: GameId) {
  const { y, dominoY, pitch, scale } = PLACES[$app.isIpad];
  const frmGameInfo = g.group('frmGameInfo');
  frmGameInfo.position.set($app.canvasWidth / 2, gameId === GameType.DominoQQ ? dominoY : y);
  frmGameInfo.alpha = 0.35;
  const line = (row: number) => {
    const text = frmGameInfo.addChild(g.text('', 36));
    text.position.set(-100, row * pitch);
    text.scale.set(scale);
    return text;
  };
  return { frmGameInfo, tableId: line(-1), stakeInfo: line(0), modeName: line(1) };
}
