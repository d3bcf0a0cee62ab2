import { gameRoute } from '../../app/pages/screens';

let lastList: string | undefined;

/** The page that is shown lists tournaments. */
export function rememberList(): void {
  lastList = location.hash;
}

/** From an event: to the list that led there, after a reload to the page of the last game. */
export const wayBack = () => lastList ?? gameRoute();
