import type { FormlyFieldConfig } from '@ngx-formly/core';
import type { User } from '@app/core/records';
import { parseFields } from '@app/shared/forms/dynamic-forms/parse-fields';

/** Nothing when the back end's definition is unusable. */
export function readCustomerFields(form = '[]'): FormlyFieldConfig[] | undefined {
  try {
    return parseFields(form);
  } catch {
    return undefined;
  }
}

/** What is already known of the fields that a form asks for. A copy, because the form writes into it. */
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
