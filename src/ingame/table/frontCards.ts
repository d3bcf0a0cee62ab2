import type { Sprite } from 'pixi.js';
import { $app } from '../../app/app';
import { GameType, USUAL_FORM } from '../../app/GameType';
import type { GameId } from '../../wire/basics';
import type { SeatPosition } from '../Config/seatPositions';
import { g } from '../canvas/g';
import { cardStyle } from './styles';

/** The small backs of cards or tiles beside the photo, by game: their scale, their x on either side, and their y. */
const FRONT_CARDS: Partial<Record<GameId, [scale: number, left: number, right: number, y: number]>> = {
  [GameType.Holdem1]: [0.7, 50, 137, 90],
  [GameType.Holdem6]: [0.7, 50, 137, 90],
  [GameType.Holdem10]: [0.7, 50, 137, 90],
  [GameType.Masuk2]: [0.9, 50, 120, 94],
  [GameType.Holdem3]: [0.8, 53, 123, 94],
  [GameType.Masuk5]: [1, 53, 110, 94],
  [GameType.Masuk7]: [1, 53, 110, 94],
  [GameType.Masuk8]: [0.8, 53, 125, 94],
  [GameType.Masuk11]: [0.8, 48, 115, 94],
  [GameType.PotCeme]: [0.85, 50, 122, 94],
  [GameType.RotatingBankerCeme]: [0.85, 50, 122, 94],
  [GameType.FixedBankerCeme]: [0.85, 50, 122, 94],
  [GameType.DominoQQ]: [0.85, 50, 122, 94],
  [GameType.BankerPoker]: [0.7, 50, 137, 90],
  [GameType.Banker6plus]: [0.7, 50, 137, 90],
  [GameType.PokerCeme]: [0.7, 50, 137, 90],
};

/** Draws the small backs beside a photo, which show that the player holds so many cards or tiles (`held`). */
export function layFrontCard(frontCard: Sprite, gameId: GameId, held: number, { itemDir }: SeatPosition): void {
  const [scale, left, right, y] = FRONT_CARDS[gameId] ?? [0.9, 50, 137, 90];
  const side = itemDir === 'l' ? 'left' : 'right';
  const piece = $app.isDomino(gameId, USUAL_FORM) ? 'tiles' : 'cards';
  frontCard.texture = g.texture(`misc-v${cardStyle(gameId)}-${held}${piece}-${side}.png`);
  frontCard.scale.set(scale);
  frontCard.position.set(itemDir === 'l' ? left : right, y);
}
