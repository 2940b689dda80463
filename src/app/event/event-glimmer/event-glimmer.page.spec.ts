/*
 * Renders the page with its own EventStore and the app's store, but with fakes for routing,
 * overlays and videos, and checks what appears in the DOM. open stores the event first, then
 * creates the page and returns the helpers: all looks elements up afresh, and tap clicks one and
 * updates the view.
 */
import { signal } from '@angular/core';
import { DeferBlockBehavior, TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Store } from '@ngrx/store';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ModalController } from '@app/core/overlays/modal-controller';
import type { EventDetails, EventItem, Performance } from '@app/core/records';
import { RouterService } from '@app/core/routing/router.service';
import { BrightcoveService } from '@app/shared/media/brightcove/brightcove.service';
import { CookiesActions } from '@app/store/cookies/cookies.actions';
import { EventsActions } from '@app/store/event-items/events.actions';
import { provideTestApp } from '@testing/app';
import { EventStore } from '../event.store';
import { EventGlimmerPage } from './event-glimmer.page';

const brightcoveParameters = { accountId: 'a', policyKey: 'k', playerId: 'p' };
/**
 * Both dates have the same time, so only the id tells which one was booked.
 */
const dates = ['45', '46'].map((id) => ({ id, date: '2030-05-03T17:30:00Z' }) as Performance);
const tosca = (eventDetails: EventDetails) =>
  ({
    id: 1,
    basicEventInfo: { id: 1, name: 'Tosca', timeZoneId: 'Europe/Vienna' },
    additionalEventInfo: { partnerInformation: { id: 101, brightcoveParameters } },
    eventDetails,
    relevantPerformances: dates,
  }) as EventItem;
/**
 * Only the first can be played: the fake service does not find lost, and the YouTube video is
 * dropped for its type, although it shares the id of the first.
 */
const videos: EventDetails['videos'] = [
  { videoType: 'BRIGHTCOVE', videoId: 'trailer' },
  { videoType: 'BRIGHTCOVE', videoId: 'lost' },
  { videoType: 'YOUTUBE', videoId: 'trailer' },
];

describe('EventGlimmerPage', () => {
  const brightcove = {
    fetchVideos: vi.fn<BrightcoveService['fetchVideos']>((_videos, _parameters, found) => {
      // Calls back at once instead of after a request, so the videos are known without any waiting
      // in the tests.
      found([{ id: 'trailer', name: 'Trailer' }]);
      return Promise.resolve();
    }),
    loadPlayer: vi.fn<BrightcoveService['loadPlayer']>((_id, _parameters, container) => {
      // Adds an element at each call, as a player would, so that one left over from an earlier tap
      // shows up in the count of children.
      container.append(document.createElement('video-js'));
      return Promise.resolve();
    }),
  };

  // The fakes are shared by all tests. Clearing drops their recorded calls but keeps the
  // implementations given to vi.fn.
  beforeEach(() => vi.clearAllMocks());

  function open(eventDetails: EventDetails, state?: object) {
    // Stands in for the running navigation, from whose state the page reads which tab to open
    // first.
    const navigation = signal({ extras: { state } });
    TestBed.configureTestingModule({
      deferBlockBehavior: DeferBlockBehavior.Manual,
      providers: [
        provideTestApp(),
        {
          provide: ActivatedRoute,
          useValue: { snapshot: { paramMap: convertToParamMap({ eventId: '1' }) } },
        },
        { provide: Router, useValue: { currentNavigation: navigation } },
        { provide: NavController, useValue: {} },
        { provide: RouterService, useValue: {} },
        { provide: ModalController, useValue: {} },
        { provide: BrightcoveService, useValue: brightcove },
      ],
    });
    const appStore = TestBed.inject<Store>(Store);
    // The event has the id 1, the same as eventId in the route.
    appStore.dispatch(EventsActions.fetchSuccess({ eventItem: tosca(eventDetails) }));
    const fixture = TestBed.createComponent(EventGlimmerPage);
    // Runs the effects and renders the page, so the tests find the event in the DOM straight away.
    TestBed.tick();
    const element = fixture.nativeElement as HTMLElement;
    const all = (selector: string) => [...element.querySelectorAll<HTMLElement>(selector)];
    // The click only changes state; without the tick the next expectation would still see the old
    // DOM.
    const tap = (button: HTMLElement) => {
      button.click();
      TestBed.tick();
    };
    return { fixture, appStore, all, tap };
  }

  // Videos add the media tab at the end, and info in the navigation state opens index 1 instead of
  // 0.
  it.each([
    { details: {}, state: undefined, tabs: ['dates', 'info'], opened: 0 },
    { details: { videos }, state: { info: true }, tabs: ['dates', 'info', 'media'], opened: 1 },
  ])('has the tabs $tabs and opens number $opened', ({ details, state, tabs, opened }) => {
    const { all } = open(details, state);
    const buttons = all('qz-super-tab-button');
    expect(buttons.map(({ textContent }) => textContent.trim())).toEqual(
      tabs.map((tab) => `performance.tabs.${tab}`),
    );
    expect(buttons.findIndex(({ ariaSelected }) => ariaSelected === 'true')).toBe(opened);
  });

  it('books the date that is tapped', () => {
    const { fixture, all, tap } = open({});
    // The page provides its own EventStore, so the instance has to come from the injector of the
    // component, not from TestBed.
    const book = vi.spyOn(fixture.debugElement.injector.get(EventStore), 'book');
    // Takes the second date, the one with the id 46, as a handler that always booked the first
    // would pass with index 0.
    tap(all('qz-performance-date ion-item')[1]);
    expect(book).toHaveBeenCalledExactlyOnceWith({ performance: dates[1] });
  });

  it('plays one video in place of the pictures, until another tab is chosen', () => {
    const { all, tap } = open({ videos });
    const [player] = all('.player');
    const [video, ...others] = all('qz-brightcove-video-element ion-item');
    expect(others).toEqual([]);
    expect(player.hidden).toBe(true);

    tap(video);
    // The second tap must replace the player: one child is expected below, not two.
    tap(video);
    expect(brightcove.loadPlayer).toHaveBeenLastCalledWith('trailer', brightcoveParameters, player);
    expect([player.hidden, player.childElementCount]).toEqual([false, 1]);

    // Choosing a tab has to empty the container as well as hide it, since a player that is merely
    // hidden would still be there.
    tap(all('qz-super-tab-button')[1]);
    expect([player.hidden, player.childElementCount]).toEqual([true, 0]);
  });

  it('fetches the event again for the session that has just begun', () => {
    const { fixture, appStore } = open({});
    // Spied on after the page is created, so only the fetch caused by the cookies is counted.
    const fetch = vi.spyOn(fixture.debugElement.injector.get(EventStore), 'fetchEventItem');
    appStore.dispatch(CookiesActions.setCookies({ cookies: {} }));
    expect(fetch).toHaveBeenCalledOnce();
  });
});
