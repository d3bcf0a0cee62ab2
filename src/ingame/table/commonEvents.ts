import { $app } from '../../app/app';
import { showDlgCommon } from '../../app/dialogs/dialogs';
import { showNotice } from '../../app/dialogs/notices';
import { showProgress } from '../../app/dialogs/progress';
import { getNickName } from '../../app/helpers/words';
import { sameId } from '../../app/ids';
import { serverErrMsgHandle, showErrorMessage } from '../../app/requests';
import { store } from '../../app/store';
import { checkNumCommas, roundTo } from '../../app/texts/numbers';
import { textTag, translate } from '../../app/texts/texts';
import type { Handlers, Id } from '../../wire/basics';
import type { Spectators, TableEvents } from '../../wire/tableSocket';
import { MarqueeManager } from '../MarqueeManager';
import type { GameTable } from './GameTable';
import { isShortClip } from './media/clipLength';
import { mediaEvents } from './media/events';
import { amountText } from './money';

/**
 * Handlers for what the server tells at every table with seats. A family of tables spreads these and replaces what it
 * does otherwise.
 */
export function commonEvents(table: GameTable): Handlers<TableEvents> {
  const isOwn = (uid: Id) => sameId(uid, table.selfUid);

  return {
    ...mediaEvents(table),
    joinResult: (result) => table.doJoinResult(result),
    // "gameInfo" can come empty, and then tells of no round.
    gameInfo: (info) => info.roundId !== undefined && table.doGameInfo(info),
    // `waitingPlayers` is the number of players who are missing.
    updateWaitingPlayers: ({ waitingPlayers }) => table.updateWaitingFrame(Number(waitingPlayers) || 0),

    leaveResult: ({ status }) => table.doLeaveResult(status),

    playerLeft({ uid, reason }) {
      if (!isOwn(uid)) return;
      if (reason === 'playerSuspended') $app.gameTableFunc.dropTable(table);
      else table.afterLeaving();
    },

    buyInRes({ code, uid, amt }) {
      showProgress(false);
      if (code === '00-10-006') showNotice({ msg: 'Your top-up amount is invalid.', class: 'error' });
      else if (isErrorNumber(code)) showErrorMessage(code);
      else if (!isOwn(uid)) return;
      // The answer has no code for success: the player has bought chips if it names an amount.
      else if (Number(amt) > 0) {
        table.noteMovedChips();
        showNotice({ msg: `${translate('You have bought-in')} ${amountText(table, amt)}.`, class: 'success' });
        table.setClubCredit();
      } else showNotice({ msg: serverErrMsgHandle(code ?? ''), class: 'error' });
    },

    gameControlError({ command, code }) {
      showProgress(false);
      showFailedPurchase(command);
      showRefusal(table, code);
    },

    topUp({ uid, msg, amt }) {
      showProgress(false);
      if (isOwn(uid)) {
        // The server writes "effectvie".
        const isDone = msg === 'Top up effectvie!';
        if (isDone) table.noteMovedChips();
        const text = isDone
          ? `${translate('You have top-up')} ${checkNumCommas(roundTo(Number(amt), 2))}`
          : 'Top-up will take effect at the end of the round.';
        showNotice({ msg: text, class: 'success' });
      }
      table.setClubCredit();
    },

    autoRebuy({ code, amt }) {
      if (code === '00-14-001') showNotice({ msg: 'You have insufficient credit for auto rebuy' });
      else if (code === '00-14-000' && Number(amt) > 0) {
        // This notice has two decimals at every table.
        showNotice({ msg: `${translate('You have automatically top up')} ${amountText({ decimal: 2 }, amt)}` });
        table.noteMovedChips();
        table.setClubCredit();
      }
    },

    insufficientFunds({ uidList, countDownSeconds }) {
      // With one second left, no player could answer the question any more.
      if (Number(countDownSeconds) <= 1) return undefined;
      if (uidList.some(isOwn)) return table.askForChips(Number(countDownSeconds));
      const seatsWithoutChips = table.seats.list.filter(({ player }) =>
        uidList.some((uid) => sameId(uid, player?.uid)),
      );
      const names = seatsWithoutChips
        .map(({ player }) => player && getNickName(player.name, player.uid, table.selfUid))
        .join(', ');
      if (names)
        showNotice({ msg: `${translate('Waiting for')} ${names} ${translate('to top-up...')}`, duration: 'slow' });
      return undefined;
    },

    spectatorInfo(info) {
      table.spectatorInfo = info;
    },
    spectatorUpdate(change) {
      if (table.spectatorInfo) table.spectatorInfo = updateSpectators(table.spectatorInfo, change);
    },

    emoji({ seatId, data }) {
      // Another player may have chosen these numbers, and they become part of an address.
      const [set = -1, idx = -1] = [data.set, data.idx].map((value) => Number.parseInt(String(value), 10));
      if (set >= 0 && idx >= 0) table.showEmoji(Number(seatId), { set, idx });
    },

    receiveMedia(clip) {
      if (clip.type !== 'audio' || !clip.mediaData || !isShortClip(clip.mediaData)) return;
      if (store.get('preference')?.microphoneSFX !== false) table.hearVoice(clip);
    },
    receiveLiveProPic(seat, file) {
      if (seat && file) table.setLiveProPic(Number(seat.seatId), $app.getHeadUrl(String(file), '/images/upload/head/'));
    },

    updateMarquee({ content, endTime }) {
      const lang = store.get('preference')?.lang ?? 'en';
      const text = (lang === 'cn' || lang === 'tw' ? content.zh : content[lang]) ?? content.en;
      if (text) MarqueeManager.instance.addTopMarquee(text, endTime);
    },

    tableClosed: () => table.setTableClosed(),

    exceedTableEndTime() {
      const { gameId, isAOF, tableId } = table;
      // A game has another name where players only go all in or fold (`isAOF`).
      const game = $app.GamesEnum[gameId]?.[isAOF]?.nameCap ?? '';
      const text = `${game} ${translate('table #')}${tableId} ${translate('has ended.')}`;
      showDlgCommon({
        title: 'game notice',
        content: `<div class="jsContent">${textTag(text)}</div>`,
        btnClass: 'oneButtons',
        btnOneText: 'dismiss',
        overlayClose: false,
      });
      table.close();
    },

    removePreviousSession() {
      // The table of a player who has just come back to the page stays open behind the notice, which logs him out.
      if (table.rules.closesWithSession && !$app.hasResumed) table.setTableClosed();
      $app.forceLogoutNotice();
    },
  };
}

