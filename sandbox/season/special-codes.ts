/*
 * Lists the codes that buyers can enter, each leading to a promotion that changes prices or to a
 * credit worth a sum. The map compares keys exactly and holds them in capitals, so input has to be
 * put in capitals before it is looked up. The promotions are also gathered in a list of their own.
 */
import type { Credit } from '../../src/app/core/records/index.ts';
import { PromotionPosition } from '../../src/app/core/records/promotion.ts';
import type { Localized } from './language.ts';
import type { PromotionOffer } from './promotions.ts';

/** Makes tickets cheaper, or is worth a sum. */
export interface SpecialCode {
  promotion?: PromotionOffer;
  /** Told to those whose tickets the promotion doesn't suit. */
  condition?: Localized;
  credit?: CreditOffer;
  /** The only edition that knows the code, if not all do. */
  edition?: string;
}

/**
 * Replaces a plain label by one that can differ between the languages.
 */
export type CreditOffer = Pick<Credit, 'credits' | 'minimumPayment'> & { label: Localized };

/** As they are printed. People may write them in small letters. */
export const specialCodes = new Map<string, SpecialCode>([
  [
    'NACHTEULE',
    {
      promotion: {
        id: 75,
        label: { de: 'Nachteule: ein Fünftel weniger', en: 'Night owl: a fifth off' },
        description: {
          de: 'Für alle, die unseren Newsletter bis zum Ende lesen.',
          en: 'For everyone who reads our newsletter to the end.',
        },
        position: PromotionPosition.PERFORMANCE,
        // Doesn't round: 30 becomes 24, but 32 becomes 25.6.
        prices: (regular) => regular.map((price) => price * 0.8),
      },
    },
  ],
  [
    'TANDEM',
    {
      promotion: {
        id: 76,
        label: { de: 'Tandem: zu zweit ein Drittel weniger', en: 'Tandem: a third off for two' },
        description: { de: 'Für zwei oder mehr Tickets.', en: 'For two tickets or more.' },
        position: PromotionPosition.PERFORMANCE,
        // Rounds up to a whole amount: 50 becomes 34, while 30 comes to exactly 20.
        prices: (regular) => regular.map((price) => Math.ceil((price * 2) / 3)),
        // Gives the reason for a single ticket, and false from two on, which means no refusal.
        refusal: (tickets) => tickets < 2 && 'TOO_FEW_TICKETS',
      },
      condition: {
        de: 'Dieser Code gilt <b>ab zwei Tickets</b>.',
        en: 'This code is good for <b>two tickets or more</b>.',
      },
    },
  ],
  ['SEEROSE', { credit: { label: { de: 'Gutschein Seerose', en: 'Water lily voucher' }, credits: 20 } }],
  [
    'LEUCHTTURM',
    {
      credit: {
        label: { de: 'Gutschein Leuchtturm', en: 'Lighthouse voucher' },
        credits: 50,
        minimumPayment: 120,
      },
    },
  ],
  ['FUNKELN', { edition: 'glimmer', credit: { label: 'Glimmer', credits: 15 } }],
]);

/**
 * Codes that only carry a credit add nothing here, as flatMap drops the empty list.
 */
export const codePromotions = [...specialCodes.values()].flatMap(({ promotion }) => promotion ?? []);
