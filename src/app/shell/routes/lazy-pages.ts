/* Where the pages come from. Each is fetched with the first address that shows it. */

export const categoryListPageModule = async () =>
  (await import('@app/content/category-list/category-list-page.module')).CategoryListPageModule;
/**
 * The import sits inside the function, so that the bundler can split the page off. A static import
 * of the same module in code loaded at the start would undo that.
 */
export const communityPageModule = async () =>
  (await import('@app/content/community/community-page.module')).CommunityPageModule;
/**
 * Gives a component, so its route needs loadComponent. The loaders that give a module belong to
 * loadChildren, as the module brings routes of its own.
 */
export const genericInfoPage = async () =>
  (await import('@app/content/generic-info/generic-info.page')).GenericInfoPage;
export const hostContainerPageModule = async () =>
  (await import('@app/content/host-container/host-container-page.module')).HostContainerPageModule;
export const hostDetailPageModule = async () =>
  (await import('@app/content/host-detail/host-detail-page.module')).HostDetailPageModule;
/**
 * Serves "hosts" and "hosts/:queryItemId", so the page may find no queryItemId.
 */
export const hostListPageModule = async () =>
  (await import('@app/content/host-list/host-list-page.module')).HostListPageModule;
export const hostsMapPageModule = async () =>
  (await import('@app/content/hosts-map/hosts-map-page.module')).HostsMapPageModule;
/**
 * Opens outside the tabs. The router needs the module's routes to match the address, so the module
 * is fetched even when DeadEndService then refuses the id.
 */
export const queryItemLandingPageModule = async () =>
  (await import('@app/content/query-item-landing/query-item-landing-page.module')).QueryItemLandingPageModule;
export const searchPageModule = async () =>
  (await import('@app/content/search/search-page.module')).SearchPageModule;

export const calendarListTabPage = async () =>
  (await import('@app/catalogue/calendar-list-tab/calendar-list-tab.page')).CalendarListTabPage;
export const calendarListPage = async () =>
  (await import('@app/catalogue/calendar-list/calendar-list.page')).CalendarListPage;
export const calendarPageModule = async () =>
  (await import('@app/catalogue/calendar/calendar-page.module')).CalendarPageModule;
/**
 * Serves "events" with and without a queryItemId.
 */
export const eventListPage = async () =>
  (await import('@app/content/event-list/event-list.page')).EventListPage;
export const favouritesListPage = async () =>
  (await import('@app/catalogue/favourites-list/favourites-list.page')).FavouritesListPage;

/**
 * Of its three ids, only the performanceId may contain letters; the other two must be whole
 * numbers other than 0.
 */
export const eventPackagePage = async () =>
  (await import('@app/event/event-package/event-package.page')).EventPackagePage;
export const ratingFormPage = async () =>
  (await import('@app/event/rating-form/rating-form.page')).RatingFormPage;
export const ratingPage = async () => (await import('@app/event/rating/rating.page')).RatingPage;

/**
 * Opens outside the tabs, as in "/reservation/seatplan/5/7". The eventId and performanceId come
 * from the module's own routes and are checked like those of other pages.
 */
export const reservationModule = async () =>
  (await import('@app/seatplan/reservation.module')).ReservationModule;

/**
 * The guard runs before this component is fetched, so a visitor who is turned away does not load
 * it.
 */
export const cartConfigurationPage = async () =>
  (await import('@app/checkout/cart-configuration/cart-configuration.page')).CartConfigurationPage;
/**
 * Open to visitors, unlike the page for redeeming below.
 */
export const creditPurchasePageModule = async () =>
  (await import('@app/checkout/credit-purchase/credit-purchase-page.module')).CreditPurchasePageModule;
export const creditRedeemPageModule = async () =>
  (await import('@app/checkout/credit-redeem/credit-redeem-page.module')).CreditRedeemPageModule;

export const contributionOptionModule = async () =>
  (await import('@app/payment/contribution-options/contribution-option.module')).ContributionOptionModule;
/**
 * Used at the root, where the guard of the parent "payment" covers it, and inside the tabs, where
 * the route has its own.
 */
export const paymentInfoPage = async () =>
  (await import('@app/payment/payment-info/payment-info.page')).PaymentInfoPage;

/**
 * The pattern for payment pages in DeadEndService fits "finishedorder-subscription" too, since the
 * hyphen ends the word. A provider's link without a page therefore stays silent here as well.
 */
export const finishedOrderSubscriptionPageModule = async () =>
  (await import('@app/orders/finished-order-subscription/finished-order-subscription-page.module'))
    .FinishedOrderSubscriptionPageModule;
/**
 * Has no guard. DeadEndService counts it among the pages to which providers lead back.
 */
export const finishedOrderPage = async () =>
  (await import('@app/orders/finished-order/finished-order.page')).FinishedOrderPage;
