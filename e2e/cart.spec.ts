/*
 * Checks a cart with two tickets that are meant for other people. One test names a new companion
 * and a friend who must agree, then goes to the payment and back; the other reuses, changes and
 * deletes contacts. Both start with chooseSeats, which ends in a settled cart after the login.
 * From there on the tickets are addressed by position, 0 and 1, so their order in the cart must
 * not change.
 */
import type { Page } from '@playwright/test';
import { pressBack } from '../src/testing/page-life.ts';
import { expect, expectAccessible, signIn, skipOnboarding, test } from './journey';

const PLAN = '/reservation/seatplan/934/93401';
/**
 * Left open at the end, so that a query after the address is accepted.
 */
const PAYMENT = /\/payment\/checkout\/934\/93401/;

const tickets = (page: Page) => page.locator('qz-cart-config-element');
/**
 * The name must match exactly, as a substring such as "OK" could also be found in other labels.
 */
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap();

/** Chooses two seats on the plan, and takes them to the cart. */
async function chooseSeats(page: Page): Promise<void> {
  await skipOnboarding(page);
  await page.goto(PLAN);
  await page.locator('#seat_11201').tap();
  await page.locator('#seat_11202').tap();
  await page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' }).tap();
  await signIn(page);
  // Both tickets must be there and the loading overlay gone, or the first tap of a test could hit
  // the overlay.
  await expect(tickets(page)).toHaveCount(2);
  await expect(page.locator('ion-loading')).toHaveCount(0);
}

/**
 * Two controls have the same label: the one on the ticket opens a popover, and the entry in there
 * opens the choice of prices. The last line waits for the new price on the ticket, so that the
 * next change starts from a finished one.
 */
async function changePrice(page: Page, ticket: number, price: string): Promise<void> {
  await tickets(page).nth(ticket).getByRole('button', { name: 'Bearbeiten' }).tap();
  await page.locator('ion-popover').getByText('Bearbeiten').tap();
  await page.getByRole('radio', { name: price }).tap();
  await tap(page, 'OK');
  await expect(tickets(page).nth(ticket)).toContainText(price);
}

/** Names somebody whom the customer has never booked for. */
async function nameSomebody(page: Page, ticket: number, address: string): Promise<void> {
  await tickets(page).nth(ticket).getByRole('button', { name: 'Person hinzufügen' }).tap();
  await tap(page, 'Neue Person');
  await page.locator('qz-obtain-other-user').getByRole('textbox', { name: 'E-Mail *' }).fill(address);
  await page.locator('qz-obtain-other-user').getByRole('button', { name: 'Weiter' }).tap();
}

/**
 * The keys are labels of the form. Fields that aren't named keep what they hold, and the form must
 * have closed before the caller looks at the ticket.
 */
async function fillContact(page: Page, values: Record<string, string>): Promise<void> {
  const form = page.locator('qz-personal-information-form-page');
  for (const [label, value] of Object.entries(values)) {
    await form.getByRole('textbox', { name: label }).fill(value);
  }
  await form.getByRole('button', { name: 'Speichern' }).tap();
  await expect(form).toHaveCount(0);
}

