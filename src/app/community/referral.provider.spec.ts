/*
 * Tests ReferralProvider together with ReferralEffects, from the dispatched action to the HTTP
 * request, the alert and the stored click. Storage is a plain object, which `restart` feeds back
 * into the store to play the next start of the app. Alerts are seen as actions on their way
 * through the store, errors through a replaced ErrorProvider.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { ErrorProvider } from '@app/core/errors/error.provider';
import type { PaymentInfo } from '@app/core/records';
import { StorageService } from '@app/core/storage/storage.service';
import { AuthActions } from '@app/store/auth/auth.actions';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { initAction } from '@app/store/init.actions';
import { AlertActions } from '@app/store/overlays/alert.actions';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { ReferralActions } from '@app/store/referral/referral.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { ReferralEffects } from './referral.effects';
import { ReferralProvider } from './referral.provider';

const REFERRALS = 'https://api.example.test/rest/deeplinking/referral';

describe('referrals', () => {
  const showAlert = vi.fn();
  const presentErrorAlert = vi.fn();
  let stored: Record<string, unknown>;
  let store: Store;
  let backend: HttpTestingController;

  beforeEach(() => {
    vi.clearAllMocks();
    stored = {};
    // Writes at once, before its promise resolves, so a test can restart right after a dispatch.
    const set = (key: string, value: unknown) => Promise.resolve(void (stored[key] = value));
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [ReferralEffects] }),
        { provide: StorageService, useValue: { set } },
        { provide: ErrorProvider, useValue: { presentErrorAlert } },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    // Passes on the options of the alerts that are dispatched, so the tests can check them without
    // any overlay.
    TestBed.inject(Actions)
      .pipe(ofType(AlertActions.create))
      .subscribe(({ options }) => void showAlert(options));
  });

  const arriveByInvitation = () =>
    store.dispatch(ReferralActions.setReferralLinkClick({ referralLinkClickId: 77 }));
  const heldClick = () => TestBed.inject(ReferralProvider).getReferralLinkClickId();
  // `expectOne` throws unless exactly one request is open, so this also guards against a credit
  // that is asked for twice.
  const nextCredit = () => backend.expectOne(`${REFERRALS}/create/77`);
  // The label travels as JSON text in the body of a 400, not as a parsed object.
  const refuse = (errorStatusLabel: string) =>
    nextCredit().flush(JSON.stringify({ errorStatusLabel }), { status: 400, statusText: 'refused' });
  // The store lives on and just receives the stored values again. A click that is gone from
  // storage must therefore be gone from the state too.
  const restart = () => {
    store.dispatch(initAction({ ...stored }));
    return heldClick();
  };

  it('credits a new customer who came by invitation, once', () => {
    store.dispatch(AuthActions.registerSuccess());
    // Without an invitation, the registration must leave no request open.
    backend.verify();

    arriveByInvitation();
    store.dispatch(AuthActions.registerSuccess());
    const credit = nextCredit();
    expect(credit.request.body).toEqual({
      currentSalesChannelKey: 'lk',
      creditLabel: 'referral.creditlabel.receiver',
    });
    expect(credit.request.headers.get('Content-Type')).toBe('application/vnd.zbq.referral-operation.v1+json');
    const isSettled = vi.fn();
    // Subscribed while the request is open: `credited$` may complete only when the answer is
    // there.
    TestBed.inject(ReferralProvider).credited$.subscribe({ complete: isSettled });
    expect(isSettled).not.toHaveBeenCalled();
    // Recording starts here, to catch what the answer sets off.
    const actions = recordActions();
    credit.flush(null);
    expect(isSettled).toHaveBeenCalledOnce();
    expect(actions).toContainEqual(CreditsActions.fetch());
    expect(showAlert).toHaveBeenCalledWith({
      header: 'referral.creditsreceived.title',
      subHeader: 'referral.creditsreceived.message',
      buttons: ['OK'],
    });
    // A used click has to vanish twice, from the running app and from storage. Otherwise the next
    // start would bring it back.
    expect(heldClick()).toBeUndefined();
    expect(restart()).toBeUndefined();
  });

  it('knows at the next start, too, who came by invitation', () => {
    arriveByInvitation();
    expect(restart()).toBe(77);
  });

  it('keeps a newcomer waiting for the credit only for a while', () => {
    // Set before the registration, so that timers started by it are the fake ones.
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    arriveByInvitation();
    store.dispatch(AuthActions.registerSuccess());
    // The request is still unanswered. After these 5000 ms, a late subscriber must find the
    // waiting over.
    vi.advanceTimersByTime(5000);
    const isSettled = vi.fn();
    TestBed.inject(ReferralProvider).credited$.subscribe({ complete: isSettled });
    expect(isSettled).toHaveBeenCalledOnce();
  });

  it('says why there is no credit, and keeps the click', () => {
    arriveByInvitation();
    store.dispatch(AuthActions.registerSuccess());
    refuse('ALREADYINVITED');
    expect(presentErrorAlert).toHaveBeenCalledWith(
      expect.objectContaining({ status: 400 }),
      'referral.error.',
    );
    // A refusal doesn't use up the click, in contrast to a credit that was given.
    expect(heldClick()).toBe(77);
  });

  it.each([
    { what: 'comes with the next one', answer: () => nextCredit().flush(null) },
    { what: 'turns out to be there', answer: () => refuse('ALREADYINVITED') },
  ])('asks again for a credit when an answer gets lost, and it $what', async ({ answer }) => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    arriveByInvitation();
    store.dispatch(AuthActions.registerSuccess());
    // Lost without a status, so the credit may or may not have been created.
    nextCredit().error(new ProgressEvent('error'));
    // The asynchronous variant also lets promises run between the timers. By 2000 ms the repeated
    // request has to be out.
    await vi.advanceTimersByTimeAsync(2000);
    // After a lost answer, ALREADYINVITED means that the first attempt had worked, so it ends in
    // the same alert as a success. As a first answer, the same label is an error.
    answer();
    expect(showAlert).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ header: 'referral.creditsreceived.title' }),
    );
    expect(presentErrorAlert).not.toHaveBeenCalled();
  });

  it('welcomes existing customers back only when they followed an invitation', () => {
    const signIn = () =>
      store.dispatch(AuthActions.loginExistingUserSuccess({ user: { id: 7, authenticated: true } }));
    signIn();
    expect(showAlert).not.toHaveBeenCalled();
    arriveByInvitation();
    signIn();
    expect(showAlert).toHaveBeenCalledWith(
      expect.objectContaining({ header: 'referral.alreadyregistered.title' }),
    );
    // The click is spent once the customer has been told, so it must not return at the next start.
    expect(restart()).toBeUndefined();
  });

  it('reports every finished order, whatever comes of it', () => {
    const finish = () =>
      store.dispatch(PaymentActions.finished({ orderId: 1, paymentInfo: {} as PaymentInfo }));
    finish();
    backend.expectOne(`${REFERRALS}/finishedorder`).flush(null, { status: 500, statusText: 'failed' });
    // The second order shows that the effect still listens after the 500 of the first.
    finish();
    expect(backend.expectOne(`${REFERRALS}/finishedorder`).request.body).toMatchObject({
      creditLabel: 'referral.creditlabel.sender',
    });
    // Neither the failed report nor the next one may bother the customer with an alert.
    expect(showAlert).not.toHaveBeenCalled();
  });
});
