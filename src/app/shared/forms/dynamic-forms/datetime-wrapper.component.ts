/*
 * Frames date fields with the shared wrapper template and switches the wrapper's label on.
 */
import { Component } from '@angular/core';
import { FormlyValidationMessage } from '@ngx-formly/core';
import { FieldWrapperComponent } from './field-wrapper.component';

@Component({
  selector: 'qz-datetime-wrapper',
  imports: [FormlyValidationMessage],
  templateUrl: './field-wrapper.component.html',
  styleUrls: ['../field-frame.css', './field-wrapper.component.css'],
})
export class DatetimeWrapperComponent extends FieldWrapperComponent {
  /**
   * The date field's `ion-input` is given no label of its own.
   */
  protected override readonly showsLabel = true;
}
