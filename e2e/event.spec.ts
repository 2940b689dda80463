/*
 * Follows an event from the feed to its page, its modals and the booking page, where dates, times
 * and prices are shown. One test checks that a chosen time and the keyboard focus survive other
 * taps, another takes the way to the seats in the edition glimmer, in English. tap and closeModal
 * carry most of the steps.
 */
import type { Page } from '@playwright/test';
import { expect, expectAccessible, skipOnboarding, test } from './journey';

const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().tap();
/**
 * Waiting until no dialog is left keeps the next tap from hitting a modal that is still closing.
 */
const closeModal = async (page: Page) => {
  await tap(page, 'Schließen');
  await expect(page.getByRole('dialog')).toHaveCount(0);
};

test('from the feed to an event, its cast, its press, its dates and prices', async ({ page }) => {
  await skipOnboarding(page);
  const names = page.locator('qz-home .event-name:visible');
  // The name is read from the feed itself, so the test holds for whichever event comes first
  // there.
  const name = await names.first().innerText();
  await names.getByText(name, { exact: true }).first().tap();
  await expect(page).toHaveURL(/\/app\/home\/performances\/\d+/);
  await expect(page.locator('qz-event-overview h1')).toHaveText(name);

  await page.goto('/app/home/performances/901/90104');
  await tap(page, /^Künstler/);
  await expect(page.locator('qz-event-cast-modal')).toContainText('Musikalische Leitung');
  await expectAccessible(page);
  await closeModal(page);
  await tap(page, /^Pressestimmen/);
  await expect(page.locator('ion-modal').last()).toContainText('Stromausfall');
  await closeModal(page);

  await tap(page, 'Termin wählen');
  await expect(page).toHaveURL(/\/app\/home\/booking\/901\/90104\?fromEventPage=true$/);
  await tap(page, /€/);
  await expect(page.locator('qz-event-pricelist-modal li').first()).toContainText('150,00 €');
  await expectAccessible(page);
  await closeModal(page);
});

test('a chosen time stays chosen, whatever else is tapped', async ({ page }) => {
  await skipOnboarding(page);
  await page.goto('/app/home/booking/911');
  await tap(page, 'Kalender');
  const time = page.getByRole('group').getByRole('button', { name: '14:00' });
  await time.tap();
  // Kept as a function, because the state has to be looked up again after each of the following
  // taps.
  const isChosen = () => expect(time).toHaveAttribute('aria-pressed', 'true');
  await isChosen();

  await tap(page, 'Nicht gemerkt');
  await expect(page.getByText('Zur Wunschliste hinzugefügt')).toBeVisible();
  await isChosen();
  await tap(page, 'Nächste Termine anzeigen');
  // The tapped button disappears, and the focus must not be lost with it. The text given to expect
  // is the message of a failure.
  await expect(page.getByRole('button', { name: 'Kalender' }), 'in place of the tapped button').toBeFocused();
  await tap(page, 'Kalender');
  // Opening the calendar again must put the focus on the selected day of the month in view.
  await expect(page.locator('qz-event-calendar .current .day-selected')).toBeFocused();
  await isChosen();
});

test.describe('in the edition glimmer', () => {
  test.use({ edition: 'glimmer', locale: 'en-GB' });

  test('an event leads from its dates to the seats', async ({ page }) => {
    await page.goto('/app/home/performances/901');
    // The Share button marks the page as loaded; an accessibility check before that could judge an
    // unfinished page.
    await page.getByRole('button', { name: 'Share', exact: true }).waitFor();
    await expectAccessible(page);
    await page.locator('qz-performance-date').first().tap();
    await expect(page).toHaveURL(/\/booking\/901\/90101/);
    await expectAccessible(page);
    await tap(page, /Choose tickets/);
    await expect(page).toHaveURL('/reservation/seatplan/901/90101');
  });
});
