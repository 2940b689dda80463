import type { Extensible, Html, Image, IsoDate } from './common';
import type { DateTime } from './date-time';
import type { EEventProgramType, LinkType, PerformanceComponents, SeatState } from './enums';
import type { EventId, HostId, PartnerId, PerformanceId } from './ids';
import type { Package } from './package';
import type { Performance } from './performance';
import type { PerformancePromotion } from './promotion';
import type { QueueItConfig } from './session';
import type { SubscriptionOption } from './subscription';

/**
 * One event, seen through one of its dates. Lists and single requests name the parts that they want, so any part
 * but the basic one may be missing.
 */
export interface EventItem {
  id: EventId;
  externalId?: string;
  basicEventInfo: BasicEventInfo;
  additionalEventInfo?: AdditionalEventInfo;
  eventDetails?: EventDetails;
  /** The date that this entry stands for. */
  selectedPerformance?: Performance;
  relevantPerformances?: Performance[];
  morePerformancesAvailable?: boolean;
  morePerformancesAvailableRemapped?: boolean;
  performancePromotion?: PerformancePromotion;
  packages?: Package[];
  queueItConfig?: QueueItConfig;
  favorised?: boolean;
  /** Set by the app on events that are already part of the package being put together. */
  alreadyChosen?: boolean;
}

export interface BasicEventInfo {
  id: EventId;
  name: Html;
  subtitle?: Html;
  slug?: string;
  hostId: HostId;
  hostName: string;
  regionName?: string;
  cityName?: string;
  /** The organiser, who sells the tickets. */
  partnerId: PartnerId;
  partnerName?: string;
  partnerEmail?: string;
  partnerPhone?: string;
  /** All dates of the event are shown and grouped in this zone. */
  timeZoneId: string;
  seatState: SeatState;
  /** Only active events can be booked. */
  eventState: Extensible<'ACTIVE' | 'PAST'>;
  /** Marks events that sell a membership. */
  type?: Extensible<'SUBSCRIPTION'>;
  full?: Image;
  largeFull?: Image;
  thumb?: Image;
  promotionTags?: PromotionTag[];
  hiddenComponents?: PerformanceComponents[];
  performancesStart?: IsoDate;
  performancesEnd?: IsoDate;
  age?: string;
  duration?: Html;
}

export interface PromotionTag {
  id: number;
  tagLabel?: string;
}

export interface AdditionalEventInfo {
  /** Sold through this app. */
  purchasable?: boolean;
  externalLink?: string;
  externalLinkLabel?: string;
  /** Other events through which this one can be bought when it isn't sold by itself. */
  purchasableEvents?: (LinkedEvent | EventItem | null)[];
  linkedEvents?: (LinkedEvent | EventItem | null)[];
  tags?: Tag[];
  playlistType?: LinkType;
  playlistUrl?: string;
  playlistExternalId?: string;
  playlistTitle?: string;
  playlistDescription?: string;
  program?: EventProgram;
  soldTicketsCount?: number;
  soldFriendsTicketsCount?: number;
  userFavouritesCount?: number;
  friendsFavouritesCount?: number;
  avgRating?: number;
  partnerInformation?: PartnerInformation;
  /** A membership offered with this event. */
  addSubscriptionAction?: { subscription: SubscriptionOption };
}

export interface EventProgram {
  type: EEventProgramType;
  src: string;
}

/** The organiser's rules for this event. */
export interface PartnerInformation {
  id: PartnerId;
  name?: string;
  /** The buyer has to confirm the entry rules before a reservation. */
  consentRequired?: boolean;
  entryRegulationsText?: Html;
  entryRegulationsLink?: string;
  maxTicketsPerOrder?: number;
  salesAddress?: string;
  salesEmailAddress?: string;
  salesPhoneNumber?: string;
  brightcoveParameters?: BrightcoveParameters;
}

export interface BrightcoveParameters {
  accountId: string;
  policyKey: string;
  playerId: string;
}

/** The back end crosses two names: `description` holds the press reviews, `pressReview` the long description. */
export interface EventDetails {
  shortDescription?: Html;
  description?: Html;
  pressReview?: Html;
  pressQuote?: string;
  pressSource?: string;
  concertProgram?: Html;
  timelineData?: TimelineEntry[];
  persons?: Person[];
  images?: Image[];
  videos?: EventVideo[];
  address?: string;
  mapScreenshot?: Image;
}

export interface Person {
  id?: number;
  name: string;
  type?: Extensible<'OTHER'>;
  position?: string;
  /** The user follows this artist. */
  liked?: boolean;
  /** Belongs to the short cast list. */
  highlighted?: boolean;
}

/** A category of the programme. */
export interface Tag {
  id: number;
  label: string;
  /** The name under which analytics knows it, where that isn't the label. */
  tag?: string;
  color?: string;
  /** A tap on it lists events of all regions. */
  interregionalResults?: boolean;
}

export interface EventVideo {
  videoId: string;
  videoType: 'YOUTUBE' | 'BRIGHTCOVE';
}

export interface TimelineEntry {
  id: number;
  name: string;
  duration?: string | number;
  orderNumber: number;
}

export interface LinkedEvent {
  id: EventId;
  name: Html;
  image?: Image;
  shortDescription?: Html;
}

export interface CalendarEntry {
  /** Missing where a single performance became an entry. */
  eventItem?: EventItem;
  performance?: Performance;
  title: string;
  imgSrc?: string;
  hostName?: string;
  regionName?: string;
  eventId: EventId;
  performanceId?: PerformanceId;
  startTime: DateTime;
  endTime: DateTime;
  seatState?: SeatState;
  timeZoneId: string;
}

/** What a booking button says. The texts are translation keys, or words that the server supplied. */
export interface BookingButtonLabels {
  primaryLabel: string;
  primaryLabelTranslateParams?: Record<string, string>;
  /** A second line under the button. */
  secondaryLabel?: string;
  secondaryLabelTranslateParams?: Record<string, string>;
  disabled: boolean;
}
