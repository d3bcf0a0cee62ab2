/** What the canvas loads before its first table. */
export function canvasResources(isIpad: boolean): string[] {
  const spine = 'variation-img/game_spine';
  // The empty form gives the plain names, so the 21 decks run from "v1-pokerCards.json" by way of
  // "v1-pokerCards-crack.json" to "v7-pokerCards-dark.json".
  const decks = ['', '-crack', '-dark'].flatMap((form) =>
    range(1, 7).map((style) => `v${style}-pokerCards${form}.json`),
  );
  return [
    ...images('variation-img/app_images', 'mainClubLogo.png', 'tablelogo.png'),
    ...images('variation-img', 'sprite.json', 'spng/spritesheet.json', 'store-sprite.json'),
    ...images('game_sprites', ...decks),
    ...images(spine, 'spine_headwin.json'),
    ...images('game_sprites', 'classicCards.json', 'classicCardsBiPai.json', 'UISprites.json'),
    ...images(
      'game_sprites',
      ...['waitanimation', 'audio', 'timerbling'].map((name) => `sprite-${name}.png`),
      'sprite-coin.json',
    ),
    ...images(spine, 'spine_jackpot.json'),
    ...images('game_spine', 'spine_bipaiDomino.json', 'spine_bipaiCard.json'),
    ...images(spine, 'spine_jackpoticon.json', ...range(1, 3).map((n) => `spine_headAllIn-aa${n}.json`)),
    'dist/images/noPhoto.png',
    'dist/images/game_images/redDot.png',

    loadingBackground(isIpad),
    ...images('variation-img/game_gametables', ...range(1, 8).map((n) => `table${n}${isIpad ? '-ipad' : ''}.jpg`)),

    ...[1, 4, 5, 6].flatMap((set) =>
      range(0, 9).flatMap((emoji) => {
        // Each emoji has a folder named like its file: set 4 with emoji 0 gives
        // "self_emoji/Set4/spine_selfEmoji-s4e0/spine_selfEmoji-s4e0.json".
        const name = `spine_selfEmoji-s${set}e${emoji}`;
        return images(`${spine}/self_emoji/Set${set}`, `${name}/${name}.json`);
      }),
    ),
    ...images(`${spine}/throw_emoji`, ...range(0, 15).map((n) => `spine_throwEmoji${n}.json`)),
  ];
}

/** The canvas shows the first of them while the others load. */
export function loadingBackground(isIpad: boolean): string {
  // `canvasResources` takes the path from here, so both name the same file as long as they get the
  // same `isIpad`.
  return `dist/images/variation-img/app_images/loadingBG${isIpad ? 'Ipad' : ''}.png`;
}

/**
 * The paths have no leading slash, so they are relative. Being a `const`, this exists only once
 * the module has run down to here, so `canvasResources` must not be called before.
 */
const images = (folder: string, ...names: string[]) => names.map((name) => `dist/images/${folder}/${name}`);

/**
 * Both ends are included: `range(0, 9)` has the length 10 and gives 0 to 9.
 */
const range = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, i) => first + i);
