import type { ApiReply } from '../wire/basics';
import type { Endpoint, ReplyOf, RequestOf } from '../wire/http';
import { $app } from './app';
import type { RequestOptions } from './contracts/libraries';
import { showNotice } from './dialogs/notices';
import { withProgress } from './dialogs/progress';
import { tellFailure } from './failure';
import { isSet } from './flags';
import { isAtLogin } from './pages/screens';
import { withoutBlanks } from './plainly';
import { sessionFields } from './session/sessionIds';
import { findOtherLine } from './start/lines';
import { MAINTENANCE } from './texts/numberedKeys';
import { getDefaultLanguage, getErrorText, translate } from './texts/texts';

/** The longest wait for an answer. */
const PATIENCE_MS = 60_000;
/** The longest wait for the answer that lets the player into a table. */
const TABLE_TOKEN_MS = 15_000;

/** The code that the player reads when no answer came. */
export const NO_ANSWER = 403;
/** The code that the player reads when an answer is no JSON record. */
const NO_JSON = 601;

const SESSION_OVER = 'Your session is expired. Please relogin.';

/**
 * Asks the API host on behalf of the session. Undefined when it failed: then the player has read why, unless the
 * `options` hide it.
 */
export function ajaxJsonp<E extends Endpoint>(
  endpoint: E,
  fields: RequestOf<E>,
  options?: RequestOptions,
): Promise<ReplyOf<E> | undefined> {
  return ajaxJsonpNoSession(endpoint, { ...fields, ...sessionFields() }, options);
}

export async function ajaxJsonpNoSession<E extends Endpoint>(
  endpoint: E,
  fields: RequestOf<E>,
  options: RequestOptions = {},
): Promise<ReplyOf<E> | undefined> {
  const work = post(endpoint, fields, options.hidesFailure);
  const reply = await (options.hidesProgress ? work : withProgress(work));
  if (!reply) return undefined;
  if (isClosed(endpoint, reply)) {
    tellMaintenance(endpoint, options.hidesFailure);
    return undefined;
  }

  const { _sessid = '' } = fields as { _sessid?: string };
  if (endsSession(reply, _sessid, options.hidesProgress)) return undefined;
  const code = refusalOf(reply);
  if (code) {
    if (!options.refused?.(code, reply) && !options.hidesFailure)
      showNotice({ msg: reply.errMsg || 'errDefault', class: 'error' });
    return undefined;
  }
  return withoutBlanks(reply) as ReplyOf<E>;
}

/**
 * Tells whether a reply says that the session which asked is over. Where it is still the session of this window, the
 * player reads why, and leaves. With `isQuiet`, he is not told that it has expired if he is at the login page already.
 */
export function endsSession(reply: ApiReply, _sessid: string, isQuiet = false): boolean {
  // With this code another device has taken the session.
  const isTaken = refusalOf(reply) === '9000';
  if (!isTaken && Number(reply.isLogout) !== 1) return false;
  // A late answer may mean the session before, which is over anyway.
  if (_sessid !== sessionFields()._sessid) return true;
  if ($app.partnerLaunch) $app.partnerLaunch.isOver = true;
  if (isTaken) $app.forceLogoutNotice();
  else $app.logout(false, 'ajaxJsonpNoSession', reply, isQuiet && isAtLogin() ? undefined : SESSION_OVER);
  return true;
}

/** The endpoints that lead to the page of the maintenance whenever a reply has `isUm`. */
const CLOSED_BY_FLAG: Endpoint[] = ['login.php', 'apis/ZQK/', 'setLang.php'];
/** The fields that a reply may have though the service has refused the request for its maintenance. */
const REFUSAL_FIELDS = ['isUm', 'errCode', 'errMsg', 'isLogout', '_sessid'];

/** Whether a reply refuses the request for maintenance. In spite of `isUm`, one that brings something more counts. */
function isClosed(endpoint: Endpoint, reply: ApiReply): boolean {
  if (!isSet(reply.isUm)) return false;
  const isBare = Object.entries(reply).every(([field, value]) => value === null || REFUSAL_FIELDS.includes(field));
  return isBare || CLOSED_BY_FLAG.includes(endpoint);
}

/** The code with which a reply says that it failed; empty when it didn't. */
export function refusalOf(reply: ApiReply | undefined): string {
  const code = String(reply?.errCode || 0);
  return code === '0' ? '' : code;
}

/** Requests that go out in the background while the player plays. The service knows one with a leading slash. */
const AUTOMATIC_REQUESTS: Endpoint[] = [
  'exception.php',
  'extendSession.php',
  'getMyClubs.php',
  'imageCirclize.php',
  'store/getTickets.php',
  'tambola/getLiveInfo.php',
  '/tambola/getTambolaTables.php',
  'trace.php',
];
let isMaintenanceTold = false;

