import { $app } from '../../app/app';
import { store } from '../../app/store';
import type { GameId } from '../../wire/basics';
import type { UserPreferences } from '../../wire/records';

/** The number of the card style that the player has chosen for this game; tiles are cards here. */
export function cardStyle(gameId: GameId): number {
  const chosen = store.get<UserPreferences>('userPreferences')?.cardStyle?.[`g${gameId}`];
  if (typeof chosen === 'number') return chosen || 1;
  return $app.storeItemMap.cardStyle(chosen?.identify, $app.isDomino(gameId, 0));
}

/** The picture of the felt that the player has chosen for this game. */
export function tableImage(gameId: GameId): string {
  const chosen = store.get<UserPreferences>('userPreferences')?.background?.[`g${gameId}`];
  const style = typeof chosen === 'number' ? chosen || 1 : $app.storeItemMap.tableStyle(chosen?.identify);
  return `dist/images/variation-img/game_gametables/table${style}${$app.isIpad ? '-ipad' : ''}.jpg`;
}
