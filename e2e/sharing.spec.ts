import { expect, expectAccessible, skipOnboarding, test } from './journey.ts';

test('a link opens an event, which is shared by another link', async ({ page }) => {
  await skipOnboarding(page);
  // Here the sandbox has what a browser lacks: links that the app makes, and a share sheet.
  await page.goto('/login-link?deeplink_url=performances/1083');
  await page.waitForURL('/app/home/performances/1083');
  const share = page.getByRole('button', { name: 'Event teilen' });
  await share.waitFor();
  await expectAccessible(page);

  const shareSheet = page.waitForEvent('dialog');
  const known = page.waitForResponse(/link\/add$/);
  await share.click({ noWaitAfter: true });
  const dialog = await shareSheet;
  expect(dialog.message()).toMatch(/^Gerade auf Lakmora entdeckt - .*: Schwanensee \| http:/);
  await dialog.accept();
  await known;
  await expect(page.locator('ion-loading, ion-alert')).toHaveCount(0);

  await page.goto(dialog.message().split(' | ')[1]);
  await page.waitForURL(/\/app\/home\/performances\/1083\/\d+$/);
  await expect(page.locator('qz-event-overview h1')).toHaveText('Schwanensee');
});

test('a link opens its page over the home page, however slow the session is', async ({ page }) => {
  await skipOnboarding(page);
  await page.route('**/api/cookie', () => undefined);
  await page.goto('/login-link?deeplink_url=performances/1083&~feature=share-performance');
  await expect(page.locator('qz-event-overview h1')).toHaveText('Schwanensee');
  await page.getByRole('button', { name: 'Zurück' }).click();
  await page.waitForURL('/app/home');
});
