import { randomUUID } from 'node:crypto';
import type { Account } from '../model';
import { Refusal } from '../refusal';
import { avatarPath, tambolaPicture } from '../stories';
import { type Backend, done, type Endpoints } from './call';

/** The endpoints for the player's name, photo, quote and biography, and for his letters to the operator. */
export function profile({ world }: Backend): Endpoints {
  /** Refuses a name that another player has. */
  function checkName(account: Account, name: string): void {
    // A new account is named after its login, even if a bot or another player has that name: the player may keep it.
    if (name === account.name) return;
    const others = [...world.accounts.values()].filter((other) => other !== account);
    if (others.some((other) => other.name.toLowerCase() === name.toLowerCase())) {
      throw new Refusal(1020, 'This name is taken.');
    }
  }

  return {
    'existedName.php': ({ account, fields }) => {
      checkName(account, fields.name ?? '');
      return done;
    },
    'setName.php': ({ account, fields }) => {
      const name = fields.name?.trim();
      if (!name) throw new Refusal(1021, 'Please choose a name.');
      checkName(account, name);
      account.name = name;
      account.quote = fields.quote ?? account.quote;
      account.biography = fields.bio ?? account.biography;
      return { name, quote: account.quote, bio: account.biography };
    },
    'uploadHead.php': ({ account, file }) => {
      if (file?.subarray(1, 4).toString() !== 'PNG') throw new Refusal(1023, 'This is no picture.');
      account.photo = file;
      // Each photo has an address of its own, so that no cache shows the one before.
      account.head = `/photos/${account.uid}/${Date.now()}.png`;
      return { files: { url: account.head } };
    },
    'imageCirclize.php': ({ account, fields }) => {
      const jpeg = Buffer.from(fields.img ?? '', 'base64');
      if (jpeg.toString('hex', 0, 2) !== 'ffd8' || jpeg.length > 200_000)
        throw new Refusal(1023, 'This is no picture.');
      // This photo comes from the player's camera at a table. It is kept as it came, since tables cut every photo
      // round. Its file name can't be guessed: only players at the same tables are told it.
      account.livePhoto = { file: `${account.uid}-${randomUUID()}.jpg`, jpeg };
      return { file: account.livePhoto.file };
    },
    'setFeedBack.php': ({ fields }) => {
      console.log(JSON.stringify(fields.subject), JSON.stringify(fields.content));
      return done;
    },
    'setHead.php': ({ account, fields }) => {
      // The built-in photos: 11 to 18 are those of tambola, and the others those of the lobby.
      const icon = Number(fields.icon);
      if (!(icon >= 11 && icon <= 38)) throw new Refusal(1022, 'There is no such picture.');
      account.head = icon < 19 ? tambolaPicture(icon) : avatarPath(icon);
      return { files: { url: account.head } };
    },
  };
}
