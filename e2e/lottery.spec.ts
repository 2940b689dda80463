/*
 * Plays the ticket lottery from the entry to the draw, the payment and the list of entries, with
 * double taps, failed requests and slow answers on the way. Time is simulated on two sides, the
 * browser's clock and the sandbox's lotteries, and letPass moves both, so that a draw or a
 * deadline takes no real waiting. The helpers follow the path of a user: openLottery leads to the
 * tickets, addTicket and requestWheelchair fill the choice, goOn finds the button that leads on,
 * and enter confirms and sends.
 */
import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server/server.ts';
import { expect, expectAccessible, follow, signIn, skipOnboarding, test, unfold } from './journey';

/** A date whose lottery everybody wins, a minute after entering it. */
const WON = '935/93501';
const MINUTE_MS = 60_000;

const onPage = (page: Page, name: string) => page.locator(`qz-lottery-${name}-page`);
/**
 * More than one lottery page can be in the document at once, so the caller says whose footer is
 * meant: 'payment' looks inside qz-lottery-payment-page.
 */
const goOn = (page: Page, name: string) => onPage(page, name).locator('qz-footer ion-button');

test.beforeEach(async ({ page }) => {
  // Comes before the first page load, so that the app's timers are made on the simulated clock.
  // Timers of the real one couldn't be set forward.
  await page.clock.install();
  await skipOnboarding(page);
});

/** Sets the clock forward, on the phone and in the sandbox alike. */
async function letPass(minutes: number, page: Page, sandbox: Sandbox): Promise<void> {
  // The sandbox goes first: a timer that fires on the phone may ask it for the result at once, and
  // by then the draw has to be over.
  sandbox.advanceLotteries(minutes * MINUTE_MS);
  await page.clock.fastForward(minutes * MINUTE_MS);
}

/** From the booking options to the choice of tickets. */
async function openLottery(page: Page): Promise<void> {
  await unfold(page.locator('ion-accordion', { hasText: 'Lotterietickets' }));
  await page.getByRole('button', { name: 'An Lotterie teilnehmen' }).tap();
}

/**
 * Exact, because 'Losglück' is also the beginning of 'Losglück unter 27', and a loose name would
 * match both buttons.
 */
const addTicket = (page: Page, price: string) =>
  page.getByRole('button', { name: `Hinzufügen: ${price}`, exact: true }).tap();

async function requestWheelchair(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Barrierefreiheit anfragen' }).tap();
  // It takes taps while it still rises, and its buttons would move away from under the finger.
  await expect(page.locator('ion-modal.small-dialog')).toBeFocused();
  await page.getByRole('button', { name: /^Hinzufügen: .* Rollstuhl sitzen/ }).tap();
  // One tap must give exactly 1. A place left over from an earlier request would make it 2.
  await expect(page.locator('qz-accessibility-request').getByRole('status').first()).toHaveText('1');
}

async function enter(page: Page): Promise<void> {
  await page.getByRole('checkbox', { name: /^Ich bestätige/ }).tap();
  // The double tap must send a single entry. The first journey proves it by comparing everything
  // that was posted.
  await goOn(page, 'payment').dblclick();
  await expect(page).toHaveURL(/\/lottery\/confirmation\/\d+/);
}

