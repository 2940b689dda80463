/*
 * Checks how fillContactForm merges a profile with a saved contact and which fields it locks. The
 * form definition goes through readCustomerFields first, so the tests work on fields as Formly
 * gets them. The profile wins over the contact, and what it fills in becomes read-only, except for
 * the phone number.
 */
import { expect, it } from 'vitest';
import type { Contact, User } from '@app/core/records';
import { fillContactForm } from './contact-values';
import { readCustomerFields } from './customer-values';

const fields = readCustomerFields(`[
  { "key": "id", "hide": true },
  { "key": "firstname", "type": "input", "templateOptions": { "label": "First name" } },
  { "key": "lastname", "type": "input", "templateOptions": { "label": "Last name" } },
  { "key": "phone", "type": "input", "templateOptions": { "label": "Phone" } },
  { "key": "seat", "type": "input", "templateOptions": { "label": "Seat" } },
  { "key": "needs", "type": "select", "templateOptions": { "label": "Needs", "multiple": true } },
  { "key": "address", "fieldGroup": [
    { "key": "city", "type": "input", "templateOptions": { "label": "City" } },
    { "key": "zip", "type": "input", "templateOptions": { "label": "ZIP" } }
  ] }
]`)!;
const address = { city: 'Marenau' };
/**
 * The empty `needs` list counts as not filled in, so that field stays open and out of the model.
 * The address has a city but no ZIP, so only one part of the group gets locked.
 */
const mika = { id: 5, firstname: 'Mika', lastname: '', phone: '1', needs: [], address } as User;
const saved: Contact = { id: 30, firstname: 'M.', lastname: 'Weidenlicht', phone: '2', seat: 'aisle' };

// With both sources, "Mika" replaces "M." and phone 1 replaces 2, while the seat comes from the
// contact. The id stays 30, because the profile's id 5 is left out before merging.
it.each<{ known: string; values: Parameters<typeof fillContactForm>[1]; model: Contact; locked: string[] }>([
  { known: 'nobody', values: {}, model: {}, locked: [] },
  { known: 'a contact', values: { contact: saved }, model: saved, locked: [] },
  {
    known: 'a member',
    values: { user: mika },
    model: { firstname: 'Mika', phone: '1', address: { city: 'Marenau' } },
    locked: ['First name ¹', 'City ¹'],
  },
  {
    known: 'a member with a contact',
    values: { user: mika, contact: saved },
    model: { ...saved, firstname: 'Mika', phone: '1', address: { city: 'Marenau' } },
    locked: ['First name ¹', 'City ¹'],
  },
])('begins with what is known of $known, and locks what the profile says', ({ values, model, locked }) => {
  const filled = fillContactForm(fields, values);
  expect(filled.model).toEqual(model);
  // Locks sit on the parts of a group, not on the group itself, so the address is replaced by its
  // city and ZIP here.
  const all = filled.fields.flatMap((field) => field.fieldGroup ?? field);
  expect(all.filter(({ props }) => props?.readonly).map(({ props }) => props?.label)).toEqual(locked);
  expect(
    all.some(({ key }) => key === 'id'),
    'Formly would empty it',
  ).toBe(false);
});

// HTML's read-only state has no effect on radio buttons or checkboxes, so a locked field with
// options or a boolean value is disabled as well. Text stays enabled.
it.each([
  { type: 'textarea', key: 'firstname', isDisabled: false },
  { type: 'radio', key: 'firstname', isDisabled: true },
  { type: 'toggle', key: 'nameReadOnly', isDisabled: true },
])('disables a locked $type: $isDisabled', ({ type, key, isDisabled }) => {
  const options = type === 'radio' ? [{ label: 'Mika', value: 'Mika' }] : [];
  const form = JSON.stringify([{ key, type, props: { options } }]);
  const filled = fillContactForm(readCustomerFields(form)!, { user: { ...mika, nameReadOnly: true } });
  expect(filled.fields[0].props).toMatchObject({ readonly: true, disabled: isDisabled });
});
