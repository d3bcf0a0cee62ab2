/*
 * Builds the Express router through which the client reaches the service. The modules' endpoints
 * are merged once into one table; each POST is then reduced to a name, checked against the
 * session, passed to its endpoint and answered in JSON. An endpoint refuses by throwing, and one
 * catch turns that into an error reply. The GET routes bypass sessions and serve the addresses of
 * the lines and pictures.
 */
import { type Request, type Response, Router } from 'express';
import type { Endpoint } from '../../src/wire/http';
import { fieldsOf, textsOf } from '../fields';
import { Refusal } from '../refusal';
import { terseReply } from '../terse';
import { type Backend, type Call, type Endpoints, openToGuests } from './call';
import { clubs } from './clubs';
import { news } from './news';
import { ownClub } from './ownClub';
import { payments } from './payments';
import { preferences } from './preferences';
import { profile } from './profile';
import { drawCaptcha, registration } from './registration';
import { session } from './session';
import { statement } from './statement';
import { tables } from './tables';
import { tambola } from './tambola';
import { tournaments } from './tournaments';

const guestEndpoints = new Set<string>(openToGuests);

/**
 * The endpoints at which players log in who come from a partner's site. Each partner has one, named "Login.php" or
 * "RealLogin.php". A token from the partner's site stands for name and password there.
 */
const partnerLogin = /^apis\/\w+\/(Real)?Login\.php$/;

type AnyEndpoint = (call: Call<Endpoint>) => unknown;

/** Makes the router that answers the client's requests, and sends captchas and the photos of players. */
export function createApi(service: Backend): Router {
  // A later module would silently replace an endpoint of the same name from an earlier one.
  const endpoints: Endpoints = {
    ...session(service),
    ...preferences(service),
    ...profile(service),
    ...registration(service),
    ...ownClub(service),
    ...payments(service),
    ...clubs(service),
    ...news(service),
    ...tables(service),
    ...statement(service),
    ...tournaments(service),
    ...tambola(service),
  };
  const { world, ports, hosts } = service;
  const api = Router();

  api.get('/mem/getIniData.php', (request, response) => {
    // Without `hosts`, the client gets the host name it has just used with each port, such as
    // "localhost:8080" and "localhost:8090".
    const lines = hosts ?? ports.map((port) => `${request.hostname}:${port}`);
    response.json({ urls: lines.map((host) => ({ api: host, game: host })) });
  });

  api.get('/captcha/captcha.php', (request, response) => {
    response
      .type('svg')
      .set('Cache-Control', 'no-store')
      .send(drawCaptcha(world, String(request.query._sessid)));
  });
  api.get('/photos/:uid/:name', (request, response, next) => {
    const photo = world.account(request.params.uid)?.photo;
    if (photo) response.type('png').send(photo);
    else next();
  });
  api.get('/images/upload/head/:file', ({ params: { file } }, response, next) => {
    // The file's name begins with the player's uid, up to the first hyphen. The whole name must
    // still match, so the name of a replaced photo finds nothing.
    const photo = world.account(file.split('-')[0])?.livePhoto;
    if (photo?.file === file) response.type('jpeg').send(photo.jpeg);
    else next();
  });

  api.post(['/mem/*path', '/apis/*path'], async (request: Request, response: Response) => {
    const isPartner = partnerLogin.test(request.path.slice(1));
    // "/mem/getMyClubs.php" becomes "getMyClubs.php", while "/apis/ZQK/DepositForm.php" loses only
    // its first slash. The names in `Endpoints` are written the same way.
    const name = isPartner ? 'login.php' : request.path.replace(/^\/(mem\/)?/, '');
    const fields = textsOf(request.body);
    if (isPartner) Object.assign(fields, { acc: fields.token, pwd: fields.token });
    const reply = (said: unknown) => void response.json(world.isTerse ? terseReply(name, said) : said);
    try {
      // Only own keys count: a path such as "/mem/constructor" would otherwise find what every
      // object inherits.
      const answer = Object.hasOwn(endpoints, name) && (endpoints[name as Endpoint] as AnyEndpoint | undefined);
      if (!answer) throw new Refusal(404, `The service has no "${name}".`);
      const sessionId = fields._sessid ?? '';
      const current = world.session(sessionId);
      const account = world.account(current?.uid);
      // A session whose account can't be found counts as logged out, too. Past this check, only
      // endpoints open to guests can meet an undefined account or session.
      if (!guestEndpoints.has(name) && !(current && account)) {
        // 9000 tells the player that another device has taken over.
        reply(world.endOf(sessionId) === 'elsewhere' ? { errCode: 9000, errMsg: '' } : { isLogout: 1 });
        return;
      }
      const record = (field: string) => textsOf(fieldsOf(request.body)[field]);
      // The `await` has to stay inside the `try`, or the rejection of an asynchronous endpoint
      // would miss the catch below.
      reply(await answer({ fields, record, file: response.locals.file, account, session: current } as Call<Endpoint>));
    } catch (error) {
      // A refusal is an expected answer and isn't logged. Anything else is logged here, and the
      // client learns only code 500. These codes travel in the body; the HTTP status stays 200.
      if (!(error instanceof Refusal)) console.error(error);
      const { code, message, more } = error instanceof Refusal ? error : new Refusal(500, 'The service failed.');
      reply({ errCode: code, errMsg: message, ...more });
    }
  });
  return api;
}
