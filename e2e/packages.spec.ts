/*
 * Books packages in a browser: fixed evenings, a package put together by its members, a day out,
 * seats chosen by the box office, and events that are reached through a package. The bookings run
 * from people to events, dates and seats and then to the payment, and the helpers cover these
 * stages. A place is one event slot of the package and is addressed by its number, from 1. Some
 * tests change or fail single calls by routes, which have to be set before the step that triggers
 * the call. The number of people decides how many seats a place needs.
 */
import type { Page, Route } from '@playwright/test';
import type { Package } from '../src/app/core/records';
import { addCard } from './cards';
import { expect, expectAccessible, signIn, skipOnboarding, test } from './journey';

test.beforeEach(({ page }) => skipOnboarding(page));

/**
 * Takes the first match in the document, and a string matches any part of a name: "Tosca" finds a
 * button that has more text around it.
 */
const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().tap();
/** The open modal: the event page keeps a closed one at hand. */
const modal = (page: Page) => page.locator('ion-modal:not(.overlay-hidden)');
/**
 * Counts from 1 as the app does, while nth counts from 0: place 2 is nth(1).
 */
const place = (page: Page, number: number) => page.locator('qz-package-select-events-item').nth(number - 1);
const tickets = (page: Page) =>
  page
    .locator('qz-ticket-container')
    .getByText(/^\s*\d+ Tickets?\s*$/)
    .last();

/** Opens the booking by its address, as somebody who returns to it. */
async function open(page: Page, packageId: number): Promise<void> {
  // The address is opened without a session, so the login comes first. The enabled button then
  // tells that the booking can be used.
  await page.goto(`/package-reservation/${packageId}`);
  await signIn(page);
  await expect(page.getByRole('button', { name: 'Weiter zu den Events' })).toBeEnabled();
}

/**
 * Expects a counter at 0. For two people it waits for "1" and then for "2", so no tap outruns the
 * one before.
 */
async function addPeople(page: Page, number: number): Promise<void> {
  for (let count = 1; count <= number; count++) {
    await page.getByRole('button', { name: 'Hinzufügen' }).tap();
    await expect(page.locator('.counter strong')).toHaveText(String(count));
  }
  await tap(page, 'Weiter zu den Events');
}

/**
 * Picking and confirming are separate helpers as well, for tests in which something happens in
 * between or no seat plan is used.
 */
async function takeSeats(page: Page, number: number): Promise<void> {
  await pickSeats(page, number);
  await confirm(page);
}

async function confirm(page: Page): Promise<void> {
  await modal(page).getByRole('button', { name: 'Bestätigen' }).dblclick();
  // Until the closed modal is gone, the next step could find it instead of the one it means.
  await expect(modal(page)).toHaveCount(0);
}

/** Taps this many free seats on the seat plan. */
async function pickSeats(page: Page, number: number): Promise<void> {
  const free = modal(page).locator('circle[id^=seat_]');
  // evaluateAll does not wait and would return an empty list from a plan that is still loading.
  await modal(page).locator('#seatplanSvgContainer.shown').waitFor();
  // The ids are fixed before the first tap. A locator is evaluated anew each time, so its last
  // elements could be others once a tap has changed the plan.
  const ids = await free.evaluateAll((seats) => seats.map(({ id }) => id));
  // Takes seats from the end of the list: of a, b and c, two are b and c. The number has to be at
  // least 1, because slice(-0) would return all of them.
  for (const id of ids.slice(-number)) await modal(page).locator(`#${id}`).tap();
  await expect(tickets(page)).toHaveText(new RegExp(`${number} Ticket`));
}

/**
 * Also used for filters, which are buttons of the same modal.
 */
const chooseEvent = (page: Page, name: string) => modal(page).getByRole('button', { name }).dblclick();
const chooseDate = (page: Page, number = 1) =>
  modal(page)
    .getByRole('button', { name: 'Wählen' })
    .nth(number - 1)
    .dblclick();

async function change(page: Page, number: number, what: string): Promise<void> {
  await place(page, number).getByRole('button', { name: 'Bearbeiten' }).dblclick();
  // If the double click opened two action sheets, this tap would find two buttons and fail.
  await page.locator('ion-action-sheet').getByRole('button', { name: what }).tap();
}

/**
 * Only for payments that succeed, as it ends on the finished order. Tests with another outcome tap
 * the two buttons themselves.
 */
async function buy(page: Page): Promise<void> {
  await tap(page, 'Jetzt kaufen');
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  await expect(page).toHaveURL(/\/finishedorder/);
}

