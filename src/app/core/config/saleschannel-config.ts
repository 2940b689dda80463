/*
 * Describes the merged configuration that `loadSaleschannelConfig` returns and the
 * `SALESCHANNEL_CONFIG` signal holds. There are only types here, and the loader casts its result
 * to them, so a required key is a promise the JSON files must keep, not something checked while
 * the app starts. The types describe the result of all layers: a single file may leave out
 * required keys that another one supplies. Records merge key by key, whereas a list in a later
 * file replaces the earlier list whole.
 */
import type {
  CalendarFilterCategory,
  ContentComponentType,
  EAttendingType,
  ETicketWalletType,
  GroupHeaderDisplayType,
  QueryItemDisplayType,
  Salutation,
  SeatState,
  SpecialSeatType,
  ZendeskSupportFormType,
} from '@app/core/records';
import type { Environment } from './environment';

/**
 * Everything that differs between editions. What a key does stands in `assets/config/schemas/config.schema.json`,
 * next to the files that set it.
 */
export interface SaleschannelConfig extends Omit<Environment, 'production' | 'ENV' | 'SIMULATOR'> {
  AppName?: string;
  websiteUrl?: string;
  legalName?: string;
  DEEPLINK_URL?: string;
  TC_LINK?: string;
  PARTNER_TC_LINK?: string;
  SUPPORT_MAIL?: string;
  /**
   * The test values of an edition have to leave this absent or empty; the specs check that for lk
   * and glimmer.
   */
  ROLLBAR_KEY?: string;
  GOOGLE_MAPS_KEY?: string;
  legacySubscriptionId?: number;
  /**
   * A real boolean, unlike the environment's SIMULATOR, whose text "false" would count as true in
   * a condition.
   */
  simulator?: boolean;
  /**
   * Compared exactly with the origin of incoming messages, so it has to be scheme, host and any
   * non-default port, without a path or a trailing slash.
   */
  simulatorOrigin?: string;
  LANGUAGE: LanguageConfig;
  /**
   * A test file needs to name only the keys that differ, but each key it leaves out keeps the
   * edition's live value.
   */
  payment: PaymentConfig;
  ZENDESK?: SupportDeskConfig;
  META?: StorySharingConfig;
  services: ServicesConfig;
  /**
   * An update from the simulator is laid over this one level deep only: if it sends `pages`, it
   * replaces all pages, whereas the loader merges files at every depth.
   */
  APP_CONFIG: AppConfig;
}

export interface LanguageConfig {
  SUPPORTED_LANGUAGES: string[];
  DEFAULT_LANGUAGE: string;
}

export interface PaymentConfig {
  /**
   * Test builds of lk and glimmer must have a key that starts with "pk_test_" and differs from the
   * live one.
   */
  stripeKey?: string;
  paypalClientId?: string;
  /**
   * The specs expect the same value in live and test builds of lk and glimmer.
   */
  merchantIdentifier?: string;
  merchantName?: string;
  countryCode?: string;
}

export interface SupportDeskConfig {
  forms?: ZendeskSupportFormType[];
  SUBDOMAIN?: string;
  /**
   * The ticket field ids are digits kept as text, as in '12579074716945', so compare them as
   * strings.
   */
  METADATA_TICKET_FIELD_ID?: string;
  ADDITIONAL_INFORMATION_TICKET_FIELD_ID?: string;
}

export interface StorySharingConfig {
  lambdaEndpoint?: string;
  facebookAppId?: string;
  advancedInstagramStoriesSharing?: boolean;
  advancedFacebookStoriesSharing?: boolean;
}

/** Where the outside services answer. An absent address means that the app does without the service. */
export interface ServicesConfig {
  eventSiteUrl?: string;
  sharedEventSiteUrl?: string;
  supportDeskUrl?: string;
  stripeScriptUrl?: string;
  paypalSdkUrl?: string;
  payoneScriptUrl?: string;
  applePaySetupUrl?: string;
  mapsScriptUrl?: string;
  mapsClustererScript?: PinnedFile;
  /**
   * Present with all three parts or absent altogether.
   */
  studentVerification?: { url: string; script: PinnedFile; styleSheet: PinnedFile };
  idagioUrl?: string;
  brightcoveApiUrl?: string;
  brightcovePlayerUrl?: string;
}

/** A file of another host, used only when its content matches the digest. */
export interface PinnedFile {
  /**
   * A layer that changes only the address inherits the digest from the layer below, so the two
   * have to change together.
   */
  url: string;
  integrity: string;
}

