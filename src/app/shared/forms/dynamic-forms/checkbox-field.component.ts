/*
 * Draws a yes-or-no field as an Ionic checkbox that carries its own label, with an asterisk when
 * an answer is required. Formly supplies the form control and the properties.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import type { FieldTypeConfig } from '@ngx-formly/core';
import { FieldType, FormlyAttributes } from '@ngx-formly/core';

/**
 * `boolean` extends `checkbox`, so both types render here, but only `checkbox` is held to
 * `requiredTrue`.
 */
@Component({
  selector: 'qz-checkbox-field',
  imports: [FormlyAttributes, IonCheckbox, ReactiveFormsModule],
  template: `
    <ion-checkbox labelPlacement="end" justify="start" [formControl]="formControl" [formlyAttributes]="field">
      {{ props.label }}{{ props.required ? ' *' : '' }}
    </ion-checkbox>
  `,
  styles: `
    ion-checkbox::part(label) {
      margin-inline-start: 15px;
      white-space: normal;
    }

    ion-checkbox.ios::part(label) {
      margin-inline-start: 7px;
    }
  `,
})
export class CheckboxFieldComponent extends FieldType<FieldTypeConfig> {}
