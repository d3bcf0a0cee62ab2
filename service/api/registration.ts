import { randomInt } from 'node:crypto';
import type { Account } from '../model';
import { checkNewPassword, hasPassword, setPassword } from '../passwords';
import { Refusal } from '../refusal';
import { storyOf, welcome } from '../stories';
import type { World } from '../world';
import { type Backend, done, type Endpoints } from './call';

/** The most codes that are sent for one account, and the most guesses that are taken for one code. */
const MOST_TRIES = 5;
const CODE_HOLDS_MS = 5 * 60_000;

/** What somebody who isn't logged in has begun. */
interface Visit {
  captcha?: string | undefined;
  /** The account that the visitor has registered, or whose password he wants to reset by a code. */
  account?: Account;
  /** The code that was texted last, what it allows, and the time until which it may be used. */
  code?: { digits: string; purpose: 'activate' | 'reset'; until: number; guesses: number } | undefined;
}

/** The visits to each world, by session id. */
const visits = new WeakMap<World, Map<string, Visit>>();

function visitOf(world: World, sessionId = ''): Visit {
  const visitsById = visits.get(world) ?? new Map<string, Visit>();
  const visit = visitsById.get(sessionId) ?? {};
  visits.set(world, visitsById.set(sessionId, visit));
  return visit;
}

const randomDigits = (count: number) => Array.from({ length: count }, () => randomInt(10)).join('');

