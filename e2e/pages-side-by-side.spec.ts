import type { Page } from '@playwright/test';
import { expect, follow, signIn, skipOnboarding, test } from './journey';

/** The page on top; others lie below it or in another tab. */
const shown = (page: Page, selector: string) => page.locator(selector).filter({ visible: true });
const tap = (page: Page, name: string) =>
  page.getByRole('button', { name }).filter({ visible: true }).first().tap();

test('every page keeps to its date of an event, and no list loses dates to another', async ({ page }) => {
  await skipOnboarding(page);
  await page.goto('/app/user');
  await tap(page, 'Anmelden oder registrieren');
  await signIn(page);
  await expect(page.locator('qz-login')).toHaveCount(0);

  await follow(page, '/app/favourites');
  const wish = page.locator('qz-calendar-event-item', { hasText: 'Tosca' });
  const wishedDate = await wish.locator('.date').textContent();
  await follow(page, '/app/home/performances/901/90102');
  await expect(shown(page, 'qz-event-season')).toContainText('4 verfügbare Termine');
  await follow(page, '/app/calendar/performances/901/90103');
  await expect(shown(page, 'qz-event-cast')).toBeAttached();
  await follow(page, '/app/home/package/11');
  await tap(page, 'Tosca');
  await expect(page).toHaveURL(/performancespackage\/11\/901\/\d+/);
  await page.screenshot({ path: '/tmp/w3.png' });
  await page.waitForTimeout(1500);
  await page.goBack();
  await expect(shown(page, 'qz-event-package-page')).toHaveCount(0);
  await page.goBack();
  await expect(page).toHaveURL(/calendar/);
  await page.goBack();
  await expect(page).toHaveURL('/app/home/performances/901/90102');
  await expect(shown(page, 'qz-event-season')).toContainText('4 verfügbare Termine');
  await tap(page, 'Termin wählen');
  await expect(page).toHaveURL(/booking\/901\/90102/);
  await expect(shown(page, 'qz-date-slider').locator('.choice')).toHaveCount(4);
  await page.screenshot({ path: '/tmp/w1.png' });
  await follow(page, '/app/favourites');
  await expect(wish.locator('.date')).toHaveText(wishedDate!);
});
