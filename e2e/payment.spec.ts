/*
 * Plays purchases through a browser, from the choice of a seat to the page of thanks, and checks
 * what is asked, charged and offered again on the way. choose takes a seat on the plan of a date,
 * and chooseAndSignIn adds the sign-in of the demo member. After that a test picks a way to pay
 * and calls buy, which also answers the question whether to buy. The locators payment, purchase
 * and progress are looked up anew at each use, so they can be named before their elements exist.
 * Within a test the sign-in lasts, so later seats need choose alone.
 */
import type { Page } from '@playwright/test';
import { addCard, enterCard } from './cards';
import { expect, expectAccessible, hasRested, signIn, skipOnboarding, test } from './journey';

/**
 * Fits the default performance of choose, 927/92701. It has no end anchor, so more parameters may
 * follow. An order for another date needs a pattern of its own.
 */
const THANKS = /\/finishedorder\?eventId=927&performanceId=92701/;

/** The edition glimmer has no onboarding. */
test.beforeEach(async ({ page, edition }) => {
  if (edition === 'lk') await skipOnboarding(page);
});

/** Chooses a seat, and goes on to its payment. */
async function choose(page: Page, seat: string, performance = '927/92701'): Promise<void> {
  // This loads the app anew, so nothing held in the page's memory survives from an earlier order.
  // It returns after the last tap without waiting for an address, because a visitor meets the
  // sign-in there and a member the payment.
  await page.goto(`/reservation/seatplan/${performance}`);
  await page.locator(`#seat_${seat}`).tap();
  await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
}

/** Chooses a seat, and comes to its payment as the demo member. */
async function chooseAndSignIn(page: Page, seat = '10101'): Promise<void> {
  // Works for the default performance only, since the address awaited below names 927/92701. Tests
  // of other dates call choose and signIn themselves.
  await choose(page, seat);
  await signIn(page);
  await expect(page).toHaveURL(/\/payment\/checkout\/927\/92701/);
  // The loading overlay lies over the page and would catch the first tap meant for the payment.
  await expect(page.locator('ion-loading')).toHaveCount(0);
}

/**
 * The payment has one of two elements, and naming both lets the same helpers serve the default
 * edition and glimmer.
 */
const payment = (page: Page) => page.locator('qz-page-payment, qz-payment-page');
/**
 * The label changes when credits cover the whole price, so both are accepted.
 */
const purchase = (page: Page) =>
  payment(page).getByRole('button', { name: /Jetzt kaufen|Mit Credits kaufen/ });
const progress = (page: Page) => page.locator('qz-order-progress');
const payBy = (page: Page, method: string) => payment(page).getByRole('radio', { name: method }).tap();

/**
 * The page's button and the one in the alert can bear the same name, so each is sought within its
 * own element. It does not wait for an outcome: the caller says whether thanks, a failure or a
 * question of the bank must follow.
 */
async function buy(page: Page): Promise<void> {
  await purchase(page).tap();
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
}

test('a stored card pays for a seat with a code, and credits alone for the next', async ({ page }) => {
  const orders: unknown[] = [];
  // The listener belongs to the page and outlives its navigations, so it gathers the orders of
  // both purchases. It has to be in place before the first tap on the purchase button.
  page.on('request', (request) => {
    if (request.url().endsWith('/startorder')) orders.push(request.postDataJSON());
  });
  await chooseAndSignIn(page);
  await expectAccessible(page);

  // Two quick clicks must raise one question only: after a single Abbrechen no alert may be left.
  await purchase(page).dblclick();
  await page.locator('ion-alert').getByRole('button', { name: 'Abbrechen' }).tap();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await payment(page).getByRole('textbox', { name: 'Code eingeben' }).fill('NACHTEULE');
  await payment(page).getByRole('button', { name: 'Einlösen' }).tap();
  // The reduced price has to appear both here and in the request, as 46,40 € on the page and as
  // the number 46.4 in the body.
  await expect(payment(page).locator('qz-footer')).toContainText('46,40 €');
  await buy(page);
  await expectAccessible(page);
  await expect(page).toHaveURL(THANKS);
  // The array must have exactly one entry, so this also proves that the cancelled question started
  // no order.
  expect(orders).toEqual([expect.objectContaining({ totalAmount: 46.4 })]);

  await page.goto('/reservation/seatplan/927/92701');
  // A sold seat changes its id from seat_10101 to one that begins with occupied_seat_10101. It
  // need only be in the document, not visible.
  await expect(page.locator('[id^="occupied_seat_10101"]').first()).toBeAttached();
  await choose(page, '10102');
  await payment(page).getByRole('checkbox', { name: 'Geburtstagsgutschein' }).tap();
  await payment(page).getByRole('checkbox', { name: 'Stromausfall' }).tap();
  // Both credits together cover the seat, so there is nothing left to choose a method for. The
  // order below must then carry a total of 0.
  await expect(payment(page).locator('qz-payment-selection')).toHaveCount(0);
  await buy(page);
  await expect(page).toHaveURL(THANKS);
  expect(orders.at(-1)).toMatchObject({ totalAmount: 0 });
});

