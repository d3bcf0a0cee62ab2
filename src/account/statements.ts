/*
 * Gives two club statement pages a dynamic import each.
 */
import { lazyPages } from '../lobby/lazyPages';

lazyPages(['club_statement'], () => import('./statement/statement'));
lazyPages(['club_statement_detail'], () => import('./statement/day'));
