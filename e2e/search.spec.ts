/*
 * Searches for a different term in each of two tabs, then returns to both and checks that each
 * kept its own term and results. The second loop needs the first to have finished with both tabs.
 */
import { expect, follow, skipOnboarding, test } from './journey';

const SEARCHES = [
  { tab: 'Feed', address: '/app/home/search', term: 'Tosca' },
  { tab: 'Kalender', address: '/app/calendar/search', term: 'Giselle' },
];

test('each tab shows what was looked for there', async ({ page }) => {
  await skipOnboarding(page);
  // nth(index) counts on the search pages standing in the document in the order of SEARCHES.
  const searches = SEARCHES.map((search, index) => ({
    ...search,
    results: page.locator('qz-search').nth(index),
  }));
  for (const { address, term, results } of searches) {
    await follow(page, address);
    await expect(results).toContainText('Zuletzt gesucht');
    await results.getByRole('searchbox', { name: 'Suchen' }).fill(term);
    await page.keyboard.press('Enter');
    await expect(results.locator('h3').first()).toHaveText(term);
  }
  for (const { tab, term, results } of searches) {
    await page.getByRole('tab', { name: tab }).tap();
    await expect(results.getByRole('searchbox')).toHaveValue(term);
    await expect(results.locator('h3').first()).toHaveText(term);
  }
});