export interface AppConfig {
  /**
   * File names by language. The edition lk has 'de' with "de.json" and "de-lk.json"; as lists are
   * not merged, an edition that adds a file has to repeat the general one.
   */
  dictionaries: Record<string, string[]>;
  /**
   * Either a switch or the slides themselves, so check for a list before reading slides.
   */
  onboarding?: boolean | OnboardingSlide[];
  /**
   * The order of the keys is the order of the entries, and merging keeps a key where it first
   * appeared. A later file can change or add an entry but not remove one, which is why the base
   * file should hold only what every edition shares.
   */
  tabs?: Record<string, TabEntry>;
  queryItemGroups: { home?: number; hosts?: number; community?: number };
  /**
   * When absent or false, `InAppReviewService` stops before it contacts the store or reads
   * storage.
   */
  launchAppStoreReview?: boolean;
  appStoreLink?: string;
  playStoreLink?: string;
  mode?: {
    cardMode?: PresentationMode;
    popoverMode?: PresentationMode;
    radioMode?: PresentationMode;
    subscriptionDocumentRadioMode?: PresentationMode;
  };
  /**
   * The record itself is required, but any single icon may be missing, so a reader needs a
   * fallback for an absent key.
   */
  icons: Partial<Record<IconKey, string>>;
  appBackground?: { colors: [string, string][]; svgs: string[] };
  directives?: { dynamicHeader?: { enabled?: boolean } };
  components: ComponentsConfig;
  pages: PagesConfig;
  shareTargets?: ShareTargetName[];
  fundedByLogos?: string[];
  attendingIndicator?: CountIndicator;
  wishlistIndicator?: CountIndicator;
  wishlist?: boolean;
  favouriteArtists?: boolean;
  performanceSeatStateIndicator?: SeatState[];
  externalTicketWallet?: { type: ETicketWalletType };
  hideCreditRedemption?: boolean;
  hideCreditPurchase?: boolean;
  showAppTrackingTransparencyPopup?: boolean;
  mapOptions?: MapOptions;
  font?: string;
}

export type PresentationMode = 'ios' | 'md';

/**
 * Every special seat type adds two keys, its own name and the same name with "-selected", so a new
 * type in `SpecialSeatType` widens this union by itself.
 */
export type IconKey =
  | 'login'
  | 'cast'
  | 'map'
  | 'calendarCircle'
  | 'filterCircle'
  | SpecialSeatType
  | `${SpecialSeatType}-selected`;

export type ShareTargetName =
  'facebook-stories' | 'twitter' | 'whatsapp' | 'instagram-stories' | 'share-sheet';

export interface OnboardingSlide {
  headerImage?: string;
  subtitle?: string;
  title?: string;
  text?: string;
  mockupPhone?: string;
  mockupTablet?: string;
}

export interface TabEntry {
  tab: string;
  icon: string;
  iconActive?: string;
  labelKey: string;
}

/**
 * An indicator needs both keys once it is configured; lk, for instance, uses type 'GENERAL' with a
 * lower limit of 1.
 */
export interface CountIndicator {
  type: EAttendingType;
  lowerLimit: number;
}

/** Handed to Google Maps whole; the app itself reads only the named keys. */
export interface MapOptions {
  center: { lat: number; lng: number };
  clusterImage: string;
  restriction?: { latLngBounds: { north: number; south: number; east: number; west: number } };
  /**
   * Lets further options through without listing them. As `unknown` accepts every type, the named
   * keys above keep their own types, while any other key has to be checked before use.
   */
  [option: string]: unknown;
}

export interface ComponentsConfig {
  tabbarHeader?: { showSearch?: boolean };
  /**
   * Required as soon as the entry exists, so an edition that sets only `tagDisplayMode` relies on
   * another layer for the format.
   */
  calendarEventItem?: { tagDisplayMode?: 'event' | 'performance'; dateFormat: string };
  eventItemTextOutside?: EventCardConfig;
  eventItemTextInside?: EventCardConfig;
  eventItemFullSize?: EventCardConfig;
}

/**
 * Shared by three cards, each with its own entry, so changing the format of one leaves the others
 * alone.
 */
export interface EventCardConfig {
  dateFormat: string;
  showCategoryTags?: boolean;
}

/**
 * Every page is optional, so readers go through optional chaining, as in
 * `pages.calendarPage?.filterCategories`.
 */
export interface PagesConfig {
  accountPage?: { hideTickets?: boolean };
  bookingOptions?: {
    highlights?: CalendarHighlightConfig;
    hideSeatAlert?: boolean;
    showRegularPriceFirst?: boolean;
    queryItemIdForInfoPage?: number;
    showEventPageBeforeBookingFromCalendar?: boolean;
  };
  calendarList?: { highlights?: CalendarHighlightConfig };
  calendarPage?: {
    /**
     * Replaced whole by a later file: ["EVENT_NAME"] below and ["TAG", "HOST"] above give just
     * ["TAG", "HOST"].
     */
    filterCategories?: CalendarFilterCategory[];
    highlights?: CalendarHighlightConfig;
    dateFormat?: string;
    defaultView?: 'week' | 'month';
  };
  dynamicContentPage?: DynamicContentPageConfig;
  eventList?: { config?: ContentItemConfig; styles?: { grid?: number } };
  favouritesList?: { showFriendsWishlist?: boolean };
  home?: { showWelcomeTextAndRegionSelection?: boolean; showSearchFooter?: boolean };
  /**
   * The intersection puts `tabsButtonConfig` right beside `highlights`, not in a record of its
   * own.
   */
  host?: { highlights?: CalendarHighlightConfig } & TabbedPageConfig;
  loginPage?: LoginPageConfig;
  lotteryTermsOfService?: { queryItemIdForInfoPage?: number };
  lotteryTicketList?: TabbedPageConfig;
  messages?: TabbedPageConfig;
  myEvents?: TabbedPageConfig;
  orderOverview?: { contentOrderItemType?: 'orderItem' | 'orderItemGlimmer' } & TabbedPageConfig;
  paymentPage?: PaymentPageConfig;
  performancePage?: TabbedPageConfig;
  profile?: { hidePasswordChange?: boolean };
  reservationContextMenu?: { icon?: string; mergeTicketCategoriesWithSameName?: boolean };
  search?: { showHostName?: boolean };
  seatplan?: SeatplanPageConfig;
  settings?: SettingsPagesConfig;
  ticketPage?: { columnsToDisplay?: TicketColumn[] };
}

