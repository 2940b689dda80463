import { PerformanceComponents } from '../enums';
import type { BasicEventInfo } from '../event';

/** Some organisers keep the dates of an event to themselves. Whatever names the event then leaves them out. */
export const hidesDates = (event?: Pick<BasicEventInfo, 'hiddenComponents'>): boolean =>
  !!event?.hiddenComponents?.includes(PerformanceComponents.DATES_CONTAINER);
