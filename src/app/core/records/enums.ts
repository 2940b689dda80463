/*
 * The closed vocabulary that travels between the app, the back end and the configuration files. A value that isn't
 * listed matches no member.
 *
 * The first page uses most of it. A file is never split between two scripts, so what only later pages use stands beside
 * the records that it belongs to.
 */

export const AuthHeader = { MVAUTHSI: 'MVAUTHSI', MVAUTHSE: 'MVAUTHSE' } as const;
/**
 * The type shares its name with the object, so one import serves as value and as type. It is the
 * union of the object's values, here 'MVAUTHSI' | 'MVAUTHSE', and grows with each entry. Without
 * `as const` above it would widen to `string` and accept anything. The other pairs below work the
 * same way.
 */
export type AuthHeader = (typeof AuthHeader)[keyof typeof AuthHeader];

export const AuthCookie = {
  SECURITY_REMEMBER_ME_COOKIE: 'SECURITY_REMEMBER_ME_COOKIE',
  MARVAL_COOKIE: 'MARVAL_COOKIE',
} as const;
export type AuthCookie = (typeof AuthCookie)[keyof typeof AuthCookie];

/** Where the dictionaries keep the texts of error codes. */
export const ErrorContext = {
  GENERIC: 'generic.error.',
  REFERRAL: 'referral.error.',
  SPECIALCODE: 'specialcode.error.',
  SEATPLAN: 'seatplan.error.',
  PAYMENT: 'payment.error.',
  LOGIN: 'auth.login.error.',
  PROFILE: 'user.profile.error.',
  PACKAGE_RESERVATION: 'package.reservation.error.',
  CART: 'cart-configuration.errors.server.',
  SUBSCRIPTION: 'subscription.failReason.',
  CONTACT: 'contact.error.',
  CONTRIBUTION: 'contribution-option.error.',
} as const;
/**
 * Every value ends with a dot, so a code can follow directly: 'payment.error.' and a code X give
 * 'payment.error.X'. A new entry without the dot would run into its code.
 */
export type ErrorContext = (typeof ErrorContext)[keyof typeof ErrorContext];

// Content tiles and catalogue

export const ActionType = {
  NoAction: 'NOACTION',
  EventAction: 'EVENTACTION',
  FavouriteAction: 'FAVOURITEACTION',
  PerformanceAction: 'PERFORMANCEACTION',
  HostAction: 'HOSTACTION',
  QueryItemAction: 'QUERYITEMACTION',
  FlexiAction: 'FLEXIACTION',
  SubscriptionAction: 'SUBSCRIPTIONACTION',
  PackageAction: 'PACKAGEACTION',
  InAppComponent: 'INAPPCOMPONENT',
  CalendarListEventAction: 'CALENDARLISTEVENTACTION',
  ExternalRoute: 'EXTERNALROUTE',
} as const;
/**
 * `NoAction` is a text like the others and therefore truthy. Code that asks whether a tile does
 * something has to compare with it; testing that an action is present isn't enough.
 */
export type ActionType = (typeof ActionType)[keyof typeof ActionType];

/**
 * The values can't be derived from the keys. `FriendList` loses its word boundary in 'FRIENDLIST',
 * while `SubscriptionVisualisation` keeps an underscore.
 */
export const InAppComponentType = {
  FriendList: 'FRIENDLIST',
  FavouriteEvents: 'FAVOURITEEVENTS',
  FavouriteArtists: 'FAVOURITEARTISTS',
  SubscriptionVisualisation: 'SUBSCRIPTION_VISUALISATION',
} as const;
export type InAppComponentType = (typeof InAppComponentType)[keyof typeof InAppComponentType];

/**
 * Key and value are the same here, in mixed case. The entries are spread into
 * `ContentComponentType` below, so a new one becomes valid there too.
 */
export const EventItemComponentType = {
  EventItemTextInside: 'EventItemTextInside',
  EventItemTextOutside: 'EventItemTextOutside',
  EventItemFullSize: 'EventItemFullSize',
  EventItemTextOver: 'EventItemTextOver',
  EventItemGlimmer: 'EventItemGlimmer',
} as const;
export type EventItemComponentType = (typeof EventItemComponentType)[keyof typeof EventItemComponentType];

export const HostItemComponentType = {
  HostItemTextInside: 'HostItemTextInside',
  HostItemTextOutside: 'HostItemTextOutside',
} as const;
export type HostItemComponentType = (typeof HostItemComponentType)[keyof typeof HostItemComponentType];

/**
 * The keys carry a prefix that the values lack: `QueryItemHalf` is 'HALF'. The prefix matters when
 * the lists are merged below, because `TextOutside` alone would say nothing about which kind of
 * tile it belongs to.
 */
export const QueryItemDisplayType = {
  QueryItemFull: 'FULL',
  QueryItemHalf: 'HALF',
  QueryItemArticle: 'ARTICLE',
  QueryItemHostCard: 'HOSTCARD',
  QueryItemTextOver: 'TEXTOVER',
  QueryItemTextOutside: 'TEXTOUTSIDE',
  QueryItemStacked: 'STACKED',
  QueryItemSalutation: 'SALUTATION',
  QueryItemText: 'TEXT',
} as const;
export type QueryItemDisplayType = (typeof QueryItemDisplayType)[keyof typeof QueryItemDisplayType];

