import { expect, skipOnboarding, test } from './journey';

test.beforeEach(({ page }) => skipOnboarding(page));

// Every journey here brings its trouble on itself.
test.afterEach(({ troubles }) => void (troubles.length = 0));

test('a first address that is refused or has no page leads home', async ({ page }) => {
  for (const address of ['/seatplan/5/7', '/subscription-info', '/app']) {
    await page.goto(address);
    await expect(page).toHaveURL('/app/home');
    await expect(page.locator('qz-home qz-content-item').first()).toBeVisible();
  }
});

test('a refused session is asked for again at a tap, and on a return to the foreground', async ({ page }) => {
  const again = page.getByRole('button', { name: 'Noch einmal versuchen' });
  for (const askAgain of [
    () => again.tap(),
    () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange'))),
  ]) {
    await page.route('**/api/cookie', (route) => route.fulfill({ status: 503 }));
    await page.reload();
    await expect(again).toBeVisible();

    await page.unrouteAll();
    await askAgain();
    await expect(page.locator('qz-home qz-content-item').first()).toBeVisible();
  }
});

for (const { what, button, shown } of [
  { what: 'page', button: 'Suche', shown: 'qz-search' },
  { what: 'modal', button: 'Region ändern', shown: 'ion-modal' },
]) {
  test(`a ${what} whose code can't be downloaded says so, and opens later`, async ({ page }) => {
    const tap = () => page.getByRole('button', { name: button }).first().tap();
    // The app fetches the code of its toasts ahead.
    await page.waitForFunction(() => customElements.get('ion-toast'));
    await page.route('**/chunk-*.js', (route) => route.abort());
    await tap();
    await expect(page.getByText('Das konnte leider nicht geladen werden.')).toBeVisible();

    await page.unrouteAll();
    await tap();
    await expect(page.locator(shown)).toBeVisible();
  });
}

for (const file of ['config.lk.json', 'main-*.js']) {
  test(`a start without ${file} says so, and offers a reload`, async ({ page }) => {
    await page.route(`**/${file}`, (route) => route.abort());
    await page.goto('/app/home/faq');
    await expect(page.getByText('Die App konnte nicht gestartet werden.')).toBeVisible();

    await page.unrouteAll();
    await page.getByRole('button', { name: 'Neu laden' }).tap();
    await expect(page.locator('qz-faq')).toBeVisible();
  });
}

test("the browser's Back closes the modals of the page that it leaves", async ({ page }) => {
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await page.getByRole('button', { name: 'Anmelden oder registrieren' }).tap();
  await page.locator('qz-login .terms button').first().tap();
  await expect(page.locator('qz-legal')).toBeVisible();

  await page.goBack();
  await expect(page).toHaveURL('/app/home');
  await expect(page.locator('ion-modal')).toHaveCount(0);
});
