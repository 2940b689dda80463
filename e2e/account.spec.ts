/*
 * Follows one account through the app in a single test, from registration over changes of name,
 * language and settings to its deletion, and checks in a second test that a login link waits for
 * consent. The steps of the first test share one page and build on each other: the registered
 * address and password serve again for the login, and the new name and both switches must be found
 * again after the logout. The interface is German up to the language step and English from there
 * on, which is why the labels change halfway.
 */
import type { Page } from '@playwright/test';
import { expect, expectAccessible, skipOnboarding, test } from './journey';

const password = 'Lampenfieber1';

/**
 * Ends in the login window, which offers registration or login depending on whether the address is
 * known. The patterns accept both languages because the first call runs in German and the later
 * ones in English; /^Profil/ matches "Profile" as well.
 */
async function enterAddress(page: Page, address: string): Promise<void> {
  await page.getByRole('tab', { name: /^Profil/ }).click();
  await page.getByRole('button', { name: /^(Anmelden oder registrieren|Login or register)$/ }).click();
  await page.getByRole('textbox', { name: /^E-?mail \*$/i }).fill(address);
  await page.getByRole('button', { name: /^(Weiter|Continue)$/ }).click();
}

test('a newcomer registers, settles in, gets help, leaves, comes back and goes for good', async ({
  page,
}) => {
  // Triples the timeout, since all the steps count as one test.
  test.slow();
  const address = 'nora.winterhall@lakmora.example';
  const modal = page.locator('qz-login');
  // A locator is looked up only when it is used, so this one can be set up here although its
  // English labels appear only after the language step.
  const reminders = page
    .getByRole('list', { name: 'Performance information' })
    .getByRole('switch', { name: 'Email' });
  await skipOnboarding(page);

  await test.step('registers', async () => {
    await enterAddress(page, address);
    // The form fills in the surname from the address: "nora.winterhall" gives "Winterhall".
    await expect(modal.getByRole('textbox', { name: 'Nachname' })).toHaveValue('Winterhall');
    await expectAccessible(page);
    await modal.getByLabel('Passwort *', { exact: true }).fill(password);
    await modal.getByLabel('Passwort wiederholen *').fill(password);
    await modal.getByRole('button', { name: 'Registrieren' }).click();
    await expect(modal).toBeHidden();
    await expect(page.getByText('Nora Winterhall')).toBeVisible();
    await expectAccessible(page);
  });

  await test.step('changes the name', async () => {
    await page.getByRole('button', { name: 'Profil bearbeiten' }).click();
    await page.getByRole('textbox', { name: 'Nachname' }).fill('Sommerhall');
    await page.getByRole('button', { name: 'Speichern' }).click();
    await expect(page.getByText('Profil aktualisiert')).toBeVisible();
    await expectAccessible(page);
    await page.getByRole('button', { name: 'Zurück' }).click();
    await expect(page.getByText('Nora Sommerhall')).toBeVisible();
  });

  await test.step('chooses English', async () => {
    await page.locator('ion-select').first().click();
    await page.getByRole('radio', { name: 'English' }).click();
    await page.getByRole('button', { name: 'OK' }).click();
    // The choice of a language ends on the home page, so the next step has to open the profile
    // again.
    await page.waitForURL('/app/home');
    await expect(page.locator('html')).toHaveAttribute('lang', 'en-GB');
  });

  await test.step('switches messages off', async () => {
    await page.getByRole('tab', { name: /^Profile/ }).click();
    await page.getByText('Notification settings').click();
    // The switch must start as on; otherwise the click would turn it on and the check after the
    // logout would prove nothing.
    await expect(reminders).toBeChecked();
    await expectAccessible(page);
    await reminders.click();
    await expect(reminders).not.toBeChecked();
    await page.getByRole('button', { name: 'Back' }).click();
  });

  await test.step('allows recommendations', async () => {
    await page.getByText('Privacy', { exact: true }).click();
    await page.getByRole('switch', { name: /^Usage data/ }).click();
    await expect(page.getByRole('switch', { name: /^Usage data/ })).toBeChecked();
    await page.getByRole('button', { name: 'Back' }).click();
  });

  await test.step('asks for help, with a picture', async () => {
    await page.getByText('Do you need help?').click();
    // The wait begins before the click and is awaited after it, because an event that fires in
    // between would be missed.
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: 'Choose files' }).click();
    await (await chooser).setFiles('src/assets/images/onboarding-slide1/person.png');
    await page.getByRole('textbox', { name: 'Subject' }).fill('Where is my ticket?');
    await page.getByRole('textbox', { name: 'How can we help you?' }).fill('See the picture.');
    await expectAccessible(page);
    const request = page.waitForRequest('**/desk/api/v2/requests.json');
    await page.getByRole('button', { name: 'Submit' }).click();
    // The request must carry the changed name and exactly one upload, so a picture that was
    // dropped or sent twice fails here.
    expect((await request).postDataJSON()).toMatchObject({
      request: {
        requester: { name: 'Nora Sommerhall', email: address },
        comment: { uploads: [expect.any(String)] },
      },
    });
    await expect(page.getByText('Thank you for your message')).toBeVisible();
  });

  await test.step('signs out', async () => {
    await page.getByText('Logout', { exact: true }).click();
    await page.getByRole('button', { name: 'Yes' }).click();
    await page.waitForURL('/app/home');
  });

  await test.step('finds everything as it was', async () => {
    // The same address now leads to the login with a single password field, as the account exists.
    await enterAddress(page, address);
    await modal.getByLabel('Password *').fill(password);
    await modal.getByRole('button', { name: 'Login' }).click();
    await expect(page.getByText('Nora Sommerhall')).toBeVisible();
    await page.getByText('Notification settings').click();
    await expect(reminders).not.toBeChecked();
    await page.getByRole('button', { name: 'Back' }).click();
    await page.getByText('Privacy', { exact: true }).click();
    await expect(page.getByRole('switch', { name: /^Usage data/ })).toBeChecked();
  });

  await test.step('deletes the account', async () => {
    await page.getByText('Delete account', { exact: true }).click();
    // The address is confirmed in capitals, so the comparison must not depend on upper and lower
    // case.
    await page.getByPlaceholder('E-mail').fill(address.toUpperCase());
    await expectAccessible(page);
    await page.getByRole('button', { name: 'Yes' }).click();
    await page.waitForURL('/app/home');
    // Entering the address once more shows that the account is gone: the window offers to create
    // one instead of asking for the password.
    await enterAddress(page, address);
    await expect(modal.getByText('Create an account to continue')).toBeVisible();
  });
});

test('a login link that this phone has not asked for signs in only on demand', async ({ page }) => {
  await skipOnboarding(page);
  await page.goto('/login-link?token=sandbox-secure&clienttoken=sandbox-client&email=neu@lakmora.example');
  const question = page.getByRole('alertdialog', { name: 'Mit diesem Link anmelden?' });
  // The question names the address from the link before anything happens; only the tap on
  // "Anmelden" signs in, and the profile then shows that address.
  await expect(question).toContainText('neu@lakmora.example');
  await expectAccessible(page);
  await question.getByRole('button', { name: 'Anmelden' }).click();
  await page.getByRole('tab', { name: 'Profil' }).click();
  await expect(page.getByText('neu@lakmora.example')).toBeVisible();
});
