/** What the player is about to buy. */
export interface Choice {
  /** Tickets that he has picked, by hash, in the order of his picking. */
  hashes: readonly string[];
  /** And so many others. */
  quick: number;
}

export const MOST_TICKETS = 24;
export const NOTHING: Choice = { hashes: [], quick: 0 };

export const countOf = ({ hashes, quick }: Choice) => hashes.length + quick;

/** Picks a ticket, or puts it back. */
export function toggled(choice: Choice, hash: string): Choice {
  if (choice.hashes.includes(hash)) return { ...choice, hashes: choice.hashes.filter((other) => other !== hash) };
  return countOf(choice) < MOST_TICKETS ? { ...choice, hashes: [...choice.hashes, hash] } : choice;
}
