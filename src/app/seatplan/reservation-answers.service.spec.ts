/*
 * Checks what the answers service makes of the back end's replies: the texts for refusals, the
 * step after a reservation and the question for the number of tickets. The real service runs on
 * the app's test providers and a small set of English texts, so that expected messages can be
 * written out in full. Refusals are compared as returned actions. The ticket questions are
 * answered in a real dialog in the browser, and recordActions catches what is dispatched on the
 * way.
 */
import { TestBed } from '@angular/core/testing';
import type { AlertButton } from '@ionic/angular';
import { provideIonicAngular } from '@ionic/angular/provide';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { List } from 'immutable';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { SeatplanAlgorithmsPort } from '@app/core/platform/seatplan-algorithms.port';
import type { PerformanceReservation, SeatReservation } from '@app/core/records';
import { CartActions } from '@app/store/cart/cart.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { ReservationAnswersService } from './reservation-answers.service';

/**
 * Codes differ here in which variants they have. NO_TICKETS has one for a nameless promotion,
 * SEATNOTAVAILABLE has a plain text alone, and a code that is absent, such as HICCUP, ends at
 * UNKNOWN.
 */
const TEXTS = {
  generic: { labels: { or: 'or' } },
  'cart-configuration': {
    errors: {
      server: {
        NO_TICKETS: 'Not for {{promotionLabel}}.',
        'NO_TICKETS-nopromotion': 'Not for this discount.',
        SEATNOTAVAILABLE: 'Taken.',
        REQUIRED_EMAILVERIFICATION_MISSING: 'Verify your address.',
        SUBSCRIPTION_REQUIRED: 'For members of {{subscriptions}}.',
        USER_IS_MISSING_SUBSCRIPTION: 'For members.',
        UNKNOWN: '{{promotionLabel}} failed.',
        'UNKNOWN-nopromotion': 'The discount failed.',
      },
    },
  },
};

let answers: ReservationAnswersService;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ lang: 'en' }),
      provideIonicAngular({ animated: false }),
      { provide: SeatplanAlgorithmsPort, useValue: { algorithms: {} } },
    ],
  });
  TestBed.inject(TranslateService).setTranslation('en', TEXTS);
  answers = TestBed.inject(ReservationAnswersService);
});

const seat = (externalId: string, promotionLabel?: string) =>
  ({ externalId, promotionLabel }) as SeatReservation;
/**
 * Seats 1 and 3 share a promotion, so that a repeated name would show up in the message; seat 4
 * has none.
 */
const seatReservations = List([seat('1', 'U27'), seat('2', 'Students'), seat('3', 'U27'), seat('4')]);

// The ids 1 and 3 match as numbers, too, and their common label is named once. Seats 1, 2 and 4
// give two labels, joined by "or", as seat 4 adds none. Seat 4 alone leaves the name empty, which
// selects the text for a nameless promotion. HICCUP has neither seats nor a text, so it adds the
// UNKNOWN variant to the first message.
it.each([
  { attachedObject: { NO_TICKETS: [1, 3] }, message: 'Not for U27.' },
  { attachedObject: { NO_TICKETS: ['1', '2', '4'] }, message: 'Not for U27 or Students.' },
  { attachedObject: { NO_TICKETS: ['4'] }, message: 'Not for this discount.' },
  { attachedObject: { SEATNOTAVAILABLE: ['4'], HICCUP: null }, message: 'Taken. The discount failed.' },
])('explains $attachedObject', ({ attachedObject, message }) => {
  const performanceReservation = {
    selected: { seatReservations } as PerformanceReservation,
    alternatives: List<PerformanceReservation>(),
  };
  const failure = { error: { error: { attachedObject } }, performanceReservation };
  expect(answers.explainFailure(PerformanceReservationActions.handleError(failure))).toEqual([
    // Every code's text ends with a blank.
    AlertActions.create({ options: { message: `${message} `, buttons: ['OK'] } }),
  ]);
});

// SUBSCRIPTION_REQUIRED expects the text of USER_IS_MISSING_SUBSCRIPTION, because its own has a
// placeholder for memberships that a refusal does not fill.
it.each([
  { errorStatusLabel: 'NO_TICKETS', message: 'Not for this discount.' },
  { errorStatusLabel: 'SEATNOTAVAILABLE', message: 'Taken.' },
  { errorStatusLabel: 'SUBSCRIPTION_REQUIRED', message: 'For members.' },
])('leaves no hole in the text for $errorStatusLabel', ({ errorStatusLabel, message }) => {
  // The seats do carry promotions, but a bare status label does not say which seats it concerns,
  // so no promotion can be named.
  const performanceReservation = { selected: { seatReservations } } as never;
  // Some back ends name no codes with it.
  for (const attachedObject of [undefined, null, {}]) {
    const error = { error: { errorStatusLabel, attachedObject } };
    expect(
      answers.explainFailure(PerformanceReservationActions.handleError({ error, performanceReservation })),
    ).toEqual([AlertActions.create({ options: { message, buttons: ['OK'] } })]);
  }
});

