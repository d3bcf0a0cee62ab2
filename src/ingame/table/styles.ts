import { $app } from '../../app/app';
import { USUAL_FORM } from '../../app/GameType';
import { store } from '../../app/store';
import type { StoreStyle } from '../../wire/records';

export const STYLE_RECORDS = ['userPreferences', 'cardStyleList', 'tableBg'];

/** The number of the style that the player has chosen for the cards or tiles of this game. */
export function cardStyle(gameId: number): number {
  const chosen = chosenStyle('cardStyle', 'cardStyleList', gameId);
  if (typeof chosen === 'number') return chosen;
  return $app.storeItemMap.cardStyle(chosen?.identify, $app.isDomino(gameId, USUAL_FORM));
}

/** The number of the table's picture that the player has chosen for this game. */
export function tableStyle(gameId: number): number {
  const chosen = chosenStyle('background', 'tableBg', gameId);
  return typeof chosen === 'number' ? chosen : $app.storeItemMap.tableStyle(chosen?.identify);
}

export function tableImage(gameId: number): string {
  return `dist/images/variation-img/game_gametables/table${tableStyle(gameId)}${$app.isIpad ? '-ipad' : ''}.jpg`;
}

/**
 * The style that the player has chosen for a game: an item of the store or, if he chose it in a build without a store,
 * a number. This device keeps such a number in `record`, the account in `field`; the device's comes first.
 * Without a choice it is undefined, or 1 in a build without a store.
 */
function chosenStyle(
  field: 'cardStyle' | 'background',
  record: 'cardStyleList' | 'tableBg',
  gameId: number,
): StoreStyle | number | undefined {
  const kept = store.get('userPreferences')?.[field]?.[`g${gameId}`];
  if (BUILD_SETTINGS.hasGameStore && typeof kept !== 'number') return kept;
  const numbers = [store.get(record)?.[`g${gameId}`], kept].map(Number);
  return numbers.find((number) => number > 0) ?? 1;
}
