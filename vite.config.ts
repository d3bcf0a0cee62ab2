import { resolve } from 'node:path';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  // The client may stand in any folder of a host.
  base: './',
  build: {
    // "dist" is taken: the client asks for its pictures and fragments below that path.
    outDir: 'build',
    target: 'es2022',
    chunkSizeWarningLimit: 900,
    rollupOptions: {
      input: { index: resolve('index.html'), error: resolve('error.html'), update: resolve('update.html') },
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
