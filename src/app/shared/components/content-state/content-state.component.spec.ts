/*
 * Checks what stands in for content that is loading, empty or failed, and what its button and a
 * returning network ask for. The state comes in as an input, but the session's status and the
 * regions in the store can overrule a loading state. The tests therefore change those from outside
 * and read the spinner, the texts and the dispatched actions.
 */
import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { SessionStatus } from '@app/core/session/session-status';
import { AuthActions } from '@app/store/auth/auth.actions';
import { initAction } from '@app/store/init.actions';
import { recordActions } from '@testing/app';
import { setUpContent, show, startContent } from '@testing/content';
import { RegionSelectionService } from '../region-selection/region-selection.service';
import { ContentStateComponent } from './content-state.component';

describe('ContentStateComponent', () => {
  // A load under way or an empty result is no reason to ask again, so the output stays silent for
  // both.
  it.each([
    { state: 'loading', retries: 0 },
    { state: 'empty', retries: 0 },
    { state: 'failed', retries: 1 },
  ])('asks for $retries more tries when the network is back and it is $state', ({ state, retries }) => {
    const { backOnline$ } = setUpContent();
    const retry = vi.fn();
    show(ContentStateComponent, { state }).fixture.componentInstance.retry.subscribe(retry);
    backOnline$.next();
    expect(retry).toHaveBeenCalledTimes(retries);
  });

  // With an event id among the route's parameters, a failure may also mean that the event no
  // longer exists, and the text allows for that.
  it.each<{ page: string; params: Record<string, string>; text: string }>([
    { page: 'the feed', params: {}, text: 'loading.failed' },
    { page: 'an event', params: { eventId: '5' }, text: 'loading.failed-or-gone' },
  ])('says of $page that failed: $text', ({ params, text }) => {
    setUpContent({ params });
    expect(show(ContentStateComponent, { state: 'failed' }).texts('[role=alert]')).toEqual([text]);
  });

  it('does not load for ever when the session has failed, and asks for that again', () => {
    setUpContent();
    const { all, texts } = show(ContentStateComponent, { state: 'loading' });
    // The input stays at loading throughout; the session's failure alone turns the spinner into an
    // alert. The button then requests the session again instead of the content.
    TestBed.inject(SessionStatus).request.set('failed');
    TestBed.tick();
    expect(texts('[role=alert]')).toEqual(['loading.failed']);

    const actions = recordActions();
    all('ion-button')[0].click();
    expect(actions).toEqual([AuthActions.requestCookies()]);
  });

  // With regions to choose from, the page asks for a choice. With an empty list there is nothing
  // to choose, so the same wait ends as a failure.
  it.each([
    { availableRegions: [{ id: 1, label: 'Nordstadt' }], text: 'intro.region.choose.welcome' },
    { availableRegions: [], text: 'loading.failed' },
  ])('says "$text" where a page waits for one of $availableRegions', ({ availableRegions, text }) => {
    const openChooser = vi.fn();
    setUpContent();
    // TestBed refuses an override once something has been injected, so this comes before the store
    // is started.
    TestBed.overrideProvider(RegionSelectionService, { useValue: { open: openChooser } });
    const { store } = startContent();
    store.dispatch(initAction({}));
    const { all, texts } = show(ContentStateComponent, { state: 'loading', needsRegion: true });
    expect(all('ion-spinner'), 'the session may name a region').toHaveLength(1);

    store.dispatch(AuthActions.requestCookiesSuccess({ cookies: {}, availableRegions }));
    store.dispatch(AuthActions.loginSuccess());
    TestBed.tick();
    expect(texts('p')).toEqual([text]);

    const actions = recordActions();
    all('ion-button')[0].click();
    // The length doubles as the expected number of calls: 1 in the first row, 0 in the second. The
    // button either opens the chooser or requests the session again, not both.
    expect(openChooser).toHaveBeenCalledTimes(availableRegions.length);
    expect(actions).toEqual(availableRegions.length ? [] : [AuthActions.requestCookies()]);
  });

  it('goes on loading where the stored session stands in for a failed one', () => {
    setUpContent();
    // This call makes the difference from the failed session above: with the content started, the
    // same status leaves the spinner in place.
    startContent();
    TestBed.inject(SessionStatus).request.set('failed');
    expect(show(ContentStateComponent, { state: 'loading' }).all('ion-spinner')).toHaveLength(1);
  });
});
