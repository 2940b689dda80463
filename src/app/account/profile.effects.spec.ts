/*
 * Runs `ProfileEffects` with a store and a fake HTTP back end, and checks which requests go out,
 * in which order, and which actions follow. `start` has to come first in each test, because it
 * builds the app and assigns `log`, `store` and `backend`. A test then dispatches actions, takes
 * the requests out with `calls` and answers them by hand. Results are read from the store, from
 * the request bodies or from `log`, which mixes action types with a mark for each time the loading
 * overlay is dismissed.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { AlertController } from '@ionic/angular/alert-controller';
import type { Action } from '@ngrx/store';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { CleverTapProvider } from '@app/community/clever-tap.provider';
import type { SaleschannelConfig } from '@app/core/config/saleschannel-config';
import { rollbar } from '@app/core/errors/rollbar';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { ModalController } from '@app/core/overlays/modal-controller';
import { RUNTIME } from '@app/core/platform/runtime';
import type { TrackingStatus } from '@app/core/platform/tracking-consent.port';
import { TrackingConsentPort } from '@app/core/platform/tracking-consent.port';
import type { PrivacySettings, PushSetting, User } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { showToast, ToastActions } from '@app/store/overlays/toast.actions';
import { RegionActions } from '@app/store/regions/region.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { UserSelectors } from '@app/store/user/user.selectors';
import { provideTestApp, recordActions } from '@testing/app';
import { waitFor, waitUntil } from '@testing/wait';
import { NotificationsProvider } from './notifications.provider';
import { ProfileEffects } from './profile.effects';

const FAILED = { status: 500, statusText: 'failed' };

describe('ProfileEffects', () => {
  const activatePush = vi.fn<() => Promise<boolean>>();
  const getStatus = vi.fn<() => Promise<TrackingStatus>>();
  const reportError = vi.fn();
  /** How the next alert or modal closes. */
  const dismissed = vi.fn<() => Promise<{ role?: string; data?: unknown }>>();
  // Both ways of waiting for the end share one mock, so a test need not know which one the code
  // uses, and the number of its calls counts the overlays waited for.
  const overlay = { present: () => Promise.resolve(), onDidDismiss: dismissed, onWillDismiss: dismissed };
  // Stands in for the alert controller and the modal controller alike, so `create` counts both
  // kinds.
  const overlays = { create: vi.fn(() => Promise.resolve(overlay)) };
  let log: string[];
  let store: Store;
  let backend: HttpTestingController;

  // The defaults describe a phone on which consent to tracking needs no look at the system's
  // permission.
  function start(platform: 'ios' | 'android' = 'android', showAppTrackingTransparencyPopup = false): void {
    const APP_CONFIG = { showAppTrackingTransparencyPopup } as SaleschannelConfig['APP_CONFIG'];
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ config: { APP_CONFIG }, effects: [ProfileEffects] }),
        { provide: RUNTIME, useValue: { isNative: true, platform, isTablet: false } },
        { provide: NotificationsProvider, useValue: { activatePush } },
        { provide: CleverTapProvider, useValue: { updateProfile: () => Promise.resolve() } },
        { provide: TrackingConsentPort, useValue: { getStatus } },
        { provide: rollbar, useValue: { error: reportError } },
        { provide: LoadingProvider, useValue: { dismiss: () => Promise.resolve(log.push('overlay gone')) } },
        { provide: AlertController, useValue: overlays },
        { provide: ModalController, useValue: overlays },
      ],
    });
    // The stubbed loading provider reads this variable only when it is called, so it writes to the
    // new array although it was set up earlier.
    log = [];
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    // This subject emits an action after the reducers have handled it, so the state is already up
    // to date when a type appears in the log.
    TestBed.inject(ScannedActionsSubject).subscribe(({ type }: Action) => log.push(type));
  }

  // Forgets the recorded calls but keeps the implementations, so `create` still returns the
  // overlay. Answers set with `mockResolvedValue` survive too, which is why tests set those they
  // depend on.
  beforeEach(() => vi.clearAllMocks());

  // `match` removes what it returns from the open requests, so a second call with the same
  // arguments lists only what has been sent since.
  const calls = (method: string, path: string) =>
    backend.match((request) => request.method === method && request.url.endsWith(path));
  const state = <T>(select: (state: object) => T) => store.selectSignal(select)();

  it('saves one profile after the other and answers each', () => {
    start();
    store.dispatch(ProfileActions.updateProfile({ user: { firstname: 'Anna' } }));
    store.dispatch(ProfileActions.updateProfile({ user: { firstname: 'Ben' } }));
    const [first, ...others] = calls('PUT', '/customer/profile');
    // The second change waits in the queue of `save$` and has no request until the first has
    // ended, even if that ends in a failure.
    expect(others).toEqual([]);
    first.flush({ errorStatusLabel: 'EMAIL_IN_USE' }, FAILED);
    expect(log.slice(-2)).toEqual(['[Error] Present Alert', ProfileActions.updateProfileError.type]);

    const [second] = calls('PUT', '/customer/profile');
    expect(second.request.body).toEqual({ firstname: 'Ben', salesChannelKey: 'lk' });
    second.flush({ id: 1, privacySettings: { allowTracking: true } });
    expect(state(UserSelectors.updatingProfile)).toBe(false);
    // The answer to a saved profile carries settings as well, and `takeSettingsFromProfile$`
    // passes them on to the store.
    expect(state(UserSelectors.allowTracking)).toBe(true);
  });

  // The profile is requested first, and its answer would bring back the old settings. The first
  // saved change cancels that request through `changed$`.
  it('does not bring back what has changed since a request went out', () => {
    start();
    const settings = { allowTracking: true, sendNewsletter: true } as PrivacySettings;
    store.dispatch(ProfileActions.fetchProfile());
    store.dispatch(ProfileActions.updateTrackingSettings({ privacySettings: { allowTracking: false } }));
    store.dispatch(ProfileActions.updateEmailSettings({ privacySettings: { sendNewsletter: false } }));

    const [tracking, ...others] = calls('PUT', '/customer/privacy');
    expect(others).toEqual([]);
    // This answer still has `sendNewsletter: true`, because the second change has not been sent
    // yet. Were both under way at once, such an answer arriving last would undo the newsletter
    // change.
    tracking.flush({ ...settings, allowTracking: false });
    const [newsletter] = calls('PUT', '/customer/privacy');
    newsletter.flush({ allowTracking: false, sendNewsletter: false });

    // A cancelled request stays in the list until it is matched, so its flag can still be read
    // here.
    expect(calls('GET', '/customer/profile').map(({ cancelled }) => cancelled)).toEqual([true]);
    expect(state(UserSelectors.selectPrivacySettings)).toEqual({
      allowTracking: false,
      sendNewsletter: false,
    });
  });

  it('asks for the settings when a sign-in lacks them, and bothers nobody when it gets none', () => {
    start();
    const signIn = (user: User) => store.dispatch(AuthActions.persistLogin({ user }));
    const questions = () => calls('GET', '/user/checkprivacysettings');
    signIn({ id: 1, authenticated: false });
    // An empty settings object counts as settings, so only a sign-in without the property leads to
    // a question.
    signIn({ id: 1, authenticated: true, privacySettings: {} });
    expect(questions()).toEqual([]);

    signIn({ id: 1, authenticated: true });
    questions()[0].flush(null, FAILED);
    // The failure adds no action of its own, so the sign-in is still the last entry.
    expect(log.at(-1)).toBe(AuthActions.persistLogin.type);

    // A second sign-in shows that the effect has outlived the failure, since the error is caught
    // inside the inner stream.
    signIn({ id: 1, authenticated: true });
    questions()[0].flush({ sendNewsletter: true });
    expect(state(UserSelectors.selectPrivacySettings)).toEqual({ sendNewsletter: true });
  });

  it('says that a picture could not be saved or removed', () => {
    start();
    // `recorded` is assigned on the next line, which is early enough because this function runs
    // only later.
    const said = () => recorded.filter(({ type }) => type === ToastActions.create.type);
    const recorded = recordActions();
    store.dispatch(ProfileActions.updateProfilePicture({ imageData: 'data:image/png;base64,' }));
    calls('PUT', '/customer/profilepicture')[0].flush(null, FAILED);
    expect(said()).toEqual([showToast('user.profile.toast.picture.error')]);
    expect(state(UserSelectors.updatingProfilePicture)).toBe(false);

    store.dispatch(ProfileActions.deleteProfilePicture());
    calls('GET', '/customer/profilepicture/delete')[0].flush(null, FAILED);
    expect(said()).toHaveLength(2);
  });

  it('drops a profile that was asked for before the picture was changed', () => {
    start();
    // Each round takes its own request out of the list, so the second round cannot see the
    // cancelled one of the first.
    for (const change of [
      ProfileActions.updateProfilePictureSuccess({ src: 'new.png' }),
      ProfileActions.deleteProfilePictureSuccess(),
    ]) {
      store.dispatch(ProfileActions.fetchProfile());
      store.dispatch(change);
      expect(calls('GET', '/customer/profile').map(({ cancelled }) => cancelled)).toEqual([true]);
    }
  });

  // The tracking change is under way and the newsletter change still queued when the visitor signs
  // in. `resetAfterAuth` opens a new window in `save$`, and `switchMap` then drops the old one
  // with both changes.
  it("keeps a visitor's late answer from the settings of the member that they have become", () => {
    start();
    store.dispatch(ProfileActions.updateTrackingSettings({ privacySettings: { allowTracking: true } }));
    store.dispatch(ProfileActions.updateEmailSettings({ privacySettings: { sendNewsletter: false } }));
    const [forVisitor] = calls('PUT', '/customer/privacy');

    const user = { id: 1, authenticated: true, privacySettings: { sendNewsletter: true } };
    store.dispatch(AuthActions.persistLogin({ user }));
    store.dispatch(AuthActions.resetAfterAuth());
    // Dispatched after the reset, so it belongs to the new queue and must not be dropped. Saving a
    // language begins by reading the profile, hence the one GET expected below.
    store.dispatch(ProfileActions.updateLanguage({ user }));

    expect(forVisitor.cancelled).toBe(true);
    expect(calls('PUT', '/customer/privacy')).toEqual([]);
    expect(calls('GET', '/customer/profile')).toHaveLength(1);
  });

  describe('with what another device has changed', () => {
    const address = { city: 'Wien', country: 'AT' };
    const user = {
      id: 1,
      email: 'old@example.test',
      phone: '0123',
      externalId: 'a1',
      lastname: 'Adler',
      address,
    };
    /** The newer profile has lost its phone number, and the back end leaves out the rest. */
    const newer = { email: 'new@example.test', phone: null, regionId: 3, address: { city: 'Graz' } };
    const sent = () => calls('PUT', '/customer/profile').map(({ request }) => request.body as unknown);

    // The form shows Wien, AT. If the back end holds Graz, the address was changed elsewhere and
    // is sent as held, without the form's country. If it holds just Wien, the two agree and AT is
    // added. An empty address stays empty, as there is nothing to agree with. With no profile in
    // the answer, the form's own values are sent.
    it.each([
      {
        when: 'the back end tells it',
        answer: newer,
        record: { ...user, email: 'new@example.test', phone: undefined, address: { city: 'Graz' } },
      },
      { when: 'the form has added a country', answer: { address: { city: 'Wien' } }, record: user },
      { when: 'it has no address', answer: { address: {} }, record: { ...user, address: {} } },
      { when: 'it fails to', answer: null, record: user },
    ])('saves a changed name when $when', ({ answer, record }) => {
      start();
      // Only these names are taken from the profile just read. `lastname` is missing here and
      // keeps the new name, and the newer `regionId` of 3 is not sent because it is not listed
      // either.
      const unchanged = ['id', 'email', 'phone', 'externalId', 'address'];
      store.dispatch(ProfileActions.updateProfile({ user: { ...user, lastname: 'Amsel' }, unchanged }));
      calls('GET', '/customer/profile')[0].flush(answer);
      expect(sent()).toEqual([{ ...record, lastname: 'Amsel', salesChannelKey: 'lk' }]);
    });

    it.each([
      {
        when: 'the back end tells it',
        answer: newer,
        record: { email: 'new@example.test', phone: undefined, address: { city: 'Graz' } },
      },
      { when: 'it fails to', answer: null, record: {} },
    ])(
      'saves the language with the selected region, and no withdrawn consent, when $when',
      ({ answer, record }) => {
        start();
        const selectedRegion = { id: 2, label: 'South' };
        // Region 2 is selected in the app while the newer profile says 3; the selected one has to
        // win.
        store.dispatch(RegionActions.hasBeenChanged({ selectedRegion, userChangedRegion: true }));
        const customer = { ...user, authenticated: true, privacySettings: { allowTracking: true } };
        store.dispatch(AuthActions.persistLogin({ user: customer }));
        const privacySettings = { allowTracking: false } as PrivacySettings;
        // The signed-in user in the store still says `allowTracking: true`. The body must take the
        // consent from the current settings instead.
        store.dispatch(ProfileActions.updateTrackingSettingsSuccess({ privacySettings }));

        // Filtered out before it reaches the queue because nobody is signed in, so the one GET
        // belongs to the next action, which has the locale.
        store.dispatch(ProfileActions.updateLanguage({ user: { ...customer, authenticated: false } }));
        store.dispatch(ProfileActions.updateLanguage({ user: { ...customer, locale: 'en-GB' } }));
        const [call, ...others] = calls('GET', '/customer/profile');
        expect(others).toEqual([]);
        call.flush(answer);
        const [change] = calls('PUT', '/customer/profile');
        // Later entries win, in the order in which the effect builds the record: what the app
        // knows, then what the back end has just told, then region and locale.
        expect(change.request.body).toEqual({
          ...user,
          authenticated: true,
          privacySettings: { allowTracking: false },
          ...record,
          regionId: 2,
          locale: 'en-GB',
          salesChannelKey: 'lk',
        });
        // The effect does not look at this answer; any successful one leads to the success action.
        change.flush('');
        expect(log.at(-1)).toBe(ProfileActions.updateLanguageSuccess.type);
      },
    );
  });

  it('knows what has been saved although no answer names it', () => {
    start();
    const user = { id: 1, authenticated: true, phone: '0123' };
    store.dispatch(AuthActions.persistLogin({ user }));
    store.dispatch(ProfileActions.updateProfile({ user: { phone: '0456', password: 'Secret12' } }));
    // Carries the old phone number on purpose: only its locale is used. The rest is read from the
    // store when its turn in the queue comes, after the phone number has been saved.
    store.dispatch(ProfileActions.updateLanguage({ user: { ...user, locale: 'en-GB' } }));
    // The answer names only the id, so `0456` reaches the store just because `saveProfile` merges
    // what it sent with the answer. The password is blanked in that step and must not turn up in
    // the next body.
    calls('PUT', '/customer/profile')[0].flush({ id: 1 });
    calls('GET', '/customer/profile')[0].flush({ id: 1 });

    const [{ request }] = calls('PUT', '/customer/profile');
    expect(request.body).toEqual({ ...user, phone: '0456', locale: 'en-GB', salesChannelKey: 'lk' });
  });

  // The phone is asked only when something is switched on while push is denied. `granted` is left
  // out in the rows where it must not be asked at all, and the expected number of calls is derived
  // from that.
  it.each<{ stored: PushSetting; granted?: boolean; changes: Partial<PrivacySettings>; sent: boolean }>([
    { stored: 'ALLOWED', changes: { serviceMessagesSettingPush: true }, sent: true },
    { stored: 'DENIED', granted: true, changes: { marketingMessagesSettingPush: true }, sent: true },
    { stored: 'DENIED', granted: false, changes: { marketingMessagesSettingPush: true }, sent: false },
    { stored: 'DENIED', changes: { operationalMessagesSettingPush: false }, sent: true },
  ])(
    'with push $stored and permission given: $granted, sends $changes: $sent',
    async ({ stored, granted, changes, sent }) => {
      start();
      activatePush.mockResolvedValue(granted ?? false);
      store.dispatch(ProfileActions.fetchDeviceSuccess({ device: { pushSetting: stored } }));

      store.dispatch(ProfileActions.updatePushSettings({ privacySettings: changes }));
      // Waits for the permission that the effect itself waits for. If the phone was not asked, the
      // list is empty and this resolves at once.
      await Promise.all(activatePush.mock.results.map(({ value }) => value as Promise<boolean>));

      expect(activatePush).toHaveBeenCalledTimes(granted === undefined ? 0 : 1);
      expect(calls('PUT', '/customer/privacy').map(({ request }) => request.body as unknown)).toEqual(
        sent ? [{ ...changes, salesChannelKey: 'lk' }] : [],
      );
    },
  );

  // Agreeing looks at the system's permission only on iOS in an edition that asks for it: status 3
  // passes, status 2 brings up a notice and saves nothing. Refusing shows a question on any
  // platform, and only the role `confirm` saves it.
  it.each<{
    allow: boolean;
    platform?: 'ios' | 'android';
    /** Whether the edition asks iPhones for their consent; without a status, the question fails. */
    asksSystem?: boolean;
    status?: TrackingStatus;
    role?: string;
    alerts: number;
    saved: boolean;
  }>([
    { allow: true, platform: 'android', asksSystem: true, alerts: 0, saved: true },
    { allow: true, platform: 'ios', asksSystem: false, alerts: 0, saved: true },
    { allow: true, platform: 'ios', asksSystem: true, status: 3, alerts: 0, saved: true },
    { allow: true, platform: 'ios', asksSystem: true, status: 2, alerts: 1, saved: false },
    { allow: true, platform: 'ios', asksSystem: true, alerts: 0, saved: false },
    { allow: false, role: 'confirm', alerts: 1, saved: true },
    { allow: false, role: 'backdrop', alerts: 1, saved: false },
    { allow: false, role: undefined, alerts: 1, saved: false },
  ])(
    'asks before it saves a changed consent: %o',
    async ({ allow, platform, asksSystem, status, role, alerts, saved }) => {
      // Rows that leave these out pass undefined, so the defaults of `start` apply.
      start(platform, asksSystem);
      getStatus.mockImplementation(() => (status ? Promise.resolve(status) : Promise.reject(new Error())));
      dismissed.mockResolvedValue({ role });

      store.dispatch(ProfileActions.updateTracking({ allowTracking: allow }));

      await waitFor(() => expect(dismissed).toHaveBeenCalledTimes(alerts));
      // With no alert expected, the wait above passes at once. A turn of the event loop lets
      // pending promises settle, so that a request sent by mistake would be seen.
      await new Promise((resolve) => setTimeout(resolve));
      expect(overlays.create).toHaveBeenCalledTimes(alerts);
      expect(calls('PUT', '/customer/privacy').map(({ request }) => request.body as unknown)).toEqual(
        saved ? [{ allowTracking: allow, salesChannelKey: 'lk' }] : [],
      );
      // Just one row has neither an alert nor a saved change: the one in which asking for the
      // status fails.
      expect(reportError).toHaveBeenCalledTimes(!saved && !alerts ? 1 : 0);
    },
  );

  describe('when a partner asks for more', () => {
    const continueAction = { type: 'go on' };
    const GIVEN_UP = ProfileActions.requiredCustomerValuesMissing.type;
    // Empties the log after dispatching, so it holds only what happens from then on, and returns
    // the requests for the form that have not been taken out yet.
    const ask = () => {
      store.dispatch(ProfileActions.updateRequiredCustomerValues({ partnerId: 7, continueAction }));
      log.splice(0);
      return calls('GET', '/customer/requiredinfo/7');
    };

    it.each([
      { data: { canContinue: true }, then: ['go on'] },
      { data: { canContinue: false }, then: [GIVEN_UP] },
      { data: undefined, then: [GIVEN_UP] },
    ])('goes on after $data with $then, without an overlay in the way', async ({ data, then }) => {
      start();
      dismissed.mockResolvedValue({ data });
      const contactForm = { form: '[]' };
      const [call] = ask();
      // `exhaustMap` ignores a second request while the first form is unfinished, so no other call
      // goes out.
      expect(ask(), 'one form at a time').toEqual([]);
      call.flush(contactForm);

      // The form's page is loaded on demand.
      await waitUntil(() => log.length === 2 + then.length);
      // The loading overlay is dismissed before the next action, so nothing covers the page on
      // which the booking goes on. A form closed without data counts as not completed.
      expect(log).toEqual(['overlay gone', 'overlay gone', ...then]);
      expect(overlays.create).toHaveBeenCalledWith(
        expect.objectContaining({ componentProps: { contactForm } }),
      );
    });

    it('asks nobody who has gone to another page', async () => {
      start();
      const [call] = ask();
      // Only the reported address changes, without any navigation, so the form has to be stopped
      // by a look at the address once the answer is there.
      vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/app/home');
      call.flush({ form: '[]' });
      await waitFor(() => expect(log).toEqual(['overlay gone', 'overlay gone', GIVEN_UP]));
      expect(overlays.create).not.toHaveBeenCalled();
    });

    it('gives up at once when the page is left before the form has come', async () => {
      start();
      const [call] = ask();
      // The navigation itself fails, yet attempting it is enough to give up the form.
      await expect(TestBed.inject(Router).navigateByUrl('/elsewhere')).rejects.toThrow();
      await waitFor(() => expect(log).toEqual(['overlay gone', 'overlay gone', GIVEN_UP]));
      // Gets a request of its own because giving up has freed the effect. The late answer to the
      // first call must then open nothing, and the failure of the second is reported as usual.
      const [nextPagesCall] = ask();
      call.flush({ form: '[]' });
      nextPagesCall.flush(null, FAILED);
      await waitFor(() => expect(log).toEqual(['overlay gone', GIVEN_UP, ToastActions.create.type]));
      expect(overlays.create).not.toHaveBeenCalled();
    });

    it('frees the screen and says so when the form cannot be fetched or never comes', async () => {
      start();
      vi.useFakeTimers();
      ask()[0].flush(null, FAILED);
      await waitFor(() => expect(log).toEqual(['overlay gone', GIVEN_UP, ToastActions.create.type]));
      // A new request after the failure shows that the effect is still listening.
      expect(ask()).toHaveLength(1);
      // This request is left unanswered. After 30 seconds it ends like a failed one, with the
      // overlay gone and a toast.
      vi.advanceTimersByTime(30_000);
      await waitFor(() => expect(log).toEqual(['overlay gone', GIVEN_UP, ToastActions.create.type]));
    });
  });
});
