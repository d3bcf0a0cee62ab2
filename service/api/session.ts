import { randomUUID } from 'node:crypto';
import { GameType } from '../../src/app/GameType';
import type { LoginReply } from '../../src/wire/http/session';
import { welcomeWithPast } from '../books/past';
import type { Account } from '../model';
import { hasPassword } from '../passwords';
import { Refusal } from '../refusal';
import { storyOf } from '../stories';
import type { Session } from '../world';
import { type Backend, type Call, done, type Endpoints } from './call';

/** The endpoints for the login, the session, and the player's own record. */
export function session({ world, sockets }: Backend): Endpoints {
  function login({ fields }: Call<'login.php' | 'apis/ZQK/'>): LoginReply {
    const acc = fields.acc?.trim() ?? '';
    if (!acc || !fields.pwd) throw new Refusal(3, 'Wrong username or password.');
    const story = storyOf(acc);
    if (story?.refusal) throw new Refusal(story.refusal.errCode ?? 0, story.refusal.errMsg ?? '', story.refusal);

    const account = world.accountNamed(acc) ?? welcomeWithPast(world, acc);
    // Apps, which name themselves by `id`, send the password as it was typed.
    if (!hasPassword(account, fields.id ? { typed: fields.pwd } : { digest: fields.pwd })) {
      throw new Refusal(3, 'Wrong username or password.');
    }
    if (account.isInactive)
      throw new Refusal(4, 'Please verify your mobile number first, or reset your password with it.');
    // A device that logs in again after a reload is no other device: its own session doesn't count.
    const previous = world.session(fields._sessid);
    if (previous?.uid === account.uid) world.endSession(previous, 'loggedOut');
    const others = world.sessionsOf(account);
    const isTaken = story?.isTwin || others.some(isInUse);
    if (!isTaken) for (const other of others) world.endSession(other, 'elsewhere');

    if (story?.isSeated && !world.rooms.openTables(account.uid).length) {
      const table = [...world.tables.values()].find(({ gameId, bots }) => gameId === GameType.Holdem1 && bots > 0);
      if (table) world.rooms.seat(account, table.id);
    }

    const current = world.startSession(account);
    current.gift = Number(story?.reply?.addGem ?? 0);
    if (story?.endsAfter) {
      const timer = setTimeout(() => world.endSession(current, 'loggedOut'), (story.endsAfter * 1000) / world.speed);
      timer.unref();
    }
    return {
      _sessid: current.id,
      sid: current.sid,
      duplicateUser: isTaken ? 1 : 0,
      // A player without a name has to choose one. Later he may change it if his account has a password: one without
      // lets everybody in.
      canSetName: account.name && !account.password ? 0 : 1,
      returnTables: world.rooms.openTables(account.uid),
      nickNames: account.nickNames,
      user: userOf(account),
      ...story?.reply,
    };
  }

  /** Whether the session's device listens in the lobby or at a table. */
  const isInUse = (session: Session) => sockets.connections().some(({ sessionId }) => sessionId === session.id);

  const userOf = (account: Account): LoginReply['user'] => ({
    userID: account.uid,
    userName: account.acc,
    credit: world.credit(account, account.clubs[0] ?? 0),
    selfClubID: world.clubs.find(({ owner }) => owner?.uid === account.uid)?.id ?? 0,
    iniClubID: account.clubs[0] ?? 0,
    clubExCode: account.currency,
    hasHead: account.head ? 1 : 0,
  });

  return {
    'login.php': login,
    // Apps log in at an address of their own.
    'apis/ZQK/': login,
    'kickAndLogin.php': ({ account, session }) => {
      for (const other of world.sessionsOf(account)) if (other !== session) world.endSession(other, 'elsewhere');
      return done;
    },
    'logout.php': ({ session }) => {
      if (session) world.endSession(session, 'loggedOut');
      return done;
    },
    'extendSession.php': () => done,
    // A guest gets a session too: his captcha and the codes that are texted to him belong to it.
    'setLang.php': ({ fields }) => ({ _sessid: fields._sessid || randomUUID() }),
    'trace.php': () => done,
    'getInfo.php': ({ account }) => {
      const { uid, name, head, acc, email, quote, biography } = account;
      return { user: { id: uid, name, head, acc, email, quote, biography } };
    },
    'setDailyGem.php': ({ account, session }) => {
      account.gems += session.gift;
      session.gift = 0;
      return done;
    },
  };
}
