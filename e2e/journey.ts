import { AxeBuilder } from '@axe-core/playwright';
import type { Locator, Page } from '@playwright/test';
import { test as base, expect } from '@playwright/test';
import type { Mail } from '../sandbox/server/mail.ts';
import type { Sandbox } from '../sandbox/server/server.ts';
import { BUILT_APP, startSandbox } from '../sandbox/server/server.ts';
import { PATIENCE_MS } from '../src/testing/patience.ts';

/** The booklet below a ticket comes from its publisher. The sandbox serves one at the app's own address instead. */
const ABOUT_BOOKLET = 'allow-scripts and allow-same-origin';

/** Chromium's remark on a preloaded file that is used late. It only says that the machine is slow. */
const ABOUT_SLOWNESS = 'not used within a few seconds';

/** A journey on which nothing may go wrong unseen: no error or warning in the console, no failed request. */
export const test = base.extend<{
  edition: string;
  habits: string | undefined;
  mails: Mail[];
  sandbox: Sandbox;
  troubles: string[];
}>({
  /** The journeys know this edition's pages and texts, whatever edition the build is for. */
  edition: ['lk', { option: true }],
  /** How the back end writes its answers: the purchases are made both ways. */
  habits: [process.env['HABITS'], { option: true }],
  /** What customers were sent, the latest last. */
  // eslint-disable-next-line no-empty-pattern -- Playwright reads what a fixture needs from its parameter.
  mails: async ({}, use) => use([]),
  /** Each journey has a sandbox of its own: no other takes its seats or changes its account. */
  sandbox: async ({ edition, habits, mails }, use) => {
    const sandbox = await startSandbox({
      port: 0,
      appDirectory: BUILT_APP,
      edition,
      habits,
      sendMail: (mail) => mails.push(mail),
    });
    await use(sandbox);
    await sandbox.close();
  },
  baseURL: ({ sandbox }, use) => use(sandbox.address),
  /** On a busy machine Chromium may forget the journey's language when a page loads, so each page is told anew. */
  page: async ({ page, locale }, use) => {
    await page.addInitScript((language) => {
      const device = Intl.DateTimeFormat().resolvedOptions();
      const options = { ...device, locale: language ?? device.locale };
      Intl.DateTimeFormat.prototype.resolvedOptions = () => options;
    }, locale);
    await use(page);
  },
  /** A journey that causes errors on purpose empties this list. */
  troubles: [
    async ({ page }, use) => {
      const troubles: string[] = [];
      page.on('console', (message) => {
        const isTrouble = ['error', 'warning'].includes(message.type());
        const isHarmless = [ABOUT_BOOKLET, ABOUT_SLOWNESS].some((remark) => message.text().includes(remark));
        if (isTrouble && !isHarmless) troubles.push(message.text());
      });
      page.on('pageerror', (error) => troubles.push(error.message));
      page.on('response', (response) => {
        if (response.status() >= 400) troubles.push(`${response.status()} ${response.url()}`);
      });
      await use(troubles);
      expect(troubles).toEqual([]);
    },
    { auto: true },
  ],
});

export { expect };

const WCAG_22_AA = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'];

/** Lets axe look at the screen. What is just fading in is too pale for it, so it looks until the screen has settled. */
export async function expectAccessible(page: Page): Promise<void> {
  // The legacy mode spares a second browser tab for every look.
  const axe = new AxeBuilder({ page }).setLegacyMode().options({
    runOnly: WCAG_22_AA,
    resultTypes: ['violations'],
    rules: {
      // Like a native app, ours forbids zooming the page.
      'meta-viewport': { enabled: false },
      // One of axe's experimental rules, which are off unless named.
      'label-content-name-mismatch': { enabled: true },
    },
  });
  await expect(async () => {
    const { violations } = await axe.analyze();
    const findings = violations.flatMap(({ id, nodes }) =>
      nodes.map(({ target }) => `${id}: ${target.join(' ')}`),
    );
    expect(findings).toEqual([]);
  }).toPass({ timeout: 3 * PATIENCE_MS });
}

/** Opens the app for the first time and leaves the onboarding, which then stays away. */
export async function skipOnboarding(page: Page): Promise<void> {
  await page.goto('/');
  await page.getByRole('button', { name: 'Überspringen' }).first().click();
  await page.waitForURL('/app/home');
}

/** Signs in, by default as the demo member, in a login modal that is already open. */
export async function signIn(page: Page, address = 'demo@lakmora.example'): Promise<void> {
  await page.getByRole('textbox', { name: 'E-Mail *' }).fill(address);
  await page.getByRole('button', { name: 'Weiter' }).click();
  await page.getByLabel('Passwort *').fill('Lampenfieber1');
  await page.getByRole('button', { name: 'Anmelden', exact: true }).click();
}

/** Opens an address above the page that is open, as a link in one of the app's texts does. */
export async function follow(page: Page, address: string): Promise<void> {
  await page.evaluate((url) => {
    const link = document.body.appendChild(document.createElement('a'));
    link.href = url;
    link.click();
    link.remove();
  }, address);
}

/** Whether the app has loaded what it wants to have at hand. It pauses for three seconds before the last part. */
export function hasRested(): boolean {
  const ends = performance
    .getEntriesByType('resource')
    .map(({ startTime, duration }) => startTime + duration);
  return performance.now() - Math.max(...ends) > 10_000;
}

/** Opens a card of the booking options. Before it has unfolded, a tap can miss its button. */
export async function unfold(card: Locator): Promise<void> {
  await card.locator('ion-item').first().tap();
  await expect(card).toHaveClass(/accordion-expanded/);
}
