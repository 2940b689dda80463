/*
 * Dispatches fetch actions, answers the resulting requests by hand and reads the list back through
 * a selector, so the effect is checked together with the store.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { expect, it } from 'vitest';
import { CreditsActions } from '@app/store/credits/credits.actions';
import { CreditsSelectors } from '@app/store/credits/credits.selectors';
import { provideTestApp } from '@testing/app';
import { waitFor } from '@testing/wait';
import { CreditsEffects } from './credits.effects';

it('shows the newest list of credits, and keeps it when the next one fails', async () => {
  TestBed.configureTestingModule({ providers: [provideTestApp({ effects: [CreditsEffects] })] });
  const store = TestBed.inject<Store>(Store);
  const backend = TestBed.inject(HttpTestingController);
  const credits = store.selectSignal(CreditsSelectors.selectOpenCredits);
  const fetch = () => {
    store.dispatch(CreditsActions.fetch());
    // Waits because the effect imports its provider dynamically before a request can go out.
    return waitFor(() => backend.expectOne('https://api.example.test/rest/credit/open?salesChannelKey=lk'));
  };

  const older = await fetch();
  const newer = await fetch();
  // The second fetch has unsubscribed from the first request, so a late answer can't replace the
  // newer list.
  expect(older.cancelled).toBe(true);
  newer.flush({ items: [{ id: 2 }, { id: 1 }] });
  // The ids come in the order of the answer, not sorted.
  expect([...credits().keys()]).toEqual([2, 1]);

  (await fetch()).error(new ProgressEvent('error'));
  expect(credits().size).toBe(2);
  // Unlike the failure before, a successful empty answer does clear the list.
  (await fetch()).flush({ items: [] });
  expect(credits().size).toBe(0);
});
