/** The record types that label the back end's requests, and "json" for calls that bear the plain label. */
export type MediaTypeName =
  | 'json'
  | 'user'
  | 'cookie'
  | 'usersocial'
  | 'tokenstate'
  | 'customer'
  | 'singleimageupload'
  | 'privacy'
  | 'device'
  | 'termsandconditions'
  | 'privacypolicy'
  | 'faq'
  | 'performance'
  | 'appticketprice'
  | 'rating'
  | 'rating-list'
  | 'performancealert'
  | 'performancereservation'
  | 'seatplan'
  | 'packagereservation'
  | 'specialcode'
  | 'voucherreservationitem'
  | 'payment'
  | 'paymentconfirmation'
  | 'startorderrequest'
  | 'creditcardinfo'
  | 'creditcardinfo-list'
  | 'creditcard-setup'
  | 'reservationitem-list'
  | 'subscription'
  | 'deeplink'
  | 'deeplink-click'
  | 'referral-operation';

/** Request headers that say which record a call carries. GET and DELETE calls bear the label too. */
export function contentType(name: MediaTypeName): { 'Content-Type': string } {
  return { 'Content-Type': name === 'json' ? 'application/json' : `application/vnd.zbq.${name}.v1+json` };
}
