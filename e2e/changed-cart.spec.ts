/*
 * Checks that the payment sells what the customer sees, even when the cart changes through an
 * edited price, another window, a second purchase opened above it or a late answer. Ionic can keep
 * several pages in the document while the tests go to and fro, so the helpers pick the visible
 * one. Most tests end with buy, and the address of the finished order tells which purchase went
 * through. Waits for requests and answers are set up before the tap that causes them.
 */
import type { Page } from '@playwright/test';
import { expect, follow, signIn, skipOnboarding, test } from './journey';

/** Event 908 has several prices and no quotas, so the payment offers to change the price. */
const LA_SYLPHIDE = '908/90801';
const BIRTHDAY = 'Geburtstagsgutschein';

/**
 * Filtered by visibility, because the payment of an earlier purchase can still lie hidden below
 * the current one.
 */
const payment = (page: Page) => page.locator('qz-page-payment').filter({ visible: true });
const total = (page: Page) => payment(page).locator('qz-footer .total');
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap();
/**
 * The notice may come as a toast or as an alert; tests that go on after the alert close it with
 * "OK".
 */
const hint = (page: Page) => page.locator('ion-toast, ion-alert', { hasText: 'Warenkorb hat sich geändert' });

test.beforeEach(({ page }) => skipOnboarding(page));

/** Chooses these seats on the seat plan, and taps "Continue". */
async function chooseSeats(page: Page, performance: string, ...seats: string[]): Promise<void> {
  await page.goto(`/reservation/seatplan/${performance}`);
  await continueWith(page, ...seats);
}

/**
 * Kept apart from chooseSeats for plans that are opened within the running app, where loading the
 * address would lose the pages below. Two plans can then hold the same seat number, hence the
 * filter.
 */
async function continueWith(page: Page, ...seats: string[]): Promise<void> {
  for (const seat of seats) await page.locator(`#seat_${seat}`).filter({ visible: true }).tap();
  await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
}

/**
 * The button on the page and the one in the confirming alert have the same label, so the second
 * tap is bound to the alert.
 */
async function buy(page: Page): Promise<void> {
  await tap(page, 'Jetzt kaufen');
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
}

test('a price that was changed in the cart is the one that is paid', async ({ page }) => {
  await chooseSeats(page, LA_SYLPHIDE, '11002');
  await signIn(page);
  // Kept as text for comparison: after the change the payment must show another amount.
  const before = await total(page).textContent();
  await tap(page, 'Ermäßigung ändern');
  const ticket = page.locator('qz-cart-config-element');
  await ticket.getByRole('button', { name: 'Bearbeiten' }).tap();
  await page.locator('ion-popover').getByText('Bearbeiten').tap();
  await page.getByRole('radio', { name: 'Ermäßigt' }).tap();
  const reserved = page.waitForResponse(/\/reserve$/);
  await tap(page, 'OK');
  await reserved;
  // The answer alone is not enough; the button is enabled again only when the cart is ready to go
  // on.
  await expect(page.getByRole('button', { name: 'Weiter zur Zahlung' })).toBeEnabled();
  // The way back skips "Weiter zur Zahlung", so the payment that was already open has to take up
  // the new price.
  await page.locator('qz-page-cart-configuration qz-back-button').tap();
  await expect(total(page)).not.toHaveText(before!);
  await expect(hint(page)).toBeVisible();
  await buy(page);
  await expect(page).toHaveURL(/\/finishedorder/);
});

test('credits that were chosen in the cart are still chosen after a look at the payment', async ({
  page,
}) => {
  await chooseSeats(page, '931/93102', '11002');
  await signIn(page);
  await page.locator('ion-segment-button', { hasText: 'Übersicht' }).tap();
  // Bound to the cart page, since the payment shows a checkbox with the same label.
  const credit = page.locator('qz-page-cart-configuration').getByRole('checkbox', { name: BIRTHDAY });
  await credit.tap();
  await expect(credit).toBeChecked();
  // Collects the total of each visit. Equal totals show that the credit was neither lost nor
  // deducted a second time.
  const totals: (string | null)[] = [];
  for (const time of ['first', 'second']) {
    await tap(page, 'Weiter zur Zahlung');
    await expect(payment(page).getByRole('checkbox', { name: BIRTHDAY }), time).toBeChecked();
    totals.push(await total(page).textContent());
    await payment(page).locator('qz-back-button').tap();
    await expect(payment(page)).toHaveCount(0);
    await expect(credit, time).toBeChecked();
  }
  expect(totals[1]).toBe(totals[0]);
});

