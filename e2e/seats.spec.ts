/*
 * Chooses seats on the plan, by keyboard or in a menu, mostly on the way to the payment, and
 * checks prices, quotas and seats that are given back or lost to somebody quicker. Each test opens
 * a performance by its address and finds seats by id; the marker of a seat tells whether it is
 * chosen. Nearly every number stands for a fixed performance, hall or price of the backend, so the
 * expected totals hold for those alone. Where a booking goes on to the payment, the visitor signs
 * in after choosing, unless already signed in.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, expectAccessible, signIn, skipOnboarding, test } from './journey';

test.beforeEach(({ page }) => skipOnboarding(page));

const seat = (page: Page, id: string) => page.locator(`#seat_${id}`);
/**
 * Stands for a choice: it appears when a seat is taken and is gone from the document, not just
 * hidden, once the seat is given back.
 */
const marker = (page: Page, id: string) => page.locator(`#miniticket_seat_${id}`);
const onwards = (page: Page) => page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' });

/** Taps the middle of a sector's outline, which its name covers. */
async function tapSector(page: Page, id: number): Promise<void> {
  const outline = page.locator(`[data-type=sectorFull][data-sectionid="${id}"]`);
  // boundingBox() gives null for an outline that isn't visible, and the ! below would hide that
  // from the compiler.
  await outline.waitFor();
  const { x, y, width, height } = (await outline.boundingBox())!;
  // A tap at coordinates reaches whatever lies on top, here the name. The locator's own tap would
  // wait for the outline itself to receive it. An outline that starts at x 100 and is 60 wide is
  // tapped at x 130.
  await page.touchscreen.tap(x + width / 2, y + height / 2);
}

/** Opens the list, if need be, and gives its rows. */
async function ticketsOf(page: Page): Promise<Locator> {
  // The button changes its name with its state, so the pattern has to match both.
  const list = page.getByRole('button', { name: /Alle Tickets anzeigen|Tickets ausblenden/ });
  // It takes a moment after the first seat.
  await list.waitFor();
  // A tap on an open list would close it, so this helper may be called in either state.
  if ((await list.getAttribute('aria-expanded')) === 'false') await list.tap();
  return page.locator('qz-ticket-small');
}

