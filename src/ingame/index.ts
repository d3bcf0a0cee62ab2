/**
 * What tables of every kind need. The lobby does without it: it is fetched when the browser is idle, or with the first
 * table.
 */
import './canvas/layout';

// The menus and dialogs at a table.
import.meta.glob(['../ctrl/inGame/*.ts', '!../ctrl/inGame/*.test.ts'], { eager: true });

export { fetchStage, openStage, prepareStage } from './canvas/stage';
