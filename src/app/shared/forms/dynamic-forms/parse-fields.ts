import type { FormlyFieldConfig, FormlyFieldProps } from '@ngx-formly/core';
import { FormFieldType } from '@app/core/records';
import { FIELD_TYPES } from './field-types';
import type { ChoiceFieldProps } from './select-field.component';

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
  'multiple',
] as const satisfies (keyof ChoiceFieldProps)[];

/**
 * Reads the fields that the back end defines for a form, one or a list of them. Only what is named here gets through:
 * Formly would run some texts as code, and insert others as markup. Throws when the text is no JSON.
 */
export function parseFields(json: string): FormlyFieldConfig[] {
  return readFields([JSON.parse(json) as FormlyFieldConfig | FormlyFieldConfig[]].flat());
}

function readFields(definitions: FormlyFieldConfig[]): FormlyFieldConfig[] {
  const fields = definitions.flatMap(withoutRows).filter(hasSafeKey);
  return fields.map((definition) => {
    const given = readProps(definition.props ?? definition.templateOptions ?? {});
    const props = isConditional(definition) ? { ...given, required: undefined } : given;
    // A default that isn't among the options would be sent without being seen.
    const isOffered = (choice: unknown) => props.options?.some(({ value }) => value === choice) ?? true;
    const hasDefault = [definition.defaultValue].flat().every(isOffered);
    return {
      ...pick(definition, hasDefault ? ['key', 'defaultValue', 'hide'] : ['key', 'hide']),
      ...(definition.fieldGroup
        ? { fieldGroup: readFields(membersOf(definition)) }
        : { type: typeOf(definition, given) }),
      props,
      validation: pick(definition.validation ?? {}, ['messages', 'show']),
    };
  });
}

/** A group without a key only lays out its fields. Their values stand beside those of the others. */
const withoutRows = (field: FormlyFieldConfig): FormlyFieldConfig[] =>
  field.fieldGroup && !field.key && !field.hide ? membersOf(field).flatMap(withoutRows) : [field];

/** What a group is hidden by holds for each of its fields. */
const membersOf = (group: FormlyFieldConfig): FormlyFieldConfig[] =>
  (group.fieldGroup ?? []).map((field) =>
    isConditional(group) ? { ...field, hideExpression: 'group' } : field,
  );

/**
 * Whether the back end hides or requires a field only for some, such as the state for addresses in the USA. That condition is
 * code and isn't run, so nobody may be held up by the field.
 */
const isConditional = ({ hideExpression, expressions, expressionProperties }: FormlyFieldConfig): boolean =>
  !!hideExpression ||
  Object.entries({ ...expressions, ...expressionProperties }).some(
    ([name, condition]) => condition && /^hide$|^(props|templateOptions)\.required$/.test(name),
  );

/** An option without a value gets its label as its value. An empty list of options counts as none. */
function readProps(source: FormlyFieldProps): ChoiceFieldProps {
  const { options, ...props } = pick(source as ChoiceFieldProps, PROPS);
  if (!options?.length) return props;
  return { ...props, options: options.map((option) => ({ value: option.label, ...option })) };
}

/** A key is a path into the form's values, and must not lead out of them. */
const hasSafeKey = ({ key }: FormlyFieldConfig) => !/__proto__|constructor/.test(String(key));

/** A question of an unknown type is asked in a simpler way: the back end may refuse a form without its answer. */
function typeOf(
  { key, type }: FormlyFieldConfig,
  { label, required, options }: ChoiceFieldProps,
): string | undefined {
  if (FIELD_TYPES.some(({ name }) => name === type)) return type as string;
  if (!key || !(label || required)) return undefined;
  return options ? FormFieldType.Select : FormFieldType.Input;
}

function pick<T extends object, K extends keyof T>(source: T, keys: readonly K[]): Pick<T, K> {
  const given = keys.filter((key) => (source[key] ?? null) !== null);
  return Object.fromEntries(given.map((key) => [key, source[key]])) as Pick<T, K>;
}
