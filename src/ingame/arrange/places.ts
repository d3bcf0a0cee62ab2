/** The middle of a card, and how it leans (rad). */
export interface CardPlace {
  x: number;
  y: number;
  rotation: number;
}

/** Rows of cards, one below the other, around one vertical line. */
export interface Rows {
  x: number;
  /** The height of the middle of the lowest row. */
  bottom: number;
  /** The distances from card to card, and from row to row. */
  pitch: number;
  rise: number;
  /** How much lower a card lies for its lean, where the rows are fans. */
  sag?: number;
  /** How much more a card leans than its neighbour (rad). */
  lean?: number;
}

/** The places of rows with so many cards each, from the top left to the bottom right. */
export function placesIn(sizes: readonly number[], { x, bottom, pitch, rise, sag, lean = 0.15 }: Rows): CardPlace[] {
  return sizes.flatMap((size, row) =>
    Array.from({ length: size }, (_, index) => {
      const aside = index - (size - 1) / 2;
      const steps = sag === undefined ? 0 : Math.ceil(Math.abs(aside));
      // A single card lies lower, on the pair below it, which it crowns.
      const drop = (sag ?? 0) * (size === 1 ? 1 : (steps * (steps + 1)) / 2);
      const y = bottom - rise * (sizes.length - 1 - row) + drop;
      return { x: x + aside * pitch, y, rotation: steps && Math.sign(aside) * steps * lean };
    }),
  );
}
