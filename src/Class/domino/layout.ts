import { $app } from '../../app/app';
import { type HoldemLayout, phoneHoldem, tabletHoldem } from '../../ingame/Config/holdemLayout';

/** The places of the four buttons for quick bets on the phone, from the frame around them. */
const quickBets = [300, 460, 620, 780].map((x) => ({ x, y: 0 }));

/**
 * Where the chips and buttons stand on the phone canvas; `phoneHoldem` explains each entry. Tiles are taller than
 * cards, and there is no board: the bet buttons stand higher than at hold'em, the pots lower.
 */
const phone: HoldemLayout = {
  ...phoneHoldem,
  // The quick bets stand between the neighbours' dealer buttons.
  raisePotButtonPosition: quickBets,
  raisePotButtonPosition2: quickBets,
  betBtns: { ...phoneHoldem.betBtns, posY: 1290 },
  raiseSlider: {
    ...phoneHoldem.raiseSlider,
    btnConfirmPosY: 1505,
    uiStagePosY: 794,
    high: 608,
    raiseRoundFillPosY: 1508,
  },
  raisePots: { raiseFrmPosX: 0, raiseFrmPosY: 1305, raiseFrmScale: 1 },
  pots: { ...phoneHoldem.pots, currentPotPosY: 410, potPosY: 668 },
  // Open tiles reach in from both sides, and leave the pots less room.
  potRowWidth: 420,
  betLift: { watching: 205, ahead: 342, ownTurn: 502 },
  // What the player has won or lost stands between his photo and the rabbit.
  vxkRabbitIcon: { x: 890, y: 1485, scale: 1 },
};

const tablet: HoldemLayout = {
  ...tabletHoldem,
  raisePotButtonPosition2: tabletHoldem.raisePotButtonPosition,
  betBtns: { ...tabletHoldem.betBtns, posY: 1800 },
  raiseSlider: {
    ...tabletHoldem.raiseSlider,
    btnConfirmPosY: 2090,
    uiStagePosY: 1141,
    high: 509,
    boxWidth: 320,
    raiseTxtScale: 1.5,
    raiseRoundFillPosY: 2095,
  },
  raisePots: { raiseFrmPosX: 0, raiseFrmPosY: 1750, raiseFrmScale: 1.5 },
  pots: { ...tabletHoldem.pots, currentPotPosY: 566, potPosY: 925 },
  betLift: { watching: 205, ahead: 350, ownTurn: 502 },
  vxkRabbitIcon: { x: 1550, y: 2080, scale: 1.5 },
};

export const dominoQQLayout = () => ($app.isIpad ? tablet : phone);