/** Draws the four crooked digits that this session's next form must bring, as SVG. */
export function drawCaptcha(world: World, sessionId: string): string {
  const answer = randomDigits(4);
  visitOf(world, sessionId).captcha = answer;
  const signs = [...answer].map(
    (digit, place) =>
      `<text transform="translate(${14 + place * 23} 33) rotate(${randomInt(-18, 18)})">${digit}</text>`,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 112 46" font-family="serif" font-size="28" font-weight="700">
    <rect width="112" height="46" fill="#e8eef4"/><g fill="#22405e">${signs.join('')}</g>
    <path d="M0 30Q28 ${randomInt(46)} 56 22T112 18" fill="none" stroke="#22405e" stroke-width="1.5"/></svg>`;
}

/** The fields of a form that say where a player can be reached; `authType` 1 means by phone, 0 by e-mail. */
type AddressFields = Partial<Record<'authType' | 'email' | 'phone' | 'countryCode', string>>;

/** The endpoints for new accounts and passwords. Nothing is mailed or texted: the console shows it. */
export function registration({ world }: Backend): Endpoints {
  const codesSent = new Map<Account, number>();

  /** Whether a login name belongs to somebody, or is kept for one of the players in `stories.ts`. */
  const isTaken = (acc: string) =>
    Boolean(storyOf(acc)) ||
    [...world.accounts.values()].some((other) => other.acc.toLowerCase() === acc.toLowerCase());

  /** The mobile number or e-mail address of a form, and the account that has it; one that can't be right is refused. */
  function addressOf({ authType, email = '', phone = '', countryCode = '' }: AddressFields) {
    const isMobile = authType === '1';
    const isFine = isMobile
      ? /^\d{5,14}$/.test(phone) && /^\d{1,3}$/.test(countryCode)
      : /^[\w.+-]+@[\w-]+\.[\w.-]+$/.test(email);
    if (!isFine) throw new Refusal(1040, isMobile ? 'This is no mobile number.' : 'This is no e-mail address.');
    const address = isMobile ? `+${countryCode} ${phone}` : email.toLowerCase();
    const owner = [...world.accounts.values()].find((other) => other.phone === address || other.email === address);
    return { isMobile, address, owner };
  }

  /** Refuses a wrong answer to the captcha. Each captcha can be answered once. */
  function checkCaptcha(visit: Visit, answer: string | undefined): void {
    const { captcha } = visit;
    visit.captcha = undefined;
    if (!captcha || answer !== captcha) throw new Refusal(1041, 'The captcha is wrong. Please try the new one.');
  }

  function sendCode(visit: Visit, purpose: 'activate' | 'reset'): void {
    const { account } = visit;
    if (!account) throw new Refusal(1042, 'Please begin again.');
    const sent = codesSent.get(account) ?? 0;
    if (sent >= MOST_TRIES) throw new Refusal(1101, 'Too many codes.');
    codesSent.set(account, sent + 1);
    visit.code = { digits: randomDigits(6), purpose, until: Date.now() + CODE_HOLDS_MS, guesses: 0 };
    console.log(`Text message to ${account.phone}: your code is ${visit.code.digits}`);
  }

  /** Uses up the code that was typed, and returns its account, now active. A wrong code is refused. */
  function takeCode(visit: Visit, purpose: 'activate' | 'reset', guess: string | undefined): Account {
    const { account, code } = visit;
    if (!account || code?.purpose !== purpose) throw new Refusal(1042, 'Please begin again.');
    if (++code.guesses > MOST_TRIES) throw new Refusal(1102, 'Too many tries.');
    if (Date.now() > code.until) throw new Refusal(1043, 'This code has expired. Please ask for a new one.');
    if (guess !== code.digits) throw new Refusal(1044, 'This code is wrong.');
    visit.code = undefined;
    account.isInactive = false;
    return account;
  }

  return {
    'existedAccount.php': ({ fields }) => {
      if (isTaken(fields.acc ?? '')) throw new Refusal(1, 'This name is taken.');
      return done;
    },

    'register.php': ({ fields }) => {
      const visit = visitOf(world, fields._sessid);
      checkCaptcha(visit, fields.captcha);
      const { acc = '' } = fields;
      if (!/^\w{5,12}$/.test(acc)) throw new Refusal(1045, 'A username has 5 to 12 letters and digits.');
      if (isTaken(acc)) throw new Refusal(1, 'This name is taken.');
      const { isMobile, address, owner } = addressOf(fields);
      if (owner) throw new Refusal(1046, `${address} belongs to another account.`);
      const password = checkNewPassword(fields.pwd, fields.cPwd);

      const account = Object.assign(
        welcome(world, acc),
        isMobile ? { phone: address, isInactive: true } : { email: address },
      );
      setPassword(account, password);
      visit.account = account;
      if (!isMobile) console.log(`E-mail to ${address}: the account "${acc}" is ready`);
      return done;
    },
    'phoneAuthCode.php': ({ fields }) => {
      sendCode(visitOf(world, fields._sessid), 'activate');
      return done;
    },
    'phoneActive.php': ({ fields }) => {
      takeCode(visitOf(world, fields._sessid), 'activate', fields.co);
      return done;
    },

    'sendPWD.php': ({ fields }) => {
      const visit = visitOf(world, fields._sessid);
      checkCaptcha(visit, fields.captcha);
      const { isMobile, address, owner } = addressOf(fields);
      if (!owner) throw new Refusal(1047, `No account has ${address}.`);
      if (isMobile) {
        visit.account = owner;
        sendCode(visit, 'reset');
        return {};
      }
      const password = `new${randomDigits(6)}`;
      setPassword(owner, password);
      console.log(`E-mail to ${address}: your new password is ${password}`);
      return { msg: 'A new password has been sent to your email address.' };
    },
    'resetPWD.php': ({ fields }) => {
      const password = checkNewPassword(fields.nPwd, fields.cPwd);
      setPassword(takeCode(visitOf(world, fields._sessid), 'reset', fields.co), password);
      return done;
    },
    'updatePWD.php': ({ account, fields }) => {
      if (!fields.oPwd || !hasPassword(account, { typed: fields.oPwd }))
        throw new Refusal(1048, 'The old password is wrong.');
      setPassword(account, checkNewPassword(fields.nPwd, fields.cPwd));
      return done;
    },
  };
}
