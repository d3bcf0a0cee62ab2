/** Bakes pictures and sounds; with --sheet also contact sheets that show every frame. */
import { bake, ensurePackages } from './tools.mjs';

ensurePackages();
bake(...process.argv.slice(2));