test('tickets are entered for, won, paid and shown', async ({ page, sandbox }) => {
  const entries: unknown[] = [];
  // Listens from the start, so that an entry sent too early or sent twice is caught as well.
  page.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith('/preorders')) {
      entries.push(request.postDataJSON());
    }
  });
  await page.goto(`/app/home/booking/${WON}`);
  await openLottery(page);
  await signIn(page);

  await addTicket(page, 'Losglück');
  await requestWheelchair(page);
  await page.getByRole('button', { name: 'Anfrage hinzufügen' }).tap();
  // The wheelchair place goes with the ticket: the next request begins with none.
  await page.getByRole('button', { name: 'Entfernen: Losglück', exact: true }).tap();
  await addTicket(page, 'Losglück');
  await addTicket(page, 'Losglück unter 27');
  await requestWheelchair(page);
  await page.getByRole('textbox', { name: /barrierefrei/ }).fill('Ein Platz am Gang');
  await expectAccessible(page);
  await page.getByRole('button', { name: 'Anfrage hinzufügen' }).tap();
  const editRequest = page.getByRole('button', { name: 'Anfrage zur Barrierefreiheit bearbeiten' });
  await expect(editRequest).toBeVisible();
  await expectAccessible(page);
  await test.step('the request outlives the page, and a ticket that it doesn’t need', async () => {
    await page.getByRole('button', { name: 'Zurück' }).last().tap();
    await page.getByRole('button', { name: 'An Lotterie teilnehmen' }).tap();
    // Two tickets are chosen for one wheelchair place. With one taken away, the other can still
    // carry the request, so it has to stay.
    await page.getByRole('button', { name: 'Entfernen: Losglück unter 27', exact: true }).tap();
    await addTicket(page, 'Losglück unter 27');
    await editRequest.tap();
    await expect(page.locator('ion-modal.small-dialog')).toBeFocused();
    await page.getByRole('button', { name: 'Anfrage aktualisieren' }).tap();
  });
  const card = onPage(page, 'payment').locator('qz-provided-card');
  await test.step('the consent to pay by card is given, and taken back', async () => {
    const consent = page.getByRole('checkbox', { name: /soll die Zahlung automatisch/ });
    await consent.tap();
    await goOn(page, 'select-tickets').tap();
    await page.getByRole('button', { name: /4242/ }).tap();
    await expect(card).toBeVisible();
    // Back at the tickets, the consent is withdrawn, and going forward opens the payment page a
    // second time. The card chosen before must be gone by then, which is checked after this step.
    await page.goBack();
    await expect(card).toHaveCount(0);
    await consent.tap();
    await page.goForward();
  });
  // The two tickets cost 19 and 10, as the posted entry shows below, which makes 29.
  await expect(onPage(page, 'payment')).toContainText('29,00 €');
  await expect(card).toHaveCount(0);
  await expectAccessible(page);
  // Tapped while the confirmation is still unticked. Nothing may be sent, or the list of entries
  // below would hold one too many.
  await goOn(page, 'payment').tap();
  await expect(onPage(page, 'payment').locator('.ripple'), 'points at the missing consent').toHaveCount(1);
  await enter(page);
  // Of the entry and its items only the named fields are compared, but the accessibility request
  // has to match in full.
  expect(entries).toEqual([
    expect.objectContaining({
      items: [
        expect.objectContaining({ selectedPriceBrutto: 19 }),
        expect.objectContaining({ selectedPriceBrutto: 10 }),
      ],
      accessibilityRequest: {
        comment: 'Ein Platz am Gang',
        numberOfWheelchairSeats: 1,
        numberOfADANonWheelchairSeats: 0,
      },
    }),
  ]);

  await expect(page.getByRole('timer')).toContainText('SEKUNDEN');
  await expectAccessible(page);
  await page.getByRole('switch', { name: /^Automatische Zahlung/ }).tap();
  await expect(page.getByRole('button', { name: /4242/ })).toBeVisible();
  // The draw falls while the choice of cards is open and none has been picked. The app has to lead
  // to the cart, for a payment by hand, and close that choice.
  await letPass(1, page, sandbox);
  await expect(page).toHaveURL(/\/lottery\/cart\/\d+/);
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
  await expectAccessible(page);
  await goOn(page, 'cart').dblclick();
  await page.getByRole('button', { name: 'Jetzt kaufen' }).tap();
  await page.locator('ion-alert').getByRole('button', { name: 'Jetzt kaufen' }).tap();
  await expect(page).toHaveURL(/\/finishedorder/);

  await page.goto('/app/lottery');
  // The s flag lets the dot run across line breaks between the title and the state, and i ignores
  // the case.
  await page.getByRole('button', { name: /Würfelspiel.*Tickets gesichert/is }).tap();
  await expect(page.getByText('Ticket 1 von 2')).toBeVisible();
});

