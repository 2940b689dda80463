/*
 * Shares an event, opens the link that was handed over and must arrive at the same event. A second
 * test opens a deep link while the session request stays unanswered.
 */
import { expect, expectAccessible, skipOnboarding, test } from './journey.ts';

test('an event is shared by a link that opens it', async ({ page }) => {
  await skipOnboarding(page);
  await page.goto('/app/home/performances/1083');
  const share = page.getByRole('button', { name: 'Event teilen' });
  await share.waitFor();
  await expectAccessible(page);

  // Stands in for the browser's share sheet, which Chromium has on some systems only.
  const shared = page.evaluate(
    () =>
      new Promise<ShareData>((resolve) => {
        Object.assign(navigator, { share: (data: ShareData) => Promise.resolve(resolve(data)) });
      }),
  );
  // Like the share above, this wait begins before the click, so that a quick answer isn't missed.
  const known = page.waitForResponse(/link\/add$/);
  await share.click();
  const { text = '' } = await shared;
  expect(text).toMatch(/^Gerade auf Lakmora entdeckt - .*: Schwanensee \| http:/);
  await known;
  await expect(page.locator('ion-loading, ion-alert')).toHaveCount(0);

  // The text has the form "title | link", so the second part is the address.
  await page.goto(text.split(' | ')[1]);
  await page.waitForURL(/\/app\/home\/performances\/1083\/\d+$/);
  await expect(page.locator('qz-event-overview h1')).toHaveText('Schwanensee');
});

test('a link opens its page over the home page, however slow the session is', async ({ page }) => {
  await skipOnboarding(page);
  // A handler that neither answers nor continues leaves the request pending for good.
  await page.route('**/api/cookie', () => undefined);
  await page.goto('/login-link?deeplink_url=performances/1083&~feature=share-performance');
  await expect(page.locator('qz-event-overview h1')).toHaveText('Schwanensee');
  await page.getByRole('button', { name: 'Zurück' }).click();
  await page.waitForURL('/app/home');
});
