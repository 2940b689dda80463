/*
 * Buys a ticket in the edition glimmer and follows the total while the donation changes, up to the
 * address of the finished order, which must name the donation's option.
 */
import { expect, expectAccessible, signIn, test } from './journey';

test.describe('in the edition glimmer', () => {
  test.use({ edition: 'glimmer' });

  test('somebody buys a ticket, and gives something with it', async ({ page }) => {
    await page.goto('/reservation/seatplan/901/90101');
    await page.locator('#seat_1-1-9').tap();
    await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
    await signIn(page);

    const total = page.locator('qz-cart .total');
    await expect(total).toContainText('150,00 €');
    await expectAccessible(page);
    await page.getByRole('button', { name: '25 €' }).tap();
    await expect(total).toContainText('175,00 €');
    // Switching to a free amount drops the 25 € chosen before: 150 + 25 = 175, then 150 again, and
    // 157 once 7 is typed.
    await page.getByRole('button', { name: 'Anderer Betrag' }).tap();
    await expect(total).toContainText('150,00 €');
    // The tap on the label puts the focus into the field; keyboard.type sends its keys to whatever
    // has the focus.
    await page.locator('qz-currency-number-input label').tap();
    await page.keyboard.type('7');
    await expect(total).toContainText('157,00 €');

    await page.getByRole('button', { name: 'Jetzt kaufen' }).tap();
    await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
    await expect(page).toHaveURL(/\/finishedorder\?.*contributionOptionIds=81/);
  });
});
