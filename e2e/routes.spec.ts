/*
 * Checks where addresses lead: old ones must be redirected to the page that took their place, and
 * a ticket must ask for the sign-in first. Both the final address and a visible element are
 * compared, as either alone could be right on the wrong page.
 */
import { expect, signIn, skipOnboarding, test } from './journey';

test.beforeEach(({ page }) => skipOnboarding(page));

test('old addresses still lead to their pages', async ({ page }) => {
  // Each row holds the old address, the new one and an element of its page. So host/11/events ends
  // at app/hosts/host/11, and an unknown address at the home page.
  for (const [old, address, shown] of [
    [
      'performances/901/90101?promotionId=3',
      'app/home/performances/901/90101?promotionId=3',
      'qz-event-page',
    ],
    ['booking/901', 'app/home/booking/901', 'qz-booking-options'],
    ['seatplan/901/90101', 'reservation/seatplan/901/90101', 'qz-seatplan'],
    ['package/13#prices', 'app/home/package/13#prices', 'qz-page-package-info'],
    ['categories/160', 'app/home/categories/160', 'qz-page-category-list'],
    ['host/11/events', 'app/hosts/host/11', 'qz-host-container'],
    ['faq', 'app/home/faq', 'qz-faq'],
    ['privacy', 'app/home/privacy', 'qz-legal'],
    ['community', 'app/community', 'qz-community-page'],
    ['app/rush', 'app/lottery', 'qz-lottery-ticket-list-page'],
    ['app/home/voucherpurchase/44', 'app/home/voucherpurchase', 'qz-page-credit-purchase'],
    ['no/such/page', 'app/home', 'qz-home'],
  ]) {
    await page.goto(`/${old}`);
    await expect(page).toHaveURL(`/${address}`);
    await expect(page.locator(shown)).toBeVisible();
  }
});

test('tickets open after the sign-in, and without it the home page', async ({ page }) => {
  await page.goto('/myticket/6919');
  // Leaving the sign-in must not end on the ticket.
  await page.locator('qz-login').getByRole('button', { name: 'Zurück' }).click();
  await expect(page).toHaveURL('/app/home');

  await page.goto('/myticket/6919');
  await signIn(page);
  await expect(page).toHaveURL('/app/user/ticket-details/6919');
  await expect(page.locator('qz-ticket-details')).toBeVisible();
});
