import { Validators } from '@angular/forms';
import type { FormlyExtension, FormlyFieldConfig } from '@ngx-formly/core';
import { FormFieldType } from '@app/core/records';
import { requiredTrimmed } from '../validators';

/** Refuses blanks in required fields, and tells screen readers what a field is. */
export class FieldPreparationExtension implements FormlyExtension {
  prePopulate(field: FormlyFieldConfig): void {
    const props = (field.props ??= {});
    const isText = field.type === FormFieldType.Input || field.type === FormFieldType.Select;

    // Formly prepares a field again whenever the form's values are replaced.
    const validation = new Set<unknown>(field.validators?.validation as unknown[] | undefined);
    if (props.required && isText) validation.add(requiredTrimmed);
    // A box that has been unticked holds an answer, but not the one that was asked for.
    if (props.required && field.type === 'checkbox') validation.add(Validators.requiredTrue);
    field.validators = { ...field.validators, validation: [...validation] };

    props.attributes = { 'aria-label': props.label ?? '', 'aria-required': `${!!props.required}` };
  }
}
