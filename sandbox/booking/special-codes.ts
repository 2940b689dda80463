/*
 * Lists a customer's credits, and checks and redeems codes, which stand either for a promotion or
 * for a credit. Each code goes through readCode first. A promotion is then tried on the customer's
 * tickets by reduce, which changes nothing itself: validating drops its result, while redeeming
 * stores it as the new reservation. A credit is added to the account and its code remembered as
 * used, for as long as these calls live.
 */
import type { Context } from 'hono';
import { Hono } from 'hono';
import { SpecialCodeType } from '../../src/app/core/records/checkout.ts';
import type {
  Credit,
  CreditCodeRedemption,
  PromotionCodeRedemption,
  SpecialCodeValidation,
} from '../../src/app/core/records/index.ts';
import { findDate } from '../catalogue/events.ts';
import type { Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { findMembershipSale } from '../season/membership-sales.ts';
import { allPromotionsOf } from '../season/on-offer.ts';
import type { ShowDate } from '../season/production.ts';
import type { PromotionOffer } from '../season/promotions.ts';
import { toPerformancePromotion } from '../season/records/promotions.ts';
import type { SpecialCode } from '../season/special-codes.ts';
import { specialCodes } from '../season/special-codes.ts';
import { Fault } from '../server/errors.ts';
import { languageOf, optional, readQuery, text } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { priceCart } from './cart.ts';
import { addCredit, openCredits, toCredit } from './credits.ts';
import type { Selection, Ticket } from './reservation-input.ts';
import { priceTickets } from './reservation-prices.ts';
import { viewerOf } from './seats.ts';

/** The customer's credits, and codes for more of them or for cheaper tickets. */
export function creditCalls(state: State): Hono {
  /** The codes that somebody has redeemed for a credit: each is good for one. */
  const redeemed = new Set<string>();

  // Blanks around the code and small letters don't matter: " seerose" is read as SEEROSE. The
  // codes of the season win over vouchers of the same name. Validating and redeeming both come
  // through here, so a used voucher is refused in either case.
  function readCode(c: Context): SpecialCode & { name: string } {
    const query = readQuery(c);
    const name = text(query, 'specialCode').trim().toUpperCase();
    const code = specialCodes.get(name) ?? state.vouchers.get(name);
    if (!code) throw new Fault(404, 'NOTFOUND', `There is no code ${name}.`);
    if (code.edition && code.edition !== text(query, 'salesChannelKey')) {
      throw new Fault(400, 'INVALIDSALESCHANNEL', `The code ${name} belongs to another app.`);
    }
    if (redeemed.has(name)) throw new Fault(400, 'ALREADYUSED', `Somebody has redeemed the code ${name}.`);
    return { name, ...code };
  }

  /** The customer's tickets of a date, as the code makes them. */
  function reduce(c: Context, date: ShowDate, promotion: PromotionOffer, condition?: Localized): Selection {
    // Without a reservation the list of tickets is empty, no ticket can have the promotion, and
    // the code is refused as not applicable.
    const selection = customerOf(state, c).reservations?.get(date.id) ?? { tickets: [] };
    const tickets = withPromotion(state, c, date, selection, promotion);
    // Tickets that had the promotion before count here too, so a repeated code gets past this step
    // and is told ALREADYVALID by the next one.
    if (!tickets.some(({ promotionId }) => promotionId === promotion.id)) {
      throw new Fault(400, 'PROMONOTAPPLICABLE', 'This code is not for these tickets.', {
        promotionClientDescription: condition && inLanguage(condition, languageOf(c)),
      });
    }
    // Compares the objects themselves, not their contents. This works because withPromotion hands
    // back the same ticket object wherever it changes nothing; copying those would let every
    // repeated code through.
    if (tickets.every((ticket) => selection.tickets.includes(ticket))) {
      throw new Fault(400, 'ALREADYVALID', 'These tickets have the promotion.');
    }
    return { ...selection, tickets };
  }

  return new Hono()
    .get('/credit/open', (c) =>
      c.json<{ items: Credit[] }>({ items: openCredits(customerOf(state, c), languageOf(c)) }),
    )
    .get('/specialcode/validate', (c) => {
      // Called for its refusal alone: whoever isn't signed in gets no answer about a code.
      customerOf(state, c);
      const { name: specialCode, promotion, condition } = readCode(c);
      const performanceId = optional(text, readQuery(c), 'performanceId');
      if (promotion && performanceId) {
        // The id can also be that of a membership on sale, which has no tickets to reduce. This is
        // asked before the id is looked up as a date.
        if (findMembershipSale(performanceId)) {
          throw new Fault(400, 'PROMONOTAPPLICABLE', 'This code is for tickets.');
        }
        // Only the refusals matter here. The reduced tickets are dropped, so validating leaves the
        // reservation as it was.
        reduce(c, findDate(state, performanceId), promotion, condition);
      }
      const type = promotion ? SpecialCodeType.PROMOTION : SpecialCodeType.CREDIT;
      return c.json<SpecialCodeValidation>({ type, specialCode });
    })
    .get('/specialcode/redeem/promotion', (c) => {
      const account = customerOf(state, c);
      const { name: promotionCode, promotion, condition } = readCode(c);
      if (!promotion) throw new Fault(400, 'INVALIDCODE', `The code ${promotionCode} is for a credit.`);
      const date = findDate(state, text(readQuery(c), 'performanceId'));
      const selection = reduce(c, date, promotion, condition);
      // Stored before the answer is built, since priceCart is given no selection and has to find
      // the new tickets in the account. The reservations exist by now, as reduce refuses an
      // account without any.
      account.reservations?.set(date.id, selection);
      return c.json<PromotionCodeRedemption>({
        promotionCode,
        performancePromotion: toPerformancePromotion([date], languageOf(c), () => [promotion]),
        performanceReservationWrapper: {
          selected: priceTickets(state, viewerOf(state, c), date, selection),
          alternatives: [],
        },
        // Tickets that are still being looked over lie in no cart yet.
        reservation: account.cart?.performanceId === date.id ? priceCart(state, c) : undefined,
      });
    })
    .get('/specialcode/redeem/credit', (c) => {
      const account = customerOf(state, c);
      const { name: voucherCode, credit } = readCode(c);
      if (!credit) throw new Fault(400, 'INVALIDCODE', `The code ${voucherCode} is for tickets.`);
      // Marked only once the code has proved to be for a credit, so promotion codes never get into
      // the set and many customers can use them. Nothing is awaited between the check in readCode
      // and this line, so two requests can't both redeem one voucher.
      redeemed.add(voucherCode);
      return c.json<CreditCodeRedemption>({
        credit: toCredit(addCredit(account, credit), languageOf(c)),
        voucherCode,
      });
    });
}

/** The tickets with the promotion, wherever it saves something. */
function withPromotion(
  state: State,
  c: Context,
  date: ShowDate,
  selection: Selection,
  promotion: PromotionOffer,
): Ticket[] {
  // A promotion that the date doesn't have leaves the tickets as they are, and reduce then finds
  // none with it. The offer is compared by identity, so it must be the very object that the date
  // lists.
  if (!allPromotionsOf(date).includes(promotion)) return selection.tickets;
  const reduced = selection.tickets.map((ticket) => ({
    ...ticket,
    promotionId: promotion.id,
    // No code is for named people alone.
    assignedUser: undefined,
  }));
  // Both versions are priced as whole selections, not ticket by ticket, because a promotion can
  // depend on how many tickets there are. Prices and tickets are matched by their index, so both
  // lists must keep the same order.
  const [before, after] = [selection.tickets, reduced].map((tickets) =>
    priceTickets(state, viewerOf(state, c), date, { ...selection, tickets }).seatReservations.map(
      ({ executedPriceBrutto = 0 }) => executedPriceBrutto,
    ),
  );
  // Only a lower price counts. At an equal price the ticket keeps its own promotion and its
  // assigned user.
  return selection.tickets.map((ticket, index) => (after[index] < before[index] ? reduced[index] : ticket));
}
