import { $app, AppType } from '../../../app/app';
import type { TableWithPlayers } from '../../../app/contracts/table';
import { hideDlgOther, showDlgOther } from '../../../app/dialogs/dialogs';
import { hasSeats } from '../../../app/hasSeats';
import { getNickName } from '../../../app/helpers';
import { sameId } from '../../../app/ids';
import { find, make } from '../../../app/pages/elements';
import { initialPage } from '../../../app/pages/fragments';
import { ajaxJsonp } from '../../../app/requests';
import type { Scope } from '../../../app/scope';
import { checkNumCommas } from '../../../app/texts/numbers';
import { translate } from '../../../app/texts/texts';
import { THINGS } from '../../../ingame/table/media/thrown';
import type { Id } from '../../../wire/basics';
import type { MenuEntry } from '../menuEntries';
import { ACTIONS, followEntries } from '../seatActions';
import { setPlayerDetails } from './playerDetails';
import type { Profile } from './profile';
import './profile.css';

/** The player who was tapped last, until his profile is there: the answer for an earlier one opens nothing. */
let wanted: Pick<Profile, 'uid' | 'table'> | undefined;

/**
 * Shows who a player is. On another's profile a player finds things to throw at him, on his own what he can do at the
 * table.
 */
export async function showPlayerProfile(uid: Id, table: TableWithPlayers): Promise<void> {
  // On a slow line the viewer may tap the same player again, which must not start the wait anew.
  if (wanted?.table === table && sameId(wanted.uid, uid)) return;
  const tap = { uid, table };
  wanted = tap;
  const [statistics, model] = await Promise.all([
    ajaxJsonp('getUserStatics.php', { uid, gid: table.gameId }, { hidesProgress: true }),
    initialPage('playerprofile', 'dist/html/game_playerprofile.html'),
  ]);
  if (wanted !== tap) return;
  wanted = undefined;
  if (!statistics || !model || !$app.gameTable.includes(table)) return;

  const page = model.cloneNode(true) as HTMLElement;
  const name = statistics.user?.name || translate('No Name');
  const shownName = getNickName(name, uid, table.selfUid);
  const profile: Profile = { page, uid, table, statistics, name, shownName, isOwn: sameId(uid, table.selfUid) };
  const shown = table.scope.child();
  // True while the profile is shown: it goes with its table.
  let isOpen = true;
  shown.add(() => isOpen && void hideDlgOther());
  const end = () => {
    isOpen = false;
    shown.close();
  };

  setPlayerStatistic(profile);
  setPlayerProfile(profile, shown);
  await showDlgOther(
    { title: 'player profile', noHeaderBar: true },
    { before: ({ body }) => body.replaceChildren(page), onClose: end, onClosedByApp: end },
  );
}

/** Shows the player's name and photo, and in the older editions his details. */
function setPlayerStatistic(profile: Profile): void {
  const { page, statistics, name, shownName } = profile;
  const isAnonymous = $app.appType === AppType.anonymous;
  const playerName = find(page, '#playerName');
  playerName.textContent = isAnonymous ? translate('player', 'upper') : shownName;
  if (!isAnonymous && shownName !== name) playerName.append(make('span', 'profileSubName', `\u00a0(${name})`));
  const photo = find<HTMLImageElement>(page, '#profilePlayerImg');
  const noPhoto = `${$app.gameHtmlPath}dist/images/noPhoto.png`;
  photo.addEventListener('error', () => photo.setAttribute('src', noPhoto), { once: true });
  photo.src = statistics.user?.head ? $app.getHeadUrl(statistics.user.head) : noPhoto;

  if ($app.velkarmode) for (const part of page.querySelectorAll('[data-details]')) part.remove();
  else setPlayerDetails(profile);
}

/** Offers what the viewer can do at the table, or to another player, and the player's last voice message. */
function setPlayerProfile(profile: Profile, shown: Scope): void {
  const { page, uid, table, isOwn } = profile;
  if (isOwn) showQuickMenu(profile, shown);
  else if (table.seated) showThrowEmojiBar(profile, shown);

  if (!hasSeats(table) || !table.seats.byUid(uid)?.lastVoice) return;
  const replay = find(page, '#voiceHistoryBtn');
  replay.hidden = false;
  replay.onclick = () => table.replayVoice(uid);
}

/** Offers the things that the viewer can throw at the player, or at everybody, with their price in gems. */
function showThrowEmojiBar({ page, uid, table }: Profile, shown: Scope): void {
  const all = find<HTMLInputElement>(page, '#emojiSendAll');
  const thingButtons = THINGS.map(([name], idx) => {
    const picture = make('img');
    picture.src = `${$app.gameHtmlPath}dist/images/page/thrown/${idx}.svg`;
    picture.alt = name;
    const cost = make('span', '', make('i', 'icon-gem'), checkNumCommas(table.emojiGem));
    const button = make('button', 'throwemoji click-resize2', picture, cost);
    button.dataset.idx = String(idx);
    button.onclick = () => {
      // A second tap while the dialog goes would cost gems again.
      page.inert = true;
      void hideDlgOther();
      table.sendThrowEmoji(idx, uid, all.checked);
    };
    return button;
  });
  find(page, '.things').append(...thingButtons);
  find(page, '#throwEmojiBar').hidden = false;

  const balance = find(page, '#emojiGemsBal');
  shown.add(
    $app.clubInfo.watch(({ gem }) => {
      find(balance, 'b').textContent = checkNumCommas(gem);
      balance.hidden = false;
    }),
  );
  void $app.clubInfo.getMyClubInfoApi();
}

/** Offers what the viewer himself can do at the table, such as leaving it. */
function showQuickMenu({ page, table }: Profile, shown: Scope): void {
  const bar = find(page, '#quickMenuBar');
  const buttons = [...bar.querySelectorAll('button')].map((button) => ({ button, entry: button.value as MenuEntry }));
  if (table.isTournament) find(bar, '#qmTopup span').dataset.i18n = 'redeem bullets';
  for (const { button, entry } of buttons) {
    button.onclick = async () => {
      page.inert = true;
      await hideDlgOther();
      if ($app.gameTable.includes(table)) void ACTIONS[entry](table);
    };
  }
  followEntries(table, 'quickMenu', shown, (entries) => {
    for (const { button, entry } of buttons) {
      button.hidden = !entries[entry];
      button.disabled = entries[entry] !== 'enabled';
    }
  });
  bar.hidden = false;
}
