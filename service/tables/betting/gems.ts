import type { Person } from '../room/room';

export const rabbitPrice = 10;

export const tooLate = { code: 1, msg: 'It is too late for this.' };

/** Takes gems; without enough of them the answer is no. */
export function pay({ account }: Person, gems: number): { code: number; msg?: string; gemLeft: number } {
  if (account.gems < gems) return { code: -13, msg: 'Insufficient Gems', gemLeft: account.gems };
  account.gems -= gems;
  return { code: 0, gemLeft: account.gems };
}
