/** What tables of every kind need. The lobby does without it: it is fetched when the first table is wanted. */
import './canvas/layout';

import.meta.glob(['../ctrl/inGame/*.ts', '!../ctrl/inGame/*.test.ts'], { eager: true });

export { fetchStage, openStage, prepareStage } from './canvas/stage';
