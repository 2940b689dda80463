import type { PaymentInfo } from '../payment';

/**
 * What a cart is for: a performance's id, or something else. Several payments may be open at once, and each page keeps to
 * its own cart. Vouchers and donations share a page, since they have the same address.
 */
export const purposeOf = ({ eventInfo, reservation }: PaymentInfo): string =>
  reservation.packageId
    ? `package ${reservation.packageId}`
    : (eventInfo?.selectedPerformance?.id ?? 'no event');
