import { phoneHoldem, tabletHoldem } from './holdemLayout';

/** Positions, sizes, colours and pictures for the canvas. Lengths are in its units. */
export const gameConfig = {
  /** The height of the notice strip and of the credit box beside it. */
  mqHeight: { isPad: 50, notPad: 40 },

  /** The ground that shows in quadrants without a table, with the button that adds one. */
  addGame: {
    tablePadding: 20,
    tableBorderWidth: 20,
    tableBorderColor: 0x222222,
    logoImg: 'dist/images/variation-img/app_images/tablelogo.png',
    bg: { img: 'dist/images/game_images/textureBg.jpg', width: 1000, height: 1381 },
    btnImg: 'dist/images/game_images/addTableBtn.png',
  },

  /**
   * The layouts of hold'em for phones and for tablets, by the number `$app.isIpad`. Other games use some of their
   * places too.
   */
  p2pHoldemParam: [phoneHoldem, tabletHoldem],

  UserNameColor: '#FFFFFF',
  /**
   * The place of the icon of a player's clip, by the direction from his seat to the middle: left, right, up or down.
   */
  videoPosition: { l: { x: 95, y: 230 }, r: { x: 95, y: 230 }, u: { x: 220, y: 30 }, d: { x: 240, y: 158 } },
  videoIconScale: 1,
  /** The picture of the voice icon: four frames of 40 × 40 in a row. */
  voiceIconPath: 'dist/images/game_sprites/sprite-audio.png',
} as const;
