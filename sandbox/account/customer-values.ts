import type { Context } from 'hono';
import type { FormDefinition, User } from '../../src/app/core/records/index.ts';
import type { Language } from '../season/language.ts';
import { Fault } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { languageOf, optional, record, text } from '../server/input.ts';
import type { Account } from './accounts.ts';

/** What some organisers want to know of their customers, beyond the name. */
const labels = {
  de: {
    title: 'Für deine Tickets',
    phone: 'Telefon',
    address1: 'Straße und Hausnummer',
    zipCode: 'Postleitzahl',
    city: 'Ort',
  },
  en: {
    title: 'For your tickets',
    phone: 'Phone',
    address1: 'Street and number',
    zipCode: 'Postcode',
    city: 'City',
  },
} satisfies Record<Language, object>;

export function customerValuesForm(language: Language): FormDefinition {
  const { title, phone, ...address } = labels[language];
  const field = (key: string, label: string, type = 'text') => ({
    key,
    type: 'input',
    props: { label, type, required: true },
  });
  return {
    title,
    form: JSON.stringify([
      field('phone', phone, 'tel'),
      { key: 'address', fieldGroup: Object.entries(address).map(([key, label]) => field(key, label)) },
    ]),
  };
}

/** The request may leave out the phone number or the address, but not send them empty. */
export function readCustomerValues(body: Fields): Pick<User, 'phone' | 'address'> {
  const values: Pick<User, 'phone' | 'address'> = {};
  if ('phone' in body) values.phone = filledIn(body, 'phone', 'MISSING_PHONE');
  if ('address' in body) {
    const address = record(body, 'address');
    values.address = {
      address1: filledIn(address, 'address1', 'MISSING_ADDRESS1'),
      zipCode: filledIn(address, 'zipCode', 'MISSING_ZIP_CODE'),
      city: filledIn(address, 'city', 'MISSING_CITY'),
    };
  }
  return values;
}

function filledIn(fields: Fields, name: string, label: string): string {
  const value = optional(text, fields, name);
  if (!value) throw new Fault(400, label, `"${name}" is missing.`);
  return value;
}

/** A customer's record as the app receives it, with the form for further details if the customer has given any. */
export const asUser = (c: Context, { user }: Account): User =>
  user.address ? { ...user, requiredCustomerValues: customerValuesForm(languageOf(c)) } : user;
