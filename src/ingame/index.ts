/** All that tables need. The lobby does without it: it is fetched when the first table is wanted. */
import './canvas/layout';
import './holdem/Holdem';
import '../Class/Banker6plus';
import '../Class/BankerPoker';
import '../Class/PokerCeme';
import '../Class/Sakong';

import.meta.glob(['../ctrl/inGame/*.ts', '!../ctrl/inGame/*.test.ts'], { eager: true });

export { fetchStage, openStage } from './canvas/stage';
