/** All that tables need. The lobby does without it: it is fetched when the first table is wanted. */
import './canvas/layout';

export { openStage } from './canvas/stage';
