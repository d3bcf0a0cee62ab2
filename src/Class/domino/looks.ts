import { $app } from '../../app/app';
import { inwards } from '../../ingame/Config/seatPositions';
import { type HandLook, type HandPlace, spotsInRow } from '../../ingame/table/handLook';
import type { TileId } from '../../wire/basics';
import { TILE, TileView } from './TileView';

interface Sizes {
  /** Where the own hand lies, by device: phone, tablet. */
  own: [Omit<HandPlace, 'spots'>, Omit<HandPlace, 'spots'>];
  /**
   * The lower end and the size of others' hands, which lie over their photos. In a quadrant they are larger, so that
   * pips can be counted.
   */
  others: { foot: number; scale: number; collapsedScale: number };
}

const GAP = { tiles: 8, pairs: 22 };
const PITCH = TILE.width + GAP.tiles;
/** The room from the middle of a seat at the side to the edge of the canvas. */
const SIDE_ROOM = 102;
/**
 * The room to the right of a seat at the top: from the right one up to the jackpot's sign, and from its neighbour up to
 * the gap between their hands.
 */
const TOP_ROOM: Record<string, number> = { s9: 85, s7: 105 };

function tileLook({ own, others }: Sizes): HandLook<TileId, TileView> {
  return {
    make: (gameId) => new TileView(gameId),

    place(count, isOwn, { position, collapsed }) {
      const apart = count > 2 ? GAP.pairs / 2 : 0;
      const spots = spotsInRow(count, PITCH, TILE.height / 2).map(({ x, y }) => ({ x: x + Math.sign(x) * apart, y }));
      if (isOwn) return { ...own[$app.isIpad], spots };
      // Where two seats share the top, larger pairs would run into one another.
      const isCrowded = count > 2 && (position.id === 's7' || position.id === 's9');
      const scale = collapsed && !isCrowded ? others.collapsedScale : others.scale;
      const half = scale * ((count * PITCH) / 2 + apart);
      const topRoom = TOP_ROOM[position.id];
      const x = topRoom ? Math.min(0, topRoom - half) : inwards(position) * Math.max(0, half - SIDE_ROOM);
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

/** How the two pairs of domino qq lie. The own photo stands where the raise button does. */
export const dominoQQLook = tileLook({
  own: [
    { y: -52, scale: 0.55, lift: -270 },
    { y: -52, scale: 0.55, lift: -277 },
  ],
  others: { foot: 142, scale: 0.44, collapsedScale: 0.56 },
});
