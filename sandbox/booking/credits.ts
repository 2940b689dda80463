/*
 * Keeps the credits in an account: adds new ones, lists what is still spendable in the customer's
 * language, and books spending on them. All of this works on the same objects in account.credits,
 * which are changed in place. A credit that is used up or expired stays in that list and only
 * drops out of openCredits.
 */
import { DateTime } from 'luxon';
import { availableCredit, roundToCents } from '../../src/app/core/records/helpers/credits.ts';
import type { Credit, CreditId } from '../../src/app/core/records/index.ts';
import type { Account } from '../account/accounts.ts';
import type { Language, Localized } from '../season/language.ts';
import { inLanguage } from '../season/language.ts';
import { CURRENCY } from '../season/price-lists.ts';
import type { CreditOffer } from '../season/special-codes.ts';

/** A credit in a customer's account. It stays there after it is spent. */
export type OwnCredit = Omit<Credit, 'label'> & { label: Localized };

/** What the customer can still spend. */
export const openCredits = ({ credits = [] }: Account, language: Language): Credit[] =>
  credits
    .filter((credit) => availableCredit(credit) > 0 && !isOver(credit))
    .map((credit) => toCredit(credit, language));

export const toCredit = (credit: OwnCredit, language: Language): Credit => ({
  ...credit,
  label: inLanguage(credit.label, language),
});

export function addCredit(account: Account, offer: CreditOffer): OwnCredit {
  account.credits ??= [];
  // The id follows the length of the list: with two credits there, the next one gets 403. Taking
  // entries out of the list would make ids repeat.
  const credit = { ...offer, id: 401 + account.credits.length, spentCredits: 0, currency: CURRENCY };
  account.credits.push(credit);
  return credit;
}

/** Pays for tickets with these credits, one after the other. */
export function spendCredits({ credits = [] }: Account, ids: CreditId[], tickets: number): void {
  let open = tickets;
  // The account's order decides, not that of the ids. With 100 to pay and credits of 62.5 and 50,
  // the first gives 62.5 and the second 37.5.
  for (const credit of credits.filter(({ id }) => ids.includes(id))) {
    const spent = Math.min(availableCredit(credit), open);
    credit.spentCredits = roundToCents(credit.spentCredits + spent);
    open -= spent;
  }
}

/**
 * A credit without an expiration date never ends.
 */
const isOver = ({ expirationDate }: OwnCredit) =>
  expirationDate !== undefined && DateTime.fromISO(expirationDate) <= DateTime.now();
