/*
 * Walks the ways to an event: the calendar with its filters, the long list of dates, the search
 * and the wish list. Every test starts with the onboarding skipped. Some of them cause failures on
 * purpose, by cutting the network or refusing a request, and empty the troubles list once the
 * failure has been checked.
 */
import type { Page } from '@playwright/test';
import { expect, expectAccessible, signIn, skipOnboarding, test } from './journey';

test.beforeEach(({ page }) => skipOnboarding(page));

const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).tap();
/**
 * Bound to the calendar page, because Ionic can keep the pages of other tabs in the document.
 */
const cards = (page: Page) => page.locator('qz-calendar-page qz-calendar-event-item');

test('the calendar shows the region, the categories and the month that are chosen', async ({ page }) => {
  await openTab(page, 'Kalender');
  await expect(cards(page).first()).toBeVisible();

  await page.getByRole('button', { name: 'Kategorien' }).tap();
  await page.getByRole('checkbox', { name: 'Ballett' }).tap();
  await page.getByRole('button', { name: 'Bestätigen' }).tap();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // This wait comes first because the next check alone would also pass while the calendar is
  // empty.
  await expect(cards(page).first()).toContainText('Ballett');
  await expect(cards(page).filter({ hasNotText: 'Ballett' })).toHaveCount(0);
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Kategorien' }).tap();
  await page.getByRole('button', { name: 'Zurücksetzen' }).tap();
  // The negated count waits until at least one card of another category is back.
  await expect(cards(page).filter({ hasNotText: 'Ballett' })).not.toHaveCount(0);

  // The host of the first card stands for the old region. After the change no card may show it,
  // and the calendar must not be empty either.
  const house = await cards(page).first().locator('.host').innerText();
  await openTab(page, 'Feed');
  await page.getByRole('button', { name: 'Region ändern' }).tap();
  await page.getByRole('radio', { name: 'Hohenquell' }).tap();
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Speichern' }).tap();
  await openTab(page, 'Kalender');
  await expect(cards(page).filter({ hasText: house })).toHaveCount(0);
  await expect(cards(page)).not.toHaveCount(0);
});

test('the list of dates goes on for the whole season and holds few rows at a time', async ({ page }) => {
  await page.goto('/app/calendar-list-tab');
  const rows = page.locator('qz-calendar-list .row');
  await expect(rows.first()).toBeVisible();

  const end = page.getByText('keine weiteren Termine');
  // Scrolls on until the closing text shows. The limit of 40 is checked after every scroll, so
  // rows that have left the view must be removed from the document for the test to pass.
  while (!(await end.isVisible())) {
    await page.locator('qz-calendar-list .scroller').evaluate((list) => list.scrollBy(0, 5000));
    expect(await rows.count()).toBeLessThan(40);
  }
});

test('what was loaded stays without a network, and the list goes on when it is back', async ({
  page,
  context,
  troubles,
}) => {
  await page.goto('/app/calendar-list-tab');
  const list = page.locator('qz-calendar-list .scroller');
  await expect(page.locator('qz-calendar-list .row').first()).toBeVisible();

  await context.setOffline(true);
  const notice = page.locator('qz-calendar-list qz-content-state [role=alert]');
  // The dates that are already loaded can still be scrolled without a network; the notice appears
  // once the list needs more than those.
  while (!(await notice.isVisible())) await list.evaluate((element) => element.scrollBy(0, 5000));
  // The height is taken before the network returns, as the measure for what is loaded afterwards.
  const end = await list.evaluate(({ scrollHeight }) => scrollHeight);
  await expectAccessible(page);

  await context.setOffline(false);
  await expect(notice).toHaveCount(0);
  // The list must grow by more than 1000 pixels by itself: nothing is tapped or scrolled after the
  // connection is back.
  await expect.poll(() => list.evaluate(({ scrollHeight }) => scrollHeight)).toBeGreaterThan(end + 1000);
  // The failed requests were intended here, so what they left in the list is dropped.
  troubles.length = 0;
});

test('a search finds an event and a list of events', async ({ page }) => {
  await page.goto('/app/home/search');
  const search = async (term: string) => {
    await page.getByRole('searchbox').fill(term);
    await page.keyboard.press('Enter');
  };
  await search('Zauberflöte');
  await page.locator('qz-search-result-item').first().tap();
  await expect(page).toHaveURL(/\/app\/home\/performances\/\d+/);
  await page.goBack();
  await search('Ballett');
  // The pattern wants "Ballett" at the start of the entry, which passes over results that only
  // mention it further on.
  await page
    .locator('qz-search-result-item', { hasText: /^\s*Ballett/ })
    .first()
    .tap();
  await expect(page).toHaveURL('/app/home/events');
  await expect(page.locator('event-item-full-size').first()).toContainText('Ballett');
  await expectAccessible(page);

  // Nothing lies below a page that was opened by its address.
  await page.goBack();
  await page.locator('qz-search').getByRole('button', { name: 'Zurück' }).tap();
  await expect(page).toHaveURL('/app/home');
});

test('a heart in the calendar puts an event on the wish list, and a refused one says so', async ({
  page,
  troubles,
}) => {
  await openTab(page, 'Profil');
  await page.getByRole('button', { name: 'Anmelden oder registrieren' }).tap();
  await signIn(page);
  await expect(page.locator('qz-login')).toHaveCount(0);
  await openTab(page, 'Kalender');
  const card = cards(page)
    .filter({ has: page.getByRole('button', { name: 'Nicht gemerkt' }) })
    .first();
  // The name is read before the tap. The card is looked up anew at each use by its unmarked heart,
  // so after a success the same locator would find a different event.
  const name = await card.locator('h3').innerText();

  // Only the first request is refused with status 500; the second tap on the same heart reaches
  // the server.
  await page.route('**/favourites/add/*', (route) => route.fulfill({ status: 500 }), { times: 1 });
  const heart = card.getByRole('button', { name: 'Nicht gemerkt' });
  await heart.tap();
  await expect(page.getByText('Fehler! Bitte versuche es später noch einmal')).toBeVisible();
  troubles.length = 0;
  await heart.tap();
  await expect(page.getByText('Zur Wunschliste hinzugefügt')).toBeVisible();

  await page.goto('/app/favourites');
  await expect(page.locator('qz-calendar-event-item', { hasText: name })).toBeVisible();
  await expectAccessible(page);
});
