import type { Person } from '../room/room';

/** The price in gems for seeing the cards, or the tile, that would have come next. */
export const rabbitPrice = 10;

export const tooLate = { code: 1, msg: 'It is too late for this.' };

/** Takes gems from a player, and returns the answer for him. Its `code` is 0, or -13 when he has too few. */
export function pay({ account }: Person, gems: number): { code: number; msg?: string; gemLeft: number } {
  if (account.gems < gems) return { code: -13, msg: 'Insufficient Gems', gemLeft: account.gems };
  account.gems -= gems;
  return { code: 0, gemLeft: account.gems };
}
