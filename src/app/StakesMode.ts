/** What players pay before the cards come, by the number that poker tables and tournaments send as `mode`. */
export const StakesMode = {
  /** Antes, whose amount comes in the field of the small blind, `smallAmount`. */
  antes: 0,
  /** Antes, whose amount comes as `ante`; where that is missing, `smallAmount` has it. */
  namedAntes: 1,
  blinds: 2,
  blindsAndAntes: 3,
  /** Antes, and a blind of the button. */
  antesAndButton: 4,
  /** Blinds, and one ante for all, which the big blind pays. */
  blindsAndOneAnte: 5,
} as const;

/** The main stakes of a poker table, by the number in its `mainMode`. */
export const MainMode = { ante: 1, blinds: 2 } as const;

/** What players of a poker table pay besides its main stakes, by the number in its `subMode`. */
export const SubMode = {
  nothing: 0,
  /** Everybody pays an ante. */
  antes: 1,
  /** One player alone pays a post-ante: the button, or the big blind. */
  oneAnte: 2,
} as const;
