import type { DateTime } from 'luxon';
import type { PreOrderPrice, PreOrderType } from '../../src/app/core/records/index.ts';
import type { Language, Localized } from './language.ts';
import { inLanguage } from './language.ts';
import { CURRENCY } from './price-lists.ts';

/** Draws the last seats of a date among those who enter between the two moments. */
export interface Lottery {
  opens: DateTime;
  draw: DateTime;
  terms: LotteryTerms;
  /** Makes every entry win or lose, a minute after it was made and without waiting for the draw. */
  outcome?: 'won' | 'lost';
}

export const canBeEntered = ({ opens, draw }: Lottery, now = Date.now()): boolean =>
  opens.toMillis() <= now && now <= draw.toMillis();

export type LotteryPrice = Pick<PreOrderPrice, 'price' | 'fee' | 'feeInclusive'> & { label: Localized };
export type LotteryTerms = Omit<PreOrderType, 'prices'> & { prices: LotteryPrice[] };

export const usualTerms: LotteryTerms = {
  id: 1,
  maxTickets: 4,
  maxActivePreOrders: 6,
  prices: [
    { label: { de: 'Losglück', en: 'Lucky price' }, price: 19, fee: 1.5, feeInclusive: true },
    { label: { de: 'Losglück unter 27', en: 'Lucky price under 27' }, price: 10 },
  ],
};

/** For those who are in few other lotteries. */
export const rareTerms: LotteryTerms = { ...usualTerms, id: 2, maxTickets: 2, maxActivePreOrders: 2 };

/** For seats in either part of the house. The fee comes on top. */
export const termsByArea: LotteryTerms = {
  ...usualTerms,
  id: 3,
  prices: [
    { label: { de: 'Parkett', en: 'Stalls' }, price: 15, fee: 1.5 },
    { label: { de: 'Galerie', en: 'Gallery' }, price: 15, fee: 1.5 },
  ],
};

export const toPreOrderType = ({ prices, ...terms }: LotteryTerms, language: Language): PreOrderType => ({
  ...terms,
  prices: prices.map((price) => toPreOrderPrice(price, language)),
});

export const toPreOrderPrice = (price: LotteryPrice, language: Language): PreOrderPrice => ({
  ...price,
  label: inLanguage(price.label, language),
  currency: CURRENCY,
});