test('what another window has put into the cart is shown before it is sold', async ({ page }) => {
  await chooseSeats(page, LA_SYLPHIDE, '11202');
  await signIn(page);
  const cart = payment(page).locator('qz-cart');
  await expect(cart).toContainText('Reihe 12, Platz 2');
  // A page of the same context shares the login with the first one, and so works on the same
  // customer's cart.
  const other = await page.context().newPage();

  await test.step('another seat', async () => {
    // The first tap gives the old one back.
    await chooseSeats(other, LA_SYLPHIDE, '11202', '11203');
    await expect(payment(other).locator('qz-cart')).toContainText('Reihe 12, Platz 3');
    await page.bringToFront();
    // This window still shows seat 2 while the cart holds seat 3. The purchase must stop with the
    // notice, and the new seat appears after "OK".
    await buy(page);
    await expect(hint(page)).toBeVisible();
    await tap(page, 'OK');
    await expect(cart).toContainText('Reihe 12, Platz 3');
  });

  await test.step('another event, and a donation of its own', async () => {
    await chooseSeats(other, '927/92701', '11002');
    await expect(total(other)).toBeVisible();
    await other.goto('/contribution-option/81');
    await other.getByRole('button', { name: '10 €' }).tap();
    await other.getByRole('button', { name: 'Weiter zur Zahlung' }).tap();
    await expect(total(other)).toContainText('10,00 €');
    await other.close();
    // The other window has since gone on to event 927 and a donation. Neither may stop or replace
    // this purchase, which must end with event 908.
    await buy(page);
    await expect(page).toHaveURL(/\/finishedorder\?eventId=908/);
  });
});

test('a package is paid after a look at the payment of another evening', async ({ page }) => {
  await page.goto('/package-reservation/15');
  await signIn(page);
  await page.getByRole('button', { name: 'Hinzufügen' }).tap();
  await tap(page, 'Weiter zu den Events');
  // Ionic marks modals that are in the document but not shown with this class, so only the open
  // one counts.
  const modal = page.locator('ion-modal:not(.overlay-hidden)');
  // The two rounds differ. For "Paquita", index 0, the modal is already open and a date must be
  // picked with "Wählen"; for "Kabale und Liebe", index 1, the modal has to be opened first and
  // the tap on the event is enough.
  for (const [index, event] of ['Paquita', 'Kabale und Liebe'].entries()) {
    if (index) await page.getByRole('button', { name: 'Wähle dein 2. Event' }).tap();
    await modal.getByRole('button', { name: event }).tap();
    if (!index) await modal.getByRole('button', { name: 'Wählen' }).first().tap();
    await expect(modal).toHaveCount(0);
  }
  await tap(page, 'Weiter zur Zahlung');
  await expect(page.getByText('Paket gesamt')).toBeVisible();

  // Opens the plan on top of the package's payment, which must still be there on the way back.
  await follow(page, `/reservation/seatplan/${LA_SYLPHIDE}`);
  await continueWith(page, '11202');
  await expect(page).toHaveURL(/\/payment\/checkout/);
  await expect(total(page)).toBeVisible();
  // Two steps back lead from the payment of event 908 over its seat plan to the package. The
  // purchase below then has to sell the package and not the seat.
  for (const address of [`/reservation/seatplan/${LA_SYLPHIDE}`, '/package-reservation/15']) {
    await page.goBack();
    await expect(page).toHaveURL(address);
  }
  await buy(page);
  await expect(page).toHaveURL(/\/finishedorder/);
});

