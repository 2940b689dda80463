/*
 * Drives three journeys around the membership sign-up: a newcomer registers and joins in the
 * middle of a booking, several people prove in different ways that they are young, and somebody
 * buys a missing membership to reach the seats it opens. The helpers limit taps to the sign-up, an
 * alert or the payment page, because buttons of the same name occur in more than one of them.
 * Steps within a test build on each other and begin on the page where the step before ended. In
 * the second test one person has to be signed out before the next one signs in.
 */
import type { Page } from '@playwright/test';
import { expect, expectAccessible, signIn, skipOnboarding, test, unfold } from './journey';

test.beforeEach(({ page }) => skipOnboarding(page));

/**
 * Playwright refuses to act on a locator with several matches, so last() settles on the latest one
 * in document order should more than one sign-up be in the DOM.
 */
const signUp = (page: Page) => page.locator('qz-subscription-sign-up').last();
const tap = (page: Page, name: string | RegExp) => signUp(page).getByRole('button', { name }).last().tap();
/**
 * Names given as strings match as substrings and regardless of case, so this finds a button
 * labelled "OK" as well.
 */
const agree = (page: Page) => page.locator('ion-alert').getByRole('button', { name: 'Ok' }).tap();

/** Taps the price for members on the page of a date. */
async function chooseSeats(page: Page, card: string): Promise<void> {
  // The card is recognised by any part of its text, so the given words must occur in one accordion
  // only.
  const option = page.locator('qz-booking-options ion-accordion', { hasText: card });
  const button = option.getByRole('button', { name: 'Tickets wählen' });
  // isVisible answers at once instead of waiting. An accordion that is open already is thus left
  // alone, which matters when a journey comes back to the same page.
  if (!(await button.isVisible())) await unfold(option);
  await button.tap();
}

/**
 * Only the number of the certificate varies, as it decides the outcome below: "AZ 7001" ends in a
 * request that is still examined, "AZ 1234" in a membership.
 */
async function fillIn(page: Page, certificate: string): Promise<void> {
  const form = page.locator('qz-subscription-sign-up-form');
  await form.getByLabel('Schule oder Betrieb').fill('Bootsbau Seeblick');
  await form.getByLabel('Nummer des Nachweises').fill(certificate);
  await form.getByLabel('Geburtsdatum').fill('2006-05-04');
  // The double click stands for an impatient user. What follows has to be the same as after a
  // single one.
  await form.getByRole('button', { name: 'Senden' }).dblclick();
}

/** Pays with the demo member's own card. */
async function pay(page: Page): Promise<void> {
  // An overlay that is still loading would catch the tap.
  await expect(page.locator('ion-loading')).toHaveCount(0);
  // The page and its alert both have a button "Jetzt kaufen", so each tap names its container.
  await page.locator('qz-page-payment').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
}

/**
 * Serves both as the start and as the place to return to, so that joining is shown to lead back to
 * the very same date.
 */
const U27_EVENING = '/app/home/booking/918/91801';

// The fixture's list of troubles is changed in place at the end, with entries containing "400"
// taken out, so whoever holds the same array sees the shortened list.
test('a newcomer wants a seat for members, registers, joins and books it', async ({ page, troubles }) => {
  test.slow();
  await page.goto(U27_EVENING);
  await chooseSeats(page, 'Plätze für U27');
  const modal = page.locator('qz-login');
  await modal.getByRole('textbox', { name: 'E-Mail *' }).fill('nele.uferhain@lakmora.example');
  await modal.getByRole('button', { name: 'Weiter' }).tap();
  await modal.getByLabel('Passwort *', { exact: true }).fill('Lampenfieber1');
  await modal.getByLabel('Passwort wiederholen *').fill('Lampenfieber1');
  await modal.getByRole('button', { name: 'Registrieren' }).tap();

  // Registering from the members' card leads on to the sign-up, not to the seats, since the new
  // account has no membership yet.
  await page.waitForURL('/subscription-sign-up/11');
  // Tapped before a proof is chosen, to see that the sign-up asks for one instead of going on.
  await tap(page, 'U27 werden');
  await expect(page.getByText('Bitte wähle einen Ausweis aus')).toBeVisible();
  await signUp(page).getByRole('radio', { name: 'Jugendkarte' }).tap();
  await expectAccessible(page);
  // If the second click opened another alert, the next step would find two buttons and fail.
  await signUp(page).getByRole('button', { name: 'U27 werden' }).dblclick();
  await agree(page);
  await expect(signUp(page).getByText('Hurra!')).toBeVisible();
  await expectAccessible(page);
  // A second click must not close or leave anything beyond the sign-up; the address checked next
  // would show it.
  await signUp(page).getByRole('button', { name: 'Schließen' }).dblclick();

  await expect(page).toHaveURL(U27_EVENING);
  await chooseSeats(page, 'Plätze für U27');
  await expect(page.locator('qz-quota-switcher summary')).toHaveText('U27-Plätze');
  await page.locator('circle[id^=seat_]').first().tap();
  // The first seat may belong to any of these price groups, so four totals pass: "Gesamt: 22,00"
  // fits, "Gesamt: 19,00" does not.
  await expect(page.locator('qz-ticket-container')).toContainText(/Gesamt: (29|22|16|9),00/);
  const goOn = page.locator('qz-checkout-footer').getByRole('button', { name: 'Weiter' });
  await goOn.tap();
  await page.locator('ion-alert').getByRole('button', { name: 'Bestätigungslink anfordern' }).tap();
  // The alert has to be gone before the same button is tapped again. The first tap only brought up
  // the request for a confirmation link, the second one leads to the checkout.
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await goOn.tap();
  await expect(page).toHaveURL(/\/payment\/checkout\/918\/91801/);
  // The address was not confirmed yet.
  troubles.splice(0, Infinity, ...troubles.filter((trouble) => !trouble.includes('400')));
});

