/*
 * Follows an invitation between two browser contexts that share one sandbox. The member takes a
 * link out of the share dialog, the newcomer opens it, registers, finds a credit and buys tickets
 * with it, and then the member finds a credit too. Each step builds on the state the one before
 * has left, so their order can't change. A second, shorter journey registers on the voucher page
 * and types in a prepared code instead of following a link.
 */
import { READY_INVITATION } from '../sandbox/community/short-links.ts';
import { expect, expectAccessible, signIn, skipOnboarding, test } from './journey.ts';

test('an invitation brings a friend to the opera, and a credit to both', async ({
  page,
  browser,
  baseURL,
}) => {
  test.slow();
  // Filled by the first step and opened by the second, so it lives outside both.
  let invitation = '';

  await test.step('sent', async () => {
    await skipOnboarding(page);
    await page.goto('/app/user/referral');
    await signIn(page);
    const code = page.getByRole('button', { name: /^REF-\w+ Kopieren$/ });
    await code.waitFor();
    await expectAccessible(page);
    // A browser without a share sheet offers the text in a dialog, which holds up the tap that opens it.
    await page.evaluate(() => Object.assign(navigator, { share: undefined }));
    // The wait begins before the tap. Without a listener Playwright dismisses a dialog by itself,
    // and its text would be lost.
    const shareSheet = page.waitForEvent('dialog');
    // Kept as a promise and awaited only after the dialog has been accepted. Awaited here, the
    // click and the dialog would wait for each other.
    const tap = page.locator('qz-page-referral').getByRole('button', { name: 'Freunde einladen' }).click();
    const dialog = await shareSheet;
    expect(dialog.defaultValue()).toContain('Ilva hat dich zu Lakmora eingeladen');
    // The link runs from http to the next white space in the prefilled text.
    [invitation] = /http\S+/.exec(dialog.defaultValue())!;
    await dialog.accept();
    await tap;
    await expect(page.locator('ion-loading')).toHaveCount(0);
  });

  // A new context shares no cookies or storage with the member's, so the friend arrives as a
  // stranger.
  const friend = await browser.newContext({ baseURL, locale: 'de-DE', hasTouch: true });
  const phone = await friend.newPage();

  await test.step('followed by a newcomer, after the onboarding', async () => {
    // The onboarding stays while the feed is loaded behind it.
    const feed = phone.waitForResponse(/queryitem/);
    await phone.goto(invitation);
    await feed;
    await phone.getByRole('button', { name: 'Überspringen' }).first().click();
    // The invitation has to survive the onboarding: skipping it leads here, and not to the home
    // page as in skipOnboarding.
    await phone.waitForURL('/referrallandingpage');
    await expect(phone.getByText('Einladung von Ilva Amselgrund')).toBeVisible();
    await expectAccessible(phone);
  });

  await test.step('worth a credit after the registration', async () => {
    // The phone may have closed the app meanwhile.
    await phone.reload();
    // The double click must open one registration only. With two forms the next lookup would match
    // two fields, which Playwright refuses to fill.
    await phone.getByRole('button', { name: 'Registrieren und Gutschein sichern' }).dblclick();
    await phone.getByRole('textbox', { name: 'E-Mail *' }).fill('nora.winterhall@lakmora.example');
    await phone.getByRole('button', { name: 'Weiter' }).click();
    await phone.getByLabel('Passwort *', { exact: true }).fill('Lampenfieber1');
    await phone.getByLabel('Passwort wiederholen *').fill('Lampenfieber1');
    await phone.locator('qz-login').getByRole('button', { name: 'Registrieren' }).click();
    const welcome = phone.getByRole('alertdialog', { name: 'Willkommen' });
    await welcome.getByRole('button', { name: 'OK' }).click();
    await phone.waitForURL('/app/home');
    await phone.goto('/app/user/voucherredeem');
    await expect(phone.locator('qz-credit')).toContainText('Willkommensbonus von Ilva Amselgrund');
  });

  await test.step('which pays for the first tickets by itself', async () => {
    await phone.goto('/reservation/seatplan/927/92701');
    await phone.locator('#seat_10101').click();
    const goOn = phone.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' });
    await goOn.click();
    // The sandbox takes that for the confirmation itself.
    await phone.getByRole('button', { name: 'Bestätigungslink anfordern' }).click();
    await expect(phone.locator('ion-alert')).toHaveCount(0);
    // Clicked a second time, because the first click led to the request for a confirmation link
    // and not to the payment.
    await goOn.click();
    await expect(phone.getByRole('checkbox', { name: 'Willkommensbonus' })).toBeChecked();
    await expectAccessible(phone);
    await phone.getByRole('radio', { name: 'Paypal' }).click();
    await phone.getByRole('button', { name: 'PayPal (Sandbox)' }).click();
    await phone.getByRole('button', { name: 'Bezahlen' }).click();
    await phone.waitForURL(/\/finishedorder/);
  });

  await test.step('and brings the other one', async () => {
    // This page has stayed open since the first step. Loading the address now fetches the credits
    // as they are after the friend's purchase.
    await page.goto('/app/user/voucherredeem');
    // Picked by the friend's name, so that another credit on the account wouldn't disturb the
    // check.
    await expect(page.locator('qz-credit', { hasText: 'Einladungsbonus von Nora Winterhall' })).toContainText(
      '10,00 €',
    );
  });
  await friend.close();
});

test('an invite code that is typed in earns the credit, too', async ({ page }) => {
  await skipOnboarding(page);
  await page.goto('/app/user/voucherredeem');
  await page.getByRole('textbox', { name: 'E-Mail *' }).fill('jon.winterhall@lakmora.example');
  await page.getByRole('button', { name: 'Weiter' }).click();
  await page.getByLabel('Passwort *', { exact: true }).fill('Lampenfieber1');
  await page.getByLabel('Passwort wiederholen *').fill('Lampenfieber1');
  await page.locator('qz-login').getByRole('button', { name: 'Registrieren' }).click();
  // The app shows such codes with REF in capitals. Typed in small letters, the code has to be
  // accepted as well.
  await page.getByRole('textbox', { name: 'Code eingeben' }).fill(`ref-${READY_INVITATION}`);
  await page.getByRole('button', { name: 'Einlösen' }).click();
  await page.getByRole('alertdialog', { name: 'Willkommen' }).getByRole('button', { name: 'OK' }).click();
  await expect(page.locator('qz-credit')).toContainText('Willkommensbonus von Ilva Amselgrund');
});
