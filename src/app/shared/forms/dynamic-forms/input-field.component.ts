import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import type { FieldTypeConfig } from '@ngx-formly/core';
import { FieldType, FormlyAttributes } from '@ngx-formly/core';

@Component({
  selector: 'qz-input-field',
  imports: [FormlyAttributes, IonInput, ReactiveFormsModule],
  template: `
    <ion-input
      labelPlacement="stacked"
      [label]="props.label + (props.required ? ' *' : '')"
      [type]="$any(props.type) ?? 'text'"
      [attr.aria-describedby]="id + '-error'"
      [formControl]="formControl"
      [formlyAttributes]="field"
    />
  `,
  styleUrl: '../field-control.css',
})
export class InputFieldComponent extends FieldType<FieldTypeConfig> {}
