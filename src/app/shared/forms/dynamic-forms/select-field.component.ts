/*
 * Draws a choice as an Ionic select that takes one value or, with `multiple`, a list of them. The
 * property type declared here also serves the radio field and `parseFields`, so a change to it
 * reaches them too.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import type { FieldTypeConfig, FormlyFieldProps } from '@ngx-formly/core';
import { FieldType, FormlyAttributes } from '@ngx-formly/core';
import { TranslatePipe } from '@ngx-translate/core';

interface Option {
  label: string;
  /**
   * May be missing in the back end's definition. `parseFields` then fills in the label, so `{
   * label: 'Opera' }` arrives with the value `'Opera'`.
   */
  value?: unknown;
  disabled?: boolean;
}

/** The properties of a field that may offer a choice. */
export type ChoiceFieldProps = FormlyFieldProps & { options?: Option[]; multiple?: boolean };

/**
 * Options are tracked by `value`, so those of one list should differ in it.
 */
@Component({
  selector: 'qz-select-field',
  imports: [FormlyAttributes, IonSelect, IonSelectOption, ReactiveFormsModule, TranslatePipe],
  template: `
    <ion-select
      labelPlacement="stacked"
      [label]="props.label + (props.required ? ' *' : '')"
      [multiple]="!!props.multiple"
      [cancelText]="'button.cancel' | translate"
      [formControl]="formControl"
      [formlyAttributes]="field"
    >
      @for (option of props.options; track option.value) {
        <ion-select-option [value]="option.value" [disabled]="!!option.disabled">
          <span>{{ option.label }}</span>
        </ion-select-option>
      }
    </ion-select>
  `,
  styleUrl: '../field-control.css',
})
export class SelectFieldComponent extends FieldType<FieldTypeConfig<ChoiceFieldProps>> {}
