import type { Extensible, IsoDate } from './common';
import type { AuthCookie } from './enums';
import type { RegionId, UserId } from './ids';
import type { Device, User } from './user';

export interface Region {
  id: RegionId;
  label: string;
}

export interface QueueItConfig {
  enabled: boolean;
  customerId: string;
  waitingRoomId: string;
  layoutName?: string;
  /** How long a passed room stays passed. */
  validityInMinutes: number;
}

/** What is remembered of a waiting room; the token itself is not kept. */
export interface QueueItState {
  state?: string;
  waitingRoomId?: string;
  /** Milliseconds since the epoch. */
  timestamp?: number;
  cookieEnabled?: boolean;
  queueId?: string;
  redirectType?: string;
}

export const ImageType = { Srce: 'SRCE', Full: 'FULL', Map: 'MAP', Host: 'HOST' } as const;
export type ImageType = (typeof ImageType)[keyof typeof ImageType];

export interface ImageTypeDimensions {
  imageType: ImageType;
  width: number;
  height: number;
}

export interface SessionConfig {
  /** The waiting room of the whole app. */
  queueItConfig?: QueueItConfig;
  availableRegions?: Region[];
  verifiedEmailRequired?: boolean;
  referralActive?: boolean;
  showAppInbox?: boolean;
  availableImageDimensionTypes?: ImageTypeDimensions[];
}

export type Cookies = Partial<Record<AuthCookie, string>>;

export interface CookieSession {
  cookies: Cookies;
  user?: User;
  device?: Device;
  availableRegions?: Region[];
  config?: SessionConfig;
}

/** Describes the device at the start of a session. */
export interface ContextInfo {
  device_model: string;
  device_platform: string;
  device_uuid: string;
  device_version: string;
  navigator_userAgent: string;
  location_protocol: string;
  window_innerHeight: number;
  window_innerWidth: number;
  locale_preferredlanguage: string;
  salesChannel: string;
  /** Only from the native shell. */
  appContainerVersion?: number;
}

/** Body of the call that starts a session. */
export interface CookieRequest {
  contextInfos: ContextInfo;
  cookies: Cookies;
  timeZoneId: string;
  salesChannel: string;
}

/** An opened link, whatever its source. A plain link's query parameters travel along under their own names. */
export interface DeepLinkData {
  isBranchLink?: boolean;
  nonBranchLink?: string;
  branchLinkId?: string;
  /** App route without a leading slash. */
  deeplinkUrl?: string;
  secureToken?: string;
  clientToken?: string;
  email?: string;
  /** The user has confirmed signing in with it. */
  isAgreed?: boolean;
  /** The session has ended while seats were being chosen, so the restarted app comes without them. */
  hasLostSeats?: boolean;
  /** The link as it was clicked. */
  url?: string;
  /** A region's id, as text. */
  region?: string;
  promotionCode?: string;
  promotionCodeLabel?: string;
  feature?: Extensible<'referral' | 'share-performance' | 'calendar' | 'share-ticket'>;
  channel?: string;
  campaign?: string;
  partner?: string;
  title?: string;
  firstSession?: boolean;
  timestamp?: IsoDate;
  linkClickId?: number;
  [queryParameter: string]: unknown;
}

export interface DeepLinkClick {
  /** Given by the back end once the click is registered. */
  id?: number;
  clickDate?: IsoDate;
  url?: string;
  clickedById: UserId;
  uuid: string;
  currentSalesChannelKey: string;
  linkId?: string;
}

/** A short link into the app. */
export interface DeepLink {
  url: string;
  currentSalesChannelKey?: string;
  /** The name of the customer who made it. */
  createdBy?: string;
}

/** What the native shell reports when the app goes to the background or comes back. */
export interface AppState {
  isActive: boolean;
}
