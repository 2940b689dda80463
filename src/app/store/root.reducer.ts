/*
 * Gathers the reducers of the store into one map, from which the type of the whole state is
 * derived. Once they are combined, an action reaches each reducer, and each sees just its own
 * slice, so a slice that depends on another's events listens for the same action, as the search
 * does when the region changes. The keys are the names under which the slices lie in the store.
 * Feature selectors look them up by that name, such as 'search' or 'saleschannel', so a key that
 * is renamed here alone leaves its selector with `undefined`.
 */
import { appUpdateReducer } from './app-update/app-update.reducer';
import { appReducer } from './app/app.reducer';
import { authReducer } from './auth/auth.reducer';
import { cartReducer } from './cart/cart.reducer';
import { cookiesReducer } from './cookies/cookies.reducer';
import { creditsReducer } from './credits/credits.reducer';
import { deepLinkReducer } from './deep-link/deep-link.reducer';
import { eventItemsReducer } from './event-items/event-items.reducer';
import { favouritesReducer } from './favourites/favourites.reducer';
import { friendsReducer } from './friends/friends.reducer';
import { hostItemsReducer } from './host-items/host-items.reducer';
import { messagesReducer } from './messages/messages.reducer';
import { ordersReducer } from './orders/orders.reducer';
import { packageReservationReducer } from './package-reservation/package-reservation.reducer';
import { packageReducer } from './package/package.reducer';
import { paymentReducer } from './payment/payment.reducer';
import { payoneReducer } from './payone/payone.reducer';
import { performanceAlertReducer } from './performance-alert/performance-alert.reducer';
import { performanceReservationReducer } from './performance-reservation/performance-reservation.reducer';
import { permissionReducer } from './permission/permission.reducer';
import { pricesReducer } from './prices/prices.reducer';
import { progressIndicatorReducer } from './progress-indicator/progress-indicator.reducer';
import { queryItemsReducer } from './query-items/query-items.reducer';
import { quotaReducer } from './quota/quota.reducer';
import { ratingsReducer } from './ratings/ratings.reducer';
import { recommendationsReducer } from './recommendations/recommendations.reducer';
import { referralReducer } from './referral/referral.reducer';
import { regionsReducer } from './regions/regions.reducer';
import { saleschannelReducer } from './saleschannel/saleschannel.reducer';
import { searchReducer } from './search/search.reducer';
import { seatplanReducer } from './seatplan/seatplan.reducer';
import { subscriptionsReducer } from './subscriptions/subscriptions.reducer';
import { userReducer } from './user/user.reducer';
import { voucherPurchaseReducer } from './voucher-purchase/voucher-purchase.reducer';

/** The slices that exist from the start; the lottery adds its own when it is first opened. */
export const rootReducers = {
  eventItems: eventItemsReducer,
  regions: regionsReducer,
  queryItems: queryItemsReducer,
  hostItems: hostItemsReducer,
  seatplan: seatplanReducer,
  cart: cartReducer,
  auth: authReducer,
  cookies: cookiesReducer,
  orders: ordersReducer,
  favourites: favouritesReducer,
  prices: pricesReducer,
  referral: referralReducer,
  search: searchReducer,
  payment: paymentReducer,
  voucherPurchase: voucherPurchaseReducer,
  user: userReducer,
  package: packageReducer,
  packageReservation: packageReservationReducer,
  permission: permissionReducer,
  progressIndicator: progressIndicatorReducer,
  performanceReservation: performanceReservationReducer,
  payone: payoneReducer,
  credits: creditsReducer,
  subscriptions: subscriptionsReducer,
  friends: friendsReducer,
  saleschannel: saleschannelReducer,
  ratings: ratingsReducer,
  deepLink: deepLinkReducer,
  performanceAlert: performanceAlertReducer,
  app: appReducer,
  quota: quotaReducer,
  messages: messagesReducer,
  recommendations: recommendationsReducer,
  appUpdate: appUpdateReducer,
};

/**
 * Takes each slice's type from what its reducer returns, so a reducer added to the map above
 * appears here without further work, and a changed state interface carries through to code that
 * reads the store. A slice that is registered later is not part of this type, so code that reads
 * one needs a type of its own for it.
 */
export type RootState = { [Slice in keyof typeof rootReducers]: ReturnType<(typeof rootReducers)[Slice]> };