test('one ticket is for a new companion, one for a friend who must agree', async ({
  page,
  context,
  mails,
}) => {
  await chooseSeats(page);
  await expectAccessible(page);
  // After this change the tickets offer "Person hinzufügen"; the other test keeps the first price
  // and finds "Kontaktdaten hinzufügen" instead.
  for (const ticket of [0, 1]) await changePrice(page, ticket, 'Ticket mit Namen');

  await test.step('somebody new', async () => {
    await nameSomebody(page, 0, 'oda.wolkenried+oper@inselpost.example');
    // The suggested surname is all that follows the dot, "+oper" included. The test corrects the
    // name, while the address keeps its suffix.
    await expect(page.getByRole('textbox', { name: 'Nachname *' })).toHaveValue('Wolkenried+oper');
    await page.getByRole('textbox', { name: 'Nachname *' }).fill('Wolkenried');
    await tap(page, 'Konto erstellen');
    await fillContact(page, { Telefon: '+43 2167 555 0177' });
    await expect(tickets(page).first()).toContainText('oda.wolkenried+oper@inselpost.example');
  });

  await test.step('somebody who must agree', async () => {
    await nameSomebody(page, 1, 'neu@lakmora.example');
    await tap(page, 'Einladung senden');
    await fillContact(page, { Vorname: 'Jonna', Nachname: 'Birnenzweig', Telefon: '1' });
    // Tapped before the friend has agreed: the ticket must say that the answer is still missing.
    await tap(page, 'Weiter zur Zahlung');
    const waiting = tickets(page).nth(1);
    await expect(waiting).toContainText('hat deine Anfrage noch nicht bestätigt');
    await expectAccessible(page);

    const friend = await context.newPage();
    // The invitation must be the latest mail at this point, so no step that sends another one may
    // come between.
    await friend.goto(mails.at(-1)!.link!);
    await friend.getByRole('button', { name: 'Zustimmen' }).click();
    await expect(friend.getByRole('button')).toHaveCount(0);
    await friend.close();
    await page.bringToFront();
    // The friend agreed on another page, and this cart asks for the news with a tap on
    // "Aktualisieren".
    await waiting.getByRole('button', { name: 'Aktualisieren' }).tap();
    await expect(waiting).toContainText('Jonna Birnenzweig');
    await expect(waiting).not.toContainText('noch nicht bestätigt');
  });

  await test.step('for less than they expect, and to the payment and back', async () => {
    await page.getByRole('button', { name: 'Abend zu zweit' }).tap();
    await expect(tickets(page).nth(1)).toContainText('Abend zu zweit');
    const backButton = page.locator('qz-page-payment qz-back-button');
    // The same round trip is made twice, once with the button on the page and once with pressBack,
    // which runs inside the page. The payment must be gone from the document each time, not just
    // hidden.
    for (const goBack of [() => backButton.tap(), () => page.evaluate(pressBack)]) {
      await tap(page, 'Weiter zur Zahlung');
      await expect(page).toHaveURL(PAYMENT);
      await expect(page.locator('qz-page-payment qz-footer')).toContainText('28,00 €');
      await goBack();
      await expect(page).toHaveURL('/cart/934/93401');
      await expect(page.locator('qz-page-payment')).toHaveCount(0);
    }
    // One more step back reaches the seat plan, so the two trips to the payment have left no
    // entries of their own in the history.
    await page.evaluate(pressBack);
    await expect(page).toHaveURL(PLAN);
  });
});

test('contacts are at hand for the next ticket, until they are deleted', async ({ page }) => {
  await chooseSeats(page);
  const openForm = (ticket: number, button: string) =>
    tickets(page).nth(ticket).getByRole('button', { name: button }).tap();
  const people = page.locator('ion-alert').getByRole('radio');

  await openForm(0, 'Kontaktdaten hinzufügen');
  await expect(people).toHaveCount(2);
  await page.getByRole('radio', { name: 'Jorinde' }).tap();
  await tap(page, 'Auswählen');
  await expect(page.getByRole('textbox', { name: 'Vorname' })).toHaveValue('Jorinde');
  // Only the first name is replaced; "Amselgrund" comes from the chosen contact.
  await fillContact(page, { Vorname: 'Jori' });
  await expect(tickets(page).first()).toContainText('Jori Amselgrund');

  await openForm(1, 'Kontaktdaten hinzufügen');
  // Two people were offered for the first ticket. The one who is now on it is not offered again,
  // which leaves one.
  await expect(people, 'everybody comes once').toHaveCount(1);
  await tap(page, 'Neue Person');
  const odo = { Vorname: 'Odo', Nachname: 'Binsen', 'E-Mail': 'odo+2@inselpost.example', Telefon: '1' };
  await fillContact(page, odo);
  await expect(tickets(page).nth(1)).toContainText('odo+2@inselpost.example');

  await openForm(1, 'Kontaktdaten ändern');
  await page.getByRole('radio', { name: 'Odo' }).tap();
  await tap(page, 'Person löschen');
  await expect(people).toHaveCount(1);
  await tap(page, 'Neue Person');
  await tap(page, 'Schließen');
  // Deleting the contact also takes him off the ticket, although the new form is closed without
  // saving. The first ticket keeps its person.
  await expect(tickets(page).nth(1)).not.toContainText('Odo');
  await expect(tickets(page).first()).toContainText('Jori Amselgrund');
});