export const myEventsPageModule = async () =>
  (await import('@app/orders/my-events/my-events-page.module')).MyEventsPageModule;
export const orderOverviewPageModule = async () =>
  (await import('@app/orders/order-overview/order-overview-page.module')).OrderOverviewPageModule;
/**
 * Not used by the child routes when an edition brings its own TicketDetailsPage.
 */
export const ticketDetailsModule = async () =>
  (await import('@app/orders/ticket-details/ticket-details.module')).TicketDetailsModule;

/**
 * The parameter is called "id", so DeadEndService accepts 0 here.
 */
export const packageInfoPageModule = async () =>
  (await import('@app/packages/package-info/package-info-page.module')).PackageInfoPageModule;
export const packageListPageModule = async () =>
  (await import('@app/packages/package-list/package-list-page.module')).PackageListPageModule;
export const packageReservationContainerPageModule = async () =>
  (await import('@app/packages/package-reservation-container/package-reservation-container-page.module'))
    .PackageReservationContainerPageModule;

/**
 * Used at the root and in every tab. The bare "/subscription-info" is a dead end, while
 * "subscription-info/event/6" inside a tab shows the page.
 */
export const subscriptionInfoPageModule = async () =>
  (await import('@app/memberships/subscription-info/subscription-info-page.module'))
    .SubscriptionInfoPageModule;
export const subscriptionOptionsPageModule = async () =>
  (await import('@app/memberships/subscription-options/subscription-options-page.module'))
    .SubscriptionOptionsPageModule;
export const subscriptionSignUpLandingModule = async () =>
  (await import('@app/memberships/subscription-sign-up-landing/subscription-sign-up-landing.module'))
    .SubscriptionSignUpLandingModule;
/**
 * Guarded both at the root and in the tabs. The guard is a canActivate, which runs after matching,
 * so it does not keep the module from being fetched.
 */
export const subscriptionSignUpPageModule = async () =>
  (await import('@app/memberships/subscription-sign-up/subscription-sign-up-page.module'))
    .SubscriptionSignUpPageModule;

/**
 * The same module serves "/app/lottery" inside the app container and "/lottery" outside it, so
 * links within it have to work under both.
 */
export const lotteryFeatureModule = async () =>
  (await import('@app/lottery/lottery-feature.module')).LotteryFeatureModule;

export const friendProfilePageModule = async () =>
  (await import('@app/community/friend-profile/friend-profile-page.module')).FriendProfilePageModule;
export const friendWishlistPageModule = async () =>
  (await import('@app/community/friend-wishlist/friend-wishlist-page.module')).FriendWishlistPageModule;
/**
 * A messageId of 0 is accepted, unlike most other ids.
 */
export const messageDetailsPageModule = async () =>
  (await import('@app/community/message-details/message-details-page.module')).MessageDetailsPageModule;
export const messagesPageModule = async () =>
  (await import('@app/community/messages/messages-page.module')).MessagesPageModule;
/**
 * Open to visitors, whereas the referral page below needs a signed-in user.
 */
export const referralLandingPage = async () =>
  (await import('@app/community/referral-landing/referral-landing.page')).ReferralLandingPage;
export const referralPage = async () => (await import('@app/community/referral/referral.page')).ReferralPage;

export const faqComponent = async () => (await import('@app/account/faq/faq.component')).FaqComponent;
/**
 * Serves both "gtc" and "privacy"; the legalTextType in the route's data tells the two apart.
 */
export const legalTextComponent = async () =>
  (await import('@app/account/legal-text/legal-text.component')).LegalTextComponent;
/**
 * Needs a signed-in user, while the three settings pages below open for visitors too.
 */
export const profilePageModule = async () =>
  (await import('@app/account/profile/profile-page.module')).ProfilePageModule;
export const userDisplaySettingsPage = async () =>
  (await import('@app/account/user-display-settings/user-display-settings.page')).UserDisplaySettingsPage;
export const userNotificationSettingsPage = async () =>
  (await import('@app/account/user-notification-settings/user-notification-settings.page'))
    .UserNotificationSettingsPage;
export const userPrivacySettingsPage = async () =>
  (await import('@app/account/user-privacy-settings/user-privacy-settings.page')).UserPrivacySettingsPage;
export const userPagePageModule = async () =>
  (await import('@app/account/user/user-page-page.module')).UserPagePageModule;

export const videoPageComponent = async () =>
  (await import('@app/shared/media/video-page/video-page.component')).VideoPageComponent;

/**
 * Opens outside the tabs, at "/qr-scanner".
 */
export const qrScannerPageModule = async () =>
  (await import('../qr-scanner/qr-scanner-page.module')).QrScannerPageModule;
/**
 * The fallback for "intro"; an edition's IntroPage takes its place, and this one is then not
 * fetched for that address.
 */
export const defaultIntroPage = async () =>
  (await import('../onboarding/default-intro.page')).DefaultIntroPage;
