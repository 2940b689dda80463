import type { EventItem, PackageReservationItem, Performance } from '@app/core/records';

/** An event at one of its dates, which can be booked. Performance "12" is the second date of event 1. */
export const evening = (performanceId: string, date: string, fields: Partial<Performance> = {}): EventItem =>
  ({
    id: Number(performanceId[0]),
    basicEventInfo: { name: `Event ${performanceId[0]}`, timeZoneId: 'Europe/Berlin' },
    selectedPerformance: {
      id: performanceId,
      date,
      seatState: 'ENOUGH',
      performanceState: 'OK',
      presalesEnd: '2099-01-01T00:00:00Z',
      seatPlanActive: true,
      ...fields,
    },
  }) as EventItem;

/** The place of a package that this event fills. */
export const filledPlace = (
  placeId: number,
  performance: EventItem,
  fields: Partial<PackageReservationItem> = {},
): PackageReservationItem => ({ id: placeId, packageItem: { id: placeId }, performance, ...fields });
