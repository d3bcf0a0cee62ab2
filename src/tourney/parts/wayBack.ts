import { gameRoute } from '../../app/pages/screens';

/** The address of the page that listed tournaments last. */
let lastList: string | undefined;

/** Notes that the page which is shown lists tournaments. */
export function rememberList(): void {
  lastList = location.hash;
}

/**
 * The way back from an event: to the last list of tournaments or, if none was shown since the client started, to the
 * page of the last game.
 */
export const wayBack = () => lastList ?? gameRoute();
