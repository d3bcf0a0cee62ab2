import { resolve } from 'node:path';
import type { CSSOptions, Rolldown } from 'vite';
import { defineConfig } from 'vitest/config';
import project from './package.json' with { type: 'json' };

export default defineConfig({
  // The client may stand in any folder of a host.
  base: './',
  build: {
    // "dist" is taken: the client asks for its pictures and fragments below that path.
    outDir: 'build',
    target: project.browserslist.map((browser) => browser.replace(' ', '')),
    modulePreload: { polyfill: false },
    chunkSizeWarningLimit: 900,
    rollupOptions: {
      input: { index: resolve('index.html'), error: resolve('error.html'), update: resolve('update.html') },
      output: { codeSplitting: { groups: stages() } },
    },
  },
  css: { postcss: growingSizes() },
  optimizeDeps: {
    include: ['pixi.js', 'socket.io-client', 'big.js', 'bootstrap', '@noble/hashes/sha2.js'],
  },
  test: {
    environment: 'happy-dom',
    include: ['{src,service,art}/**/*.test.ts'],
    setupFiles: 'scripts/testPage.ts',
    // Whole rounds are played, on slow machines too.
    testTimeout: 90_000,
  },
});

/**
 * The modules that every player needs, grouped into one file for each stage of his way. Left to itself, the bundler
 * makes a file of each module that two games share, and a slow line waits for each of them.
 */
function stages(): Rolldown.CodeSplittingGroup[] {
  // The modules with which each group begins; it takes in all that they import.
  const firstModules = {
    // This group comes first, since a module belongs to the first group that needs it. In the group of the start, these
    // modules would bring the whole start into the pages that stand alone, and run it.
    notice: ['src/noticePage.ts', 'src/app/start/download.ts'],
    start: ['src/main.ts'],
    lobby: ['src/pages.ts'],
    tables: ['src/ingame/index.ts', 'src/ingame/table/SeatedTable.ts'],
  };
  return Object.entries(firstModules).map(([name, paths]) => ({
    name,
    test: (id) => paths.some((path) => id === resolve(path)),
  }));
}

/**
 * Turns the pixels of a phone, in which our style sheets are written, into rem: so a page grows as a whole with its
 * letters, which `tokens.css` makes larger on large screens. What is below 4 px is a line, and stays sharp in whole
 * pixels.
 */
function growingSizes(): CSSOptions['postcss'] {
  const inRem = (value: string) =>
    value.replace(/"[^"]*"|url\([^")]*\)|(\d*\.?\d+)px\b/g, (found, px) => (px >= 4 ? `${px / 16}rem` : found));
  return {
    plugins: [
      {
        postcssPlugin: 'growingSizes',
        Declaration(declaration) {
          if (!declaration.source?.input.file?.includes('node_modules')) declaration.value = inRem(declaration.value);
        },
        AtRule: {
          container(rule) {
            rule.params = inRem(rule.params);
          },
        },
      },
    ],
  };
}
