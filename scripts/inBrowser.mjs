/** Builds the client and runs a script of e2e/ against it: `npm run bench`, `npm run pictures`. */
import { join } from 'node:path';
import { bake, ensureBrowser, ensurePackages, root, run } from './tools.mjs';

ensurePackages();
if (!ensureBrowser()) process.exit(1);
bake();
run('vite', 'build', '--logLevel', 'warn');
// Without its name, the script finds its own arguments where it looks for them.
const [script] = process.argv.splice(2, 1);
const { runnerImport } = await import('vite');
await runnerImport(join(root, 'e2e', script));
