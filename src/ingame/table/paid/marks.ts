import type { Container } from 'pixi.js';
import { Skeleton } from '../../canvas/Skeleton';
import { CENTER, type SeatView } from '../SeatView';

/**
 * The marks: ears for the rabbit, and the sign of a compulsory show-down, which is a look at the cards that others have
 * not shown.
 */
const MARKS = {
  ears: { label: 'frmUsedRabbit', figure: 'rabbitEars', y: 6, scale: 1.3 },
  showDown: { label: 'frmCSD', figure: 'csd', y: CENTER.y - 40, scale: 1.2 },
};

/** Marks a seat, so that everybody sees who has bought the rabbit or the compulsory show-down. */
export function markSeat({ frmUserTop }: SeatView, kind: keyof typeof MARKS): Container {
  const { label, figure, y, scale } = MARKS[kind];
  const mark = new Skeleton(`dist/images/game_spine/spine_${figure}.json`);
  mark.label = label;
  mark.position.set(CENTER.x, y);
  mark.scale.set(scale);
  mark.play('ani');
  // Ears grow from behind the head.
  return frmUserTop.addChildAt(mark, kind === 'ears' ? 0 : frmUserTop.children.length);
}
