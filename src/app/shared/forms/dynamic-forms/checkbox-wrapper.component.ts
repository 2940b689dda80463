/*
 * Frames checkbox and radio fields with the shared wrapper template, leaving `showsLabel` false
 * because those components print their label themselves.
 */
import { Component } from '@angular/core';
import { FormlyValidationMessage } from '@ngx-formly/core';
import { FieldWrapperComponent } from './field-wrapper.component';

@Component({
  selector: 'qz-checkbox-wrapper',
  imports: [FormlyValidationMessage],
  templateUrl: './field-wrapper.component.html',
  styleUrls: ['../field-frame.css', './field-wrapper.component.css'],
})
export class CheckboxWrapperComponent extends FieldWrapperComponent {}
