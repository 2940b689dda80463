/*
 * Starts the app under different conditions and checks what a visitor sees first: onboarding,
 * region, language, edition, a lost network or a browser that is too old. Conditions are set
 * before the page loads wherever they affect the start, by routes, init scripts or test options.
 * Some tests load the page a second time to tell what is remembered from what is merely on screen.
 */
import type { CookieSession } from '../src/app/core/records/index.ts';
import { expect, expectAccessible, hasRested, skipOnboarding, test } from './journey';

test('newcomers see the onboarding once', async ({ page }) => {
  await page.goto('/');
  await expect(page).toHaveURL('/intro');
  for (const heading of ['Willkommen bei Lakmora', 'Als Mitglied', 'Alles in einer App', 'Dein Ticket']) {
    // The button has the same name on each slide, so it is looked for within the slide that has
    // the heading.
    const slide = page.locator('section').filter({ has: page.getByRole('heading', { name: heading }) });
    // Waits until the slide has come fully into view, so that the click doesn't hit it in motion.
    await expect(slide).toBeInViewport({ ratio: 1 });
    await slide.getByRole('button', { name: 'Weiter' }).click();
  }
  await expect(page).toHaveURL('/app/home');
  await expect(page.getByRole('tab', { name: 'Feed' })).toHaveAttribute('aria-selected', 'true');

  await page.reload();
  // The address is the right one straight after the reload, so the greeting is awaited first.
  // Otherwise a late turn to the onboarding would go unnoticed.
  await expect(page.getByText('Hey')).toBeVisible();
  await expect(page).toHaveURL('/app/home');
});

test('a newcomer finds the page that they came for behind the onboarding, however slow the session', async ({
  page,
}) => {
  // The session request is never answered, so neither the onboarding nor the page behind it may
  // wait for it.
  await page.route('**/api/cookie', () => undefined);
  await page.goto('/performances/901');
  await expect(page).toHaveURL('/intro');
  await page.getByRole('button', { name: 'Überspringen' }).first().click();
  await expect(page).toHaveURL('/app/home/performances/901');
  // The visitor has never seen the home page here, yet the way back must lead to it.
  await page.getByRole('button', { name: 'Zurück' }).first().click();
  await expect(page).toHaveURL('/app/home');
});

test('a visitor chooses a region, and it is still chosen at the next start', async ({ page }) => {
  await skipOnboarding(page);
  const region = page.getByRole('button', { name: 'Region ändern' });
  const before = await region.innerText();

  await region.click();
  await expect(page.getByRole('dialog', { name: 'Bitte wähle deinen Standort' })).toBeVisible();
  // Needs exactly one region that isn't chosen, as the locator must match a single element.
  const other = page.getByRole('radio', { checked: false });
  // Read before the click: afterwards this radio is checked, and the locator would find the former
  // region instead.
  const name = await other.innerText();
  await other.click();
  const told = page.waitForRequest((request) => request.url().includes('/user/region?regionId='));
  await page.getByRole('button', { name: 'Speichern' }).click();
  await told;

  await expect(region).toContainText(name);
  await page.reload();
  await expect(region).toContainText(name);
  // Makes sure that the region really changed. Otherwise the checks above would also pass for one
  // that was shown from the beginning.
  expect(before).not.toContain(name);
});

test('a newcomer chooses a region where the session names none', async ({ page }) => {
  // Fetches the real session and passes on its cookies and regions, but with an empty config, so
  // no region is chosen. It has to be in place before the first page load asks for the session.
  await page.route('**/api/cookie', async (route) => {
    const { cookies, config } = (await (await route.fetch()).json()) as CookieSession;
    await route.fulfill({ json: { cookies, availableRegions: config?.availableRegions, config: {} } });
  });
  await skipOnboarding(page);
  await page.getByRole('button', { name: 'Auswählen' }).tap();
  await page.getByRole('radio').first().tap();
  await page.getByRole('button', { name: 'Speichern' }).tap();
  await expect(page.locator('qz-home qz-content-item').first()).toBeVisible();
});

test('the app says when the network is gone', async ({ page, context }) => {
  await skipOnboarding(page);
  // By then it has the code of its toasts, and all that the feed shows.
  await page.waitForFunction(hasRested);

  await context.setOffline(true);
  await expect(page.getByText('Keine Netzwerkverbindung')).toBeVisible();
  await expectAccessible(page);

  await context.setOffline(false);
  await expect(page.getByText('Keine Netzwerkverbindung')).toBeHidden();
});

test.describe('on an English device', () => {
  test.use({ locale: 'en-US' });

  test('the app speaks English', async ({ page }) => {
    await page.goto('/');
    await expect(page.getByRole('heading', { name: 'Welcome to Lakmora' })).toBeVisible();
    // The device asks for en-US, but the page declares the British variant.
    await expect(page.locator('html')).toHaveAttribute('lang', 'en-GB');
  });
});

test.describe('as the edition glimmer', () => {
  test.use({ edition: 'glimmer', locale: 'en-GB' });

  test('the same build shows the tabs, texts and pages of that edition', async ({ page }) => {
    await page.goto('/');
    await expect(page).toHaveTitle('Glimmer');
    // Given a list, this compares the number and the order of the tabs as well as their texts.
    await expect(page.locator('ion-tab-button')).toHaveText(['Discover', 'Calendar', 'My events', 'Profile']);
    await expect(page.locator('qz-event-item-glimmer button').first()).toBeVisible();
    await expectAccessible(page);

    await page.getByRole('tab', { name: 'Calendar' }).tap();
    await expect(page.locator('qz-calendar-list-event-item-glimmer').first()).toBeVisible();
    await expectAccessible(page);
  });
});

// The limit lies between the first two: 50 warns and 51 doesn't. A version that can't be read as a
// number must not warn.
for (const { version, warns } of [
  { version: '50.0.2661', warns: true },
  { version: '51.0.1', warns: false },
  { version: 'unknown', warns: false },
]) {
  test(`a system web view ${version} ${warns ? 'is too old' : 'is fine'}`, async ({ page }) => {
    // Runs before the scripts of the page. The function is sent there as text and can't see the
    // variables around it, so the version is handed over as an argument.
    await page.addInitScript((versionName) => {
      const getWebViewPackageInfo = () => Promise.resolve({ packageName: 'system.webview', versionName });
      Object.assign(window, { nativeShell: { webViewChecker: { getWebViewPackageInfo } } });
    }, version);
    await page.goto('/');
    // A desktop browser doesn't send this event by itself.
    await page.evaluate(() => document.dispatchEvent(new Event('deviceready')));
    // Waits until the answer of the checker has arrived. Without this, the cases that expect no
    // alert could pass before anything was checked.
    await page.waitForFunction(() => (window as { packageName?: string }).packageName === 'system.webview');

    await expect(page.getByRole('alert')).toBeVisible({ visible: warns });
    await expect(page.getByRole('heading', { name: 'Willkommen' })).toBeVisible();
  });
}

test('a browser that is too old for the scripts of the app says so', async ({ page, troubles }) => {
  // Static fields are newer syntax, and a second name straight after "of" is an error in any
  // browser. The script therefore fails while it is parsed, and none of it runs.
  await page.route('**/main-*.js', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: 'class New { static of yesterday }' }),
  );
  await page.goto('/');
  await expect(page.getByText('Ihre Umgebung wird leider nicht mehr unterstützt.')).toBeVisible();
  // Exactly one trouble is expected, and it is taken out of the list.
  expect(troubles.splice(0)).toEqual([expect.stringContaining('Unexpected identifier')]);
});
