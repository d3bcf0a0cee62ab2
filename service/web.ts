import { existsSync } from 'node:fs';
import type { Server } from 'node:http';
import { resolve } from 'node:path';
import express, { type Express, type Router } from 'express';
import type { ViteDevServer } from 'vite';
import { localSettings } from './settings';

export interface Web {
  app: Express;
  close(): Promise<void>;
}

const root = resolve(import.meta.dirname, '..');

/** Everything that is asked over HTTP: the endpoints first, then the files of the client. */
export async function createWeb(options: {
  client: 'built' | 'vite' | 'none';
  http: Server;
  faults: Router;
  api: Router;
}): Promise<Web> {
  const app = express();
  app.disable('x-powered-by');
  app.use(options.faults);
  app.use((_request, response, next) => {
    response.set('Access-Control-Allow-Origin', '*');
    next();
  });
  app.use(options.api);

  app.get(['/build_settings', '/build_settings.js'], (request, response) => {
    const settings = localSettings(`${request.protocol}://${request.get('host')}`);
    response
      .type('js')
      .set('Cache-Control', 'no-store')
      .send(`window.BUILD_SETTINGS = ${JSON.stringify(settings)};\n`);
  });
  app.get('/outside', (_request, response) => response.sendFile(resolve(import.meta.dirname, 'outside.html')));
  // The same files as another line's host offers them.
  app.use('/app', express.static(resolve(root, 'public')));
  app.use(express.static(resolve(import.meta.dirname, 'public')));

  let vite: ViteDevServer | undefined;
  if (options.client === 'built') {
    if (!existsSync(resolve(root, 'build/index.html'))) throw new Error('There is no build/ yet: run "npm run build".');
    app.use(express.static(resolve(root, 'build')));
  } else if (options.client === 'vite') {
    const { createServer } = await import('vite');
    vite = await createServer({
      root,
      appType: 'mpa',
      server: { middlewareMode: true, hmr: { server: options.http } },
    });
    app.use(vite.middlewares);
  }

  return {
    app,
    async close() {
      await vite?.close();
    },
  };
}
