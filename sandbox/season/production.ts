import type { DateTime } from 'luxon';
import type { PerformanceComponents, SeatState } from '../../src/app/core/records/enums.ts';
import type {
  AdditionalEventInfo,
  EventId,
  EventVideo,
  PerformanceId,
  QuotaId,
  SeatGapConfiguration,
  SubscriptionId,
} from '../../src/app/core/records/index.ts';
import type { Localized } from './language.ts';
import type { Lottery } from './lotteries.ts';
import type { Partner } from './partners.ts';
import type { PromotionOffer } from './promotions.ts';
import type { LabelledTag } from './tags.ts';
import type { Venue } from './venues.ts';
import type { Genre, Work } from './works/index.ts';

/** A work on the programme of one house. The app calls it an event. */
export interface Production {
  id: EventId;
  genre: Genre;
  work: Work;
  venue: Venue;
  cast: CastMember[];
  ensemble?: Localized;
  /** On how many wish lists it is. */
  fans: number;
  /** How many have a ticket. */
  guests: number;
  dates: ShowDate[];
  /** The organiser, if it isn't the house itself. */
  partner?: Partner;
  /** Another ticket shop sells it. */
  outsideShop?: { link: string; label?: Localized };
  /** There are no tickets for it alone, only in a package with one of these. */
  onlyWith?: Production[];
  /** What its page leaves out. */
  hidden?: PerformanceComponents[];
  playlist?: Playlist;
  videos?: EventVideo[];
  /** What else its audience might like. */
  related?: Production[];
}

export interface CastMember {
  name: string;
  role: Localized;
  leading: boolean;
}

export type Playlist = Pick<
  AdditionalEventInfo,
  'playlistType' | 'playlistUrl' | 'playlistExternalId' | 'playlistTitle'
> & { playlistDescription: Localized };

/** One evening of a production. The app calls it a performance. */
export interface ShowDate {
  id: PerformanceId;
  production: Production;
  start: DateTime;
  seats: SeatState;
  /** What is left of the seats outside the quotas, where these sell faster. */
  regularSeats?: SeatState;
  soldOutQuotas?: QuotaId[];
  onSaleFrom: DateTime;
  /** Members of these can book earlier. */
  membersFrom?: Record<SubscriptionId, DateTime>;
  /** Only members of one of these can book. */
  membersOnly?: SubscriptionId[];
  lottery?: Lottery;
  promotions: PromotionOffer[];
  /** Every ticket needs one of these. */
  requiredPromotions?: PromotionOffer[];
  /** Promotions that the box office offers by itself. */
  suggestions?: PromotionOffer[];
  /** Buyers look over their tickets once more before they pay. */
  needsConfiguration?: boolean;
  /** The organiser would like to know how to reach the buyer, or wants to know everybody who comes. */
  asksForContact?: 'buyer' | 'everybody';
  /** Parties keep a seat free between them. */
  seatGapConfiguration?: SeatGapConfiguration;
  /** Promotions whose tickets are gone, but for which people can wait. */
  awaitedPromotions?: PromotionOffer[];
  /** Only in a package, though the event is also sold by itself. */
  packageOnly?: boolean;
  /** Tickets cost nothing. */
  isFree?: boolean;
  /** The first night, for which the house keeps seats for its friends. */
  premiere?: boolean;
  /** What is special about this evening, in a word or two. */
  note?: Localized;
  tags?: LabelledTag[];
  /** The cast of this evening, if it isn't the usual one. */
  cast?: CastMember[];
}