/**
 * Tells a player at a table or in a tambola round that the service is closed for maintenance, unless the request is
 * `silent`, or an automatic one and he has read it before. All other players leave for the page of the maintenance.
 */
function tellMaintenance(endpoint: Endpoint, silent = false): void {
  const isPlaying = $app.gameTable?.length || $app.isTambolaRunning?.();
  if (!isPlaying) openMaintenancePage();
  else if (!silent && !(isMaintenanceTold && AUTOMATIC_REQUESTS.includes(endpoint))) {
    isMaintenanceTold = true;
    showNotice({ msg: MAINTENANCE, duration: 'slow', class: 'warn' });
  }
}

export function openMaintenancePage(): void {
  location.assign(`${$app.gameHtmlPath}error.html?type=um&lang=${getDefaultLanguage()}`);
}

/** Tells what an error number of the game server means, "m3002", and returns the text. */
export function showErrorMessage(code: string): string {
  const { text, known } = getErrorText(code);
  showNotice({ msg: text, duration: known ? 'normal' : 'slow', class: 'error' });
  return text;
}

/** The text key for a result code of a table, "00-02-008": the code itself, or "errDefault" when it has no text. */
export function serverErrMsgHandle(code: string): string {
  return translate(code) === code ? 'errDefault' : code;
}

/** Posts a request, and reads the answer; undefined when that fails. Unless `silent`, the player is told. */
async function post(endpoint: Endpoint, fields: object, silent = false): Promise<ApiReply | undefined> {
  const warnPlayer = silent ? () => {} : warnUnstable;
  const forTable = endpoint === 'getToken.php';
  const url = (endpoint.startsWith('apis/') ? $app.gameApiServer : $app.gameApiUrl) + endpoint + queryOf(endpoint);
  let timeout: AbortSignal | undefined;
  let reply: Response;
  let text: string;
  try {
    timeout = AbortSignal.timeout(forTable ? TABLE_TOKEN_MS : PATIENCE_MS);
    const body = hasFile(fields) ? filesOf(fields) : formOf(fields);
    // The session travels in the request itself, not in a cookie.
    reply = await fetch(url, { method: 'POST', body, credentials: 'omit', signal: timeout });
    text = await reply.text();
  } catch (error) {
    // Old browsers have no `AbortSignal.timeout`: that is no fault of the network.
    if (!timeout) return silent ? undefined : tellFailure(error);
    // Browsers name the error of a timeout differently, so the signal tells.
    if (forTable && timeout.aborted)
      showNotice({ msg: 'Enter table timeout, please re-enter the table.', duration: 'slow', class: 'warn' });
    else warnPlayer(NO_ANSWER);
    void findOtherLine();
    return undefined;
  }
  if (!reply.ok) {
    warnPlayer(reply.status);
    // A proxy answers so when it gets no proper answer from the service behind it.
    if (reply.status >= 502) void findOtherLine();
    return undefined;
  }
  try {
    const json: unknown = text.trim() ? JSON.parse(text) : null;
    if (typeof json === 'object') return json ?? {};
  } catch {
    // The answer is no JSON.
  }
  warnPlayer(NO_JSON);
  return undefined;
}

const SESSION_IN_QUERY: Endpoint[] = ['sendPWD.php', 'phoneAuthCode.php', 'phoneActive.php'];

function queryOf(endpoint: Endpoint): string {
  return SESSION_IN_QUERY.includes(endpoint) ? `?${formOf({ _sessid: sessionFields()._sessid })}` : '';
}

export function warnUnstable(code: number): void {
  showNotice({ msg: `${translate('Network unstable')} [${code}]`, class: 'warn' });
}

const hasFile = (fields: object) => Object.values(fields).some((value) => value instanceof Blob);

function filesOf(fields: object): FormData {
  const form = new FormData();
  for (const [name, value] of Object.entries(fields))
    form.append(name, value instanceof Blob ? value : String(value ?? ''));
  return form;
}

/**
 * Writes a record as a form: records in it go out as "name[key]", lists as "name[]", lists of records as
 * "name[0][key]".
 */
export function formOf(fields: object): URLSearchParams {
  const form = new URLSearchParams();
  const add = (name: string, value: unknown) => {
    if (typeof value !== 'object' || value === null) {
      form.append(name, String(value ?? ''));
      return;
    }
    const isList = Array.isArray(value);
    for (const [key, item] of Object.entries(value)) {
      const inner = isList && (typeof item !== 'object' || item === null) ? '' : key;
      add(`${name}[${inner}]`, item);
    }
  };
  for (const [name, value] of Object.entries(fields)) add(name, value);
  return form;
}
