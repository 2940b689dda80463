/*
 * One voucher is followed from its purchase to its use, through two accounts. The demo member buys
 * it, and its code is taken from the mail that the `mails` fixture has caught. Another member then
 * redeems that code and pays for a ticket with it. The three steps share page and mails, and each
 * needs the one before.
 */
import type { Page } from '@playwright/test';
import { expect, expectAccessible, signIn, skipOnboarding, test } from './journey';

/**
 * The pattern finds any caption on the payment page that ends in a small "kaufen". The wait for
 * the last page lets callers look at mails or credits right afterwards.
 */
async function buy(page: Page): Promise<void> {
  await page
    .locator('qz-page-payment')
    .getByRole('button', { name: /kaufen$/ })
    .tap();
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  await page.waitForURL(/\/finishedorder/);
}

/**
 * Leaves the outcome to the caller, who sends the same code twice and expects different answers.
 */
async function redeem(page: Page, code: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Code eingeben' }).fill(code);
  await page.getByRole('button', { name: 'Einlösen' }).tap();
}

test('a visitor gives a voucher, and it takes a friend to the opera', async ({ page, mails, troubles }) => {
  test.slow();
  await skipOnboarding(page);

  await test.step('bought, with a sign-in and second thoughts on the way', async () => {
    await page.goto('/app/user/voucherpurchase');
    await page.getByRole('radio', { name: 'Geschenk zum Geburtstag' }).tap();
    await page.getByRole('button', { name: '100 €' }).tap();
    await expectAccessible(page);
    // Two quick clicks must open the payment only once: if a second payment page lay beneath, the
    // check after `goBack` would still find it.
    await page.getByRole('button', { name: 'Kaufen' }).dblclick();
    await signIn(page);
    await page.waitForURL('/payment/checkout');
    await page.goBack();
    await expect(page.locator('qz-page-payment')).toHaveCount(0);
    await page.goForward();
    await page.locator('qz-page-payment qz-back-button').tap();
    await expect(page.locator('qz-page-payment')).toHaveCount(0);
    await expect(page).toHaveURL('/app/user/voucherpurchase');
    // `buy` looks for its button on the payment page, so going back has to bring that page up
    // again, even after it was left by its own back button.
    await page.goBack();
    await buy(page);
    // All the going back and forth has led to a single order, and the code is read from this one
    // mail later on.
    expect(mails).toHaveLength(1);

    await page.getByRole('button', { name: 'Weiter stöbern' }).tap();
    await page.waitForURL('/app/user');
    // Once the order is finished, back has to lead to the voucher form and not into the payment
    // again.
    await page.evaluate(() => history.back());
    await page.waitForURL('/app/user/voucherpurchase');
  });

  await test.step('redeemed by somebody else, once', async () => {
    await page.goto('/app/user');
    // Signs the buyer out, so that the sign-in below can be somebody else's.
    await page.locator('qz-user-account-overview').getByRole('button').tap();
    await page.locator('ion-alert').getByRole('button', { name: 'Ja' }).tap();
    await page.waitForURL('/app/home');
    await page.goto('/app/user/voucherredeem');
    await signIn(page, 'mika@lakmora.example');
    await expect(page.getByText('Du hast derzeit kein Guthaben.')).toBeVisible();
    await expectAccessible(page);

    // The code is the first run of 16 capital hexadecimal digits in the mail. Without one, `exec`
    // returns null and the test stops here.
    const [code] = /[0-9A-F]{16}/.exec(mails[0].text)!;
    await redeem(page, code);
    await expect(page.locator('qz-credit')).toContainText('100,00 €');
    // The same code again: the app has to answer with an alert, and there must still be one
    // credit, not two.
    await redeem(page, code);
    await page.locator('ion-alert').getByRole('button', { name: 'OK' }).tap();
    await expect(page.locator('qz-credit')).toHaveCount(1);
  });

  await test.step('spent on a ticket', async () => {
    await page.goto('/reservation/seatplan/927/92701');
    await page.locator('#seat_10101').tap();
    await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
    await page.getByRole('checkbox', { name: 'Geschenk zum Geburtstag' }).tap();
    await expect(page.locator('qz-page-payment qz-footer')).toContainText('0,00 €');
    await buy(page);
    await page.goto('/app/user/voucherredeem');
    // The seat costs 58,00 €, which the voucher covers in full: 100,00 − 58,00 = 42,00 € are left.
    await expect(page.locator('qz-credit')).toContainText('42,00 €');
  });

  // The second redemption.
  troubles.splice(0, Infinity, ...troubles.filter((trouble) => !trouble.includes('400')));
});
