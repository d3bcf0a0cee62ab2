/** The list of an answer. Servers leave an empty one out, or say null. */
export const listOf = <T>(list: readonly T[] | null | undefined): readonly T[] => (Array.isArray(list) ? list : []);
