import { $app } from '../../app/app';
import { make, makeImage } from '../../app/pages/elements';
import type { Id } from '../../wire/basics';

export interface Picture {
  id: Id;
  /** The picture's address. */
  image: string;
}

/** The server's number for the first built-in photo; the others follow. The numbers 11 to 18 are photos for tambola. */
const FIRST_PHOTO = 19;

/** The twenty faces that everybody may have. */
export function builtInPhotos(): Picture[] {
  const path = `${$app.gameHtmlPath}dist/images/variation-img/app_images/default_profiles/`;
  return Array.from({ length: 20 }, (_, i) => ({ id: FIRST_PHOTO + i, image: `${path}${FIRST_PHOTO + i}.png` }));
}

/**
 * Fills an area with pictures of which the player chooses one. `chosen` is the one that is chosen at first, and
 * `preview` shows the choice larger. Returns a function that tells the chosen picture.
 */
export function pictureChoice(
  area: Element,
  pictures: Picture[],
  chosen: Picture | undefined,
  preview?: HTMLImageElement,
) {
  let current: Picture | undefined;
  function choose(picture: Picture | undefined): void {
    current = picture;
    if (preview && picture) preview.src = picture.image;
  }
  area.replaceChildren(
    ...pictures.map((picture, index) => {
      const button = Object.assign(make('input'), { type: 'radio', name: area.id, checked: picture === chosen });
      button.ariaLabel = String(index + 1);
      button.onchange = () => choose(picture);
      return make('label', '', button, makeImage(picture.image));
    }),
  );
  choose(chosen);
  return () => current;
}
