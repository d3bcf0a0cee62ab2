/** What players pay before the cards come, by the number that tables and tournaments send as `mode`. */
export const StakesMode = {
  /** Antes, written as the small blind. */
  antes: 0,
  /** Antes, written as such. */
  namedAntes: 1,
  blinds: 2,
  blindsAndAntes: 3,
  /** Antes, and a blind of the button. */
  antesAndButton: 4,
  /** Blinds, and one ante for all, which the big blind pays. */
  blindsAndOneAnte: 5,
} as const;
