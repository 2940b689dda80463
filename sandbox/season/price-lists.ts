import type { PriceGroupId, SubscriptionId } from '../../src/app/core/records/index.ts';
import type { Localized } from './language.ts';
import { membership } from './memberships.ts';
import type { Genre } from './works/index.ts';

export const CURRENCY = 'EUR';

/**
 * Works out prices from the house's regular ones: euros, from the best seats to the last row. A shorter list is for the
 * best seats only.
 */
export type Pricing = (regular: number[], genre: Genre) => number[];

export const half: Pricing = (regular) => regular.map((price) => price / 2);

/** One of the prices among which buyers can choose, on every seat outside the quotas. */
export interface PriceList {
  id: PriceGroupId;
  name: Localized;
  comment?: Localized;
  prices: Pricing;
  /** What the ticket reminds its holder of. */
  reminder?: Localized;
  /** The membership whose members alone see these prices. */
  onlyFor?: SubscriptionId;
}

export const regularPrices: PriceList = {
  id: 1,
  name: { de: 'Normalpreis', en: 'Regular price' },
  prices: (regular) => regular,
};

export const priceLists: PriceList[] = [
  regularPrices,
  {
    id: 2,
    name: { de: 'Ermäßigt', en: 'Reduced' },
    comment: {
      de: 'Ein Viertel weniger für alle, die lernen, Arbeit suchen oder einen Behindertenausweis haben. Bring bitte den Nachweis mit.',
      en: 'A quarter off for everyone who studies, is looking for work or has a disability card. Please bring your proof along.',
    },
    prices: (regular) => regular.map((price) => price * 0.75),
    reminder: {
      de: 'Bring bitte den Nachweis für deine Ermäßigung mit.',
      en: 'Please bring the proof for your reduction along.',
    },
  },
  {
    id: 3,
    name: { de: 'Für deine Begleitung', en: 'For your companion' },
    comment: {
      de: 'Du bist Mitglied: Wer mit dir kommt, zahlt ein Fünftel weniger.',
      en: 'You are a member: whoever comes with you pays a fifth less.',
    },
    prices: (regular) => regular.map((price) => price * 0.8),
    onlyFor: membership.id,
  },
];
