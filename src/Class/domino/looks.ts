import { $app } from '../../app/app';
import { inwards } from '../../ingame/Config/seatPositions';
import { type HandLook, type HandPlace, spotsInRow } from '../../ingame/table/handLook';
import type { TileId } from '../../wire/basics';
import { TILE, TileView } from './TileView';

/** Where the hands of a game lie, and how large they are. */
interface Sizes {
  /** The player's own hand, on a phone and on a tablet. `lift` moves his photo up to make room for it. */
  own: [Omit<HandPlace, 'spots'>, Omit<HandPlace, 'spots'>];
  /**
   * The lower end and the size of others' hands, which lie over their photos. In a quadrant they are larger, so that
   * pips can be counted.
   */
  others: { foot: number; scale: number; collapsedScale: number };
}

/** The gap between two tiles, and what is added to it between two pairs. */
const GAP = { tiles: 8, pairs: 22 };
const PITCH = TILE.width + GAP.tiles;
/** The room from the middle of a seat at the side to the edge of the canvas. */
const SIDE_ROOM = 102;
/**
 * The room to the right of the two seats that share the top: from the right one, "s9", up to the jackpot's sign, and
 * from the left one, "s7", up to the hand of the other.
 */
const TOP_ROOM: Record<string, number> = { s9: 85, s7: 105 };

/** Makes the look of hands of tiles, which lie side by side in pairs. */
function tileLook({ own, others }: Sizes): HandLook<TileId, TileView> {
  return {
    make: (gameId) => new TileView(gameId),

    place(count, isOwn, { position, collapsed }) {
      const halfPairGap = count > 2 ? GAP.pairs / 2 : 0;
      const spots = spotsInRow(count, PITCH, TILE.height / 2).map(({ x, y }) => ({
        x: x + Math.sign(x) * halfPairGap,
        y,
      }));
      if (isOwn) return { ...own[$app.isIpad], spots };
      // Where the seats "s7" and "s9" share the top, larger pairs would run into one another.
      const isCrowded = count > 2 && (position.id === 's7' || position.id === 's9');
      const scale = collapsed && !isCrowded ? others.collapsedScale : others.scale;
      const halfWidth = scale * ((count * PITCH) / 2 + halfPairGap);
      const topRoom = TOP_ROOM[position.id];
      const x = topRoom ? Math.min(0, topRoom - halfWidth) : inwards(position) * Math.max(0, halfWidth - SIDE_ROOM);
      return { x, y: others.foot - scale * TILE.height, scale, spots };
    },
  };
}

/** How the two tiles of a ceme hand lie, above their score. */
export const cemeLook = tileLook({
  own: [
    { y: -146, scale: 0.7, lift: -295 },
    { y: -146, scale: 0.7, lift: -295 },
  ],
  others: { foot: 104, scale: 0.46, collapsedScale: 0.56 },
});

/**
 * How the two pairs of domino qq lie. The player's own photo moves up to the place that the raise button has on his
 * turn; the photo is hidden then.
 */
export const dominoQQLook = tileLook({
  own: [
    { y: -52, scale: 0.55, lift: -270 },
    { y: -52, scale: 0.55, lift: -277 },
  ],
  others: { foot: 142, scale: 0.44, collapsedScale: 0.56 },
});
