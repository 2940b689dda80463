/*
 * Checks how UserStore queues its requests, what it keeps after a failure, and that it stays idle
 * without a customer. The stubbed service adds an open Subject to `answers` for each request, so a
 * test decides when and how a request ends, and the length of `answers` tells how many have
 * started.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { Contribution } from '@app/core/records';
import { ContributionService } from '@app/payment/contribution.service';
import { AuthSelectors } from '@app/store/auth/auth.selectors';
import { provideTestApp } from '@testing/app';
import { UserStore } from './user.store';

const donation = (orderId: number) => ({ orderId }) as Contribution;

describe('UserStore', () => {
  let answers: Subject<Contribution[]>[];

  function createStore({ authenticated }: { authenticated: boolean }) {
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ selectors: [{ selector: AuthSelectors.authenticated, value: authenticated }] }),
        UserStore,
        {
          provide: ContributionService,
          useValue: {
            fetchContributions$: () => {
              answers.push(new Subject());
              return answers.at(-1);
            },
          },
        },
      ],
    });
    return TestBed.inject(UserStore);
  }

  beforeEach(() => {
    answers = [];
    // The store logs a failed request with `console.error`, which would clutter the test output.
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
  });

  afterEach(() => {
    vi.restoreAllMocks();
  });

  it('loads the donations one time after another, and keeps them when one fails', () => {
    const store = createStore({ authenticated: true });
    store.loadContributions();
    store.loadContributions();
    store.loadContributions();
    // Three calls but one request: each of the others starts only when the one before it has
    // ended.
    expect(answers).toHaveLength(1);

    answers[0].next([donation(1)]);
    answers[0].complete();
    answers[1].error(new Error('Out of service'));
    expect(store.contributions()).toEqual([donation(1)]);
    // The failed request set LOADED, but the third one started right after it and set LOADING
    // again.
    expect(store.loadingState()).toBe('LOADING');

    answers[2].next([donation(1), donation(2)]);
    answers[2].complete();
    expect(store.contributions()).toHaveLength(2);
    expect(store.loadingState()).toBe('LOADED');
  });

  it('asks for nothing without a customer', () => {
    const store = createStore({ authenticated: false });
    store.loadContributions();
    // The call is dropped before it touches the state, which therefore stays at INIT.
    expect(answers).toHaveLength(0);
    expect(store.loadingState()).toBe('INIT');
  });
});
