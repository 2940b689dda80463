import { isPerformanceBookable } from '@app/catalogue/booking-rules';
import type { EventItem, PackageReservation } from '@app/core/records';
import { uniqueBy } from '@app/core/records';

/** Events without a date come last. */
export const inOrderOfDates = (dates: EventItem[]): EventItem[] =>
  [...dates].sort((a, b) => Math.sign(startOf(a) - startOf(b)) || 0);

const startOf = ({ selectedPerformance }: EventItem) =>
  Date.parse(selectedPerformance?.date ?? '') || Infinity;

export const hasSeveralDates = (dates: EventItem[], { id }: EventItem): boolean =>
  dates.filter((date) => date.id === id).length > 1;

/** Each event once, at its next date. */
export const eventsOf = (dates: EventItem[]): EventItem[] =>
  uniqueBy(inOrderOfDates(dates), 'id').map((event) => ({
    ...event,
    morePerformancesAvailableRemapped: hasSeveralDates(dates, event),
  }));

/** The events that can fill a place of a package, each at its next date that can be booked. Chosen ones come last. */
export function filterEvents(
  reservation: PackageReservation | null | undefined,
  dates: EventItem[] = [],
): EventItem[] {
  const chosen = reservation?.selectedItems?.map(({ performance }) => performance.id) ?? [];
  const bookable = dates.filter(
    ({ selectedPerformance }) => selectedPerformance && isPerformanceBookable(selectedPerformance),
  );
  return uniqueBy(inOrderOfDates(bookable), 'id')
    .map((event) => ({
      ...event,
      alreadyChosen: chosen.includes(event.id),
      // Only where the back end hasn't said so itself.
      morePerformancesAvailableRemapped:
        (event.morePerformancesAvailable ?? null) === null && hasSeveralDates(dates, event),
    }))
    .sort((a, b) => Number(a.alreadyChosen) - Number(b.alreadyChosen));
}