test('whoever goes on tapping is asked once whether to buy', async ({ page }) => {
  await chooseAndSignIn(page);
  // Measured before the first tap, because the button may be covered or gone by the time the
  // tapping starts.
  const { x, y, width, height } = (await purchase(page).boundingBox())!;
  await purchase(page).tap();
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  // Runs inside the page, since a tap by Playwright would wait until its target can be reached,
  // whereas this has to hit whatever lies there. A box at x 20 with a width of 200 gives 120 as
  // its left coordinate.
  const questions = await page.evaluate(
    ([left, top]) =>
      new Promise<number>((resolve) => {
        // Counting starts after the first question has been answered, so the expected number is 0,
        // not 1.
        let count = 0;
        document.addEventListener('ionAlertWillPresent', () => count++);
        const tapOn = () => {
          // The path is the only way out of the loop. If the order never arrives, the promise
          // stays open until the test times out. A full page load on the way would end the script
          // too, so the app has to get there by its own routing.
          if (location.pathname === '/finishedorder') return resolve(count);
          // There is no element at a point outside the viewport, hence the optional call.
          (document.elementFromPoint(left, top) as HTMLElement | null)?.click();
          // One click per frame leaves the app time to draw, so that the clicks also land on what
          // appears in between.
          requestAnimationFrame(tapOn);
        };
        tapOn();
      }),
    [x + width / 2, y + height / 2],
  );
  expect(questions).toBe(0);
});

test('nobody goes back to what has been paid', async ({ page }) => {
  // Starts one page before the plan, because this is the entry in the history that the way back
  // must reach in the end.
  await page.goto('/app/home/booking/927/92701');
  await page.getByRole('button', { name: 'Tickets wählen' }).tap();
  await page.locator('#seat_10101').tap();
  await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
  await signIn(page);
  await buy(page);
  await expect(page).toHaveURL(THANKS);
  await expectAccessible(page);

  await page.getByRole('button', { name: 'Weiter stöbern' }).tap();
  await expect(page).toHaveURL('/app/home');
  // Ionic's outlet keeps pages in the document when others cover them. These have to be removed,
  // not just hidden, or a step back could show them again.
  await expect(page.locator('qz-finished-order, qz-seatplan')).toHaveCount(0);
  // Uses the browser's own history instead of a button of the app. It must skip the thanks, the
  // payment and the plan, and land where the booking began.
  await page.evaluate(() => history.back());
  await expect(page).toHaveURL('/app/home/booking/927/92701');
});

test('a new card is declined, confirmed by its bank, or fails in a step of the order', async ({ page }) => {
  await chooseAndSignIn(page);
  await test.step('declined', async () => {
    // The digits decide the outcome: 0002 is declined in an alert, 9002 and 9003 fail with an
    // offer to try again, and 3155 brings up the bank's question.
    await addCard(page, '0002');
    await buy(page);
    await page.locator('ion-alert', { hasText: 'abgelehnt' }).getByRole('button', { name: 'OK' }).tap();
    // A second message would lie over the plan.
    await payment(page).locator('qz-back-button').tap();
    // The seat is not tapped again, so the plan must still hold it after the declined card.
    await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
  });

  for (const digits of ['9002', '9003']) {
    await test.step(`failed, and to be tried again: ${digits}`, async () => {
      await addCard(page, digits);
      await buy(page);
      await progress(page).getByRole('button', { name: 'Schließen und neu versuchen' }).tap();
      // The progress has to be gone before the next round, which enters its card on the page
      // beneath.
      await expect(progress(page)).toHaveCount(0);
    });
  }

  await test.step('confirmed by the bank, at the second time of asking', async () => {
    await addCard(page, '3155');
    await buy(page);
    await page.getByRole('button', { name: 'Ablehnen' }).tap();
    await page.locator('ion-alert').getByRole('button', { name: 'OK' }).tap();
    // A refusal ends the attempt, so the card is entered a second time before the order is started
    // again.
    await addCard(page, '3155');
    await buy(page);
    await page.getByRole('button', { name: 'Bestätigen' }).tap();
    await expect(page).toHaveURL(THANKS);
  });
});

