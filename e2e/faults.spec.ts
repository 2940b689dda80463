/*
 * Breaks requests on purpose and checks that the app tells the customer about it and finds a way
 * to go on. The faults cover refused addresses, the request for a session, scripts that can't be
 * downloaded and files missing at the start. Most tests install a route that fails, look at the
 * message, then let the requests through and expect the page that was wanted. The last two tests
 * deal with modals left open and with markup in a region's name.
 */
import type { CookieSession } from '../src/app/core/records/index.ts';
import { expect, hasRested, skipOnboarding, test } from './journey';

test.beforeEach(({ page }) => skipOnboarding(page));

// These journeys make requests fail on purpose, so errors in the console are expected.
test.afterEach(({ troubles }) => void (troubles.length = 0));

test('a first address that is refused, has no page or names what is gone leads home', async ({ page }) => {
  // All three addresses must end on the feed with content in it, not just on its URL.
  for (const address of ['/seatplan/5/7', '/subscription-info', '/app']) {
    await page.goto(address);
    await expect(page).toHaveURL('/app/home');
    await expect(page.locator('qz-home qz-content-item').first()).toBeVisible();
  }
  await page.goto('/performances/5');
  await expect(page.getByText('Vielleicht gibt es das nicht mehr')).toBeVisible();
  await page.getByRole('button', { name: 'Zurück' }).tap();
  await expect(page).toHaveURL('/app/home');
});

test('a refused session is asked for again at a tap, and on a return to the foreground', async ({ page }) => {
  const again = page.getByRole('button', { name: 'Noch einmal versuchen' });
  for (const askAgain of [
    () => again.tap(),
    () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange'))),
  ]) {
    // The promise is resolved by hand through answer, so the test decides when the second request
    // for the session may go on.
    let answer!: () => void;
    const asked = new Promise<void>((resolve) => (answer = resolve));
    // After a pause the app also asks by itself, but the button stays meanwhile.
    await page.route('**/api/cookie', async (route) => {
      await asked;
      await route.fallback();
    });
    // Playwright asks the route added last first. This one refuses a single request with 503 and
    // is then used up, after which the held route takes over.
    await page.route('**/api/cookie', (route) => route.fulfill({ status: 503 }), { times: 1 });
    await page.reload();
    await expect(again).toBeVisible();

    await askAgain();
    // The request is still held here, so the button can have vanished only because the app has
    // begun to ask again, not because an answer arrived.
    await expect(again).toBeHidden();
    answer();
    await expect(page.locator('qz-home qz-content-item').first()).toBeVisible();
    // A handler may still be at work when the routes are removed, and its late errors must not
    // fail the test.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  }
});

test('without an answer to the request for a session, the inbox is there', async ({ page }) => {
  await page.route('**/api/cookie', (route) => route.abort());
  await page.goto('/app/home/messages');
  await expect(page.getByText('Derzeit gibt es keine Nachrichten.')).toBeVisible();
});

for (const { what, button, shown } of [
  { what: 'page', button: 'Suche', shown: 'qz-search' },
  { what: 'modal', button: 'Region ändern', shown: 'qz-region-selection' },
]) {
  test(`a ${what} whose code can't be downloaded says so, and opens later`, async ({ page }) => {
    const tap = (timeout?: number) =>
      page.locator('qz-home-header').getByRole('button', { name: button }).tap({ timeout });
    // The names of the chunks don't tell what they hold, so each is fetched and searched for the
    // tag of the wanted component. Chunks containing it are aborted, the others are passed on
    // unchanged.
    await page.route('**/chunk-*.js', async (route) => {
      const response = await route.fetch();
      await ((await response.text()).includes(shown) ? route.abort() : route.fulfill({ response }));
    });
    await tap();
    await expect(page.getByText('Das konnte leider nicht geladen werden.')).toBeVisible();

    // Waiting for handlers that are still running keeps a late abort from hitting the attempts
    // that follow.
    await page.unrouteAll({ behavior: 'wait' });
    // Firefox, and Chromium up to version 150, need a new start for it.
    await page.addLocatorHandler(page.getByRole('alertdialog'), (question) =>
      question.getByRole('button', { name: 'Neu laden' }).tap(),
    );
    await expect(async () => {
      // An earlier attempt or the new start may have opened the component already, and then a
      // second tap isn't wanted. The short timeouts leave toPass room to try again.
      if (await page.locator(shown).isHidden()) await tap(3000);
      await expect(page.locator(shown)).toBeVisible({ timeout: 3000 });
    }).toPass();
  });
}

test('a browser that never asks again for a lost script goes on after a new start', async ({ page }) => {
  await page.goto('/app/home/booking/927/92701');
  // By then it has the code of its questions.
  await page.waitForFunction(hasRested);
  // Turns true at the first navigation request and stays so. Until then script requests for chunks
  // fail; afterwards they go through, as after a real new start.
  let isAnew = false;
  page.on('request', (request) => (isAnew ||= request.isNavigationRequest()));
  await page.route('**/chunk-*.js', (route) =>
    isAnew || route.request().resourceType() !== 'script' ? route.continue() : route.abort(),
  );
  const chooseTickets = page.getByRole('button', { name: 'Tickets wählen' });
  const notice = page.getByText('Das konnte leider nicht geladen werden.');
  await chooseTickets.tap();
  await expect(notice).toBeVisible();
  // The notice has to go before the second tap, so that what appears next is the reaction to that
  // tap.
  await expect(notice).toBeHidden();
  await chooseTickets.tap();
  const question = page.getByRole('alertdialog').filter({ hasText: 'muss die App neu geladen werden' });
  await question.getByRole('button', { name: 'Neu laden' }).tap();
  // The reload must end on the seats, the page that the tap asked for, and not on the booking page
  // where it was made.
  await expect(page).toHaveURL('/reservation/seatplan/927/92701');
  await expect(page.locator('#seat_10101')).toBeVisible();
});

test('a window from before a release opens the next page in the new one', async ({ page }) => {
  let isAnew = false;
  page.on('request', (request) => (isAnew ||= request.isNavigationRequest()));
  // The 404 plays a server that no longer has the scripts of the old window. After a navigation
  // the requests reach the real files.
  await page.route(/\/(main|chunk)-[^/]+\.js$/, (route) =>
    isAnew ? route.continue() : route.fulfill({ status: 404 }),
  );
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await expect(page).toHaveURL('/app/user');
  await expect(page.getByRole('button', { name: 'Anmelden oder registrieren' })).toBeVisible();
  // Without this check the test would also pass if the page had opened from code that was already
  // loaded.
  expect(isAnew).toBe(true);
});

// The first name is a plain file, the second a pattern for a script whose name has a changing
// part. Losing either must lead to the same message.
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

  // The address changes without a tap on the modals' own buttons, so they have to be closed along
  // with the page.
  await page.goBack();
  await expect(page).toHaveURL('/app/home');
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test("a region's name is shown as a text, whatever it holds", async ({ page }) => {
  // As HTML this label would create an image element; as text it appears literally. The test looks
  // at both places that show it, the select and its list of options.
  const label = '<img src=x onerror=alert(1)>';
  await page.route('**/api/cookie', async (route) => {
    const session = (await (await route.fetch()).json()) as CookieSession;
    for (const region of session.config?.availableRegions ?? []) region.label = label;
    await route.fulfill({ json: session });
  });
  await page.goto('/app/user');
  const select = page.locator('ion-select').last();
  await expect(select.locator('.select-text')).toHaveText(label);
  await select.tap();
  await expect(page.getByRole('radio').first()).toHaveText(label);
  await expect(page.locator('img[src=x]')).toHaveCount(0);
});
