/*
 * Follows LegacyMembershipService.activate() from the back end's answer to the actions it returns.
 * The clock is fake, because the service holds answers back and waits between its tries. A helper
 * starts the call, moves the clock past the longest case and checks that the loading overlay is
 * down again. The tests vary the membership's state, the choice in the dialog, and whether the
 * customer has left the page meanwhile.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { defer, of, throwError } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { AlertService } from '@app/core/overlays/alert.service';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import { WebViewPort } from '@app/core/platform/web-view.port';
import type { EventItem, SubscriptionMembershipState, UserSubscription } from '@app/core/records';
import { ToastActions } from '@app/store/overlays/toast.actions';
import { provideTestApp } from '@testing/app';
import { LegacyMembershipService } from './legacy-membership.service';
import { SubscriptionProvider } from './subscription.provider';

/**
 * The actions need nothing but these two ids, so the cast spares the rest of the event.
 */
const event = { id: 940, selectedPerformance: { id: '94001' } } as EventItem;
const answerWith = (subscriptionState: SubscriptionMembershipState) =>
  of({ id: 10, label: '', subscriptionMembership: { subscriptionState } });

const request = vi.fn<(body: object) => Observable<UserSubscription>>();
const ask = vi.fn<() => Promise<string | undefined>>();
const load = vi.fn();
const loading = { isUp: false };

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      provideTestApp({ config: { legacySubscriptionId: 10, SUPPORT_MAIL: 'help@lakmora.example' } }),
      { provide: SubscriptionProvider, useValue: { addSubscriptionMembership$: request } },
      { provide: AlertService, useValue: { ask } },
      { provide: WebViewPort, useValue: { load } },
      {
        provide: LoadingProvider,
        useValue: {
          present: () => Promise.resolve((loading.isUp = true)),
          dismiss: () => Promise.resolve((loading.isUp = false)),
        },
      },
    ],
  });
  // Vitest runs the function returned here after each test, which brings the real clock back.
  return () => vi.useRealTimers();
});

async function activate(fromSignUp = false) {
  const actions = TestBed.inject(LegacyMembershipService).activate({
    eventItem: event,
    userId: 9,
    fromSignUp,
  });
  // The promise must not be awaited before the clock moves, or it would never settle. The longest
  // case is four failures in a row: three waits of 2000 ms make 6000 ms, as an error isn't held
  // back by the 1300 ms delay.
  await vi.advanceTimersByTimeAsync(8000);
  expect(loading.isUp).toBe(false);
  return actions;
}

it.each<{
  state: SubscriptionMembershipState;
  choice?: string;
  fromSignUp?: boolean;
  leads?: object;
  mails?: boolean;
}>([
  { state: 'ACTIVE', leads: { commands: ['finishedorder-subscription', 940] } },
  { state: 'PENDING' },
  { state: 'PENDING_MANUAL', choice: 'member', leads: { eventId: 940, performanceId: '94001' } },
  { state: 'PENDING_MANUAL', choice: 'help', mails: true },
  { state: 'PENDING_MANUAL', choice: 'backdrop' },
  {
    state: 'PENDING_MANUAL',
    choice: 'backdrop',
    fromSignUp: true,
    leads: { commands: ['subscription-info', 'event', 940] },
  },
])('follows $state and the choice of "$choice"', async ({ state, choice, fromSignUp, leads, mails }) => {
  request.mockReturnValue(answerWith(state));
  ask.mockResolvedValue(choice);

  // Only the given part of the action is compared. Closing the dialog leads back to the event
  // after a sign-up, and nowhere otherwise.
  expect(await activate(fromSignUp)).toEqual(leads ? [expect.objectContaining(leads)] : []);
  expect(request).toHaveBeenCalledExactlyOnceWith({ subscriptionId: 10, idDocs: [], userId: 9 });
  expect(load).toHaveBeenCalledTimes(mails ? 1 : 0);
});

it.each([
  { answer: 'a success', state$: answerWith('ACTIVE'), tells: 1 },
  { answer: 'a question', state$: answerWith('PENDING_MANUAL'), tells: 0 },
  { answer: 'a failure', state$: throwError(() => new Error('busy')), tells: 0 },
])('leads nobody on who has left before $answer', async ({ state$, tells }) => {
  request.mockReturnValue(state$);
  // The first read of the address gives one page and the later ones another, as if the customer
  // had left while the request ran. It has to be in place before activate() remembers the page.
  vi.spyOn(TestBed.inject(Router), 'url', 'get')
    .mockReturnValueOnce('/app/home')
    .mockReturnValue('/app/user');

  const actions = await activate(true);
  // A success is still told by a toast, but without navigation. The other two rows expect an empty
  // list, although fromSignUp is true and would lead back a customer who had stayed.
  expect(actions.map(({ type }) => type)).toEqual(Array(tells).fill(ToastActions.create.type));
  expect(ask).not.toHaveBeenCalled();
});

it('asks four times before it gives up', async () => {
  let calls = 0;
  // Counts subscriptions, not calls of the provider: retry subscribes again to the same
  // observable, so the count reaches 4 with a single request object.
  request.mockReturnValue(defer(() => (calls++, throwError(() => new Error('busy')))));

  // The one action leads back to the event, as after any failed sign-up. The dialog counted below
  // is the error message, whose answer is ignored.
  expect(await activate(true)).toHaveLength(1);
  expect(calls).toBe(4);
  expect(ask).toHaveBeenCalledOnce();
});