test('a release in the middle of a booking takes nothing from its customer', async ({ page, troubles }) => {
  await page.goto('/reservation/seatplan/927/92701');
  // Waits until the page has rested, so that what it loads by itself is there before the scripts
  // are cut off. Blocking them earlier would stop the app from starting at all.
  await page.waitForFunction(hasRested);
  // From here on a script such as /chunk-AB12.js is answered with 404, as it would be once a
  // release has replaced it. Whatever the booking still needs must therefore have been loaded
  // already.
  await page.route(/\/(main|chunk)-[^/]+\.js$/, (route) => route.fulfill({ status: 404 }));

  await page.locator('#seat_10101').tap();
  await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
  await signIn(page);
  await addCard(page, '4242');
  // The second argument is the message printed on failure. It is checked before the purchase, when
  // the plan, the sign-in and the payment have all been entered.
  expect(troubles.join(), 'each page is told that it has been entered').not.toContain('ion-router-outlet');
  await buy(page);
  await expect(page).toHaveURL(THANKS);
  // Only what comes after the booking was missing.
  troubles.length = 0;
});

test('an order that has failed for good leads back to the seats', async ({ page }) => {
  // Keys that look like whole numbers are iterated in ascending order, so seat 10101 with card
  // 9001 comes first. The next line relies on this, as it signs in during that round alone.
  for (const [seat, digits] of Object.entries({ '10101': '9001', '10102': '9004', '10103': '9005' })) {
    await test.step(digits, async () => {
      // Both helpers take the page and a seat, so either can stand here. Signing in a second time
      // would wait for a form that a member is not shown.
      await (digits === '9001' ? chooseAndSignIn : choose)(page, seat);
      await addCard(page, digits);
      await buy(page);
      await progress(page).getByRole('button', { name: 'Zurück zur Auswahl' }).tap();
      await expect(page).toHaveURL(/\/reservation\/seatplan/);
      // Only the e-mail has failed.
      const success = page.locator('ion-alert', { hasText: 'Deine Buchung war erfolgreich.' });
      // With 9005 the booking itself has succeeded, so its alert has to be closed before the check
      // that none is left.
      if (digits === '9005') await success.getByRole('button', { name: 'Abbrechen' }).tap();
      await expect(page.locator('ion-alert')).toHaveCount(0);
    });
  }
});

test('a card goes through the hosted form, and is kept', async ({ page }) => {
  await chooseAndSignIn(page);
  // The first one is Stripe's.
  await payment(page).getByRole('radio', { name: 'Kreditkarte' }).nth(1).tap();
  // Not buy, because with this method the button opens the form first. The question whether to buy
  // follows once the card has been entered, further down.
  await purchase(page).tap();
  const form = page.locator('qz-add-cc-modal');
  await form.getByRole('textbox', { name: 'Kartennummer' }).fill('5500 0000 0000 0004');
  await expectAccessible(page);
  const next = form.getByRole('button', { name: 'Weiter' });
  await next.tap();
  await form.getByRole('combobox', { name: 'Monat' }).selectOption('12');
  // Chosen by position, the seventh option, so that the test does not run out with a fixed year.
  await form.getByRole('combobox', { name: 'Jahr' }).selectOption({ index: 6 });
  await form.getByRole('checkbox', { name: 'speichern' }).first().tap();
  await next.tap();
  // Two digits are too few: an alert must name the CVC, and the form must stay open for the
  // correction to 123.
  await form.getByRole('textbox', { name: 'CVC' }).fill('12');
  await form.getByRole('button', { name: 'Speichern' }).tap();
  await page.locator('ion-alert', { hasText: 'CVC' }).getByRole('button', { name: 'OK' }).tap();
  await form.getByRole('textbox', { name: 'CVC' }).fill('123');
  await form.getByRole('button', { name: 'Speichern' }).tap();
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  await expect(page).toHaveURL(THANKS);

  // Loading this address anew shows that the card was really stored, and not merely remembered by
  // the page that took it.
  await page.goto('/payment/info');
  await expect(page.locator('qz-credit-card-item', { hasText: '0004' })).toBeVisible();
});

/** The page of a bank or of another provider opens in a tab of its own. */
async function decideAtProvider(page: Page, decision: string): Promise<void> {
  // The wait is set up before buying, since the tab may open while buy is still running, and it is
  // awaited only afterwards. The decision is made in the new tab, while callers go on checking the
  // first one.
  const opening = page.context().waitForEvent('page');
  await buy(page);
  const provider = await opening;
  await provider.getByRole('button', { name: decision }).tap();
}

