import { $app } from '../../app/app';
import { store } from '../../app/store';
import type { StoreStyle } from '../../wire/records';

/** The stored records that hold the player's card and table styles. */
export const STYLE_RECORDS = ['userPreferences', 'cardStyleList', 'tableBg'];

/** The number of the card style that the player has chosen for this game; tiles are cards here. */
export function cardStyle(gameId: number): number {
  const chosen = choice('cardStyle', 'cardStyleList', gameId);
  if (typeof chosen === 'number') return chosen;
  return $app.storeItemMap.cardStyle(chosen?.identify, $app.isDomino(gameId, 0));
}

/** The number of the felt that the player has chosen for this game. */
export function tableStyle(gameId: number): number {
  const chosen = choice('background', 'tableBg', gameId);
  return typeof chosen === 'number' ? chosen : $app.storeItemMap.tableStyle(chosen?.identify);
}

export function tableImage(gameId: number): string {
  return `dist/images/variation-img/game_gametables/table${tableStyle(gameId)}${$app.isIpad ? '-ipad' : ''}.jpg`;
}

/**
 * The player's choice: an item of the store or, without a store, the number that this device keeps, else the one that
 * the account keeps.
 */
function choice(
  field: 'cardStyle' | 'background',
  record: 'cardStyleList' | 'tableBg',
  gameId: number,
): StoreStyle | number | undefined {
  const kept = store.get('userPreferences')?.[field]?.[`g${gameId}`];
  if (BUILD_SETTINGS.hasGameStore && typeof kept !== 'number') return kept;
  const numbers = [store.get(record)?.[`g${gameId}`], kept].map(Number);
  return numbers.find((number) => number > 0) ?? 1;
}
