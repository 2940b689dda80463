import type { EventItem } from '@app/core/records';
import { PerformanceComponents } from '@app/core/records';

/** Missing where the event hides its dates. */
export const bookedDate = ({ basicEventInfo, selectedPerformance }: EventItem): string | undefined =>
  basicEventInfo.hiddenComponents?.includes(PerformanceComponents.DATES_CONTAINER)
    ? undefined
    : selectedPerformance?.date;
