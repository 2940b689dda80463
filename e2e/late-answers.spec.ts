/*
 * Holds back single answers of the back end while the user moves on, and checks that the page then
 * open keeps its own date, prices and seats. A route waits on a promise, the test waits until the
 * request has been made, goes elsewhere, and then calls release. Moving on before the request was
 * made would prove nothing, as no answer would be under way. The steps of the second journey share
 * one page and its history, so each starts where the last one ended.
 */
import type { Page } from '@playwright/test';
import { expect, follow, signIn, skipOnboarding, test, unfold } from './journey';

/** Holds the next quotas of a date back, and says when they have been asked for. */
async function delayQuotas(page: Page, performanceId: string) {
  const quotas = new RegExp(`/performances/${performanceId}/quotas`);
  const isAsked = page.waitForRequest(quotas);
  // A promise runs its executor at once, so release is set before anyone can call it. The compiler
  // can't see that, hence the exclamation mark.
  let release!: () => void;
  const isReleased = new Promise<void>((resolve) => (release = resolve));
  // Only the first matching request is held. A later one for the same date goes through at once,
  // even while the first still waits.
  await page.route(quotas, (route) => isReleased.then(() => route.continue()), { times: 1 });
  // The promise travels inside an object. Returned bare from an async function, it would be
  // awaited along with the call, before the caller has caused the request.
  return { isAsked, release };
}

test('a date stays chosen, after a reload and when an answer comes that was meant for another', async ({
  page,
}) => {
  const dates = page.locator('qz-date-slider').getByRole('button', { name: /\d:\d/ });
  await skipOnboarding(page);
  await page.goto('/app/home/booking/904/90401');
  await page.getByRole('button', { name: 'Exklusiver' }).tap();
  await signIn(page);
  await expect(page).toHaveURL(/\/seatplan\/904\/90401$/);
  await page.goBack();

  const memberships = /\/subscriptions\/my/;
  let release!: () => void;
  const isReleased = new Promise<void>((resolve) => (release = resolve));
  // This route has no limit, but once release has been called its promise stays resolved, and
  // further requests pass without a wait.
  await page.route(memberships, (route) => isReleased.then(() => route.continue()));
  const isAsked = page.waitForRequest(memberships);
  await page.getByRole('button', { name: 'Exklusiver' }).tap();
  await isAsked;
  // Chosen while the tap for 90401 still waits for the memberships. The late answer must neither
  // open that date's seat plan nor undo this choice.
  await dates.nth(1).tap();
  await expect(page).toHaveURL(/\/904\/90401\?performanceId=90402$/);
  // Set up before the release, or the answer could pass unnoticed.
  const isAnswered = page.waitForResponse(memberships);
  release();
  await isAnswered;
  await page.getByRole('button', { name: 'Exklusiver' }).tap();
  // Picked by the time in its text, so an alert that speaks of a different time doesn't pass.
  await page.locator('ion-alert', { hasText: 'um 10:00' }).getByRole('button', { name: 'OK' }).tap();
  await page.reload();
  await expect(dates.nth(1)).toHaveAttribute('aria-pressed', 'true');
  await expect(page).toHaveURL(/performanceId=90402$/);
});

test('a date keeps its prices and seats, whatever is opened and however late its quotas come', async ({
  page,
}) => {
  // A page opened earlier can remain in the document, hidden. The filter keeps to the visible one,
  // and the title keeps out the date opened in the calendar tab.
  const options = page.locator('qz-booking-options').filter({ visible: true, hasText: 'Silberreiher' });
  const card = (name: string) => options.locator('ion-accordion', { hasText: name });
  const regularPrice = options.locator('section', { hasText: 'zum regulären Preis' });
  const bestSeats = page.locator('qz-best-seat-category-item');
  await skipOnboarding(page);

  await test.step('with another date in the next tab', async () => {
    const { isAsked, release } = await delayQuotas(page, '91201');
    await follow(page, '/app/home/booking/912/91201');
    await isAsked;
    await page.getByRole('tab', { name: 'Kalender' }).tap();
    await expect(page).toHaveURL('/app/calendar');
    await follow(page, '/app/calendar/booking/901/90101');
    await expect(page).toHaveURL(/901\/90101$/);
    await page.getByRole('tab', { name: 'Feed' }).tap();
    await expect(page).toHaveURL(/912\/91201$/);
    // The quotas of 91201 arrive only now, after the other date has been opened. The regular price
    // has to lead to seats at 24 € all the same.
    release();
    await regularPrice.getByRole('button', { name: 'Tickets wählen' }).tap();
    await expect(bestSeats).toContainText('24 €');
    await page.goBack();
  });

  await test.step('after a look at the price for members', async () => {
    await unfold(card('Mitgliederpreis'));
    await card('Mitgliederpreis').getByRole('button', { name: 'Tickets wählen' }).tap();
    await signIn(page);
    // Members pay 13 € here. Going back must bring the regular 24 € again, together with the other
    // cards.
    await expect(bestSeats).toContainText('13 €');
    await page.goBack();
    await expect(regularPrice).toContainText('24 €');
    for (const name of ['Ermäßigt', 'Für deine Begleitung']) await expect(card(name)).toBeVisible();
  });

  await test.step('on the seat plan', async () => {
    const { isAsked, release } = await delayQuotas(page, '90101');
    await follow(page, '/reservation/seatplan/901/90101?quotaId=72');
    await isAsked;
    await page.goBack();
    await expect(page).toHaveURL(/\/booking\//);
    await follow(page, '/reservation/seatplan/901/90101');
    await page.locator('#seat_11605').tap();
    await expect(page.locator('qz-ticket-container')).toContainText('1 Ticket');
    // This answer belongs to the first visit, which asked for quota 72 and was left. It comes
    // between the two seats, when it could upset a choice already begun.
    release();
    await page.locator('#seat_11705').tap();
    await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
    await expect(page).toHaveURL(/\/payment\/checkout\/901\/90101/);
    await expect(page.locator('qz-cart')).toContainText('Platz');
  });
});
