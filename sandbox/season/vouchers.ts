import type { VoucherType } from '../../src/app/core/records/index.ts';
import type { Localized } from './language.ts';
import { CURRENCY } from './price-lists.ts';

export interface VoucherOffer extends Omit<VoucherType, 'label'> {
  label: Localized;
  /** The only edition that sells the voucher, if not all do. */
  edition?: string;
}

/** The occasions for a gift. They differ in nothing but what is printed on the voucher: each is good for any ticket. */
export const voucherOffers: VoucherOffer[] = [
  {
    id: 51,
    label: { de: 'Geschenk, einfach so', en: 'A present, just because' },
    currency: CURRENCY,
  },
  {
    id: 52,
    label: { de: 'Geschenk zum Geburtstag', en: 'A birthday present' },
    currency: CURRENCY,
    edition: 'lk',
  },
];

/** In euros. Whoever has more to give buys several. */
export const LARGEST_VOUCHER = 1000;