/**
 * These values repeat their keys, prefix included, unlike those of `QueryItemDisplayType`. A
 * comparison with a bare 'Glimmer' matches nothing.
 */
export const CalendarListEventItemType = {
  CalendarListEventItemGlimmer: 'CalendarListEventItemGlimmer',
  CalendarListEventItemKwr: 'CalendarListEventItemKwr',
  CalendarListEventItemDvk: 'CalendarListEventItemDvk',
  CalendarListEventItemPnz: 'CalendarListEventItemPnz',
  CalendarListEventItemHollin: 'CalendarListEventItemHollin',
} as const;
export type CalendarListEventItemType =
  (typeof CalendarListEventItemType)[keyof typeof CalendarListEventItemType];

/** Every tile component that a content-item configuration can name. */
export const ContentComponentType = {
  ...EventItemComponentType,
  ...HostItemComponentType,
  ...QueryItemDisplayType,
  ...CalendarListEventItemType,
} as const;
/**
 * A union of 21 values: 5 for events, 2 for hosts, 9 for query items and 5 for calendar lists. In
 * the object above, a later spread silently replaces an earlier entry with the same key, so keys
 * must stay distinct across all four lists.
 */
export type ContentComponentType = (typeof ContentComponentType)[keyof typeof ContentComponentType];

/**
 * Two values drop the "Item" of their key and two keep it: `EventItem` is 'event', but `QueryItem`
 * is 'queryItem'. Letter case counts as well.
 */
export const ContentItemTypes = {
  HostItem: 'host',
  EventItem: 'event',
  QueryItem: 'queryItem',
  CalendarListEventItem: 'calendarListEventItem',
} as const;
export type ContentItemTypes = (typeof ContentItemTypes)[keyof typeof ContentItemTypes];

/**
 * 'TOP' is also the beginning of 'TOP_SIMPLE', so compare whole values; a test with `startsWith`
 * would take one for the other.
 */
export const GroupHeaderDisplayType = { Left: 'LEFT', Top: 'TOP', TopSimple: 'TOP_SIMPLE' } as const;
export type GroupHeaderDisplayType = (typeof GroupHeaderDisplayType)[keyof typeof GroupHeaderDisplayType];

export const CalendarFilterCategory = {
  Host: 'HOST',
  Promotion: 'PROMOTION',
  EventName: 'EVENT_NAME',
  Tag: 'TAG',
} as const;
export type CalendarFilterCategory = (typeof CalendarFilterCategory)[keyof typeof CalendarFilterCategory];

export const DateContext = { CALENDAR: 'CALENDAR', SEARCH: 'SEARCH' } as const;
export type DateContext = (typeof DateContext)[keyof typeof DateContext];

/** LOW is almost full, FULL sold out. */
export const SeatState = { ENOUGH: 'ENOUGH', LOW: 'LOW', FULL: 'FULL', IRRELEVANT: 'IRRELEVANT' } as const;
/**
 * The values have no usable order. As texts they sort ENOUGH, FULL, IRRELEVANT, LOW, so "less
 * than" says nothing about free seats; only equality does.
 */
export type SeatState = (typeof SeatState)[keyof typeof SeatState];

export const LinkType = { URL: 'URL', IDAGIO: 'IDAGIO' } as const;
export type LinkType = (typeof LinkType)[keyof typeof LinkType];

export const EEventProgramType = { Issuu: 'ISSUU' } as const;
/**
 * With a single entry the union is just the literal 'ISSUU'. A second entry widens it, and code
 * that took the type for one fixed value then has to tell them apart.
 */
export type EEventProgramType = (typeof EEventProgramType)[keyof typeof EEventProgramType];

export const PerformanceComponents = {
  IMAGES: 'IMAGES',
  OVERVIEW: 'OVERVIEW',
  PACKAGES: 'PACKAGES',
  DATES_CONTAINER: 'DATES_CONTAINER',
  PRICELIST: 'PRICELIST',
  CAST: 'CAST',
  PRESSREVIEW: 'PRESSREVIEW',
  RATING: 'RATING',
  LINKED_EVENTS: 'LINKED_EVENTS',
  MAP: 'MAP',
  PERFORMANCE_COMMENT: 'PERFORMANCE_COMMENT',
  PLAYLIST: 'PLAYLIST',
  SHARE: 'SHARE',
} as const;
export type PerformanceComponents = (typeof PerformanceComponents)[keyof typeof PerformanceComponents];

export const EAttendingType = { General: 'GENERAL', Friends: 'FRIENDS' } as const;
export type EAttendingType = (typeof EAttendingType)[keyof typeof EAttendingType];

/** ISO weekday numbers. */
export const FirstWeekday = { MONDAY: 1, SUNDAY: 7 } as const;
/**
 * The type is 1 | 7, not any number. JavaScript's own `getDay()` counts Sunday as 0, which has to
 * become 7 before it is compared with these.
 */
