import type { Page } from '@playwright/test';
import { expect, signIn, skipOnboarding, test } from './journey';

test.beforeEach(({ page }) => skipOnboarding(page));

/** With the demo member's own card. */
async function pay(page: Page): Promise<void> {
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await page.locator('qz-page-payment').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
}

test('whoever lacks a membership for the friends’ seats buys it, and comes out at these seats', async ({
  page,
}) => {
  await page.goto('/app/home/booking/919/91901');
  const seats = page.locator('qz-booking-options ion-accordion', { hasText: 'Freundeskreis' });
  await seats.locator('ion-item').first().tap();
  await seats.getByRole('button', { name: 'Tickets wählen' }).tap();
  await signIn(page);

  const steps = page.locator('qz-subscription-info li');
  await expect(steps.first().locator('ion-button')).toContainText('bereits registriert');
  // Each second tap must lead nowhere else.
  await steps.last().getByRole('button').dblclick();
  await page.getByRole('button', { name: 'Jetzt verlängern' }).dblclick();
  await expect(page).toHaveURL('/payment/checkout/940/94001');
  await pay(page);
  await page.getByRole('button', { name: 'Jetzt loslegen' }).dblclick();

  await expect(page).toHaveURL('/app/home/booking/919/91901');
  await seats.getByRole('button', { name: 'Tickets wählen' }).tap();
  await expect(page).toHaveURL('/reservation/seatplan/919/91901?promotionId=65&quotaId=71');
});
