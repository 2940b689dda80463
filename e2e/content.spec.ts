/*
 * Walks through the feed, its tiles, a host's page and the community, and then puts the feed under
 * strain with a slow load, a lost row and a pull to refresh. The tests read one feed row through
 * row, which finds the group by its heading. Where timing matters, a test intercepts the requests
 * that belong to a row or region, and registers its waits before the action that causes them.
 */
import type { Page } from '@playwright/test';
import { expect, expectAccessible, signIn, skipOnboarding, test } from './journey';

test.beforeEach(({ page }) => skipOnboarding(page));

const home = (page: Page) => page.locator('qz-home');
const row = (page: Page, title: string) =>
  home(page).locator('qz-category-group', { has: page.getByRole('heading', { name: title }) });
/**
 * A string name matches any part of the accessible name and ignores case, so several buttons can
 * fit and the first is taken. A longer name such as 'Tanzhaus Siebenruder Wo' narrows the choice.
 */
const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().tap();

async function changeRegion(page: Page, name: string): Promise<void> {
  await tap(page, 'Region ändern');
  await page.getByRole('radio', { name }).tap();
  await tap(page, 'Speichern');
}

test('the tiles of the feed lead where they say', async ({ page }) => {
  // Seven round trips with an accessibility check in each need more than the usual time; slow()
  // triples the timeout.
  test.slow();
  // An entry holds the button's name, the path below /app/home/ and a text of the target page.
  // 'Alle Häuser', for example, must lead to /app/home/hosts/155 and show 'Keine Events'.
  for (const [name, address, text] of [
    ['In den nächsten Tagen', 'events/151', 'Events in dieser Kategorie'],
    ['Worauf hast du Lust?', 'categories/160', 'Für Familien'],
    ['Die Stunde vor dem Vorhang', 'info-page/143', '© Atelier'],
    ['Alle Häuser', 'hosts/155', 'Keine Events'],
    ['Oper am Muschelkai Große Oper', 'host/11', 'Information'],
    ['Tanzhaus Siebenruder Wo', 'events/181', 'Tanzhaus Siebenruder'],
    ['Wonach suchst du?', 'search', 'Zuletzt gesucht'],
  ]) {
    await tap(page, name);
    await expect(page).toHaveURL(`/app/home/${address}`);
    await expect(home(page)).toBeHidden();
    await expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();
    await expectAccessible(page);
    await tap(page, 'Zurück');
    // Once no back button is left in the DOM, the next round can't tap or read something on the
    // page that was just closed.
    await expect(page.locator('qz-back-button')).toHaveCount(0);
  }

  await tap(page, 'Große Oper am Wasser');
  await expect(page).toHaveURL('/landing-page/60');
  await tap(page, 'Mehr Informationen');
  await expect(page).toHaveURL('/app/home/events/153');
  await page.locator('event-item-full-size button').first().tap();
  await expect(page).toHaveURL(/\/app\/home\/performances\/\d+\/\d+/);
});

test("a host's page shows its events, its calendar and its address in the tab that led there", async ({
  page,
}) => {
  await page.goto('/app/community/hosts/155');
  await tap(page, 'Oper am Muschelkai');
  await expect(page).toHaveURL('/app/community/host/11');
  const events = page.locator('event-item-full-size');
  await expect(events.first()).toContainText('Oper am Muschelkai');

  await page.locator('qz-tabs-toolbar').getByText('Kalender').tap();
  await expect(page.locator('qz-calendar-event-item').first()).toContainText('Oper am Muschelkai');
  await page.locator('qz-tabs-toolbar').getByText('Information').tap();
  await expect(page.getByRole('link', { name: '+43' })).toHaveAttribute('href', /^tel:\+43/);
  await expect(page.getByRole('button', { name: 'Adresse Muschelkai 1' })).toBeVisible();
  await expectAccessible(page);
});

