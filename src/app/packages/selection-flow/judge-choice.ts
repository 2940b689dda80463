import { isPerformanceBookable } from '@app/catalogue/booking-rules';
import type { EventItem, PackageItemId, PackageReservation } from '@app/core/records';

/**
 * What comes of a date that is chosen for a place of the package: another place has it, it can't be booked, this place
 * has it already, with seats, or it is news to the back end.
 */
export function judgeChoice(
  { selectedPerformance }: EventItem,
  packageItemId: PackageItemId,
  { selectedItems = [] }: Partial<PackageReservation>,
): 'taken' | 'not-bookable' | 'unchanged' | 'new' {
  const same = selectedItems.filter(
    ({ performance }) => performance.selectedPerformance?.id === selectedPerformance?.id,
  );
  const isHere = (item: (typeof same)[number]) => item.packageItem.id === packageItemId;
  if (!same.every(isHere)) return 'taken';
  if (!selectedPerformance || !isPerformanceBookable(selectedPerformance)) return 'not-bookable';
  return same.some(({ seatsWithPrices }) => seatsWithPrices?.length) ? 'unchanged' : 'new';
}
