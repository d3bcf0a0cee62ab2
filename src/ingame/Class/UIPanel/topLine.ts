import { $app } from '../../../app/app';
import { gameConfig } from '../../Config/gameConfig';

/** The sizes of the line above the tables, which has the credit box and, to its right, the notices. */
export function topLine() {
  const { isIpad, canvasWidth } = $app;
  return {
    height: gameConfig.mqHeight[isIpad ? 'isPad' : 'notPad'],
    creditWidth: canvasWidth * (isIpad ? 0.2 : 0.25),
    fontSize: isIpad ? 36 : 28,
  };
}
