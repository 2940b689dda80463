import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { Contact, User } from '@app/core/records';
import { knownCustomerValues } from './customer-values';

/** What the form about a ticket's holder begins with. */
export interface ContactValues {
  fields: FormlyFieldConfig[];
  model: Contact;
}

/**
 * Fills the form from the holder's own profile, and for what is missing there from a saved contact. The profile can't be
 * changed here; only a phone number may be another one for this evening.
 */
export function fillContactForm(
  fields: FormlyFieldConfig[],
  { user, contact }: { user?: User; contact?: Contact },
): ContactValues {
  const profile = knownCustomerValues(
    // Is the user's own there, and the contact's here.
    fields.filter(({ key }) => key !== 'id'),
    user,
  );
  const known = Object.fromEntries(Object.entries(profile).filter(([, value]) => isFilledIn(value)));
  return {
    model: { ...knownCustomerValues(fields, contact), ...known },
    // Formly would take the values of hidden fields away.
    fields: fields
      .filter(({ hide }) => !hide)
      .map((field) => (field.key === 'phone' ? field : lock(field, known))),
  };
}

/** An empty field that is locked could never be filled in. */
function lock(field: FormlyFieldConfig, values: Record<string, unknown>): FormlyFieldConfig {
  const value = values[String(field.key)];
  if (!isFilledIn(value)) return field;
  if (field.fieldGroup) {
    const parts = value as Record<string, unknown>;
    return { ...field, fieldGroup: field.fieldGroup.map((part) => lock(part, parts)) };
  }
  const isText = !field.props?.options && typeof value !== 'boolean';
  const props = { ...field.props, label: `${field.props?.label ?? ''} ¹`, readonly: true, disabled: !isText };
  return { ...field, props };
}

/** A choice of several answers may be an empty list. */
const isFilledIn = (value: unknown) => [value].flat().some((answer) => (answer ?? '') !== '');