test('a package of fixed evenings leads from its tile to a ticket for each', async ({ page }) => {
  await page.goto('/app/home/packages/174');
  await tap(page, 'Drei Abende am See');
  await expect(page.getByText('Paketpreis')).toBeVisible();
  await expectAccessible(page);
  await tap(page, 'Paket buchen');
  await signIn(page);
  // Nobody has been added yet, so this must end in a message and stay on the step; adding a person
  // then works as usual.
  await page.getByRole('button', { name: 'Weiter zu den Events' }).tap();
  await expect(page.locator('ion-toast', { hasText: 'mindestens eine Person' })).toBeVisible();
  await addPeople(page, 1);

  // Each place is filled in another way: the first after a change of area, the second without a
  // seat plan, the third straight from the plan.
  for (const number of [1, 2, 3]) {
    await expect(place(page, number)).toContainText('Bitte wähle deine Plätze aus');
    await change(page, number, 'Plätze auswählen');
    if (number === 1) {
      await modal(page).getByRole('button', { name: 'Bereich wechseln' }).tap();
      await modal(page).getByRole('button', { name: '1. Rang' }).tap();
      // Waiting for a seat of the new area makes sure that the plan has changed before the old
      // seat is looked for.
      await modal(page).locator('#seat_30101').waitFor();
      await expect(modal(page).locator('#seat_10109'), 'a seat in the stalls').toHaveCount(0);
    }
    if (number === 2) {
      await modal(page).getByRole('button', { name: 'Ohne Saalplan wählen' }).press('Enter');
      // Whoever switches by keyboard must land at the top of the new view and not lose the focus
      // with the button that is gone.
      await expect(modal(page).getByRole('heading', { level: 1 })).toBeFocused();
      const add = modal(page)
        .getByRole('button', { name: /^Hinzufügen/ })
        .first();
      await add.tap();
      // One tap more than there are people: the number of tickets has to stay at 1.
      await add.tap();
      await expect(tickets(page), 'as many as there are people').toHaveText(/1 Ticket/);
      // There is no plan here from which to pick, so only the confirmation is needed.
      await confirm(page);
    } else {
      await takeSeats(page, 1);
    }
    await expect(place(page, number)).toContainText('Gewählte Plätze');
  }
  await tap(page, 'Weiter zur Zahlung');
  await expect(page.getByText('Paket gesamt')).toBeVisible();
  await expectAccessible(page);
  await buy(page);

  // Loads the app anew, so the three tickets have to come from the stored order.
  await page.goto('/app/order-overview');
  for (const title of ['Tosca', 'Scheherazade', 'Forellenquintett']) {
    await expect(page.getByRole('button', { name: new RegExp(title) }).first()).toBeVisible();
  }
});

