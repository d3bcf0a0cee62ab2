/** Serves the client and the local game service on one port, and reloads them on change. */
import { bake, ensurePackages, runOn } from './tools.mjs';

ensurePackages();
bake();
runOn('tsx', 'watch', '--clear-screen=false', '--include', 'service/**', 'service/main.ts');
