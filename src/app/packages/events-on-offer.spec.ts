import { expect, it } from 'vitest';
import type { EventItem, PackageReservation } from '@app/core/records';
import { evening, filledPlace } from '@testing/evening';
import { eventsOf, filterEvents } from './events-on-offer';

const [late, early, other] = [
  evening('12', '2030-05-01T20:00:00+02:00'),
  evening('11', '2030-05-01T18:00:00+02:00'),
  evening('21', '2030-05-01T19:00:00+02:00'),
];
const soldOut = evening('31', '2030-05-01T17:00:00+02:00', { seatState: 'FULL' });
const withoutDate = { ...other, id: 4, selectedPerformance: undefined };

it.each<{
  what: string;
  dates: EventItem[];
  selectedItems?: PackageReservation['selectedItems'];
  offers: unknown[];
}>([
  {
    what: 'each event once, at its next date',
    dates: [late, withoutDate, early, other],
    offers: [
      ['11', 'more dates'],
      ['21', ''],
    ],
  },
  {
    what: 'the events that the package has at the end',
    dates: [late, early, other],
    selectedItems: [filledPlace(7, late)],
    offers: [
      ['21', ''],
      ['11', 'chosen, more dates'],
    ],
  },
  { what: 'nothing that is sold out', dates: [soldOut], offers: [] },
  {
    what: 'a later date where the next one is sold out',
    dates: [{ ...soldOut, id: 1 }, late],
    offers: [['12', 'more dates']],
  },
  {
    what: 'no more dates than the back end knows of',
    dates: [early, late].map((event) => ({ ...event, morePerformancesAvailable: false })),
    offers: [['11', '']],
  },
])('offers $what', ({ dates, selectedItems, offers }) => {
  const offered = filterEvents({ selectedItems } as PackageReservation, dates);
  expect(
    offered.map(({ selectedPerformance, alreadyChosen, morePerformancesAvailableRemapped }) => [
      selectedPerformance?.id,
      [alreadyChosen && 'chosen', morePerformancesAvailableRemapped && 'more dates']
        .filter(Boolean)
        .join(', '),
    ]),
  ).toEqual(offers);
});

it('previews what is sold out, too, and events without a date at the end', () => {
  const preview = eventsOf([withoutDate, late, soldOut, early]);
  expect(preview.map(({ id }) => id)).toEqual([3, 1, 4]);
});
