/*
 * Dispatches rating actions to the real effects and plays the back end by hand, then compares the
 * requests sent, the actions that follow and the state of the loading overlay. The tests cover
 * plain success and failure, an answer that got lost after the change was made, empty answers,
 * overtaken lists and a request that is never answered. `send`, `list` and the recorded `actions`
 * carry most of the flow: a change goes out, its failure may lead to a question for the list, and
 * the outcome appears as an action.
 */
import type { TestRequest } from '@angular/common/http/testing';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { LoadingProvider } from '@app/core/overlays/loading.provider';
import type { Rating } from '@app/core/records';
import { AuthActions } from '@app/store/auth/auth.actions';
import { showToast } from '@app/store/overlays/toast.actions';
import { RatingActions } from '@app/store/ratings/rating.actions';
import { provideTestApp, recordActions } from '@testing/app';
import { waitUntil } from '@testing/wait';
import { RatingEffects } from './rating.effects';

const { addRating, editRating, fetch, removeRating } = RatingActions;
const values = { eventId: 5, rating: 4, comment: 'Bravo' };
const stored: Rating = { ...values, id: 7, userId: 1 };
/**
 * What the back end holds for a rating of stars alone: the comment is absent, not empty.
 */
const withoutComment: Rating = { eventId: 5, rating: 4, id: 7, userId: 1 };