test('members put their package together, stop in the middle, and come back', async ({ page }) => {
  // There is no encore left, which nobody has to have.
  await page.route(/api\/package\/12\?/, async (route) => {
    // The real answer is fetched and only the events of the third place are emptied, so the rest
    // of the package stays as it is. The route lasts for the whole test, including the reload.
    const response = await route.fetch();
    const pkg = (await response.json()) as Package;
    pkg.packageItems[2].events = [];
    await route.fulfill({ response, json: pkg });
  });
  await page.goto('/app/home/package/12');
  await tap(page, 'Paket zusammenstellen');
  await page.getByRole('radio', { name: 'Förderabo' }).tap();
  await tap(page, 'Auswählen');
  await signIn(page);

  await test.step('by name', async () => {
    // Two people take part, the member and a friend found by e-mail, so each place needs two seats
    // from here on.
    await tap(page, 'Mich hinzufügen');
    await tap(page, 'Person hinzufügen');
    await modal(page).getByRole('textbox', { name: 'E-Mail *' }).fill('mika@lakmora.example');
    await modal(page).getByRole('button', { name: 'Weiter' }).tap();
    await expect(page.getByText('Mika Weidenlicht')).toBeVisible();
    await expectAccessible(page);
    await tap(page, 'Weiter zu den Events');
  });

  await test.step('an event from the search, another date, and other seats', async () => {
    // The choice for the first place opens by itself after the people, without a tap on the place.
    // Lower case must find the title as well.
    await modal(page).getByRole('searchbox', { name: 'Suchen' }).fill('kabale');
    await page.keyboard.press('Enter');
    await chooseEvent(page, 'Kabale und Liebe');
    await expectAccessible(page);
    await chooseDate(page);
    await takeSeats(page, 2);
    await expect(place(page, 1)).toContainText('Gewählte Plätze');

    await change(page, 1, 'Anderen Termin auswählen');
    // Another date has another seat plan, so the seats are chosen once more.
    await chooseDate(page, 2);
    await takeSeats(page, 2);
    await change(page, 1, 'Plätze auswählen');
    await expect(tickets(page)).toHaveText(/2 Tickets/);
    await tap(page, 'Alle Tickets anzeigen');
    await modal(page)
      .getByRole('button', { name: /^Entfernen/ })
      .first()
      .tap();
    // Confirms one seat for two people. The alert has to name the number needed, and going back
    // must leave both former seats in place.
    await modal(page).getByRole('button', { name: 'Bestätigen' }).tap();
    await page.locator('ion-alert', { hasText: '2' }).getByRole('button', { name: 'OK' }).tap();
    await modal(page).getByRole('button', { name: 'Zurück' }).tap();
    await expect(place(page, 1).getByRole('listitem'), 'as before').toHaveCount(2);
  });

  await test.step('after a reload, in another price category', async () => {
    await tap(page, 'Ändern');
    await expect(page.getByRole('radio', { name: 'Förderabo' })).toBeChecked();
    // Exact, because "Abo" would also match "Förderabo", regardless of case.
    await page.getByRole('radio', { name: 'Abo', exact: true }).tap();
    await tap(page, 'Auswählen');
    await expect(page.locator('.category')).toContainText('Abo');
    // People, category and seats all have to survive the reload; the checks below take them one by
    // one.
    await page.reload();
    await expect(page.getByText('Mika Weidenlicht')).toBeVisible();
    await tap(page, 'Weiter zu den Events');
    await expect(page.locator('.category strong')).toHaveText('Abo');
    await expect(place(page, 1).getByRole('listitem')).toHaveCount(2);
  });

  await test.step('an event from a filter', async () => {
    await tap(page, 'Wähle dein 2. Event');
    await chooseEvent(page, 'Kammermusik');
    await chooseEvent(page, 'Nonett');
    await chooseDate(page);
    await takeSeats(page, 2);
    await expect(place(page, 2)).toContainText('Gewählte Plätze');
    // The place that the route has emptied says so and does not hold up the way to the payment.
    await expect(place(page, 3)).toContainText('Derzeit gibt es keine weiteren Events.');
    await expectAccessible(page);
  });

  await test.step('a payment that takes the seats along, but nothing else', async () => {
    await tap(page, 'Weiter zur Zahlung');
    // Closing the form for the address must lead back without harm, so that the second try opens
    // it again.
    await modal(page).getByRole('button', { name: 'Schließen' }).tap();
    await expect(modal(page)).toHaveCount(0);
    await tap(page, 'Weiter zur Zahlung');
    const form = { Telefon: '1', 'Straße und Hausnummer': 'Uferweg 3', Postleitzahl: '1', Ort: 'Marenau' };
    for (const [name, value] of Object.entries(form)) {
      await modal(page).getByRole('textbox', { name }).fill(value);
    }
    await modal(page).getByRole('button', { name: 'Speichern' }).tap();
    // With this card the purchase does not go through, and the way back leads to the selection.
    await addCard(page, '9001');
    await tap(page, 'Jetzt kaufen');
    await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
    await page.getByRole('button', { name: 'Zurück zur Auswahl' }).tap();
    for (const number of [1, 2]) {
      // The text asks for seats, not for an event: the events are kept and only the seats are
      // lost.
      await expect(place(page, number)).toContainText('Bitte wähle deine Plätze aus');
    }
  });
});

test('all evenings of a day out are on one day, and a failed call takes nothing away', async ({
  page,
  troubles,
}) => {
  await open(page, 14);
  await addPeople(page, 1);
  await chooseEvent(page, 'Der Karneval der Tiere');
  await chooseDate(page);
  await takeSeats(page, 1);

  await tap(page, 'Wähle dein 2. Event');
  await chooseEvent(page, 'Paquita');
  await expect(page.getByRole('heading', { name: 'Passende Termine' })).toBeVisible();
  // Makes the choice of a date fail until the route is removed below.
  await page.route('**/performance/update*', (route) => route.fulfill({ status: 500, json: {} }));
  // What the package is like now takes a while to tell. The message can be read at once.
  const questions: Route[] = [];
  // Holds back the first such request by storing its route unanswered; times lets later ones pass.
  // The alert thus has to be closable while the state of the package is still unknown.
  await page.route(/reservation\/package\/14\?/, (route) => void questions.push(route), { times: 1 });
  await chooseDate(page, 3);
  await page.locator('ion-alert').getByRole('button', { name: 'OK' }).tap();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  // Lets the held request go on, after which the choice of a date must be back.
  for (const question of questions) await question.continue();
  await expect(page.getByRole('heading', { name: 'Termin auswählen' })).toBeVisible();
  await page.unroute('**/performance/update*');
  // The failures were provoked, so they are cleared from the fixture's list; setting the length
  // empties the same array.
  troubles.length = 0;
  await expect(place(page, 1)).toContainText('Karneval');

  // The same date as before, now without the failure, to show that a repeated try works.
  await chooseDate(page, 3);
  await expect(page.locator('ion-toast', { hasText: 'am selben Tag' })).toBeVisible();
  await page.route('**/seats/update*', (route) => route.fulfill({ status: 500, json: {} }));
  // Picked without takeSeats, whose confirmation waits for the modal to close. With the failing
  // call it stays open and must keep the picked seat.
  await pickSeats(page, 1);
  await modal(page).getByRole('button', { name: 'Bestätigen' }).tap();
  await page.locator('ion-alert').getByRole('button', { name: 'OK' }).tap();
  await expect(tickets(page)).toHaveText(/1 Ticket/);
  await page.unroute('**/seats/update*');
  troubles.length = 0;
  await confirm(page);
  await expect(place(page, 2)).toContainText('Gewählte Plätze');
  // The second event lies on another day, so the first place has given up its event. The booking
  // is therefore incomplete and stops before the payment.
  await expect(place(page, 1), 'on another day').toContainText('Wähle dein 1. Event');
  await tap(page, 'Weiter zur Zahlung');
  await page.locator('ion-alert', { hasText: 'unvollständig' }).getByRole('button', { name: 'OK' }).tap();
});

