import { $app } from '../../../app/app';

const phone = {
  /** `collapseY`: in its quadrant a table has the button that enlarges it there. */
  jackpotGroup: { x: 950, y: 1700, scale: 1, collapseY: 1500 },
  logo: { x: 925, y: 150, scale: 0.5 },
  payoutBox: { y: 250, scale: 1 },
};

const tablet: typeof phone = {
  jackpotGroup: { x: 1850, y: 2350, scale: 1.5, collapseY: 2150 },
  logo: { x: 1760, y: 230, scale: 0.9 },
  payoutBox: { y: 400, scale: 1.5 },
};

export const jackpotLayout = () => ($app.isIpad ? tablet : phone);