test('a member is greeted by name and meets friends', async ({ page }) => {
  // Without a customer the greeting has no name between 'Willkommen' and the comma; after the
  // login the same heading must carry one.
  await expect(page.getByRole('heading', { name: 'Willkommen, was' })).toBeVisible();
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await tap(page, 'Anmelden oder registrieren');
  await signIn(page);
  await expect(page.locator('qz-login')).toHaveCount(0);

  await page.getByRole('tab', { name: 'Feed' }).tap();
  await expect(page.getByRole('heading', { name: 'Willkommen Ilva, was' })).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('tab', { name: 'Community' }).tap();
  await tap(page, 'Mika');
  await expect(page).toHaveURL(/\/app\/community\/friend\/\d+/);
});

test('a region that is chosen during a slow load brings its own feed', async ({ page }) => {
  // Created before the reload and awaited inside the route, this promise ties the release of the
  // old region's feed to the request that changes the region.
  const changed = page.waitForRequest(/user\/region/);
  // Requests for the first region are held until the change has been sent, so their answers come
  // after the choice. If the app took them, the old region's rows would show up.
  await page.route(/groupId=2&regionId=1/, (route) => changed.then(() => route.continue()));
  await page.reload();
  await changeRegion(page, 'Hohenquell');

  await expect(home(page)).toContainText('Musik zwischen den Hügeln');
  await expect(row(page, 'Alle Häuser')).toContainText('Ballettwerk Spindel');
  // The checks before this one wait for the new feed. On its own, a negative check would also pass
  // on a feed that is still empty.
  await expect(home(page)).not.toContainText('Muschelkai');
});

test('a lost row leaves the feed whole and is filled when the network is back', async ({
  page,
  context,
  troubles,
}) => {
  await page.route(/queryItemId=151/, (route) => route.abort());
  await page.reload();
  await expect(row(page, 'Oft gewünscht')).toContainText('Schwanensee');
  // With an array, toHaveText demands exactly as many elements as entries: four items, all without
  // text, stand in for the lost row.
  await expect(row(page, 'In den nächsten Tagen').locator('qz-content-item')).toHaveText(['', '', '', '']);

  // Going offline and back makes the browser report a returning network. The abort is lifted in
  // between, so a request that follows the return can succeed.
  await context.setOffline(true);
  await page.unrouteAll();
  await context.setOffline(false);
  await expect(row(page, 'In den nächsten Tagen').locator('.event-name').first()).toBeVisible();
  troubles.length = 0;
});

test('a pull refreshes the feed, and the lists behind it still go on where they end', async ({
  page,
  context,
}) => {
  await page.reload();
  // A digit other than zero shows that the row was filled by the reload, so the response awaited
  // further down can be put down to the pull.
  await expect(row(page, 'In den nächsten Tagen').locator('.count')).toHaveText(/[1-9]/);
  const refresher = home(page).locator('ion-refresher');
  await expect(refresher).toHaveClass(/refresher-native/);

  const refreshed = page.waitForResponse(/queryItemId=151/);
  // The gesture needs single touch events with moves in between, which are sent through the
  // DevTools protocol. Playwright offers such a session for Chromium only.
  const screen = await context.newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    screen.send('Input.dispatchTouchEvent', { type, touchPoints });
  // Ionic calls the refresher native before it listens for the gesture, and may miss the first pull.
  await expect(async () => {
    await touch('touchStart', { x: 200, y: 200 });
    try {
      // The finger moves from 220 to 660 in steps of 40. It goes on to 700 once the refresher has
      // become active, and is lifted there.
      for (let y = 220; y < 700; y += 40) await touch('touchMove', { x: 200, y });
      await expect(refresher).toHaveClass(/refresher-active/, { timeout: 1000 });
      await touch('touchMove', { x: 200, y: 700 });
    } finally {
      // The finger is lifted even if the refresher didn't react; otherwise the next attempt of
      // toPass would start with a touch that is still down.
      await touch('touchEnd');
    }
  }).toPass();
  await refreshed;
  await expect(refresher).not.toHaveClass(/refresher-active/);

  await tap(page, 'In den nächsten Tagen');
  await expect(home(page)).toBeHidden();
  const nextPage = page.waitForRequest(/queryItemId=151.*offset=/);
  await page.locator('event-item-full-size').last().scrollIntoViewIfNeeded();
  // An offset of 24 means that the list goes on after its first 24 entries, even though the feed
  // was refreshed before it was opened.
  expect((await nextPage).url()).toContain('offset=24');
});
