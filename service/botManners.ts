import { existsSync, readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { sameId } from '../src/app/ids';
import type { TableEvents } from '../src/wire/tableSocket';
import { createRandom } from './luck';
import type { Line, Person, Room } from './tables/room/room';

/** The number of different things that a player can throw at another. */
const THINGS = 16;

/**
 * What a bot does besides playing, as a listener for the events that it gets: it throws something now and then, throws
 * back at people, and sends its portrait when it is asked for a video.
 */
export function botManners(room: Room, bot: Person): Line['send'] {
  // These random numbers are the bot's own: those of the room decide the cards, which the seed has to repeat.
  const random = createRandom(bot.account.uid);

  function throwAt(uid: unknown): void {
    const idx = Math.floor(random() * THINGS);
    room.clock.after(1500 + random() * 3000, () => bot.seat && room.hear(bot, 'throwEmoji', [{ idx, toUid: [uid] }]));
  }

  return (event, [first]) => {
    if (event === 'result' && random() < 0.03) {
      const others = room.seats.filter((seat) => seat && seat !== bot.seat);
      throwAt(others[Math.floor(random() * others.length)]?.person.account.uid);
    } else if (event === 'throwEmojiRes') {
      const { fromUid, toUid } = (first as TableEvents['throwEmojiRes'][0]).data;
      const isHit = toUid.some((uid) => sameId(uid, bot.account.uid)) && !room.world.account(fromUid)?.isBot;
      if (isHit && random() < 0.5) throwAt(fromUid);
    } else if (event === 'receiveVideoRequest') {
      const portrait = resolve(import.meta.dirname, `../public${bot.account.head}`);
      if (!existsSync(portrait)) return;
      const clip = { type: 'base64', mediaData: `data:image/png;base64,${readFileSync(portrait, 'base64')}` };
      room.clock.after(3000, () => room.hear(bot, 'sendRequestedVideo', [first, clip]));
    }
  };
}
