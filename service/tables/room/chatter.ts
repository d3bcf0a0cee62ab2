import { sameId } from '../../../src/app/ids';
import type { PeerTableEvents } from '../../../src/wire/peerTable';
import { bytesOf, fieldsOf, idOf, textOf, wholeNumberOf } from '../../fields';
import type { Dealer, Person, Room } from './contract';

/** The price in gems of an emoji that is thrown at one player. */
export const emojiGem = 1;

/** The most letters of a video clip that is sent as text. */
const LONGEST_CLIP = 5_000_000;

/** At a table with `liveVideo`, shows a player who comes in the last photo of everybody who has a seat. */
export function showFaces(room: Room, person: Person): void {
  if (!room.table.rules.liveVideo) return;
  for (const seat of room.seats) {
    const file = seat?.person.account.livePhoto?.file;
    if (file) room.voice<PeerTableEvents>().to(person, 'receiveLiveProPic', { seatId: seat.seatId }, file);
  }
}

/** What players say and show to one another. The sender is always the one who sent it, whatever the message claims. */
export function chatter(room: Room): Dealer['hears'] {
  const say = room.voice<PeerTableEvents>();
  const find = (uid: unknown) => [...room.people.values()].find(({ account }) => sameId(account.uid, idOf(uid)));

  return {
    emoji(person, sent) {
      const { set, idx } = fieldsOf(sent);
      const data = { set: wholeNumberOf(set), idx: wholeNumberOf(idx) };
      if (!person.seat || data.set === undefined || data.idx === undefined) return;
      say.all('emoji', { seatId: person.seat.seatId, data: { set: data.set, idx: data.idx } });
    },

    throwEmoji(person, sent) {
      const fields = fieldsOf(sent);
      const idx = wholeNumberOf(fields.idx);
      const aims = Array.isArray(fields.toUid) ? fields.toUid.map(find) : [];
      const toUid = aims.flatMap((aim) => (aim?.seat ? [aim.account.uid] : []));
      if (!person.seat || idx === undefined || !toUid.length) return;
      const data = { fromUid: person.account.uid, toUid, idx };
      const price = emojiGem * toUid.length;
      if (person.account.gems < price)
        return say.to(person, 'throwEmojiRes', { code: -13, msg: 'Insufficient Gems', data });
      person.account.gems -= price;
      say.all('throwEmojiRes', { data });
    },

    sendMedia(person, sent) {
      const mediaData = bytesOf(fieldsOf(sent).mediaData);
      if (!mediaData) return;
      const { uid, name } = person.account;
      const seatId = person.seat?.seatId;
      say.others(person, 'receiveMedia', { type: 'audio', mediaData, uid, username: name, seatId });
    },

    requestPlayerVideo(person, sent) {
      const asked = find(fieldsOf(sent).uid);
      if (room.table.item.isVIP && person.seat && asked?.seat && asked !== person)
        say.to(asked, 'receiveVideoRequest', { uid: person.account.uid });
    },

    sendRequestedVideo(person, to, clip) {
      const addressee = find(fieldsOf(to).uid);
      const { type, mediaData } = fieldsOf(clip);
      // One letter more than a clip may have is enough to tell that the text is too long.
      const text = textOf(mediaData, LONGEST_CLIP + 1);
      const data = bytesOf(mediaData) ?? (text.length <= LONGEST_CLIP && text);
      if (!addressee || !data || (type !== 'base64' && type !== 'video/mp4' && type !== 'image/gif')) return;
      say.to(addressee, 'displayVideoRequested', { uid: person.account.uid }, { type, mediaData: data });
    },

    updateLiveProPic(person, _sent, filePath) {
      const file = textOf(filePath);
      if (!person.seat || !room.table.rules.liveVideo || file !== person.account.livePhoto?.file) return;
      say.all('receiveLiveProPic', { seatId: person.seat.seatId }, file);
    },

    // The player doesn't allow camera and microphone ("cam"), or his club bars his kind of device: everybody at the
    // table reads that.
    camDenied(person, sent) {
      const { type } = fieldsOf(sent);
      if (!person.seat || (type !== 'cam' && type !== 'invalidDevice')) return;
      say.all('camDenied', { type, name: person.account.name });
      // In a tournament he keeps his seat.
      if (!room.tourney) room.standUp(person);
    },

    reportException(person: Person, sent) {
      const { msg, stack } = fieldsOf(sent);
      console.warn(`Table ${room.table.id}, client of ${person.account.name}:`, textOf(msg), textOf(stack, 2000));
    },
  };
}
