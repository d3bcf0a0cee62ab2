/** The games by name, where a table asks what it is. */
export const GameType = {
  Holdem1: 1,
  Masuk2: 2,
  Holdem3: 3,
  ggniu: 4,
  Masuk5: 5,
  Holdem6: 6,
  Masuk7: 7,
  Masuk8: 8,
  Masuk9: 9,
  Holdem10: 10,
  Masuk11: 11,
  PotCeme: 12,
  RotatingBankerCeme: 13,
  FixedBankerCeme: 14,
  DominoQQ: 15,
  BankerPoker: 16,
  Sakong: 17,
  Banker6plus: 18,
  BankerSKP: 19,
  PokerCeme: 20,
  GKP: 22,
  BankerGKP: 23,
  videoPoker: 31,
} as const;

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
