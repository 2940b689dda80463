/*
 * Two purchases are played through in a phone-sized browser. In the first, the steps share one
 * page, so each begins where the last one ended, and the id of the seat that was bought is handed
 * on to the step in which a second visitor looks for it. The same ticket is opened once with a
 * network and once without. The second test leaves the page while its order is still running and
 * expects to hear of it after a fresh start.
 */
import type { Page } from '@playwright/test';
import { expect, expectAccessible, hasRested, signIn, skipOnboarding, test } from './journey';

// Covers only the page that the test is given: a page opened by hand has to call `skipOnboarding`
// itself.
test.beforeEach(({ page }) => skipOnboarding(page));

const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().tap();
const openTab = (page: Page, name: string) => page.locator('ion-tab-bar').getByText(name).tap();
/** The first order for an event: the demo member may have tickets for a later evening as well. */
const order = (page: Page, event: string) =>
  page.locator('qz-order-item').filter({ visible: true, hasText: event }).first();

/** Scanners want it large, and with a white rim. */
async function expectToScan(page: Page): Promise<void> {
  // Narrowed to the active slide, so that a barcode on another slide cannot be measured instead.
  const barcode = page.locator('.swiper-slide-active .barcode');
  await expect(barcode).toBeVisible();
  // `boundingBox` yields null for an image that is not visible, so the "!" relies on the wait
  // above. On the 390 pixels of the configured screen, 250 is a good three fifths of the width.
  const { width } = (await barcode.locator('img').boundingBox())!;
  expect(width).toBeGreaterThan(250);
}

/**
 * The button on the page opens an alert with a button of the same name, and that second tap places
 * the order. Nothing here waits for the outcome: callers do.
 */
async function buy(page: Page): Promise<void> {
  await tap(page, /Jetzt kaufen/);
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
}

test('the whole road: from the feed to a ticket, which opens without a network too', async ({
  page,
  browser,
  baseURL,
  troubles,
}) => {
  // Triples the time limit, from 9 to 27 times `PATIENCE_MS`.
  test.slow();
  await test.step('feed, event and date', async () => {
    await page.locator('qz-home').getByRole('button', { name: /Tosca/ }).first().tap();
    await expect(page).toHaveURL(/\/app\/home\/performances\/901/);
    await tap(page, 'Termin wählen');
    await tap(page, 'Tickets wählen');
  });
  const seat = await test.step('seats, sign-in and payment', async () => {
    const seats = page.locator('#seatplanSvgContainer.shown circle[id^=seat_1]');
    // A locator searches anew at each use, and the tap may change what comes first. So the id is
    // read before it.
    const id = await seats.first().getAttribute('id');
    await seats.first().tap();
    await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
    await signIn(page);
    await buy(page);
    return id!;
  });
  await test.step('thanks, and the ticket', async () => {
    await expect(page.locator('qz-finished-order')).toContainText('demo@lakmora.example');
    await expectAccessible(page);
    await tap(page, 'Weiter stöbern');
    await openTab(page, 'My Events');
    await order(page, 'Tosca').tap();
    await expectToScan(page);
    await expectAccessible(page);
  });
  await test.step('the next visitor finds the seat taken', async () => {
    // A page straight from the browser has a context of its own, without the buyer's session or
    // storage.
    const visitor = await browser.newPage({ baseURL });
    await skipOnboarding(visitor);
    await visitor.goto('/reservation/seatplan/901/90101');
    // An id like "seat_10101" is looked for as "occupied_seat_10101". It is enough that the mark
    // is in the document, visible or not.
    await expect(visitor.locator(`[id^="occupied_${seat}"]`).first()).toBeAttached();
    await visitor.close();
  });
  await test.step('two taps at the door, where the back end is out of reach and then everything else', async () => {
    // The order matters: with the API cut off the app can still be loaded, and only when
    // `hasRested` holds in the page does the whole network go. From then on there are only taps,
    // no further `goto`.
    await page.route('**/api/**', (route) => route.abort());
    await page.goto('/app/home');
    await page.waitForFunction(hasRested);
    await page.context().setOffline(true);
    await openTab(page, 'My Events');
    await order(page, 'Tosca').tap();
    await expectToScan(page);
    // Emptied in place, so that whoever else holds this array finds it empty too.
    troubles.splice(0);
  });
});

test('an order is told of at the next start, if the app was closed while it ran', async ({ page }) => {
  await page.goto('/reservation/seatplan/927/92701');
  await page.locator('#seat_10101').tap();
  await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
  await signIn(page);
  await buy(page);
  // Without this wait, the `goto` below could overtake the order and leave before it has begun.
  await expect(page.locator('qz-order-progress')).toBeVisible();

  await page.goto('/app/home');
  const alert = page.locator('ion-alert', { hasText: 'Deine Buchung war erfolgreich.' });
  await alert.getByRole('button', { name: 'Tickets' }).tap();
  await expect(page).toHaveURL('/app/user/order-overview');
  await expect(order(page, 'Kabale und Liebe')).toBeVisible();
});
