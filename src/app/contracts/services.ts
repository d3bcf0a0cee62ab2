import type { Extras } from './extras';
import type { GameTableFunc, LudoKingEvents, Stage, TableSlots, TambolaService, TournamentFunc } from './inGame';
import type { AddGameFunc, ClubInfo, GameList, NavMenu, QuickSeat, Routes } from './lobby';
import type {
  Catalogue,
  InfoService,
  Login,
  Media,
  News,
  PageChannel,
  Preferences,
  Session,
  Sounds,
  StoreItemMap,
} from './shell';

/**
 * What the services offer to one another. Unless its own comment says otherwise, a request that fails resolves with
 * undefined or false, and the player knows why.
 */
declare module '../app' {
  interface App extends Login, Session, Preferences, Catalogue, Sounds, Media, News, Extras, TableSlots, QuickSeat {
    storeItemMap: StoreItemMap;
    infoService: InfoService;
    libComm: PageChannel;

    routes: Partial<Routes>;
    clubInfo: ClubInfo;
    gameList: GameList;
    navMenu: NavMenu;
    addGameFunc: AddGameFunc;

    stage: Stage;
    gameTableFunc: GameTableFunc;
    tournamentFunc: TournamentFunc;
    ludoKingEvents: LudoKingEvents;
    tambolaService?: TambolaService;
    /** Whether the open tambola room has a round in which the player plays, or offers him a second chance. */
    isTambolaRunning?: (() => boolean) | undefined;
  }
}
