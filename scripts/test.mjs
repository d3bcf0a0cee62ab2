/** Everything that must hold before a change lands: lint, types, units, and the built client in a browser. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { bake, ensureBrowser, ensurePackages, root, run } from './tools.mjs';

ensurePackages();
ensureBrowser();
run('biome', 'check', '.');
run('tsc', '--noEmit');
bake();
run('vitest', 'run', '--reporter=default', '--reporter=json', '--outputFile.json=.cache/unit.json');
run('vite', 'build', '--logLevel', 'warn');
run(
  'vitest',
  'run',
  '--config',
  'e2e/vitest.config.ts',
  '--reporter=default',
  '--reporter=json',
  '--outputFile.json=.cache/browser.json',
);

const results = ['unit', 'browser'].map((name) => JSON.parse(readFileSync(join(root, `.cache/${name}.json`), 'utf8')));
const sum = (key) => results.reduce((total, result) => total + result[key], 0);
console.log(`${sum('numPassedTests')} passed, ${sum('numFailedTests')} failed`);
