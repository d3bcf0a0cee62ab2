import { $app } from '../../app/app';
import { make, makeImage } from '../../app/pages/elements';
import type { Id } from '../../wire/basics';

export interface Picture {
  id: Id;
  image: string;
}

/** The twenty faces that everybody may have. */
export function builtInPhotos(): Picture[] {
  const path = `${$app.gameHtmlPath}dist/images/variation-img/app_images/default_profiles/`;
  return Array.from({ length: 20 }, (_, i) => ({ id: 19 + i, image: `${path}${19 + i}.png` }));
}

/**
 * Fills an area with pictures of which the player chooses one; `preview` shows it larger. Returns the function that
 * tells the chosen one.
 */
export function pictureChoice(area: Element, list: Picture[], first: Picture | undefined, preview?: HTMLImageElement) {
  let chosen: Picture | undefined;
  function choose(picture: Picture | undefined): void {
    chosen = picture;
    if (preview && picture) preview.src = picture.image;
  }
  area.replaceChildren(
    ...list.map((picture, place) => {
      const button = Object.assign(make('input'), { type: 'radio', name: area.id, checked: picture === first });
      button.ariaLabel = String(place + 1);
      button.onchange = () => choose(picture);
      return make('label', '', button, makeImage(picture.image));
    }),
  );
  choose(first);
  return () => chosen;
}