test('a card pays by itself, and the app shows what the back end holds of it', async ({
  page,
  sandbox,
  troubles,
}) => {
  await page.goto(`/app/home/booking/${WON}`);
  await openLottery(page);
  await signIn(page);
  await addTicket(page, 'Losglück');
  await page.getByRole('checkbox', { name: /soll die Zahlung automatisch/ }).tap();
  await goOn(page, 'select-tickets').tap();
  await page.getByRole('button', { name: /4242/ }).tap();
  await enter(page);

  const card = onPage(page, 'confirmation').locator('qz-provided-card');
  const consent = page.getByRole('switch', { name: /^Automatische Zahlung/ });
  await test.step('a change that fails half way leaves no card', async () => {
    // The test answers this request itself, so it doesn't reach the sandbox. Afterwards neither
    // the earlier card nor the new one may be shown, and the switch has to be off.
    await page.route('**/addautopayment', (route) => route.fulfill({ status: 500, json: {} }));
    await card.tap();
    await page.getByRole('button', { name: /4444/ }).tap();
    await page.locator('ion-alert').getByRole('button', { name: 'OK' }).tap();
    await expect(consent).not.toBeChecked();
    await expect(card).toHaveCount(0);
    // From here on the request reaches the sandbox again, and the next choice of a card can
    // succeed. The failure was wanted, so its traces are dropped too.
    await page.unroute('**/addautopayment');
    troubles.length = 0;
  });
  await consent.tap();
  await page.getByRole('button', { name: /4444/ }).tap();
  await expect(card).toContainText('4444');

  // The same minute led to the cart in the journey before. With the consent and a card in place it
  // leads straight to the orders, without a tap on a buy button.
  await letPass(1, page, sandbox);
  await expect(page).toHaveURL('/app/order-overview');
  await expect(page.locator('qz-order-item h3', { hasText: 'Musikalisches Würfelspiel' })).toBeVisible();
});