/** How calendars and date lists mark dates with promotions and lotteries. */
export interface CalendarHighlightConfig {
  highlightPromotions?: 'dot' | 'tagLabel' | 'both';
  highlightLottery?: boolean;
}

export interface TabbedPageConfig {
  tabsButtonConfig?: TabsButtonConfig;
}

export interface TabsButtonConfig {
  width?: 'full' | 'auto';
  tabBarLocation?: 'bottom' | 'top';
  alwaysShowTabBar?: boolean;
  /** A flex alignment of the button row. */
  justifyContent?: string;
}

/** Which card shows a content item, and how large. */
export interface ContentItemConfig {
  /**
   * Required, since the sizes below mean nothing without a card. A later layer may still change
   * just a size, because the name stays from the layer below.
   */
  name: ContentComponentType;
  width?: number;
  height?: number;
  ratio?: number;
  imageHeight?: number;
  categoryListGrid?: number;
}

export interface DynamicContentPageConfig extends TabbedPageConfig {
  styles?: {
    gap?: number;
    groupHeaderDisplayType?: GroupHeaderDisplayType;
    hideEventsTotalCount?: boolean;
    hideArrowForwardIcon?: boolean;
  };
  contentItems?: {
    event?: ContentItemConfig;
    host?: ContentItemConfig;
    calendarListEventItem?: ContentItemConfig;
    /**
     * Keyed by display type, and any type may be missing.
     */
    queryItem?: Partial<Record<QueryItemDisplayType, ContentItemConfig>>;
  };
  legacyQueryItemFallback?: QueryItemDisplayType;
  legacyCategoryListGrid?: number;
  additionalTabComponent?: string;
}

export interface LoginPageConfig {
  salutations?: Salutation[];
  showAdditionalMessage?: boolean;
  showNewsletterOptIn?: boolean;
  newsletterMappedToField?: string;
  populateNameFromEmail?: boolean;
  validators?: PasswordRules;
}

/**
 * The type sets no ranges and does not tie `minLength` to `maxLength`; the files have to keep the
 * numbers consistent.
 */
export interface PasswordRules {
  minLength?: number;
  maxLength?: number;
  lowercaseCharacterRule?: number;
  uppercaseCharacterRule?: number;
  digitCharacterRule?: number;
  specialCharacterRule?: number;
}

export interface PaymentPageConfig {
  showCartTitle?: boolean;
  hideCartConfiguration?: boolean;
  showForeignChargeNotice?: boolean;
  officialPaymentPartner?: { image: string };
  explicitTermsAndConditionsApproval?: boolean;
  hidePartnerNewsletter?: boolean;
  progressBar?: { hideIcons?: boolean };
  stripeFontSrc?: string;
}

export interface SeatplanPageConfig {
  overrideSeatColor?: string;
  seatColorSelected?: string;
  filteredSeatOpacity?: number;
  hideSeatTypes?: boolean;
  otherSeatTypes?: {
    wheelchair?: boolean;
    wheelchairCompanion?: boolean;
    partialView?: boolean;
    armrest?: boolean;
  };
  /**
   * The specs require an address for lk. It is a separate key from its digest, so a layer that
   * sets only the address keeps the digest from below; change both together.
   */
  algorithmsScriptUrl?: string;
  algorithmsScriptIntegrity?: string;
}

export interface SettingsPagesConfig {
  display?: { hide?: boolean };
  notifications?: {
    hide?: boolean;
    hidePushNotifications?: boolean;
    hideNewsletter?: boolean;
    hideMarketingMessagesSettingMail?: boolean;
    hideMarketingMessagesSettingPush?: boolean;
    hideOperationalMessagesSettingMail?: boolean;
    hideOperationalMessagesSettingPush?: boolean;
    hideServiceMessagesSettingMail?: boolean;
    hideServiceMessagesSettingPush?: boolean;
    marketingNeedsTrackingApproval?: boolean;
  };
  privacy?: { hide?: boolean; hideRequiredData?: boolean; hideTracking?: boolean };
}

export type TicketColumn =
  'host' | 'contact' | 'customer-name' | 'customer-number' | 'order-number' | 'ticket-number';
