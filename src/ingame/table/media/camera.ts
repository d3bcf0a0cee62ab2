import { onDemand } from '../../../app/onDemand';

/** What a table does with the player's camera. It is fetched by the few tables that do anything with it. */
export const camera = {
  ...onDemand(['mayTakeSeat', 'checkPlayerCameraPermission', 'checkBuyInPermission'], () => import('./gates')),
  ...onDemand(['recordVideo', 'updateLiveProPic'], () => import('./faces')),
};
