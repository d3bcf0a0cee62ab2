/** What the scripts of package.json share. It runs before anything is installed: Node's own modules only. */
import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { delimiter, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = resolve(fileURLToPath(import.meta.url), '../..');
const cache = join(root, '.cache');

/** Runs a command in the project's folder and ends the script when it fails. */
export function run(command, ...args) {
  const { status } = spawnSync(command, args, { cwd: root, stdio: 'inherit', env });
  if (status !== 0) process.exit(status ?? 1);
}

/** The same without waiting; Ctrl+C reaches both. */
export function runOn(command, ...args) {
  const child = spawn(command, args, { cwd: root, stdio: 'inherit', env });
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => child.kill(signal));
  child.on('exit', (code) => process.exit(code ?? 0));
}

// As many pictures are drawn at a time as there are cores.
const env = {
  UV_THREADPOOL_SIZE: String(availableParallelism()),
  ...process.env,
  PATH: join(root, 'node_modules/.bin') + delimiter + process.env.PATH,
};

/** Installs the packages of the lock file, when they are not there yet. */
export function ensurePackages() {
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex');
  const stamp = join(cache, 'packages');
  if (existsSync(join(root, 'node_modules')) && existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return;
  console.log('Installing packages …');
  run('npm', 'ci');
  mkdirSync(cache, { recursive: true });
  writeFileSync(stamp, wanted);
}

/** The path of a Chromium: from CHROMIUM, the PATH, or installed now where that is possible. */
export function ensureBrowser() {
  const find = () => {
    if (process.env.CHROMIUM) return process.env.CHROMIUM;
    for (const name of ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'])
      for (const folder of (process.env.PATH ?? '').split(delimiter))
        if (existsSync(join(folder, name))) return join(folder, name);
    const mac = '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome';
    return existsSync(mac) ? mac : undefined;
  };
  let path = find();
  if (!path && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium for the browser tests …');
    const quiet = {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    };
    spawnSync('apt-get', ['update', '-qq'], quiet);
    spawnSync('apt-get', ['install', '-y', '-qq', '--no-install-recommends', 'chromium'], quiet);
    path = find();
  }
  if (!path) {
    console.error('The browser tests need Chromium or Chrome: install one, or name its path in CHROMIUM.');
    process.exit(1);
  }
  process.env.CHROMIUM = path;
  env.CHROMIUM = path;
  return path;
}

/** Draws the pictures and sounds that changed. */
export function bake(...args) {
  run('tsx', 'art/bake.ts', ...args);
}
