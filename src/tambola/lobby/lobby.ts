/*
 * Builds the lobby of a club: the page opens first, then music, header, credit and rooms are
 * attached to it. Credit, rooms and music hang on the page object and end with the visit, while
 * the header's buttons act through dialogs or a change of address.
 */
import { $app } from '../../app/app';
import { find, make, write } from '../../app/pages/elements';
import { store } from '../../app/store';
import { makeBall } from '../parts/ball';
import { askToLeave, fragmentDialog, onTapWithSound, tabs } from '../parts/controls';
import { changeBGM, playMusicOn } from '../parts/music';
import { fragment, openTambolaPage, statementAddress } from '../parts/page';
import { getTambolaRanks, PATTERNS, PATTERNS_BY_SHARE, patternPicture } from '../parts/patterns';
import { faceOf, setPicture } from '../parts/pictures';
import { showCredit, watchRooms } from '../parts/rooms';
import { showGameSettings } from '../parts/settings';
import { showTutorial, tutorialsDue } from '../parts/tutorial';
import { giveFirstFace, ownProfile, showProfile } from '../profile/profile';
import { roomList } from './roomList';
import './lobby.css';

/** The page of a club's rooms, below a header with the player's name and credit. */
export async function lb_tblLobby(cid: string): Promise<void> {
  store.set('cid', cid);
  const page = await openTambolaPage('lobby_tbl-lobby');
  // Nothing came of the page if the player left while it loaded or sees the offer to load again,
  // so there is no header to fill.
  if (!page) return;
  const { root } = page;
  $app.stopAllSound();
  // The tune is chosen before the page counts as a listener; the other way round, a round's music
  // could start for a moment.
  changeBGM('lobby');
  playMusicOn(page);
  // The letters of the game's name on balls, whose numbers give them their colours.
  find(root, '.tbl-logo').append(
    ...[...'HOUSIE'].map((letter, index) => makeBall([1, 21, 31, 51, 71, 11][index] ?? 1, letter)),
  );
  setLobbyHeader(root);
  showCredit(page, find(root, '.clubcredit'));
  // `roomList` runs before the first request, so its grey rows already stand there while the
  // player waits.
  watchRooms(page, roomList(page));
  if (tutorialsDue.lobby) showTutorial(root, 'lobby');
}

function setLobbyHeader(root: HTMLElement): void {
  const showPlayer = () => {
    const { name, head } = ownProfile();
    write(find(root, '.playerName'), name);
    setPicture(find(root, '.tbl-face'), faceOf(head));
  };
  // Drawn at once, so that the name doesn't wait for `giveFirstFace`, and again after it.
  showPlayer();
  void giveFirstFace().then(showPlayer);

  const bind = (id: string, act: () => void) => onTapWithSound(find(root, id), 'tbl_toggleSwitch', act);
  bind('#tblLobbyHeaderProfile', () => showProfile(showPlayer));
  bind('#tblLobbyHeaderSettings', () => showGameSettings('lobby', () => showTutorial(root, 'lobby')));
  bind('#tblLobbyHeaderGameRules', showGameRules);
  bind('#tblLobbyHeaderStatement', () => location.assign(statementAddress()));

  const { returnUrl = '' } = $app;
  const question = 'Are you sure you would like to leave Housie?';
  const labels = { btnLeftText: 'no', btnRightText: 'yes' };
  find(root, '#headerReturnBtn').hidden = !/^https?:/i.test(returnUrl);
  bind('#headerReturnBtn', () =>
    askToLeave('leave game', 'icon-sign-out', question, labels, () => location.assign(returnUrl)),
  );
}

function showGameRules(): void {
  // The dialog opens after this function has ended, so both tabs are filled by then; rules that
  // fail to load leave their tab empty.
  void fragmentDialog('game rules', 'icon-rulesball', 'app_modals/lobby_tbl-game-rules', async (content) => {
    const blocks = find(content, '#lbTblGameRulesDiv');
    // 32 is tambola's number among the games.
    find(blocks, '[data-tab="rules"]').append((await fragment('game_rules/en_g32_rules')) ?? '');
    find(blocks, '[data-tab="patterns"]').append(
      ...PATTERNS_BY_SHARE.map((pattern) => {
        // "Early5" comes first with "5% OF POOL", "FullHouse" last with 35%.
        const { rule, share } = PATTERNS[pattern];
        const title = make('h3', '', getTambolaRanks(pattern, 'capitalize'), make('small', '', `${share}% OF POOL`));
        return make('li', '', patternPicture(pattern), make('div', '', title, rule));
      }),
    );
    tabs(find(content, '.tbl-tabs'), blocks, 'tbl_slide', () => blocks.scrollTo(0, 0));
  });
}
