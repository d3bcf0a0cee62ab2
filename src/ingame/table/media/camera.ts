import { onDemand } from '../../../app/onDemand';

/**
 * The functions that use the player's camera, and the check whether his club bars the app or browser in which he plays.
 * Their code is fetched when one is first called, which few tables do.
 */
export const camera = {
  ...onDemand(['mayTakeSeat', 'checkPlayerCameraPermission', 'checkBuyInPermission'], () => import('./gates')),
  ...onDemand(['recordVideo', 'updateLiveProPic'], () => import('./faces')),
};
