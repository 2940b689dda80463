/*
 * Reports the course of a payment: page shown, order finished, booking failed or given up. The
 * show and finished rows describe either the package or the single event, as packageOf decides,
 * and stay silent when the payment has no event. The error and abort rows work from the state of
 * the order process instead and look the event up in the store by its id. The abort row also needs
 * a url and sends the fail reason as JSON text.
 */
import type { EventId, OrderProcessState, PaymentInfo, PerformanceId } from '@app/core/records';
import { CartType } from '@app/core/records';
import { EventItemsSelectors } from '@app/store/event-items/event-items.selectors';
import { PackageSelectors } from '@app/store/package/package.selectors';
import { PaymentActions } from '@app/store/payment/payment.actions';
import { CommerceEventName } from '@app/store/tracking/commerce-event-name';
import { SocialAnalyticsEventName } from '@app/store/tracking/social-analytics-event-name';
import { toBoth, toBranch, toCleverTap, toFacebook } from './tracking-events';
import {
  eventTrackingParams,
  facebookContentParams,
  packageTrackingInfo,
  preOrderTrackingParams,
  promotionTrackingParams,
  purchaseTrackingRecord,
  withoutAbsent,
} from './tracking-records';
import type { TrackingContext, TrackingRow } from './tracking-table';
import { track } from './tracking-table';

const { EVENT_NAME_INITIATED_CHECKOUT, EVENT_NAME_PURCHASED, EVENT_PARAM_CURRENCY, EVENT_PARAM_NUM_ITEMS } =
  SocialAnalyticsEventName;

export const PaymentTrackingEffects: TrackingRow[] = [
  track(PaymentActions.show, ({ paymentInfo }, context) => {
    if (!paymentInfo?.eventInfo) return [];
    const { eventInfo, preOrder, numberOfTickets, reservation } = paymentInfo;
    // An undefined from packageOf selects the single event. Later spreads win, so here the event's
    // own fields override those that the pre-order brings along.
    const { trackingInfo, fbTrackingInfo } = packageOf(paymentInfo, context) ?? {
      trackingInfo: { ...preOrderTrackingParams(preOrder), ...eventTrackingParams(eventInfo) },
      fbTrackingInfo: aboutEvent(paymentInfo),
    };
    return [
      ...toBoth('Show Paymentpage', {
        ...trackingInfo,
        seats: numberOfTickets,
        amount: reservation?.executedShoppingCartAmount || undefined,
      }),
      toFacebook(EVENT_NAME_INITIATED_CHECKOUT, {
        ...fbTrackingInfo,
        [EVENT_PARAM_NUM_ITEMS]: numberOfTickets,
      }),
    ];
  }),
  track(PaymentActions.finished, ({ orderId, paymentInfo }, context) => {
    if (!paymentInfo?.eventInfo) return [];
    const { eventInfo, preOrder, currency, reservation } = paymentInfo;
    const amount = reservation.executedShoppingCartAmount;
    // The spreads stand the other way round than in the show row: the pre-order wins, so an entry
    // for event 9 is charged under 9 even if the payment's event has id 1.
    const { trackingInfo, fbTrackingInfo } = packageOf(paymentInfo, context) ?? {
      trackingInfo: { ...eventTrackingParams(eventInfo), ...preOrderTrackingParams(preOrder) },
      fbTrackingInfo: aboutEvent(paymentInfo),
    };
    // Without reservation items this is undefined, and withoutAbsent then leaves both promotion
    // keys out. An amount of 0 is kept, since null and undefined alone count as absent.
    const promotions = reservation.reservationItems && promotionTrackingParams(reservation.reservationItems);
    // CleverTap gets this record as it is and Branch gets it as customData. purchaseTrackingRecord
    // also takes the affiliation from its partnerName, which a package record does not have.
    const charged = withoutAbsent({
      ...trackingInfo,
      promotionId: promotions?.promotionIds,
      promotionLabel: promotions?.promotionLabels,
      amount,
      orderId,
    });
    return [
      toCleverTap('Charged', charged),
      toBranch(CommerceEventName.PURCHASE, {
        ...purchaseTrackingRecord(charged, paymentInfo, amount, orderId),
        customData: charged,
      }),
      toFacebook(
        EVENT_NAME_PURCHASED,
        { ...fbTrackingInfo, [EVENT_PARAM_CURRENCY]: currency, orderId },
        amount,
      ),
    ];
  }),
  track(PaymentActions.error, ({ orderProcessState, ...booking }, context) =>
    orderProcessState
      ? toBoth('Booking Error', {
          ...aboutOrder(orderProcessState, booking, context),
          failReason: orderProcessState.failReason,
        })
      : [],
  ),
  track(PaymentActions.aborted, ({ orderProcessState, url, ...booking }, context) =>
    orderProcessState && url
      ? toBoth('Payment Manually Aborted', {
          ...aboutOrder(orderProcessState, booking, context),
          url,
          failReason: orderProcessState.failReason && JSON.stringify(orderProcessState.failReason),
        })
      : [],
  ),
];

/** Undefined for single tickets. */
function packageOf({ reservation }: PaymentInfo, { read }: TrackingContext) {
  const { bookingType, packageId } = reservation ?? {};
  if (bookingType !== CartType.PACKAGE || !packageId) return undefined;
  // If the read gives no package, the result is two empty records and not undefined, so the
  // callers do not fall back to the single event.
  return packageTrackingInfo(read(PackageSelectors.selectPackage(packageId)));
}

const aboutEvent = ({ eventInfo }: PaymentInfo) => ({
  ...facebookContentParams(eventInfo && [eventInfo]),
  ...eventTrackingParams(eventInfo),
});

function aboutOrder(
  { currentProcessStep, currentProcessStepStatus }: OrderProcessState,
  { eventId, performanceId }: { eventId?: EventId; performanceId?: PerformanceId },
  { read }: TrackingContext,
) {
  // Without an event the record holds the process step and status alone, as eventTrackingParams
  // then gives an empty record.
  const eventItem = eventId ? read(EventItemsSelectors.selectEventItem(eventId)) : undefined;
  return {
    ...eventTrackingParams(eventItem, performanceId),
    orderProcessStep: currentProcessStep,
    orderProcessStatus: currentProcessStepStatus,
  };
}
