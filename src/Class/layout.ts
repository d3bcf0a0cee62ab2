import { $app } from '../app/app';
import type { PlaceId } from '../ingame/Config/seatPositions';

/**
 * The places of the chips in front of the seats. Seats are named by their place around the felt: "s1" is the player's
 * at the bottom, "s2" to "s6" go up the left side. A seat on the right has the height of the one opposite.
 */
interface ChipsLayout {
  scale: number;
  /** The greatest width of the chips with their amount, in front of a seat at the side. */
  room: number;
  /**
   * The heights of the chips, counted down from the upper edge of the seat in its units: for seats at the top, for
   * those at the sides, and for single seats that differ.
   */
  heights: { top: number; side: number; [place: PlaceId]: number | undefined };
}

/**
 * Where the parts of a card table stand on the phone canvas (1080 × 1920). What is called "collapsed" is for a table
 * that shares the canvas with others, each in its quadrant.
 */
const phone = {
  /** The lower end of the boxes in which bets are made. In a quadrant they are larger. */
  boxes: { scale: 0.9, bottom: 1467 },
  collapsedBoxes: { scale: 1.38, bottom: 1590 },
  /** The box for players who have no bet to make. It stands in the middle, where it covers no bets. */
  infoBox: { scale: 0.9, bottom: 926 },
  collapsedInfoBox: { scale: 1, bottom: 936 },
  /** The boxes to tick: one repeats the last bet, the other gives up the side bet. */
  ticks: { scale: 1, x: 173, autoLastBetY: 1740, giveUpSideBetY: 1655 },
  /**
   * The heights of the countdown after the deal: `peeking` while a panel shows the player's hand, else `pot` where a
   * pot lies in the middle, and `banker` at all other tables.
   */
  dealTimer: { banker: 560, pot: 400, peeking: 300 },
  /**
   * The one pot, at tables where all play for it. `potPosY` and `potScale` are for a total of several pots, which never
   * shows there.
   */
  pot: { currentPotPosY: 560, currentPotScale: 1, potPosY: 0, potScale: 1 },
  /** The chips in front of the seats, which leave the board free. In a quadrant they are larger, to be legible. */
  bets: { scale: 1, room: 190, heights: { top: 296, side: 90, s1: -62, s2: 45, s5: 30, s6: 120 } } as ChipsLayout,
  collapsedBets: {
    scale: 1.5,
    room: 190,
    heights: { top: 315, side: 90, s1: -62, s2: 45, s4: 115, s5: 50, s6: 125 },
  } as ChipsLayout,
  /**
   * The upper ends of the boxes that tell what a seat at the side has won. Seats "s2" to "s6" go up the left side, and
   * those opposite have the same; `side` is for all that have no height of their own.
   */
  winTops: { side: 26, s5: -14, s6: 70 } as Record<string, number | undefined> & { side: number },
};

/** Where the parts of a card table stand on the tablet canvas (2048 × 2732). */
const tablet: typeof phone = {
  boxes: { scale: 1.75, bottom: 2120 },
  collapsedBoxes: { scale: 2, bottom: 2240 },
  infoBox: { scale: 1.25, bottom: 1280 },
  collapsedInfoBox: { scale: 1.5, bottom: 1350 },
  ticks: { scale: 1.5, x: 360, autoLastBetY: 2480, giveUpSideBetY: 2350 },
  dealTimer: { banker: 800, pot: 560, peeking: 380 },
  pot: { currentPotPosY: 760, currentPotScale: 1.5, potPosY: 0, potScale: 1 },
  bets: { scale: 1, room: 250, heights: { top: 296, side: 90, s1: -62, s2: 10, s5: 10 } },
  collapsedBets: { scale: 1.5, room: 250, heights: { top: 315, side: 90, s1: -62, s2: 10, s4: 125, s5: 50 } },
  winTops: { side: 26, s2: -14, s5: -14 },
};

export const cardTableLayout = () => ($app.isIpad ? tablet : phone);
