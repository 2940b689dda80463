/** The names under which values stay on the device between two runs. */
export const StorageKey = Object.freeze({
  KEY_COOKIES: 'cookies',
  KEY_USER: 'user',
  KEY_SELECTED_REGION: 'selectedRegion',
  /** The id of the region that the back end was last known to hold. */
  KEY_KNOWN_REGION: 'knownRegion',
  KEY_AVAILABLE_REGIONS: 'availableRegions',
  KEY_SEARCH_RESULTS: 'searchResults',
  KEY_ARCHIVE_ORDERITEMLIST: 'archiveOrderItemListv2',
  KEY_CURRENT_ORDERITEMLIST: 'currentOrderItemList',
  /** The click on an invitation that may still bring its credit. */
  KEY_REFERRAL_LINK_CLICK: 'referralLinkClickId',
  KEY_TOKEN_CLIENT_TOKEN: 'tokenClientToken',
  KEY_TOKEN_EMAIL: 'tokenEmail',
  KEY_TOKEN_STATE: 'tokenState',
  KEY_CURRENT_VIEW: 'currentView',
  KEY_CURRENT_VIEW_DATA: 'currentViewData',
  KEY_NO_PACKAGE_PROMPTS: 'noPackagePrompts',
  KEY_ORDER_REMINDER: 'orderReminder',
  KEY_LANGUAGE: 'userSetLanguage',
  KEY_IN_APP_REVIEW: 'inAppReview',
  KEY_APP_TRACKING_TRANSPARENCY: 'alreadyAskedForAppTracking',
  KEY_LOCAL_NOTIFICATION: 'localNotification',
  KEY_NEVER_ASK_FOR_PUSH: 'neverAskForPush',
  KEY_QUEUEIT_STATE: 'queueItStatev2',
  KEY_SETTINGS_DISPLAY_CALENDAR_DEFAULT_VIEW: 'settingsDisplayCalendarDefaultView',
  KEY_SETTINGS_DISPLAY_CALENDAR_SHOW_EVENT_INFO: 'settingsDisplayCalendarShowEventInfo',
});