test('another plan and a donation leave the seats that somebody is choosing', async ({ page }) => {
  await page.goto(`/reservation/seatplan/${LA_SYLPHIDE}`);
  for (const seat of ['11202', '11203']) await page.locator(`#seat_${seat}`).tap();
  await expect(page.locator('qz-ticket-container')).toContainText('2 Tickets');
  await follow(page, '/reservation/seatplan/927/92701');
  // Both plans may be in the document at this moment, so the tap goes to the visible one.
  await page.locator('#seat_10101').filter({ visible: true }).tap();
  await page.goBack();
  // The plan that was left must be gone, and its seat must not have replaced the two that were
  // chosen before.
  await expect(page.locator('qz-seatplan')).toHaveCount(1);
  await expect(page.locator('#miniticket_seat_11203')).toBeVisible();
  await expect(page.locator('qz-ticket-container')).toContainText('2 Tickets');
  await follow(page, '/contribution-option/81');
  await signIn(page);
  await page.getByRole('button', { name: '10 €' }).tap();
  await page.getByRole('button', { name: 'Weiter zur Zahlung' }).tap();
  await buy(page);
  await expect(page).toHaveURL(/\/finishedorder/);
  // Buying the donation must not clear the choice either: the plan opens with the two seats again.
  await follow(page, `/reservation/seatplan/${LA_SYLPHIDE}`);
  await expect(page.locator('qz-ticket-container')).toContainText('2 Tickets');
});

test('a donation that is chosen above the payment of a voucher is the one that is paid', async ({ page }) => {
  await page.goto('/app/user/voucherpurchase');
  await page.getByRole('radio', { name: 'Geschenk zum Geburtstag' }).tap();
  await tap(page, '100 €');
  await tap(page, 'Kaufen');
  await signIn(page);
  await expect(total(page)).toContainText('100,00 €');
  await follow(page, '/contribution-option/81');
  await tap(page, '10 €');
  await tap(page, 'Weiter zur Zahlung');
  // This can't match the voucher's total by accident, as "100,00 €" doesn't contain "10,00 €".
  await expect(total(page)).toContainText('10,00 €');
  await buy(page);
  await expect(page).toHaveURL(/\/finishedorder\?contributionOptionIds=81/);
});

test('a membership whose sale answers late does not take the place of a ticket', async ({ page }) => {
  await chooseSeats(page, '927/92701', '10101');
  await signIn(page);
  await expect(total(page)).toContainText('58,00 €');
  // Does nothing until the route handler below puts its resolver here, so it may be called only
  // after the request has gone out.
  let answer = (): void => undefined;
  // Holds the sale of the membership back until the test calls answer.
  await page.route(/\/simple\/94001/, async (route) => {
    await new Promise<void>((resolve) => (answer = resolve));
    await route.continue();
  });
  await follow(page, '/app/home/subscription-info/event/940');
  const asking = page.waitForRequest(/\/simple\/94001/);
  await tap(page, 'Jetzt verlängern');
  await asking;
  // Leaves the membership while its answer is still pending, so that the answer arrives over the
  // payment of the ticket.
  await page.goBack();
  await expect(page).toHaveURL(/checkout\/927/);

  const answered = page.waitForResponse(/\/simple\/94001/);
  answer();
  await answered;
  await buy(page);
  // Event 927 is the ticket; the late answer for 940 must not have become the thing that is paid.
  await expect(page).toHaveURL(/\/finishedorder\?eventId=927/);
});

test('credits and the way to pay stay chosen below another payment, until the credits are spent', async ({
  page,
}) => {
  // Takes the page as an argument because the test looks at the credit in two windows.
  const credit = (where: Page) => payment(where).getByRole('checkbox', { name: BIRTHDAY });
  await chooseSeats(page, '927/92701', '10101');
  await signIn(page);
  await credit(page).tap();
  // With the credit, 3,00 € remain of the 58,00 € that the same seat costs at the end of the test,
  // when the credit is gone.
  await expect(total(page)).toContainText('3,00 €');
  await payment(page).getByRole('radio', { name: 'Sofortüberweisung' }).tap();

  await follow(page, `/reservation/seatplan/${LA_SYLPHIDE}`);
  await continueWith(page, '11202');
  await expect(page).toHaveURL(/\/payment\/checkout\/908/);
  // The choice belongs to one payment: the credit ticked for event 927 must not be ticked for 908.
  await expect(credit(page)).not.toBeChecked();
  // The first step back reaches the seat plan, the second the payment of event 927, where the
  // credit and the way to pay must be as they were left.
  for (const address of [/seatplan/, /checkout\/927/]) {
    await page.goBack();
    await expect(page).toHaveURL(address);
  }
  await expect(total(page)).toContainText('3,00 €');
  await expect(payment(page).getByRole('radio', { name: 'Sofortüberweisung' })).toBeChecked();
  await payment(page).getByRole('radio', { name: 'Kreditkarte' }).first().tap();

  const other = await page.context().newPage();
  await chooseSeats(other, '901/90101', '10109');
  // Spends the same credit on another order while the first window still has it ticked.
  await credit(other).tap();
  await buy(other);
  await expect(other).toHaveURL(/\/finishedorder/);
  await page.bringToFront();
  // The credit no longer exists, so this purchase must stop with the notice. Afterwards the
  // checkbox is gone and the total is back at 58,00 €.
  await buy(page);
  await expect(hint(page)).toBeVisible();
  await tap(page, 'OK');
  await expect(total(page)).toContainText('58,00 €');
  await expect(credit(page)).toHaveCount(0);
});

