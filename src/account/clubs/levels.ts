/** How many players a club of each level holds. */
const CAPACITIES = [10, 50, 100, 250, 500];

/**
 * The level of a club with so many players, and how many it holds. A club that is full has reached the next level; the
 * fifth is the last.
 */
export function clubLevel(players: number): { level: number; capacity: number } {
  const capacity = CAPACITIES.find((places) => players < places) ?? Math.max(...CAPACITIES);
  return { level: CAPACITIES.indexOf(capacity) + 1, capacity };
}
