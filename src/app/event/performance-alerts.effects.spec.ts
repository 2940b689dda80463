/*
 * Runs the alert effects with the store, the real dialog and Ionic's overlays in a browser, while
 * the test answers the HTTP calls by hand. Most tests follow one path: sign in, toggle a date,
 * answer the GET for its event, use the checkboxes, and look at the POST. The order in which the
 * answers are flushed matters, as several tests are about answers that come late or fail. The log
 * of action types and the waiting flag are set up anew for each test.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Action } from '@ngrx/store';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { Map } from 'immutable';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type {
  EventItem,
  PerformanceAlert,
  PerformanceAlertRequest,
  PrivacySettings,
} from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { initialEventItemsState } from '@app/store/event-items/event-items.reducer';
import { EventsActions } from '@app/store/event-items/events.actions';
import { PerformanceAlertSelectors } from '@app/store/performance-alert/performance-alert.selectors';
import { PerformanceAlertsActions } from '@app/store/performance-alert/performance-alerts.actions';
import { ProfileActions } from '@app/store/user/profile.actions';
import { provideTestApp } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { PerformanceAlertsEffects } from './performance-alerts.effects';

const FAILED = { status: 500, statusText: 'failed' };
const CONSENT = { allowTracking: true, marketingMessagesSettingMail: true };

/**
 * Two dates far in the future, so that the clock doesn't turn them into past ones. Their order is
 * the order of the checkboxes below.
 */
const relevantPerformances = ['1', '2'].map((id) => ({
  id,
  date: `2099-05-0${id}T19:00:00Z`,
  seatState: 'FULL',
}));
const opera = {
  id: 5,
  basicEventInfo: { eventState: 'ACTIVE', timeZoneId: 'Europe/Berlin' },
  relevantPerformances,
} as EventItem;

/**
 * Leaving the ids out means all dates, while an empty array is still a list: request([]) has
 * performanceIds [] and anyPerformance false, because an empty array is truthy.
 */
const request = (performanceIds?: number[]): PerformanceAlertRequest => ({
  ...(performanceIds && { performanceIds }),
  anyPerformance: !performanceIds,
  alertType: 'SEAT_AVAILABLE',
  promotionTagLabel: '',
  salesChannelKey: 'lk',
});
const alert = (...performanceIds: number[]): PerformanceAlert => ({ ...request(performanceIds), eventId: 5 });

