import { defineConfig } from 'vitest/config';

/** Runs the built client in a real browser, one file after the other: they share the processor with the picture. */
export default defineConfig({
  test: {
    include: ['e2e/**/*.test.ts'],
    testTimeout: 90_000,
    hookTimeout: 90_000,
    fileParallelism: false,
  },
});
