import type { FormlyFieldConfig, FormlyFieldProps } from '@ngx-formly/core';
import { FIELD_TYPES } from './field-types';

const PROPS = [
  'type',
  'label',
  'placeholder',
  'required',
  'disabled',
  'readonly',
  'min',
  'max',
  'minLength',
  'maxLength',
  'pattern',
  'options',
] as const satisfies (keyof FormlyFieldProps)[];

/**
 * Reads the fields that the back end defines for a form, one or a list of them. Only what is named here gets through:
 * Formly would run some texts as code, and insert others as markup. Throws when the text is no JSON.
 */
export function parseFields(json: string): FormlyFieldConfig[] {
  return readFields([JSON.parse(json) as FormlyFieldConfig | FormlyFieldConfig[]].flat());
}

function readFields(definitions: FormlyFieldConfig[]): FormlyFieldConfig[] {
  return definitions.filter(isKnown).map((definition) => ({
    ...pick(definition, ['key', 'defaultValue', 'hide']),
    ...(definition.fieldGroup
      ? { fieldGroup: readFields(definition.fieldGroup) }
      : pick(definition, ['type'])),
    props: pick(definition.props ?? definition.templateOptions ?? {}, PROPS),
    validation: pick(definition.validation ?? {}, ['messages', 'show']),
  }));
}

/** A key is a path into the form's values, and must not lead out of them. */
function isKnown({ key, type, fieldGroup }: FormlyFieldConfig): boolean {
  const hasKnownType = !type || !!fieldGroup || FIELD_TYPES.some(({ name }) => name === type);
  return hasKnownType && !/__proto__|constructor/.test(String(key));
}

function pick<T extends object, K extends keyof T>(source: T, keys: readonly K[]): Pick<T, K> {
  return Object.fromEntries(keys.filter((key) => key in source).map((key) => [key, source[key]])) as Pick<
    T,
    K
  >;
}
