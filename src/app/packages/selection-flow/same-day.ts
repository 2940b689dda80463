import type {
  EventItem,
  Package,
  PackageItemId,
  PackageReservation,
  PackageReservationItem,
} from '@app/core/records';
import { dayInZone, PackageRestriction } from '@app/core/records';

export const mustBeOnOneDay = ({ packageItemSelectionRestrictions }: Package): boolean =>
  !!packageItemSelectionRestrictions?.some(({ type }) => type === PackageRestriction.SAME_DAY);

/** Compares the days by the clock of the chosen event's house. */
function isOnDayOf({ performance: other }: PackageReservationItem, chosen: EventItem): boolean {
  const { timeZoneId } = chosen.basicEventInfo;
  const [day, otherDay] = [chosen, other].map(
    ({ selectedPerformance }) => selectedPerformance && dayInZone(selectedPerformance.date, timeZoneId),
  );
  return !!day && day === otherDay;
}

/** The dates on the day of the evening that the package has already. Empty if the package holds one of their events. */
export function matchingEvents(
  { selectedItems = [] }: Partial<PackageReservation>,
  dates: EventItem[],
): EventItem[] {
  const [first] = selectedItems;
  const matching = first ? dates.filter((date) => isOnDayOf(first, date)) : [];
  return selectedItems.some(({ performance }) => matching.some(({ id }) => id === performance.id))
    ? []
    : matching;
}

/** The other places whose evenings a new choice rules out. */
export const ruledOutBy = (
  chosen: EventItem,
  packageItemId: PackageItemId,
  { selectedItems = [] }: Partial<PackageReservation>,
): PackageItemId[] =>
  selectedItems
    .filter(
      (item) =>
        item.packageItem.id !== packageItemId &&
        item.performance.id !== chosen.id &&
        !isOnDayOf(item, chosen),
    )
    .map(({ packageItem }) => packageItem.id);
