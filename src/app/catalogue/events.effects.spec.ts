/*
 * Runs `EventsEffects` with a real store and its action stream, while `EventService` and the
 * system browser are mocks. A test dispatches an action and reads what the effect sends back from
 * `dispatched`, where the asking action comes first and the answer second. The cases cover answers
 * to success and failure, the order of favourite changes, and the addresses that playlists open
 * at.
 */
import { TestBed } from '@angular/core/testing';
import { Actions } from '@ngrx/effects';
import type { Action } from '@ngrx/store';
import { Store } from '@ngrx/store';
import { of, Subject, throwError } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { SystemBrowserPort } from '@app/core/platform/system-browser.port';
import type { AdditionalEventInfo, EventItem } from '@app/core/records';
import { EventsActions } from '@app/store/event-items/events.actions';
import { EventTrackingActions } from '@app/store/tracking/event-tracking.actions';
import { provideTestApp } from '@testing/app';
import { waitFor, waitUntil } from '@testing/wait';
import { EventService } from './event.service';
import { EventsEffects } from './events.effects';

const eventItem = { id: 3, selectedPerformance: { id: '0301' } } as EventItem;
/**
 * Makes a new error for each subscriber, so the same constant can serve several calls and rounds.
 */
const failure = throwError(() => new Error('offline'));

describe('EventsEffects', () => {
  const systemBrowser = { open: vi.fn(() => Promise.resolve()) };
  const eventService = { fetchPerformance$: vi.fn(), addFavourite: vi.fn(), removeFavorite: vi.fn() };
  let dispatched: Action[];

  beforeEach(() => {
    // Also drops the return values that earlier tests gave the mocks, so each test has to set
    // those it needs.
    vi.resetAllMocks();
    TestBed.configureTestingModule({
      providers: [
        provideTestApp({
          config: { services: { idagioUrl: 'https://player.example.test' } },
          effects: [EventsEffects],
        }),
        { provide: EventService, useValue: eventService },
        { provide: SystemBrowserPort, useValue: systemBrowser },
      ],
    });
    dispatched = [];
    // Records everything that passes through the action stream, the test's own actions included.
    TestBed.inject(Actions).subscribe((action: Action) => dispatched.push(action));
  });

  const answerTo = async (action: Action) => {
    TestBed.inject<Store>(Store).dispatch(action);
    // The effects load the service asynchronously, so the answer isn't there right after the
    // dispatch. More than one action means that it has followed the question.
    await waitUntil(() => dispatched.length > 1);
    return dispatched[1];
  };

  it('names the performance that was asked for, else the one that was chosen for the user', async () => {
    eventService.fetchPerformance$.mockReturnValue(of(eventItem));

    // The query names no performance, so `'0301'` comes from the event's `selectedPerformance`.
    // The returned id 3 equals the one asked for, which is why no `formerId` is expected.
    expect(await answerTo(EventsActions.fetch({ queryData: { eventId: 3 } }))).toEqual(
      EventsActions.fetchSuccess({ eventItem, performanceId: '0301' }),
    );
  });

  it.each([
    {
      asked: EventsActions.fetch({ queryData: { eventId: 3, performanceId: '302' } }),
      answered: EventsActions.fetchError({ eventId: 3, performanceId: '302' }),
    },
    {
      asked: EventsActions.addFavourite({ eventItem }),
      answered: EventsActions.addFavouriteError({ eventItem }),
    },
    {
      asked: EventsActions.removeFavourite({ eventItem }),
      answered: EventsActions.removeFavouriteError({ eventItem }),
    },
  ])('tells of a failure after $asked.type, and goes on', async ({ asked, answered }) => {
    // All three methods fail, so one loop serves every row, whichever method its effect calls.
    for (const call of Object.values(eventService)) call.mockReturnValue(failure);
    expect(await answerTo(asked)).toEqual(answered);

    // Emptied so that index 1 is the answer again. The second round shows that the first failure
    // didn't end the effect: an error reaching the outer stream would have.
    dispatched.length = 0;
    expect(await answerTo(asked)).toEqual(answered);
  });

  it('sends the changes of a heart in the order of the taps', async () => {
    // Keeps the first change open for as long as the test wants, so the second one has to queue.
    const answer$ = new Subject<void>();
    eventService.addFavourite.mockReturnValue(answer$);
    eventService.removeFavorite.mockReturnValue(of(undefined));

    TestBed.inject<Store>(Store).dispatch(EventsActions.addFavourite({ eventItem }));
    TestBed.inject<Store>(Store).dispatch(EventsActions.removeFavourite({ eventItem }));
    // Waits for the first request to be under way; before that, the check on the next line would
    // prove nothing.
    await waitUntil(() => eventService.addFavourite.mock.calls.length);
    expect(eventService.removeFavorite).not.toHaveBeenCalled();

    answer$.next();
    // Emitting gives the success action, but `concatMap` starts the removal only when the first
    // stream completes.
    answer$.complete();
    // The first two entries are the dispatched taps, so the slice holds the answers, in the order
    // of the taps.
    await waitFor(() =>
      expect(dispatched.slice(2)).toEqual([
        EventsActions.addFavouriteSuccess({ eventItem }),
        EventsActions.removeFavouriteSuccess({ eventItem }),
      ]),
    );
  });

  // Rows without an `address` expect that no browser opens: a `playlistUrl` without a type isn't
  // enough, nor is an event without further info. Id and title are encoded for the query, so `a/b`
  // becomes `a%2Fb` and `Tosca & mehr` becomes `Tosca+%26+mehr`.
  it.each<{ info?: AdditionalEventInfo; address?: string }>([
    {
      info: { playlistType: 'URL', playlistUrl: 'https://music.example.test/1' },
      address: 'https://music.example.test/1',
    },
    {
      info: { playlistType: 'IDAGIO', playlistExternalId: 'a/b', playlistTitle: 'Tosca & mehr' },
      address:
        'https://player.example.test/player?personal_playlist_id=a%2Fb&personal_playlist_title=Tosca+%26+mehr',
    },
    {
      info: { playlistType: 'IDAGIO', playlistExternalId: '7', playlistTitle: '' },
      address: 'https://player.example.test/player?personal_playlist_id=7&personal_playlist_title=Playlist',
    },
    { info: { playlistUrl: 'https://music.example.test/1' } },
    {},
  ])('opens the playlist $info at $address', async ({ info, address }) => {
    const event = { ...eventItem, additionalEventInfo: info };

    const answer = await answerTo(EventsActions.openPlaylist({ eventItem: event }));

    // The tracking action is expected in every row, whether or not there was an address to open.
    expect(answer).toEqual(EventTrackingActions.openPlaylist({ eventItem: event }));
    expect(systemBrowser.open.mock.calls).toEqual(address ? [[address]] : []);
  });
});
