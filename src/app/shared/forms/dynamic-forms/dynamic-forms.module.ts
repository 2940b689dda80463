import { inject, NgModule } from '@angular/core';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import type { ConfigOption } from '@ngx-formly/core';
import { FORMLY_CONFIG, FormlyConfig, FormlyForm, provideFormlyCore } from '@ngx-formly/core';
import { TranslateService } from '@ngx-translate/core';
import { CheckboxWrapperComponent } from './checkbox-wrapper.component';
import { DatetimeWrapperComponent } from './datetime-wrapper.component';
import { FieldPreparationExtension } from './field-preparation.extension';
import { FIELD_TYPES } from './field-types';
import { FieldWrapperComponent } from './field-wrapper.component';

/**
 * For pages with a form that the back end defines: read its fields with `parseFields` and hand them to a
 * `<formly-form>`.
 */
@NgModule({
  imports: [FormlyForm, FormsModule, ReactiveFormsModule],
  exports: [FormlyForm, FormsModule, ReactiveFormsModule],
  providers: [
    provideFormlyCore({
      types: FIELD_TYPES,
      wrappers: [
        { name: 'custom-field-wrapper', component: FieldWrapperComponent },
        { name: 'custom-checkbox-wrapper', component: CheckboxWrapperComponent },
        { name: 'custom-datetime-wrapper', component: DatetimeWrapperComponent },
      ],
      extensions: [{ name: 'field-preparation', extension: new FieldPreparationExtension() }],
    }),
    // A modal would find Formly's root registry before the module's, and its fields would go without their wrappers.
    { provide: FormlyConfig, useFactory: () => inject(FormlyConfig, { skipSelf: true }) },
    { provide: FORMLY_CONFIG, multi: true, useFactory: messages },
  ],
})
export class DynamicFormsModule {}

/** The error messages of fields that bring none of their own. */
function messages(): ConfigOption {
  const translate = inject(TranslateService);
  const invalid = () => translate.stream('dynamic-form.invalid');
  return {
    validationMessages: [
      { name: 'required', message: () => translate.stream('dynamic-form.required') },
      ...['pattern', 'min', 'max', 'minLength', 'maxLength'].map((name) => ({ name, message: invalid })),
    ],
  };
}