test('banks and other providers let people pay, or think better of it', async ({ page }) => {
  await chooseAndSignIn(page);
  const tryAgain = async () => {
    await progress(page).getByRole('button', { name: 'Schließen und neu versuchen' }).tap();
    await expect(progress(page)).toHaveCount(0);
  };

  await test.step('a bank transfer', async () => {
    await payBy(page, 'Sofortüberweisung');
    // Tried without a country first, which must bring an alert about it instead of an order.
    await purchase(page).tap();
    await page.locator('ion-alert', { hasText: 'Land' }).getByRole('button', { name: 'OK' }).tap();
    await payment(page).locator('ion-select').tap();
    // The choices of the select appear in an overlay outside the payment's element, so they are
    // sought in the whole page.
    await page.getByRole('radio', { name: 'Österreich' }).tap();
    await page.locator('ion-alert').getByRole('button', { name: 'OK' }).tap();
    await decideAtProvider(page, 'Abbrechen');
    await tryAgain();
    // Method and country are not entered again, so they have to survive the cancelled attempt.
    await decideAtProvider(page, 'Bezahlen');
    await expect(page).toHaveURL(THANKS);
  });

  await test.step('a code to scan', async () => {
    await choose(page, '10102');
    await payBy(page, 'Bluecode');
    const opening = page.context().waitForEvent('page');
    await buy(page);
    await opening;
    // The tab with the code has come to the front, but this order is cancelled from the progress
    // in the first tab.
    await page.bringToFront();
    await progress(page).getByRole('button', { name: 'Abbrechen' }).tap();
    await expect(progress(page)).toHaveCount(0);
    await decideAtProvider(page, 'Bezahlen');
    await expect(page).toHaveURL(THANKS);
  });
});

test("PayPal's own button pays, after a change of mind", async ({ page }) => {
  await chooseAndSignIn(page);
  await payBy(page, 'Paypal');
  // This button replaces both purchase and the question in the alert, so buy is not used here.
  // PayPal's window is answered within the same page, without waiting for another tab.
  const payPal = page.getByRole('button', { name: 'PayPal (Sandbox)' });
  await payPal.tap();
  await page.getByRole('button', { name: 'Abbrechen' }).tap();
  await progress(page).getByRole('button', { name: 'Schließen und neu versuchen' }).tap();
  await expect(progress(page)).toHaveCount(0);
  await payPal.tap();
  await page.getByRole('button', { name: 'Bezahlen' }).tap();
  await expect(page).toHaveURL(THANKS);
});

test('an order goes on after a restart once its customer has agreed to pay', async ({ page, troubles }) => {
  await chooseAndSignIn(page);
  await addCard(page, '3155');
  // Set up before buying, so that the request cannot slip by unnoticed. It resolves when the
  // request is sent, even though the route below aborts it.
  const confirmation = page.waitForRequest(/payment\/confirm/);
  await page.route(/payment\/confirm/, (route) => route.abort());
  await buy(page);
  await page.getByRole('button', { name: 'Bestätigen' }).tap();
  await confirmation;
  // The customer has agreed, but the confirmation got lost. The progress must stay, as the outcome
  // is still open.
  await expect(progress(page)).toBeVisible();
  // The way has to be free before the restart, or a renewed confirmation would be aborted as well.
  await page.unroute(/payment\/confirm/);
  await page.goto('/app/home');
  await expect(page.locator('ion-alert', { hasText: 'Deine Buchung war erfolgreich.' })).toBeVisible();
  // The confirmation was aborted on purpose. The array is emptied in place, because assigning a
  // new one would leave the fixture's own as it was.
  troubles.length = 0;
});

test("an order has failed if it was lost with the bank's question, but not while another window asks it", async ({
  page,
}) => {
  await chooseAndSignIn(page);
  await addCard(page, '3155');
  await buy(page);
  // The other window may open only when the question stands, so that there is an order waiting for
  // its answer.
  await expect(page.getByRole('button', { name: 'Bestätigen' })).toBeVisible();

  const other = await page.context().newPage();
  const tickets = other.waitForResponse(/mytickets/);
  await other.goto('/app/home');
  await tickets;
  // The second window starts and comes to rest while the first still asks. Only after that is the
  // first one closed, and the reload finds an order that nobody is asking about any more.
  await other.waitForFunction(hasRested);
  await page.close();
  await other.reload();
  await expect(
    other.locator('ion-alert', { hasText: 'Deine Buchung hat leider nicht geklappt.' }),
  ).toBeVisible();
});

