import { onDemand } from '../../../app/onDemand';

/** What a table does with the player's camera. Few tables do anything, so it is fetched by those. */
export const camera = {
  ...onDemand(['mayTakeSeat', 'checkPlayerCameraPermission', 'checkBuyInPermission'], () => import('./gates')),
  ...onDemand(['recordVideo', 'updateLiveProPic'], () => import('./faces')),
};
