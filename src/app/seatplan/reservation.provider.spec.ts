import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { ToastController } from '@ionic/angular/toast-controller';
import type { Action } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { List } from 'immutable';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { ModalController } from '@app/core/overlays/modal-controller';
import type {
  PerformanceReservation,
  PerformanceReservationState,
  SubscriptionOption,
} from '@app/core/records';
import { RouterActions } from '@app/store/overlays/router.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { PerformanceReservationActions } from '@app/store/performance-reservation/performance-reservation.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor } from '@testing/wait';
import { ReservationProvider } from './reservation.provider';

const performanceId = '12';
const { reserve, simulatePrice, setPreviousReservation } = PerformanceReservationActions;

/**
 * Builds just the fields that a test needs, and the cast hides the rest. The seats go into an
 * immutable List because the provider searches them with the List's own methods.
 */
const reservation = (fields: object = {}, ...seats: object[]) =>
  ({
    performanceId,
    eventId: 1,
    ...fields,
    seatReservations: List(seats),
  }) as unknown as PerformanceReservation;
/**
 * There are no alternatives unless `others` brings some, since it is spread last.
 */
const state = (selected: PerformanceReservation, others?: object) =>
  ({ selected, alternatives: List(), ...others }) as PerformanceReservationState;

/**
 * UNKNOWN is the fallback for a reason without a text of its own. The ending -nopromotion is for
 * refusals where no label is known, so those texts have no placeholder.
 */
const TEXTS = {
  'cart-configuration.errors.server': {
    TOO_MANY_TICKETS: '{{promotionLabel}} is for fewer tickets',
    UNKNOWN: '{{promotionLabel}} failed',
    'UNKNOWN-nopromotion': 'The discount failed',
    SUBSCRIPTION_REQUIRED: 'For members: {{subscriptions}}',
  },
  'cart-configuration.toast.alternative': 'Promotion added.',
  'button.get-access': 'Get access',
};

