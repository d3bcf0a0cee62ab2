import { $app } from '../../app/app';
import { yesnoBox } from '../../app/dialogs/dialogs';
import { showNotice } from '../../app/dialogs/notices';
import { sameId } from '../../app/ids';
import { finder, make, makeButton, words, write } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';
import { store } from '../../app/store';
import { translate } from '../../app/texts/texts';
import { FooterTab, openPage } from '../../lobby/page';
import { reloadOffer } from '../../lobby/parts/reloadOffer';
import type { Id } from '../../wire/basics';
import { iconButton } from './iconButton';
import { clubLevel } from './levels';

/**
 * The page of the player's own club: its level, its players, and how many wait to join. The service knows which club is
 * his; `cid` only says to whose games the arrow leads back.
 */
export async function manage_club(cid: string): Promise<void> {
  const path = 'dist/html/lobby_manageclub.html';
  const page = await openPage({
    key: 'manage_club',
    path,
    title: 'manage',
    back: `#/gamelist/${cid}`,
    tab: FooterTab.lobby,
  });
  if (!page) return;
  const find = finder(page.root);
  find('.own-club').hidden = true;
  find('.club-state').replaceChildren();
  const club = (await ajaxJsonp('getSelfClub.php', {}))?.club;
  if (!page.isOpen) return;
  if (!club) return find('.club-state').append(reloadOffer(() => void manage_club(cid)));

  const [players, waiting] = [Number(club.playerQty), Number(club.applyQty)];
  const { level, capacity } = clubLevel(players);
  find<HTMLImageElement>('#myClubImg').src = $app.getHeadUrl(club.logo);
  write(find('#myClubName'), club.name);
  write(find('#myClubID'), club.id);
  write(find('#myClubLevel'), level);
  write(find('#levelPlayerCount'), `${players}/${capacity}`);
  find('#myClubLevelBar').style.width = `${Math.min(100, (players / capacity) * 100)}%`;
  write(find('#myClubApplyBadge'), waiting > 0 ? waiting : '');
  find<HTMLAnchorElement>('#btnManagePlayers').href = `#/manage_players/${cid}`;
  find('.own-club').hidden = false;
}

/** The page on which the player says who may join his club, and who has to go. */
export async function manage_players(cid: string): Promise<void> {
  const path = 'dist/html/lobby_manageplayers.html';
  const back = `#/manage_club/${cid}`;
  const page = await openPage({ key: 'manage_players', path, title: 'manage players', back, tab: FooterTab.lobby });
  if (!page) return;
  const find = finder(page.root);

  async function load(): Promise<void> {
    const reply = await ajaxJsonp('getSelfClubApply.php', {});
    if (!page?.isOpen) return;
    const [apply, players] = [reply?.apply ?? [], reply?.players ?? []];
    find('#mpRequestSection').hidden = !apply.length;
    find('#mpRequestList').replaceChildren(...apply.map(({ id, player = '' }) => requestRow(id, player, load)));
    const members = players.map(({ userID, player = '' }) => memberRow(userID, player, load));
    find('#mpExistList').replaceChildren(...(reply ? members : [reloadOffer(load)]));
  }
  await load();
}

/** The row of a player who asks to join, with the buttons that accept and reject him. */
function requestRow(id: Id, player: string, reload: () => Promise<void>): HTMLElement {
  /**
   * Makes the handler of a button: `type` "1" accepts the request, "2" rejects it, and `notice` tells that it is done.
   */
  const answer = (type: '1' | '2', notice: string) => async () => {
    if (!(await ajaxJsonp('acceptApply.php', { id, type }))) return;
    showNotice({ msg: `${player} ${translate(notice)}` });
    await reload();
  };
  return make(
    'li',
    'panel',
    make('span', '', player),
    iconButton('tick', `${translate('accept')} ${player}`, answer('1', 'has been accepted!')),
    iconButton('cross', `${translate('reject')} ${player}`, answer('2', 'has been rejected!')),
  );
}

/** The row of a player of the club, with the button that removes him. The owner's own row has none. */
function memberRow(uid: Id, player: string, reload: () => Promise<void>): HTMLElement {
  if (sameId(uid, store.get('gameUser')?.userID)) return make('li', 'panel own', make('span', '', player));
  const kick = makeButton('btn btn-quiet btn-sm', words('kick', 'upper-case'));
  kick.onclick = async () => {
    if (!(await yesnoBox(`${translate('Are you sure you would like to kick')} ${player}?`, 'kick player'))) return;
    if (!(await ajaxJsonp('kickPlayer.php', { uid }))) return;
    showNotice({ msg: `${player} ${translate('has been kicked from the club.')}`, class: 'success' });
    await reload();
  };
  return make('li', 'panel', make('span', '', player), kick);
}