test('a winner who stays on the page past the deadline is told so', async ({ page, sandbox, troubles }) => {
  const missing = { errorStatusLabel: 'MISSING_REQUIRED_CUSTOMER_VALUES' };
  // With this answer the cart asks for personal information first. That puts a form in front of
  // the user, on which the deadline then passes.
  await page.route(/\/isbookable\//, (route) => route.fulfill({ status: 400, json: missing }));
  await page.goto('/app/lottery');
  await page.locator('qz-login-button:visible').first().tap();
  await signIn(page);
  const entry = page.getByRole('button', { name: /^Cyrano de Bergerac.*Zahlung erforderlich/is });
  await entry.tap();
  await expect(page).toHaveURL('/lottery/cart/601');
  // Accepts 110 to 119 minutes, so less than two hours are left and the 120 minutes set forward
  // below are sure to pass the deadline.
  await expect(page.getByRole('timer').last()).toContainText(/11\d Min\./);
  const form = page.locator('qz-personal-information-form-page');
  await goOn(page, 'cart').tap();
  await expect(form).toBeVisible();
  await letPass(120, page, sandbox);
  await expect(page).toHaveURL('/app/lottery');
  await expect(form).toHaveCount(0);
  // A count of one also refuses a message that is shown twice.
  await expect(page.locator('ion-toast', { hasText: 'Zahlungsfrist' })).toHaveCount(1);
  await expect(entry).toHaveCount(0);
  // The refused isbookable requests were caused by the route above and would otherwise fail the
  // fixture's check.
  troubles.length = 0;
});

test('a lottery is left, and entered again', async ({ page }) => {
  await page.goto(`/app/home/booking/${WON}`);
  await openLottery(page);
  await signIn(page);
  // The first turn leaves the lottery again and ends at the choice of tickets, where the second
  // begins. The second returns early and stays entered, as the last lines need it.
  for (const turn of ['left', 'kept']) {
    await test.step(turn, async () => {
      await addTicket(page, 'Losglück');
      await goOn(page, 'select-tickets').tap();
      await enter(page);
      if (turn === 'kept') return;
      // Declining keeps the page as it is, so the same button can be tapped again; agreeing then
      // leaves. The double taps must not bring up a second alert or go a page too far.
      for (const answer of ['Abbrechen', 'Verlassen']) {
        await page.getByRole('button', { name: 'LOTTERIE VERLASSEN' }).dblclick();
        await page.locator('ion-alert').getByRole('button', { name: answer }).dblclick();
      }
      await expect(page).toHaveURL(`/app/home/booking/${WON}`);
      await page.getByRole('button', { name: 'An Lotterie teilnehmen' }).tap();
    });
  }
  // Two quick taps have to end at the booking options, not a page further back.
  await page.getByRole('button', { name: 'Zurück' }).last().dblclick();
  await expect(page).toHaveURL(`/app/home/booking/${WON}`);
  await expect(page.getByRole('button', { name: 'Zur Lotterie' })).toBeVisible();
});

test('two lotteries are entered on a slow line, and each answer is for its own page', async ({ page }) => {
  // Each held request adds the function that lets it go on, in the order of sending. Calling the
  // first releases the first entry while the second still waits.
  const answers: (() => void)[] = [];
  await page.route('**/preorders', async (route) => {
    await new Promise<void>((resolve) => answers.push(resolve));
    await route.continue();
  });
  // A locator is looked up anew at each use, so this one serves the payment pages of both
  // lotteries.
  const button = goOn(page, 'payment');
  const send = async () => {
    await addTicket(page, 'Losglück');
    await goOn(page, 'select-tickets').tap();
    await page.getByRole('checkbox', { name: /^Ich bestätige/ }).tap();
    await button.tap();
  };
  await page.goto(`/app/home/booking/${WON}`);
  await openLottery(page);
  await signIn(page);
  await send();
  for (const step of ['payment', 'select-tickets']) {
    // Another ticket or card wouldn't take part.
    await expect(onPage(page, step).locator('ion-content[inert]')).toBeVisible();
    await expect(goOn(page, step).getByRole('button')).toBeDisabled();
    // Only the contents and the button are locked. Going back has to work while the entry is still
    // waiting.
    await page.goBack();
    await expect(onPage(page, step)).toHaveCount(0);
  }
  await follow(page, '/lottery/select-tickets/935/93502');
  await send();
  // Both entries must be held before the first is released, or there might be no second function
  // to call.
  await expect.poll(() => answers.length).toBe(2);

  // This answer arrives while the other lottery's payment page is open. It may announce itself in
  // a toast, but must not open its confirmation there or unlock the button, whose own entry is
  // still waiting.
  answers[0]();
  await expect(page.locator('ion-toast', { hasText: 'Musikalisches Würfelspiel, ' })).toBeVisible();
  await expect(button.getByRole('button')).toBeDisabled();
  // Only now does a confirmation open, and its address carries 93502, the date of the second
  // entry.
  answers[1]();
  await expect(page).toHaveURL(/\/lottery\/confirmation\/.*performanceId=93502/);
});

test('the list shows every entry to its owner, and a visitor where to sign in', async ({ page }) => {
  await page.goto('/app/lottery');
  await expect(page.getByText('Melde dich an, um sie zu sehen.').first()).toBeVisible();
  await expectAccessible(page);
  await page.locator('qz-login-button:visible').first().tap();
  await signIn(page);

  // Reads the states from one of the two lists, 0 for the current entries and 1 for those under
  // 'Abgelaufen'. It takes the texts that are there at the moment without waiting, which is why
  // the first comparison polls until the entries have arrived after the sign-in.
  const states = async (tab: number) => {
    const chips = page.locator('qz-super-tab').nth(tab).locator('qz-lottery-preorder-status');
    return (await chips.allTextContents()).map((text) => text.trim());
  };
  await expect
    .poll(() => states(0))
    .toEqual(['Zahlung erforderlich', 'Tickets gesichert', 'In der Lotterie', 'In der Lotterie']);
  await expectAccessible(page);
  await page.getByRole('tab', { name: 'Abgelaufen' }).tap();
  expect(await states(1)).toEqual([
    'Fehler',
    'Zahlungsfrist verpasst',
    'Nicht gewonnen',
    'Zurückgezogen',
    'Tickets gesichert',
  ]);
  await page.getByRole('button', { name: /Nicht gewonnen/ }).tap();
  await page.locator('ion-alert', { hasText: 'beendet' }).getByRole('button', { name: 'OK' }).tap();
  await expectAccessible(page);
});
