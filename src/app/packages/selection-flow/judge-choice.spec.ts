/*
 * Runs the rules for a chosen date on small hand-made reservations, with neither a store nor a
 * back end. One table asks for the judgement of a date for place 7. The other tests follow the
 * same-day rule from the package's restriction, through the dates that are proposed, to the places
 * whose evenings a choice rules out. They share the evenings below, which differ in event, day and
 * hour.
 */
import { expect, it } from 'vitest';
import type { Package, PackageReservation } from '@app/core/records';
import { evening, filledPlace } from '@testing/evening';
import { judgeChoice } from './judge-choice';
import { matchingEvents, mustBeOnOneDay, ruledOutBy } from './same-day';

/**
 * The dates 21 and 22 belong to one event, and 11 to another. Rows below depend on that, so a
 * changed id can turn their results.
 */
const monday = evening('11', '2030-05-06T19:00:00+02:00');
const mondayElsewhere = evening('21', '2030-05-06T11:00:00+02:00');
const tuesday = evening('22', '2030-05-07T19:00:00+02:00');
/** Still Monday in Berlin. */
const lateMonday = evening('31', '2030-05-06T21:30:00Z');
/**
 * Without arguments the list is empty, not absent. The sold-out row passes a bare object instead,
 * which puts the default of the parameter to use.
 */
const has = (...selectedItems: PackageReservation['selectedItems'] & object) => ({ selectedItems });
/**
 * Only the length of this list matters to the judgement: one seat makes the date unchanged, none
 * makes it new.
 */
const seatsWithPrices = [{ seat: { id: '1', sectorId: 1, ticketCategoryId: 1 }, price: 9, currency: 'EUR' }];

it.each([
  { what: 'a new date', choice: monday, reservation: has(), judgement: 'new' },
  {
    what: 'the date of another place',
    choice: monday,
    reservation: has(filledPlace(8, monday)),
    judgement: 'taken',
  },
  {
    what: 'its own date with seats',
    choice: monday,
    reservation: has(filledPlace(7, monday, { seatsWithPrices })),
    judgement: 'unchanged',
  },
  {
    what: 'its own date without seats',
    choice: monday,
    reservation: has(filledPlace(7, monday, { seatsWithPrices: [] })),
    judgement: 'new',
  },
  {
    what: 'a date that is sold out',
    choice: evening('11', '2030-05-06T19:00:00+02:00', { seatState: 'FULL' }),
    reservation: {},
    judgement: 'not-bookable',
  },
])('judges $what for a place', ({ choice, reservation, judgement }) => {
  expect(judgeChoice(choice, 7, reservation)).toBe(judgement);
});

it('asks for one day only where the package does', () => {
  const restricted = { packageItemSelectionRestrictions: [{ type: 'SAME_DAY' }] } as Package;
  expect([mustBeOnOneDay(restricted), mustBeOnOneDay({} as Package)]).toEqual([true, false]);
});

it.each([
  { what: 'nothing for an empty package', reservation: has(), matching: [] },
  {
    what: 'the dates on the day of the first evening',
    reservation: has(filledPlace(7, monday)),
    matching: ['21', '31'],
  },
  {
    what: 'nothing when the package has such an event already',
    reservation: has(filledPlace(7, monday), filledPlace(8, tuesday)),
    matching: [],
  },
])('proposes $what', ({ reservation, matching }) => {
  // Tuesday drops out beside a first evening on Monday, which leaves 21 and 31. Once place 8 holds
  // 22, of the same event as 21, the whole list is emptied, 31 included.
  const dates = [mondayElsewhere, tuesday, lateMonday];
  expect(matchingEvents(reservation, dates).map((date) => date.selectedPerformance?.id)).toEqual(matching);
});

// The first row passes all three conditions of the filter, and each other row fails just one: the
// day, the event or the place.
it.each([
  { what: 'the other evening on another day', choice: tuesday, filled: [8, monday], ruledOut: [8] },
  { what: 'no evening on the same day', choice: lateMonday, filled: [8, monday], ruledOut: [] },
  { what: 'no other date of the same event', choice: tuesday, filled: [8, mondayElsewhere], ruledOut: [] },
  { what: 'not the place that is being filled', choice: tuesday, filled: [7, monday], ruledOut: [] },
] as const)('rules out $what', ({ choice, filled: [placeId, event], ruledOut }) => {
  expect(ruledOutBy(choice, 7, has(filledPlace(placeId, event)))).toEqual(ruledOut);
});
