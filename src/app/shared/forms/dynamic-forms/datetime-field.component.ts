import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import type { FieldTypeConfig } from '@ngx-formly/core';
import { FieldType, FormlyAttributes } from '@ngx-formly/core';

/** Opens the device's own date picker. Its label stands in the wrapper. */
@Component({
  selector: 'qz-datetime-field',
  imports: [FormlyAttributes, IonInput, ReactiveFormsModule],
  template: `
    <ion-input
      [type]="$any(props.type) ?? 'date'"
      [attr.aria-describedby]="id + '-error'"
      [formControl]="formControl"
      [formlyAttributes]="field"
    />
  `,
  styleUrl: '../field-control.css',
})
export class DatetimeFieldComponent extends FieldType<FieldTypeConfig> {}
