import type { Person } from '../room/room';

export const rabbitPrice = 10;

export const tooLate = { code: 1, msg: 'It is too late for this.' };

/** Takes gems from a player, or refuses when he has too few. */
export function pay({ account }: Person, gems: number): { code: number; msg?: string; gemLeft: number } {
  if (account.gems < gems) return { code: -13, msg: 'Insufficient Gems', gemLeft: account.gems };
  account.gems -= gems;
  return { code: 0, gemLeft: account.gems };
}
