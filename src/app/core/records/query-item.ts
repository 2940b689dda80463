import type { Html, Image } from './common';
import type { ActionType, InAppComponentType, QueryItemDisplayType } from './enums';
import type { QueryItemId, RegionId, SubscriptionId } from './ids';

/** How a tile looks. */
export interface AppearanceInApp {
  interstitialType?: QueryItemDisplayType;
  interstitialTitle?: Html;
  interstitialSubtitle?: Html;
  interstitialDescription?: Html;
  interstitialCtaButtonLabel?: Html;
  backgroundColor?: string;
  showImageOnDetailPage?: boolean;
  textContent?: Html;
}

type QueryItemDataValue = string | number | boolean | null;

/** Query parameters, sent on as they are; a list sends its parameter once for each element. */
export interface QueryItemData {
  /** The events of the list are shown once for each performance. */
  allPerformances?: boolean;
  groupId?: number;
  regionId?: RegionId;
  region?: RegionId;
  queryItemId?: QueryItemId;
  [parameter: string]: QueryItemDataValue | QueryItemDataValue[] | undefined;
}

/** A content tile that the back end defines: its look, what a tap does, and the list behind it. */
export interface QueryItem {
  id: QueryItemId;
  /** Tells tiles apart from events and hosts in mixed lists. */
  uri: '/queryitem/client';
  title?: Html;
  subtitle?: Html;
  actionType: ActionType;
  /** A whole path inside the app, or a segment that the tile's id follows. */
  appRoute?: string;
  externalRoute?: string;
  /** Where the tile's own list is to be had; "/events" marks a list of events. */
  queryUri?: string;
  queryData?: QueryItemData;
  /** `appearanceInApp` as JSON text, the form in which it is sent. */
  appearanceInAppJson?: string;
  appearanceInApp?: AppearanceInApp;
  images?: string[];
  mainImage?: Image;
  inAppComponentName?: InAppComponentType;
  validSubscriptionIds?: SubscriptionId[];
  /** Higher comes first; 0 is none. */
  priority?: number;
  videoId?: string;
}