it('says why a refused discount leads no further', () => {
  // The reason and the label lie on the reservation itself, not in an error. The refusal must win
  // although the answer below says isBookable.
  const refusal = { applicabilityFailReasons: ['NO_TICKETS'], promotionLabel: 'U27' };
  const selected = { ...refusal, seatReservations: List() } as PerformanceReservation;
  const performanceReservation = { selected, alternatives: List<PerformanceReservation>() };
  const reserved = PerformanceReservationActions.reserveSuccess({
    performanceId: '12',
    performanceReservation,
    checkForAlternatives: false,
    isBookable: true,
  });
  // The spy has to be in place before afterReserve runs, since the loading indicator is dismissed
  // during that call.
  const free = vi.spyOn(TestBed.inject(LoadingProvider), 'dismiss');
  // An array must match in length as well, so this also shows that no navigation or payment
  // follows the message.
  expect(answers.afterReserve(reserved)).toMatchObject([
    { type: AlertActions.create.type, options: { message: 'Not for U27.' } },
  ]);
  expect(free, 'the message can be closed').toHaveBeenCalled();
});

it('offers a new link to whoever has not verified their address', () => {
  const actions = recordActions();
  const error = { error: { errorStatusLabel: 'REQUIRED_EMAILVERIFICATION_MISSING' } };
  // Without a reservation there are no seats to look up, and the explanation must still work.
  const failure = PerformanceReservationActions.handleError({ error, performanceReservation: null });
  const [alert] = answers.explainFailure(failure) as ReturnType<typeof AlertActions.create>[];
  expect(alert.options.header).toBe('Verify your address.');
  // The alert is not shown here, so its first button is taken from the options and its handler is
  // called as a tap would do.
  const [sendAgain] = alert.options.buttons as AlertButton[];
  void sendAgain.handler?.(undefined);
  expect(actions).toMatchObject([{ type: '[Profile] Send Verification Mail' }]);
});

/** Chooses a number of people, if there is one to choose, and closes the question. */
async function confirm(choice?: number): Promise<void> {
  const radios = page.getByRole('radio');
  // People are counted from one and radios from zero, so a choice of 3 clicks nth(2). Without a
  // choice the preselected radio stays.
  if (choice) await radios.nth(choice - 1).click();
  await page.getByRole('button', { name: 'Ok' }).click();
}

// Closing the question untouched yields the preselected number, which is 1 here.
it.each([
  { choice: 3, set: 3 },
  { choice: undefined, set: 1 },
])('takes $choice as $set tickets', async ({ choice, set }) => {
  // The promise settles after the dialog has closed. Awaiting it at this point would hang the
  // test, as the dialog is answered further down.
  const asked = answers.askForTicketAmount('12');
  // One radio stands for each allowed number, and polling waits until the dialog is drawn.
  await expect.poll(() => page.getByRole('radio').elements()).toHaveLength(6);
  await confirm(choice);
  expect(await asked).toEqual(CartActions.updateNumberOfTickets({ performanceId: '12', set }));
});

// Confirming the two tickets already held changes no seats, so one action is enough. Three tickets
// need a new placement, which starts from seat A1 after the number has been set.
it.each([
  { choice: undefined, follow: [CartActions.updateNumberOfTickets({ performanceId: '12', set: 2 })] },
  {
    choice: 3,
    follow: [
      CartActions.updateNumberOfTickets({ performanceId: '12', set: 3 }),
      CartActions.addFromSeatplan({ performanceId: '12', seatId: 'A1' }),
    ],
  },
])('places two people who are $choice anew, if need be', async ({ choice, follow }) => {
  const selected = { seatGapConfiguration: {}, seatReservations: List([seat('A1'), seat('A2')]) };
  const store = TestBed.inject<Store>(Store);
  // Puts a reservation of two seats into the store, from which the question later takes the held
  // number and the seat to start from.
  store.dispatch(
    PerformanceReservationActions.fetchSuccess({
      performanceId: '12',
      performanceReservation: { selected: selected as PerformanceReservation, alternatives: List() },
      checkForAlternatives: true,
    }),
  );
  // Recording starts after the reservation was stored, so that the setup does not appear among the
  // actions compared below.
  const actions = recordActions();
  const asked = answers.askForTicketAmount('12');
  // Two tickets are held, so the second radio must be checked before anything is chosen.
  await expect.element(page.getByRole('radio').nth(1)).toBeChecked();
  await confirm(choice);
  const last = await asked;
  // The service dispatches the new number itself but returns its last action for the caller to
  // dispatch. Joining both shows the order in which the store would see them.
  expect([...actions, last]).toEqual(follow);
});
