/** Measures the built client in a browser and prints one table. What it says is for people to judge. */
import { join } from 'node:path';
import { bake, ensureBrowser, ensurePackages, root, run } from './tools.mjs';

ensurePackages();
if (!ensureBrowser()) process.exit(1);
bake();
run('vite', 'build', '--logLevel', 'warn');
console.log('Measuring takes some seven minutes, and a machine with nothing else to do.');
const { runnerImport } = await import('vite');
await runnerImport(join(root, 'e2e/bench.ts'));