test('people prove that they are young in other ways, and try again when that fails', async ({ page }) => {
  test.slow();
  // Opens the sign-up by its address and signs in there, so nobody may be signed in when this is
  // called.
  const join = async (friend: string, proof: string) => {
    await page.goto('/subscription-sign-up/11');
    await signIn(page, `${friend}@lakmora.example`);
    await signUp(page).getByRole('radio', { name: proof }).tap();
    await tap(page, 'U27 werden');
  };
  // Closes the sign-up and signs out, waiting for the home page both times so that the next
  // navigation does not cut off the one under way. The step with the form leaves this out, because
  // the last step goes on as the same person.
  const leave = async () => {
    await tap(page, 'Schließen');
    await page.waitForURL('/app/home');
    await page.goto('/app/user');
    await page.locator('qz-user-account-overview').getByRole('button').tap();
    await page.locator('ion-alert').getByRole('button', { name: 'Ja' }).tap();
    await page.waitForURL('/app/home');
  };

  await test.step('by photos of an identity card', async () => {
    await join('runa', 'Ausweis');
    await expect(page.locator('ion-alert')).toContainText('Bitte fotografiere deinen Ausweis.');
    await agree(page);
    // Waits for the text of the second alert, as otherwise the next tap could still hit the first
    // one.
    await expect(page.locator('ion-alert')).toContainText('Rückseite');
    await agree(page);
    await expect(signUp(page).getByText('Hurra!')).toBeVisible();
    await leave();
  });

  await test.step('as a student', async () => {
    await join('mika', 'Studium');
    // Locators of the page do not reach into an iframe, hence the frame locator.
    await page.frameLocator('qz-sheerid-signup iframe').getByRole('button').first().tap();
    await expect(signUp(page).getByText('Hurra!')).toBeVisible({ timeout: 20_000 });
    await leave();
  });

  await test.step('by a form, at the second try', async () => {
    await join('tamo', 'Ausbildung');
    await fillIn(page, 'AZ 7001');
    await expect(signUp(page).getByText('Wir prüfen deine Anfrage')).toBeVisible();
    await expectAccessible(page);
    await tap(page, 'Noch einmal versuchen');
    // No proof is chosen again here: the choice from the first try must have been kept.
    await tap(page, 'U27 werden');
    await fillIn(page, 'AZ 1234');
    await expect(signUp(page).getByText('Hurra!')).toBeVisible();
  });

  // Starts from the success screen of the step before, with that person still signed in.
  await test.step('and somebody else as well', async () => {
    await tap(page, 'Jemand anderen anmelden');
    const dialog = page.locator('qz-obtain-other-user');
    await dialog.getByLabel('E-Mail').fill('lotte@neu.example');
    await dialog.getByRole('button', { name: 'Weiter' }).tap();
    await dialog.getByLabel('Vorname').fill('Lotte');
    await dialog.getByLabel('Nachname').fill('Fährmann');
    await dialog.getByRole('button', { name: 'Konto erstellen' }).tap();
    await expect(signUp(page).getByText('Das ist die Anmeldung für Lotte Fährmann.')).toBeVisible();
    await signUp(page).getByRole('radio', { name: 'Jugendkarte' }).tap();
    await tap(page, 'U27 werden');
    await agree(page);
    await expect(signUp(page).getByText('Lotte ist jetzt für „Lakmora U27“ angemeldet.')).toBeVisible();
  });
});

test('whoever lacks a membership for the friends’ seats buys it, and comes out at these seats', async ({
  page,
}) => {
  await page.goto('/app/home/booking/919/91901');
  // A locator is evaluated anew at each use, so this one also serves after the way through the
  // checkout and back.
  const seats = page.locator('qz-booking-options ion-accordion', { hasText: 'Freundeskreis' });
  await unfold(seats);
  await seats.getByRole('button', { name: 'Tickets wählen' }).tap();
  await signIn(page);

  const steps = page.locator('qz-subscription-info li');
  // The first step of the list is done already for this member, which leaves the last one to be
  // taken.
  await expect(steps.first().locator('ion-button')).toContainText('bereits registriert');
  // Each second tap must lead nowhere else.
  await steps.last().getByRole('button').dblclick();
  await page.getByRole('button', { name: 'Jetzt verlängern' }).dblclick();
  await expect(page).toHaveURL('/payment/checkout/940/94001');
  await pay(page);
  await page.getByRole('button', { name: 'Jetzt loslegen' }).dblclick();

  await expect(page).toHaveURL('/app/home/booking/919/91901');
  await seats.getByRole('button', { name: 'Tickets wählen' }).tap();
  // The same button that asked for a membership before now opens the seat plan. The comparison
  // includes the query, so promotion and quota have to be the right ones.
  await expect(page).toHaveURL('/reservation/seatplan/919/91901?promotionId=65&quotaId=71');
});
