/*
 * Serves the cards that an account keeps and the data that a provider's form needs to take a new
 * one. A posted card is read and checked first, then goes through keepCard, which fills the gaps
 * and puts a new list on the account. Lottery entries point at a card by its id, so a deletion
 * looks at them before it touches that list. The form's data is built anew for each request and
 * also goes into the check-out.
 */
import { createHash, randomUUID } from 'node:crypto';
import { Hono } from 'hono';
import { DateTime } from 'luxon';
import type { CreditCard, CreditCardSetup, PayoneRequestInfo } from '../../src/app/core/records/index.ts';
import { PaymentProcessingType } from '../../src/app/core/records/payment.ts';
import type { Account } from '../account/accounts.ts';
import { isRunning } from '../lottery/entries.ts';
import { Fault, notFound } from '../server/errors.ts';
import { oneOf, optional, readBody, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';

/** The payment methods whose cards an account can keep. */
export const cardMethods = { StripeCC: PaymentProcessingType.StripeCC, CC: PaymentProcessingType.CC };

/** The cards in a customer's account, and what the providers need for a new one. */
export function cardCalls(state: State): Hono {
  return new Hono()
    .get('/creditcard', (c) => c.json<CreditCard[]>(customerOf(state, c).cards ?? []))
    .post('/creditcard', async (c) => {
      const account = customerOf(state, c);
      const body = await readBody(c);
      const card = keepCard(account, {
        pseudocardpan: text(body, 'pseudocardpan'),
        truncatedcardpan: optional(text, body, 'truncatedcardpan'),
        expirationDate: optional(text, body, 'expirationDate'),
        paymentType: optional(text, body, 'paymentType'),
        paymentProcessingType: oneOf(cardMethods)(body, 'paymentProcessingType'),
      });
      return c.json<CreditCard>(card);
    })
    .delete('/creditcard/:id', (c) => {
      const account = customerOf(state, c);
      const cardId = wholeNumber(c.req.param(), 'id');
      // A running entry holds the card that would pay for its tickets, so this has to come before
      // the list changes. Entries that are no longer running don't stop the deletion.
      if (account.lotteryEntries?.some((entry) => isRunning(entry) && entry.card?.id === cardId)) {
        const label = 'CREDITCARD_USED_FOR_IN_PROGRESS_PRE_ORDER';
        throw new Fault(400, label, 'This card would pay for tickets that you may win.');
      }
      const others = account.cards?.filter(({ id }) => id !== cardId);
      // Equal lengths mean that no card had this id. An account without a list gives undefined on
      // both sides and ends here too.
      if (others?.length === account.cards?.length) throw notFound(`You have no card ${cardId}.`);
      account.cards = others;
      return c.body(null, 204);
    })
    .get('/creditcard/setup', (c) => {
      customerOf(state, c);
      return c.json<CreditCardSetup>({ clientSecret: `sandbox-setup-${randomUUID()}` });
    })
    .get('/creditcardinfos/paymentInfo', (c) => {
      customerOf(state, c);
      return c.json<PayoneRequestInfo>(hostedFormRequest());
    });
}

/** What a provider tells of a card. */
type NewCard = Pick<
  CreditCard,
  'pseudocardpan' | 'expirationDate' | 'paymentType' | 'paymentProcessingType'
> &
  Partial<Pick<CreditCard, 'truncatedcardpan'>>;

/** Keeps each card once. The providers' stand-ins let a card's token end in the last digits of its number. */
export function keepCard(account: Account, card: NewCard): CreditCard {
  const { pseudocardpan, truncatedcardpan, expirationDate } = card;
  // A card with the same token is dropped here and comes back at the end of the list, so the
  // newest data wins.
  const others = (account.cards ?? []).filter((other) => other.pseudocardpan !== pseudocardpan);
  // The spread stands first so that the defaults can replace fields that came as undefined. The id
  // is one above the highest of the other cards, and at least 501: beside 501 and 502, the next
  // card gets 503.
  const kept: CreditCard = {
    ...card,
    id: 1 + Math.max(500, ...others.map(({ id = 0 }) => id)),
    truncatedcardpan: truncatedcardpan ?? `●●●● ●●●● ●●●● ${pseudocardpan.slice(-4)}`,
    expirationDate: expirationDate ?? DateTime.now().plus({ years: 3 }).endOf('month').toISODate(),
    paymentInfoState: 'ACTIVE',
  };
  account.cards = [...others, kept];
  return kept;
}

/** What the provider's card form needs. Only the provider and the back end know the key in the hash. */
export function hostedFormRequest(): PayoneRequestInfo {
  const request = {
    aid: '10001',
    encoding: 'UTF-8',
    mid: '20001',
    mode: 'test',
    portalid: '3000001',
    requestType: 'creditcardcheck',
    responseType: 'JSON',
    storecarddata: 'yes',
  };
  // The values are joined in the order in which the object lists them, so moving, adding or
  // changing a field gives another hash.
  const hash = createHash('sha384')
    .update(`${Object.values(request).join('')}sandbox`)
    .digest('hex');
  return { ...request, hash };
}
