import { defineConfig } from 'vitest/config';
import { PATIENCE_MS } from './src/testing/patience.ts';

/** What `ng test` has no options for. */
export default defineConfig({
  test: {
    expect: { poll: { timeout: PATIENCE_MS } },
    testTimeout: 3 * PATIENCE_MS,
    hookTimeout: PATIENCE_MS,
  },
});
