/**
 * The places of the parts of a hold'em table, on the phone canvas (1080 × 1920). Those whose names begin with `vxk`
 * come from the editions with `velkarmode`, and hold in all.
 */
export const phoneHoldem = {
  /** The row of bet buttons. */
  betBtns: { posX: 0, posY: 1365, scale: 1 },
  /**
   * The button with which a player who sits out comes back. `spriteScale` is that of its picture, without its label. At
   * tournaments the values with `tourney` hold.
   */
  sitInBtn: {
    posX: 540,
    posY: 1365,
    tourneyPosX: 80,
    tourneyPosY: 1640,
    scale: 1,
    spriteScale: 1,
    tourneySpriteScale: 0.65,
  },
  /** The button that buys more time. */
  clockIcon: { x: 25, y: 1530, scale: 1 },
  /** The button that buys the "rabbit", a look at what would have come next. */
  vxkRabbitIcon: { x: 690, y: 1555, scale: 1 },
  /** The box that players tick when they never want insurance. */
  giveUpIcon: { x: 960, y: 1670, scale: 1 },
  /**
   * The cards of the board. The middle of the first one is half of `cardWidth` to the right of `x`, and that of each
   * next one `cardSpacing` farther. `y` is the middle of all, and `startPosY` the height from which they fall.
   */
  publicCards: { scale: 0.83, x: 231, y: 830, cardSpacing: 122, cardWidth: 132.8, startPosY: 500 },
  /**
   * The raise panel: its confirm button, and the slider with its upper end (`uiStagePosY`), its height before
   * `raiseScale` enlarges it (`high`), and the round ground of its lower end (`raiseRoundFillPosY`).
   */
  raiseSlider: {
    raiseScale: 1,
    btnConfirmPosX: 540,
    btnConfirmPosY: 1580,
    uiStagePosY: 764,
    high: 713,
    /**
     * The width of the box with the texts of a raise, before `raiseTxtScale` enlarges it. The box stands between the
     * bets at the sides.
     */
    boxWidth: 310,
    raiseTxtScale: 1,
    raiseRoundFillPosY: 1583,
  },
  /** The row of quick bets. `raiseFrmScale` is the scale of each button; their places are not multiplied by it. */
  raisePots: { raiseFrmPosX: 0, raiseFrmPosY: 1380, raiseFrmScale: 1 },
  /** The line with all that can be won (`pot…`), and the boxes of the single pots (`currentPot…`). */
  pots: { potScale: 1, potPosY: 620, currentPotPosY: 380, currentPotScale: 1 },
  /**
   * The height of the chips above the player's own seat: while he only watches, while he may choose ahead of his turn,
   * and on his turn, when there are most buttons below them.
   */
  betLift: { watching: 205, ahead: 338, ownTurn: 439 },
  /** The flames around the amount of an all-in. */
  allInAni: { scale: 1.25 },
  /** The button that buys the compulsory show-down, the cards that others have not shown. */
  compulsorySD: { x: 30, y: 1580, scale: 1 },
  /** The marks below the board that tell what the insurance of each pot has cost. */
  insurancePots: { y: 920, scale: 1 },
  /** The button that tells that the hand waits for insurance, and that opens and closes its dialog. */
  showHideIns: { scale: 1, posY: 1200 },
  /** The places for bet buttons in their row: left, right and middle. */
  betButtonPosition: [
    { x: 320, y: 215 },
    { x: 760, y: 215 },
    { x: 540, y: 215 },
  ],
  /** The places of the quick bets in their row at tables with up to seven seats. */
  raisePotButtonPosition: [
    { x: 270, y: 0 },
    { x: 450, y: 0 },
    { x: 630, y: 0 },
    { x: 810, y: 0 },
  ],
  /**
   * The places of the quick bets in their row at tables with more than seven seats. There are three in this layout, and
   * four in that of domino qq.
   */
  raisePotButtonPosition2: [
    { x: 340, y: 0 },
    { x: 540, y: 0 },
    { x: 740, y: 0 },
  ],
  /** The way that the player's own photo moves to make room for his cards. */
  moveAvatar: { offsetY: -195 },
  /** The animation of time that is added to the player's own turn. */
  tableExtendSprites: { posX: 85, posY: 1550, scale: 0.23 },
  /**
   * The animation of time that is added to another player's turn, or for a lost line, at the seat's place less these
   * offsets.
   */
  frmExtendTime: { scale: 0.33, posXoffset: -120, posYoffset: 15 },
  /** The player's own cards at his seat. With more than three cards, the values with `omaha` hold. */
  vxkSelfCards: { posY: -32, scale: 0.85, omahaPosY: -8, omahaScale: 0.75 },
  /** The open cards of other players at their seats. With more than two cards, the values with `omaha` hold. */
  vxkOthersCards: { posY: 6, scale: 0.7, omahaPosY: 15, omahaScale: 0.62 },
  /** The middle of the felt, from which cards or tiles fly to the players, and to which they return. */
  frontCardPos: { posX: 540, posY: 960 },
  /** The light on another player whose turn it is, at his seat's place less these offsets. */
  othersSpotlight: { scale: 1.5, offsetPosX: 34, offsetPosY: 70 },
  /** In spite of its name, a second scale for the light of `othersSpotlight`: the two are multiplied. */
  tableInfo: { scale: 1 },
  /** The two beams of light on the player's own cards; angles are in radians. */
  selfSpotlight: [
    { scale: 1.5, x: 440, y: 1720, rotation: -0.8 },
    { scale: 1.5, x: 630, y: 1720, rotation: 0.8 },
  ],
  /** The animation that tells the player that he has won. */
  spineYouWinAni: { scale: 1, posY: 1300 },
};

