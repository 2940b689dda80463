import { Component, inject } from '@angular/core';
import { FieldWrapper, FormlyValidationMessage } from '@ngx-formly/core';
import { RUNTIME } from '@app/core/platform/runtime';

/** Gives a generated field the frame and the error line of the hand-written ones. */
@Component({
  selector: 'qz-field-wrapper',
  imports: [FormlyValidationMessage],
  templateUrl: './field-wrapper.component.html',
  styleUrls: ['../field-frame.css', './field-wrapper.component.css'],
})
export class FieldWrapperComponent extends FieldWrapper {
  protected readonly platform = inject(RUNTIME).platform;
  protected readonly showsLabel: boolean = false;
}
