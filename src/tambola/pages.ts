/*
 * Pairs page names with dynamic imports, each of which runs only when its function is called.
 */
import { lazyPages } from '../lobby/lazyPages';

lazyPages(['lb_tblLobby'], () => import('./lobby/lobby'));
lazyPages(['lb_tblCreateProfile'], () => import('./profile/createProfile'));
lazyPages(['lb_tblStatement'], () => import('./statement/statement'));
lazyPages(['tambola_gametable'], () => import('./room/open'));