test('the box office chooses seats, as long as the organiser answers', async ({ page }) => {
  await open(page, 15);
  await addPeople(page, 2);
  await chooseEvent(page, 'Paquita');
  await chooseDate(page);
  // No seat is picked by hand: after the date, two seats for two people appear by themselves.
  await expect(place(page, 1).getByRole('listitem')).toHaveCount(2);

  const requests: string[] = [];
  // Listens only from here on, so requests for the first place are not counted.
  page.on('request', (request) => {
    if (request.url().includes('/seats/generate')) requests.push(request.url());
  });
  await tap(page, 'Wähle dein 2. Event');
  await chooseEvent(page, 'Der Diener zweier Herren');
  await chooseDate(page);
  await expect(place(page, 2)).toContainText('Der Veranstalter ist gerade nicht erreichbar');
  // Reads the list once without retrying, so it has to come after the message that marks the end
  // of the attempts.
  expect(requests).toHaveLength(4);

  await change(page, 2, 'Anderes Event auswählen');
  await chooseEvent(page, 'Kabale und Liebe');
  // This time no date is chosen: picking the event is enough to get the two seats.
  await expect(place(page, 2).getByRole('listitem')).toHaveCount(2);
  await tap(page, 'Weiter zur Zahlung');

  await test.step('and who has paid is told so, although the e-mail fails', async () => {
    // With this card the way back to the selection is offered too, but there the booking is
    // reported as successful and its tickets can be opened.
    await addCard(page, '9005');
    await tap(page, 'Jetzt kaufen');
    await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
    await page.getByRole('button', { name: 'Zurück zur Auswahl' }).tap();
    const success = page.locator('ion-alert', { hasText: 'Deine Buchung war erfolgreich.' });
    await success.getByRole('button', { name: 'Tickets' }).tap();
    await expect(page.getByRole('button', { name: /Paquita/ }).first()).toBeVisible();
  });
});

test('an event that only packages have leads to one of them, and back', async ({ page }) => {
  await page.goto('/app/home/performances/909');
  // Accepts several labels, as the wording of the button may differ; only the beginning has to
  // fit.
  await tap(page, /^(Termin wählen|Nicht einzeln|Tickets|Mehr)/);
  await expect(modal(page)).toContainText('Drei Abende am See');
  await expectAccessible(page);
  await modal(page).getByRole('button', { name: 'Paket buchen' }).first().tap();
  await signIn(page);
  await expect(page).toHaveURL('/package-reservation/11');

  await page.goto('/app/home/package/13');
  await tap(page, /Tosca/);
  // The event is opened as part of package 13 and has an address of its own; any date will do.
  await expect(page).toHaveURL(/performancespackage\/13\/901\/\d+/);
  await expectAccessible(page);
  // The package's page has such a button, too, and may still be sliding out.
  await page.locator('qz-event-page').getByRole('button', { name: 'Paket zusammenstellen' }).tap();
  await expect(page).toHaveURL('/package-reservation/13');
  // One step back leads to the event, not to the package before it, and the second click must not
  // go further.
  await page.locator('qz-package-reservation-container').getByRole('button', { name: 'Zurück' }).dblclick();
  await expect(page).toHaveURL(/performancespackage/);
});

test('a link to an event that has left its package says so, and leads on', async ({ page }) => {
  // Enters by a link to an event of package 13 that is not to be had there, so the notice has to
  // come up without a page before it.
  await page.goto('/app/home/performancespackage/13/902/90201');
  const notice = page.getByRole('alertdialog', { name: 'Event zurzeit nicht verfügbar' });
  await notice.getByRole('button', { name: 'OK' }).tap();
  await expect(page).toHaveURL('/app/home');
});
