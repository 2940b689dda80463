import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { FieldType, FormlyAttributes } from '@ngx-formly/core';
import type { ChoiceFieldConfig } from './select-field.component';

@Component({
  selector: 'qz-radio-field',
  imports: [FormlyAttributes, IonRadio, IonRadioGroup, ReactiveFormsModule],
  template: `
    <ion-radio-group [formControl]="formControl" [formlyAttributes]="field">
      <div>{{ props.label }}{{ props.required ? ' *' : '' }}</div>
      @for (option of props.options; track option) {
        <ion-radio
          justify="start"
          labelPlacement="end"
          [value]="option.value ?? option.label"
          [disabled]="!!(option.disabled || props.disabled)"
        >
          {{ option.label }}
        </ion-radio>
      }
    </ion-radio-group>
  `,
  styles: `
    ion-radio-group {
      padding-block: 12px;
    }

    ion-radio {
      display: block;
      padding-block: 6px;
      min-height: 44px;
    }

    ion-radio::part(label) {
      white-space: normal;
    }
  `,
})
export class RadioFieldComponent extends FieldType<ChoiceFieldConfig> {}
