/*
 * Puts a gift voucher into the cart, bills it and turns a paid one into a code. The cart holds
 * just the channel, the type and the amount, so the label is looked up through findOffer whenever
 * it is needed. The code is kept in the state together with its credit, and the mail tells the
 * buyer.
 */
import { randomBytes } from 'node:crypto';
import { Hono } from 'hono';
import { CartType } from '../../src/app/core/records/checkout.ts';
import type {
  CartReservation,
  VoucherReservationItem,
  VoucherType,
} from '../../src/app/core/records/index.ts';
import type { Language } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import type { VoucherOffer } from '../season/vouchers.ts';
import { LARGEST_VOUCHER, voucherOffers } from '../season/vouchers.ts';
import { invalid, notFound } from '../server/errors.ts';
import { languageOf, readBody, readQuery, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { accountOf } from '../server/state.ts';
import { billItem } from './cart.ts';
import type { Order } from './order-run.ts';

/** Gift vouchers on offer, and the one in the cart. Visitors choose first, and sign in on their way to the payment. */
export function voucherCalls(state: State): Hono {
  return new Hono()
    .get('/voucher/vouchertypes', (c) => {
      const offers = offersIn(text(readQuery(c), 'salesChannelKey'));
      const items = offers.map(({ id, label, currency }) => ({
        id,
        label: inLanguage(label, languageOf(c)),
        currency,
      }));
      return c.json<{ items: VoucherType[] }>({ items });
    })
    .get('/voucherreservation', (c) => {
      const { cart } = accountOf(state, c);
      if (!cart?.voucher) throw notFound('There is no voucher in your cart.');
      return c.json<VoucherReservationItem>(cart.voucher);
    })
    .post('/voucherreservation', async (c) => {
      const account = accountOf(state, c);
      const body = await readBody(c);
      const voucher = {
        salesChannelKey: text(body, 'salesChannelKey'),
        voucherAmount: wholeNumber(body, 'voucherAmount'),
        voucherTypeId: wholeNumber(body, 'voucherTypeId'),
      };
      // The offer is checked before the amount, so an unknown type is reported as not found even
      // if the sum is wrong too.
      findOffer(voucher);
      // Whole sums from 1 up to and including LARGEST_VOUCHER pass.
      if (voucher.voucherAmount <= 0 || voucher.voucherAmount > LARGEST_VOUCHER) {
        throw invalid(`There is no voucher for ${voucher.voucherAmount}.`);
      }
      // This replaces the whole cart, so whatever else was in it is gone. It comes after the
      // checks, so that a refused voucher leaves the cart as it was.
      account.cart = { voucher };
      return c.body(null, 204);
    });
}

export const billVoucher = (voucher: VoucherReservationItem, language: Language): CartReservation =>
  billItem(CartType.VOUCHER, inLanguage(findOffer(voucher).label, language), voucher.voucherAmount);

/** Sends the buyer a code, which brings a credit to whoever redeems it first. */
export function issueVoucher(
  state: State,
  { account, language }: Order,
  voucher: VoucherReservationItem,
): void {
  // Eight random bytes make 16 hexadecimal digits.
  const code = randomBytes(8).toString('hex').toUpperCase();
  const { voucherAmount: credits } = voucher;
  // The code is stored before the mail goes out, so it is known by the time the buyer reads it.
  // The label is kept in all its languages, to be chosen from when it is shown.
  state.vouchers.set(code, { credit: { label: findOffer(voucher).label, credits } });
  state.sendMail({
    to: account.user.email ?? '',
    text: inLanguage(
      {
        de: `Dein Gutschein über ${credits} € hat den Code ${code}. Eingelöst wird er hier:`,
        en: `Your voucher for €${credits} has the code ${code}. This is where to redeem it:`,
      },
      language,
    ),
    link: '/app/user/voucherredeem',
  });
}

/**
 * An offer without an edition takes on the channel that was asked for and so matches each one.
 * Asked for "glimmer", it stays in the list, while an offer with the edition "lk" drops out.
 */
const offersIn = (saleschannel: string) =>
  voucherOffers.filter(({ edition = saleschannel }) => edition === saleschannel);

/**
 * Looks among the offers of the voucher's channel alone, so a type that is sold elsewhere counts
 * as not found.
 */
function findOffer({ salesChannelKey, voucherTypeId }: VoucherReservationItem): VoucherOffer {
  const offer = offersIn(salesChannelKey).find(({ id }) => id === voucherTypeId);
  if (!offer) throw notFound(`There is no voucher ${voucherTypeId}.`);
  return offer;
}
