import type { IsoDate } from './common';
import type { EventId, UserId } from './ids';

export interface Rating {
  id: number;
  eventId: EventId;
  /** Stars; averages have fractions. */
  rating: number;
  comment?: string;
  locale?: string;
  salesChannelKey?: string;
  firstName?: string;
  userId?: UserId;
  ratingDate?: IsoDate;
  title?: string;
  user?: string;
}

export interface RatingList {
  ratings?: Rating[];
  /** The user may rate this event. */
  addingAllowed: boolean;
}
