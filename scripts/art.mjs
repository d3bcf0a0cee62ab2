/** Makes pictures, animations and sounds; with --sheet also contact sheets of all pictures and animations. */
import { bake, ensurePackages } from './tools.mjs';

ensurePackages();
bake(...process.argv.slice(2));
