/** Where the parts of the machine stand, in the units of its picture. A tablet shows all of it larger. */
export const machineLayout = {
  width: 1080,
  scale: { phone: 1, tablet: 1.4 },
  /** The screen behind the pay table. */
  payoutBoard: { x: 60, y: 550, width: 960, height: 300 },
  /** The screen behind the message. */
  textArea: { x: 60, y: 885, width: 960, height: 110 },
  /** The pay table, in which the best hand stands alone above two columns. */
  payoutTable: { y: 600, rowOffset: 50, fontSize: 30, width: 400, topX: 340, leftX: 104, rightX: 576 },
  /** The message below the pay table. */
  systemMsg: { y: 940, fontSize: 36, width: 880 },
  /** The middle of the first card, and the step to the next one. */
  cards: { x: 186, y: 1182, step: 177, scale: 1.2 },
  /** The displays of the bet, the win and the balance; `labelY` is the y of their captions. */
  amounts: {
    labelY: 1400,
    y: 1452,
    fontSize: 40,
    bet: { x: 60, width: 256 },
    win: { x: 328, width: 296 },
    wallet: { x: 636, width: 384 },
  },
  /**
   * The middle of each button. The main one stands at `secondDealX` when it collects a win, beside the one that doubles
   * it.
   */
  buttons: { y: 1641, toggleBetX: 212, dealX: 540, secondDealX: 683, doubleX: 397 },
  /** The foot of the arch of lights. */
  lights: { y: 548, scale: 1 },
  /** The middle of the siren's dome. */
  siren: { y: 108, scale: 1 },
  /** The y of the words that call out a hand or an outcome, over the pay table. */
  labelY: 700,
  /** The y of the middle of the box that shows a win. */
  winBoxY: 1130,
  /** The coins that shoot up for a win. */
  fountain: { y: 300, scale: 2.4 },
};

/** The golden colour of words, lights and marks on the machine. */
export const GOLD = 0xeacb6e;

const FOLDER = 'dist/images/game_videopoker';

export const pictureAddress = (name: string) => `${FOLDER}/vp-${name}`;

/** The pictures of the machine's parts. */
export const ATLAS = pictureAddress('sprites.json');

/** The pictures of the cards, whatever style the player has at other tables. */
export const CARD_ATLAS = 'dist/images/game_sprites/v1-pokerCards.json';