test('a visitor chooses seats, signs in, accepts the rules and comes to the payment', async ({ page }) => {
  const reservations: string[] = [];
  // Listens from before the first page load, so that no reservation goes uncounted.
  page.on('request', (request) => {
    if (request.url().endsWith('/reserve')) reservations.push(request.url());
  });

  await page.goto('/reservation/seatplan/933/93301');
  await seat(page, '11002').tap();
  await seat(page, '10702').tap();
  await expect(marker(page, '10702')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Gesamt: 72,00 €' })).toBeVisible();
  // A second tap gives the seat back.
  await seat(page, '10702').tap();
  await expect(marker(page, '10702')).toHaveCount(0);
  await expectAccessible(page);

  // Two clicks in quick succession must still reserve only once, which the count at the end
  // proves.
  await onwards(page).dblclick();
  await signIn(page);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Ich habe die Bedingungen gelesen' }).tap();
  await expect(page).toHaveURL(/\/payment\/checkout\/933\/93301/);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  // This compares once, without retrying. The new address and the end of the loading are therefore
  // awaited first.
  expect(reservations).toHaveLength(1);
});

test('every kind of hall shows its seats', async ({ page }) => {
  await test.step('by sector, where there are 5,000', async () => {
    await page.goto('/reservation/seatplan/926/92601');
    await tapSector(page, 8);
    // Measures anew at each call, so that the poll can follow the plan while it zooms. Of the 16.5
    // pixels it waits for, 4.5 belong to the ring, 2.25 on either side.
    const width = async () => (await seat(page, '80101').boundingBox())!.width;
    await seat(page, '80101').tap();
    // 12 pixels, and the ring around them.
    await expect.poll(width, 'they come closer first').toBeCloseTo(16.5);
    // The first tap only brought the plan closer. Tapping before the zoom has ended could miss the
    // seat.
    await seat(page, '80101').tap();
    await expect(marker(page, '80101')).toBeVisible();
    await expect(await ticketsOf(page)).toHaveCount(1);
  });

  await test.step('by tier', async () => {
    await page.goto('/reservation/seatplan/901/90101');
    await seat(page, '10109').tap();
    await page.getByRole('button', { name: 'Bereich wechseln' }).tap();
    await page.getByRole('button', { name: '1. Rang' }).tap();
    await seat(page, '30101').tap();
    await expect(marker(page, '30101')).toBeVisible();
    // One seat from each tier: the change of tier must not lose the first.
    await expect(await ticketsOf(page)).toHaveCount(2);
  });

  await test.step('with the special ones, which are confirmed', async () => {
    await page.goto('/reservation/seatplan/927/92701');
    await seat(page, '10508').tap();
    const popover = page.locator('ion-popover');
    await expect(popover).toContainText('abnehmbare Armlehne');
    // The seat counts as chosen only after the box is ticked and the choice confirmed.
    await popover.getByRole('checkbox').tap();
    await popover.getByRole('button', { name: 'Platz wählen' }).tap();
    await expect(marker(page, '10508')).toBeVisible();
  });

  await test.step('where parties keep their distance', async () => {
    await page.goto('/reservation/seatplan/932/93201');
    await seat(page, '10201').tap();
    await page.locator('ion-alert').getByRole('button', { name: 'OK' }).tap();
    // The first tap only led to the notice. Had it chosen the seat as well, this one would give it
    // back and the marker would be missing.
    await seat(page, '10201').tap();
    await expect(marker(page, '10201')).toBeVisible();
    await page.getByRole('button', { name: 'Ticketoptionen' }).tap();
    await page.locator('qz-number-of-tickets').getByRole('button', { name: 'Hinzufügen' }).tap();
    await page.locator('ion-menu').getByRole('button', { name: 'Schließen' }).tap();
    // One ticket comes from the tapped seat, the other from the button in the menu, which has to
    // be closed before the list can be reached.
    await expect(await ticketsOf(page)).toHaveCount(2);
  });
});

test('discounts and quotas change what a seat costs, and which there are', async ({ page }) => {
  await page.goto('/reservation/seatplan/927/92701');
  await seat(page, '10101').tap();
  // ticketsOf() opens the list, and both locators look up their elements anew at each use, so they
  // stay valid while prices change.
  const [ticket, total] = [(await ticketsOf(page)).first(), page.locator('qz-ticket-container')];
  await expect(total).toContainText('Gesamt: 58,00 €');
  await ticket.tap();
  await ticket.getByText('Ermäßigt').tap();
  await expect(total).toContainText('Gesamt: 43,50 €');
  await expect(onwards(page)).toBeEnabled();
  await ticket.tap();
  await ticket.getByText('Erste Reihe zum halben Preis').tap();
  // Half of the full 58,00 €. Had the discount been taken from the reduced 43,50 €, it would be
  // 21,75 €, so the second choice replaces the first.
  await expect(total).toContainText('Gesamt: 29,00 €');

  await page.getByRole('button', { name: 'Ticketoptionen' }).tap();
  await expectAccessible(page);
  await page.getByRole('radio', { name: 'Plätze anzeigen' }).tap();
  // Waits until some seats are dimmed. Otherwise the count of zero below would also pass before
  // anything had happened.
  await expect(page.locator('.dimmed circle').first()).toBeVisible();
  await expect(page.locator('.dimmed').locator('#seat_10101')).toHaveCount(0);

  const switcher = page.locator('qz-quota-switcher');
  await switcher.locator('summary').tap();
  await switcher.getByRole('button', { name: 'Mitgliederplätze' }).tap();
  await signIn(page);
  await expect(switcher.locator('summary')).toHaveText('Mitgliederplätze');
  // The seat was chosen from the regular quota and doesn't survive the change to another.
  await expect(marker(page, '10101')).toHaveCount(0);
  // The prefix leaves out ids that begin with occupied_seat_ or miniticket_seat_. Which seat comes
  // first doesn't matter here, only its price.
  await page.locator('circle[id^=seat_]').first().tap();
  await expect(total).toContainText('Gesamt: 13,00 €');
});

test('a seat that was given back after a look at the payment stays away', async ({ page }) => {
  const open = () => page.locator('section qz-booking-button').getByRole('button').tap();
  const switcher = page.locator('qz-quota-switcher');
  await page.goto('/app/home/booking/927/92701');
  await open();
  for (const id of ['10101', '10102']) await seat(page, id).tap();
  await onwards(page).tap();
  await signIn(page);
  await expect(page).toHaveURL(/\/payment\/checkout/);
  await page.goBack();
  // Both seats are still chosen after the way back, so this tap gives one of them up.
  await seat(page, '10102').tap();
  await expect(marker(page, '10102')).toHaveCount(0);

  await switcher.locator('summary').tap();
  await switcher.getByRole('button', { name: 'Mitgliederplätze' }).tap();
  await expect(marker(page, '10101')).toHaveCount(0);
  await page.goBack();
  // The old plan must have left the document, or the markers below could be found in it instead of
  // the reopened one.
  await expect(page.locator('qz-seatplan')).toHaveCount(0);
  await open();
  // Reopened, the booking is back at the regular seats with the one that was kept. The other must
  // not return, although it had gone as far as the payment.
  await expect(marker(page, '10101')).toBeVisible();
  await expect(marker(page, '10102')).toHaveCount(0);

  await page.getByRole('button', { name: 'Ohne Saalplan wählen' }).press('Enter');
  await expect(page.locator('qz-seatplan')).toBeHidden();
  // The price of a single seat, so the one that was given back isn't counted here either.
  await expect(page.getByRole('button', { name: 'Gesamt: 58,00 €' })).toBeVisible();
});

test('whoever finds the regular seats sold out takes others', async ({ page, troubles }) => {
  const switcher = page.locator('qz-quota-switcher');
  await page.goto('/reservation/bestseat/920/92002');
  await expect(page.getByText('Diese Plätze sind ausverkauft')).toBeVisible();
  await expect(switcher).toBeVisible();

  // The same performance once more, now by way of its booking page, where an alert comes before
  // the plan.
  await page.goto('/app/home/booking/920/92002');
  await page.locator('section qz-booking-button').getByRole('button').tap();
  await page.locator('ion-alert').getByRole('button', { name: 'Ok' }).tap();
  await expect(page.getByText('Diese Plätze sind ausverkauft')).toBeVisible();
  await expectAccessible(page);
  await switcher.locator('summary').tap();
  await switcher.getByRole('button', { name: 'Mitgliederplätze' }).tap();
  await signIn(page);
  await page.locator('circle[id^=seat_]').first().tap();
  await expect(page.locator('qz-ticket-container')).toContainText('Gesamt: 15,00 €');
  // splice(0) empties the list while reading it, so the expected trouble doesn't stay behind.
  // Joined, the entries can be searched without knowing which one names the plan.
  expect(troubles.splice(0).join()).toContain('/seatplan/new/92002');
});

test('of two who want the same seat, the slower one is told and keeps the others', async ({
  page,
  browser,
  baseURL,
  troubles,
}) => {
  // This page gets a browser context of its own, so the two share no cookies and count as two
  // visitors. The beforeEach above prepares only the other page.
  const quicker = await browser.newPage({ baseURL, hasTouch: true, locale: 'de' });
  await skipOnboarding(quicker);
  await quicker.goto('/login-link?token=sandbox-secure&clienttoken=sandbox-client&email=neu@lakmora.example');
  await quicker.locator('ion-alert').getByRole('button').last().tap();
  await quicker.waitForURL(/\/app\//);
  // Both must hold the seat before either reserves it, or the slower one would find it taken from
  // the start.
  for (const each of [page, quicker]) {
    await each.goto('/reservation/seatplan/927/92701');
    await seat(each, '10101').tap();
  }
  await seat(page, '10102').tap();
  await onwards(quicker).tap();
  await expect(quicker).toHaveURL(/\/payment\/checkout/);

  // Only now that the quicker one has reached the payment is the seat certain to be lost.
  await onwards(page).tap();
  await signIn(page);
  await page.locator('ion-alert', { hasText: 'schneller' }).getByRole('button', { name: 'OK' }).tap();
  // The underscore at the end keeps longer seat numbers with the same beginning out of the count.
  await expect(page.locator('[id^=occupied_seat_10101_]')).toHaveCount(2);
  await expect(marker(page, '10102')).toBeVisible();
  await expect(await ticketsOf(page)).toHaveCount(1);
  // The seat that is left can still be booked, without signing in again.
  await onwards(page).tap();
  await expect(page).toHaveURL(/\/payment\/checkout/);
  expect(troubles.splice(0)).toHaveLength(2);
});

test('who sees no plan books the best seats by keyboard', async ({ page }) => {
  await page.goto('/reservation/seatplan/927/92701?priceGroupId=2');
  await seat(page, '10101').tap();
  const leavePlan = page.getByRole('button', { name: 'Ohne Saalplan wählen' });
  await page.getByRole('button', { name: 'Ticketoptionen' }).focus();
  // Checks the order of focus too: the way out of the plan has to be the very next stop.
  await page.keyboard.press('Tab');
  await expect(leavePlan).toBeFocused();
  await page.keyboard.press('Enter');
  // The whole address is compared, so the price group has to come along.
  await expect(page).toHaveURL('/reservation/bestseat/927/92701?priceGroupId=2');
  // Both pages show the same seats while the new one slides in.
  await expect(page.locator('qz-seatplan')).toBeHidden();
  const add = page.getByRole('button', { name: /Hinzufügen.*Kategorie 2/ });
  await add.focus();
  await page.keyboard.press('Enter');
  // Works only if the button keeps the focus after the first ticket is added.
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Gesamt: 66,00 €' })).toBeVisible();
  await expectAccessible(page);
  await onwards(page).focus();
  await page.keyboard.press('Enter');
  await signIn(page);
  await expect(page).toHaveURL(/\/payment\/checkout\/927\/92701/);
});
