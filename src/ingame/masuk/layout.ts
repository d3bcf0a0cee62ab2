import type { PointData } from 'pixi.js';
import { $app } from '../../app/app';
import type { BoardLayout } from '../arrange/ArrangeBoard';
import { rowsOf } from '../arrange/arrangement';
import { type CardPlace, placesIn } from '../arrange/places';
import { FRAME_SECONDS } from '../TimeTween';
import type { MasukGame } from './games';

/**
 * Where the things of a masuk table stand on the phone canvas (1080 × 1920). A card's place is its middle; in a group
 * of cards `pitch` is the distance from card to card, `rise` that from row to row.
 */
const phone = {
  /** The vertical line in the middle of the canvas. */
  middle: 540,
  buttonScale: 1,
  arrangeButtonY: 1560,
  /** The panel on which the player lays his cards into tiers. */
  panel: {
    scale: 0.85,
    pitch: 121,
    rise: 170,
    /** The y of the lowest tier. */
    tiersBottom: 1168,
    /** The y of the row of cards that are not laid yet; of two rows, the lower one. */
    rowBottom: 1368,
    /** The y of the bar that tells which of the server's three hints lies in the tiers. */
    hintBarY: 620,
    buttonY: 1560,
    /** The distance from button to button, by the number of buttons in the row. */
    buttonPitch: { two: 230, three: 215, four: 210 },
  },
  /** What differs on the panel for thirteen cards: they need two rows, and lie farther apart for a thumb. */
  tallPanel: { pitch: 136, tiersBottom: 1078, rowBottom: 1488, hintBarY: 470, buttonY: 1665 },
  /** How far a row of four buttons moves aside in a quadrant, for the button that enlarges the table. */
  collapsedShift: -110,
  hintBarScale: 0.6,
  /** The player's own cards on the felt before they are arranged; `longest` is the most cards in one row. */
  unready: { scale: 0.77, pitch: 108, rise: 150, bottom: 1350, longest: 7 },
  /**
   * The player's own cards on the felt when they are arranged, in fans: those beside the middle lie lower by `sag`, and
   * those farther out by more.
   */
  ready: { scale: 0.77, pitch: 85, rise: 130, bottom: 1380, sag: 8 },
  /** Where the cards come from, and where one that is given away goes. */
  deck: { x: 540, y: 540, scale: 0.4 },
  /** The row of cards on the panel of 3 pic switch. */
  switchPanel: { scale: 1.3, y: 1231, pitch: 290 },
};

/** Where the things of a masuk table stand on the tablet canvas (2048 × 2732). */
const tablet: typeof phone = {
  middle: 1024,
  buttonScale: 1.5,
  arrangeButtonY: 2180,
  panel: {
    scale: 1.275,
    pitch: 184,
    rise: 253,
    tiersBottom: 1617,
    rowBottom: 1911,
    hintBarY: 750,
    buttonY: 2200,
    buttonPitch: { two: 376, three: 338, four: 376 },
  },
  tallPanel: { pitch: 200, tiersBottom: 1400, rowBottom: 2008, hintBarY: 500, buttonY: 2300 },
  collapsedShift: -60,
  hintBarScale: 0.9,
  unready: { scale: 1.1, pitch: 155, rise: 210, bottom: 1910, longest: 8 },
  ready: { scale: 1, pitch: 120, rise: 180, bottom: 1910, sag: 10 },
  deck: { x: 1024, y: 840, scale: 0.6 },
  switchPanel: { scale: 2, y: 1729, pitch: 500 },
};

export const masukLayout = () => ($app.isIpad ? tablet : phone);

/** Whether the game has tiers of five cards. */
export const isWide = ({ tiers }: MasukGame) => Math.max(...tiers) > 3;

/** The number of cards in each row: there is one row, or two when it would be longer than `longest`. */
const rowSizes = (cards: number, longest: number) =>
  cards > longest ? [Math.floor(cards / 2), Math.ceil(cards / 2)] : [cards];

export function panelLayout(game: MasukGame) {
  const { middle: x, panel, tallPanel } = masukLayout();
  const { scale, pitch, rise, tiersBottom, rowBottom, ...others } = { ...panel, ...(isWide(game) && tallPanel) };
  const slots = placesIn(rowsOf(game), { x, bottom: tiersBottom, pitch, rise });
  const row = placesIn(rowSizes(game.cards, 8), { x, bottom: rowBottom, pitch, rise });
  const reach = { width: pitch, height: rise };
  const board: BoardLayout = { places: [...slots, ...row], scale, reach, slideSeconds: 10 * FRAME_SECONDS };
  return { board, ...others };
}

/** The places of a row of two to four buttons on a panel; `collapsed` when the table has a quarter of the canvas. */
export function buttonPlaces(game: MasukGame, count: number, collapsed = false): PointData[] {
  const { middle, collapsedShift } = masukLayout();
  const { buttonY, buttonPitch } = panelLayout(game);
  const pitch = count < 3 ? buttonPitch.two : count < 4 ? buttonPitch.three : buttonPitch.four;
  const x = middle + (collapsed && count > 3 ? collapsedShift : 0);
  return placesIn([count], { x, bottom: buttonY, pitch, rise: 0 });
}

/** The player's own cards on the felt: in their tiers, or as they were dealt. */
export function ownPlaces(game: MasukGame, isArranged: boolean): { places: CardPlace[]; scale: number } {
  const { middle: x, ready, unready } = masukLayout();
  if (isArranged) return { places: placesIn(rowsOf(game), { x, ...ready }), scale: ready.scale };
  return { places: placesIn(rowSizes(game.cards, unready.longest), { x, ...unready }), scale: unready.scale };
}
