import { GameType } from '../../app/GameType';

/** Where the bank does not go round, whoever sits here has it. */
export const BANK_SEAT = 0;

const WITH_BANK_SEAT: number[] = [
  GameType.FixedBankerCeme,
  GameType.BankerPoker,
  GameType.Sakong,
  GameType.Banker6plus,
  GameType.BankerSKP,
  GameType.GKP,
  GameType.BankerGKP,
];

/** Who takes this seat buys in as the banker. */
export const isBankSeat = (gameId: number, seatId: number) => seatId === BANK_SEAT && WITH_BANK_SEAT.includes(gameId);
