import type { OrderId, Package, PaymentInfo } from '@app/core/records';

/** The analytics services take texts up to this length. */
const MAX_TEXT_LENGTH = 40;

export function truncateTrackingText(text: string | undefined): string | undefined {
  return text?.slice(0, MAX_TEXT_LENGTH);
}

export function fileNameOf(url: string | undefined): string | undefined {
  return url ? url.slice(url.lastIndexOf('/') + 1) : undefined;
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
  { partnerName }: { partnerName?: string },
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
