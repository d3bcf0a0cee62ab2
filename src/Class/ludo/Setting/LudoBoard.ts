import { $app } from '../../../app/app';
import type { Side } from '../board';

/**
 * Where a part of a ludo table stands, and how large it is, where 1 is the size of its pictures. The place is that of
 * the part's middle; for the lobby, the board and the score board it is the top left corner, and for `pot` and
 * `killPenalty` the right end.
 */
export type Spot = readonly [x: number, y: number, scale?: number];

/** Where the parts of a ludo table stand on the phone canvas (1080 × 1920). */
const phone = {
  atlas: 'dist/images/game_sprites/ludoking-mobile-0.json',
  /** The pictures named "lobby-…", which no match shows. */
  lobbyAtlas: 'dist/images/game_sprites/ludoking-mobile-lobby.json',
  /** The size of all parts whose spot names none. */
  scale: 1,
  header: {
    /** Before a match, the button that closes the table; from then on, the menu button. */
    menu: [68, 102] as Spot,
    surrender: [200, 102] as Spot,
    logo: [540, 170] as Spot,
    /** The name, photo and credit of the player, which stand here before a match. */
    player: [916, 105] as Spot,
    /** The plate with the clock, whose digits stay clear of the notices along the upper edge. */
    plate: [540, 130, 0.86] as Spot,
    /** The right end of the line that tells the pot. */
    pot: [1068, 78] as Spot,
    /** The right end of the line that tells what a captured token costs its player. */
    killPenalty: [1068, 128] as Spot,
  },
  footer: {
    /** Before a match, the menu button; from then on, the button for emojis. */
    menu: [68, 1827] as Spot,
    minimize: [1012, 1827] as Spot,
    maximize: [958, 1798, 2.1] as Spot,
    /** The place of the one large button; re-roll stands here unless skip is beside it. */
    main: [540, 1800] as Spot,
    pair: { reroll: [390, 1800] as Spot, skip: [780, 1800] as Spot },
    /** The places of re-roll and skip in a quadrant, where the button that enlarges the table stands beside them. */
    collapsedPair: { reroll: [338, 1800, 0.9] as Spot, skip: [692, 1800, 0.9] as Spot },
    autoPlay: [540, 1692] as Spot,
  },
  lobby: [0, 0] as Spot,
  board: [0, 406] as Spot,
  scoreBoard: [43, 376] as Spot,
  /** The bar in the lobby that brings back the player's running matches. */
  rejoin: [900, 290, 0.85] as Spot,
  /** The wheel that turns while a match is sought for the player; the words stand below it. */
  matching: [540, 850] as Spot,
  /** The words that cross the board, as at the start and the end of a match. */
  banner: [540, 960] as Spot,
  /** The players, each beside the corner of the board where his tokens wait: "s" has the one at the bottom left. */
  profiles: { s: [224, 1552], w: [224, 328], n: [856, 328], e: [856, 1552] } as Record<Side, Spot>,
};

/** Where the parts of a ludo table stand on the tablet canvas (2048 × 2732). */
const tablet: typeof phone = {
  atlas: 'dist/images/game_sprites/ludoking-ipad-0.json',
  lobbyAtlas: 'dist/images/game_sprites/ludoking-ipad-lobby.json',
  scale: 1.5,
  header: {
    menu: [120, 134],
    surrender: [320, 134],
    logo: [1024, 250],
    player: [1790, 137],
    plate: [1024, 225],
    pot: [2030, 100, 1.7],
    killPenalty: [2030, 172, 1.7],
  },
  footer: {
    menu: [120, 2600],
    minimize: [1928, 2600],
    maximize: [1865, 2550, 3.15],
    main: [1024, 2560],
    pair: { reroll: [790, 2560], skip: [1380, 2560] },
    collapsedPair: { reroll: [790, 2560], skip: [1380, 2560] },
    autoPlay: [1024, 2385],
  },
  lobby: [225, -30, 1.48],
  board: [246, 509, 1.44],
  scoreBoard: [229, 420, 1.6],
  rejoin: [1770, 370, 1.25],
  matching: [1024, 1200],
  banner: [1024, 1366],
  profiles: { s: [360, 2190], w: [360, 388], n: [1688, 388], e: [1688, 2190] },
};

export const ludoLayout = () => ($app.isIpad ? tablet : phone);

/** The colour of each seat: the name that its pictures have, and the colour of its writing. */
export const COLOURS = {
  s: { name: 'blue', text: 0x3c83c1 },
  w: { name: 'red', text: 0xe64557 },
  n: { name: 'green', text: 0x3dbc76 },
  e: { name: 'yellow', text: 0xfdb530 },
} as const;
