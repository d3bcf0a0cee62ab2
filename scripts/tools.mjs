/** What the scripts of package.json share. It runs before anything is installed: Node's own modules only. */
import { spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync, mkdirSync, readFileSync } from 'node:fs';
import os from 'node:os';
import { delimiter, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

/** The project's folder. */
export const root = resolve(fileURLToPath(import.meta.url), '../..');

const { engines } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
const [ownMajor, ownMinor] = process.versions.node.split('.').map(Number);
// "^20.19 || >=22.12" stands for 20 from 20.19 on, 22 from 22.12 on, and whatever is newer.
const needed = [...engines.node.matchAll(/(\d+)\.(\d+)/g)].map(([, ...version]) => version.map(Number));
const isFit = needed.some(([major, minor]) => ownMajor === major && ownMinor >= minor) || ownMajor > needed.at(-1)[0];
if (!isFit) {
  console.error(
    `This is Node ${process.versions.node}. ${needed.at(-1).join('.')} or newer is needed: https://nodejs.org`,
  );
  process.exit(1);
}

// As many pictures are drawn at a time as there are cores.
process.env.UV_THREADPOOL_SIZE ??= String(os.availableParallelism());
process.env.PATH = join(root, 'node_modules/.bin') + delimiter + process.env.PATH;

// The packages' cache and temporary files are kept in this folder, if their usual places can't be written to.
for (const [name, folder] of [
  ['npm_config_cache', process.env.npm_config_cache ?? join(os.homedir(), '.npm')],
  ['TMPDIR', os.tmpdir()],
]) {
  if (isWritable(folder)) continue;
  process.env[name] = join(root, '.cache', name);
  mkdirSync(process.env[name], { recursive: true });
}

function isWritable(folder) {
  try {
    mkdirSync(folder, { recursive: true });
    accessSync(folder, constants.W_OK);
    return true;
  } catch {
    return false;
  }
}

/** Runs a command in the project's folder, and returns whether it went well. */
export function attempt(command, ...args) {
  return spawnSync(command, args, { cwd: root, stdio: 'inherit' }).status === 0;
}

/** Like `attempt`, but ends the script after a failure. */
export function run(command, ...args) {
  if (!attempt(command, ...args)) process.exit(1);
}

/** Installs the packages of the lock file, unless they are there. */
export function ensurePackages() {
  if (arePackagesThere()) return;
  console.log('Installing packages …');
  run('npm', 'ci', '--include=dev', '--ignore-scripts');
}

function arePackagesThere() {
  const packagesOf = (file) => JSON.parse(readFileSync(join(root, file), 'utf8')).packages;
  try {
    // The entry without a name is the project itself.
    const { '': _project, ...wanted } = packagesOf('package-lock.json');
    const installed = packagesOf('node_modules/.package-lock.json');
    return Object.entries(wanted).every(
      ([path, { version, optional }]) => optional || installed[path]?.version === version,
    );
  } catch {
    return false;
  }
}

/** Finds a Chromium, or installs it where that is possible. The tests look for its path in CHROMIUM. */
export function ensureBrowser() {
  const path = process.env.CHROMIUM || findBrowser() || installBrowser();
  if (path) process.env.CHROMIUM = path;
  else console.error('The browser tests need Chromium or Chrome: install one, or name its path in CHROMIUM.');
  return Boolean(path);
}

function installBrowser() {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return undefined;
  console.log('Installing Chromium …');
  const quiet = { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } };
  spawnSync('apt-get', ['update', '-qq'], quiet);
  spawnSync('apt-get', ['install', '-y', '-qq', '--no-install-recommends', 'chromium'], quiet);
  return findBrowser();
}

function findBrowser() {
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
  return [
    ...names.flatMap((name) => process.env.PATH.split(delimiter).map((folder) => join(folder, name))),
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  ].find(existsSync);
}

/** Draws the pictures and sounds that changed. */
export function bake(...args) {
  run('tsx', 'art/bake.ts', ...args);
}
