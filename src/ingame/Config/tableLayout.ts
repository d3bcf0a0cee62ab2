import { $app } from '../../app/app';
import { GameType } from '../../app/GameType';
import type { GameId } from '../../wire/basics';

/** A place (y) for each game; `others` is for those that are not named. */
type PlaceByGame = { [Game in GameId]?: number } & { others: number };

/** The places of the things that tables of several games have, on the phone canvas (1080 × 1920). */
const phone = {
  seatScale: 1,
  /**
   * The faint writing on the felt. `logo`, `label` and `data` are the places (y) of the emblem, the game's name and
   * the lines below it: `holdem` for the hold'em family, `masuk` for the masuk family and 5KP, and `others` for all
   * other games. `iconScale` is for the pictures in those lines.
   */
  tableInfo: {
    holdem: { logo: 755, label: 860, data: 1037 },
    masuk: { logo: 670, label: 785, data: 875 },
    others: { logo: 755, label: 860, data: 960 },
    logoScale: 0.6,
    iconScale: 0.65,
    labelSize: 45,
    textSize: 28,
  },
  /** The box that shows while no round can start. */
  waitingFrame: { scale: 1, iconScale: 0.7, y: 447, titleY: 35, iconY: 25, textY: 150, titleSize: 44, textSize: 30 },
  /**
   * The timer for all players at once. At the masuk family it stands at `y`, and at `panelY` while the panel with the
   * player's cards is open. At other tables, `src/Class/layout.ts` places it.
   */
  dealTimer: {
    scale: 1,
    y: 550,
    fontSize: 70,
    panelY: { [GameType.Masuk8]: 600, [GameType.Masuk9]: 800, [GameType.Masuk11]: 300, others: 500 } as PlaceByGame,
  },
  /** The panel of emojis; `width` and `height` are those of the cell of one emoji. */
  emojiPanel: { padding: 20, width: 150, height: 130, scale: 0.28, tabHeight: 100 },
  /** The menu of server lines, below its button. */
  networkMenu: { x: 595, y: 235, scale: 1 },
  /** The round buttons in the corners of a table, in the editions with `velkarmode`. */
  buttons: {
    leaveTableIcon: { x: 80, y: 170 },
    standUpIcon: { x: 80, y: 300 },
    liveScoreIcon: { x: 1000, y: 170 },
    menuIcon: { x: 80, y: 1845 },
    handHistoryIcon: { x: 210, y: 1845 },
    emojiIcon: { x: 870, y: 1845 },
    minimizeIcon: { x: 1000, y: 1845 },
    maximizeIcon: { x: 955, y: 1700 },
  },
  /** The round buttons of the editions without `velkarmode`. */
  defaultButtons: {
    menuIcon: { x: 80, y: 170 },
    networkIcon: { x: 1000, y: 170 },
    infoIcon: { x: 80, y: 1830 },
    emojiIcon: { x: 210, y: 1843 },
    handHistoryIcon: { x: 340, y: 1856 },
    liveScoreIcon: { x: 740, y: 1856 },
    minimizeIcon: { x: 1000, y: 1830 },
    maximizeIcon: { x: 955, y: 1700 },
  },
  /** The microphone button of the editions without `velkarmode`, and the box that shows while the player speaks. */
  recorder: { micIcon: { x: 870, y: 1843 }, y: 650, scale: 1 },
  buttonScale: 0.5,
};

/** The places that `phone` explains, on the tablet canvas (2048 × 2732). */
const tablet: typeof phone = {
  seatScale: 1.5,
  tableInfo: {
    holdem: { logo: 1054, label: 1196, data: 1400 },
    masuk: { logo: 916, label: 1056, data: 1170 },
    others: { logo: 1054, label: 1196, data: 1320 },
    logoScale: 0.8,
    iconScale: 0.8,
    labelSize: 60,
    textSize: 40,
  },
  waitingFrame: { scale: 1.5, iconScale: 0.9, y: 620, titleY: 55, iconY: 45, textY: 230, titleSize: 58, textSize: 38 },
  dealTimer: {
    scale: 1.5,
    y: 740,
    fontSize: 85,
    panelY: { [GameType.Masuk8]: 800, [GameType.Masuk9]: 1000, [GameType.Masuk11]: 300, others: 500 },
  },
  emojiPanel: { padding: 30, width: 210, height: 190, scale: 0.4, tabHeight: 130 },
  networkMenu: { x: 1430, y: 340, scale: 1.25 },
  buttons: {
    leaveTableIcon: { x: 125, y: 245 },
    standUpIcon: { x: 125, y: 445 },
    liveScoreIcon: { x: 1923, y: 245 },
    menuIcon: { x: 125, y: 2625 },
    handHistoryIcon: { x: 375, y: 2625 },
    emojiIcon: { x: 1673, y: 2625 },
    minimizeIcon: { x: 1923, y: 2625 },
    maximizeIcon: { x: 1850, y: 2440 },
  },
  defaultButtons: {
    menuIcon: { x: 125, y: 245 },
    networkIcon: { x: 1923, y: 245 },
    infoIcon: { x: 125, y: 2605 },
    emojiIcon: { x: 375, y: 2625 },
    handHistoryIcon: { x: 625, y: 2645 },
    liveScoreIcon: { x: 1423, y: 2645 },
    minimizeIcon: { x: 1923, y: 2605 },
    maximizeIcon: { x: 1850, y: 2440 },
  },
  recorder: { micIcon: { x: 1673, y: 2625 }, y: 950, scale: 1.5 },
  buttonScale: 0.75,
};

/** The places of the things that tables of several games have. */
export type TableLayout = typeof phone;

export const tableLayout = (): TableLayout => ($app.isIpad ? tablet : phone);
