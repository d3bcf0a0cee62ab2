import { showNotice } from '../../../app/dialogs/notices';
import { isRefusal } from '../../../app/flags';
import { translate } from '../../../app/texts/texts';
import type { Handlers } from '../../../wire/basics';
import type { TableEvents } from '../../../wire/tableSocket';
import { camera } from './camera';
import { isLiveVideoTable, isVIP, type MediaTable, tell } from './MediaTable';

/** What the server tells of a throw: the number of the thing, who has thrown it, and at whom. */
export type Throw = TableEvents['throwEmojiRes'][0]['data'];

/** The handlers for things that players throw at one another, and for the video clips that they ask of one another. */
export function mediaEvents(table: MediaTable & { showThrow(thrown: Throw): void }): Handlers<TableEvents> {
  return {
    throwEmojiRes({ code, msg, data }) {
      if (isRefusal(code)) showNotice({ msg: msg || 'errDefault', class: 'warn' });
      else return table.showThrow(data);
    },

    receiveVideoRequest({ uid }) {
      // At other tables players don't expect to be filmed, so the request is ignored.
      const isExpected = table.seated && (isVIP(table) || isLiveVideoTable(table));
      return isExpected ? camera.recordVideo(table, uid) : undefined;
    },

    displayVideoRequested(from, video) {
      const seat = table.seats.byUid(from.uid);
      if (seat) table.seats.update(seat.seatId, { video });
      else if (table.rules.reportsMediaFaults) {
        showNotice({ msg: 'Video not shown. Player is not in the seat.', duration: 'slow' });
        const { mediaData = '' } = video;
        // The operator's record has the length of the clip as Base64 text under the name `data2`.
        const data2 = typeof mediaData === 'string' ? mediaData.length : 4 * Math.ceil(mediaData.byteLength / 3);
        tell(table, 'reportException', { msg: translate('Player not found.'), data: { ...from, data2 } });
      }
    },
  };
}
