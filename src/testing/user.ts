import { store } from '../app/store';
import type { GameUser } from '../wire/records';

/** Logs somebody in, of whom the test tells only what it is about. */
export const storeUser = (user: Partial<GameUser>) => store.set('gameUser', user as GameUser);
