import { tabs } from '../../../account/parts/tabs';
import { $app } from '../../../app/app';
import { hideDlgOther, promptBox } from '../../../app/dialogs/dialogs';
import { showNotice } from '../../../app/dialogs/notices';
import { hasSeats } from '../../../app/hasSeats';
import { find, make, words } from '../../../app/pages/elements';
import { ajaxJsonp } from '../../../app/requests';
import { checkNumCommas } from '../../../app/texts/numbers';
import { escapeHtml, translate } from '../../../app/texts/texts';
import { isVIP } from '../../../ingame/table/media/MediaTable';
import { writeFields } from '../fields';
import { figuresOf } from './figures';
import type { Profile } from './profile';

/**
 * Adds what the editions without `velkarmode` have in a profile: statistics, biography, label, nickname, the video
 * request.
 */
export function setPlayerDetails(profile: Profile): void {
  const { page, uid, table, statistics } = profile;
  const { quote, biography } = statistics.user ?? {};
  writeFields(page, {
    game: $app.GamesEnum[table.gameId]?.[table.isAOF]?.nameUpp ?? '',
    id: `ID ${uid}`,
    quote: quote || translate('No status message', 'ucfirst'),
    biography: biography || translate('No biography yet', 'ucfirst'),
    rounds: checkNumCommas(Number(statistics.rounds) || 0),
  });
  const figures = figuresOf(table.gameId, statistics).map(([label, perCent]) =>
    make('div', '', make('dt', '', words(label)), make('dd', '', perCent === undefined ? '–' : `${perCent}%`)),
  );
  find(page, '#profileStatsContainer').append(...figures);
  tabs(find(page, '#playerProfileTabsUL'), page)('statistics');

  showLabel(profile, Number(statistics.user?.style) || 0, statistics.user?.memo ?? '');
  if (profile.isOwn) for (const part of page.querySelectorAll('[data-others]')) part.remove();
  else {
    offerLabels(profile);
    offerVideo(profile);
    find(page, '#editNickName').onclick = () => editNickName(profile);
  }
}

const colourButtonsOf = (page: HTMLElement) => page.querySelectorAll<HTMLButtonElement>('#playerLabelUL button');

/**
 * Shows the viewer's label on the player: its colour, `style`, and his remark, `memo`. Without a label the colour is 0.
 */
function showLabel({ page }: Profile, style: number, memo: string): void {
  find(page, '#profilePlayerImg').className = `label${style}`;
  Object.assign(find(page, '#playerLabelText'), { className: `label${style}`, textContent: memo, hidden: !memo });
  for (const button of colourButtonsOf(page)) button.ariaPressed = String(Number(button.value) === style);
}

/** Lets the viewer label the player at all games (`gid` 0), with a colour and a remark, or take the label off. */
function offerLabels(profile: Profile): void {
  for (const button of colourButtonsOf(profile.page)) {
    button.onclick = async () => {
      const style = Number(button.value);
      const memo = style ? await askRemark(profile, style) : '';
      if (memo === undefined || !(await ajaxJsonp('labelPlayer.php', { gid: 0, pid: profile.uid, style, memo })))
        return;
      showLabel(profile, style, memo);
      showNotice({ msg: style ? 'Player has been labelled!' : 'Player label has been removed!', class: 'success' });
    };
  }
}

/** Asks for a remark about the player; undefined when the viewer closes the dialog without saving. */
async function askRemark({ shownName }: Profile, style: number): Promise<string | undefined> {
  const content =
    `<p>${escapeHtml(translate('Enter remarks for'))}: <b class="playerLabel label${style}">${escapeHtml(shownName)}</b></p>` +
    field('playerLabelRemarks', 'Optional Remarks', 'maxlength="30"');
  const isSaved = await promptBox({ title: 'Label Player', content, btnRightText: 'save' });
  return isSaved ? typed('playerLabelRemarks') : undefined;
}

/** Lets the viewer give the player a nickname, which nobody else reads. */
async function editNickName({ uid, name }: Profile): Promise<void> {
  const known = Object.hasOwn($app.nickNameList, uid) ? ($app.nickNameList[uid] ?? '') : '';
  const content =
    `<p><input class="form-control" readonly value="${escapeHtml(name)}"></p>` +
    field('changeNickname', 'Enter nickname', `minlength="4" maxlength="12" value="${escapeHtml(known)}"`);
  if (!(await promptBox({ title: 'edit nickname', content, btnRightText: 'update' }))) return;
  const newNick = typed('changeNickname');
  if (newNick.length >= 4 && newNick.length <= 12) await $app.setNickNameList({ uid, newNick });
  else showNotice({ msg: 'Nickname must be more than 4 characters and lesser than 12 characters.', class: 'error' });
}

function field(id: string, hint: string, attributes: string): string {
  const text = escapeHtml(translate(hint));
  return `<input id="${id}" class="form-control" placeholder="${text}" aria-label="${text}" autocomplete="off" autofocus ${attributes}>`;
}

const typed = (id: string) => find<HTMLInputElement>(document, `#${id}`).value.trim();

/**
 * Lets the viewer ask the player for a video clip, at VIP tables. A viewer without a seat needs the service's leave,
 * `spCanViewVideo`.
 */
function offerVideo({ page, uid, table, statistics }: Profile): void {
  if (!hasSeats(table) || !isVIP(table) || !(table.seated || Number(statistics.spCanViewVideo))) return;
  const button = find(page, '#profileRequestVideo');
  button.hidden = false;
  button.onclick = () => {
    void hideDlgOther();
    if (table.requestPlayerVideo(uid)) showNotice({ msg: 'Sent video request', class: 'success' });
  };
}
