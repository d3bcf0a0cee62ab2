import { existsSync, readFileSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import { resolve } from 'node:path';
import compression from 'compression';
import express, { type ErrorRequestHandler, type Express, type Router } from 'express';
import type { ViteDevServer } from 'vite';
import { languageFile } from '../src/lang/files';
import type { Faults } from './faults';
import { pictureSearch } from './pictures';
import { readUpload } from './upload';

export interface Web {
  app: Express;
  close(): Promise<void>;
}

const serviceFolder = import.meta.dirname;
const projectFolder = resolve(serviceFolder, '..');

/** Everything that is asked over HTTP: first trouble that tests order (`faults`), then endpoints, then files. */
export async function createWeb(options: {
  client: 'built' | 'vite' | 'none';
  http: Server;
  faults: Faults;
  api: Router;
}): Promise<Web> {
  const app = express();
  app.disable('x-powered-by');
  // Compresses files, as a host for players would.
  if (options.client === 'built') app.use(compression());
  app.use(options.faults.orders);
  app.use(express.urlencoded({ extended: true, limit: '20mb', parameterLimit: 10000 }));
  app.use(readUpload);
  app.use(options.faults.trouble);
  app.use((_request, response, next) => {
    response.set('Access-Control-Allow-Origin', '*');
    next();
  });
  app.use(options.api);
  app.use(serviceFiles());
  // No page of another site may read what follows: the client, or with Vite the whole project.
  app.use((_request, response, next) => {
    response.removeHeader('Access-Control-Allow-Origin');
    next();
  });

  let vite: ViteDevServer | undefined;
  if (options.client === 'built') {
    if (!existsSync(resolve(projectFolder, 'build/index.html')))
      throw new Error('There is no build/ yet: run "npm run build".');
    app.use('/assets', express.static(resolve(projectFolder, 'build/assets'), { maxAge: '1y', immutable: true }));
    app.use('/dist', express.static(resolve(projectFolder, 'build/dist'), { maxAge: '1h' }));
    app.use(express.static(resolve(projectFolder, 'build')));
  } else if (options.client === 'vite') {
    vite = await openVite(options.http);
    // With RELOAD=0 the open page stays as it is while files change.
    if (process.env.RELOAD === '0') vite.environments.client.hot.send = () => {};
    app.use(vite.middlewares);
  }
  app.use(refuse);

  return {
    app,
    async close() {
      await vite?.close();
    },
  };
}

/**
 * Starts Vite so that no page can end the service: by itself Vite would crash when a socket is asked for at a broken
 * address, or when a page that waits for Vite's return sends nonsense.
 */
async function openVite(http: Server): Promise<ViteDevServer> {
  const vite = await import('vite');
  // Vite's sockets for reloads listen here, on no port of their own.
  const hmrServer = createServer();
  const server = await vite.createServer({
    root: projectFolder,
    appType: 'mpa',
    server: { middlewareMode: true, hmr: { server: hmrServer } },
  });
  http.on('upgrade', (request, tcp, head) => {
    if (request.url?.startsWith('/')) hmrServer.emit('upgrade', request, tcp, head);
    for (const { socket } of server.ws.clients) if (!socket.listenerCount('error')) socket.on('error', () => {});
  });
  return server;
}

/**
 * Answers a request that has failed. Only a fault of the service is written to the console: a request that can't be
 * read, or that ends in the middle because its page was closed, is none.
 */
const refuse: ErrorRequestHandler = (error: Partial<Error & { status: number }>, _request, response, next) => {
  const { status = 500, message } = error;
  if (status >= 500) console.error(error);
  if (response.headersSent) next(error);
  else
    response
      .status(status)
      .type('text')
      .send(status < 500 ? message : 'The service failed.');
};

/** The files that an API host offers besides its endpoints. */
function serviceFiles(): Router {
  const files = express.Router();
  files.get(/\/lang_(\w+)\.json\.js$/, (request, response, next) => {
    const file = languageFile(request.params[0] ?? '');
    if (file) response.type('text/plain').send(file);
    else next();
  });
  files.get('/downloadlink.php', (_request, response) => {
    response.json({ android: '/frame.html?page=android', ios: '/frame.html?page=ios' });
  });
  files.get('/banners/:name.webp', async (request, response, next) => {
    const source = resolve(serviceFolder, 'banners', `${request.params.name}.svg`);
    if (!/^[a-z]+$/.test(request.params.name) || !existsSync(source)) return next();
    response
      .type('webp')
      .set('Cache-Control', 'max-age=3600')
      .send(await paint(readFileSync(source, 'utf8')));
  });
  files.use('/pictures', pictureSearch());
  // Store, events, tutorials and live stream are outside pages. One local page stands for them all, except for the
  // tutorial that tells how to install the client.
  files.get('/frame.html', (_request, response) => response.sendFile(resolve(serviceFolder, 'frame.html')));
  files.get('/mobile/tutorial/app/apps', (_request, response) =>
    response.sendFile(resolve(serviceFolder, 'install.html')),
  );
  files.get('/lib/minigame_lib.js', (_request, response) =>
    response.sendFile(resolve(serviceFolder, 'miniGame/library.js')),
  );
  files.get('/minigame/', (_request, response) => response.sendFile(resolve(serviceFolder, 'miniGame/page.html')));
  // Every server line has the client's pictures below "/app", among them the one by which the line is timed.
  files.use('/app', express.static(resolve(projectFolder, 'public')));
  // The addresses of players' photos and of clubs' emblems begin with "/dist/images".
  files.use('/dist/images', express.static(resolve(projectFolder, 'public/dist/images'), { maxAge: '1h' }));
  return files;
}

/** Draws an SVG as a WebP picture. */
async function paint(svg: string): Promise<Buffer> {
  const { Resvg } = await import('@resvg/resvg-js');
  const font = resolve(projectFolder, 'node_modules/@expo-google-fonts/ubuntu/700Bold/Ubuntu_700Bold.ttf');
  // The picture is wide enough to be sharp on screens with fine pixels, too.
  const fitTo = { mode: 'width', value: 1200 } as const;
  const { default: sharp } = await import('sharp');
  return sharp(new Resvg(svg, { fitTo, font: { loadSystemFonts: false, fontFiles: [font] } }).render().asPng())
    .webp()
    .toBuffer();
}
