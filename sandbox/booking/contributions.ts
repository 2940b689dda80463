/*
 * Shows a donation option and puts a donation into the customer's cart or takes it out. Both
 * changes replace the cart on the account and answer with the new bill from priceCart, which reads
 * that cart, so the assignment has to come first. A refused amount leaves the cart as it was.
 */
import { Hono } from 'hono';
import { ContributionInputType } from '../../src/app/core/records/contribution.ts';
import type { CartReservation, ContributionOption } from '../../src/app/core/records/index.ts';
import type { Donation } from '../season/donations.ts';
import { toContributionOption } from '../season/donations.ts';
import { invalid } from '../server/errors.ts';
import { languageOf, optional, readBody, sumOfMoney, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import { findDonation, priceCart } from './cart.ts';

/** What people can give, and the donation in their cart. */
export function contributionCalls(state: State): Hono {
  return new Hono()
    .get('/contributions/options/:id', (c) => {
      const donation = findDonation(wholeNumber(c.req.param(), 'id'));
      return c.json<ContributionOption>(toContributionOption(donation, languageOf(c)));
    })
    .put('/cart/contributions', async (c) => {
      const account = customerOf(state, c);
      const body = await readBody(c);
      const contribution = {
        contributionOptionId: wholeNumber(body, 'contributionOptionId'),
        amount: sumOfMoney(body, 'amount'),
        customData: optional(text, body, 'customData'),
        salesChannelKey: text(body, 'salesChannelKey'),
      };
      if (!accepts(findDonation(contribution.contributionOptionId), contribution.amount)) {
        throw invalid(`Nobody can give ${contribution.amount} here.`);
      }
      // Only the donation's own page sends further data. What else lay in the cart is not paid along with it.
      const isOnItsOwn = contribution.customData !== undefined;
      // Spreading false adds nothing, so a donation on its own starts a new cart, while any other
      // joins what is there and replaces an earlier donation. The tickets stay in the account's
      // reservations either way.
      account.cart = { ...(!isOnItsOwn && account.cart), contribution };
      return c.json<CartReservation>(priceCart(state, c));
    })
    .delete('/cart/contributions', (c) => {
      const account = customerOf(state, c);
      // Only the donation goes; a date in the cart stays and is billed again.
      account.cart = { ...account.cart, contribution: undefined };
      return c.json<CartReservation>(priceCart(state, c));
    });
}

function accepts(donation: Donation, given: number): boolean {
  const { inputType, amounts = [], customAmount, customAmountMin = 0, customAmountMax = Infinity } = donation;
  // The stepless slider takes the first and last amount as its limits, so the amounts have to be
  // listed in rising order. With 5, 10 and 50 on offer, 7 passes on such a slider but needs a
  // custom amount elsewhere. Both limits are included, and an empty list gives a slider no valid
  // amount.
  const onOffer = amounts.map(({ amount }) => amount);
  const isWithin = (least: number, most: number) => given >= least && given <= most;
  // The first condition holds for every option: the custom minimum is 0 if none is set, and would
  // let 0 through.
  return (
    given > 0 &&
    (onOffer.includes(given) ||
      (inputType === ContributionInputType.SliderStepless &&
        isWithin(onOffer[0], onOffer[onOffer.length - 1])) ||
      (customAmount === true && isWithin(customAmountMin, customAmountMax)))
  );
}
