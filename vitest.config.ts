import { defineConfig } from 'vitest/config';
import { PATIENCE_MS } from './src/testing/patience.ts';

/** What `ng test` has no options for. */
export default defineConfig({
  test: {
    expect: { poll: { timeout: PATIENCE_MS } },
    // Ionic's components share one queue of repaints. A faked frame that never came would stop it for all later specs.
    fakeTimers: { toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] },
    testTimeout: 3 * PATIENCE_MS,
    hookTimeout: PATIENCE_MS,
  },
});
