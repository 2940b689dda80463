import type { Page } from '@playwright/test';
import { test as base } from '@playwright/test';
import { BUILT_APP, startSandbox } from '../sandbox/server/server.ts';

/** A journey on which nothing may go wrong unseen: no error or warning in the console, no failed request. */
export const test = base.extend<{ troubles: string[] }>({
  /** Each journey has a sandbox of its own: no other takes its seats or changes its account. */
  // eslint-disable-next-line no-empty-pattern -- Playwright reads a fixture's needs from this pattern.
  baseURL: async ({}, use) => {
    const sandbox = await startSandbox({ port: 0, appDirectory: BUILT_APP });
    await use(sandbox.address);
    await sandbox.close();
  },
  /** A journey that causes errors on purpose empties this list. */
  troubles: [
    async ({ page }, use) => {
      const troubles: string[] = [];
      page.on('console', (message) => {
        if (['error', 'warning'].includes(message.type())) troubles.push(message.text());
      });
      page.on('pageerror', (error) => troubles.push(error.message));
      page.on('response', (response) => {
        if (response.status() >= 400) troubles.push(`${response.status()} ${response.url()}`);
      });
      await use(troubles);
      base.expect(troubles).toEqual([]);
    },
    { auto: true },
  ],
});

export { expect } from '@playwright/test';

/** Opens the app for the first time and leaves the onboarding, which then stays away. */
export async function skipOnboarding(page: Page): Promise<void> {
  await page.goto('/');
  await page.getByRole('button', { name: 'Überspringen' }).first().click();
  await page.waitForURL('/app/home');
}

/** Signs in as the demo member, in a login modal that is already open. */
export async function signIn(page: Page): Promise<void> {
  await page.getByRole('textbox', { name: 'E-Mail *' }).fill('demo@lakmora.example');
  await page.getByRole('button', { name: 'Weiter' }).click();
  await page.getByLabel('Passwort *').fill('Lampenfieber1');
  await page.getByRole('button', { name: 'Anmelden', exact: true }).click();
}
