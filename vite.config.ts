import { resolve } from 'node:path';
import type { Rolldown } from 'vite';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  // The client may stand in any folder of a host.
  base: './',
  build: {
    // "dist" is taken: the client asks for its pictures and fragments below that path.
    outDir: 'build',
    target: 'es2022',
    modulePreload: { polyfill: false },
    chunkSizeWarningLimit: 900,
    rollupOptions: {
      input: { index: resolve('index.html'), error: resolve('error.html'), update: resolve('update.html') },
      output: { codeSplitting: { groups: stages() } },
    },
  },
  optimizeDeps: {
    include: ['pixi.js', 'socket.io-client', 'big.js', 'bootstrap', '@noble/hashes/sha2.js'],
  },
  test: {
    environment: 'happy-dom',
    include: ['{src,service,art}/**/*.test.ts'],
    // Whole rounds are played, on slow machines too.
    testTimeout: 30_000,
  },
});

/**
 * What every player needs comes in one file for each stage of his way. Left to itself, the bundler makes a file of each
 * module that two games share, and a slow line waits for each of them.
 */
function stages(): Rolldown.CodeSplittingGroup[] {
  const firstModules = {
    notice: ['src/noticePage.ts'],
    start: ['src/main.ts'],
    lobby: ['src/pages.ts'],
    tables: ['src/ingame/index.ts', 'src/ingame/table/SeatedTable.ts'],
  };
  return Object.entries(firstModules).map(([name, paths]) => ({
    name,
    test: (id) => paths.some((path) => id === resolve(path)),
  }));
}