describe('PerformanceAlertsEffects', () => {
  let store: Store;
  let backend: HttpTestingController;
  let log: string[];
  let isWaiting: boolean;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          state: { eventItems: { ...initialEventItemsState, events: Map([[5, opera]]) } },
          effects: [PerformanceAlertsEffects],
        }),
        provideIonicAngular({ animated: false, useSetInputAPI: true }),
        {
          provide: LoadingProvider,
          useValue: {
            // Stands in for the loading overlay and only notes whether one would be shown.
            present: () => (isWaiting = true),
            dismiss: () => Promise.resolve((isWaiting = false)),
          },
        },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    log = [];
    isWaiting = false;
    // Keeps the types alone, which is enough to see which action came last.
    TestBed.inject(ScannedActionsSubject).subscribe(({ type }: Action) => log.push(type));
  });

  // Both steps are needed before a toggle leads to the checkboxes: the login, and settings that
  // hold a consent.
  const signIn = (privacySettings: Partial<PrivacySettings> = CONSENT) => {
    store.dispatch(AuthActions.persistLogin({ user: { id: 1, authenticated: true } }));
    agreeTo(privacySettings);
  };
  const agreeTo = (privacySettings: Partial<PrivacySettings>) =>
    store.dispatch(ProfileActions.fetchPrivacySettingsSuccess({ privacySettings: privacySettings }));
  const toggle = (performanceId = '2') =>
    store.dispatch(PerformanceAlertsActions.togglePerformanceAlert({ eventId: 5, performanceId }));
  // A matched call is taken off the controller's list, so each call is handed out once and the
  // next search finds a newer one.
  const nextCall = (method: string) =>
    waitUntil(() => backend.match((call) => call.method === method && call.url.endsWith('/client/5'))[0]);
  const known = () => store.selectSignal(PerformanceAlertSelectors.selectPerformanceAlertsForEvent(5))();

  const tap = (name: string) => page.getByRole('button', { name, exact: false }).click();
  const boxes = page.getByRole('checkbox');
  // Polls, as the boxes appear and change with a delay. Without arguments it waits until there are
  // no checkboxes, which means that the dialog has closed.
  const areChecked = (...expected: boolean[]) =>
    expect.poll(() => boxes.elements().map((box) => box.ariaChecked === 'true')).toEqual(expected);

  it('replaces the alerts of an event by the dates that the user chooses', async () => {
    signIn();
    toggle();
    expect(isWaiting, 'no other bell can be tapped meanwhile').toBe(true);
    (await nextCall('GET')).flush([]);
    // With no alert set, the date that was tapped is proposed.
    await areChecked(false, true);
    toggle('1');
    // One of two boxes is ticked, so the first tap ticks both; the second finds both ticked and
    // clears them.
    await tap('toggleSelection');
    await areChecked(true, true);
    await tap('toggleSelection');
    await areChecked(false, false);
    await boxes.first().click();
    await tap('OK');
    const call = await nextCall('POST');
    expect(call.request.body).toEqual(request([1]));
    call.flush(alert(1));
    expect(known()).toEqual([alert(1)]);

    toggle();
    (await nextCall('GET')).flush([alert(1, 2)]);
    await areChecked(true, true);
    await tap('button.cancel');
    await areChecked();
    toggle();
    // The load fails, so the alerts in the store have to do. They hold date 1 from the earlier
    // POST, and only its box is ticked.
    (await nextCall('GET')).flush(null, FAILED);
    await areChecked(true, false);
    await tap('allDates');
    const lost = await nextCall('POST');
    expect(lost.request.body).toEqual(request());
    lost.flush(null, FAILED);
    expect(log.at(-1), 'nobody relies on an alert that is not set').toBe('[Toast] Show');
    expect(known()).toEqual([alert(1)]);
  });

  // Date 9 is in none of the events. In the first case the event can't be loaded, so 9 is kept
  // unseen; in the last one the loaded event doesn't name it either, and it is dropped from the
  // request.
  it.each([
    { of: 'dates that the list leaves out', held: alert(2, 9), kept: request([2, 9]) },
    { of: 'all dates', held: { ...request(), eventId: 5 }, kept: request() },
    {
      of: 'the dates that are left',
      held: alert(2, 9),
      answer: { ...opera, id: 6 },
      checked: [false, true],
      kept: request([2]),
    },
  ])('keeps alerts of $of', async ({ held, answer = null, checked = [true], kept }) => {
    const [, selectedPerformance] = relevantPerformances;
    // An event as a list may hold it, with just the selected date. The dialog starts with a single
    // box and has to ask for the event itself.
    const eventItem = { ...opera, id: 6, relevantPerformances: undefined, selectedPerformance } as EventItem;
    store.dispatch(EventsActions.fetchSuccess({ eventItem }));
    signIn();
    store.dispatch(PerformanceAlertsActions.togglePerformanceAlert({ eventId: 6, performanceId: '2' }));
    const next = (end: string) => waitUntil(() => backend.match(({ url }) => url.endsWith(end))[0]);
    (await next('/client/6')).flush([held]);
    (await next('/events/6')).flush(answer, answer ? undefined : FAILED);
    await areChecked(...checked);
    await tap('OK');
    // The GET with the same ending has been taken already, so this is the POST.
    expect((await next('/client/6')).request.body).toEqual(kept);
  });

  it('asks for the consent that is missing, and for nothing else without it', async () => {
    signIn({ allowTracking: true });
    toggle();
    // Tracking alone is no consent, as both channels are off, so the modal asks whether to give up
    // on alerts.
    await tap('button.continue');
    await tap('reject');
    await expect.poll(() => document.querySelector('ion-modal')).toBeNull();

    toggle();
    await tap('button.continue');
    await tap('button.cancel');
    // The settings change while the modal is open. The next tap on continue reads the new ones and
    // passes.
    agreeTo(CONSENT);
    await tap('button.continue');
    (await nextCall('GET')).flush([alert(1, 2)]);
    await areChecked(true, true);
  });

  it('asks nobody who has gone to another page before the dialog or the present alerts are there', async () => {
    signIn();
    // The getter is replaced so that the user can seem to leave the page without a real
    // navigation.
    const address = vi.spyOn(TestBed.inject(Router), 'url', 'get');
    toggle('2');
    // Leaves while the dialog's code is still on its way, so not even the alerts may be asked for.
    address.mockReturnValue('/app/calendar');
    await waitUntil(() => !isWaiting);
    backend.expectNone(() => true);

    address.mockReturnValue('/');
    toggle('2');
    const call = await nextCall('GET');
    address.mockReturnValue('/app/calendar');
    call.flush([]);
    // The loaded alerts reach the store although the page was left; an empty array is truthy, so
    // this waits for exactly that.
    await waitUntil(() => known());
    address.mockRestore();

    // A question that is open would keep the next one away.
    (await waitUntil(() => (toggle('1'), backend.match(() => true)[0]))).flush([]);
    await areChecked(true, false);
    await tap('button.cancel');
  });

  it('says so when the present alerts cannot be loaded, and changes none', async () => {
    signIn();
    toggle();
    (await nextCall('GET')).flush(null, FAILED);
    await expect.poll(() => log.at(-1)).toBe('[Toast] Show');
    // Nothing is known about the event's alerts, so the error reached the toast. A second toggle
    // must still lead to a call, as the failure may not end the effect.
    toggle();
    await nextCall('GET');
  });

  it('keeps what the user has set against older answers', () => {
    const { fetchPerformanceAlertCustomer, fetchPerformanceAlertEvent, setPerformanceAlert } =
      PerformanceAlertsActions;
    // Nobody is signed in yet, so the action is dropped without a call.
    store.dispatch(fetchPerformanceAlertCustomer({ reset: true }));
    backend.expectNone(() => true);
    signIn();

    store.dispatch(fetchPerformanceAlertCustomer({ reset: true }));
    store.dispatch(fetchPerformanceAlertEvent({ eventId: 5 }));
    store.dispatch(setPerformanceAlert({ eventId: 5, performanceAlert: request([1]) }));
    store.dispatch(setPerformanceAlert({ eventId: 5, performanceAlert: request([2]) }));
    // Two choices were dispatched but only one POST is out: the second waits until the first has
    // ended, even if it fails.
    const [all, one, first, ...others] = backend.match(() => true);
    expect(others).toEqual([]);
    first.flush(null, FAILED);
    backend.expectOne(({ method }) => method === 'POST').flush(alert(2));
    // Both lists were requested before the choice and arrive after it, still naming date 1. They
    // must not replace date 2.
    all.flush([{ event: opera, performanceAlerts: [alert(1)], favourite: true }]);
    one.flush([alert(1)]);
    expect(known()).toEqual([alert(2)]);

    store.dispatch(setPerformanceAlert({ eventId: 5, performanceAlert: request([]) }));
    backend.expectOne(() => true).flush(null);
    expect(known()).toBeUndefined();
  });
});
