/*
 * Answers the read requests about packages: the list, a single package, the dates of one place,
 * one event inside a package, and the packages that contain an event. The handlers look up an
 * offer or a place, collect its dates from the season in `state` and pass them to the converters
 * that build the app's records. Query flags decide how many evenings go along with a package.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import type { EventItem, Package } from '../../src/app/core/records/index.ts';
import { readParts } from '../catalogue/events.ts';
import { personalItems } from '../catalogue/personal-events.ts';
import { datesOf, packages, packagesWith } from '../season/packages.ts';
import { flag, optional, readQuery, text, wholeNumber } from '../server/input.ts';
import { pageOf } from '../server/paging.ts';
import type { State } from '../server/state.ts';
import { findPackage, findPackageItem } from './bookings.ts';
import { toEventItems, toPackage } from './records.ts';

const readPackageParts = (c: Context) => ({
  events: optional(flag, readQuery(c), 'includeEvents'),
  itemEvents: optional(flag, readQuery(c), 'includePackageItemEvents'),
});

/** What is sold in packages. */
export function packageCalls(state: State): Hono {
  const { season } = state;
  const id = (c: Context, name: string) => wholeNumber(c.req.param(), name);

  return new Hono()
    .get('/package', (c) => c.json<Package[]>(packages.map(toPackage(state, c, readPackageParts(c)))))
    .get('/package/:id', (c) =>
      c.json<Package>(toPackage(state, c, readPackageParts(c))(findPackage(id(c, 'id')))),
    )
    .get('/package/item/:itemId/event/:eventId?', (c) => {
      const eventId = optional(wholeNumber, c.req.param(), 'eventId');
      // Without an event id the filter lets through all dates of the place.
      const found = datesOf(season, findPackageItem(id(c, 'itemId'))).filter(
        ({ production }) => !eventId || production.id === eventId,
      );
      // The dates are already event items when they reach `pageOf`, so its mapper hands them on
      // unchanged.
      return c.json(pageOf(c, toEventItems(state, c)(found), (item) => item));
    })
    .get('/package/:id/event/:eventId', (c) => {
      const query = readQuery(c);
      const offer = findPackage(id(c, 'id'));
      const eventId = id(c, 'eventId');
      const dates = offer.items
        .flatMap((item) => datesOf(season, item))
        .filter(({ production }) => production.id === eventId);
      // Without a wanted performance, the first date of the event in this package is taken. A
      // wanted one that the package doesn't offer isn't replaced: `find` misses it and the answer
      // is an empty 204, as it is when the event has no date here.
      const performanceId = optional(text, query, 'performanceId') ?? dates[0]?.id;
      const selected = dates.find((date) => date.id === performanceId);
      if (!selected) return c.body(null, 204);
      const item = personalItems(state, c, readParts(query))(selected);
      // Narrows the general entry to the package. If it offers dates 7 and 8 and 7 is selected,
      // more performances are available; if it offers only 7, none are, whatever else the event
      // has.
      return c.json<EventItem>({
        ...item,
        morePerformancesAvailable: dates.some((date) => date.id !== performanceId),
        relevantPerformances: item.relevantPerformances?.filter((performance) =>
          dates.some((date) => date.id === performance.id),
        ),
      });
    })
    .get('/events/:eventId/package', (c) => {
      const eventId = id(c, 'eventId');
      const found = packagesWith(season, ({ production }) => production.id === eventId);
      return c.json<Package[]>(found.map(toPackage(state, c, { events: true })));
    });
}
