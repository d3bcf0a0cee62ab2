import type { ApiReply } from '../src/wire/basics';
import type { LoginReply } from '../src/wire/http/session';
import { type Account, ClubId } from './model';
import type { World } from './world';

/** What a login name stands for; "twin2" has the same story as "twin". */
export interface Story {
  /** The words about this name that the service prints when it starts. */
  about: string;
  /** The fields in which a new account of this name differs from others. */
  account?: Partial<Account>;
  /** How many times the usual money, gems and tickets the player gets; 1 when left out. */
  wealth?: number;
  /** The answer with which the login fails. */
  refusal?: ApiReply;
  /** Further fields of the reply to the login. */
  reply?: Partial<LoginReply>;
  /** True for a player whose login always finds another device logged in. */
  isTwin?: boolean;
  /** True for a player whose connection broke at a hold'em table, where he still sits. */
  isSeated?: boolean;
  /** True for a player with weeks of all games in his statement. */
  hasPast?: boolean;
  /** True for a player whose lobby has a live stream. */
  hasStream?: boolean;
  /** True for a player whose lobby has the floating ball that opens the mini-games. */
  hasMiniGame?: boolean;
  /**
   * True for a player whose first ticket in each round of tambola wins the top line, and ends one number short of a
   * full one.
   */
  isLucky?: boolean;
  /** The seconds after which the service ends the session. */
  endsAfter?: number;
}

/** The version to which the service sends clients that are too old. */
const newVersion = '1.3.0';

/** The login names that have a story. */
export const stories: Record<string, Story> = {
  rich: { about: 'has plenty of everything', wealth: 1000 },
  broke: { about: 'has no credit and no gems', wealth: 0 },
  rupiah: { about: 'counts in rupiah at tables that play for dollars', account: { currency: 'IDR' } },
  newcomer: { about: 'has to choose a picture and a name first', account: { name: '', head: '' } },
  seated: { about: 'still sits at a table and is led back to it', isSeated: true },
  twin: { about: 'is logged in on another device already', isTwin: true },
  wrong: { about: 'is refused: wrong password', refusal: { errCode: 3, errMsg: 'Wrong username or password.' } },
  closed: { about: 'finds the service closed for maintenance', refusal: { isUm: true } },
  outdated: {
    about: 'has to install a new version',
    refusal: { errCode: 168, errMsg: 'Please update to the latest version.', version: newVersion },
  },
  reload: {
    about: 'has to load a new version',
    refusal: { errCode: 169, errMsg: 'Please reload to update.', version: newVersion },
  },
  expired: { about: 'is logged out by the service after half a minute', endsAfter: 30 },
  letter: {
    about: 'gets a notice of the operator and gems of the day',
    reply: { popupMsg: '<b>Welcome back!</b><br>The tables are open day and night.', addGem: 25 },
  },
  lucky: { about: 'wins the top line in tambola, and gets a second chance', isLucky: true },
  veteran: { about: 'has three weeks of all games in his statement', hasPast: true },
  viewer: { about: 'is offered the live stream', hasStream: true },
  dicer: { about: 'has the floating ball that opens the mini-games', hasMiniGame: true },
  strange: {
    about: 'has names full of markup and emoji, and a club whose name has 65 letters',
    account: { name: '<i>Strange</i> & Söhne 🎲', clubs: [ClubId.nightOwls, ClubId.globalLobby] },
  },
  crowded: {
    about: 'begins in a club with 300 stakes',
    account: { clubs: [ClubId.crowd, ClubId.globalLobby, ClubId.nusantara, ClubId.siam] },
  },
  moved: {
    about: 'has a club in his list that is gone',
    account: { clubs: [ClubId.globalLobby, ClubId.nusantara, ClubId.siam, ClubId.closed] },
  },
};

/** The story of a login name, if it has one; a number behind the name makes no difference. */
export function storyOf(acc: string): Story | undefined {
  const name = acc.toLowerCase().replace(/\d+$/, '');
  return Object.hasOwn(stories, name) ? stories[name] : undefined;
}

/** Opens an account for a new player, with what the story of his login name gives him. */
export function welcome(world: World, acc: string): Account {
  const story = storyOf(acc);
  const wealth = story?.wealth ?? 1;
  const account = world.addAccount({
    acc,
    name: acc,
    head: avatar(acc),
    clubs: [ClubId.globalLobby, ClubId.nusantara, ClubId.siam, ClubId.quietCorner],
    gems: 1000 * wealth,
    jackpotTickets: 3 * wealth,
    lotteryTickets: 2 * wealth,
    ...story?.account,
  });
  for (const club of world.clubs) {
    if (club.welcomeCredit * wealth)
      world.books.pay(account, club.id, club.welcomeCredit * wealth, { kind: 'transfer' }, 'USD');
  }
  return account;
}

/** The path of one of the twenty built-in photos, always the same one for a name. */
function avatar(name: string): string {
  const sum = [...name].reduce((total, letter) => total + (letter.codePointAt(0) ?? 0), 0);
  return avatarPath(19 + (sum % 20));
}

/** The path of a built-in photo, 19 to 38. */
export const avatarPath = (id: number) => `/dist/images/variation-img/app_images/default_profiles/${id}.png`;

/** The path of a built-in photo for players of tambola, 11 to 18. */
export const tambolaPicture = (id: number) => `/dist/images/game_tambola/player_${id}.png`;
