/*
 * Checks SubscriptionProvider with mocked alerts and navigation and with HTTP answers flushed by
 * hand. Before each test the date is frozen between PAST and FUTURE, the shared mocks lose their
 * recorded calls and a new provider is injected. Most tests pass plain records in and compare the
 * result; those for sign-in and alerts await the provider's promise and then look at what the
 * mocks or callbacks were given.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { AlertButton, AlertOptions } from '@ionic/angular';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { OrderedMap } from 'immutable';
import { Settings } from 'luxon';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { LoginService } from '@app/account/login.service';
import { AlertService } from '@app/core/overlays/alert.service';
import type {
  PromotionAlert,
  Subscription,
  SubscriptionMembership,
  SubscriptionMembershipState,
} from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { toMembershipMap } from './find-active-subscription';
import { SubscriptionProvider } from './subscription.provider';

/**
 * The frozen clock stands at 15 June 2025, about two weeks after PAST and almost a year before
 * FUTURE.
 */
const PAST = '2025-05-31T12:00:00+02:00';
const FUTURE = '2026-05-31T12:00:00+02:00';

describe('SubscriptionProvider', () => {
  const navigateForward = vi.fn();
  const show = vi.fn<(options: AlertOptions) => Promise<void>>(() => Promise.resolve());
  let provider: SubscriptionProvider;

  const held = (id: number, subscriptionState: SubscriptionMembershipState = 'ACTIVE') => ({
    id,
    label: '',
    subscriptionMembership: { subscriptionState },
  });

  beforeEach(() => {
    // Only Date is faked. Real timers keep running, so code that waits for one still goes on.
    vi.useFakeTimers({ now: Date.parse('2025-06-15T12:00:00Z'), toFake: ['Date'] });
    // Drops the recorded calls but keeps the implementation of show, which has to return a
    // promise. The alert test reads mock.calls[0] and relies on an empty start.
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ lang: 'en' }),
        { provide: AlertService, useValue: { show } },
        { provide: NavController, useValue: { navigateForward } },
      ],
    });
    provider = TestBed.inject(SubscriptionProvider);
    // Vitest runs a function returned from beforeEach as cleanup after the test.
    return () => vi.useRealTimers();
  });

  // The last two rows differ only in the required membership 8: without it the way leads through
  // event 3, with it to the info page of membership 7 itself.
  it.each<[Partial<Subscription>, (string | number)[]]>([
    [{}, ['subscription-sign-up', 7]],
    [{ signUpType: 'SIGN_UP' }, ['subscription-sign-up', 7]],
    [
      { signUpType: 'PURCHASEABLE_THROUGH_EVENT', purchaseableThroughEventId: 3 },
      ['subscription-info', 'event', 3],
    ],
    [
      {
        signUpType: 'PURCHASEABLE_THROUGH_EVENT',
        purchaseableThroughEventId: 3,
        requiredSubscriptions: [{ id: 8, label: '' }],
      },
      ['subscription-info', 7],
    ],
  ])('the way to %o begins at %o', (fields, route) => {
    expect(provider.getSignUpRoute({ id: 7, label: '', ...fields })).toEqual(route);
  });

  // A missing date sets no limit, so renewable alone is enough. A promotion that starts in the
  // future or a renewal period that ended in the past each turns the answer to false.
  it.each<[Partial<SubscriptionMembership>, boolean]>([
    [{}, false],
    [{ renewable: true }, true],
    [{ renewable: true, promoteRenewableFrom: PAST, renewableTo: FUTURE }, true],
    [{ renewable: true, promoteRenewableFrom: FUTURE }, false],
    [{ renewable: true, renewableTo: PAST }, false],
  ])('%o can be renewed: %s', (membership, isRenewable) => {
    const subscription = {
      id: 7,
      label: '',
      subscriptionMembership: { subscriptionState: 'ACTIVE' as const, ...membership },
    };
    expect(provider.isRenewable(subscription)).toEqual({ subscription, isRenewable });
    // Membership 6 stands first, so 7 has to be found by its id and not by its position.
    expect(provider.isRenewableSubscriptionMinimal([held(6), subscription], { id: 7 })).toEqual({
      subscription,
      isRenewable,
    });
  });

  it('counts only active memberships, and of the promotions only the first', () => {
    const mine = toMembershipMap([held(1, 'PENDING'), held(2), held(3)]);
    const options = [4, 1, 3, 2].map((id) => ({ id, label: '' }));
    // The options are tried in their own order, 4, 1, 3, 2: 4 isn't held, 1 is only pending, and 3
    // is the first active one. It is options[2] itself that comes back, although 2 is active too.
    expect(provider.userHasOneOfTheRequiredSubscriptions(options, mine)).toBe(options[2]);
    expect(provider.userHasOneOfTheRequiredSubscriptions(options)).toBeUndefined();

    const promotionFor = (...requiredSubscriptionIds: number[]) => ({
      tagLabel: '',
      requiredSubscriptionIds,
    });
    const mayWaitFor = (...promotionAlerts: PromotionAlert[]) =>
      provider.checkIfUserHasPromotionAlertSubscription({ promotionAlerts }, mine);
    // One active id within the promotion is enough: 1 is pending, but 2 is active.
    expect(mayWaitFor(promotionFor(1, 2))).toBe(true);
    // Only the ids of the first promotion are read, so the active 2 in the second one doesn't
    // count.
    expect(mayWaitFor(promotionFor(1), promotionFor(2))).toBe(false);
    expect(mayWaitFor()).toBe(false);
  });

  it('asks for a membership, and how it stands', () => {
    const backend = TestBed.inject(HttpTestingController);
    const seen = vi.fn();
    // This request is left unanswered, so the single call of seen expected at the end comes from
    // the status check.
    provider.addSubscriptionMembership$({ subscriptionId: 7, idDocs: [], userId: 9 }).subscribe(seen);
    const sent = backend.expectOne('https://api.example.test/rest/subscriptions');
    // The caller passes no channelKey; the provider adds it from the API's channel.
    expect(sent.request.body).toEqual({ subscriptionId: 7, idDocs: [], userId: 9, channelKey: 'lk' });
    expect(sent.request.headers.get('Content-Type')).toBe('application/vnd.zbq.subscription.v1+json');

    provider.checkSubscriptionMembershipStatus$({ subscriptionId: 7, userId: 9 }).subscribe(seen);
    backend
      .expectOne('https://api.example.test/rest/subscriptions/7?userId=9&channel=lk')
      .flush(held(7, 'INACTIVE'));
    // The answer passes through subscriptionViewModel, which adds the two flags to the record; for
    // INACTIVE both are true.
    expect(seen).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ id: 7, membershipIsInactive: true, canTryAgain: true }),
    );
  });

  it('learns nothing from answers without a membership', () => {
    const backend = TestBed.inject(HttpTestingController);
    const [asked, failed] = [vi.fn(), vi.fn()];
    provider.addSubscriptionMembership$({ subscriptionId: 7, idDocs: [], userId: 9 }).subscribe(asked);
    // An answer without an id is turned into null and still counts as a success.
    backend.expectOne(({ url }) => url.endsWith('/subscriptions')).flush({});
    expect(asked).toHaveBeenCalledExactlyOnceWith(null);

    provider
      .checkSubscriptionMembershipStatus$({ subscriptionId: 7, userId: 9 })
      .subscribe({ error: failed });
    // For the status check the same empty answer is an error, raised by refuseWithout('id').
    backend.expectOne(({ url }) => url.endsWith('/subscriptions/7')).flush({});
    expect(failed).toHaveBeenCalledOnce();
  });

  // Membership 1 is active and 2 is pending, so [1, 2] fails when all are required and passes when
  // one is enough. An empty or missing list passes both ways; for 'OR' that needs the provider's
  // length check, as some() gives false on an empty list.
  it.each([
    { required: undefined, and: true, or: true },
    { required: [], and: true, or: true },
    { required: [1, 2], and: false, or: true },
    { required: [1], and: true, or: true },
    { required: [2, 3], and: false, or: false },
  ])('of the memberships $required all are held: $and, one is: $or', ({ required, and, or }) => {
    const requiredSubscriptions = required?.map((id) => ({ id, label: '' }));
    const request = { requiredSubscriptions, subscriptions: [held(1), held(2, 'PENDING')] };
    expect([
      provider.checkSubscriptions(request).userHasRequiredSubscriptions,
      provider.checkSubscriptions({ ...request, relation: 'OR' }).userHasRequiredSubscriptions,
    ]).toEqual([and, or]);
  });

  // Both conditions have to hold: membership 1 is held, and its presale start lies before the
  // frozen date. Without a start there is no early booking.
  it.each([
    { held: 1, start: PAST, mayBook: true },
    { held: 1, start: FUTURE, mayBook: false },
    { held: 1, start: undefined, mayBook: false },
    { held: 2, start: PAST, mayBook: false },
  ])('member $held of 1, whose presale starts on $start, may book: $mayBook', (row) => {
    const starts = row.start ? { 1: row.start } : undefined;
    const mine = new Map([[row.held, held(row.held)]]);
    expect(provider.checkExclusivePresaleRights(starts, [{ id: 1, label: '' }], mine)).toBe(row.mayBook);
  });

  it('notices a membership that has come, gone or changed', () => {
    const hasChanged = provider.someSubscriptionStateHasChanged.bind(provider);
    const before = [held(1), held(2, 'PENDING')];
    expect(hasChanged()).toBe(false);
    // Memberships are matched by id, so neither the order nor the kind of collection matters;
    // arrays and Immutable maps both offer values().
    expect(
      hasChanged(
        before,
        OrderedMap([
          [2, held(2, 'PENDING')],
          [1, held(1)],
        ]),
      ),
    ).toBe(false);
    expect(hasChanged(before, [held(1)])).toBe(true);
    expect(hasChanged(before, [held(1), held(2)])).toBe(true);
    // Both sides have two entries, so the length check finds nothing. The lookup of 2 then gives
    // undefined, which differs from PENDING.
    expect(hasChanged(before, [held(1), held(3, 'PENDING')])).toBe(true);
  });

  it('goes on with the membership after a sign-in only', async () => {
    const callback = vi.fn();
    // Stands in for the modal. It resolves to false first, as without a sign-in, and the callback
    // has to stay uncalled.
    const login = vi.spyOn(TestBed.inject(LoginService), 'loginWithModal').mockResolvedValue(false);
    await provider.loginWithModal({ callback, subscription: held(7) });
    expect(callback).not.toHaveBeenCalled();
    login.mockResolvedValue(true);
    await provider.loginWithModal({ callback, subscription: held(7), legacy: true });
    expect(callback).toHaveBeenCalledExactlyOnceWith({ subscription: held(7), legacy: true });
  });

  it('says until when a membership is active, if it has an end', async () => {
    Settings.defaultLocale = 'en-GB';
    // A sentence with the placeholder is needed here, so that the expected text proves that the
    // formatted date was filled in.
    TestBed.inject(TranslateService).setTranslation('en', {
      subscription: { signup: { renew: { subHeader: 'Active until {{validUntil}}.' } } },
    });
    const callback = vi.fn();
    const subscriptionMembership = {
      subscriptionState: 'ACTIVE' as const,
      validUntil: '2026-05-31T12:00:00',
    };
    await provider.showAlreadyActiveAndNotRenewableAlert({
      subscription: { id: 7, label: '', subscriptionMembership },
      callback,
    });
    const [options] = show.mock.calls[0];
    expect(options.subHeader).toBe('Active until 31 May 2026.');
    // Ionic also allows plain strings as buttons, hence the cast. Calling the handler stands for a
    // tap on the button.
    void (options.buttons as AlertButton[])[0].handler?.({});
    expect(callback).toHaveBeenCalledOnce();

    await provider.showAlreadyActiveAndNotRenewableAlert({ subscription: { id: 7, label: '' }, callback });
    // Without a membership there is no validUntil, and the provider then leaves the sub-header
    // undefined instead of filling the sentence with nothing.
    expect(show.mock.lastCall![0].subHeader).toBeUndefined();
  });

  it('offers the memberships to choose from', () => {
    const subscriptionOptions = [{ id: 7, label: '' }];
    provider.showSubscriptionOptions({ requiredSubscriptionOptions: subscriptionOptions, legacy: false });
    // The options travel in the navigation state, not in the URL, along with the special type that
    // the provider adds itself.
    const state = { subscriptionOptions, specialType: 'REQUIRED_SUBSCRIPTION', legacy: false };
    expect(navigateForward).toHaveBeenCalledExactlyOnceWith('/subscription-options', { state });
  });
});
