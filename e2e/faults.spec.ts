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
