/*
 * Opens a package before its sale, when its button merely tells the beginning, then starts the
 * sale and books without a reload.
 */
import { expect, signIn, skipOnboarding, test } from './journey';

test('a package can be booked from the moment on at which its sale begins', async ({ page, sandbox }) => {
  // Before the first page: timers of the real clock would get lost.
  await page.clock.install();
  await skipOnboarding(page);
  await page.goto('/app/home/package/16');
  await page.getByRole('button', { name: /^Buchbar ab/ }).tap();
  await page.locator('ion-alert', { hasText: 'Vorverkauf ab' }).getByRole('button', { name: 'OK' }).tap();

  sandbox.startPackageSale();
  // Runs 31 minutes, firing the timers on the way. The sandbox must have changed before, or they
  // would find the old state.
  await page.clock.runFor('31:00');
  await expect(page.locator('ion-toast', { hasText: 'Der Vorverkauf' })).toBeVisible();
  await page.getByRole('button', { name: 'Paket buchen' }).tap();
  await signIn(page);
  await expect(page.getByRole('heading', { name: 'Anzahl der Personen' })).toBeVisible();
});
