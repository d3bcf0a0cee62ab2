import { $app } from '../../app/app';
import { make, showImage } from '../../app/pages/elements';

export const pictureAddress = (name: string) =>
  `${$app.gameHtmlPath}dist/images/game_tambola/${name}.png${BUILD_SETTINGS.cacheVersion}`;

/** A picture of tambola by its name, "icon_trophy". Screen readers pass it over. */
export function picture(name: string, className = ''): HTMLImageElement {
  return Object.assign(make('img', className), { src: pictureAddress(name), alt: '', draggable: false });
}

export function setPicture(image: HTMLImageElement, name: string): void {
  showImage(image, pictureAddress(name));
}

/** The numbers of the faces: tambola shows every player with one of them. */
export const FACES = [11, 12, 13, 14, 15, 16, 17, 18];

/** The face for a photo's address, by the last two digits of the photo's name; undefined when they are no face's. */
const faceIn = (head: string | undefined) => FACES.find((id) => head?.includes(`${id}.png`));

/** The face that the photo really is; undefined for "5f3a11.png", a player's own. */
export const chosenFaceIn = (head: string) => FACES.find((id) => RegExp(`(^|/)(player_)?${id}\\.png`).test(head));

/** The face of a player without a photo, or with one whose name ends in no face's number. */
const USUAL_FACE = 13;

/** The name of the picture that shows a player, by the address of his photo. */
export const faceOf = (head: string | undefined) => `player_${faceIn(head) ?? USUAL_FACE}`;
