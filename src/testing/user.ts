import { store } from '../app/store';
import type { GameUser } from '../wire/records';

/** For tests: stores the record of the player, with only those fields that the test is about. */
export const storeUser = (user: Partial<GameUser>) => store.set('gameUser', user as GameUser);
