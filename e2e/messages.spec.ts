/*
 * Follows messages from the bell on the home page through the inbox to their details, and checks
 * that the number of unread ones goes down with reading and archiving and up with a purchase. The
 * tabs of the inbox split the number that the bell shows as a whole. The steps of the first test
 * depend on their order, since each expects the count that the one before has left. The clock is a
 * fake one, which lets the second test skip a waiting time.
 */
import type { Page } from '@playwright/test';
import { expect, expectAccessible, signIn, skipOnboarding, test } from './journey';

const inbox = (page: Page) => page.locator('qz-messages');
const message = (page: Page) => page.locator('qz-message-details');
const bell = (page: Page) => page.locator('qz-home-header .inbox');
const row = (page: Page, subject: string) => inbox(page).getByRole('listitem').filter({ hasText: subject });
/**
 * Exact, so that "Nachrichten" matches only a tab without a number behind it and not "Nachrichten
 * (1)".
 */
const tab = (page: Page, name: string) => inbox(page).getByRole('tab', { name, exact: true });
/**
 * Limited to the open message, because the inbox has a button of the same name.
 */
const goBack = (page: Page) => message(page).getByRole('button', { name: 'Zurück' }).tap();

/** Before the first page: timers of the real clock would get lost. */
test.beforeEach(async ({ page }) => {
  await page.clock.install();
  await skipOnboarding(page);
});

async function signInFromProfile(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'Profil' }).tap();
  await page.getByRole('button', { name: 'Anmelden oder registrieren' }).tap();
  await signIn(page);
  // The login has to be gone before the tabs below it can be tapped again.
  await expect(page.locator('qz-login')).toHaveCount(0);
  await page.getByRole('tab', { name: 'Feed' }).tap();
}

test('messages are read, followed and archived, and the bell counts along', async ({ page, context }) => {
  // Set on the context, as a route of the page would not cover the new tab that the link opens.
  // The answer also keeps the test off the network.
  await context.route('https://www.lakmora.example/**', (route) => route.fulfill({ body: 'Fahrplan' }));
  await signInFromProfile(page);
  // Three unread messages and one recommendation: the tabs checked below say (3) and (1).
  await expect(bell(page)).toHaveText('4');
  await page.locator('qz-home-header img').tap();
  await expect(inbox(page), 'nothing invisible lies above the logo').toHaveCount(0);
  // Should the double click open two inboxes, the next check would find two tabs and fail.
  await bell(page).getByRole('button', { name: 'Nachrichten öffnen' }).dblclick();
  await expect(tab(page, 'Nachrichten (3)')).toBeVisible();
  await expectAccessible(page);

  await test.step('leads to what has been won', async () => {
    await row(page, 'Du hast gewonnen!').tap();
    await message(page).getByRole('button', { name: 'Zu meinen Lotterien' }).tap();
    await expect(page.getByRole('heading', { name: 'Gewonnen' })).toBeVisible();
    await expect(page).toHaveURL('/app/home/lottery');
    const lotteries = page.locator('qz-lottery-ticket-list-page');
    await lotteries.getByRole('button', { name: 'Zurück', exact: true }).tap();
    // Coming back from the lotteries ends at the message, not in the inbox, so one more step back
    // is needed. Having been read, it lowers the count from 3 to 2.
    await goBack(page);
    await expect(tab(page, 'Nachrichten (2)')).toBeVisible();
  });

  await test.step('leads outside the app', async () => {
    await row(page, 'Uferstraße').dblclick();
    await expect(
      message(page).getByRole('heading', { name: 'Die Uferstraße ist heute gesperrt' }),
    ).toBeVisible();
    await expectAccessible(page);
    // The wait begins before the tap and is not awaited yet. Awaited here it would block the tap,
    // and begun later it could miss the tab.
    const timetable = context.waitForEvent('page');
    await message(page).getByRole('button', { name: 'Zum Fahrplan' }).tap();
    await expect(await timetable).toHaveURL('https://www.lakmora.example/timetable');
    await (await timetable).close();
    await goBack(page);
    await expect(tab(page, 'Nachrichten (1)')).toBeVisible();
    await expect(row(page, 'Uferstraße').getByRole('img', { name: 'Ungelesen' })).toHaveCount(0);
  });

  await test.step('archives without a swipe', async () => {
    const archive = row(page, 'Deine Frage an uns').getByRole('button', { name: 'Nachricht archivieren' });
    // Focus and Enter show that the button works by keyboard, without the gesture.
    await archive.focus();
    await page.keyboard.press('Enter');
    await expect(row(page, 'Deine Frage an uns')).toHaveCount(0);
    // The archived message was the last unread one in this tab, so the number disappears instead
    // of turning to 0.
    await expect(tab(page, 'Nachrichten')).toBeVisible();
  });

  await test.step('leads to pages and events', async () => {
    await tab(page, 'Empfehlungen (1)').tap();
    await row(page, 'Drei Abende für dich').tap();
    await message(page).getByRole('button', { name: 'Alle Opern' }).tap();
    await expect(page).toHaveURL('/app/home/events/161');
    // Each way back has to end at the same message, since its next button is tapped right after.
    await page.locator('qz-event-list-page').getByRole('button', { name: 'Zurück' }).tap();
    await message(page).getByRole('button', { name: 'Tosca' }).tap();
    await expect(page).toHaveURL('/app/home/performances/901/90104');
    await page.locator('qz-event-page').getByRole('button', { name: 'Zurück' }).first().tap();
  });

  await test.step('archives what is open', async () => {
    await message(page).getByRole('button', { name: 'Nachricht archivieren' }).tap();
    // Archiving an open message leads back to the list, as there is nothing left to show.
    await expect(page).toHaveURL('/app/home/messages');
    await expect(row(page, 'Drei Abende für dich')).toHaveCount(0);
    await inbox(page).getByRole('button', { name: 'Zurück' }).tap();
    await expect(page).toHaveURL('/app/home');
    // With nothing unread the bell carries no text at all, not even a 0.
    await expect(bell(page)).toHaveText('');
  });
});

test('a purchase is told of while the app runs', async ({ page }) => {
  await signInFromProfile(page);
  await expect(bell(page)).toHaveText('4');
  await page.goto('/reservation/seatplan/927/92701');
  await page.locator('#seat_10101').tap();
  await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
  await page.locator('qz-payment-page, qz-page-payment').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  await page.getByRole('button', { name: 'Weiter stöbern' }).tap();
  await expect(page).toHaveURL('/app/home');

  // Jumps half a minute ahead without real waiting; timers that fall due fire at most once. The
  // bell must then go from 4 to 5 without a reload.
  await page.clock.fastForward(30_000);
  await expect(bell(page)).toHaveText('5');
  await bell(page).getByRole('button').tap();
  // The newest message comes first, and after the jump it still counts as "just now".
  await expect(inbox(page).getByRole('listitem').first()).toContainText('gerade eben');
  await expect(inbox(page).getByRole('listitem').first()).toContainText('Deine Tickets: ');
});
