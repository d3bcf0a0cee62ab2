import { $app } from '../../app/app';
import type { BoardLayout } from '../../ingame/arrange/ArrangeBoard';
import { placesIn } from '../../ingame/arrange/places';
import { FRAME_SECONDS } from '../../ingame/TimeTween';

/**
 * Where the two levels, as the tiers of these games are called, are laid on the phone canvas (1080 × 1920). A card's
 * place is its middle; `pitch` is the distance from one card or button to the next, `rise` that from one level to the
 * other.
 */
const phone = {
  middle: 540,
  /** The panel to lay the cards: the two levels, and below them the row from which the player takes the cards. */
  panel: { scale: 1.25, pitch: 180, rise: 254, levelsBottom: 1100, rowY: 1400 },
  buttons: { scale: 1, y: 1660, pitch: 230 },
  /** The cards that the server has confirmed, and below them the button to lay them anew. */
  confirmed: { scale: 0.875, x: 545, pitch: 90, rise: 130, bottom: 1280, buttonY: 1450 },
  /**
   * How much further up the chips of the lower seats lie at the show-down, so that they don't cover the claim's label.
   */
  lowChipsRise: 75,
};

/** Where the two levels are laid on the tablet canvas (2048 × 2732). */
const tablet: typeof phone = {
  middle: 1024,
  panel: { scale: 1.75, pitch: 250, rise: 356, levelsBottom: 1540, rowY: 1970 },
  buttons: { scale: 1.5, y: 2330, pitch: 376 },
  confirmed: { scale: 1.375, x: 1030, pitch: 150, rise: 230, bottom: 1730, buttonY: 2050 },
  lowChipsRise: 0,
};

export const levelsLayout = () => ($app.isIpad ? tablet : phone);

/** The places of the two levels, and below them those of the row from which the player takes the cards. */
export function boardLayout(cards: number): BoardLayout {
  const { middle: x, panel } = levelsLayout();
  const { scale, pitch, rise, levelsBottom, rowY } = panel;
  const places = [
    ...placesIn([2, 2], { x, bottom: levelsBottom, pitch, rise }),
    ...placesIn([cards], { x, bottom: rowY, pitch, rise }),
  ];
  return { places, scale, reach: { width: pitch, height: rise }, slideSeconds: 5 * FRAME_SECONDS };
}