export type FirstWeekday = (typeof FirstWeekday)[keyof typeof FirstWeekday];

// Customers, memberships and payment

export const SpecialSubscription = {
  RequiredSubscription: 'REQUIRED_SUBSCRIPTION',
  PresaleSubscription: 'PRESALE_SUBSCRIPTION',
} as const;
export type SpecialSubscription = (typeof SpecialSubscription)[keyof typeof SpecialSubscription];

/** CANCELED has one L here and two in a lottery entry's status. */
export const SubscriptionMembershipState = {
  PENDING: 'PENDING',
  PENDING_MANUAL: 'PENDING_MANUAL',
  ACTIVE: 'ACTIVE',
  INACTIVE: 'INACTIVE',
  FAILED: 'FAILED',
  REJECTED: 'REJECTED',
  CANCELED: 'CANCELED',
} as const;
/**
 * Compared by equality, PENDING doesn't cover PENDING_MANUAL. Code that means both has to name
 * both.
 */
export type SubscriptionMembershipState =
  (typeof SubscriptionMembershipState)[keyof typeof SubscriptionMembershipState];

export const SubscriptionSignUpType = {
  PurchaseableThroughEvent: 'PURCHASEABLE_THROUGH_EVENT',
  SignUp: 'SIGN_UP',
} as const;
export type SubscriptionSignUpType = (typeof SubscriptionSignUpType)[keyof typeof SubscriptionSignUpType];

/**
 * `All` is a value of its own and equals none of the single platforms. A filter for 'IOS' has to
 * let 'ALL' through explicitly.
 */
export const PaymentPlatform = { All: 'ALL', Ios: 'IOS', Android: 'ANDROID', Other: 'OTHER' } as const;
export type PaymentPlatform = (typeof PaymentPlatform)[keyof typeof PaymentPlatform];

export const FriendRelation = {
  Approved: 'APPROVED',
  InvitedFriend: 'INVITEDFRIEND',
  InvitedByFriend: 'INVITEDBYFRIEND',
  None: 'NONE',
} as const;
/**
 * `None` is a truthy text too, so a relation that is present needn't mean a link between two
 * customers. The list below leaves it out for that reason: it holds the other three.
 */
export type FriendRelation = (typeof FriendRelation)[keyof typeof FriendRelation];

/** Friends, and the requests in both directions. */
export const FRIEND_RELATIONS: FriendRelation[] = ['APPROVED', 'INVITEDFRIEND', 'INVITEDBYFRIEND'];

export const MessageType = {
  Service: 'SERVICE',
  Marketing: 'MARKETING',
  Support: 'SUPPORT',
  Operational: 'OPERATIONAL',
  UserToUser: 'USERTOUSER',
} as const;
export type MessageType = (typeof MessageType)[keyof typeof MessageType];

/**
 * 'SUPER_ADMIN' contains 'ADMIN', so a search for part of the text finds both roles. Neither
 * includes the other when compared by equality.
 */
export const UserRole = {
  Anonymous: 'ANONYMOUS',
  Registered: 'REGISTERED',
  SuperAdmin: 'SUPER_ADMIN',
  Admin: 'ADMIN',
} as const;
export type UserRole = (typeof UserRole)[keyof typeof UserRole];

export const Salutation = { MS: 'MS', MR: 'MR', MX: 'MX', NONE: 'NONE', COMPANY: 'COMPANY' } as const;
export type Salutation = (typeof Salutation)[keyof typeof Salutation];

export const LegalTextType = {
  TERMS_AND_CONDITIONS: 'TERMS_AND_CONDITIONS',
  PRIVACY_POLICY: 'PRIVACY_POLICY',
} as const;
export type LegalTextType = (typeof LegalTextType)[keyof typeof LegalTextType];

/**
 * `Unknown` is separate from `Denied`: a check for "not allowed" covers both, a check for 'DENIED'
 * only the refusal.
 */
export const PushSetting = { Allowed: 'ALLOWED', Denied: 'DENIED', Unknown: 'UNKNOWN' } as const;
export type PushSetting = (typeof PushSetting)[keyof typeof PushSetting];

export const PartnerStatus = { OK: 'OK', WARNING: 'WARNING', ERROR: 'ERROR' } as const;
export type PartnerStatus = (typeof PartnerStatus)[keyof typeof PartnerStatus];

/**
 * No entry stands for a failure, so a load that fails has to be told by other means than this
 * state.
 */
export const LoadingState = { INIT: 'INIT', LOADING: 'LOADING', LOADED: 'LOADED' } as const;
export type LoadingState = (typeof LoadingState)[keyof typeof LoadingState];

/** The DOM's own numbers for node types. */
export const HtmlNodeType = { ELEMENT_NODE: 1, TEXT_NODE: 3 } as const;
/**
 * The type is 1 | 3. Other nodes, such as comments with the number 8, match neither entry, so a
 * walk through child nodes needs a branch for them.
 */
export type HtmlNodeType = (typeof HtmlNodeType)[keyof typeof HtmlNodeType];
