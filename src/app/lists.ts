/** A list from a server, which may leave an empty one out, or say null in its place. */
export const listOf = <T>(list: readonly T[] | null | undefined): readonly T[] => (Array.isArray(list) ? list : []);