describe('RatingEffects', () => {
  let store: Store;
  let backend: HttpTestingController;
  let actions: Action[];
  let overlays: number;

  beforeEach(() => {
    overlays = 0;
    // Both functions act at once, but `dismiss` also returns a promise, as the effects wait for it
    // before they pass an answer on. Failures do not wait for it.
    const loadingProvider = {
      present: () => (overlays = 1),
      dismiss: () => Promise.resolve((overlays = 0)),
    };
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({ effects: [RatingEffects] }),
        { provide: LoadingProvider, useValue: loadingProvider },
      ],
    });
    store = TestBed.inject<Store>(Store);
    backend = TestBed.inject(HttpTestingController);
    actions = recordActions();
  });

  // Fails unless exactly one such request is open, so it also proves that the list was asked for.
  // The method is checked because a new rating is posted to the same path.
  const list = () => backend.expectOne(({ method, url }) => method === 'GET' && url.endsWith('/rating'));
  const toast = (text: string) => showToast(`performance.rating.toast.${text}`, { duration: 2000 });

  // `held` is the list that answers the question after a failure, and it has to say that the
  // change was not made: no rating after adding, the old one still there after removing. Editing
  // asks no such question and has no `held`. The answer to a removal is no record, since its
  // content is not used.
  it.each([
    {
      change: addRating({ rating: values, eventId: 5 }),
      sent: ['POST', '/rating', { ...values, salesChannelKey: 'lk' }],
      held: [],
      answer: stored,
      success: [RatingActions.addRatingSuccess({ rating: stored, eventId: 5 })],
      failure: [RatingActions.addRatingError()],
    },
    {
      change: editRating({ rating: { ...values, id: 7 } }),
      sent: ['PUT', '/rating/7', { ...values, id: 7, salesChannelKey: 'lk' }],
      answer: stored,
      success: [RatingActions.editRatingSuccess({ rating: stored })],
      failure: [RatingActions.editRatingError()],
    },
    {
      change: removeRating({ ratingId: 7, eventId: 5 }),
      sent: ['DELETE', '/rating/block/7?salesChannelKey=lk', null],
      held: [stored],
      answer: 'Not a record',
      success: [
        RatingActions.removeRatingSuccess({ ratingId: 7, eventId: 5 }),
        toast('removed'),
        fetch({ eventId: 5 }),
      ],
      failure: [RatingActions.removeRatingError(), toast('error')],
    },
  ])('sends "$change.type" once behind the overlay, and again only after a failure', async (row) => {
    const { change, sent, held, answer, success, failure } = row;
    const send = async () => {
      store.dispatch(change);
      // The request does not go out at once, because the effects first import the provider.
      // `match` also takes what it finds out of the backend, so the next call sees just newer
      // requests.
      const call = await waitUntil(() => backend.match(() => true)[0]);
      // The second dispatch comes while the first request is open and has to be dropped.
      store.dispatch(change);
      expect(backend.match(() => true)).toEqual([]);
      expect(overlays).toBe(1);
      // Emptied in place, since the recorder goes on filling this same array.
      actions.length = 0;
      return call;
    };

    (await send()).flush(null, { status: 500, statusText: 'failed' });
    // An empty list is truthy, so the question after adding is answered here as well.
    if (held) list().flush({ ratings: held });
    expect(actions).toEqual(failure);
    expect(overlays).toBe(0);

    // The same action goes out again, which shows that the failure has ended the first attempt and
    // left the effect alive.
    const call = await send();
    const { request } = call;
    expect([request.method, request.urlWithParams.split('/rest')[1], request.body]).toEqual(sent);
    call.flush(answer);
    // Success arrives later than the answer, once the promise of `dismiss` has resolved, so it is
    // polled for. The failure above could be compared directly.
    await expect.poll(() => actions).toEqual(success);
    expect(overlays).toBe(0);
  });

  // The list decides what has happened. In the first row another user's rating with equal stars
  // and comment comes first and must be passed over. In the last row an empty list means that the
  // rating is gone.
  it.each([
    {
      change: addRating({ rating: values, eventId: 5 }),
      ratings: [{ ...stored, userId: 2 }, stored],
      success: RatingActions.addRatingSuccess({ rating: stored, eventId: 5 }),
    },
    {
      // Stars alone: the back end leaves out the empty comment.
      change: addRating({ rating: { ...values, comment: '' }, eventId: 5 }),
      ratings: [withoutComment],
      success: RatingActions.addRatingSuccess({ rating: withoutComment, eventId: 5 }),
    },
    {
      change: removeRating({ ratingId: 7, eventId: 5 }),
      ratings: [],
      success: RatingActions.removeRatingSuccess({ ratingId: 7, eventId: 5 }),
    },
  ])('knows that "$change.type" is done, though the answer got lost', async (row) => {
    const { change, ratings, success } = row;
    // An added rating is recognised by its user, so somebody has to be signed in.
    store.dispatch(AuthActions.persistLogin({ user: { id: 1 } }));
    store.dispatch(change);
    (await waitUntil(() => backend.match(() => true)[0])).error(new ProgressEvent('error'));
    list().flush({ ratings });
    // Other actions may surround the expected one: a removal is followed by a toast and another
    // fetch.
    await expect.poll(() => actions).toContainEqual(success);
  });

  it.each([
    { request: fetch({ eventId: 5 }), failure: RatingActions.fetchError({ eventId: 5 }) },
    { request: editRating({ rating: { ...values, id: 7 } }), failure: RatingActions.editRatingError() },
  ])('takes an empty answer to "$request.type" for a failure', async ({ request, failure }) => {
    store.dispatch(request);
    (await waitUntil(() => backend.match(() => true)[0])).flush(null);
    await expect.poll(() => actions.at(-1)).toEqual(failure);
  });

  it('lets no older list take back what has changed since', async () => {
    for (const eventId of [5, 6]) store.dispatch(fetch({ eventId }));
    const calls: TestRequest[] = [];
    // `push` returns the new length, so this collects requests until there are `count` of them in
    // all.
    const sent = (count: number) => waitUntil(() => calls.push(...backend.match(() => true)) >= count);
    await sent(2);
    store.dispatch(fetch({ eventId: 5 }));
    await sent(3);
    // The second fetch for event 5 cancels the first one, while the request for event 6 goes on.
    expect(calls.map(({ cancelled }) => cancelled)).toEqual([true, false, false]);
  });

  it('gives up on a change that is never answered, and frees the screen', async () => {
    // The clock is replaced before the dispatch, so that the time limits started by the request
    // run on it.
    vi.useFakeTimers();
    store.dispatch(addRating({ rating: values, eventId: 5 }));
    await waitUntil(() => backend.match(() => true)[0]);
    expect(overlays).toBe(1);
    // The last 15 s are for the question whether it has been made all the same.
    vi.advanceTimersByTime(45_000);
    expect(overlays).toBe(0);
    expect(actions.at(-1)).toEqual(RatingActions.addRatingError());
  });
});