test('the cart is there for whoever goes to and fro in the browser', async ({ page }) => {
  await chooseSeats(page, '931/93102', '11002', '11003');
  await signIn(page);
  const tickets = page.locator('qz-cart-config-element').filter({ visible: true });
  const removeTicket = async () => {
    await tickets.first().getByRole('button', { name: 'Bearbeiten' }).tap();
    await page.locator('ion-popover').getByText('Entfernen').tap();
    await tap(page, 'Ja');
  };
  await removeTicket();
  await expect(tickets).toHaveCount(1);
  // Waits until the cart is ready again, so that the step back doesn't cut into the removal.
  await expect(page.getByRole('button', { name: 'Weiter zur Zahlung' })).toBeEnabled();
  await page.goBack();
  // The plan has to follow the cart: two seats were chosen, one was removed, and one small ticket
  // is left.
  await expect(page.locator('[id^=miniticket_seat_]')).toHaveCount(1);
  await expect(page.locator('qz-page-cart-configuration')).toHaveCount(0);
  await page.goForward();

  await tap(page, 'Weiter zur Zahlung');
  await expect(total(page)).toBeVisible();
  await page.goBack();
  await expect(payment(page)).toHaveCount(0);
  // The payment is not opened again by going forward; the browser ends on the page of the event,
  // and one step back returns to the cart.
  await page.goForward();
  await expect(page).toHaveURL(/\/performances\/931/);
  await page.goBack();
  // While the event's page slides out over the cart, a tap that begins on a ticket can end on that page.
  await expect(page.locator('qz-event-page')).toHaveCount(0);
  await expect(tickets).toHaveCount(1);

  // Without prices there may be no currency either.
  await page.route(/\/reserve$/, async (route) => {
    // Fetches the real answer and changes only the currency. JSON has no undefined, so the field
    // is missing from what the app receives.
    const response = await route.fetch();
    const { selected, ...answer } = (await response.json()) as { selected: object };
    await route.fulfill({ response, json: { ...answer, selected: { ...selected, currency: undefined } } });
  });
  const reserved = page.waitForResponse(/\/reserve$/);
  await removeTicket();
  await reserved;
  // The pattern allows nothing but spaces after "0,00", so neither a currency sign nor the word
  // "undefined" may follow the amount.
  await expect(page.locator('qz-page-cart-configuration qz-title')).toHaveText(/Gesamt: 0,00\s*$/);
});

test('whoever goes back while an order starts sees how it ends, without a network too', async ({ page }) => {
  await chooseSeats(page, LA_SYLPHIDE, '11202');
  await signIn(page);
  // Holds the order back until the app has asked for the customer's tickets, so the step back
  // happens while the outcome is still open.
  await page.route('**/startorder', async (route) => {
    // The app looks for what has become of the order.
    await page.waitForResponse(/\/order\/mytickets/);
    // No code arrives any more.
    await page.route('**/*.js', () => undefined);
    await route.continue();
  });
  const asking = page.waitForRequest('**/startorder');
  await buy(page);
  // Going back before the request is out would leave no order to follow.
  await asking;
  await page.goBack();
  // The end of the order must show although the payment page was left, and without an alert over
  // it.
  await expect(page.getByRole('button', { name: 'Weiter stöbern' })).toBeVisible();
  await expect(page.locator('ion-alert')).toHaveCount(0);
});