/**
 * The places of the parts of a hold'em table. `potRowWidth` is only given where a row of side pots has less room than
 * usual.
 */
export type HoldemLayout = typeof phoneHoldem & { potRowWidth?: number };

/**
 * The places of the parts of a hold'em table, on the tablet canvas (2048 × 2732). `phoneHoldem` explains each of them.
 */
export const tabletHoldem: HoldemLayout = {
  betBtns: { posX: 0, posY: 1920, scale: 1.5 },
  sitInBtn: {
    posX: 1024,
    posY: 1920,
    tourneyPosX: 124,
    tourneyPosY: 2300,
    scale: 1.5,
    spriteScale: 1,
    tourneySpriteScale: 0.65,
  },
  clockIcon: { x: 50, y: 2110, scale: 1.5 },
  vxkRabbitIcon: { x: 1280, y: 2170, scale: 1.5 },
  giveUpIcon: { x: 1850, y: 2340, scale: 1.5 },
  publicCards: { scale: 1.1, x: 613, y: 1155, cardSpacing: 161, cardWidth: 176, startPosY: 800 },
  raiseSlider: {
    raiseScale: 1.5,
    btnConfirmPosX: 1024,
    btnConfirmPosY: 2210,
    uiStagePosY: 1060,
    high: 643,
    boxWidth: 480,
    // The texts of the raise panel keep their size: there is no more room above the board.
    raiseTxtScale: 1,
    raiseRoundFillPosY: 2215,
  },
  raisePots: { raiseFrmPosX: 0, raiseFrmPosY: 1880, raiseFrmScale: 1.5 },
  pots: { potScale: 1.5, potPosY: 920, currentPotPosY: 560, currentPotScale: 1.5 },
  betLift: phoneHoldem.betLift,
  allInAni: { scale: 1.75 },
  compulsorySD: { x: 30, y: 2200, scale: 1.5 },
  insurancePots: { y: 1290, scale: 1.5 },
  showHideIns: { scale: 1.5, posY: 1700 },
  // The row of bet buttons is drawn at the scale 1.5, so distances on the canvas are divided by that.
  betButtonPosition: [
    { x: 692 / 1.5, y: 290 / 1.5 },
    { x: 1356 / 1.5, y: 290 / 1.5 },
    { x: 1024 / 1.5, y: 290 / 1.5 },
  ],
  raisePotButtonPosition: [
    { x: 604, y: 40 },
    { x: 884, y: 40 },
    { x: 1164, y: 40 },
    { x: 1444, y: 40 },
  ],
  raisePotButtonPosition2: [
    { x: 700, y: 25 },
    { x: 1024, y: 25 },
    { x: 1348, y: 25 },
  ],
  moveAvatar: { offsetY: -197 },
  tableExtendSprites: { posX: 140, posY: 2140, scale: 0.37 },
  frmExtendTime: { scale: 0.45, posXoffset: -183, posYoffset: 20 },
  vxkSelfCards: phoneHoldem.vxkSelfCards,
  vxkOthersCards: phoneHoldem.vxkOthersCards,
  frontCardPos: { posX: 1024, posY: 1366 },
  othersSpotlight: { scale: 2, offsetPosX: 75, offsetPosY: 110 },
  tableInfo: { scale: 1.25 },
  selfSpotlight: [
    { scale: 2, x: 840, y: 2380, rotation: -0.8 },
    { scale: 2, x: 1190, y: 2380, rotation: 0.8 },
  ],
  spineYouWinAni: { scale: 1.3, posY: 1820 },
};
