import type { Page } from '@playwright/test';
import { findChromium } from '../scripts/chromium.ts';
import { PATIENCE_MS } from '../src/testing/patience.ts';
import { expect, follow, signIn, skipOnboarding, test } from './journey';

const DEMO = 'demo@lakmora.example';

async function openProfile(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'Profil' }).tap();
}

async function signInOnProfile(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Anmelden oder registrieren' }).tap();
  await signIn(page);
  await expect(page.getByText(DEMO)).toBeVisible();
}

/** Opens a login link in the running app, as a tap in a mail does on a phone. */
async function openLoginLink(page: Page, email: string): Promise<void> {
  const fields = { token: 'sandbox-secure', clienttoken: 'sandbox-client', email };
  await page.evaluate(`Object.assign(link, { '+clicked_branch_link': true }, ${JSON.stringify(fields)})`);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
}

/** As everywhere but in a Chromium that is driven by a script, "back" may show a page just as it was left. */
test.use({
  launchOptions: {
    executablePath: findChromium(),
    ignoreDefaultArgs: ['--disable-back-forward-cache'],
  },
});

test.beforeEach(({ page }) => skipOnboarding(page));

test('a login link for somebody else leaves nothing of the customer, in no window', async ({
  page,
  troubles,
}) => {
  await follow(page, '/reservation/seatplan/908/90801');
  await page.locator('#seat_11002').tap();
  await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
  await signIn(page);
  await expect(page.getByText('Geburtstagsgutschein')).toBeVisible();
  const other = await page.context().newPage();
  await other.goto('/app/user/profile');
  await expect(other.getByRole('textbox', { name: 'E-Mail' })).toHaveValue(DEMO);

  await openLoginLink(page, 'neu@lakmora.example');
  const question = page.getByRole('alertdialog', { name: 'Mit diesem Link anmelden?' });
  await expect(question).toContainText('mit einem anderen Konto');
  await question.getByRole('button', { name: 'Anmelden' }).tap();
  await expect(page).toHaveURL('/app/home');
  await expect(page.locator('qz-page-payment')).toHaveCount(0);
  await openProfile(page);
  await expect(page.getByText('neu@lakmora.example')).toBeVisible();
  // What was still on its way for the customer is refused once they have signed out.
  troubles.length = 0;
  await expect(page.getByText('Es sind keine Kreditkartendaten verfügbar.')).toBeVisible();
  // The other window goes home. If a refused call has told it first, it opens its page for the next customer.
  await expect(async () => {
    if (await other.getByRole('textbox', { name: 'E-Mail' }).count()) {
      expect(await other.getByRole('textbox', { name: 'E-Mail' }).inputValue()).toBe('neu@lakmora.example');
    } else {
      expect(other.url()).toMatch(/\/app\/home$/);
    }
  }).toPass({ timeout: 3 * PATIENCE_MS });
});

for (const when of ['before a start', 'under an open page']) {
  test(`a session that has ended elsewhere ${when} asks for the login there`, async ({ page, troubles }) => {
    const email = page.locator('qz-profile').getByRole('textbox', { name: 'E-Mail' });
    await openProfile(page);
    const login = page.waitForRequest(/\/login$/);
    await signInOnProfile(page);
    const request = await login;
    if (when === 'under an open page') {
      await page.getByText('Profil bearbeiten').tap();
      await email.fill('andere@lakmora.example');
    }
    const headers = await request.allHeaders();
    await page.request.get(request.url().replace(/login$/, 'logout'), { headers });

    if (when === 'before a start') await page.goto('/app/user/profile');
    else await page.getByRole('button', { name: 'Speichern' }).tap();
    // The profile has a field for the address, too.
    await expect(page.locator('qz-login')).toBeVisible();
    await signIn(page);
    // What the page asks before the session has answered is refused.
    troubles.length = 0;
    await expect(email).toHaveValue(DEMO);
  });
}

test('"back" shows nothing of a customer who has signed out', async ({ page, troubles }) => {
  await openProfile(page);
  await signInOnProfile(page);
  await page.getByText('Abmelden', { exact: true }).tap();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Ja' }).tap();
  await expect(page.getByText('Willkommen, was')).toBeVisible();
  // Playwright doesn't see the end of a navigation to a page that was kept.
  await page.evaluate(() => history.back());
  await expect(page.getByRole('button', { name: 'Anmelden oder registrieren' })).toBeVisible();
  // The page that was kept asks for its customer once more before it is loaded anew.
  troubles.length = 0;
});
