/*
 * Draws a choice as a list of Ionic radio buttons under a label that it prints itself. The buttons
 * share one form control, which takes the value of the chosen option. `parseFields` has already
 * put the label in place of a missing value, so `Vegan` is stored as `'Vegan'`.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import type { FieldTypeConfig } from '@ngx-formly/core';
import { FieldType, FormlyAttributes } from '@ngx-formly/core';
import type { ChoiceFieldProps } from './select-field.component';

/**
 * An option is disabled by its own flag or by that of the whole field; `!!` turns two missing
 * flags into `false`.
 */
@Component({
  selector: 'qz-radio-field',
  imports: [FormlyAttributes, IonItem, IonRadio, IonRadioGroup, ReactiveFormsModule],
  template: `
    <ion-radio-group [formControl]="formControl" [formlyAttributes]="field">
      <div>{{ props.label }}{{ props.required ? ' *' : '' }}</div>
      @for (option of props.options; track option) {
        <ion-item>
          <ion-radio
            justify="space-between"
            [value]="option.value"
            [disabled]="!!(option.disabled || props.disabled)"
          >
            {{ option.label }}
          </ion-radio>
        </ion-item>
      }
    </ion-radio-group>
  `,
  styles: `
    ion-radio-group {
      padding-top: 12px;
    }

    ion-item {
      --padding-start: 0;
      --padding-end: 0;
    }

    ion-radio::part(label) {
      white-space: normal;
    }
  `,
})
export class RadioFieldComponent extends FieldType<FieldTypeConfig<ChoiceFieldProps>> {}
