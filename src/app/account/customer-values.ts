import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { User } from '@app/core/records';
import { parseFields } from '@app/shared/forms/dynamic-forms/parse-fields';

/** Undefined when the back end's definition of the form is unusable. An empty one has no fields. */
export function readCustomerFields(form?: string): FormlyFieldConfig[] | undefined {
  try {
    return parseFields(form || '[]');
  } catch {
    return undefined;
  }
}

/** The customer's known values for the fields of a form. A copy, because Formly writes into it. */
export function knownCustomerValues(fields: FormlyFieldConfig[], user: Partial<User> = {}): Partial<User> {
  const keys = fields.map(({ key }) => key).filter((key) => typeof key === 'string');
  const known = keys.filter((key) => Object.hasOwn(user, key));
  const values: Partial<User> = structuredClone(
    Object.fromEntries(known.map((key) => [key, user[key as keyof User]])),
  );
  // Addresses outside federal countries are kept with this state.
  if (values.address?.stateCode === 'XX') values.address.stateCode = '';
  return values;
}