/** A change to the lists of people at a table: those who go, and new or newer entries. */
type SpectatorChange = TableEvents['spectatorUpdate'][0];

/** Whether a code is an error number, such as "m3002". Other codes look like "00-02-008". */
export const isErrorNumber = (code: string | undefined): code is string => code?.includes('m') === true;

/**
 * Tells the player that he got no chips, if the refused command was to buy some. Returns false when it was something
 * else.
 */
export function showFailedPurchase(command: string | undefined): boolean {
  const msg = { takeSeat: 'Buy-in was not successful.', reBuyIn: 'Top-up was not successful.' }[String(command)];
  if (msg) showNotice({ msg, duration: 'slow', class: 'error' });
  return Boolean(msg);
}

/** The dialog to buy chips closes if the code is an error number, or one of `REFUSALS`. */
export function showRefusal(table: GameTable, code = ''): void {
  const text = REFUSALS[code];
  if (isErrorNumber(code)) showErrorMessage(code);
  else if (text) showNotice({ msg: text, class: 'warn' });
  else showNotice({ msg: serverErrMsgHandle(code), class: 'error' });
  if (isErrorNumber(code) || text) table.hideDlgBuyin();
}

/** The reasons for which the server refuses a buy-in or a top-up, by code. */
const REFUSALS: Partial<Record<string, string>> = {
  '00-00-001': 'Insufficient Balance.',
  '00-02-007': 'Insufficient Balance.',
  '00-09-000': 'Buy-In/Top-Up session has expired. Please try again.',
  '00-02-008': 'Your top-up amount is invalid.',
};

/** The lists of people that the server keeps for a table: who has a seat, who had one and has left, and who watches. */
const SPECTATOR_LISTS = ['players', 'histories', 'spectators'] as const;

/** The lists after a change. A new entry replaces an older one of the same player, or comes last. */
function updateSpectators(all: Spectators, { delete: gone = [], add = {} }: SpectatorChange): Spectators {
  const next = { ...all };
  for (const list of SPECTATOR_LISTS) {
    const people = new Map<string, { uid: Id }>();
    for (const person of [...(all[list] ?? [])]) people.set(String(person.uid), person);
    for (const uid of gone) people.delete(String(uid));
    for (const person of add[list] ?? []) people.set(String(person.uid), person);
    Object.assign(next, { [list]: [...people.values()] });
  }
  return next;
}
