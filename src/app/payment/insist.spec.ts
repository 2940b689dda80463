/*
 * Checks that a call insisted on is sent again after every lost or overrun attempt, stops for good
 * at an answer or a refusal, and is renewed when the app becomes active. The helper hands out one
 * subject per subscription, so a test settles the newest attempt itself while the fake clock moves
 * through the pauses.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer, Subject } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AppShellPort } from '@app/core/platform/app-shell.port';
import type { AppState } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { injectInsist } from './insist';

const LOST = new HttpErrorResponse({ status: 0 });
/**
 * Unlike a 403, a 429 is repeated just as a lost connection is.
 */
const OVERRUN = new HttpErrorResponse({ status: 429 });
const REFUSAL = new HttpErrorResponse({ status: 403 });

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
});
afterEach(() => vi.useRealTimers());

/** Begins to insist on a call, and tells how often it has been sent. */
function insist() {
  const stateChanges$ = new Subject<AppState>();
  TestBed.configureTestingModule({
    providers: [provideTestApp(), { provide: AppShellPort, useValue: { stateChanges$ } }],
  });
  const calls: Subject<unknown>[] = [];
  // Because of defer, each subscription adds a new subject, so the length of the list is the
  // number of requests sent.
  const call$ = defer(() => {
    calls.push(new Subject());
    return calls.at(-1)!;
  });
  TestBed.runInInjectionContext(injectInsist)(call$);
  return { calls, stateChanges$ };
}

it.each([
  { end: 'an answer', settle: (call: Subject<unknown>) => call.next({}) },
  { end: 'a refusal', settle: (call: Subject<unknown>) => call.error(REFUSAL) },
])('repeats a call until there is $end', async ({ settle }) => {
  const { calls, stateChanges$ } = insist();
  for (let count = 1; count <= 10; count++) {
    expect(calls).toHaveLength(count);
    // Odd rounds lose the connection, even ones are turned away with 429. Each time the pause of
    // 2000 ms passes before the next round counts one call more.
    calls.at(-1)!.error(count % 2 ? LOST : OVERRUN);
    await vi.advanceTimersByTimeAsync(2000);
  }
  settle(calls.at(-1)!);
  // Neither the return to the app nor another pause may send a twelfth call: ten failures and the
  // settled one make 11.
  stateChanges$.next({ isActive: true });
  await vi.advanceTimersByTimeAsync(2000);
  expect(calls).toHaveLength(11);
});

it('sends a call that hangs anew when the app returns', () => {
  const { calls, stateChanges$ } = insist();
  stateChanges$.next({ isActive: false });
  expect(calls).toHaveLength(1);
  stateChanges$.next({ isActive: true });
  // The hanging first call has been unsubscribed, so that only its successor is still listened to.
  expect(calls.map(({ observed }) => observed)).toEqual([false, true]);
});
