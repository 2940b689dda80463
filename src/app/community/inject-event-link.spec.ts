/*
 * Runs injectEventLink with a stubbed BranchProvider whose answer carries the id of whoever is
 * signed in at the moment of the call. One event stays open while three users sign in, so each
 * change of the link comes from the user alone.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it } from 'vitest';
import type { BranchUniversalObject } from '@app/core/platform/attribution-links.port';
import { AuthActions } from '@app/store/auth/auth.actions';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { provideTestApp } from '@testing/app';
import { event } from '@testing/content';
import { BranchProvider } from './branch.provider';
import { injectEventLink } from './inject-event-link';

it('names whoever shares the event, also after a sign-in on its page', async () => {
  // User 8 stands for a creation that fails.
  const createBranchUniversalObjectFromEvent = () => {
    const userId = TestBed.inject<Store>(Store).selectSignal(AuthSelectors.selectUserId)();
    return userId === 8
      ? Promise.reject(new Error('Offline'))
      : Promise.resolve({ userId } as unknown as BranchUniversalObject);
  };
  TestBed.configureTestingModule({
    providers: [
      provideTestApp(),
      { provide: BranchProvider, useValue: { createBranchUniversalObjectFromEvent } },
    ],
  });
  const link = TestBed.runInInjectionContext(() => injectEventLink(signal(event(1))));
  // Flushes the effect behind toObservable, so the event has come through before the first
  // sign-in.
  TestBed.tick();

  // The order matters: 8 must clear the link of 7, and 9 shows that the failure has not ended the
  // stream.
  for (const { id, expected } of [
    { id: 7, expected: { userId: 7 } },
    { id: 8, expected: undefined },
    { id: 9, expected: { userId: 9 } },
  ]) {
    TestBed.inject<Store>(Store).dispatch(AuthActions.persistLogin({ user: { id } }));
    await expect.poll(link).toEqual(expected);
  }
});
