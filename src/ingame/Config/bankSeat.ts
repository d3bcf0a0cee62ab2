import { GameType } from '../../app/GameType';

/** The seat of the banker, in games where the bank always stays at one seat. */
export const BANK_SEAT = 0;

/**
 * The games whose buy-in names the player at `BANK_SEAT` as the banker. 5KP (`GKP`) is one of them for its servers,
 * though nobody is the banker there.
 */
const WITH_BANK_SEAT: number[] = [
  GameType.FixedBankerCeme,
  GameType.BankerPoker,
  GameType.Sakong,
  GameType.Banker6plus,
  GameType.BankerSKP,
  GameType.GKP,
  GameType.BankerGKP,
];

/** Whether the player at this seat buys in as the banker. */
export const isBankSeat = (gameId: number, seatId: number) => seatId === BANK_SEAT && WITH_BANK_SEAT.includes(gameId);
