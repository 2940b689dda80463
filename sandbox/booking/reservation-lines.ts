/*
 * Turns priced tickets into the lines of a bill. toLineItems groups them by the key that kindOf
 * builds, and takes label, prices and fee from the first ticket of a group, so tickets with the
 * same key must agree in these. placeOf words a seat in the chosen language, and seats without a
 * row are left out of the text.
 */
import { roundToCents } from '../../src/app/core/records/helpers/credits.ts';
import type { CartLineItem, SeatReservation } from '../../src/app/core/records/index.ts';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';

/** The bill: one line for all tickets that cost the same for the same reason. Its prices contain the fees. */
export function toLineItems(tickets: SeatReservation[], language: Language): CartLineItem[] {
  const kinds = [...new Set(tickets.map(kindOf))];
  return kinds.map((kind): CartLineItem => {
    const alike = tickets.filter((ticket) => kindOf(ticket) === kind);
    const [{ ticketCategoryName, promotionLabel, priceRuleGroupId, validPriceRuleGroups }] = alike;
    const [{ currency = '', executedPriceBrutto = 0, defaultPriceBrutto = 0, fee = 0, feeInclusive }] = alike;
    // A fee that isn't in the price yet is added before multiplying: two tickets at 89 with a fee
    // of 1.5 make (89 + 1.5) × 2 = 181.
    const total = (price: number) => roundToCents((price + (feeInclusive ? 0 : fee)) * alike.length);
    return {
      text1: `${alike.length} × ${ticketCategoryName}`,
      text2: promotionLabel ?? validPriceRuleGroups?.find(({ id }) => id === priceRuleGroupId)?.groupName,
      text3: alike.flatMap((seat) => (seat.row ? placeOf(seat, language) : [])).join('<br>'),
      fees: fee ? [{ value: roundToCents(fee * alike.length), inclusive: true }] : undefined,
      originalSalesPriceBruttoTotal: total(defaultPriceBrutto),
      executedSalesPriceBruttoTotal: total(executedPriceBrutto),
      currency,
      showOriginal: executedPriceBrutto < defaultPriceBrutto,
      showExecuted: true,
    };
  });
}

/**
 * join writes null and undefined as nothing, so a ticket with promotionId null shares a line with
 * one that has none.
 */
const kindOf = ({ ticketCategoryId, priceRuleGroupId, promotionId }: SeatReservation) =>
  [ticketCategoryId, priceRuleGroupId, promotionId].join();

/** "Stalls, Row 5, Seat 9" */
export function placeOf(
  { sectorName, row, rowTicketLabelType, number }: SeatReservation,
  language: Language,
) {
  const rowName = rowTicketLabelType === 'BOX' ? { de: 'Loge', en: 'Box' } : { de: 'Reihe', en: 'Row' };
  const seatName = inLanguage({ de: 'Platz', en: 'Seat' }, language);
  return `${sectorName}, ${inLanguage(rowName, language)} ${row}, ${seatName} ${number}`;
}
