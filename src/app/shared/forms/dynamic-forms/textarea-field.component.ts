/*
 * Renders a multi-line text field for Formly: the base class supplies the control, id and props,
 * and the template binds them to one Ionic textarea.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import type { FieldTypeConfig } from '@ngx-formly/core';
import { FieldType, FormlyAttributes } from '@ngx-formly/core';

/**
 * Whatever shows the errors must carry the field's id plus "-error", or the textarea loses its
 * description.
 */
@Component({
  selector: 'qz-textarea-field',
  imports: [FormlyAttributes, IonTextarea, ReactiveFormsModule],
  template: `
    <ion-textarea
      labelPlacement="stacked"
      [autoGrow]="true"
      [rows]="3"
      [attr.aria-describedby]="id + '-error'"
      [formControl]="formControl"
      [formlyAttributes]="field"
    >
      <div slot="label" class="ion-text-wrap">{{ props.label }}{{ props.required ? ' *' : '' }}</div>
    </ion-textarea>
  `,
  styleUrl: '../field-control.css',
})
export class TextareaFieldComponent extends FieldType<FieldTypeConfig> {}