test('a donation goes into the cart and out of it, or is given alone', async ({ page }) => {
  await choose(page, '10109', '901/90101');
  await signIn(page);
  const donation = payment(page).locator('qz-contribution-selection');
  const total = payment(page).locator('qz-footer');
  // The price is read from the page and not written down here. It serves twice: it must vanish
  // with the donation and return without it.
  const price = await total.getByText('€').textContent();
  await donation.getByRole('button', { name: '25 €' }).tap();
  await expect(payment(page).locator('qz-cart')).toContainText('25,00 €');
  await expect(total).not.toContainText(price!);
  // Names match by part of their text, so without exact this would fit a button such as 10 € as
  // well.
  await donation.getByRole('button', { name: '0 €', exact: true }).tap();
  await expect(total).toContainText(price!);

  await page.goto('/contribution-option/81');
  await page.getByRole('button', { name: '10 €' }).tap();
  await page.getByRole('button', { name: 'Weiter zur Zahlung' }).tap();
  // The end anchor matters: a donation given alone has no event or date in its address.
  await expect(page).toHaveURL(/\/payment\/checkout$/);
  await expect(total).toContainText('10,00 €');
  await buy(page);
  await expect(page).toHaveURL(/\/finishedorder\?contributionOptionIds=81/);
});

test('free tickets need no way to pay, but a donation beside them does', async ({ page }) => {
  const thanks = /\/finishedorder\?eventId=912&performanceId=91205/;
  const chooseFreeTicket = async () => {
    await page.goto('/reservation/bestseat/912/91205');
    await page.getByRole('button', { name: /Hinzufügen/ }).tap();
    await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
  };
  const methods = payment(page).locator('qz-payment-selection');
  await chooseFreeTicket();
  await signIn(page);
  await expect(payment(page).locator('qz-footer')).toContainText('0,00 €');
  // A count of 0 would also hold for a page not yet drawn, so the total is awaited first.
  await expect(methods).toHaveCount(0);
  await buy(page);
  await expect(page).toHaveURL(thanks);

  await chooseFreeTicket();
  await payment(page).getByRole('slider').focus();
  // One step of the slider is worth 5 €, and that alone must bring back the ways to pay.
  await page.keyboard.press('ArrowRight');
  await expect(payment(page).locator('qz-footer')).toContainText('5,00 €');
  await expect(methods.getByRole('radio').first()).toBeVisible();
  await buy(page);
  await expect(page).toHaveURL(thanks);
});

test('cards are kept in the account, and deleted', async ({ page }) => {
  await page.goto('/payment/info');
  await signIn(page);
  const cards = page.locator('qz-page-payment-info qz-credit-card-item');
  await expect(cards).toHaveCount(3);
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Hinzufügen' }).tap();
  await enterCard(page, '4321');
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Speichern' }).tap();
  await expect(cards.filter({ hasText: '4321' })).toBeVisible();
  // The search is narrowed to the new card, so that the three from before stay: 3, then 4, and 3
  // again at the end.
  await cards.filter({ hasText: '4321' }).getByRole('button', { name: 'Schließen' }).tap();
  await page.locator('ion-alert').getByRole('button', { name: 'Ja' }).tap();
  await expect(cards).toHaveCount(3);
});

test.describe('in the edition glimmer', () => {
  // Replaces the edition for this group, and the hook at the top then leaves the onboarding alone.
  test.use({ edition: 'glimmer' });

  test('somebody buys a ticket, and gives something with it', async ({ page }) => {
    await choose(page, '10109', '901/90101');
    await signIn(page);

    const total = page.locator('qz-cart .total');
    await expect(total).toContainText('150,00 €');
    await expectAccessible(page);
    await page.getByRole('button', { name: '25 €' }).tap();
    await expect(total).toContainText('175,00 €');
    // Asking for another amount drops the chosen one: 150 with 25 makes 175, back to 150, and with
    // the typed 7 it is 157.
    await page.getByRole('button', { name: 'Anderer Betrag' }).tap();
    await expect(total).toContainText('150,00 €');
    // The keyboard types into whatever has the focus, and tapping the label gives it to the input.
    await page.locator('qz-currency-number-input label').tap();
    await page.keyboard.type('7');
    await expect(total).toContainText('157,00 €');

    await buy(page);
    await expect(page).toHaveURL(/\/finishedorder\?.*contributionOptionIds=81/);
  });
});
