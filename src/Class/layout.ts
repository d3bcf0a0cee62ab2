import { $app } from '../app/app';

/** Where the parts of a card table stand on the phone canvas (1080 × 1920). */
const phone = {
  /** Where the boxes end in which bets are made. They fill the room between the seats; in a quadrant, the whole width. */
  boxes: { scale: 0.9, bottom: 1467 },
  collapsedBoxes: { scale: 1.38, bottom: 1625 },
  infoBox: { scale: 0.9, bottom: 1560 },
  /** In a quadrant it takes the place of the board, so that all bets can be seen. */
  collapsedInfoBox: { scale: 1.15, bottom: 1030 },
  ticks: { scale: 1, x: 173, autoLastBetY: 1740, giveUpSideBetY: 1655 },
  /** Above the board, above the pot, and above the cards that are being peeled. */
  dealTimer: { banker: 560, pot: 400, peeking: 300 },
  pot: { currentPotPosX: 0, currentPotPosY: 560, currentPotScale: 1, potPosY: 0, potScale: 1 },
  /** How large chips and amounts are, and how high they lie above the seat at the bottom. In a quadrant they have to be read, too. */
  bets: { scale: 1, lift: 95 },
  collapsedBets: { scale: 1.6, lift: 126 },
  /** How far those of other seats move up, by the place of the seat: they leave the board free, and the own ones. */
  higher: { s2: 185, s4: -30, s12: -30, s14: 185 } as Record<string, number>,
};

/** The same on the tablet canvas (2048 × 2732). */
const tablet: typeof phone = {
  boxes: { scale: 1.75, bottom: 2120 },
  collapsedBoxes: { scale: 2.2, bottom: 2310 },
  infoBox: { scale: 1.4, bottom: 1940 },
  collapsedInfoBox: { scale: 2, bottom: 1520 },
  ticks: { scale: 1.5, x: 360, autoLastBetY: 2480, giveUpSideBetY: 2350 },
  dealTimer: { banker: 800, pot: 560, peeking: 380 },
  pot: { currentPotPosX: 0, currentPotPosY: 760, currentPotScale: 1.5, potPosY: 0, potScale: 1 },
  bets: { scale: 1, lift: 80 },
  collapsedBets: { scale: 1.6, lift: 90 },
  higher: { s2: 90, s3: 45, s5: 70, s6: -25, s10: -25, s11: 70, s13: 45, s14: 90 },
};

/** Of the canvas in use. */
export const cardTableLayout = () => ($app.isIpad ? tablet : phone);
