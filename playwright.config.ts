import { defineConfig } from '@playwright/test';
import { findChromium } from './scripts/chromium.ts';
import { PATIENCE_MS } from './src/testing/patience.ts';

/** Journeys through the built app on a phone, each against a sandbox of its own. */
export default defineConfig<{ habits?: string }>({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  reporter: 'list',
  expect: { timeout: PATIENCE_MS },
  timeout: 9 * PATIENCE_MS,
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'de-DE',
    timezoneId: 'Europe/Vienna',
    // A trace costs a journey half as much time again: `--trace on` records one.
    screenshot: 'only-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
  projects: [
    { name: 'journeys' },
    // Every kind of purchase, once more from a back end with other habits.
    {
      name: 'another back end',
      testMatch: /\/(lottery|memberships|packages|payment|vouchers)\.spec/,
      use: { habits: 'other' },
    },
  ],
});
