import type { EventItem, OrderId, Package, PaymentInfo, PerformanceId, PreOrder } from '@app/core/records';
import { SocialAnalyticsEventName } from '@app/store/tracking/social-analytics-event-name';
import type { TrackingParameters } from './tracking-events';

/** The analytics services take texts up to this length. */
const MAX_TEXT_LENGTH = 40;

function truncateTrackingText(text: string | undefined): string | undefined {
  return text?.slice(0, MAX_TEXT_LENGTH);
}

function fileNameOf(url: string | undefined): string | undefined {
  return url ? url.slice(url.lastIndexOf('/') + 1) : undefined;
}

/** Records are laid over each other, where an absent value must not hide a present one. */
export function withoutAbsent(parameters: TrackingParameters): TrackingParameters {
  return Object.fromEntries(Object.entries(parameters).filter(([, value]) => value != null));
}

/** An event at one of its dates; by default at the selected one. */
export function eventTrackingParams(event?: EventItem, performanceId?: PerformanceId): TrackingParameters {
  if (!event) return {};
  const { basicEventInfo: info, additionalEventInfo, selectedPerformance, relevantPerformances } = event;
  const performance = relevantPerformances?.find(({ id }) => id === performanceId) ?? selectedPerformance;
  return withoutAbsent({
    eventId: event.id,
    ...(info && {
      eventName: truncateTrackingText(info.name),
      host: truncateTrackingText(info.hostName),
      city: truncateTrackingText(info.cityName),
      partnerId: info.partnerId,
      partnerName: info.partnerName,
      fullImage: fileNameOf(info.full?.src),
      thumbNail: fileNameOf(info.thumb?.src),
    }),
    performanceId: performance?.id,
    date: performance?.date && new Date(performance.date),
    tags: truncateTrackingText(additionalEventInfo?.tags?.map(({ tag, label }) => tag ?? label).join()),
  });
}

/** Events as Facebook's analytics knows them. */
export function facebookContentParams(events: EventItem[] = []): TrackingParameters {
  const { EVENT_PARAM_CONTENT_TYPE, EVENT_PARAM_CONTENT_ID, EVENT_PARAM_DESCRIPTION } =
    SocialAnalyticsEventName;
  if (events.length === 0) return {};
  if (events.length > 1) {
    return {
      [EVENT_PARAM_CONTENT_TYPE]: 'product_group',
      [EVENT_PARAM_CONTENT_ID]: events.map(({ id }) => id),
    };
  }
  const [{ id, basicEventInfo }] = events;
  return withoutAbsent({
    [EVENT_PARAM_CONTENT_TYPE]: 'product',
    [EVENT_PARAM_CONTENT_ID]: id,
    [EVENT_PARAM_DESCRIPTION]: truncateTrackingText(basicEventInfo?.name),
  });
}

/** An entry in a ticket lottery. */
export function preOrderTrackingParams(preOrder?: PreOrder): TrackingParameters {
  if (!preOrder) return {};
  const { comment, numberOfADANonWheelchairSeats, numberOfWheelchairSeats } =
    preOrder.accessibilityRequest ?? {};
  return withoutAbsent({
    ...(preOrder.event && { ...eventTrackingParams(preOrder.event), eventId: preOrder.eventId }),
    preOrderId: preOrder.id,
    preOrderTypeId: preOrder.preOrderTypeId,
    status: preOrder.status,
    expired: preOrder.expired,
    hasAccessibilityRequest: !!(comment || numberOfADANonWheelchairSeats || numberOfWheelchairSeats),
    numberOfPreOrderItems: preOrder.items?.length ?? 0,
    automaticPayment: !!preOrder.providedCreditCard,
  });
}

interface Promoted {
  promotionId?: number | null;
  promotionLabel?: string | null;
  seatReservations?: Iterable<Promoted>;
}

/** The promotions of a cart and its seats, each once. The ids stand in dashes, so that a search finds "-5-" but not 57. */
export function promotionTrackingParams(items: Promoted[]): {
  promotionIds: string;
  promotionLabels: string;
} {
  const promoted = items.flatMap((item) => [item, ...(item.seatReservations ?? [])]);
  const ids = new Set(promoted.map(({ promotionId }) => promotionId).filter(Boolean));
  const labels = new Set(promoted.map(({ promotionLabel }) => promotionLabel).filter(Boolean));
  return { promotionIds: `-${[...ids].join('-,-')}-`, promotionLabels: [...labels].join() };
}

interface PackageRecord {
  PackageId?: Package['id'];
  PackageTitle?: string;
  PackageSubtitle?: string;
}

/** One record for CleverTap and one for Facebook's analytics; each adds fields of its own. */
export function packageTrackingInfo(packageOnSale: Package | undefined): {
  trackingInfo: PackageRecord;
  fbTrackingInfo: PackageRecord;
} {
  const record: PackageRecord = packageOnSale
    ? {
        PackageId: packageOnSale.id,
        PackageTitle: packageOnSale.title,
        PackageSubtitle: packageOnSale.subtitle,
      }
    : {};
  return { trackingInfo: record, fbTrackingInfo: { ...record } };
}

/** A finished order, as Branch wants to hear of a purchase. */
export function purchaseTrackingRecord(
  { partnerName }: TrackingParameters,
  paymentInfo: Pick<PaymentInfo, 'currency'> & Partial<Pick<PaymentInfo, 'reservation'>>,
  amount: number,
  orderId: OrderId,
) {
  const { currency, reservation } = paymentInfo;
  return {
    revenue: amount,
    currency,
    transactionID: String(orderId),
    affiliation: partnerName,
    ...(reservation?.promotionLabel && { coupon: reservation.promotionLabel }),
    ...(reservation && { tax: reservation.executedCartTax }),
  };
}
