import type { EventItem } from '@app/core/records';
import { hidesDates } from '@app/core/records';

/** Missing where the event hides its dates. */
export const bookedDate = ({ basicEventInfo, selectedPerformance }: EventItem): string | undefined =>
  hidesDates(basicEventInfo) ? undefined : selectedPerformance?.date;
