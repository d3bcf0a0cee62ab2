import { $app } from '../../app/app';
import { gamesOf } from '../../app/GameType';
import { inArray } from '../../app/helpers';
import { make, makeButton, showImage, write } from '../../app/pages/elements';
import type { LobbyGameTile } from '../../app/settings';
import { getDefaultLanguage, translate } from '../../app/texts/texts';
import type { GameId, Id } from '../../wire/basics';
import { keyedList } from './keyedList';

/** The games that stand in one row, under a title. */
export interface GameGroup {
  /** The text key of the group's title. */
  title: string;
  tiles: LobbyGameTile[];
}

/** The games of the edition for poker alone. */
export const POKER_ONLY: GameId[] = gamesOf('Holdem1', 'Holdem3', 'Holdem6', 'Holdem10', 'BankerPoker');

/** The games of a club, by groups. In each, tournaments come first and all-in-or-fold last. */
export function offeredGames(permission: readonly Id[] = []): GameGroup[] {
  const { showTourney, showAOF } = $app.lgParamSetting;
  const isOffered = ({ gid, aof, showArea }: LobbyGameTile) =>
    inArray(gid, permission) &&
    (!$app.isPokerOnly || POKER_ONLY.includes(gid)) &&
    (showArea !== 'tourney' || showTourney) &&
    (!aof || showAOF);
  const rank = ({ aof, showArea }: LobbyGameTile) => (showArea === 'tourney' ? 0 : 1 + aof);

  const groups = {
    gameCategoryTopTrending: $app.trendingGames,
    gameCategoryPoker: $app.pokerGames,
    gameCategoryBanker: $app.bankerGames,
    gameCategoryRoundRobin: $app.roundRobinGames,
    gameCategorySpecial: $app.specialGames,
  };
  return Object.entries(groups)
    .map(([title, games]) => ({ title, tiles: games.filter(isOffered).sort((a, b) => rank(a) - rank(b)) }))
    .filter(({ tiles }) => tiles.length);
}

/** Makes a row of pictures for each group of games. The function that it returns shows the groups that it is given. */
export function gameTiles(parent: Element, onChoose: (tile: LobbyGameTile) => void) {
  return keyedList<GameGroup>(
    parent,
    ({ title }) => title,
    () => {
      const title = make('h2', 'group-title');
      const row = make('div', 'side-scroll');
      const showTiles = keyedList<LobbyGameTile>(
        row,
        ({ img }) => img,
        () => makeTile(onChoose),
      );
      return {
        element: make('div', 'game-group', title, row),
        show(group) {
          write(title, translate(group.title, 'capitalize'));
          showTiles(group.tiles);
        },
      };
    },
  );
}

const PICTURES = 'dist/images/variation-img/lobby_gameIcons/';

function makeTile(onChoose: (tile: LobbyGameTile) => void) {
  const picture = make('img');
  picture.alt = '';
  const name = make('span', 'name');
  const ribbon = make('span', 'ribbon');
  const element = makeButton('game-tile click-resize', picture, name, ribbon);
  return {
    element,
    show(tile: LobbyGameTile) {
      const lang = getDefaultLanguage() === 'id' ? 'id' : 'en';
      const address = PICTURES + tile.langPrefix[lang] + tile.img;
      showImage(picture, address);
      write(name, translate(tile.title));
      // Every tile has this ribbon.
      write(ribbon, 'New');
      element.onclick = () => onChoose(tile);
    },
  };
}
