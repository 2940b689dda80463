import type { ConfigOption } from '@ngx-formly/core';
import { CheckboxFieldComponent } from './checkbox-field.component';
import { DatetimeFieldComponent } from './datetime-field.component';
import { InputFieldComponent } from './input-field.component';
import { RadioFieldComponent } from './radio-field.component';
import { SelectFieldComponent } from './select-field.component';
import { TextareaFieldComponent } from './textarea-field.component';
import { ToggleFieldComponent } from './toggle-field.component';

/** The types of field that the back end may name. */
export const FIELD_TYPES: NonNullable<ConfigOption['types']> = [
  { name: 'input', component: InputFieldComponent, wrappers: ['custom-field-wrapper'] },
  { name: 'select', component: SelectFieldComponent, wrappers: ['custom-field-wrapper'] },
  { name: 'textarea', component: TextareaFieldComponent, wrappers: ['custom-field-wrapper'] },
  { name: 'radio', component: RadioFieldComponent, wrappers: ['custom-checkbox-wrapper'] },
  { name: 'datetime', component: DatetimeFieldComponent, wrappers: ['custom-datetime-wrapper'] },
  { name: 'checkbox', component: CheckboxFieldComponent, wrappers: ['custom-checkbox-wrapper'] },
  { name: 'toggle', component: ToggleFieldComponent, wrappers: ['custom-checkbox-wrapper'] },
  { name: 'boolean', extends: 'checkbox' },
  { name: 'number', extends: 'input', defaultOptions: { props: { type: 'number' } } },
  { name: 'integer', extends: 'number' },
  { name: 'custom', extends: 'input', wrappers: ['custom-field-wrapper'] },
  { name: 'formly-input', extends: 'input', wrappers: ['custom-field-wrapper'] },
  { name: 'formly-select', extends: 'select', wrappers: ['custom-field-wrapper'] },
];