describe('ReservationProvider', () => {
  const dismissed = vi.fn<() => Promise<{ data?: object }>>();
  const modal = { present: () => Promise.resolve(), onWillDismiss: dismissed };
  // The same modal comes back each time. A test decides how the user leaves it through
  // `dismissed`.
  const createModal = vi.fn(() => Promise.resolve(modal));
  // Showing a toast logs its message, and dismissing it logs the message with "no" in front. One
  // list thus shows the order of both.
  const createToast = ({ message }: { message: string }) =>
    Promise.resolve({
      present: () => Promise.resolve(toasts.push(message)),
      dismiss: () => Promise.resolve(toasts.push(`no ${message}`)),
    });
  let toasts: string[];
  let provider: ReservationProvider;
  let actions: Action[];

  beforeEach(() => {
    // Forgets the calls but keeps the implementation, so the count of opened forms starts at zero.
    createModal.mockClear();
    toasts = [];
    TestBed.configureTestingModule({
      providers: [
        provideTestApp(),
        provideIonicAngular({ animated: false, innerHTMLTemplatesEnabled: true }),
        { provide: ModalController, useValue: { create: createModal } },
        { provide: ToastController, useValue: { create: createToast } },
      ],
    });
    const translate = TestBed.inject(TranslateService);
    translate.setTranslation('en', TEXTS);
    translate.use('en');
    provider = TestBed.inject(ReservationProvider);
    actions = recordActions();
  });

  it('asks for regular seats by naming no quota', () => {
    const backend = TestBed.inject(HttpTestingController);
    provider.fetchReservation$({ performanceId, bestSeat: false, quotaId: -1 }).subscribe();
    provider.fetchReservation$({ performanceId, quotaId: 7 }).subscribe();
    // Picks the requests by the media type that the provider asks for, so any others sent
    // meanwhile don't disturb the comparison.
    const calls = backend.match(
      ({ headers }) => !!headers.get('Content-Type')?.includes('performancereservation'),
    );
    // The quota -1 is left out of the query because only numbers above zero are sent. The second
    // call gives no bestSeat, so that parameter is missing as well.
    expect(calls.map(({ request }) => request.urlWithParams.split('/performance/')[1])).toEqual([
      '12?bestSeat=false&salesChannelKey=lk',
      '12?quotaId=7&salesChannelKey=lk',
    ]);
  });

  // A missing or zero quota in the answer counts as -1, the mark for regular seats. So -1 accepts
  // an answer of 0 and keeps its seat, while 7 refuses an answer without a quota. Seats of the
  // wrong quota are dropped, and the result names the quota asked for, or undefined for -1.
  // Without a quota in the request nothing is compared.
  it.each([
    { asked: -1, answered: 7, seats: 0, quotaId: undefined },
    { asked: 7, answered: undefined, seats: 0, quotaId: 7 },
    { asked: -1, answered: 0, seats: 1, quotaId: 0 },
    { asked: 7, answered: 8, seats: 0, quotaId: 7 },
    { asked: 7, answered: 7, seats: 1, quotaId: 7 },
    { asked: undefined, answered: 7, seats: 1, quotaId: 7 },
  ])('takes no seats of quota $answered for those of $asked', ({ asked, answered, seats, quotaId }) => {
    let selected: PerformanceReservation | undefined;
    provider
      .fetchReservation$({ performanceId, quotaId: asked })
      .subscribe((answer) => (selected = answer.selected));
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.endsWith(`/${performanceId}`))
      .flush({ selected: { performanceId: 12, quotaId: answered, seatReservations: [{ externalId: 'a' }] } });
    expect(selected?.seatReservations.size).toBe(seats);
    expect(selected?.quotaId).toBe(quotaId);
  });

  // An empty object is a successful response for HTTP, but it has no uuid, so the provider must
  // turn it into an error of the stream.
  it('counts an answer without the mark of its request as a failure', () => {
    const failed = vi.fn();
    provider.reserve$(state(reservation({ uuid: 'a' }))).subscribe({ error: failed });
    TestBed.inject(HttpTestingController)
      .expectOne(({ url }) => url.endsWith('/reserve'))
      .flush({});
    expect(failed).toHaveBeenCalledOnce();
  });

  describe('after an answer', () => {
    const regular = { priceRuleGroupId: 1, defaultPriceRuleGroupId: 1 };
    const previous = reservation({ id: 1 }, regular);
    const alternatives = List([reservation({ id: 2 }, regular)]);
    // Has both an earlier reservation and a cheaper one on offer. The expected follow-up is the
    // earlier one, so a refusal goes before an offer.
    const refused = state(reservation({ applicabilityFailReasons: ['NO_TICKETS'] }), {
      previous,
      alternatives,
    });

    /** What the app sends on its own, with the same answer to all of it. */
    function followUps(answer: PerformanceReservationState, request: object) {
      // Plays the back end: each request that the app sends is answered with the same content and
      // the uuid of that request. The chain ends when no request follows.
      const sent: ReturnType<typeof reserve>[] = [];
      // This matches no uuid the provider has created, so each run counts as a new wish of the
      // user, even with the same provider.
      let uuid = 'sent by the user';
      while (sent.length < 9) {
        // Only the first action is looked at. The answers here have no promotions to update, so it
        // is the follow-up itself.
        const [next] = provider.checkForAlternatives({
          performanceId,
          performanceReservation: { ...answer, uuid },
          promotions: [],
          checkForAlternatives: true,
          ...request,
        }) as typeof sent;
        // An action without a uuid is no request and gets no answer. It is returned as `last`,
        // which is undefined when nothing followed at all.
        if (!next?.uuid) return { sent, last: next as Action | undefined };
        sent.push(next);
        ({ uuid } = next);
      }
      // Nine requests without an end mean that the provider no longer recognises the answers to
      // its own requests.
      throw new Error('This would go on for ever.');
    }

    // Where a case names nothing to send, the answered reservation itself is sent again, as with
    // the emptied code.
    it.each([
      {
        what: 'an emptied code',
        answer: state(reservation({ applicabilityFailReasons: ['EMPTY_PROMOTION_CODE'] })),
      },
      { what: 'a refusal', answer: refused, sends: previous },
      { what: 'a cheaper version', answer: state(previous, { alternatives }), sends: alternatives.first() },
    ])('reacts to $what once, however often it comes back', async ({ answer, sends = answer.selected }) => {
      // Once a cheaper version has been taken, the app must not look for another one. Otherwise
      // the same offer would be taken again and again.
      const checkForAlternatives = sends !== alternatives.first();
      const request = { performanceId, performanceReservation: sends, checkForAlternatives };
      expect(followUps(answer, { simulate: true }).sent).toMatchObject([
        { type: simulatePrice.type, ...request },
      ]);
      // A reservation that the app makes on its own must not take the user to another page, so it
      // goes out as not bookable and without a redirect.
      expect(followUps(answer, { reserve: true }).sent).toMatchObject([
        { type: reserve.type, ...request, isBookable: false, navigation: { redirectUrl: null } },
      ]);
      // An answer to neither a simulation nor a reservation leads to nothing. toEqual ignores the
      // undefined `last`.
      expect(followUps(answer, {})).toEqual({ sent: [] });
      // Of the three runs above, the first two take the offer. The second toast therefore replaces
      // the first, and the third run adds none.
      const told = checkForAlternatives
        ? []
        : ['Promotion added.', 'no Promotion added.', 'Promotion added.'];
      await waitFor(() => expect(toasts).toEqual(told));
    });

    it('remembers accepted seats', () => {
      expect(followUps(state(previous), { simulate: true })).toEqual({
        sent: [],
        last: setPreviousReservation({ performanceId, performanceReservation: previous }),
      });
    });

    // The seats have their default price and a reason for the refusal, which is what makes the
    // provider speak. The last case has no seats: there the promotion of the whole reservation was
    // set before and is missing now, and without a reason the text for UNKNOWN is used.
    it.each([
      {
        what: 'the reason',
        selected: reservation(
          {},
          { ...regular, promotionLabel: 'U27', applicabilityFailReasons: ['TOO_MANY_TICKETS'] },
        ),
        toast: 'U27 is for fewer tickets',
      },
      {
        what: 'a reason without a text',
        selected: reservation({}, { ...regular, applicabilityFailReasons: ['NEWS'] }),
        toast: 'The discount failed',
      },
      { what: 'a promotion that is gone', selected: reservation(), toast: 'Pair failed' },
    ])('tells $what in one toast', async ({ selected, toast }) => {
      // Puts a toast on the screen first, so the expected list also proves that the next one
      // removes it.
      void provider.showPromotionActivated();
      provider.checkForPromotionDeactivated(
        state(selected, {
          previous: toast.startsWith('Pair') && reservation({ promotionId: 5, promotionLabel: 'Pair' }),
        }),
      );
      await waitFor(() => expect(toasts).toEqual(['Promotion added.', 'no Promotion added.', toast]));
    });
  });

  // One option leads straight to its own route, which depends on how it is sold. Two options lead
  // to a page where the user chooses, and they travel in the router state.
  it.each<[string, Partial<SubscriptionOption>[], Action]>([
    ['the sign-up', [{ id: 3 }], RouterActions.navigate(['subscription-sign-up', 3])],
    [
      'the event that brings it',
      [{ id: 3, signUpType: 'PURCHASEABLE_THROUGH_EVENT', purchaseableThroughEventId: 50 }],
      RouterActions.navigate(['subscription-info', 'event', 50]),
    ],
    [
      'a choice',
      [{ id: 3 }, { id: 4 }],
      RouterActions.navigate(['subscription-options'], {
        state: {
          subscriptionOptions: [
            { id: 3, label: 'Club 3' },
            { id: 4, label: 'Club 4' },
          ],
          specialType: 'REQUIRED_SUBSCRIPTION',
        },
      }),
    ],
  ])('leads to a missing membership by %s', async (_way, options, navigation) => {
    // Labels are added here because the message lists them, for instance "Club 3, Club 4".
    const requiredSubscriptionOptions = options.map((option) => ({ ...option, label: `Club ${option.id}` }));
    provider.missingSubscription(
      state(reservation({ errors: ['SUBSCRIPTION_REQUIRED'] }), { requiredSubscriptionOptions }),
    );
    const names = requiredSubscriptionOptions.map(({ label }) => label).join(', ');
    await expect.element(page.getByText(`For members: ${names}`)).toBeVisible();
    await page.getByRole('button', { name: 'Get access' }).click();
    expect(actions).toEqual([navigation]);
  });

  describe('before seats are reserved', () => {
    // The cases share this very object, since the test compares by identity to tell whether a form
    // should have opened.
    const form = { perTicket: false };

    it.each([
      { what: 'goes on without a form', contactForm: undefined, result: {} },
      { what: 'leaves contacts per ticket for later', contactForm: { perTicket: true }, result: {} },
      { what: 'goes on with the data', contactForm: form, data: { canContinue: true }, result: {} },
      {
        what: 'goes on without them',
        contactForm: form,
        data: { refuse: true },
        result: { refusedContact: true },
      },
      { what: 'stops when the form is closed', contactForm: form, data: undefined, result: undefined },
    ])('$what', async ({ contactForm, data, result }) => {
      dismissed.mockResolvedValue({ data });
      const selected = reservation({ contactForm });
      // An empty result means that the reservation comes back unchanged. An undefined one stays
      // undefined, which tells the caller to stop.
      expect(await provider.checkCustomerForm(selected)).toEqual(result && { ...selected, ...result });
      expect(createModal).toHaveBeenCalledTimes(contactForm === form ? 1 : 0);
    });

    it('stops with a word when the form cannot be opened', async () => {
      // Fails for one call only, so later tests get the modal again.
      createModal.mockRejectedValueOnce(new Error('offline'));
      expect(await provider.checkCustomerForm(reservation({ contactForm: form }))).toBeUndefined();
      expect(actions).toEqual([showToast('loading.failed')]);
    });
  });
});
