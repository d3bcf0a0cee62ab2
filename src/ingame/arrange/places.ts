/** The middle of a card, and its rotation in radians. */
export interface CardPlace {
  x: number;
  y: number;
  rotation: number;
}

/** The measures of rows of cards or buttons, one below the other, with their middles at one x. */
export interface Rows {
  x: number;
  /** The y of the middle of the lowest row. */
  bottom: number;
  /** The distance from the middle of one thing in a row to that of the next. */
  pitch: number;
  /** The distance from row to row. */
  rise: number;
  /**
   * The distance by which the first card beside the middle lies lower, in rows that are fans; farther out they fall
   * more steeply. With 0 they only lean, and without it rows are straight.
   */
  sag?: number;
  /** The rotation of the first card beside the middle of a fan, in radians. Each one farther out leans as much more. */
  lean?: number;
}

/** The places in rows of so many cards or buttons each, from the top left to the bottom right. */
export function placesIn(sizes: readonly number[], { x, bottom, pitch, rise, sag, lean = 0.15 }: Rows): CardPlace[] {
  return sizes.flatMap((size, row) =>
    Array.from({ length: size }, (_, index) => {
      /** How many times `pitch` this card lies beside the middle of its row; negative on the left. */
      const aside = index - (size - 1) / 2;
      const steps = sag === undefined ? 0 : Math.ceil(Math.abs(aside));
      // A row of a single card is lowered too, so that it lies on the two cards below it.
      const drop = (sag ?? 0) * (size === 1 ? 1 : (steps * (steps + 1)) / 2);
      const y = bottom - rise * (sizes.length - 1 - row) + drop;
      return { x: x + aside * pitch, y, rotation: steps && Math.sign(aside) * steps * lean };
    }),
  );
}
