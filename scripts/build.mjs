/** Makes build/, which any static host can serve. */
import { bake, ensurePackages, run } from './tools.mjs';

ensurePackages();
bake();
run('vite', 'build', '--logLevel', 'warn');
