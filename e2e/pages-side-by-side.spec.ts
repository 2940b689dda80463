/*
 * Visits the same event by several ways, in two tabs and within a package, and checks on the way
 * back that each page still shows its own dates. Pages that are left stay in the DOM, so the
 * helpers look at visible elements only. The order of visits matters, because each goBack relies
 * on the page opened before.
 */
import type { Page } from '@playwright/test';
import { expect, follow, signIn, skipOnboarding, test } from './journey';

/** The page on top; others lie below it or in another tab. */
const shown = (page: Page, selector: string) => page.locator(selector).filter({ visible: true });
/** During a transition two pages are visible, so it waits for the end of that. */
const expectOnly = (page: Page, selector: string, text: string) =>
  expect.poll(() => shown(page, selector).allInnerTexts()).toEqual([expect.stringContaining(text)]);
/**
 * Covered pages may hold buttons of the same name, so hidden ones are left out before the first is
 * taken.
 */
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
  // Noted before the visits and compared at the end, when other dates of the same event have been
  // opened.
  const wishedDate = await wish.locator('.date').textContent();
  await follow(page, '/app/home/performances/901/90102');
  await expectOnly(page, 'qz-event-season', '3 verfügbare Termine');
  await follow(page, '/app/calendar/performances/901/90103');
  await expect(page).toHaveURL(/calendar/);
  await expectOnly(page, 'qz-event-season', '3 verfügbare Termine');
  await follow(page, '/app/home/package/11');
  // Waits for the package's own dates of event 901 to arrive, since only then could they spill
  // over into the other pages. The wait is set up before the tap so that a quick answer is not
  // missed.
  const datesInPackage = page.waitForResponse(/\/package\/11\/event\/901/);
  await tap(page, 'Tosca');
  await datesInPackage;
  await page.goBack();
  // The next step back comes only once the page has slid out.
  await expect(shown(page, 'qz-event-package-page')).toHaveCount(0);
  await page.goBack();
  await expect(page).toHaveURL(/calendar/);
  await page.goBack();
  await expect(page).toHaveURL('/app/home/performances/901/90102');
  await expectOnly(page, 'qz-event-season', '3 verfügbare Termine');
  await tap(page, 'Termin wählen');
  await expect(page).toHaveURL(/booking\/901\/90102/);
  await expect(shown(page, 'qz-date-slider').locator('.choice')).toHaveCount(4);
  await follow(page, '/app/favourites');
  await expect(wish.locator('.date')).toHaveText(wishedDate!);

  await test.step('and the booking of a package to its step', async () => {
    const expectStep = (name: string) => expectOnly(page, 'qz-progress-indicator [aria-current]', name);
    await follow(page, '/package-reservation/11');
    const people = page.locator('qz-package-reservation-container .counter');
    await people.getByRole('button', { name: 'Hinzufügen' }).tap();
    await expect(people.locator('strong')).toHaveText('1');
    await tap(page, 'Weiter zu den Events');
    await expectStep('Events');
    // A second package begins with its people while the first stays at its events, so going back
    // must bring up the later step again.
    await follow(page, '/package-reservation/12');
    await expectStep('Personen');
    await page.goBack();
    await expectStep('Events');
  });
});
