/*
 * Drives the payment page through two risky moments: a detour to the cart after choices were made,
 * and a purchase attempted while offline. Both tests reach the page by way of chooseSeat and
 * signIn, and treat a visible total as the sign that it is ready. buy confirms the purchase and
 * returns the body of the order request, which lets the first test compare what is sent with what
 * was tapped.
 */
import type { Page } from '@playwright/test';
import type { OrderRequest, PaymentInfo } from '../src/app/core/records/index.ts';
import { addCard } from './cards';
import { expect, hasRested, signIn, skipOnboarding, test } from './journey';

const BIRTHDAY = 'Geburtstagsgutschein';

/**
 * A payment page that was left can stay in the DOM while hidden, so the filter keeps the locator
 * from matching two at once.
 */
const payment = (page: Page) => page.locator('qz-page-payment').filter({ visible: true });
const total = (page: Page) => payment(page).locator('qz-footer .total');
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap();

test.beforeEach(({ page }) => skipOnboarding(page));

async function chooseSeat(page: Page, performance: string, seat: string): Promise<void> {
  await page.goto(`/reservation/seatplan/${performance}`);
  await page.locator(`#seat_${seat}`).tap();
  await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
}

async function buy(page: Page): Promise<OrderRequest> {
  // The wait starts before the taps, because waitForRequest doesn't see a request that was sent
  // earlier.
  const order = page.waitForRequest('**/startorder');
  await tap(page, 'Jetzt kaufen');
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  return (await order).postDataJSON() as OrderRequest;
}

test('what was chosen at the payment is chosen after a look at the cart', async ({ page }) => {
  // The back end proposes a credit and a donation.
  await page.route('**/isbookable?*', async (route) => {
    const response = await route.fetch();
    const cart = (await response.json()) as PaymentInfo;
    const amounts = [{ amount: 10 }];
    const contributionOption = {
      id: 81,
      inputType: 'BUTTON',
      amounts,
      amountsStartAtZero: true,
      currency: 'EUR',
    };
    // The first existing credit comes preselected. That is why its checkbox is expected to be
    // checked before the test taps it off.
    const selectedCredits = cart.existingCredits?.slice(0, 1);
    await route.fulfill({ response, json: { ...cart, contributionOption, selectedCredits } });
  });
  await chooseSeat(page, '908/90801', '11002');
  await signIn(page);
  await expect(total(page)).toBeVisible();
  // Whoever comes from the cart gets a new page for the payment each time.
  await page.goto('/cart/908/90801');
  await tap(page, 'Weiter zur Zahlung');
  await expect(total(page)).toBeVisible();
  const credit = payment(page).getByRole('checkbox', { name: BIRTHDAY });
  const news = payment(page).getByRole('checkbox', { name: /Newsletter|Neuigkeiten|E-Mail/ });
  await expect(credit).toBeChecked();
  // These steps move the choices away from what the page starts with: credit off, donation zero,
  // newsletter on. A page that fell back to the proposal would then fail the checks in the loop.
  await credit.tap();
  await tap(page, '0 €');
  await news.tap();
  await addCard(page, '4242');
  const sum = await total(page).textContent();

  // The second round proves that the choices also survive on a page that was itself restored. The
  // locators are looked up anew at each use, so they find the current page.
  for (const time of ['first', 'second']) {
    await tap(page, 'Ermäßigung ändern');
    await tap(page, 'Weiter zur Zahlung');
    await expect(total(page), time).toHaveText(sum!);
    await expect(credit).not.toBeChecked();
    await expect(news).toBeChecked();
    await expect(payment(page).getByRole('checkbox', { name: /2040/ })).toBeChecked();
  }
  expect(await buy(page)).toMatchObject({
    sendPartnerNewsletter: true,
    selectedCredits: [],
    creditCardInfo: { newCreditcard: true },
  });
});

test('whoever taps "Purchase" without a network buys with the next tap', async ({
  page,
  context,
  troubles,
}) => {
  await chooseSeat(page, '908/90801', '11002');
  await signIn(page);
  await expect(total(page)).toBeVisible();
  await page.waitForFunction(hasRested);

  await context.setOffline(true);
  await tap(page, 'Jetzt kaufen');
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  await page.locator('ion-alert', { hasText: 'Fehler' }).getByRole('button', { name: 'OK' }).tap();
  await context.setOffline(false);
  await buy(page);
  await expect(page).toHaveURL(/finishedorder/);
  // The offline attempt fails on purpose. The array is emptied in place, so the fixture that holds
  // it sees the change.
  troubles.length = 0;
});
