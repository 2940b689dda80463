/*
 * Draws text and number fields as an Ionic input that carries its own label, with an asterisk when
 * an answer is required. `props.type` sets the input type, or `text` if there is none, and the
 * field's key decides what the device may fill in.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import type { FieldTypeConfig } from '@ngx-formly/core';
import { FieldType, FormlyAttributes } from '@ngx-formly/core';
import { focusNextField } from '../focus-next-field';

/** What the phone may fill into a field, by the key of the field. */
const AUTOCOMPLETE: Record<string, IonInput['autocomplete']> = {
  phone: 'tel',
  address1: 'address-line1',
  address2: 'address-line2',
  zipCode: 'postal-code',
  city: 'address-level2',
  stateCode: 'address-level1',
};

@Component({
  selector: 'qz-input-field',
  imports: [FormlyAttributes, IonInput, ReactiveFormsModule],
  template: `
    <ion-input
      labelPlacement="stacked"
      [label]="props.label + (props.required ? ' *' : '')"
      [type]="$any(props.type) ?? 'text'"
      [autocomplete]="autocomplete"
      enterkeyhint="next"
      [attr.aria-describedby]="id + '-error'"
      [formControl]="formControl"
      [formlyAttributes]="field"
      (keydown.enter)="focusNextField($event)"
    />
  `,
  styleUrl: '../field-control.css',
})
export class InputFieldComponent extends FieldType<FieldTypeConfig> {
  /**
   * A template reaches only the members of its class, so the imported function is made one.
   */
  protected readonly focusNextField = focusNextField;

  protected get autocomplete(): IonInput['autocomplete'] {
    // `zipCode` gives `postal-code`; a key that isn't listed, such as `age`, gives `off`.
    return AUTOCOMPLETE[String(this.key)] ?? 'off';
  }
}
