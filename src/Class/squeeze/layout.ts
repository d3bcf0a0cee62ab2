import { $app } from '../../app/app';

/** The squeeze of a card on the phone canvas (1080 × 1920). */
const phone = {
  /** How much larger the card is than its picture, and how far its middle stands below that of the canvas. */
  card: { scale: 2, below: 150 },
  /**
   * The heights on the canvas between which a finger takes the card by its upper part, its sides, or its lower part.
   */
  rows: [300, 1010, 1210, 1920],
  /** The button that opens the card at once; its middle stands so far below that of the canvas. */
  button: { scale: 1, below: 700 },
  /** The bar with the cards that belong to everybody. */
  publicCards: { scale: 1, y: 450 },
};

/** The squeeze of a card on the tablet canvas (2048 × 2732). */
const tablet: typeof phone = {
  card: { scale: 3.4, below: 250 },
  rows: [650, 1416, 1816, 2582],
  button: { scale: 1.7, below: 1100 },
  publicCards: { scale: 1.5, y: 600 },
};

export const squeezeLayout = () => ($app.isIpad ? tablet : phone);
