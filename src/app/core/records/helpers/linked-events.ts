import type { EventItem, LinkedEvent } from '../event';

/** Some back ends send linked events as whole events, others only what a link shows. */
export function toLinkedEvents(events: readonly (LinkedEvent | EventItem | null)[]): LinkedEvent[] {
  return events
    .filter((event) => event !== null)
    .map((event) => {
      if (!('basicEventInfo' in event)) return event;
      const { id, basicEventInfo, eventDetails } = event;
      const { name, full, largeFull } = basicEventInfo;
      return { id, name, image: full ?? largeFull, shortDescription: eventDetails?.shortDescription };
    });
}
