import { availableParallelism } from 'node:os';
import { defineConfig } from 'vitest/config';

/**
 * Runs the built client in a real browser, a few files side by side: without a graphics card each needs several cores.
 */
export default defineConfig({
  test: {
    include: ['e2e/**/*.test.ts'],
    testTimeout: 150_000,
    hookTimeout: 90_000,
    maxWorkers: Math.ceil(availableParallelism() / 3),
  },
});
