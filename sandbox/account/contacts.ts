/*
 * Describes the form in which some houses ask for a guest's data, and keeps the people entered
 * there for the customer. Contacts live in a list on the account, and each call looks them up
 * there, so nobody reaches those of another customer. Creating and changing go through the same
 * reader, which decides what a contact must contain. Deleting also looks at the customer's
 * bookings.
 */
import { Hono } from 'hono';
import type { Contact, ContactForm } from '../../src/app/core/records/index.ts';
import { bookingsOf, currentOrPast } from '../booking/bookings.ts';
import type { Language } from '../season/language.ts';
import { Fault, notFound } from '../server/errors.ts';
import type { Fields } from '../server/input.ts';
import { email, optional, readBody, text, wholeNumber } from '../server/input.ts';
import type { State } from '../server/state.ts';
import { customerOf } from '../server/state.ts';
import type { Account } from './accounts.ts';

type SavedContact = Contact & { id: number };

/**
 * `satisfies` demands an entry for each language but keeps the exact keys, which `contactForm`
 * relies on when it takes the labels apart.
 */
const labels = {
  de: {
    title: 'Wer kommt?',
    description: '<p>Das Haus ist klein, und die Gastgeberin begrüßt alle <b>mit Namen</b>.</p>',
    firstname: 'Vorname',
    lastname: 'Nachname',
    email: 'E-Mail',
    phone: 'Telefon',
    remark: 'Was du der Gastgeberin sagen möchtest',
  },
  en: {
    title: 'Who is coming?',
    description: '<p>The house is small, and the hostess welcomes everybody <b>by name</b>.</p>',
    firstname: 'First name',
    lastname: 'Last name',
    email: 'E-mail',
    phone: 'Phone',
    remark: 'Anything you would like to tell the hostess',
  },
} satisfies Record<Language, object>;

/** What some houses want to know of everybody who comes. */
export function contactForm(language: Language): ContactForm {
  // What remains in `fields` after title and description are the labels of the inputs.
  const { title, description, ...fields } = labels[language];
  // Everything built here is required. The remark is written out below because it is a text area
  // and may stay empty.
  const field = (key: string, label: string, type = 'text') => ({
    key,
    type: 'input',
    templateOptions: { label, type, required: true },
  });
  return {
    title,
    description,
    perTicket: true,
    optional: false,
    form: JSON.stringify([
      // Lets the app change a contact that it has chosen from the saved ones.
      { key: 'id', hide: true },
      field('firstname', fields.firstname),
      field('lastname', fields.lastname),
      field('email', fields.email, 'email'),
      field('phone', fields.phone, 'tel'),
      { key: 'remark', type: 'textarea', templateOptions: { label: fields.remark } },
    ]),
  };
}

/** People whose data a customer has given for a ticket. They are at hand for the next one. */
export function contactCalls(state: State): Hono {
  // An unknown number and somebody else's get the same answer, as only this account's list is
  // searched.
  function find(account: Account, id: number): SavedContact {
    const contact = account.contacts?.find((each) => each.id === id);
    if (!contact) throw notFound(`You have no contact ${id}.`);
    return contact;
  }

  /** Has a ticket for an evening to come. */
  const isExpected = (account: Account, contact: Contact) =>
    currentOrPast(bookingsOf(state, account), false)
      .flatMap(({ seats }) => seats('de'))
      .some(({ assignedUser }) => assignedUser?.userEmail === contact.email);

  return new Hono()
    .get('/v1/shop/contacts', (c) => c.json({ items: customerOf(state, c).contacts ?? [] }))
    .post('/v1/shop/contacts', async (c) =>
      c.json<Contact>(keep(customerOf(state, c), readContact(await readBody(c)))),
    )
    .get('/v1/shop/contacts/:id', (c) =>
      c.json<Contact>(find(customerOf(state, c), wholeNumber(c.req.param(), 'id'))),
    )
    .put('/v1/shop/contacts/:id', async (c) => {
      // The contact is looked up before the body is read, so an unknown number is reported even if
      // the data is wrong as well.
      const contact = find(customerOf(state, c), wholeNumber(c.req.param(), 'id'));
      // The whole body is read before anything is assigned, so a faulty one leaves the contact
      // unchanged. `readContact` returns no id, hence one in the body has no effect.
      return c.json<Contact>(Object.assign(contact, readContact(await readBody(c))));
    })
    .delete('/v1/shop/contacts/:id', (c) => {
      const account = customerOf(state, c);
      const contact = find(account, wholeNumber(c.req.param(), 'id'));
      // Tickets and contacts are linked by e-mail address alone: one seat to come that is assigned
      // to this address is enough to refuse.
      if (isExpected(account, contact)) {
        throw new Fault(400, 'ENTITYCONSTRAINTVIOLATION', 'This person has a ticket for an evening to come.');
      }
      // Compares the objects themselves, which works because `find` returns the very entry from
      // this list.
      account.contacts = account.contacts?.filter((each) => each !== contact);
      return c.body(null, 204);
    });
}

function keep(account: Account, contact: Contact): SavedContact {
  const { contacts = [] } = account;
  // Numbers start at 301: an empty list gives 1 + 300, and one with 301 and 302 gives 303. The id
  // stands after the spread, so it wins over any that the contact brings along.
  const saved = { ...contact, id: 1 + Math.max(300, ...contacts.map(({ id }) => id)) };
  account.contacts = [...contacts, saved];
  return saved;
}

/**
 * Names, e-mail and phone have to be there, just as the form demands; the user's id and the remark
 * may be missing. What else the body holds is left out.
 */
const readContact = (body: Fields): Contact => ({
  userId: optional(wholeNumber, body, 'userId'),
  firstname: text(body, 'firstname'),
  lastname: text(body, 'lastname'),
  email: email(body, 'email'),
  phone: text(body, 'phone'),
  remark: optional(text, body, 'remark'),
});
