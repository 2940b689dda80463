/*
 * Pins the exact URLs that list requests produce, with the order of their parameters, their
 * escaping and the defaults filled in. Each case builds its options, subscribes, and reads the one
 * open request from the HTTP testing controller; no answer is ever sent. Clock and zone are fixed
 * because start times and durations end up in the URL.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Settings } from 'luxon';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { EventFilter, QueryOptions } from '@app/core/records';
import { DateContext, defaultCalendarFilter } from '@app/core/records';
import { provideTestApp } from '@testing/app';
import { ContentProvider } from './content.provider';
import { HostProvider } from './host.provider';

const paging = { offset: 0, limit: 24 };
const eventsWith = (filter: Partial<EventFilter>): QueryOptions => ({
  eventFilter: { ...paging, ...filter },
  defaultUri: '/events',
});

describe('list requests', () => {
  beforeEach(() => {
    Settings.defaultZone = 'Europe/Berlin';
    // Only Date is faked; timers go on running for real.
    vi.useFakeTimers({ now: new Date('2025-06-10T15:30:00Z'), toFake: ['Date'] });
    TestBed.configureTestingModule({
      providers: [provideTestApp()],
    });
  });

  afterEach(() => {
    vi.useRealTimers();
  });

  // Fails unless exactly one request is open, and takes it off the open ones. A test can therefore
  // call it again after the next request.
  const requested = () =>
    TestBed.inject(HttpTestingController)
      .expectOne(() => true)
      .request.urlWithParams.replace('https://api.example.test/rest', '');

  it.each<{ list: string; options: () => QueryOptions; request: string }>([
    {
      list: 'the calendar',
      // Built inside the test, once the clock is set: 15:30Z becomes 17:30 in Berlin, and the plus
      // of its offset is escaped as %2B.
      options: () =>
        eventsWith({ ...defaultCalendarFilter(), regions: [3], context: DateContext.CALENDAR, hostIds: [] }),
      request:
        '/events?dateFrom=2025-06-10T17:30:00.000%2B02:00&durationDays=51&basic=true&sortByDate=true' +
        '&stretchDates=true&allPerformances=true&additional=true&recommendationImpact=false&limit=1000' +
        '&region=3&regionIds=3&offset=0&context=CALENDAR&salesChannelKey=lk',
    },
    {
      list: 'a content tile, which knows its own region and page size',
      // The tile's limit of 20 replaces the 24 of the paging while the offset stays, its region 5
      // is not sent, and its own path wins over the default one. Two days and 23 hours count as 2
      // days, and null is sent as text.
      options: () => ({
        ...eventsWith({
          offset: 24,
          regions: [5],
          hostId: 7,
          dateFrom: '2025-07-01T00:00:00+02:00',
          dateUntil: '2025-07-03T23:00:00+02:00',
        }),
        queryData: { queryItemId: 12, limit: 20, tagids: [1, 2], keywords: null },
        queryUri: '/events/special',
      }),
      request:
        '/events/special?hostId=7&dateFrom=2025-07-01T00:00:00.000%2B02:00&durationDays=2' +
        '&queryItemId=12&limit=20&tagids=1&tagids=2&keywords=null&offset=24&salesChannelKey=lk',
    },
    {
      list: 'everything that a filter can restrict',
      // Lists repeat their key, and the comma within an id stays unescaped. With no end given, the
      // start is not sent either.
      options: () =>
        eventsWith({
          hostIds: [1, 2],
          eventIds: ['12,13'],
          promotionTagLabels: ['U27+'],
          dateFrom: '2025-07-01',
        }),
      request:
        '/events?hostIds=1&hostIds=2&eventIds=12,13&promotionTagLabels=U27%2B' +
        '&basic=true&sortByDate=true&recommendationImpact=false&limit=24&offset=0&salesChannelKey=lk',
    },
    {
      list: 'dates that have passed',
      // The window closed the day before the faked now: its start is sent unchanged, with a
      // duration of 0 rather than 8 days.
      options: () => eventsWith({ dateFrom: '2025-06-01', dateUntil: '2025-06-09' }),
      request:
        '/events?dateFrom=2025-06-01T00:00:00.000%2B02:00&durationDays=0' +
        '&basic=true&sortByDate=true&recommendationImpact=false&limit=24&offset=0&salesChannelKey=lk',
    },
  ])('ask for $list', ({ options, request }) => {
    // Nothing is requested before somebody subscribes.
    TestBed.inject(ContentProvider).fetch$(options()).subscribe();

    expect(requested()).toBe(request);
  });

  it('ask for all hosts, or for one', () => {
    const hostProvider = TestBed.inject(HostProvider);

    hostProvider.fetchHosts$().subscribe();
    expect(requested()).toBe('/hostscache?basic=true&additional=true&limit=1000&offset=0&salesChannelKey=lk');

    // A single host has its id in the path, while the hostId parameter goes out as null.
    hostProvider.fetchSingleEffect$(7).subscribe();
    expect(requested()).toBe(
      '/hostscache/7?offset=0&limit=1000&basic=true&additional=true&hostId=null&salesChannelKey=lk',
    );
  });
});
