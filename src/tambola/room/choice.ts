/** What the player is about to buy. */
export interface Choice {
  /** The tickets that the player has picked, in his order, by the `hash` under which each was offered. */
  hashes: readonly string[];
  /** The number of other tickets, which he leaves to chance. */
  quick: number;
}

/** The most tickets that a player can have in a round. */
export const MOST_TICKETS = 24;
export const NOTHING: Choice = { hashes: [], quick: 0 };

export const countOf = ({ hashes, quick }: Choice) => hashes.length + quick;

export function toggled(choice: Choice, hash: string): Choice {
  if (choice.hashes.includes(hash)) return { ...choice, hashes: choice.hashes.filter((other) => other !== hash) };
  return countOf(choice) < MOST_TICKETS ? { ...choice, hashes: [...choice.hashes, hash] } : choice;
}
